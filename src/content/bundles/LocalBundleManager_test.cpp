/*
 * Checks when the record of bundles reaches the disk and how it is read back. Each temporary
 * LocalBundleManager reads the file anew, so it shows what the next start of the game would know,
 * whatever the first instance holds in memory.
 */
#include "content/bundles/LocalBundleManager.h"

#include "content/assets/Bundles.h"
#include "content/bundles/AssetUtils.h"
#include "engine/base/system/Files.h"
#include "engine/testing/SceneTest.h"

namespace VQ {
namespace {

class LocalBundleManagerTest : public SceneTest {
protected:
    static std::string Record() { return ReadFile(AssetUtils::LocalAssetBundleInfoFile()).value_or("none"); }
};

TEST_F(LocalBundleManagerTest, SavesBundlesThatComeInARowTogether) {
    LocalBundleManager local;
    for (const char* name : {"A", "B", "C"}) {
        // The bundles come 2 s apart, less than the delay of 3 s. If an addition didn't restart
        // the delay, A's save would be visible when C is about to be added.
        RunFrames(2, 1);
        EXPECT_EQ(Record(), "none");
        local.AddLocalBundleInfo({.BundleName = name, .Version = 2});
    }
    RunFrames(4, 1);
    EXPECT_TRUE(LocalBundleManager().GetBundleInfo("C"));

    std::filesystem::remove(AssetUtils::LocalAssetBundleInfoFile());
    // Twenty additions, 2 s apart, never leave a pause of 3 s, so only the limit of 30 s can cause
    // a save here.
    for (int i = 0; i < 20; ++i) {
        local.AddLocalBundleInfo({.BundleName = "D"});
        RunFrames(2, 1);
    }
    EXPECT_TRUE(LocalBundleManager().GetBundleInfo("D")) << "no row is too long to be saved";
    // "X" has no entry, which must not keep "A" from being removed.
    local.RemoveLocalBundleInfo({"A", "X"});
    EXPECT_FALSE(LocalBundleManager().GetBundleInfo("A")) << "at once";
}

TEST_F(LocalBundleManagerTest, TellsWhichBundleHoldsAPath) {
    LocalBundleManager local;
    local.AddLocalBundleInfo({.BundleName = "Art",
                              .Includes = {"Hero", "Cave"},
                              .Paths = {"Assets/Resources/Icons/Hero", "Assets/Levels/Cave", ""}});
    // Paths are found regardless of case, and the bundle's name comes back in lower case.
    EXPECT_EQ(QZ::Assets::BundleName("icons/hero"), "art");
    EXPECT_EQ(QZ::Assets::BundleName("Levels/Cave"), "art");
    EXPECT_EQ(QZ::Assets::BundleName(""), "");
    EXPECT_EQ(local.GetBundleInfoContainsAsset("Cave"), local.GetBundleInfo("Art"));
    EXPECT_FALSE(local.GetBundleInfoContainsAsset("Sea"));
}

TEST_F(LocalBundleManagerTest, StartsAnewWithoutAReadableRecord) {
    // The text breaks off in the middle of an entry, so it can't be parsed.
    WriteFile(AssetUtils::LocalAssetBundleInfoFile(), R"([{"BundleName": )");
    LocalBundleManager local;
    EXPECT_FALSE(local.GetBundleInfo("A"));
    local.AddLocalBundleInfo({.BundleName = "A"});
    local.SaveLocalBundlesInfoFile();
    EXPECT_TRUE(LocalBundleManager().GetBundleInfo("A"));

    AssetUtils::ClearAssetsBundlesCache();
    EXPECT_FALSE(LocalBundleManager().GetBundleInfo("A"));
}

}  // namespace
}  // namespace VQ
