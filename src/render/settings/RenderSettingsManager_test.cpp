/*
 * Checks how looks are picked, stacked and blended, chiefly by reading back the shader value that
 * the looks differ in. Day stands at 10 as the default and Dark at 0, so the number shown tells
 * which look is in force or how far a blend has come.
 */
#include "render/settings/RenderSettingsManager.h"

#include "engine/stage/looks/Rendering.h"
#include "engine/testing/SceneTest.h"
#include "render/settings/RenderGlobals.h"

namespace game {
namespace {

class RenderSettingsTest : public SceneTest {
protected:
    /// A look that can be told by its "_QZGEnvScale".
    static RenderSettings& AddLook(const std::string& name, float scale, bool isDefault = false) {
        SceneObject& prefab = SceneObject::CreateTemplate(name);
        auto& settings = prefab.Add<RenderSettings>();
        settings.EnvGlobalScale = scale;
        settings.StartActive = isDefault;
        // The copy is switched on only after it has its name, so that whatever runs on activation
        // finds the final one.
        prefab.SetActive(false);
        SceneObject& copy = Clone(prefab);
        copy.SetName(name);
        copy.SetActive(true);
        return *copy.Get<RenderSettings>();
    }

    static float Shown() { return GetRendering().shaderValues.Get<float>("_QZGEnvScale"); }

    RenderSettingsTest() { RunFrames(1); }

    RenderSettingsManager& manager = *RenderSettingsManager::Instance();
    RenderSettings& day = AddLook("Day", 10, true);
    RenderSettings& dark = AddLook("Dark", 0);
};

TEST_F(RenderSettingsTest, EasesIntoALookAndSwitchesToTheDefaultAtOnce) {
    EXPECT_EQ(Shown(), 10);
    dark.PlanarReflectionRamp = 7;
    dark.PostFXRadialBlurSampleDist = 9;
    manager.SetActiveRenderSettings("Dark");
    RunFrames(1, 0.25f);
    // This is 10 times the square root of 0.5, not the 5 that a straight line from 10 to 0 passes
    // halfway.
    EXPECT_NEAR(Shown(), 7.07f, 0.01f);
    EXPECT_EQ(manager.GetCurrentRenderSettings().PlanarReflectionRamp, 7);
    RunFrames(1, 0.25f);
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(manager.GetCurrentRenderSettings().PostFXRadialBlurSampleDist, 0.17f);

    manager.SetActiveRenderSettings(manager.defaultSettings);
    EXPECT_EQ(Shown(), 10);
}

TEST_F(RenderSettingsTest, ABlendStartsFromTheHalfBlendedLookAndSurvivesALongFrame) {
    AddLook("Flash", 20).BlendInTime = 0.05f;
    manager.SetActiveRenderSettings("Dark");
    RunFrames(1, 0.25f);
    manager.SetActiveRenderSettings("Flash");
    RunFrames(1, 0.001f);
    // Only 1 ms of Flash's 50 ms has passed, so the value is still near the 7.07 where Dark's
    // blend was cut off.
    EXPECT_NEAR(Shown(), 7.07f, 0.02f);
    RunFrames(1, 0.2f);
    EXPECT_EQ(Shown(), 20);
}

TEST_F(RenderSettingsTest, TimedAndWithdrawnLooksGiveWayToTheOneBelow) {
    AddLook("Flash", 20).BlendInTime = dark.BlendInTime = 0;
    manager.ActivateRenderSettings("Dark", 5);
    manager.ActivateRenderSettings("Flash", 1);
    RunFrames(5, 0.25f);
    EXPECT_EQ(Shown(), 0);

    manager.ActivateRenderSettings("Flash", 1);
    // A duration of 0 withdraws Dark, so Day comes next when Flash runs out.
    manager.ActivateRenderSettings("Dark", 0);
    manager.SetActiveRenderSettings("Night");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("RenderSettings Night not exists")));
    EXPECT_EQ(Shown(), 20);
    RunFrames(5, 0.25f);
    EXPECT_EQ(Shown(), 10);
}

// Two looks share the name Day here; when the first is destroyed, the second has to take over.
TEST_F(RenderSettingsTest, TheLastLevelTakesNoNameFromTheNextOne) {
    RenderSettings& next = AddLook("Day", 30, true);
    DestroyNow(&day.GetSceneObject());
    RunFrames(1);
    EXPECT_EQ(Shown(), 30);
    DestroyNow(&next.GetSceneObject());
    EXPECT_EQ(manager.defaultSettings, "");
}

TEST_F(RenderSettingsTest, CombinesTheEnvironmentColourWithItsAdjustment) {
    day.AdjustmentNoRelfScale = {1, 0.5f, 0.25f};
    manager.SetActiveRenderSettings("Day");
    RenderGlobals::SetEnvironmentAdjustments({0.25f, 0.25f, 0.25f}, Colour::black);
    // The cases lie on both sides of a switch at 400. There the expected scale is 0.5, the square
    // root of the 0.25 set; below it, the look's own adjustment.
    for (const auto& [lod, scale] : {std::pair(400, Vec4(0.5f, 0.5f, 0.5f, 1)), {399, Vec4(1, 0.5f, 0.25f, 1)}}) {
        RenderGlobals::SetEnvironmentAdjustment(lod);
        RunFrames(1);
        EXPECT_EQ(GetRendering().shaderValues.Get<Vec4>("_QZGEnvAdjustScale"), scale);
    }
}

}  // namespace
}  // namespace game
