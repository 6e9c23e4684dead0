#pragma once

#include "engine/base/maths/Rect.h"
#include "engine/graph/Graph.h"
#include "engine/graph/GraphAction.h"
#include "engine/graph/GraphEventData.h"

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A state of a machine, with the actions that it has made for it.
struct MachineState {
    std::string name;
    std::vector<std::unique_ptr<GraphAction>> actions;
    /// By the event's name.
    Table transitions;

    /// Shown by debugging views: what the state is doing, and where it lies in a drawing of the graph.
    std::string description;
    Rect box;
};

/// Runs a graph on its object: from the first frame step after it is enabled, until it is disabled. It then leaves its
/// state, and begins anew when it is enabled again; actions and variables keep their values.
class StateMachine : public Component {
    DESCRIBE(StateMachine, Component)
public:
    Ref<Graph> graph;
    /// Tells the machines of one object apart.
    std::string machineName = "FSM";

    /// Leaves the active state and begins with another graph, or rests without one. Actions and variables are new.
    void Restart(Graph* next);

    /// Follows the event at once, or when the running hook returns. Events without a transition are ignored, and a
    /// disabled machine ignores all.
    void SendEvent(const std::string& event);
    /// Sends an event to all machines on an object and below it, or in the whole scene.
    static void SendEventBelow(SceneObject& tree, const std::string& event);
    static void SendEventToAll(const std::string& event);

    /// Null between being enabled and the first frame step.
    MachineState* GetActiveState() const { return active; }
    std::string_view GetActiveStateName() const { return active ? std::string_view(active->name) : ""; }

    struct Transition {
        std::string from;
        std::string to;
    };
    /// While a state is left or entered, this is the transition that causes it.
    const Transition& GetLastTransition() const { return lastTransition; }

    /// None when the graph has no such variable.
    template <class T>
    GraphValue<T> GetVariable(std::string_view name) {
        MakeStates();
        return GraphValue<T>(Find(variables, name));
    }
    template <class T>
    static GraphValue<T> GetGlobalVariable(std::string_view name) {
        return GraphValue<T>(Find(GetGlobals(), name));
    }

    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    friend class GraphAction;
    friend std::shared_ptr<Value> FindGraphVariable(std::string_view name);

    using Variables = std::map<std::string, std::shared_ptr<Value>, std::less<>>;
    static Variables& GetGlobals();
    static std::shared_ptr<Value> Find(const Variables& variables, std::string_view name);

    void MakeStates();
    void MakeActions(MachineState& state, const List& descriptions);
    std::unique_ptr<GraphAction> MakeAction(MachineState& state, const Value& description, const std::string& place);

    /// Does some work in the active state, then follows the events that came meanwhile.
    template <class Work>
    void Run(Work work);
    template <class Hook>
    void RunStep(Hook hook);
    /// Runs a hook of the actions in their order, until the state is to be left.
    template <class Hook>
    void RunActions(Hook hook);
    void FollowEvents();
    /// Where the next event leads; those that lead nowhere are dropped.
    MachineState* FindNext();
    MachineState* FindTarget(const std::string& event);

    void Begin();
    void Enter(MachineState& next);
    void Exit();
    /// Ends the active state, if need be when the running hook returns.
    void Leave();

    std::vector<MachineState> states;
    Table transitions;
    Variables variables;
    bool hasStates = false;

    MachineState* active = nullptr;
    int enteredIn = 0;
    int entriesInFrame = 0;
    Transition lastTransition;
    std::deque<std::string> events;

    bool isOn = false;
    bool isRunning = false;
    bool mustLeave = false;
};

}  // namespace engine
