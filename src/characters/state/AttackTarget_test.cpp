/*
 * Puts a monster with a combo of two attacks next to the hero and steps the world frame by frame
 * to watch the attack state. The tests cover the hit and the step to the next attack, the ways out
 * of the state, and the speed of attackers that walk.
 */
#include "characters/control/CombatController.h"
#include "characters/locomotion/ILocomotionComponent.h"
#include "characters/state/AttackTargetStateHandler.h"
#include "characters/testing/WorldTest.h"

namespace game {
namespace {

using enum eCampaignCharacterState;

/// A monster beside the player, with a combo of two attacks.
class AttackTargetTest : public WorldTest {
protected:
    // The members declared below are already initialised when this body runs, so the set can be
    // filled and handed over here.
    AttackTargetTest() {
        set.range = 2;
        for (const char* name : {"first", "second"}) set.attacks.emplace_back(&NewAsset<AutoAttackModel>(name));
        combat.SetAutoAttack(&set, nullptr);
    }
    void Attack(SceneObject* target) {
        // The target comes first, because the state's update falls back to Idle without one.
        monster.SetAttackTarget(target);
        monster.SetCharacterState(AttackTarget);
        RunFrames(2, kFrame);
    }

    // The order of these members matters: each reference is taken from the one before it. At 1.5
    // along x, the monster is within the range of 2.
    EnemyController& monster = SpawnNpc("M001-Variant", {1.5f, 0, 0});
    CharacterComponent& body = *monster.Character();
    CombatController& combat = *body.CombatController();
    AutoAttackSetModel& set = NewAsset<AutoAttackSetModel>("set");
};

TEST_F(AttackTargetTest, ASwingHitsAndLeadsToTheNextOneWhenItsComboMayGoOn) {
    int hits = 0;
    combat.onEffectEvent.Add([&](eEffectEvent event) { hits += event == eEffectEvent::AutoAttackHit; });
    Attack(&hero);
    EXPECT_EQ(body.State(), AttackTarget);
    EXPECT_EQ(combat.GetCurrentAttack(), set[0]);
    EXPECT_EQ(hits, 0);
    // One frame is enough for both results: the handler lands the missing hit and then starts the
    // next attack.
    combat.AllowCombo();
    RunFrame(kFrame);
    EXPECT_EQ(hits, 1);
    EXPECT_EQ(combat.GetCurrentAttack(), set[1]);

    // A move order waits for such a moment as well.
    body.IssueMoveCommand({6, 0, 9});
    // The order is only stored in this frame; the next permitted combo step releases it.
    RunFrame(kFrame);
    EXPECT_EQ(body.State(), AttackTarget);
    combat.AllowCombo();
    RunFrame(kFrame);
    EXPECT_EQ(body.State(), Move);
}

TEST_F(AttackTargetTest, LeavesWhenThereIsNothingToAttackHere) {
    Attack(nullptr);
    EXPECT_EQ(body.State(), Idle);

    EnemyController& villager = SpawnNpc("N001-Variant", {1, 0, 1});
    monster.SetAttackTarget(&villager.GetSceneObject());
    monster.SetCharacterState(AttackTarget);
    RunFrame(kFrame);
    EXPECT_NE(body.State(), AttackTarget) << "it is for talking";

    Attack(&hero);
    // The hero is now 7.5 from where the monster was spawned. An enemy finishes its swing before
    // it follows, so the test waits instead of counting frames.
    hero.SetPosition({-6, 0, 0});
    user.WaitUntil([&] { return body.State() == ChaseTarget; });
}

TEST_F(AttackTargetTest, SomeAttackWhileTheyWalk) {
    set.movementSlowFactor = 0.5f;
    Attack(&hero);
    body.IssueMoveCommand({1, 0, 1});
    RunFrame(kFrame);
    EXPECT_EQ(body.State(), AttackTarget);
    EXPECT_EQ(body.LocomotionComponent()->MaxSpeed(), monster.Model()->speed / 2);
    // Leaving the state must restore the full speed.
    monster.SetCharacterState(Idle);
    EXPECT_EQ(body.LocomotionComponent()->MaxSpeed(), monster.Model()->speed);
}

}  // namespace
}  // namespace game
