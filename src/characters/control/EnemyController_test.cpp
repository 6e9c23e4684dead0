/*
 * Runs enemies in a simulated world and checks what the hero sees of them: noticing, chasing,
 * giving up, dying, pooling and dancing. A case places an enemy with SpawnNpc, changes the hero or
 * raises an event, then lets time pass through the user before it looks at the result.
 * Expectations with no wait before them demand that the effect comes within the call itself. The
 * last case leaves the enemies' AI out and tests the hero's own swings on plain blocks.
 */
#include "characters/control/CombatController.h"
#include "characters/control/ControlEvents.h"
#include "characters/moves/MoveController.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/WorldTest.h"
#include "core/runtime/Time.h"
#include "shell/events/StoryEvents.h"

namespace game {
namespace {

using namespace testing;

using EnemyTest = WorldTest;

TEST_F(EnemyTest, NoticesThePlayerOnlyNearbyAndWhileAwake) {
    EnemyController& monster = SpawnNpc("M001-Variant", {0, 0, 9});
    user.Wait(1);
    EXPECT_EQ(monster.BestTarget(), nullptr);

    // The hero is moved within 5 units while the cinematic runs, so only the sleeping AI can
    // explain the missing target. The same spot must yield a target within 0.2 seconds of the
    // ending.
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::starting});
    hero.SetPosition({0, 0, 4});
    user.Wait(1);
    EXPECT_EQ(monster.BestTarget(), nullptr);
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::ending});
    user.Wait(0.2f);
    EXPECT_EQ(monster.BestTarget(), &hero);

    // The attack target and the best target are kept apart, and the death must clear both before
    // another frame runs. The further second of waiting shows that the search doesn't pick the
    // body again, although it still lies in reach.
    monster.SetAttackTarget(&hero);
    hero.Get<StatsComponent>()->ForceKill();
    EXPECT_EQ(monster.AttackTarget(), nullptr);
    EXPECT_EQ(monster.BestTarget(), nullptr);
    user.Wait(1);
    EXPECT_EQ(monster.BestTarget(), nullptr) << "a body is no target";
    hero.Get<StatsComponent>()->ReviveFromRPC();
    user.WaitUntil([&] { return monster.BestTarget() == &hero; });
}

TEST_F(EnemyTest, GivesUpABestTargetThatDiesFarAway) {
    EnemyController& monster = SpawnNpc("M001-Variant", {0, 0, 4});
    user.WaitUntil([&] { return monster.BestTarget() == &hero; });
    // The hero is now 13 units away, and the monster still holds on to him: distance limits the
    // noticing, not the keeping. No attack target is set in this case, so the death has to be
    // noticed through the best target alone, for which the test allows some frames.
    hero.SetPosition({0, 0, -9});
    user.Wait(1);
    EXPECT_EQ(monster.BestTarget(), &hero);
    hero.Get<StatsComponent>()->ForceKill();
    user.WaitUntil([&] { return !monster.BestTarget(); });
}

TEST_F(EnemyTest, ChasesItsTargetAndTurnsHomeWhenLedTooFar) {
    EnemyController& monster = SpawnNpc("M001-Variant", {-5, 0, 5});
    const CharacterComponent& body = *monster.Character();
    monster.SetAttackTarget(&hero);
    user.WaitUntil([&] { return body.IsIdle(); });
    EXPECT_TRUE(body.CombatController()->IsInRange(hero));

    // This is about 30 units from the spawn point. The test never clears the attack target, so the
    // monster must turn back by itself.
    hero.SetPosition({0, 0, -25});
    user.WaitUntil([&] { return body.IsMoving(); });
    user.WaitUntil([&] { return glm::distance(monster.GetSceneObject().GetPosition(), monster.SpawnLocation()) < 1; });
}

TEST_F(EnemyTest, DeadAndDestroyedEnemiesDontCountAsAttackers) {
    EnemyController& first = SpawnNpc("M001-Variant", {-5, 0, 5});
    EnemyController& second = SpawnNpc("M001-Variant", {5, 0, 5});
    const CombatController& attacked = *character.CombatController();
    first.SetAttackTarget(&hero);
    second.SetAttackTarget(&hero);
    EXPECT_EQ(attacked.EnemiesAttackingMe(), 2);
    first.GetSceneObject().Get<StatsComponent>()->ForceKill();
    EXPECT_EQ(attacked.EnemiesAttackingMe(), 1);
    second.Destroy();
    // A death lowers the count at once, but the destroyed enemy is checked only after a frame has
    // run.
    RunFrame(kFrame);
    EXPECT_EQ(attacked.EnemiesAttackingMe(), 0);
}

TEST_F(EnemyTest, AHiddenBodyComesBackShownFromItsPool) {
    EnemyController& first = SpawnNpc("M002-Variant", {0, 0, 9});
    first.SetRole("w_boss");
    EXPECT_EQ(first.GetSceneObject().Get<BoxCollider>()->size, Vec3(4, 6.2f, 1.75f));
    SceneObject* body = first.Body();
    // The body goes to the pool hidden. The next spawn of the same template must get this very
    // body and show it again.
    first.DisAppearBody();
    EXPECT_FALSE(first.IsBodyActive());
    int destroyed = 0;
    first.onDestroy.Add([&](auto&) { ++destroyed; });
    first.Destroy();
    EXPECT_EQ(destroyed, 1);

    EnemyController& second = SpawnNpc("M002-Variant", {0, 0, 9});
    EXPECT_EQ(second.Body(), body);
    EXPECT_TRUE(body->IsActiveInTree());
    // No frame has run since the first enemy was destroyed, so it must have left the list during
    // Destroy.
    EXPECT_THAT(EnemyManager::sEnemyControllers(), ElementsAre(&second));
}

TEST_F(EnemyTest, DancesWhileTheBoostLastsIfItIsADancer) {
    EnemyController& npc = SpawnNpc("N001-Variant", {0, 0, 9});
    const MoveController& moves = *npc.Body()->Get<MoveController>();
    const ActivateBuffEvent boost{.EndTS = int32_t(QZ::Time::Now() + 2)};
    // The same boost is raised twice: the first time the NPC is no dancer yet and must ignore it.
    EventManager::Raise(boost);
    EXPECT_EQ(moves.CurrentState(), CombatantMoveState::kIdle);
    npc.SetNpcAction();
    EventManager::Raise(boost);
    EXPECT_EQ(moves.CurrentState(), CombatantMoveState::kVictoryDance);
    user.Wait(10);
    // One look could fall between two dances, so a hundred frames in a row must be idle.
    for (int i = 0; i < 100; ++i, RunFrame(kFrame)) ASSERT_EQ(moves.CurrentState(), CombatantMoveState::kIdle);
}

TEST_F(EnemyTest, ASwingHitsTheTargetFirstThenOthersInItsCone) {
    auto& set = NewAsset<AutoAttackSetModel>("set");
    // The first swing may hit one victim and the second three, which separates the order of the
    // hits from their number.
    for (int victims : {1, 3}) {
        set.attacks.emplace_back(&NewAsset<AutoAttackModel>("swing"));
        set.attacks.back()->maxVictims = victims;
    }
    const auto addVictim = [](const Vec3& position) {
        SceneObject& victim = AddBlock("Enemy", position, Vec3(0.5f));
        victim.Add<StatsComponent>();
        return &victim;
    };
    SceneObject* near = addVictim({0, 0, 1});
    SceneObject* target = addVictim({0.5f, 0, 1.5f});
    addVictim({0, 0, -1});
    addVictim({0, 0, 5});

    CombatController& combat = *character.CombatController();
    combat.SetAutoAttack(&set, nullptr);
    targeting.SetAttackTarget(target, false);
    std::vector<SceneObject*> hit;
    for (eProcType type : {eProcType::Combo1, eProcType::Combo2}) {
        hero.GetOrAdd<StatsComponent>().GetProcManager().Subscribe(
            type, [&](SceneObject*, SceneObject* victim, float) { hit.push_back(victim); });
    }
    combat.ResetAttackSequence();
    combat.TryAttack(target);
    combat.TryAttack(target);
    // The second TryAttack adds no hit until the sequence moves on. The exchange also empties the
    // list for the next swing.
    EXPECT_THAT(std::exchange(hit, {}), ElementsAre(target));
    combat.IncrementAttackSequence();
    combat.TryAttack(target);
    // The target comes first although the other block is nearer, 1 unit against about 1.6. The
    // swing has room for three, but the blocks behind the hero and 5 units ahead stay unhurt.
    EXPECT_THAT(hit, ElementsAre(target, near));
    // With two attacks the sequence goes from 0 to 1 and wraps round to 0.
    EXPECT_EQ(combat.IncrementAttackSequence(), set[0]);

    EXPECT_FALSE(combat.HasLineOfSight({8, 0, 0}, nullptr, true)) << "the wall";
    EXPECT_FALSE(combat.HasLineOfSight({0, -0.5f, 1.1f}, nullptr, false));
    EXPECT_TRUE(combat.HasLineOfSight({0, 0, 8}, nullptr, true));
}

}  // namespace
}  // namespace game
