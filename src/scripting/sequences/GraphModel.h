#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/maths/Rect.h"

#include <string>
#include <vector>

namespace QZ::Sequence {

/// A node as the author has configured it. A running sequence creates an object of its class.
struct NodeData {
    DESCRIBE_RECORD(NodeData)

    /// Unique in its graph.
    int32_t id = 0;
    /// The node class, such as "SequenceAction_Timer".
    std::string runtimeTypeName;
    /// The node's settings, by the names of the class's fields. Missing ones have their defaults.
    Table properties;

    // For the editor.
    std::string comment;
    Rect rect{0, 0, 100, 100};

    /// Null if there is no node class of that name.
    const Class* RuntimeType() const;
    void SetRuntimeType(const Class& type) { runtimeTypeName = type.name; }

    /// Shares nothing with the original.
    NodeData Clone() const;
    /// The number of lines that an editor needs for the properties: one each, and one for each item of a list.
    size_t GetPropertyCount() const;
    /// Shortens a list, or fills it up with defaults of its items. True if that changed anything.
    bool ResizeArray(std::string_view name, size_t count);
    /// The name of the first property whose value the editor lets the author pick, such as a "Locator"; else empty.
    std::string FindByHint(std::string_view hint) const;
    /// Adds properties that are new in the class, with their defaults, and removes those that it no longer has.
    void Update();
};

/// Leads from an output of one node to an input of another: from a trigger to an entry, or from a variable to a slot.
/// An item of a list is named "Triggers[2]". A variable's own output is "Value", or nothing.
struct LinkData {
    DESCRIBE_RECORD(LinkData)

    int32_t outId = 0;
    std::string outName;
    int32_t inId = 0;
    std::string inName;

    bool operator==(const LinkData&) const = default;
};

/// A frame that the editor draws around nodes.
struct GroupData {
    DESCRIBE_RECORD(GroupData)

    std::string Description;
    std::string Colour = "Yellow";
    std::vector<int32_t> Ids;
};

/// The graph of a sequence, as an editor shows it.
struct GraphModel {
    DESCRIBE_RECORD(GraphModel)

    int32_t NextId = 1;
    std::vector<NodeData> Nodes;
    std::vector<LinkData> Links;
    std::vector<GroupData> Groups;

    /// Keeps the groups.
    void Clear();
    /// A node of the class with all its properties; it takes an id even if it isn't added.
    NodeData AddNode(const Class& type, bool add = true);
    /// The node gets an id of this graph.
    NodeData& AddNode(NodeData node);
    /// Also removes its links.
    void RemoveNode(int32_t id);
    /// Null if there is none.
    NodeData* FindById(int32_t id);
    const NodeData* FindById(int32_t id) const;

    /// False, and no change, if the graph has the link already or ValidateLink refuses it.
    bool AddLink(const LinkData& link);
    bool HasLink(const LinkData& link) const;
    void RmvLink(const LinkData& link);

    /// True for parts that an editor should mark as broken.
    bool IsInvalid(const LinkData& link) const;
    /// None of its nodes exists.
    bool IsInvalid(const GroupData& group) const;
};

}  // namespace QZ::Sequence
