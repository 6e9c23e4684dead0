#pragma once

#include "playerdata/typed/INodeData.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

struct UpdatedData {
    std::string Path;
    std::shared_ptr<INodeData> Data;
};

using DataCopier = std::shared_ptr<INodeData> (*)(const INodeData&);

/// A node of the tree of typed data, which has the same paths as the server's data.
class DataNode {
public:
    explicit DataNode(std::string fullPath) : FullPath(std::move(fullPath)) {}
    virtual ~DataNode() = default;

    const std::string FullPath;

    /// Passes the value and its parts to the data objects that are registered for them. A value of none cleans all of
    /// them up.
    virtual void Dispatch(const Value& obj, bool merge, std::vector<UpdatedData>& updated) = 0;
    virtual void CleanUpRecursive(std::vector<UpdatedData>& updated) = 0;

    virtual DataNode* Find(std::string_view sub) const = 0;
    /// The child with this name, which is created if it is missing. Null if it exists as the other kind of node.
    virtual DataNode* AddChild(std::string_view name, bool isList) = 0;
    /// Removes the registered data objects.
    virtual void Clear() = 0;
    virtual std::unique_ptr<DataNode> Clone(std::string fullPath) const = 0;
};

/// Stands for a table or a plain value.
class MapNode : public DataNode {
public:
    using DataNode::DataNode;

    std::shared_ptr<INodeData> Data;
    /// Copies the data object for each item of a list.
    DataCopier Copy = nullptr;

    void Dispatch(const Value& obj, bool merge, std::vector<UpdatedData>& updated) override;
    void CleanUpRecursive(std::vector<UpdatedData>& updated) override;
    DataNode* Find(std::string_view sub) const override;
    DataNode* AddChild(std::string_view name, bool isList) override;
    void Clear() override { Data = nullptr; }
    std::unique_ptr<DataNode> Clone(std::string fullPath) const override;

private:
    struct Child {
        std::string name;
        std::unique_ptr<DataNode> node;
    };
    /// In the order of their registration, in which they are updated.
    std::vector<Child> children;
};

/// Stands for a list: each of its items gets a copy of the data that is registered for them.
class ArrayNode : public DataNode {
public:
    using DataNode::DataNode;

    void Dispatch(const Value& obj, bool merge, std::vector<UpdatedData>& updated) override;
    void CleanUpRecursive(std::vector<UpdatedData>& updated) override;
    /// An item by its index; for an empty name, the node that the items are copied from.
    DataNode* Find(std::string_view sub) const override;
    DataNode* AddChild(std::string_view name, bool isList) override;
    void Clear() override { items.clear(); }
    std::unique_ptr<DataNode> Clone(std::string fullPath) const override;

private:
    std::unique_ptr<DataNode> original;
    std::vector<std::shared_ptr<DataNode>> items;
};

}  // namespace game
