/*
 * Checks that a server profile replaces the built-in one while the chosen view stays selected, and
 * that malformed entries are skipped or fall back to defaults.
 */
#include "shell/performance/PerformanceManager.h"

#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"

namespace game {
namespace {

using DeviceProfileTest = SceneTest;

TEST_F(DeviceProfileTest, TheServersProfileReplacesTheBuiltInOneAndKeepsTheView) {
    PerformanceManager& performance = PerformanceManager::Instance();
    EXPECT_EQ(performance.PerformanceInfo.CpuProfileName, "High");
    ASSERT_TRUE(performance.UseScene("CombatView"));

    // Only CombatView survives from the scenes: its second entry replaces 3 with 2, CityView's 6
    // is out of range, MapView has no number, the next has no name, and 5 is no table.
    performance.DataLoaded(QZ::JSON::Parse(R"({
        "profile": {"cpu": "Low", "CampaignView": {"l": "800.6", "tr": -1, "pq": "x", "pfx": [4, "256", "x"], "slow": true}},
        "scenes": [{"name": "CombatView", "env": 3}, {"name": "CombatView", "env": 2}, {"name": "CityView", "env": 6},
                   {"name": "MapView"}, {"env": 1}, 5]})"));
    EXPECT_EQ(performance.PerformanceInfo.CpuProfileName, "Low");
    EXPECT_EQ(performance.PerformanceInfo.ProfileName, "no name");
    EXPECT_EQ(performance.PerformanceInfo.scenesToEnvironment.size(), 1u);
    EXPECT_FALSE(performance.UseScene("CityView"));

    // The current view is still CombatView, which now maps to 2, so this is the CampaignView
    // record.
    const EnvironmentInfo* view = performance.CurrentEnvironmentInfo();
    ASSERT_TRUE(view);
    EXPECT_EQ(view->lod, 801);
    EXPECT_EQ(view->trailQuality, eTRAIL_QUALITY::Off);
    EXPECT_EQ(view->particleQuality, ePARTICLE_QUALITY::High);
    EXPECT_EQ(PerformanceManager::EnumArrayToString(view->postFX), "Bloom, ColorGrade");
    EXPECT_TRUE(view->slowDevice);
}

}  // namespace
}  // namespace game
