/*
 * Tests pools of one or two arrows: the order in which items are handed out, their return after a
 * frame, new copies for destroyed ones, and particles that fade. Frames are run wherever the
 * manager has to notice something by itself.
 */
#include "shell/pools/ObjectPoolManager.h"

#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class ObjectPoolManagerTest : public engine::SceneTest {
protected:
    SceneObject& arrow = SceneObject::Create("arrow");
    ObjectPoolManager& pools = *ObjectPoolManager::Instance();
};

TEST_F(ObjectPoolManagerTest, TakesTheOldestItemWhenAllAreInUse) {
    pools.Register<GOPoolItem>(arrow, 2, Persistence::Always);
    auto* first = pools.Use<GOPoolItem>("arrow");
    auto* second = pools.Use<GOPoolItem>("arrow");
    ASSERT_TRUE(first && second);
    EXPECT_NE(first, second);
    // The first item is at the front of active, so it is recycled and handed out again. It now
    // stands behind the second, which is therefore next.
    EXPECT_EQ(pools.Use<GOPoolItem>("arrow"), first);
    EXPECT_TRUE(first->IsActive());
    EXPECT_EQ(pools.Use<GOPoolItem>("arrow"), second);
    EXPECT_EQ(pools.Use<GOPoolItem>("spear"), nullptr);
}

TEST_F(ObjectPoolManagerTest, ItemsThatHaveEndedComeBackByThemselves) {
    pools.Register<GOPoolItem>(arrow, 2, Persistence::Temporary);
    auto* first = pools.Use<GOPoolItem>("arrow");
    auto* second = pools.Use<GOPoolItem>("arrow");
    second->GetObject()->SetActive(false);
    RunFrames(1);
    // The frame has put the second item back into ready, so the first needn't be taken from its
    // user.
    EXPECT_EQ(pools.Use<GOPoolItem>("arrow"), second);

    const Ref object = first->GetObject();
    pools.Clean(Persistence::Temporary);
    RunFrames(1);
    EXPECT_FALSE(object);
    EXPECT_EQ(pools.FindPool("arrow"), nullptr);
}

TEST_F(ObjectPoolManagerTest, WhatItsUserHasDestroyedIsMadeAnew) {
    pools.Register<GOPoolItem>(arrow, 1, Persistence::Always);
    auto* item = pools.Use<GOPoolItem>("arrow");
    DestroyNow(item->GetObject());
    RunFrames(1);
    // The item itself has stayed in the pool; only its object is new.
    EXPECT_EQ(pools.Use<GOPoolItem>("arrow"), item);
    ASSERT_TRUE(item->GetObject());
    EXPECT_TRUE(item->GetObject()->IsActiveInTree());

    DestroyNow(item->GetObject());
    DestroyNow(&arrow);
    // No frame has run, so Use() first recycles the item that lost its object, then finds no
    // template to copy.
    EXPECT_EQ(pools.Use<GOPoolItem>("arrow"), nullptr);
}

TEST_F(ObjectPoolManagerTest, ParticlesAreUsedUntilTheLastHasGone) {
    auto& system = arrow.Add<ParticleSystem>();
    system.loops = false;
    // Particles start during the first second and live for one more. After 2 × 0.5 s some are
    // left; after 3 s in all there are none.
    system.duration = system.startLifetime = 1;
    pools.Register<PSPoolItem>(arrow, 1, Persistence::Always);
    auto* item = pools.Use<PSPoolItem>("arrow");
    RunFrames(2, 0.5f);
    EXPECT_TRUE(item->IsActive());
    RunFrames(4, 0.5f);
    EXPECT_FALSE(item->IsActive());
}

}  // namespace
}  // namespace game
