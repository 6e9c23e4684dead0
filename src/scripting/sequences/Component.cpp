/*
 * Turns the graph of a sequence into live nodes and drives them frame by frame. A start creates
 * the nodes, links them and raises an event, from which triggers lead on from node to node by way
 * of CallEntry. Work that spans frames is queued with AddToUpdate and done in OnFrame. The map of
 * nodes doubles as the sign that the sequence runs. Ending empties it, but the nodes live on until
 * the next OnFrame, since one of them may have made the call.
 */
#include "scripting/sequences/Component.h"

#include "core/runtime/Debug.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "scripting/sequences/Pins.h"
#include "scripting/sequences/nodes/Events.h"

namespace QZ {

DESCRIBE_MEMBERS(Sequence::Component, graph, dontDestroyOnLoad, StartSequence, KillSequence, EndSequence, DestroyMe)

}  // namespace QZ

namespace QZ::Sequence {

namespace {

/// The sequences that continue in the next level. They end when the player logs out.
struct KeptSequences {
    std::vector<Ref<Component>> sequences;

    ~KeptSequences() {
        for (const Ref<Component>& sequence : sequences) {
            if (sequence) sequence->DestroyMe();
        }
    }
};
Global<KeptSequences> kept(Lifetime::Account);

}  // namespace

// Frees a sequence from the root object that holds placed sequences, so that it is a root itself.
// "Sequences/Idle" is detached and kept; in "Level/Sequences/Idle" the parent is no root, so Idle
// stays and goes with its level.
void Component::KeepAcrossLevels() {
    SceneObject& object = GetSceneObject();
    const SceneObject* parent = object.GetParent();
    if (parent && !parent->GetParent() && parent->GetName() == kPlacedSequences) object.SetParent(nullptr);
    // An object of a level is destroyed with it. Keeping it would keep the whole level.
    if (object.GetParent()) return;
    object.KeepAcrossLevels();
    // Taking this sequence out first keeps a repeated start from listing it twice.
    std::erase_if(kept->sequences, [&](const Ref<Component>& sequence) { return !sequence || sequence == this; });
    kept->sequences.push_back(this);
}

void Component::StartSequence() {
    if (dontDestroyOnLoad) KeepAcrossLevels();
    if (!IsRunning()) CreateNodes();
    // Init ran before the links existed, so the nodes now get a second look at their inputs, with
    // the slots filled. The start event comes last, when event nodes have registered.
    for (const NodeData& data : graph.Nodes) {
        if (auto* variable = dynamic_cast<Variable*>(GetNode(data.id))) VariableChanged(*variable);
    }
    Activate(&GetSceneObject(), &GetSceneObject(), SequenceEvent_SequenceStarted::StaticClass());
}

// Links need both ends, so they wait until all nodes exist. A node that fails is left out, and its
// links log errors.
void Component::CreateNodes() {
    for (const NodeData& data : graph.Nodes) {
        Guarded(GetName(), [&] { CreateNode(data); });
    }
    for (const LinkData& link : graph.Links) Connect(link);
}

void Component::CreateNode(const NodeData& data) {
    const Class* type = data.RuntimeType();
    if (!type) return Debug::LogError("No type for class {0}", data.runtimeTypeName);

    std::unique_ptr<Node> node(static_cast<Node*>(type->create()));
    node->parent = this;
    node->id = data.id;

    Table properties;
    for (const auto& [name, value] : data.properties) {
        if (FindProperty(*type, name)) properties.Set(name, value);
        else Debug::LogWarning("Failed to find property: {0} of {1}", name, node->GetLogName());
    }
    TemplateBuilder builder(node->GetLogName(), nullptr);
    builder.Fill(*node, properties, &GetSceneObject());
    builder.Finish();

    Node& created = *node;
    // The node must be in the map before Init: a Condition may activate itself there, and
    // AddToUpdate ignores an operation that GetNode doesn't find.
    nodes[data.id] = std::move(node);
    created.Init();
}

void Component::Connect(const LinkData& link) {
    Node* to = GetNode(link.inId);
    if (!to) return Debug::LogError("Invalid Link: inNode is null {0} {1}", link.inId, GetName());
    Node* from = GetNode(link.outId);
    if (!from) return Debug::LogError("Invalid Link: outNode is null {0} {1}", link.outId, GetName());

    auto* variable = dynamic_cast<Variable*>(from);
    if (variable && (link.outName.empty() || link.outName == "Value")) ConnectVariable(*variable, *to, link.inName);
    else ConnectTrigger(*from, link.outName, *to, link.inName);
}

/// The place of a pin in its node; a list grows as far as needed, or by one if the link names no item.
static void* FindPlace(Node& node, const Pin& pin, const std::optional<size_t>& index) {
    void* field = pin.field->address(static_cast<Object*>(&node));
    if (!pin.isList) return field;
    // "Triggers[2]" gives index 2. A bare name on a list of three items gives 3, the place after
    // the last.
    return pin.field->type->itemAt(field, index.value_or(pin.field->type->get(field).As<List>()->Size()));
}

void Component::ConnectVariable(Variable& variable, Node& to, const std::string& slotName) {
    const auto end = LinkEnd::Parse(slotName);
    const Pin slot = end ? Pin::Find(to.GetClass(), end->name) : Pin();
    if (slot.type != LinkType::Variable || !slot.field)
        return Debug::LogWarning("Failed to find variable link: {0} of {1}", slotName, to.GetLogName());
    const FieldType& type = slot.isList ? *slot.field->type->item() : *slot.field->type;
    // The slot gets the variable itself, not its value, so that linked nodes see later changes.
    type.set(FindPlace(to, slot, end->index), &variable);
}

void Component::ConnectTrigger(Node& from, const std::string& triggerName, Node& to, const std::string& entryName) {
    const auto end = LinkEnd::Parse(triggerName);
    const Pin trigger = end ? Pin::Find(from.GetClass(), end->name) : Pin();
    if (trigger.type != LinkType::Trigger)
        return Debug::LogWarning("Failed to find link: {0} of {1}", triggerName, from.GetLogName());
    const Pin entry = Pin::Find(to.GetClass(), entryName);
    if (entry.type != LinkType::Entry)
        return Debug::LogError("Failed to get methodInfo for function {0} on type {1}", entryName,
                               std::string(to.GetClass().name));
    // The method is looked up once, here. Calling through the component lets CallEntry count the
    // depth.
    static_cast<Trigger*>(FindPlace(from, trigger, end->index))->Add(&to, [&to, method = entry.entry] {
        to.GetParent().CallEntry(to, *method);
    });
}

void Component::CallEntry(Node& node, const Method& entry) {
    constexpr int kDeepest = 200;
    // Entries that fire triggers nest on the stack. 200 calls may be open at once; the 201st
    // throws. The destructor of Inside lowers the count even if an entry throws, or later calls
    // would start too deep.
    if (callDepth == kDeepest) throw Exception(node, "the triggers lead in a circle");
    struct Inside {
        int& depth;
        ~Inside() { --depth; }
    } inside{++callDepth};
    entry.call(static_cast<Object*>(&node), {});
}

Node* Component::GetNode(int32_t id) const {
    const auto found = nodes.find(id);
    return found == nodes.end() ? nullptr : found->second.get();
}

void Component::AddToUpdate(Operation& operation) {
    // A node that has just ended its sequence may still fire its triggers.
    if (GetNode(operation.GetId()) != &operation) return;
    if (std::ranges::find(activeOperations, &operation) == activeOperations.end())
        activeOperations.push_back(&operation);
}

void Component::VariableChanged(const Variable& variable) {
    for (const LinkData& link : graph.Links) {
        Node* listener = link.outId == variable.GetId() ? GetNode(link.inId) : nullptr;
        if (listener) listener->OnInputChanged();
    }
}

void Component::OnFrame() {
    endedNodes.clear();
    std::vector<Ref<Operation>> finished;
    // Operations that are activated meanwhile work in this frame, too.
    for (size_t i = 0; i < activeOperations.size(); ++i) {
        // A copy, because Update may add operations and move the vector's items, or end the
        // sequence and clear it.
        const Ref<Operation> operation = activeOperations[i];
        bool goesOn = false;
        // A node that fails is deactivated: an event would otherwise repeat its whole chain in each frame.
        if (operation) Guarded(operation->GetLogName(), [&] { goesOn = operation->Update(); });
        if (!goesOn) finished.push_back(operation);
    }
    // Until the loop is over, a finished operation still counts as active, so activating it again
    // in the meantime has no effect.
    for (const Ref<Operation>& operation : finished) {
        if (operation) operation->isActive = false;
    }
    std::erase_if(activeOperations, [](const Ref<Operation>& operation) { return !operation || !operation->isActive; });

    // Checked after the updates, so that nodes activated by the killed event do their work before
    // they are disposed of.
    if (!isKillRequested) return;
    EndSequence();
    DestroyMe();
}

void Component::KillSequence() {
    if (isKillRequested) return;
    isKillRequested = true;
    Activate(&GetSceneObject(), &GetSceneObject(), SequenceEvent_SequenceKilled::StaticClass());
}

// The map is emptied before the first Dispose. Meanwhile GetNode finds nothing, AddToUpdate
// refuses the old nodes, and a nested call has nothing left to end.
void Component::EndSequence() {
    activeOperations.clear();
    // The call may come from one of the nodes.
    for (auto& [id, node] : std::exchange(nodes, {})) {
        Guarded(node->GetLogName(), [&] { node->Dispose(); });
        endedNodes.push_back(std::move(node));
    }
}

void Component::DestroyMe() {
    Destroy(&GetSceneObject());
}

}  // namespace QZ::Sequence
