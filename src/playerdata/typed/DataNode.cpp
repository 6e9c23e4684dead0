/*
 * Spreads an incoming value over a tree of nodes and hands each part to the data object at its
 * path. A MapNode updates its own object before its children, and an ArrayNode rebuilds its items
 * from a template node for each list. Touched objects are collected in the order of their update,
 * so that the caller can notify listeners once the whole tree is done.
 */
#include "playerdata/typed/DataNode.h"

#include "core/runtime/Debug.h"

#include <algorithm>

namespace game {

namespace {

std::unique_ptr<DataNode> MakeNode(std::string fullPath, bool isList) {
    if (isList) return std::make_unique<ArrayNode>(std::move(fullPath));
    return std::make_unique<MapNode>(std::move(fullPath));
}

/// Returns the node if it is of the requested kind, otherwise null.
DataNode* CheckKind(DataNode& node, bool isList, std::string_view parent) {
    const bool isPresentList = dynamic_cast<ArrayNode*>(&node);
    if (isList == isPresentList) return &node;
    const auto kind = [](bool list) { return list ? "ArrayNode" : "MapNode"; };
    QZ::Debug::LogError("{0}.AddChild: child type not match, path: {1} current: {2} input: {3}", parent, node.FullPath,
                        kind(isPresentList), kind(isList));
    return nullptr;
}

}  // namespace

void MapNode::Dispatch(const Value& obj, bool merge, std::vector<UpdatedData>& updated) {
    // Only a value of none cleans up. A key that the table lacks leaves its child untouched, even
    // without merge.
    if (!obj) return CleanUpRecursive(updated);
    if (Data) {
        // The entry keeps the data alive even if it unregisters itself.
        updated.push_back({FullPath, Data});
        // An error in one feature's data must not keep the others from being updated.
        Guarded(FullPath, [&] { merge ? Data->OnMerge(obj) : Data->OnUpdate(obj); });
    }
    auto* table = obj.As<Table>();
    // Counts by index and rereads the size, because an update may register further children and so
    // reallocate the vector.
    for (size_t i = 0; table && i < children.size(); ++i) {
        if (auto* part = table->Find(children[i].name)) children[i].node->Dispatch(*part, merge, updated);
    }
}

// Cleans the children before the node's own data, the reverse of the order in Dispatch.
void MapNode::CleanUpRecursive(std::vector<UpdatedData>& updated) {
    // The features' code may add children meanwhile.
    for (size_t i = 0; i < children.size(); ++i) children[i].node->CleanUpRecursive(updated);
    if (!Data) return;
    Guarded(FullPath, [&] { Data->CleanUp(); });
    updated.push_back({FullPath, Data});
}

DataNode* MapNode::Find(std::string_view sub) const {
    const auto child = std::ranges::find(children, sub, &Child::name);
    return child == children.end() ? nullptr : child->node.get();
}

DataNode* MapNode::AddChild(std::string_view name, bool isList) {
    if (DataNode* present = Find(name)) return CheckKind(*present, isList, "MapNode");
    // The root's path is empty, so its children get no leading dot: "arena", then "arena.rivals".
    const std::string path = FullPath.empty() ? std::string(name) : FullPath + "." + std::string(name);
    // The nodes are held by pointer, so the returned address stays valid when the vector grows.
    return children.emplace_back(std::string(name), MakeNode(path, isList)).node.get();
}

// Child paths are built from the new path: cloning "arena.rivals[]" as "arena.rivals[3]" turns its
// child "name" into "arena.rivals[3].name".
std::unique_ptr<DataNode> MapNode::Clone(std::string fullPath) const {
    auto copy = std::make_unique<MapNode>(std::move(fullPath));
    for (const Child& child : children)
        copy->children.emplace_back(child.name, child.node->Clone(copy->FullPath + "." + child.name));
    // Only nodes below a list are cloned, and GameDataLumoxManager::Register refuses data there
    // without a copier, so Copy is set.
    if (Data) copy->Data = Copy(*Data);
    // Needed for lists within lists, where the clone serves as a template that is cloned again.
    copy->Copy = Copy;
    return copy;
}

void ArrayNode::Dispatch(const Value& obj, bool merge, std::vector<UpdatedData>& updated) {
    auto* list = obj.As<List>();
    if (!list) return CleanUpRecursive(updated);
    // The old items go without a CleanUp call. The new ones start from the template's data, so
    // even a merge doesn't see fields of the previous items.
    items.clear();
    for (size_t i = 0; original && i < list->Size(); ++i)
        items.push_back(original->Clone(FullPath + "[" + ToText(i) + "]"));
    // Holds the items while they are updated, since the features' code may replace or clear the
    // list meanwhile.
    const auto fresh = items;
    for (size_t i = 0; i < fresh.size(); ++i) fresh[i]->Dispatch((*list)[i], merge, updated);
}

void ArrayNode::CleanUpRecursive(std::vector<UpdatedData>& updated) {
    // Empties the list first, so that code called by the cleanup no longer finds the items. The
    // template stays for the next list.
    for (const auto& item : std::exchange(items, {})) item->CleanUpRecursive(updated);
}

DataNode* ArrayNode::Find(std::string_view sub) const {
    if (sub.empty()) return original.get();
    const auto index = ParseUInt32(sub);
    return index && *index < items.size() ? items[*index].get() : nullptr;
}

// The name is ignored because all items share one template: registering "rivals[3]" has the same
// effect as "rivals[]".
DataNode* ArrayNode::AddChild(std::string_view, bool isList) {
    if (original) return CheckKind(*original, isList, "ArrayNode");
    original = MakeNode(FullPath + "[]", isList);
    return original.get();
}

// Copies the template but no items; those come with the first list that is dispatched.
std::unique_ptr<DataNode> ArrayNode::Clone(std::string fullPath) const {
    auto copy = std::make_unique<ArrayNode>(std::move(fullPath));
    if (original) copy->original = original->Clone(copy->FullPath + "[]");
    return copy;
}

}  // namespace game
