/*
 * Runs small behaviour graphs on a spawned enemy or on the hero and checks the state each graph
 * reaches, its variables and the orders given to the enemy. BehaviourTest supplies the enemy, and
 * AbilityActionsTest adds an ability called Bite. Most graphs are a single action whose YES or NO
 * event leads to a state "Yes" or "No", while finishing leads to "Done". Variables often start
 * with a value the action wouldn't store, so that a missing write shows. Frames are run by hand,
 * so the number of RunFrame calls between two checks matters.
 */
#include "dungeon/actions/BehaviourActions.h"

#include "characters/stats/StatsComponent.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/actions/AbilityActions.h"
#include "dungeon/actions/testing/GraphTest.h"
#include "engine/assets/Resources.h"

#include <limits>

namespace game {
namespace {

using testing::HasSubstr;

/// An enemy that doesn't see the player yet.
class BehaviourTest : public GraphTest {
protected:
    // Reports a hit by raising the event itself, without a real attack, and then runs a frame so
    // that actions which decide in OnUpdate can react.
    static void Hit(SceneObject& attacker, SceneObject& target) {
        OnDamageEvent event;
        event.attacker = &attacker;
        event.target = &target;
        EventManager::Raise(event);
        RunFrame(kFrame);
    }

    // Has to stay the first of the three members: the other two are initialised from it, in the
    // order of declaration.
    EnemyController& enemy = SpawnNpc("M001-Variant", {-12, 0, 12});
    SceneObject& object = enemy.GetSceneObject();
    const CharacterTargetingComponent& enemyTargeting = *enemy.TargetingComponent();
};

TEST_F(BehaviourTest, AGuardWandersUntilItSeesThePlayerAndAttacks) {
    StateMachine& machine = RunFile(object, "Graphs/Guard", {{"home", Convert<Vec3>::ToValue(object.GetPosition())}});
    const Vec3 home = object.GetPosition();
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveState()->description, "Target: None");
    // The debug action has widened the box to its BigStateWidth.
    EXPECT_EQ(machine.GetActiveState()->box.width, 200);

    // Target changes of other enemies are ignored.
    TargetChangedEvent otherEnemy;
    // The event names the hero and not this enemy. If it passed the relevance check, the hero
    // would become AITarget and the graph would leave "Rest".
    otherEnemy.owner = otherEnemy.newTarget = &hero;
    EventManager::Raise(otherEnemy);
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Rest");

    enemy.SetBestTarget(&hero);
    RunFrames(2, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Fight");
    EXPECT_EQ(enemy.AttackTarget(), &hero);
    SlotLayerChangedEvent slot;
    slot.character = &object;
    // The flag starts as false, so true counts as a change. The debug action writes it into the
    // description in the following frame.
    slot.isAttackSlot = true;
    EventManager::Raise(slot);
    RunFrame(kFrame);
    EXPECT_THAT(machine.GetActiveState()->description, HasSubstr("Has Slot: True"));

    enemy.SetBestTarget(nullptr);
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Stroll");
    // Leaving the fight withdraws the attack target and stores the position, which must still
    // match as the enemy hasn't moved since.
    EXPECT_EQ(enemy.AttackTarget(), nullptr);
    EXPECT_EQ(Read<Vec3>(machine, "last"), object.GetPosition());
    // While there is no order, value_or(home) gives a distance of 0, so this waits for the first
    // stroll.
    user.WaitUntil([&] { return glm::distance(enemyTargeting.MovementTarget().value_or(home), home) > 1; });
    // The direction (cos, 0, sin) has length 1, so the distance from the centre is the drawn
    // radius, here 4.
    EXPECT_NEAR(glm::distance(*enemyTargeting.MovementTarget(), home), 4, 1e-4);

    // The state changes within SendEvent, before any frame runs, so the order must already be gone
    // through the exit of "Stroll".
    machine.SendEvent("WAKE");
    EXPECT_EQ(enemyTargeting.MovementTarget(), std::nullopt);
    EXPECT_EQ(machine.GetActiveStateName(), "Wake");
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Rest");
}

class AbilityActionsTest : public BehaviourTest {
protected:
    AbilityActionsTest() {
        auto& abilities = object.GetOrAdd<AbilityComponent>();
        abilities.Initialize(*enemy.Model());
        abilities.CreateAbility(LoadAsset<AbilityModel>("Abilities/Bite"), 2);
        // Found by name, just as CORVANE_CheckAbility does it, so the selected ability can be
        // compared with this one.
        bite = abilities.FindAbility("Bite");
    }

    Ref<Ability> bite;
};

TEST_F(AbilityActionsTest, AnEnemyChoosesItsAbilityAndGetsReadyForIt) {
    // AITarget is given its value from outside, so the target is known on entry without a
    // TargetChangedEvent.
    StateMachine& machine = Run(object, R"({"variables": {"AITarget": null}, "states": [
        {"name": "Choose", "actions": [
            {"@class": "CORVANE_CheckAbility", "abilityModels": ["Abilities/Bite"], "selectionHandlerType": "Random",
             "availabilityHandlerType": "AttackCount", "minAttackCount": 2, "maxAttackCount": 3,
             "onAbilityReady": "READY"}], "on": {"READY": "Prepare"}},
        {"name": "Prepare", "actions": [
            {"@class": "CORVANE_PrepareToCastAbility", "targetHandlerType": "Ranged"}], "on": {"FINISHED": "Cast"}},
        {"name": "Cast", "actions": ["CastSelectedAbility"]}]})",
                                {{"AITarget", &hero}});
    ASSERT_TRUE(bite);
    // One hit is below minAttackCount, so the graph stays in "Choose"; the second allows the
    // ability.
    Hit(object, hero);
    EXPECT_EQ(machine.GetActiveStateName(), "Choose");
    Hit(object, hero);
    EXPECT_EQ(machine.GetActiveStateName(), "Prepare");
    EXPECT_EQ(enemy.SelectedAbility, bite);
    // The enemy may first have to walk to a casting position, which takes an unknown number of
    // frames.
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Cast"; }, 30);
    // Entering "Cast" doesn't mean that the cast has begun: the action tries again each frame
    // until the enemy can fire.
    user.WaitUntil([&] { return bite->RequestedTarget() == &hero; });
}

TEST_F(AbilityActionsTest, GraphsPrepareAndTestAbilities) {
    StateMachine& able = RunState(object, R"({"@class": "CORVANE_IsAbilityAvailable", "abilityName": "Bite",
                                              "target": "$prey", "callOnTrue": "YES", "callOnFalse": "NO"})",
                                  {{"prey", &hero}});
    // No frame has run since the start, so the action must decide on entry.
    EXPECT_EQ(able.GetActiveStateName(), "Yes");
    StateMachine& unable = RunState(object, R"({"@class": "CORVANE_IsAbilityAvailable", "abilityName": "Fly"})");
    RunFrame(kFrame);
    // An unknown ability finishes the action instead of stopping the graph, and leaves an error
    // behind.
    EXPECT_EQ(unable.GetActiveStateName(), "Done");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("Could not find ability with name: Fly"));

    StateMachine& machine = RunState(object, R"({"@class": "CORVANE_PrepareAbility", "abilityName": "Bite",
                                                 "target": "$prey", "callOnPrepared": "YES"})",
                                     {{"prey", &hero}});
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Yes");
    // With a target object, its position is what gets prepared; the next graph gives a fixed place
    // instead.
    EXPECT_EQ(bite->GetPreparingTarget(), hero.GetPosition());

    RunState(object, R"({"@class": "CORVANE_PrepareAbility", "abilityName": "Bite", "targetPosition": [3, 0, 4]})");
    RunFrame(kFrame);
    EXPECT_EQ(bite->GetPreparingTarget(), Vec3(3, 0, 4));
}

TEST_F(AbilityActionsTest, GraphsReadAndHurtCharacters) {
    StateMachine& machine = RunState(hero, R"(
        {"@class": "CORVANE_GetResource", "resourceType": "Health", "percent": true, "storeValue": "$health"},
        {"@class": "CORVANE_TeachAbility", "slot": "AOE"})",
                                     {{"health", 0}});
    // A percentage is stored as a fraction, so full health is 1 and not 100. The 0 it starts with
    // shows that it was written.
    EXPECT_EQ(Read<float>(machine, "health"), 1);

    // The model may have no class. Then "none" stands in for the name, and both comparisons below
    // must end in "No".
    const std::string className = enemy.Model()->characterClass ? enemy.Model()->characterClass->className : "none";
    for (const auto& [name, state] : {std::pair(className, "Yes"), {"Baker", "No"}}) {
        StateMachine& compare = RunState(object, R"({"@class": "CORVANE_CompareClass", "callIfEquals": "YES",
                                                     "callIfDifferent": "NO", "className": ")" +
                                                     name + "\"}");
        EXPECT_EQ(compare.GetActiveStateName(), enemy.Model()->characterClass ? state : "No") << name;
    }

    enemy.SetAttackTarget(&hero);
    RunFrame(kFrame);
    // Being the attack target of an enemy is enough to put the hero in combat.
    EXPECT_EQ(RunState(hero, R"({"@class": "CORVANE_IsInCombat", "callEvent": "YES"})").GetActiveStateName(), "Yes");

    // A reference, so it shows the current health later on, while "before" keeps a copy of the old
    // value.
    auto& health = *object.Get<StatsComponent>()->GetHealthResource();
    const float before = health.Value();
    // The hero owns the graph, but the effect has to land on the object in "victim".
    RunState(hero, R"({"@class": "CORVANE_ApplyEffect", "effectModel": "Effects/Sting", "target": "$victim"})",
             {{"victim", &object}});
    RunFrames(2, kFrame);
    EXPECT_LT(health.Value(), before);
}

TEST_F(BehaviourTest, CountsTheHitsOfItsOwner) {
    StateMachine& machine = Run(object, R"({"states": [
        {"name": "Count", "actions": [{"@class": "CORVANE_CountAttacks", "eventThreshold": 3, "callEvent": "ENOUGH"}],
         "on": {"ENOUGH": "Enough", "AWAY": "Away"}},
        {"name": "Away", "on": {"BACK": "Count"}}, {"name": "Enough"}]})");
    // Two hits count. The hero's hit on the enemy doesn't, or the threshold of 3 would be reached
    // at once.
    Hit(object, hero);
    Hit(object, hero);
    Hit(hero, object);
    machine.SendEvent("AWAY");
    // Not heard, as the counting state isn't active. The count of 2 must outlast the absence, so
    // the next hit after "BACK" is the third; a count that restarted would stand at 1.
    Hit(object, hero);
    machine.SendEvent("BACK");
    EXPECT_EQ(machine.GetActiveStateName(), "Count");
    Hit(object, hero);
    EXPECT_EQ(machine.GetActiveStateName(), "Enough");
}

// Movement

TEST_F(BehaviourTest, WalksWhereTheGraphWants) {
    // The way to (-8, 0, 8) is about 4.2 long, so the enemy can't have arrived after two frames.
    object.SetPosition({-5, 0, 5});
    StateMachine& machine = RunState(object, R"({"@class": "CORVANE_MoveTo", "destination": [-8, 0, 8],
                                                 "onTargetReachedEvent": "YES"})");
    RunFrames(2, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Yes"; });
    // Using the enemy's own height leaves just the horizontal distance to compare.
    EXPECT_NEAR(glm::distance(object.GetPosition(), Vec3(-8, object.GetPosition().y, 8)), 0, 1);

    EXPECT_EQ(RunState(object, R"({"@class": "CORVANE_IsPathing", "storeBool": "$rests", "sendEventOnTrue": "YES",
                                   "sendEventOnFalse": "NO"})",
                       {{"rests", {}}})
                  .GetActiveStateName(),
              "Yes");
}

TEST_F(BehaviourTest, FollowsAndLeads) {
    // Runs one frame first, so each call shows how the action answers the friend's latest
    // position.
    const auto isOrdered = [&] { return RunFrame(kFrame), enemyTargeting.MovementTarget().has_value(); };
    SceneObject& friendly = SceneObject::Create("friend");
    // A distance of 6 is beyond the followDistance of 5, so the enemy has to walk; at distance 0
    // it has to stop.
    friendly.SetPosition(object.GetPosition() + Vec3(6, 0, 0));
    StateMachine& follow = RunState(
        object, R"({"@class": "CORVANE_Follow", "followed": "$friend", "followDistance": 5})", {{"friend", &friendly}});
    EXPECT_TRUE(isOrdered());
    friendly.SetPosition(object.GetPosition());
    EXPECT_FALSE(isOrdered());
    // Otherwise this graph would go on giving orders to the same enemy alongside the next one.
    DestroyNow(&follow);

    // Leading turns the rule round: with the friend 6 away the enemy waits, and it walks on once
    // the friend is close.
    friendly.SetPosition(object.GetPosition() + Vec3(6, 0, 0));
    RunState(object,
             R"({"@class": "CORVANE_LeadTo", "led": "$friend", "followDistance": 5, "destination": [-20, 0, 20]})",
             {{"friend", &friendly}});
    EXPECT_FALSE(isOrdered());
    // The friend stands in the direction of positive x, so facing it gives a forward x of 1.
    EXPECT_NEAR(object.GetForward().x, 1, 1e-4) << "it looks back";
    friendly.SetPosition(object.GetPosition());
    EXPECT_TRUE(isOrdered());
    EXPECT_EQ(enemyTargeting.MovementTarget(), Vec3(-20, 0, 20));
    friendly.SetPosition(object.GetPosition() + Vec3(6, 0, 0));
    EXPECT_FALSE(isOrdered());
}

TEST_F(BehaviourTest, ActionsFindPlayersAndPositions) {
    StateMachine& machine = RunState(object, R"(
        {"@class": "CORVANE_GetClosestPlayer", "storeGameObject": "$player", "storeDistanceSqr": "$distance"},
        {"@class": "CORVANE_GetNumberOfPlayers", "storeResult": "$players"},
        {"@class": "CORVANE_GetBestEscapePosition", "storePosition": "$escape"},
        {"@class": "CORVANE_GetBestPatrolPosition", "targetPosition": [0, 0, 0], "storeResult": "$patrol"},
        {"@class": "CORVANE_GetBestRangedPosition", "targetPosition": [900, 0, 900], "storePosition": "$ranged",
         "wasAssigned": "$found"},
        {"@class": "CORVANE_RotateTowards", "target": "$player"},
        {"@class": "CORVANE_CanMove", "storeResult": "$canMove"})",
                                     {{"player", {}},
                                      {"distance", {}},
                                      {"players", {}},
                                      {"escape", {}},
                                      {"patrol", {}},
                                      {"ranged", 7},
                                      {"found", true},
                                      {"canMove", {}}});
    EXPECT_EQ(Read<SceneObject*>(machine, "player"), &hero);
    // The square of the distance: the enemy is 12 away on both x and z, and 144 + 144 = 288.
    EXPECT_NEAR(Read<float>(machine, "distance"), 288, 1);
    EXPECT_EQ(Read<int>(machine, "players"), 1);
    // The escape position lies as far again from the hero, on the enemy's side: x -12 becomes -24.
    EXPECT_NEAR(Read<Vec3>(machine, "escape").x, 2 * object.GetPosition().x, 0.1);
    EXPECT_NE(Read<Vec3>(machine, "patrol"), Vec3(0));
    // A failed search leaves the position variable alone but sets "found" to false. The starting
    // values 7 and true tell the two apart.
    EXPECT_EQ(Read<int>(machine, "ranged"), 7) << "there is no such place";
    EXPECT_FALSE(Read<bool>(machine, "found"));
    EXPECT_TRUE(Read<bool>(machine, "canMove"));
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");

    // With no player left, both variables must be overwritten: the object with null and the
    // distance with infinity. Starting at 1 proves the writes.
    DestroyNow(&hero);
    StateMachine& alone = RunState(object, R"({"@class": "CORVANE_GetClosestPlayer", "storeGameObject": "$player",
                                               "storeDistanceSqr": "$distance"})",
                                   {{"player", 1}, {"distance", 1}});
    EXPECT_EQ(Read<SceneObject*>(alone, "player"), nullptr);
    EXPECT_EQ(Read<float>(alone, "distance"), std::numeric_limits<float>::infinity());
}

TEST_F(BehaviourTest, ActionsSetTheTargetAndTheSpeed) {
    RunState(object, R"({"@class": "CORVANE_AttackTarget", "target": "$prey"})", {{"prey", &hero}});
    EXPECT_EQ(enemy.AttackTarget(), &hero);
    RunState(object, R"("CORVANE_StopAttack")");
    EXPECT_EQ(enemy.AttackTarget(), nullptr);

    const Stat& speed = object.Get<StatsComponent>()->MovementSpeed;
    // The commands run one after another on the same enemy. CaptainIdle comes after SetToRun, so
    // its expected 5 equals the speed already in place.
    for (const auto& [command, expected] : {std::pair("SetToWalk", 3), {"SetToRun", 5}, {"CaptainIdle", 5}}) {
        RunState(object, R"({"@class": "CORVANE_NPCCommand", "command": ")" + std::string(command) + "\"}");
        EXPECT_EQ(speed.GetBaseValue(), expected) << command;
    }
}

}  // namespace
}  // namespace game
