/*
 * Runs the level actions inside state machines made from short graphs and judges them by the
 * variables they set and the state they lead to. In the graphs that RunState builds, the event YES
 * leads to Yes, NO to No and a finished action to Done, while an unfinished one stays in Busy.
 * Values that begin with a dollar sign refer to the variables passed along, and Read fetches them
 * afterwards. Most graphs run on the level object, under which the spawner, the plate and the gate
 * are placed.
 */
#include "dungeon/actions/LevelActions.h"

#include "characters/navigation/NavmeshCut.h"
#include "characters/stats/NPCStatsComponent.h"
#include "dungeon/actions/testing/GraphTest.h"
#include "dungeon/quests/QuestModel.h"
#include "dungeon/spawning/SpawnerComponent.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/Collider.h"

namespace game {
namespace {

using testing::Each;

class LevelActionsTest : public GraphTest {
protected:
    SceneObject& level = SceneObject::Create("Level");
};

TEST_F(LevelActionsTest, AGraphStartsASpawnerAndCommandsItsEnemies) {
    SceneObject& place = SceneObject::Create("Spawner", &level);
    // The object stays inactive until the spawner has its trigger type and enemies, so the
    // component doesn't start half configured.
    place.SetActive(false);
    place.SetPosition({0, 0, 12});
    SceneObject& location = SceneObject::Create("A", &place);
    location.Add<SpawnerLocationComponent>();
    auto& spawner = place.Add<SpawnerComponent>();
    spawner.spawnTriggerType = eSpawnTriggerType::Manual;
    spawner.SetSpawnerType(eSpawnerType::Character);
    spawner.SetCharactersSpawnedIDs({201});
    place.SetActive(true);

    StateMachine& machine = RunFile(level, "Graphs/Ambush", {{"spawner", &place}, {"hero", &hero}});
    RunFrame(kFrame);
    // Starting the spawner must not hold up the graph, so Ambush is left within a frame, while
    // Chase may come much later.
    EXPECT_NE(machine.GetActiveStateName(), "Ambush");
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Chase"; });
    auto* enemy = Read<SceneObject*>(machine, "enemy");
    ASSERT_NE(enemy, nullptr);
    // The two lookups differ: one gives the spawner's object, the other its child where the enemy
    // was made.
    EXPECT_EQ(Read<SceneObject*>(machine, "from"), &place);
    EXPECT_EQ(Read<SceneObject*>(machine, "at"), &location);
    EXPECT_EQ(enemy->Get<EnemyController>()->BestTarget(), &hero);

    const auto& stats = *enemy->Get<NPCStatsComponent>();
    machine.SendEvent("PEACE");
    EXPECT_EQ(enemy->Get<EnemyController>()->BestTarget(), &hero) << "a spawner is no player";
    EXPECT_EQ(stats.Team(), eTeamId::Interactable);
    // Spawning groups that the client has chosen is only for testing, and logs an error for each enemy.
    EXPECT_THAT(TakeErrors(), Each("Using local DR spawning logic"));
}

TEST_F(LevelActionsTest, ObjectsAreMadeAtTheirSpawnPoint) {
    SceneObject& crate = SceneObject::CreateTemplate("Crate");
    SceneObject& point = SceneObject::Create("point");
    point.SetPosition({3, 1, 3});
    point.SetAngles({0, 90, 0});
    const struct {
        const char* inputs;
        Vec3 position;
        // Without a point, the action's fixed turn of one degree remains. The second case adds 2
        // to the point's height of 1, and the third replaces its 90 degrees by 45.
        float turn;
    } cases[] = {{"", {0, 0, 0}, 1},
                 {R"(, "spawnPoint": "$point", "position": [0, 2, 0])", {3, 3, 3}, 90},
                 {R"(, "spawnPoint": "$point", "rotation": [0, 45, 0])", {3, 1, 3}, 45}};
    for (const auto& [inputs, position, turn] : cases) {
        // Each case's inputs begin with a comma because they are appended to the fields already in
        // the JSON object.
        StateMachine& machine =
            RunState(level,
                     R"({"@class": "CORVANE_NetworkInstantiate", "gameObject": "$crate", "storeObject": "$made")" +
                         std::string(inputs) + "}",
                     {{"crate", &crate}, {"point", &point}, {"made", {}}});
        auto* made = Read<SceneObject*>(machine, "made");
        ASSERT_NE(made, nullptr) << inputs;
        EXPECT_EQ(made->GetPosition(), position) << inputs;
        EXPECT_NEAR(made->GetAngles().y, turn, 1e-3) << inputs;
    }
}

TEST_F(LevelActionsTest, WithoutACharacterNoQuestIsComplete) {
    // With no quest or objective given, the objective check falls back to the quest check, so both
    // classes answer NO.
    for (const char* action : {"CORVANE_IsQuestComplete", "CORVANE_IsQuestObjectiveComplete"}) {
        StateMachine& machine = RunState(level, R"({"@class": ")" + std::string(action) +
                                                    R"(", "callIfComplete": "YES", "callIfNOTComplete": "NO"})");
        EXPECT_EQ(machine.GetActiveStateName(), "No");
        // With no event names, nothing but the finished action can move the graph on.
        StateMachine& silent = RunState(level, R"({"@class": ")" + std::string(action) + "\"}");
        RunFrame(kFrame);
        EXPECT_EQ(silent.GetActiveStateName(), "Done");
    }
    std::string entered;
    EventManager::AddListener<QuestVolumeEnteredEvent>([&](auto& event) { entered = event.volumeName; });
    RunState(level, R"({"@class": "Corvane_PostQuestVolumeEntered", "volumeName": "Courtyard"})");
    EXPECT_EQ(entered, "Courtyard");
}

TEST_F(LevelActionsTest, ACompletedObjectiveIsHeard) {
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_QuestObjectiveCompleteEventListener",
        "quest": "Bundles/DataModels/Quests/TheGate", "questObjective": "Bundles/DataModels/QuestObjectives/KillImps",
        "callEvent": "YES"})");
    // The wrong objective must come first: after the right one the graph has left Busy, and
    // ignoring the other would prove nothing.
    for (const auto& [name, state] : {std::pair("EnterCourtyard", "Busy"), {"KillImps", "Yes"}}) {
        QuestObjectiveCompleteEvent event;
        event.questObjective =
            LoadAsset<QuestObjectiveModel>("Bundles/DataModels/QuestObjectives/" + std::string(name));
        EventManager::Raise(event);
        RunFrame(kFrame);
        EXPECT_EQ(machine.GetActiveStateName(), state);
    }
}

TEST_F(LevelActionsTest, ATriggerWatchesAnotherObject) {
    SceneObject& plate = SceneObject::Create("Plate", &level);
    plate.SetPosition({0, 0, -9});
    plate.Add<BoxCollider>().isTrigger = true;
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_CustomColliderTriggerEvent",
        "CollidersContainer": "Plate", "onContact": "YES", "storeObject": "$who"})",
                                     {{"who", {}}});
    SceneObject& stone = SceneObject::Create("stone");
    stone.Add<BoxCollider>();
    stone.Add<Body>();
    stone.SetPosition({0, 0, -9});
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Yes"; });
    EXPECT_EQ(Read<SceneObject*>(machine, "who"), &stone);
    EXPECT_EQ(plate.Get<CustomColliderTriggerEventBridge>()->Owner, nullptr) << "the state was left";
}

TEST_F(LevelActionsTest, GatesOpen) {
    SceneObject& gate = SceneObject::Create("Gate", &level);
    auto& cut = gate.Add<NavmeshCut>();
    auto& animator = gate.Add<Animator>();
    // Both actions rely on defaults: active is false, so the cut is switched off, and the missing
    // gameObject means the level itself, whose search below reaches the gate's animator.
    RunState(level, R"({"@class": "CORVANE_SetNavMeshCutActive", "navMeshCutGameObject": "$gate"},
                       {"@class": "CORVANE_SetPropAnimationState", "animState": "Open"})",
             {{"gate", &gate}});
    RunFrame(kFrame);
    EXPECT_FALSE(cut.isActive);
    EXPECT_EQ(animator.GetCurrentState().path, AnimatorHash("Base Layer.Open"));

    // A missing gate only gives a warning, so the single error expected below comes from the
    // object without an animator.
    RunState(hero, R"({"@class": "CORVANE_SetNavMeshCutActive"})");
    RunState(SceneObject::Create("bare"), R"({"@class": "CORVANE_SetPropAnimationState"})");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("bare: bare has no Animator"));
}

TEST_F(LevelActionsTest, WithoutAConnectionThePlayerCanOnlyTryAgain) {
    StateMachine& machine = RunState(level, R"("CORVANE_ShowSuccessDialogue")");
    auto& action = dynamic_cast<CORVANE_ShowSuccessDialogue&>(*machine.GetActiveState()->actions[0]);
    action.ExitDungeon(QZ::Lumox::eResponseCode::Unknown);
    user.Wait(1);
    user.Click("UI_GeneralConfirmation(Clone)/acceptButton");
    user.Wait(1);
    // Accepting the notice closes it but must not finish the action, so the graph stays in Busy.
    EXPECT_EQ(SceneObject::FindInScene("UI_GeneralConfirmation(Clone)"), nullptr);
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
}

// EndLevel finishes at once, but the closing sequence waits for LEAVE. ExitToDestination doesn't
// finish, so Gone stays out of reach even though its transition is there. The extra frames give a
// wrong transition time to show.
TEST_F(LevelActionsTest, TheEndIsLeftToTheDungeon) {
    StateMachine& machine = Run(level, R"({"states": [
        {"name": "Won", "actions": ["CORVANE_EndLevel"], "on": {"FINISHED": "Cheer"}},
        {"name": "Cheer", "actions": ["CORVANE_ShowSuccessDialogue"], "on": {"LEAVE": "Leave"}},
        {"name": "Leave", "actions": ["CORVANE_ExitToDestination"], "on": {"FINISHED": "Gone"}}, {"name": "Gone"}]})");
    RunFrames(3, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Cheer");
    machine.SendEvent("LEAVE");
    RunFrames(3, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Leave");
}

}  // namespace
}  // namespace game
