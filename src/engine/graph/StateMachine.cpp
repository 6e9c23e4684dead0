/*
 * Builds the states of a graph and drives their actions. Frame steps, contacts and events from
 * outside go through Run, which begins the machine if need be, does its work in the active state
 * and then lets FollowEvents move from state to state. While isRunning is set, SendEvent only
 * queues and Leave only sets mustLeave, so the actions that are being walked through stay in place
 * until their hook has returned. Global variables and the event data are shared by all machines.
 */
#include "engine/graph/StateMachine.h"

#include "engine/assets/Scaffold.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(StateMachine, graph, machineName, SendEvent)

GraphEventData& GetGraphEventData() {
    static Global<GraphEventData> data;
    return *data;
}

namespace {

struct Machines {
    /// The enabled machines, in the order in which they were enabled.
    std::vector<Ref<StateMachine>> enabled;
    /// The machine that is making its actions.
    StateMachine* making = nullptr;
};
Global<Machines> machines;

}  // namespace

StateMachine::Variables& StateMachine::GetGlobals() {
    static Global<Variables> globals;
    return *globals;
}

std::shared_ptr<Value> StateMachine::Find(const Variables& variables, std::string_view name) {
    auto variable = variables.find(name);
    return variable == variables.end() ? nullptr : variable->second;
}

// The machine's own variable hides a global of the same name. Callers get the shared Value itself,
// so what one action writes, the others bound to it read. Outside MakeActions only globals are
// found.
std::shared_ptr<Value> FindGraphVariable(std::string_view name) {
    auto own = machines->making ? StateMachine::Find(machines->making->variables, name) : nullptr;
    return own ? own : StateMachine::Find(StateMachine::GetGlobals(), name);
}

// Does nothing while a state is active, as that would destroy actions in use; after a Restart in a
// hook the old states thus last until Leave. Variables come before actions, whose inputs bind to
// them.
void StateMachine::MakeStates() {
    if (hasStates || active) return;
    states.clear();
    variables.clear();
    if (!graph) return;
    hasStates = true;
    for (const auto& [name, value] : graph->variables) variables[name] = std::make_shared<Value>(value);
    // try_emplace keeps the present value of a global that another machine has already made.
    for (const auto& [name, value] : graph->globals) GetGlobals().try_emplace(name, std::make_shared<Value>(value));
    transitions = graph->on;
    // All states are in the vector before the first action is made: actions keep a pointer to
    // their state, and a growing vector would move it.
    for (const Graph::State& state : graph->states) states.push_back({.name = state.name, .transitions = state.on});
    for (size_t i = 0; i < states.size(); ++i) MakeActions(states[i], graph->states[i].actions);
    for (MachineState& state : states) {
        for (auto& action : state.actions) Guarded(action->GetLogName(), [&] { action->OnInit(); });
    }
}

void StateMachine::MakeActions(MachineState& state, const List& descriptions) {
    const std::string place = graph->GetLogName() + ": " + state.name;
    machines->making = this;
    for (const Value& description : descriptions) {
        Guarded(place, [&] {
            if (auto action = MakeAction(state, description, place)) state.actions.push_back(std::move(action));
        });
    }
    machines->making = nullptr;
}

std::unique_ptr<GraphAction> StateMachine::MakeAction(MachineState& state, const Value& description,
                                                      const std::string& place) {
    auto* inputs = description.As<Table>();
    const std::string name = inputs ? (*inputs)["@class"].ToText() : description.ToText();
    const Class* type = Class::Find(name);
    if (!type || !type->create || !type->Is(GraphAction::StaticClass())) {
        LogError(place + ": there is no action class \"" + name + "\"");
        return nullptr;
    }
    std::unique_ptr<GraphAction> action(static_cast<GraphAction*>(type->create()));
    action->machine = this;
    action->state = &state;
    if (inputs) {
        TemplateBuilder builder(place + "/" + name, nullptr);
        builder.Fill(*action, *inputs, &GetSceneObject());
        builder.Finish();
    }
    return action;
}

// Only marks the states as outdated, since one of their actions may be the caller. Leave still
// calls OnExit on the old ones, and MakeStates replaces them once none is active.
void StateMachine::Restart(Graph* next) {
    graph = next;
    hasStates = false;
    Leave();
}

void StateMachine::OnEnabled() {
    isOn = true;
    machines->enabled.push_back(this);
}

void StateMachine::OnDisabled() {
    isOn = false;
    std::erase(machines->enabled, this);
    Leave();
}

void StateMachine::OnFrame() {
    entriesInFrame = 0;
    RunStep([](GraphAction& action) { action.OnUpdate(); });
}

void StateMachine::OnLateFrame() {
    if (active) RunStep([](GraphAction& action) { action.OnLateUpdate(); });
}

void StateMachine::OnTriggerEnter(Collider& other) {
    if (active) Run([&] { RunActions([&](GraphAction& action) { action.OnTriggerEnter(other); }); });
}

void StateMachine::OnTriggerStay(Collider& other) {
    if (active) Run([&] { RunActions([&](GraphAction& action) { action.OnTriggerStay(other); }); });
}

void StateMachine::OnTriggerExit(Collider& other) {
    if (active) Run([&] { RunActions([&](GraphAction& action) { action.OnTriggerExit(other); }); });
}

void StateMachine::SendEvent(const std::string& event) {
    if (!isOn) return;
    if (isRunning) events.push_back(event);
    else Run([&] { events.push_back(event); });
}

static void SendTo(const std::vector<Ref<StateMachine>>& machines, const std::string& event) {
    for (auto& machine : machines) {
        if (machine) machine->SendEvent(event);
    }
}

void StateMachine::SendEventBelow(SceneObject& tree, const std::string& event) {
    const auto found = tree.GetAllBelow<StateMachine>();
    SendTo({found.begin(), found.end()}, event);
}

void StateMachine::SendEventToAll(const std::string& event) {
    // Works on a copy, as an event can enable or disable machines and so change the list.
    SendTo(std::vector(machines->enabled), event);
}

// isRunning is cleared before Leave, which would otherwise only put itself off again. Without a
// graph there is no active state even after Begin, and an event sent then is dropped with the
// work.
template <class Work>
void StateMachine::Run(Work work) {
    isRunning = true;
    if (!active) Begin();
    if (active) work();
    FollowEvents();
    isRunning = false;
    if (mustLeave) Leave();
}

// Events and finishes from between the frames are followed before the hook runs. A state entered
// in frame 5 gets its first update in frame 6.
template <class Hook>
void StateMachine::RunStep(Hook hook) {
    Run([&] {
        FollowEvents();
        if (!mustLeave && enteredIn < GetClock().frame) RunActions(hook);
    });
}

template <class Hook>
void StateMachine::RunActions(Hook hook) {
    for (auto& action : active->actions) {
        if (action->hasFinished) continue;
        Guarded(action->GetLogName(), [&] { hook(*action); });
        if (mustLeave || FindNext()) return;
    }
}

void StateMachine::Begin() {
    MakeStates();
    lastTransition = {};
    if (!states.empty()) Enter(states.front());
}

void StateMachine::FollowEvents() {
    // States that lead to each other in a circle would hold up the frame for ever.
    constexpr int kMostInAFrame = 1000;
    while (MachineState* next = mustLeave ? nullptr : FindNext()) {
        // The count starts anew in OnFrame. The 1001st entry is refused and logged, further tries
        // are refused in silence, and a queued event stays in the queue.
        if (++entriesInFrame > kMostInAFrame) {
            if (entriesInFrame == kMostInAFrame + 1)
                LogError(GetLogName() + " goes round in circles: " + active->name + ", " + next->name);
            return;
        }
        // The one that leads there; there is none when the state has finished.
        if (!events.empty()) events.pop_front();
        lastTransition = {active->name, next->name};
        // The event is already off the queue, so whatever OnExit fires is kept for the next state.
        Exit();
        // An action may have ended the machine on its way out: then it enters nothing more.
        active = nullptr;
        if (!mustLeave) Enter(*next);
    }
}

// The event that leads on stays at the front for FollowEvents to take. A state without actions
// counts as finished at once.
MachineState* StateMachine::FindNext() {
    if (!active) return nullptr;
    for (; !events.empty(); events.pop_front()) {
        if (MachineState* next = FindTarget(events.front())) return next;
    }
    // This isn't queued like other events, or a later state might follow it.
    const bool isDone = std::ranges::all_of(active->actions, &GraphAction::hasFinished);
    return isDone ? FindTarget("FINISHED") : nullptr;
}

MachineState* StateMachine::FindTarget(const std::string& event) {
    const Value* target = active->transitions.Find(event);
    if (!target) target = transitions.Find(event);
    auto next = target ? std::ranges::find(states, target->ToText(), &MachineState::name) : states.end();
    return next == states.end() ? nullptr : &*next;
}

// All flags are cleared before the first OnEnter, or marks from an earlier visit could make the
// state seem finished too soon.
void StateMachine::Enter(MachineState& next) {
    active = &next;
    enteredIn = GetClock().frame;
    for (auto& action : next.actions) action->hasFinished = false;
    RunActions([](GraphAction& action) { action.OnEnter(); });
}

// Finished actions and those whose OnEnter was skipped are called too.
void StateMachine::Exit() {
    for (auto& action : active->actions) Guarded(action->GetLogName(), [&] { action->OnExit(); });
}

// isRunning is set during Exit so that an event from OnExit can't start another Run; if one is
// queued, it is cleared with the rest.
void StateMachine::Leave() {
    mustLeave = isRunning;
    if (mustLeave) return;
    isRunning = true;
    if (active) Exit();
    isRunning = false;
    mustLeave = false;
    active = nullptr;
    events.clear();
}

}  // namespace engine
