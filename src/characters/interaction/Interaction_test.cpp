/*
 * Plays whole interactions in a test world with a lever, a progress box, a breakable prop and a
 * permeable obstacle. The fixture supplies a block with an animator, and each test adds the
 * component it examines. The tests then act through Interact, damage or events and wait for the
 * result, because animations and changes of the navigation mesh may take effect some frames later.
 */
#include "characters/interaction/ActionProgressComponent.h"
#include "characters/interaction/DestructibleComponent.h"
#include "characters/interaction/SwitchComponent.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/PermeableObstacle.h"
#include "characters/stats/BaseStatsComponent.h"
#include "characters/testing/WorldTest.h"

namespace game {
namespace {

using namespace testing;
using AStarPathfindingUtils::IsPointOnNavMeshOptimized;

class InteractionTest : public WorldTest {
protected:
    // Members are initialised in the order of declaration, so place must stay before prop, and
    // prop before animator.
    const Vec3 place{-6, 0, 6};
    SceneObject& prop = AddBlock("Default", place, Vec3(2));
    Animator& animator = prop.Add<Animator>();

    bool IsPlaying(eCampaignCharacterAnimationState state) const {
        return character.MoveController()->IsInCharacterState({state});
    }
};

TEST_F(InteractionTest, ASwitchFlipsOnceTheCharactersAnimationPlays) {
    auto& lever = prop.Add<SwitchComponent>();
    int uses = 0;
    lever.onInteract.Add([&](SceneObject*) { ++uses; });

    lever.Interact(&hero);
    EXPECT_LT(DistanceTo(place + worldRight), 0.01f) << "the nearer of its two points";
    // The lever starts at LeftDown while the hero is nearer to the right point, so GetSideOf gives
    // RightUp, the sides differ and the floor lever is pulled.
    EXPECT_EQ(lever.interactAnimation, eInteractVariety::SwitchFloorPull);
    // Walking off before the animation plays cancels the use, so the callback hasn't run and the
    // second Interact starts from the same side.
    targeting.SetMovementTarget(Vec3(0));
    EXPECT_TRUE(animator.GetBool("Cancel"));
    EXPECT_EQ(uses, 0);

    lever.Interact(&hero);
    user.WaitUntil([&] { return IsPlaying(eCampaignCharacterAnimationState::Interact); }, 1);
    user.WaitUntil([&] { return character.IsIdle(); }, 1);
    EXPECT_EQ(uses, 1);
    EXPECT_TRUE(animator.GetBool("LeftToRight"));
    EXPECT_EQ(lever.currentSide, SwitchComponent::eSide::RightUp);
    user.WaitUntil([&] { return IsPlaying(eCampaignCharacterAnimationState::Idle); });
}

TEST_F(InteractionTest, TheCharactersAnimationEndsAlsoIfTheThingGoesAway) {
    auto& lever = prop.Add<SwitchComponent>();
    lever.onInteract.Add([&](SceneObject*) { prop.SetActive(false); });
    lever.Interact(&hero);
    user.WaitUntil([&] { return !prop.IsActive(); });
    EXPECT_TRUE(IsPlaying(eCampaignCharacterAnimationState::Interact));
    user.WaitUntil([&] { return IsPlaying(eCampaignCharacterAnimationState::Idle); });
}

TEST_F(InteractionTest, ABoxHoldsTheCharacterUntilItIsRemoved) {
    targeting.SetMovementTarget(Vec3(0, 0, 20));
    user.Wait(0.5f);
    prop.Add<ActionProgressComponent>().Interact(&hero);
    const Vec3 position = hero.GetPosition();
    user.Wait(1);
    EXPECT_EQ(character.State(), eCampaignCharacterState::Interact);
    EXPECT_LT(DistanceTo(position), 0.3f);
    Destroy(&prop);
    user.WaitUntil([&] { return character.IsIdle(); }, 1);
}

TEST_F(InteractionTest, ADestructibleBlocksTheWayAndBreaksOnce) {
    int breaks = 0;
    prop.Add<DestructibleComponent>().onDestroy.Add([&](SceneObject*) { ++breaks; });
    user.WaitUntil([&] { return !IsPointOnNavMeshOptimized(place); }, 1);
    // The damage of 0 shows that the hit itself breaks the prop, whatever its amount. The second
    // hit must not call onDestroy again.
    for (int hit = 0; hit < 2; ++hit)
        prop.Get<BaseStatsComponent>()->DealDamage(0, &hero, eDamageType::Neutral, eEffectChainType::Other);
    EXPECT_EQ(breaks, 1);
    user.WaitUntil([&] { return IsPointOnNavMeshOptimized(place); }, 1);
}

TEST_F(InteractionTest, APermeableObstacleClosesWhenTheLevelStarts) {
    prop.Add<PermeableObstacle>();
    // The mesh changes with a delay, so a check made at once would pass even if the obstacle
    // already blocked the way.
    user.Wait(0.5f);
    EXPECT_TRUE(IsPointOnNavMeshOptimized(place));
    EventManager::Raise(LevelStartEvent());
    user.WaitUntil([&] { return !IsPointOnNavMeshOptimized(place); }, 1);
    PermeableObstacle::SetAllPermeable(true);
    user.WaitUntil([&] { return IsPointOnNavMeshOptimized(place); }, 1);
}

}  // namespace
}  // namespace game
