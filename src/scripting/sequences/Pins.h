#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/Enum.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Sequence {

struct NodeData;

enum class NodeType { Event = 1, Action, Condition, Variable };
ENUM(LinkType, None = 0, Variable, Trigger, Entry)
enum class Direction { In, Out, InOut };
enum class ValidateLinkResult { Ok, InvalidType, InvalidLink };

/// The type of a variable's value, or of the variables that a slot accepts.
enum class ValueType { Any, Number, GameObject };

/// One end of a link: a pin's name, and the index if the pin is a list, such as "Triggers[2]".
struct LinkEnd {
    std::string name;
    std::optional<size_t> index;

    /// Empty if the index is no number, or too large for a list of pins.
    static std::optional<LinkEnd> Parse(std::string_view text);
};

/// An input or output of a node class. Its kind follows from its declaration:
///
///     NumberSlot Interval;            // takes a variable; an ObjectOutput is written to
///     Trigger OnTimer;                // calls the entries of other nodes
///     bool OneShot = false;           // a property, which is no pin
///     void Start();                   // an entry, if it takes nothing
struct Pin {
    LinkType type = LinkType::None;
    Direction direction = Direction::InOut;
    ValueType valueType = ValueType::Any;
    /// Of a slot or trigger.
    const Field* field = nullptr;
    /// Of an entry.
    const Method* entry = nullptr;
    bool isList = false;

    /// Its type is None if the class has no such pin.
    static Pin Find(const Class& nodeClass, std::string_view name);
};

/// The property of this name; null if the class has none.
const Field* FindProperty(const Class& nodeClass, std::string_view name);

/// Throws std::invalid_argument for a class that isn't derived from one of the four.
NodeType GetNodeType(const Class& nodeClass);
/// Null for an empty name, and if there is no node class of that name.
const Class* GetTypeFromName(std::string_view name);

/// How an editor shows a field of a node.
struct FieldLabel {
    std::string_view field;
    /// Shown instead of the field's name.
    std::string_view label = "";
    /// The kind of things that the value names, so that the author can choose from a list: "Sequence", "Scene" or
    /// "Locator".
    std::string_view hint = "";
    bool isEditable = true;
};

/// The position of a node class in an editor's menu. Each node class declares one as a constant.
class MenuItem {
public:
    MenuItem(const Class& nodeClass, std::string_view path, std::vector<FieldLabel> labels = {});
    /// For a kind of variable.
    MenuItem(const Class& nodeClass, std::string_view path, ValueType variableType,
             std::vector<FieldLabel> labels = {});

    const Class& nodeClass;
    std::string_view path;
    ValueType variableType;
    std::vector<FieldLabel> labels;

    const FieldLabel* FindLabel(std::string_view field) const;

    /// Null if the class itself has none.
    static const MenuItem* Find(const Class& nodeClass);
    /// All classes of the menu.
    static std::vector<const Class*> GetAllTypes();
};

/// "OnTimer" is shown as "On Timer", unless its class has a label for it.
std::string EditorName(std::string_view field, const Class& nodeClass);
std::string NiceName(std::string_view name);

/// Checks whether a link may connect these pins.
ValidateLinkResult ValidateLink(const NodeData& outNode, std::string_view outName, const NodeData& inNode,
                                std::string_view inName);

}  // namespace QZ::Sequence
