/*
 * Runs machines in a test scene, steps the frames by hand and compares what the actions wrote
 * down. Note records its hooks in the list behind Calls and TakeCalls, and can finish, fire, hide
 * or restart in a hook that the graph names. StateMachineTest builds its graphs in code, while
 * GraphFileTest loads them from files to check inputs, variables and error messages.
 */
#include "engine/graph/StateMachine.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/device/Folders.h"
#include "engine/graph/TriggerEvent.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/Calls.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Writes down each of its hooks, and does things in those that the graph names.
class Note : public GraphAction {
    DESCRIBE(Note, GraphAction)
public:
    std::string name;
    // This and the other members ending in "At" are compared with the whole recorded text of the
    // hook. From the second entry on that is "enter again", so "enter" works only once for each
    // action.
    std::string finishAt;
    std::string fireAt;
    std::string event = "GO";
    std::string hideAt;
    std::string restartAt;
    // Not described, so a graph can't set it. It goes on counting when the state is entered again
    // and starts from 0 in a newly made action.
    int entries = 0;

    void OnInit() override { Take("init"); }
    void OnEnter() override { Take("enter" + std::string(entries++ > 0 ? " again" : "")); }
    void OnUpdate() override { Take("update"); }
    void OnLateUpdate() override { Take("late"); }
    void OnExit() override { Take("exit"); }

private:
    // Writes first, then finishes before it fires: with both at "enter", the case with GO and
    // FINISHED shows that the event still wins.
    void Take(const std::string& hook) {
        Calls().push_back(name + " " + hook);
        if (finishAt == hook) Finish();
        if (fireAt == hook) Fire(event);
        if (hideAt == hook) GetOwner().SetActive(false);
        if (restartAt == hook) GetMachine().Restart(GetMachine().graph.Get());
    }
};
DESCRIBE_MEMBERS(Note, name, finishAt, fireAt, event, hideAt, restartAt)

class Idle : public GraphAction {
    DESCRIBE(Idle, GraphAction)
};
DESCRIBE_MEMBERS(Idle)

/// Follows an object at an even speed until it has caught up.
class Chase : public GraphAction {
    DESCRIBE(Chase, GraphAction)
public:
    GraphValue<SceneObject*> target;
    GraphValue<float> speed = 1;
    std::string onCaught;

    void OnUpdate() override;
};
DESCRIBE_MEMBERS(Chase, target, speed, onCaught)

void Chase::OnUpdate() {
    // Null when the input has no object or the object is gone; finishing then lets the graph go on
    // by FINISHED.
    SceneObject* prey = target.Get();
    if (!prey) return Finish();
    SceneObject& owner = GetOwner();
    owner.SetPosition(MoveTowards(owner.GetPosition(), prey->GetPosition(), speed.Get() * GetClock().delta));
    if (owner.GetPosition() == prey->GetPosition()) Fire(onCaught);
}

/// Has an input of each kind.
class Inputs : public GraphAction {
    DESCRIBE(Inputs, GraphAction)
public:
    GraphValue<SceneObject*> door;
    GraphValue<SceneObject*> leader;
    GraphValue<Vec3> home;
    GraphValue<int> alarms;
    GraphValue<std::string> cry;
    GraphValue<Value> storeAnything;
    float size = 1;
};
DESCRIBE_MEMBERS(Inputs, door, leader, home, alarms, cry, storeAnything, size)

class StateMachineTest : public SceneTest {
protected:
    StateMachineTest() { AddAssetFolder(TESTDATA); }

    // The graph is set after the machine is added, which is early enough because states are made
    // only at the first frame, event or GetVariable. The transitions in "on" count in all states.
    StateMachine& Run(std::vector<Graph::State> states, Table on = {}) {
        auto& graph = NewAsset<Graph>("test");
        graph.states = std::move(states);
        graph.on = on;
        auto& machine = object.Add<StateMachine>();
        machine.graph = &graph;
        return machine;
    }

    SceneObject& object = SceneObject::Create("imp");
};

Table Action(std::string_view name, std::initializer_list<Table::Entry> inputs = {}) {
    Table action(inputs);
    action.Set("@class", "Note");
    action.Set("name", name);
    return action;
}

// Each inner list holds the calls of one frame, and an empty one means that no hook may run. In
// the first case, frame 1 makes and enters A, without update or late because the state was entered
// in that frame. In frame 2, a finishes in its update and so has no late call, while b has both;
// in frame 3 only b is called.
TEST_F(StateMachineTest, CallsActionsInThisOrder) {
    const struct {
        const char* rule;
        std::vector<Graph::State> states;
        std::vector<std::vector<std::string>> frames;
    } cases[] = {
        {"they are updated from the frame after the entry on, until they finish",
         {{"A", {Action("a", {{"finishAt", "update"}}), Action("b")}}},
         {{"a init", "b init", "a enter", "b enter"}, {"a update", "b update", "b late"}, {"b update", "b late"}}},
        {"an event fired on entry skips the rest of the state, but all of it is left",
         {{"A", {Action("a"), Action("b", {{"fireAt", "enter"}}), Action("c")}, {{"GO", "B"}}}, {"B", {Action("d")}}},
         {{"a init", "b init", "c init", "d init", "a enter", "b enter", "a exit", "b exit", "c exit", "d enter"},
          {"d update", "d late"}}},
        {"the same in an update",
         {{"A", {Action("a", {{"fireAt", "update"}}), Action("b")}, {{"GO", "B"}}}, {"B", {Action("c")}}},
         {{"a init", "b init", "c init", "a enter", "b enter"},
          {"a update", "a exit", "b exit", "c enter"},
          {"c update", "c late"}}},
        {"a state whose actions have all finished says so once",
         {{"A", {Action("a", {{"finishAt", "enter"}}), Action("b", {{"finishAt", "update"}})}, {{"FINISHED", "B"}}},
          {"B", {Action("c", {{"finishAt", "enter"}})}}},
         {{"a init", "b init", "c init", "a enter", "b enter"}, {"b update", "a exit", "b exit", "c enter"}, {}, {}}},
        {"an action's own event comes before the end of its state",
         {{"A", {Action("a", {{"finishAt", "enter"}, {"fireAt", "enter"}})}, {{"FINISHED", "B"}, {"GO", "C"}}},
          {"B", {Action("b")}},
          {"C", {Action("c")}}},
         {{"a init", "b init", "c init", "a enter", "a exit", "c enter"}}},
        {"an event that leads nowhere does nothing",
         {{"A", {Action("a", {{"fireAt", "enter"}}), Action("b")}}},
         {{"a init", "b init", "a enter", "b enter"}, {"a update", "b update", "a late", "b late"}}},
        {"a state can lead to itself, and its actions keep their fields",
         {{"A", {Action("a", {{"fireAt", "update"}})}, {{"GO", "A"}}}},
         {{"a init", "a enter"}, {"a update", "a exit", "a enter again"}, {"a update", "a exit", "a enter again"}}},
        {"an event fired on leaving is for the next state",
         {{"A", {Action("a", {{"fireAt", "exit"}, {"finishAt", "enter"}})}, {{"FINISHED", "B"}, {"GO", "A"}}},
          {"B", {Action("b"), Action("c")}, {{"GO", "C"}}},
          {"C", {Action("d")}}},
         {{"a init", "b init", "c init", "d init", "a enter", "a exit", "b enter", "b exit", "c exit", "d enter"}}},
        {"hiding the object leaves the state when the hook returns",
         {{"A", {Action("a", {{"hideAt", "update"}}), Action("b")}}},
         {{"a init", "b init", "a enter", "b enter"}, {"a update", "a exit", "b exit"}, {}}},
        {"a machine that is hidden by an action on its way out enters nothing more",
         {{"A", {Action("a", {{"fireAt", "update"}, {"hideAt", "exit"}})}, {{"GO", "B"}}}, {"B", {Action("b")}}},
         {{"a init", "b init", "a enter"}, {"a update", "a exit"}, {}}},
        {"a machine can be restarted by its own action, with new actions",
         {{"A", {Action("a", {{"restartAt", "update"}}), Action("b")}}},
         {{"a init", "b init", "a enter", "b enter"},
          {"a update", "a exit", "b exit"},
          {"a init", "b init", "a enter", "b enter"}}},
    };
    for (auto& [rule, states, frames] : cases) {
        StateMachine& machine = Run(states);
        for (auto& expected : frames) {
            RunFrame(0.1f);
            EXPECT_EQ(TakeCalls(), expected) << rule;
        }
        // Some cases hide the object, and the next machine must start on an active one.
        object.SetActive(true);
        DestroyNow(&machine);
        // Destroying the machine can leave its state, and those exit calls must not count for the
        // next case.
        TakeCalls();
    }
}

TEST_F(StateMachineTest, FollowsEventsFromOutsideAtOnceWhileItIsEnabled) {
    StateMachine& machine = Run({{"A", {Action("a")}, {{"GO", "B"}}}, {"B", {Action("b")}, {{"GO", "A"}}}});
    // No frame has run yet, so this call makes the states, enters A, and only then queues GO,
    // which leads to B.
    machine.SendEvent("GO");
    EXPECT_THAT(TakeCalls(), ElementsAre("a init", "b init", "a enter", "a exit", "b enter")) << "it begins for that";
    EXPECT_EQ(machine.GetActiveStateName(), "B");
    EXPECT_EQ(machine.GetLastTransition().from, "A");
    EXPECT_EQ(machine.GetLastTransition().to, "B");

    SceneObject& parent = SceneObject::Create("horde");
    StateMachine::SendEventBelow(parent, "GO");
    EXPECT_THAT(TakeCalls(), IsEmpty());
    object.SetParent(&parent);
    StateMachine::SendEventBelow(parent, "GO");
    EXPECT_THAT(TakeCalls(), ElementsAre("b exit", "a enter again"));
    StateMachine::SendEventToAll("GO");
    EXPECT_THAT(TakeCalls(), ElementsAre("a exit", "b enter again"));

    machine.SetEnabled(false);
    EXPECT_THAT(TakeCalls(), ElementsAre("b exit"));
    // Both events are ignored and not kept for later: the machine then begins in A, without "init"
    // because its actions are kept.
    machine.SendEvent("GO");
    StateMachine::SendEventToAll("GO");
    EXPECT_EQ(machine.GetActiveStateName(), "");
    machine.SetEnabled(true);
    RunFrame(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a enter again"));
}

TEST_F(StateMachineTest, RestsWithoutAGraph) {
    StateMachine& machine = Run({{"A", {Action("a")}}});
    RunFrame(0.1f);
    // No hook is running, so the state is left at once. The two frames after it find no graph,
    // make no states and call nothing.
    machine.Restart(nullptr);
    RunFrames(2, 0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a init", "a enter", "a exit"));
    EXPECT_EQ(machine.GetActiveStateName(), "");
}

TEST_F(StateMachineTest, ACallbackCanFireAnEventAndFinish) {
    // The dialog's state leads back to itself: the end of the old entry must not count for the new one.
    StateMachine& machine = Run({{"Ask", {Action("ask")}, {{"NO", "Ask"}, {"FINISHED", "Done"}}}, {"Done", {}}});
    RunFrame(0.1f);
    TakeCalls();
    GraphAction& ask = *machine.GetActiveState()->actions[0];
    ask.Finish();
    // NO is queued and comes before FINISHED, so Ask is entered again, and Enter takes back the
    // finish. That is why the frame after it stays in Ask.
    ask.Fire("NO");
    EXPECT_THAT(TakeCalls(), ElementsAre("ask exit", "ask enter again")) << "the next state sees what was stored";
    RunFrame(0.1f);
    EXPECT_EQ(machine.GetActiveStateName(), "Ask");
    // With no event queued the finish now counts, and the next frame follows FINISHED before any
    // update. Done has no transitions, so the machine stays there.
    ask.Finish();
    RunFrame(0.1f);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
}

TEST_F(StateMachineTest, StatesInACircleDontHoldUpTheFrame) {
    Run({{"A", {}, {{"FINISHED", "B"}}}, {"B", {}, {{"FINISHED", "A"}}}});
    // Neither state has actions, so each is finished as soon as it is entered. 1000 moves are an
    // even number and end in A again; the 1001st, A to B, is refused and logged. The second round
    // shows that the count starts anew with the frame and that each frame logs one error.
    for (int i = 0; i < 2; ++i) {
        RunFrame(0.1f);
        EXPECT_THAT(TakeErrors(), ElementsAre("imp (StateMachine) goes round in circles: A, B"));
    }
}

class GraphFileTest : public StateMachineTest {
protected:
    GraphFileTest() {
        object.SetParent(&cave);
        machine.graph = LoadAsset<Graph>("Imps/Hunter");
    }

    SceneObject& cave = SceneObject::Create("cave");
    SceneObject& door = SceneObject::Create("Door", &cave);
    StateMachine& machine = object.Add<StateMachine>();
};

TEST_F(GraphFileTest, AnImpHuntsAPlayerWhoComesNear) {
    RunFrame(0.1f);
    SceneObject& player = SceneObject::Create("player");
    player.SetPosition({0, 0, 3});
    auto& collider = player.Add<BoxCollider>();
    machine.OnTriggerEnter(collider);
    EXPECT_EQ(machine.GetActiveStateName(), "Wait");
    player.SetTag("Player");
    machine.OnTriggerEnter(collider);
    EXPECT_EQ(machine.GetActiveStateName(), "Hunt");
    // The player is 3 units away and the imp covers 1 in each frame of 1 second: it stands at 1
    // after this one and at 3 after two more, where catching the player leads back to Wait.
    RunFrame(1);
    EXPECT_EQ(object.GetPosition(), Vec3(0, 0, 1));
    RunFrames(2, 1);
    EXPECT_EQ(machine.GetActiveStateName(), "Wait");

    machine.OnTriggerEnter(collider);
    // Chase now finds no target and finishes instead, which leads to Sleep.
    DestroyNow(&player);
    RunFrame(1);
    EXPECT_EQ(machine.GetActiveStateName(), "Sleep");
    machine.SendEvent("DIED");
    EXPECT_EQ(machine.GetActiveStateName(), "Wait") << "from any state";
}

TEST_F(GraphFileTest, InputsAreConstantsOrVariablesOrLeftOut) {
    // This makes the states before the first frame. Begin doesn't make them again, so the value
    // set here is still there when the actions run.
    auto prey = machine.GetVariable<SceneObject*>("prey");
    prey.Set(&door);
    RunFrame(0.1f);
    machine.SendEvent("TEST");
    auto& inputs = dynamic_cast<Inputs&>(*machine.GetActiveState()->actions[0]);
    EXPECT_EQ(inputs.door.Get(), &door);
    EXPECT_EQ(inputs.home.Get(), Vec3(1, 0, 2));
    EXPECT_EQ(inputs.cry.Get(), "Grr");
    EXPECT_EQ(inputs.size, 2.5f);
    EXPECT_EQ(inputs.storeAnything.Get().AsRef<SceneObject>(), &door);
    EXPECT_TRUE(inputs.leader.IsNone());
    EXPECT_EQ(inputs.OwnerOr(inputs.leader), &object);
    EXPECT_EQ(inputs.OwnerOr(inputs.door), &door);

    // Replaces the whole value of prey, which held an object until now, by a number. The input and
    // the variable share one value, so GetVariable sees it.
    inputs.storeAnything.Set(7);
    EXPECT_EQ(machine.GetVariable<float>("prey").Get(), 7);
    inputs.alarms.Set(4);
    EXPECT_EQ(StateMachine::GetGlobalVariable<int>("alarms").Get(), 4);
    // alarms is a global, and GetVariable looks only among the machine's own variables.
    EXPECT_TRUE(machine.GetVariable<float>("alarms").IsNone());
}

TEST_F(GraphFileTest, SaysWhatDoesntFit) {
    machine.Restart(LoadAsset<Graph>("Imps/Faulty"));
    // Loading the graph already reports the transition that leads to no state. The actions are
    // first made in the next frame, so their errors come then, and one bad input doesn't keep the
    // others from being checked.
    EXPECT_THAT(TakeErrors(), ElementsAre(R"(Imps/Faulty.data.json: Wait/on/SEEN: there is no state "Hunt")"));
    RunFrame(0.1f);
    EXPECT_THAT(
        TakeErrors(),
        ElementsAre(R"(Faulty (Graph): Wait: there is no action class "Snore")",
                    R"(Faulty (Graph): Wait/Chase: speed: expected a number, not "$patience")",
                    R"(Faulty (Graph): Wait/Chase: howl: Chase has no such member; it has target, speed, onCaught)",
                    R"(Faulty (Graph): Wait/Chase: target: nothing is at "../Window")"));
}

TEST_F(StateMachineTest, FindsWhatItsGraphNamesWhenTheBundleIsClosed) {
    const std::filesystem::path file = GetFolders().cache / "imp.bundle";
    WriteBundle(file,
                {{"Imp.template.json", R"({"@scaffold": false, "@components": {"StateMachine": {"graph": "Imp"}}})"},
                 {"Imp.data.json", R"({"@class": "Graph", "states": [
                     {"name": "Hunt", "actions": [{"@class": "Chase", "target": "Doors/Iron"}]}]})"},
                 {"Doors/Iron.template.json", R"({"@scaffold": false})"}});
    Bundle& bundle = *Bundle::Open(file);
    const SceneObject& imp = Clone(*static_cast<SceneObject*>(bundle.Load("Imp", SceneObject::StaticClass())));
    bundle.GiveUpAssets();
    DestroyNow(&bundle);
    // The first unloading comes before the machine has made its actions, when Doors/Iron is named
    // only by a description in the graph; the later ones come when Chase has its target. The
    // object must survive both.
    for (int i = 0; i < 3; ++i) {
        UnloadUnusedAssets();
        RunFrame(0.1f);
    }
    auto& chase = dynamic_cast<Chase&>(*imp.Get<StateMachine>()->GetActiveState()->actions[0]);
    ASSERT_TRUE(chase.target.Get());
    EXPECT_EQ(chase.target.Get()->GetName(), "Iron");
}

}  // namespace
}  // namespace engine
