/*
 * Exercises the manager that lends particle effects: which copy it hands out, when it makes more,
 * how finished, cleared or returned effects come back, and what happens once a template or a lent
 * copy is destroyed. Each test registers the fixture's template, whose name "glow" becomes the
 * name of the pool. Effects then come back through Recycle, through Update, or through frames that
 * the test runs itself.
 */
#include "render/particles/PSPoolManager.h"

#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/SceneTest.h"
#include "render/effects/AttachTransform.h"
#include "render/particles/PSExtensionMethods.h"

namespace game {
namespace {

class PSPoolManagerTest : public engine::SceneTest {
protected:
    // Declared before glow, which is added to it while the members are initialised in this order.
    SceneObject& prefab = SceneObject::CreateTemplate("glow");
    ParticleSystem& glow = prefab.Add<ParticleSystem>();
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
    // The second return must not enter the copy again, or two later users would be lent the same
    // effect.
    pools.Recycle(*first);
    EXPECT_FALSE(first->GetSceneObject().IsActive());
    EXPECT_EQ(pools.Use("glow"), first);
    EXPECT_TRUE(first->IsStopped());
    EXPECT_NE(pools.Use("glow"), first) << "it was given back twice, but is there once";
    EXPECT_EQ(pools.Use("smoke"), nullptr);
}

TEST_F(PSPoolManagerTest, TakesBackAClearedEffectAtOnceAlthoughItsChildrenWereAlive) {
    SceneObject::Create("sparks", &prefab).Add<ParticleSystem>();
    pools.Register(prefab, 1, Persistence::Always);
    ParticleSystem* effect = pools.Use("glow");
    effect->Play();
    RunFrames(5, 0.1f);

    PSExtensionMethods::StopAll(*effect, true);
    // No frame runs between the clearing and this call, so the clearing alone must make the effect
    // count as finished, children included.
    pools.Update();

    EXPECT_FALSE(effect->GetSceneObject().IsActive());
}

TEST_F(PSPoolManagerTest, TakesBackWhatHasEnded) {
    glow.loops = false;
    // It emits for 0.5 seconds and its last particles live 0.5 seconds more, so it is over after
    // about one second, or ten frames of 0.1.
    glow.duration = glow.startLifetime = 0.5f;
    pools.Register(prefab, 0, Persistence::Temporary);
    ParticleSystem* unused = pools.Use("glow");
    RunFrames(3, 0.1f);
    EXPECT_FALSE(unused->GetSceneObject().IsActive()) << "nobody has played it";

    SceneObject& hero = SceneObject::Create("hero");
    pools.PlayAt("glow", {1, 2, 3});
    // PlayAt returns nothing. The pool has made just this one copy, which is back by now, so the
    // old pointer is the effect that plays.
    unused->GetSceneObject().SetParent(&hero);
    EXPECT_EQ(unused->GetSceneObject().GetPosition(), Vec3(1, 2, 3));
    RunFrames(5, 0.1f);
    unused->Pause();
    // Two seconds are longer than the whole effect, so only the pause can keep it out of the pool.
    RunFrames(20, 0.1f);
    EXPECT_TRUE(unused->GetSceneObject().IsActive()) << "it only rests";
    unused->Play();
    RunFrames(10, 0.1f);
    EXPECT_FALSE(unused->GetSceneObject().IsActive());
    // Coming back also takes the effect away from the object it hung on, which could otherwise
    // destroy it later.
    EXPECT_TRUE(hero.GetChildren().empty());

    // Held by a Ref, which can be tested after Clean has ended the effect; a plain pointer would
    // dangle.
    const Ref used = pools.Use("glow");
    EXPECT_EQ(used, unused);
    pools.Clean(Persistence::Temporary);
    RunFrames(1);
    EXPECT_FALSE(used);
    // The pool is gone, so the name is unknown, and playing it must simply do nothing.
    pools.PlayAt("glow", {});
    EXPECT_EQ(pools.Use("glow"), nullptr);
}

TEST_F(PSPoolManagerTest, ForgetsEffectsThatWereDestroyedWithTheirUser) {
    pools.Register(prefab, 1, Persistence::Temporary);
    SceneObject& hero = SceneObject::Create("hero");
    ParticleSystem* lost = pools.Use("glow");
    lost->GetSceneObject().SetParent(&hero);
    Destroy(&hero);
    // Given back when its parent is already due for destruction. The pool must not lend this copy
    // again, but provide one that is visible.
    pools.Recycle(*lost);
    RunFrames(1);
    ParticleSystem* next = pools.Use("glow");
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->GetSceneObject().IsActiveInTree());
}

TEST_F(PSPoolManagerTest, GrowsNoLargerThanItsBusiestMoment) {
    pools.Register(prefab, 0, Persistence::Always);
    SceneObject& hero = SceneObject::Create("hero");
    for (int round = 0; round < 2500; ++round) {
        std::vector<ParticleSystem*> effects;
        // A round uses from 1 to 7 effects at once, so the count at the end must be 7, however
        // many rounds have run.
        for (int i = 0; i < 1 + round % 7; ++i) effects.push_back(pools.Use("glow"));
        for (ParticleSystem* effect : effects) {
            effect->GetSceneObject().SetParent(&hero);
            // Gives each effect an extra component, of which the last check wants none left on the
            // returned copies.
            AttachTransform::Attach(effect->GetSceneObject(), hero);
            effect->Play();
            PSExtensionMethods::StopAll(*effect, true);
        }
        pools.Update();
        ASSERT_TRUE(hero.GetChildren().empty());
        RunFrames(1);
    }
    EXPECT_EQ(pools.GetSceneObject().GetAllBelow<ParticleSystem>(Search::All).size(), 7u);
    EXPECT_FALSE(pools.GetSceneObject().GetBelow<AttachTransform>(Search::All));
}

TEST_F(PSPoolManagerTest, CopiesALiveEffectWhenItsTemplateIsGoneAndEndsWithTheLastOne) {
    pools.Register(prefab, 1, Persistence::Temporary);
    DestroyNow(&prefab);
    ParticleSystem* first = pools.Use("glow");
    // The one copy made in advance is already lent and the template is destroyed, so this one can
    // only be copied from the first.
    ParticleSystem* second = pools.Use("glow");
    ASSERT_TRUE(first && second);
    DestroyNow(&first->GetSceneObject());
    DestroyNow(&second->GetSceneObject());
    // With neither a template nor a living copy the pool has nothing left to lend, and Update
    // drops it.
    pools.Update();
    EXPECT_FALSE(pools.Find("glow"));
}

}  // namespace
}  // namespace game
