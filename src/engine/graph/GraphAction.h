#pragma once

#include "engine/graph/GraphValue.h"
#include "engine/scene/SceneObject.h"

#include <string_view>

namespace engine {

class Collider;
class StateMachine;
struct MachineState;

/// One thing that a state of a graph does. Its fields are its inputs and outputs; they keep their values from one entry
/// to the next, since a machine makes each action of its graph once.
///
/// When an action fires an event inside a hook, the machine follows it as soon as the hook returns, and skips what was
/// still to come in the old state.
class GraphAction : public Object {
    DESCRIBE(GraphAction, Object)
public:
    /// Once, when the machine has made all its actions and variables.
    virtual void OnInit() {}
    /// The state is entered: its actions come in their order.
    virtual void OnEnter() {}
    /// Each frame until the action has finished, from the frame after the entry on.
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    /// The state is left. It comes to all actions, also to those that have finished or whose entry was skipped.
    virtual void OnExit() {}

    /// Contacts of the owner's colliders, until the action has finished.
    virtual void OnTriggerEnter(Collider&) {}
    virtual void OnTriggerStay(Collider&) {}
    virtual void OnTriggerExit(Collider&) {}

    /// The action has nothing more to do until the next entry. When all have finished, the state fires "FINISHED".
    void Finish() { hasFinished = true; }
    /// Sends an event to the machine. Outside the hooks, as in the callback of a dialog, the machine follows it at
    /// once: call Finish() before. An empty name, from an input that the graph has left out, does nothing.
    void Fire(const std::string& event);

    StateMachine& GetMachine() const { return *machine; }
    MachineState& GetState() const { return *state; }
    /// The object that the machine runs on.
    SceneObject& GetOwner() const;
    /// The object of an input that means the owner when the graph leaves it out.
    SceneObject* OwnerOr(const GraphValue<SceneObject*>& object) const {
        return object.IsNone() ? &GetOwner() : object.Get();
    }
    const std::string& GetName() const override { return GetOwner().GetName(); }

protected:
    GraphAction() = default;

private:
    friend class StateMachine;

    StateMachine* machine = nullptr;
    MachineState* state = nullptr;
    bool hasFinished = false;
};

}  // namespace engine
