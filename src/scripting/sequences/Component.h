#pragma once

#include "scripting/sequences/GraphModel.h"
#include "scripting/sequences/Node.h"

#include <map>
#include <memory>

namespace QZ::Sequence {

/// Runs a graph of nodes that scripts a piece of the game. Whoever shows the object starts it, for example with
/// `object.Send("StartSequence")`; docs/stage.md has the form of the graph.
class Component : public engine::Component {
    DESCRIBE(Component, engine::Component)
public:
    GraphModel graph;
    /// The name of the object below which SequenceAction_RunSequence places its sequences.
    static constexpr const char* kPlacedSequences = "Sequences";
    /// A started sequence goes on in the next level, until the player signs out.
    bool dontDestroyOnLoad = true;

    /// Creates and links the nodes, which run from the next frame on. A running sequence keeps its nodes, but begins
    /// again: its start event is raised once more.
    virtual void StartSequence();
    /// Ends the sequence and destroys its object, after one more frame in which nodes can react to the end.
    void KillSequence();
    virtual void EndSequence();
    virtual void DestroyMe();

    /// Raises an event in all running sequences.
    static void Activate(SceneObject* instigator, const Value& target, const Class& eventClass) {
        Event::Activate(instigator, target, eventClass);
    }

    /// For log lines: the object's name, or "null".
    static std::string GoName(const SceneObject* object) { return object ? object->GetName() : "null"; }

    bool IsRunning() const { return !nodes.empty(); }
    /// Null if there is none.
    Node* GetNode(int32_t id) const;
    void AddToUpdate(Operation& operation);
    void VariableChanged(const Variable& variable);

    void OnFrame() override;
    void OnDestroyed() override { EndSequence(); }

private:
    void KeepAcrossLevels();
    void CreateNodes();
    void CreateNode(const NodeData& data);
    void Connect(const LinkData& link);
    static void ConnectVariable(Variable& variable, Node& to, const std::string& slotName);
    static void ConnectTrigger(Node& from, const std::string& triggerName, Node& to, const std::string& entryName);

    /// Stops actions that call each other in an endless loop.
    void CallEntry(Node& node, const Method& entry);

    /// By their ids.
    std::map<int32_t, std::unique_ptr<Node>> nodes;
    /// The nodes of an ended sequence, until none of their methods is on the stack.
    std::vector<std::unique_ptr<Node>> endedNodes;
    std::vector<Ref<Operation>> activeOperations;
    bool isKillRequested = false;
    int callDepth = 0;
};

}  // namespace QZ::Sequence
