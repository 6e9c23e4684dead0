/*
 * Checks that an effect is dropped only if the quality level rules out all its parts, that height
 * drives a start parameter until a constant replaces the ramp, and that a level helper delays its
 * callback. Templates are set up first and then copied, since the copies are what adapt.
 */
#include "render/particles/ParticlePal.h"

#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/SceneTest.h"
#include "render/particles/PSPoolManager.h"
#include "render/particles/PraticleLevelHelper.h"
#include "shell/performance/PerformanceManager.h"

namespace game {
namespace {

using namespace ParticleManager;

class ParticlePalTest : public SceneTest {
protected:
    // Call it before making a copy, because a ParticlePal keeps the level it finds when it is
    // created.
    static void UseQuality(ePARTICLE_QUALITY quality) {
        PerformanceManager::Instance().PerformanceInfo.Environments[0].particleQuality = quality;
        PerformanceManager::Instance().UseScene("CityView");
    }

    SceneObject& prefab = SceneObject::CreateTemplate("sparks");
    ParticleSystem& sparks = prefab.Add<ParticleSystem>();
    ParticlePal& pal = prefab.Add<ParticlePal>();
};

TEST_F(ParticlePalTest, AnEffectGoesOnlyWhenTheQualityHasNoPlaceForAnyOfIt) {
    pal.isEnabled = {false, true, true};
    // Out of range, so it is clamped to High, where the list allows the effect.
    UseQuality(ePARTICLE_QUALITY(9));
    EXPECT_FALSE(Clone(prefab).IsDoomed());
    UseQuality(ePARTICLE_QUALITY::Low);
    PSPoolManager& pools = *PSPoolManager::Instance();
    pools.Register(prefab, 0, Persistence::Always);
    // The template has no other part yet, so its copy is destroyed on creation and the pool has
    // nothing to lend.
    EXPECT_FALSE(pools.Use("sparks"));

    // This child has no ParticlePal, which is enough to keep the whole effect.
    SceneObject::Create("smoke", &prefab).Add<ParticleSystem>();
    ParticleSystem& copy = *pools.Use("sparks");
    PSExtensionMethods::EnableEmission(copy, true);
    EXPECT_FALSE(copy.emits);
    EXPECT_TRUE(copy.GetSceneObject().FindPath("smoke")->Get<ParticleSystem>()->emits);
}

TEST_F(ParticlePalTest, DrivesAParameterByHeightAndWritesAConstantOnce) {
    pal.conditions = {{PARAMETER::StartingSize, TRIGGER::Height}};
    // Index 2 is the High level. The type stays Linear and the heights run from 0 to 10.
    pal.conditions[0].tunings[2] = {.minY = 1, .maxY = 3};
    SceneObject& copy = Clone(prefab);
    // The factors are 0.5, 0 and 1, and 1 + factor * 2 gives the sizes 2, 1 and 3.
    for (const auto& [height, size] : {std::pair(5, 2), {-4, 1}, {20, 3}}) {
        copy.SetPosition({0, height, 0});
        RunFrames(1);
        EXPECT_EQ(copy.Get<ParticleSystem>()->startSize, size);
    }
    // The height condition has kept the component enabled until now; a constant lets it write once
    // more and then stop.
    copy.Get<ParticlePal>()->conditions[0].tunings[2] = {.type = TUNING::Constant, .constant = 8};
    RunFrames(1);
    EXPECT_EQ(copy.Get<ParticleSystem>()->startSize, 8);
    EXPECT_FALSE(copy.Get<ParticlePal>()->IsEnabled());
}

TEST_F(ParticlePalTest, LevelZeroCallsTheLastCallbackAfterItsWait) {
    auto& stacks = SceneObject::Create("buff").Add<PraticleLevelHelper>();
    stacks.levelObjs = {&SceneObject::Create("none"), &SceneObject::Create("one"), &SceneObject::Create("two")};
    stacks.destroyWaitTime = 1;
    stacks.SetLevel(1);
    EXPECT_TRUE(stacks.levelObjs[0]->IsActive() && stacks.levelObjs[1]->IsActive() && !stacks.levelObjs[2]->IsActive());

    std::string calls;
    stacks.SetLevel(0, [&] { calls += "first"; });
    RunFrames(8);
    stacks.SetLevel(0, [&] { calls += "second"; });
    RunFrames(8);
    // The first wait would be over by now, so the empty text shows that the second call has
    // started the wait anew.
    EXPECT_EQ(calls, "");
    RunFrames(8);
    EXPECT_EQ(calls, "second");
}

}  // namespace
}  // namespace game
