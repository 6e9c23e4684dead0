/*
 * Builds a small data folder in the cache and loads packs from it. Base has one good bundle beside
 * two bad entries, Extra has loose files, and Lost is named but has no folder. The test then looks
 * for what became known, first without opening the bundles and then with Base opened.
 */
#include "content/packs/AssetPacks.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "content/assets/Loader.h"
#include "content/assets/TexturePoolManager.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/testing/SceneTest.h"

namespace QZ {
namespace {

class AssetPacksTest : public SceneTest {
protected:
    AssetPacksTest() {
        // The empty part ends the path with a slash, as file names are simply appended to it.
        Loader::OverridePath((folder / "").string());
        WriteFile(folder / "packs.txt", R"(["Base", "Extra", "Lost"])");
        WriteFile(folder / "Base/toc.txt", R"({"bundles": {
            "Texts": {"paths": ["Texts/Hello"], "size": 5, "ts": 12.5}, "Bad": 5, "../Evil": {"paths": ["Evil"]}}})");
        WriteBundle(folder / "Base/texts.assetbundle", {{"Texts/Hello.txt", "Hello"}});
        WriteFile(folder / "Extra/Faces/Mira.png", ReadFile("assets/Icons/Coin.png").value());
        WriteFile(folder / "Extra/toc.txt", R"({"folders": {"Faces": ["Faces/Mira.png", "/etc/passwd"]}})");
    }
    static void Await(const TaskHandle& task) {
        RunFramesUntil([&] { return !task.IsRunning(); });
    }

    const std::filesystem::path folder = GetFolders().cache / "data";
};

TEST_F(AssetPacksTest, MakeTheirBundlesAndFilesKnown) {
    Assets::AddDlcPacks({"Extra"});
    Await(Assets::LoadPacks(false));
    // Extra comes first because AddDlcPacks names it, then Base and Lost. Its second mention, in
    // "packs.txt", adds no error, and neither does "Bad".
    EXPECT_THAT(TakeErrors(), testing::ElementsAre("exception /etc/passwd lies outside of its pack",
                                                   "exception ../Evil lies outside of its pack",
                                                   "FATAL: Failed to decode asset toc!: "));
    EXPECT_TRUE(Assets::HasPack("Base") && Assets::HasPack("Extra") && !Assets::HasPack("Lost"));
    EXPECT_FALSE(Assets::IsBundleLoaded("texts"));
    EXPECT_EQ(Assets::FindDiskAsset("Faces/Mira"), "file://" + (folder / "Extra/Faces/Mira.png").string());
    EXPECT_EQ(Assets::FindDiskAsset("Faces/Tom") + Assets::FindDiskAsset("Mira"), "");
    // Empty until the callback has run, so that a failure isn't taken for a wait.
    std::optional<bool> isLoaded;
    game::TexturePoolManager::Instance().LoadTexture("Faces/Mira", [&](bool success, Texture*) { isLoaded = success; });
    RunFramesUntil([&] { return isLoaded.has_value(); });
    EXPECT_EQ(isLoaded, true);

    // Base is known already, so this just opens its bundle.
    Await(Assets::LoadPack("Base", true));
    EXPECT_TRUE(Assets::Load<TextAsset>("Texts/Hello"));
}

}  // namespace
}  // namespace QZ
