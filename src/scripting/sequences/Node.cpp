/*
 * Carries values and events between nodes. Slots pass reads and writes on to their linked
 * variable, and operations queue themselves in their component. Event nodes stand in a table
 * shared by all sequences, from Init to Dispose; raising an event goes through the nodes of its
 * class and queues those that accept, and their Out fires when their component updates them.
 */
#include "scripting/sequences/Node.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "scripting/sequences/Component.h"

#include <algorithm>
#include <map>

namespace QZ {

DESCRIBE_MEMBERS(Sequence::Node)
DESCRIBE_MEMBERS(Sequence::Operation)
DESCRIBE_MEMBERS(Sequence::Action)
DESCRIBE_MEMBERS(Sequence::Condition, AutoCheck, Check)
DESCRIBE_MEMBERS(Sequence::Event, Priority, AllowPropagation, Out)
DESCRIBE_MEMBERS(Sequence::Variable)

}  // namespace QZ

namespace QZ::Sequence {

/// The live event nodes of each class, in all sequences.
static Global<std::map<const Class*, std::vector<Ref<Event>>>> eventNodes;

// An unlinked slot reads as an empty value, and SetValue ignores it, so optional slots need no
// check.
Value Slot::GetValue() const {
    return variable ? variable->GetValue() : Value();
}

void Slot::SetValue(const Value& value) const {
    if (variable) variable->SetValue(value);
}

SceneObject* ObjectSlot::Get() const {
    const Value value = GetValue();
    SceneObject* object = value.AsRef<SceneObject>().Get();
    // An empty slot gives null, but a number or a group's list is an error in the graph.
    if (!object && value) throw std::invalid_argument("A slot for scene objects is linked to a " + value.TypeName());
    return object;
}

// Goes into nested lists: {a, {b}} gives a, b. Other values are skipped.
static void AppendObjects(const Value& value, std::vector<SceneObject*>& objects) {
    if (SceneObject* object = value.AsRef<SceneObject>().Get()) objects.push_back(object);
    if (auto* list = value.As<List>()) {
        for (const Value& item : *list) AppendObjects(item, objects);
    }
}

std::vector<SceneObject*> ObjectSlot::FindAll() const {
    std::vector<SceneObject*> objects;
    AppendObjects(GetValue(), objects);
    return objects;
}

bool ObjectSlot::Accepts(const SceneObject* object) const {
    // An unlinked slot accepts anything, even null; a linked one without objects accepts nothing.
    if (IsNull()) return true;
    const auto objects = FindAll();
    return object && std::ranges::find(objects, object) != objects.end();
}

const std::string& Node::GetName() const {
    static const std::string none;
    return parent ? parent->GetName() : none;
}

bool Operation::Activate() {
    if (isActive) return false;
    isActive = true;
    GetParent().AddToUpdate(*this);
    return true;
}

void Event::Init() {
    // Inserted after the nodes with the same priority.
    auto& nodes = (*eventNodes)[&GetClass()];
    // With priorities 5, 3, 3, 0, a new node of 3 goes before the 0.
    const auto next =
        std::ranges::find_if(nodes, [&](const Ref<Event>& node) { return node && node->Priority < Priority; });
    nodes.insert(next, this);
}

void Event::Dispose() {
    std::erase((*eventNodes)[&GetClass()], this);
}

void Event::Activate(SceneObject* instigator, const Value& target, const Class& eventClass) {
    // A copy, because a node's check may start or end sequences and so change the table.
    const auto nodes = (*eventNodes)[&eventClass];
    for (const Ref<Event>& node : nodes) {
        bool isTaken = false;
        if (node) Guarded(node->GetLogName(), [&] { isTaken = node->CheckActivate(instigator, target); });
        // The node may be gone after its own check. One that failed hasn't taken the event, so the
        // next is asked.
        if (!isTaken || !node) continue;
        node->Activate();
        if (!node->AllowPropagation) return;
    }
}

void Variable::ValueChanged() {
    GetParent().VariableChanged(*this);
}

Exception::Exception(const Node& node, const std::string& message)
    : std::runtime_error(node.GetLogName() + ": " + message) {}

}  // namespace QZ::Sequence
