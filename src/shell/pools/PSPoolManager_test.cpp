/*
 * Tests that a pool of one effect grows on demand, lends the latest return first, and copes with
 * copies given back twice or destroyed along with the object they were attached to.
 */
#include "shell/pools/PSPoolManager.h"

#include "engine/stage/ParticleSystem.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

class PSPoolManagerTest : public engine::SceneTest {
protected:
    ParticleSystem& prefab = SceneObject::CreateTemplate("glow").Add<ParticleSystem>();
    PSPoolManager& pools = *PSPoolManager::Instance();
};

TEST_F(PSPoolManagerTest, LendsWhatCameBackLastAndMakesMoreWhenAllAreInUse) {
    pools.Register(prefab, 1, Persistence::Always);
    ParticleSystem* first = pools.Use("glow");
    ParticleSystem* second = pools.Use("glow");
    ASSERT_TRUE(first && second);
    EXPECT_NE(first, second);
    EXPECT_TRUE(first->IsStopped()) << "its user starts it";

    first->Play();
    pools.Recycle(*first);
    // The first call has already taken the system out of active, so this one changes nothing.
    pools.Recycle(*first);
    EXPECT_FALSE(first->GetSceneObject().IsActive());
    EXPECT_EQ(pools.Use("glow"), first);
    EXPECT_TRUE(first->IsStopped());
    // A double entry in ready would bring the first system again. Instead ready is empty and a
    // third copy is made.
    EXPECT_NE(pools.Use("glow"), first) << "it was given back twice, but is there once";
    EXPECT_EQ(pools.Use("smoke"), nullptr);
}

TEST_F(PSPoolManagerTest, DoesWithoutWhatEndedWithItsUser) {
    pools.Register(prefab, 1, Persistence::Temporary);
    SceneObject& hero = SceneObject::Create("hero");
    ParticleSystem* lost = pools.Use("glow");
    lost->GetSceneObject().SetParent(&hero);
    Destroy(&hero);
    // The effect is given back while its parent is already on its way out. The pool's single copy
    // was lent, so the next Use() must not come up with a dead one.
    pools.Recycle(*lost);
    RunFrames(1);
    ParticleSystem* next = pools.Use("glow");
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->GetSceneObject().IsActiveInTree());
}

}  // namespace
}  // namespace game
