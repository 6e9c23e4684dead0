/*
 * Edits the graph of a sequence as plain data, in which links and groups refer to nodes by id. A
 * node's properties are matched with its class by creating a default object and reading its
 * fields. Ids come from NextId, which isn't lowered when a node is removed, so old ids stay unused
 * until Clear. AddLink checks a link against both nodes, but a later change can still break it,
 * which IsInvalid then reports.
 */
#include "scripting/sequences/GraphModel.h"

#include "engine/base/Describe.h"
#include "scripting/sequences/Node.h"
#include "scripting/sequences/Pins.h"

#include <algorithm>

namespace QZ {

DESCRIBE_MEMBERS(Sequence::NodeData, id, runtimeTypeName, properties, comment, rect)
DESCRIBE_MEMBERS(Sequence::LinkData, outId, outName, inId, inName)
DESCRIBE_MEMBERS(Sequence::GroupData, Description, Colour, Ids)
DESCRIBE_MEMBERS(Sequence::GraphModel, NextId, Nodes, Links, Groups)

}  // namespace QZ

namespace QZ::Sequence {

const Class* NodeData::RuntimeType() const {
    return GetTypeFromName(runtimeTypeName);
}

NodeData NodeData::Clone() const {
    NodeData copy = *this;
    // Copying the struct isn't enough: a list inside the properties must be copied too, or a
    // change to one node could show in the other.
    copy.properties = *CopyValue(properties, {}).As<Table>();
    return copy;
}

size_t NodeData::GetPropertyCount() const {
    size_t count = 0;
    for (const auto& [name, value] : properties) {
        const List* items = value.As<List>();
        // A list of three items counts 4, an empty list 1, like a plain value.
        count += items ? items->Size() + 1 : 1;
    }
    return count;
}

bool NodeData::ResizeArray(std::string_view name, size_t count) {
    const Class* type = RuntimeType();
    const Field* field = type ? FindProperty(*type, name) : nullptr;
    if (!field || field->type->kind != FieldType::Kind::Sequence) return false;
    Value& value = properties.At(std::string(name));
    // A missing setting, or one that holds no list, starts as an empty list.
    if (!value.As<List>()) value = List();
    std::vector<Value>& items = value.As<List>()->Items();
    if (items.size() == count) return false;

    const std::unique_ptr<Object> defaults(type->create());
    void* array = field->address(defaults.get());
    // New items are copies of item 0 in the list of a fresh object. Growing from 2 to 4 appends
    // two of them; shrinking needs none.
    const Value emptyItem = items.size() < count ? field->type->item()->get(field->type->itemAt(array, 0)) : Value();
    items.resize(count, emptyItem);
    return true;
}

std::string NodeData::FindByHint(std::string_view hint) const {
    const Class* type = RuntimeType();
    const MenuItem* item = type ? MenuItem::Find(*type) : nullptr;
    if (!item) return "";
    for (const auto& [name, value] : properties) {
        const FieldLabel* label = item->FindLabel(name);
        if (label && label->hint == hint) return name;
    }
    return "";
}

void NodeData::Update() {
    const Class* type = RuntimeType();
    // Without its class, a node keeps its properties untouched, so no settings are lost.
    if (!type) return;
    const std::unique_ptr<Object> defaults(type->create());
    Table updated;
    for (const Field& field : type->Fields()) {
        // The same test as in Component::CreateNode, which warns about properties that
        // FindProperty doesn't know.
        if (!FindProperty(*type, field.name)) continue;
        const Value* present = properties.Find(field.name);
        updated.Set(field.name, present ? *present : field.type->get(field.address(defaults.get())));
    }
    properties = updated;
}

void GraphModel::Clear() {
    Nodes.clear();
    Links.clear();
    NextId = 1;
}

NodeData GraphModel::AddNode(const Class& type, bool add) {
    NodeData node;
    node.SetRuntimeType(type);
    node.Update();
    // The caller gets a copy here; changing it doesn't change the node in the graph.
    if (add) return AddNode(std::move(node));
    node.id = NextId++;
    return node;
}

NodeData& GraphModel::AddNode(NodeData node) {
    node.id = NextId++;
    Nodes.push_back(std::move(node));
    // The reference points into the vector and holds only until nodes are added or removed.
    return Nodes.back();
}

void GraphModel::RemoveNode(int32_t id) {
    if (!FindById(id)) return;
    std::erase_if(Nodes, [&](const NodeData& node) { return node.id == id; });
    std::erase_if(Links, [&](const LinkData& link) { return link.inId == id || link.outId == id; });
}

const NodeData* GraphModel::FindById(int32_t id) const {
    const auto found = std::ranges::find(Nodes, id, &NodeData::id);
    return found == Nodes.end() ? nullptr : &*found;
}

NodeData* GraphModel::FindById(int32_t id) {
    return const_cast<NodeData*>(std::as_const(*this).FindById(id));
}

bool GraphModel::AddLink(const LinkData& link) {
    if (HasLink(link) || IsInvalid(link)) return false;
    Links.push_back(link);
    return true;
}

bool GraphModel::HasLink(const LinkData& link) const {
    return std::ranges::find(Links, link) != Links.end();
}

void GraphModel::RmvLink(const LinkData& link) {
    std::erase(Links, link);
}

bool GraphModel::IsInvalid(const LinkData& link) const {
    const NodeData* from = FindById(link.outId);
    const NodeData* to = FindById(link.inId);
    // Both nodes must exist before ValidateLink may use them.
    return !from || !to || ValidateLink(*from, link.outName, *to, link.inName) != ValidateLinkResult::Ok;
}

bool GraphModel::IsInvalid(const GroupData& group) const {
    // One living node is enough: a group of 3 and 9 is valid while node 3 exists. A group without
    // ids is invalid.
    return std::ranges::none_of(group.Ids, [&](int32_t id) { return FindById(id) != nullptr; });
}

}  // namespace QZ::Sequence
