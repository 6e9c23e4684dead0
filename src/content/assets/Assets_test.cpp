/*
 * Runs the asset functions against real files: packaged texts, bundles in a cache folder and, in
 * two tests, a local HTTP server. The fixture registers the bundles but leaves them closed, so
 * each test decides when to open them. Tests then step frames by hand to let tasks finish and
 * unused assets expire. Expected failures are collected with TakeErrors and compared with the
 * error lines in their order.
 */
#include "content/assets/Assets.h"

#include "content/assets/BundleServer.h"
#include "content/assets/Bundles.h"
#include "content/assets/Loader.h"
#include "content/assets/Scenes.h"
#include "content/assets/Surrogates.h"
#include "core/BuildConfig.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/Label.h"

namespace QZ {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::SizeIs;

/// Two packaged texts and two bundles, one of which needs the other.
class ContentAssetsTest : public SceneTest {
protected:
    ContentAssetsTest() {
        // Moved exists here as "old" and in a bundle as "new", so the text that a test reads tells
        // where it came from.
        const auto packaged = GetFolders().packaged = GetFolders().cache / "packaged";
        WriteFile(packaged / "Texts/Packaged.txt", "from the program");
        WriteFile(packaged / "Texts/Moved.txt", "old");
        AddAssetFolder(packaged);

        const auto pack = GetFolders().cache / "pack";
        // The file names are in lower case because registration turns the ids into lower case:
        // "Shared" becomes "shared".
        WriteBundle(pack / "shared.assetbundle", {{"Icon.txt", "star"}});
        WriteBundle(pack / "texts.assetbundle",
                    {{"Texts/Moved.txt", "new"}, {"Texts/Sign.template.json", R"({"@class": "Label", "text": "Hi"})"}});
        // Appending an empty name leaves a separator at the end of the path, as the server's
        // address in a later test has one too.
        Loader::OverridePath("Pack", (pack / "").string());
        Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Shared", .paths = {"Icon"}});
        Assets::AddAssetBundleInfo(
            {.packId = "Pack", .id = "Texts", .paths = {"Texts/Moved", "Texts/Sign"}, .parent = "Shared"});
    }

    // Each successful call adds a user to the asset, which the tests that count users have to
    // include. A failed one gives "none" and leaves an error line.
    static std::string Read(std::string_view path) {
        auto* found = Assets::Load<TextAsset>(path);
        return found ? found->text : "none";
    }
};

// Nothing registers Nowhere, so a renderer gets the surrogate without an error. The surrogate has
// no TextAsset, which gives the first error. Texts/Sign belongs to a closed bundle, so it gives
// the second error and no surrogate.
TEST_F(ContentAssetsTest, GivesASurrogateOnlyForWhatNoBundleShouldHold) {
    const auto* cube = Assets::Load<MeshRenderer>("Nowhere", true);
    ASSERT_TRUE(cube);
    EXPECT_EQ(cube->sharedMaterials.at(0)->GetMainTexture(), &Assets::MissingTexture());
    EXPECT_FALSE(Assets::Load<TextAsset>("Nowhere", true));
    EXPECT_FALSE(Assets::Load<SceneObject>("Texts/Sign", true));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Can't find"), HasSubstr("isn't loaded")));
}

TEST_F(ContentAssetsTest, FlushesWhatCameFromBundlesWhoeverUsesIt) {
    Assets::LoadBundle("Texts");
    // Two reads of Moved and one of Packaged make the counts 2 and 1.
    for (const char* path : {"Texts/Moved", "Texts/Moved", "Texts/Packaged"}) Read(path);
    EXPECT_THAT(Assets::GetUseCounts(),
                ElementsAre(testing::Pair("texts/moved", 2), testing::Pair("texts/packaged", 1)));
    EXPECT_THAT(Assets::LoadAllBundleAssets("Texts"), SizeIs(2));

    Assets::FlushAllAndUnload();
    // Flushing only marks the bundle, and this call closes it. Packaged keeps its user because no
    // bundle registers its path.
    Assets::ProcessDeferedUnloads(false);

    EXPECT_THAT(Assets::GetLoadedAssets(), ElementsAre("texts/packaged"));
    EXPECT_FALSE(Assets::IsBundleLoaded("Texts"));
}

TEST_F(ContentAssetsTest, DownloadsTheBundlesOfAPackOnAServer) {
    const auto pack = GetFolders().cache / "pack";
    HttpServer server([pack](const HttpServer::Request& request) -> HttpServer::Reply {
        // The request's path starts with a slash, which must go, or it would replace the folder
        // when joined to it.
        const auto bytes = ReadFile(pack / request.path.substr(1));
        return {.status = bytes ? 200 : 404, .body = bytes.value_or("")};
    });
    Loader::OverridePath("Pack", server.GetAddress() + "/");
    Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Lost"});
    const TaskHandle loads[] = {Assets::LoadBundle("Texts"), Assets::LoadBundle("Lost"), Assets::LoadBundle("Shared")};
    // Texts has to wait for its parent Shared, which the third call asks for as well. The two
    // share one download, and Lost makes the second.
    EXPECT_EQ(Loader::CountDownloads(), 2);
    RunFramesUntil([&] { return std::ranges::none_of(loads, &TaskHandle::IsRunning); });

    EXPECT_EQ(Read("Texts/Moved"), "new");
    // With no download left, the waiting task ends before its first step.
    EXPECT_FALSE(Assets::WaitForIdle().IsRunning());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("404"), HasSubstr("VERY WRONG loading bundle: lost")));
}

TEST_F(ContentAssetsTest, ADevelopersBuildTakesBundlesFromTheBundleServerOnItsThirdAttempt) {
    const auto newer = GetFolders().cache / "newer.assetbundle";
    WriteBundle(newer, {{"Icon.txt", "moon"}});
    // The server's reply has a blank header in front of the bundle, which is cut off before the
    // copy is saved.
    const std::string body = std::string(Loader::BundleCacheBlankHeaderSize, '\0') + ReadFile(newer).value();
    std::atomic<int> attempts = 0;
    HttpServer server([&](const HttpServer::Request&) -> HttpServer::Reply {
        // Attempts 1 and 2 get status 503 and the third gets 200, which is the last attempt that
        // OpenFromBundleServer makes.
        return {.status = ++attempts < 3 ? 503 : 200, .body = body};
    });
    EXPECT_FALSE(Assets::BundleCacheServerEnabled());
    // Mode 0 is BundleServer. Without an entry the mode is NoBundles, which is why the server
    // counted as disabled above.
    GetBuildConfig().Set("BundleMode", 0);
    GetBuildConfig().Set("BundleServerAddress", server.GetAddress());
    Loader::OverridePath((GetFolders().cache / "").string());

    const TaskHandle load = Assets::LoadBundle("Shared");
    RunFramesUntil([&] { return !load.IsRunning(); });

    // The pack folder's own file says "star", so "moon" proves that the server's file was opened.
    EXPECT_EQ(Read("Icon"), "moon");
    EXPECT_EQ(server.TakeRequests().at(2).path, "/android/pack/shared.assetbundle");
}

TEST_F(ContentAssetsTest, LoadsFromTheBundleThatHoldsThePath) {
    EXPECT_EQ(Read("texts/packaged"), "from the program");
    // The packaged "old" must not stand in for an asset whose bundle is closed.
    EXPECT_EQ(Read("Texts/Moved"), "none");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the bundle isn't loaded")));

    Assets::LoadBundleFromResourcePath("Texts/Moved");
    EXPECT_TRUE(Assets::IsBundleLoaded("Shared")) << "it needs this one";
    EXPECT_EQ(Read("TEXTS/MOVED"), "new") << "within the same frame";
    EXPECT_EQ(Assets::Load<Label>("Texts/Sign")->GetText(), "Hi");
    // The path exists but holds a Label, so this fails with an error from the bundle. The missing
    // path below gives the other of the two errors.
    EXPECT_EQ(Assets::Load<TextAsset>("Texts/Sign"), nullptr);
    EXPECT_EQ(Read("Texts/Missing"), "none");
    EXPECT_THAT(TakeErrors(), SizeIs(2));
    // Letter case and a slash at the end make no difference. The packaged text comes first, "old"
    // is left out in favour of "new", and Sign is skipped as it is no TextAsset.
    for (const char* folder : {"Texts", "texts/"}) {
        EXPECT_THAT(Assets::LoadAll<TextAsset>(folder),
                    ElementsAre(Field(&TextAsset::text, "from the program"), Field(&TextAsset::text, "new")));
    }
    EXPECT_TRUE(Assets::Exists("texts/sign") && Assets::Exists("Texts/Packaged"));
    EXPECT_FALSE(Assets::Exists("Texts/Missing"));
}

TEST_F(ContentAssetsTest, KeepsAssetsForAsLongAsTheyHaveUsers) {
    Assets::LoadBundle("Texts");
    const Ref<TextAsset> text = Assets::Load<TextAsset>("Texts/Moved");
    // The same object comes back, and the path now has 2 users.
    EXPECT_EQ(Assets::Load<TextAsset>("Texts/Moved"), text);
    Assets::UnloadBundle("Texts");
    Assets::ProcessDeferedUnloads(true);
    RunFrames(3);
    EXPECT_FALSE(Assets::IsBundleLoaded("Texts"));
    // One of the 2 users goes, so the asset stays although its bundle is closed.
    EXPECT_FALSE(Assets::Unload("Texts/Moved"));
    RunFrames(3, 0.5f);
    EXPECT_TRUE(text);
    // The last user goes, this time by object. The next call finds no user to remove, and the
    // asset is freed some frames later, which empties the Ref.
    EXPECT_TRUE(Assets::Unload(text.Get()));
    EXPECT_FALSE(Assets::Unload("Texts/Moved"));
    RunFrames(4, 0.5f);
    EXPECT_FALSE(text);
}

TEST_F(ContentAssetsTest, CountsUsersOfOnePathTogether) {
    const auto folder = GetFolders().cache / "more";
    WriteFile(folder / "Hero.txt", "Mira");
    // Both files answer to the path Hero, so one path leads to two assets of different classes.
    WriteFile(folder / "Hero.template.json", R"({"@class": "Label"})");
    AddAssetFolder(folder);
    const Ref<TextAsset> text = Assets::Load<TextAsset>("Hero");
    const Ref<Label> label = Assets::Load<Label>("Hero");
    ASSERT_TRUE(text && label);
    EXPECT_EQ(Assets::Load<Label>("Hero"), label);
    // Three loads made 3 users. Both calls return false, as they leave 2 and then 1, and the call
    // by path below removes the last, which belonged to the text.
    EXPECT_FALSE(Assets::Unload(label.Get()) || Assets::Unload(label.Get()));
    EXPECT_TRUE(Assets::Unload("Hero"));
    RunFrames(4, 0.5f);
    EXPECT_FALSE(text || label);
}

TEST_F(ContentAssetsTest, ClosesNoBundleThatIsInUse) {
    Assets::LoadBundle("Texts");
    Assets::UnloadBundle("Texts");
    // Asking again clears the mark, so the next round drops the bundle from its list without
    // closing it.
    Assets::LoadBundle("Texts");
    Assets::ProcessDeferedUnloads(false);
    EXPECT_TRUE(Assets::IsBundleLoaded("Texts")) << "it was wanted again";

    Ref<TextAsset> text;
    Assets::LoadAsync<TextAsset>("Texts/Moved", [&](TextAsset* found) { text = found; });
    // The order matters: a read that started after this call would withdraw the request. Here the
    // request stays in the list until the reader has finished.
    Assets::UnloadBundle("Texts");
    Assets::ProcessDeferedUnloads(false);
    EXPECT_TRUE(Assets::IsBundleLoaded("Texts")) << "somebody reads from it";
    RunFrames(2);
    EXPECT_TRUE(text);
    Assets::ProcessDeferedUnloads(false);
    EXPECT_FALSE(Assets::IsBundleLoaded("Texts"));
}

TEST_F(ContentAssetsTest, KeepsWhatSomebodyWaitsForWhenOthersGiveItUp) {
    Ref<TextAsset> text;
    Assets::LoadAsync<TextAsset>("Texts/Moved", [&](TextAsset* found) { text = found; });
    // The task has already opened the bundle but still waits for the asset, so this direct load
    // overtakes it and is the first user.
    EXPECT_EQ(Read("Texts/Moved"), "new");
    RunFrame(0.1f);
    EXPECT_FALSE(text);
    // The direct load was the sole user, hence true. When the task finishes it registers the asset
    // with a user of its own, so the asset must outlast the frames that would otherwise free it.
    EXPECT_TRUE(Assets::Unload("Texts/Moved"));
    RunFrames(5, 0.5f);
    EXPECT_TRUE(text);
}

TEST_F(ContentAssetsTest, TakesOverANewerFileOfAnOpenBundle) {
    Assets::LoadBundle("Texts");
    const Ref<TextAsset> old = Assets::Load<TextAsset>("Texts/Moved");
    WriteBundle(GetFolders().cache / "pack/texts.assetbundle", {{"Texts/Moved.txt", "newer"}, {"Texts/More.txt", "!"}});
    // Registering the id again means that its file was replaced. Nobody is reading, so the bundle
    // is reopened within this call and More can be read at once.
    Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Texts", .paths = {"Texts/Moved", "Texts/More"}});
    EXPECT_EQ(Read("Texts/More"), "!");
    // The old asset is still in use and is shared, which makes 2 users. After both are gone, the
    // path is loaded afresh from the new file.
    EXPECT_EQ(Read("Texts/Moved"), "new") << "while it has users";
    EXPECT_FALSE(Assets::Unload("Texts/Moved"));
    EXPECT_TRUE(Assets::Unload("Texts/Moved"));
    EXPECT_EQ(Read("Texts/Moved"), "newer");
}

TEST_F(ContentAssetsTest, TakesOverANewerFileWhenTheLastReaderOfTheOldOneHasFinished) {
    Assets::LoadBundle("Texts");
    Ref<TextAsset> text;
    Assets::LoadAsync<TextAsset>("Texts/Moved", [&](TextAsset* found) { text = found; });
    WriteBundle(GetFolders().cache / "pack/texts.assetbundle", {{"Texts/Moved.txt", "newer"}, {"Texts/More.txt", "!"}});
    // The reader still holds the old bundle, so this call only notes the replacement.
    Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Texts", .paths = {"Texts/Moved", "Texts/More"}});
    ASSERT_FALSE(text);
    // The task reopens the bundle before it calls back, so the new file is ready as soon as the
    // text has arrived.
    RunFramesUntil([&] { return bool(text); });
    EXPECT_EQ(Read("Texts/More"), "!");
}

TEST_F(ContentAssetsTest, AnswersForEachPath) {
    std::vector<Ref<Object>> found;
    Assets::LoadMultiAsync({"Texts/Moved", "Nowhere", "Texts/Packaged"}, TextAsset::StaticClass(),
                           [&](const std::vector<Ref<Object>>& all) { found = all; });
    RunFrames(5);
    ASSERT_THAT(found, SizeIs(3));
    // The missing path leaves a null in the middle and doesn't stop the path after it.
    EXPECT_TRUE(found[0] && !found[1] && found[2]);

    // The users that this adds are never given back, so Moved can be read after the bundle has
    // closed.
    Assets::LoadBundleAssetsAndUnload("Texts");
    RunFrames(5);
    EXPECT_FALSE(Assets::IsBundleLoaded("Texts"));
    EXPECT_EQ(Read("Texts/Moved"), "new") << "it stays at hand";
}

TEST_F(ContentAssetsTest, ReportsBundlesThatCanNotBeLoaded) {
    // Lost is registered without a file, and Child names a parent that isn't registered. Both
    // callbacks must still come, with null.
    Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Lost", .paths = {"Lost"}});
    Assets::AddAssetBundleInfo({.packId = "Pack", .id = "Child", .paths = {"Child"}, .parent = "Nowhere"});
    int answers = 0;
    for (const char* path : {"Lost", "Child"}) {
        Assets::LoadAsync<TextAsset>(path, [&](TextAsset* found) { answers += !found; });
    }
    RunFrames(5);
    EXPECT_EQ(answers, 2);
    Assets::LoadBundle("Nowhere");
    // The first two errors come from opening the bundles, the next two from the tasks that then
    // found them closed, and the last from the direct call.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("VERY WRONG loading bundle: lost"), HasSubstr("no parent Nowhere"),
                                          HasSubstr("from bundle lost"), HasSubstr("from bundle child"),
                                          "ERROR: Bundle Nowhere does not exist!"));
}

TEST_F(ContentAssetsTest, LoadsOneLevelAfterTheOther) {
    const auto pack = GetFolders().cache / "pack";
    for (const char* name : {"Cave", "Farm"}) {
        WriteBundle(pack / Loader::GetSceneBundleName(name),
                    {{std::string("Levels/") + name + ".template.json", R"({"@scaffold": false})"}});
        Assets::AddAssetSceneInfo({.packId = "Pack", .id = name});
    }
    Assets::LoadLevel("Cave");
    Assets::LoadLevel("Cave");
    // This is asked for while Cave is still loading. It must wait its turn and then leave Cave in
    // the scene.
    Assets::LoadLevelAdditive("Farm");
    EXPECT_TRUE(Assets::IsLoadingScene());
    RunFramesUntil([] { return Assets::CurrentScene() == "Farm"; });
    RunFrames(3);
    EXPECT_FALSE(Assets::IsLoadingScene());
    EXPECT_TRUE(SceneObject::FindInScene("Cave") && SceneObject::FindInScene("Farm"));

    Assets::LoadLevel("Nowhere");
    RunFramesUntil([] { return !Assets::IsLoadingScene(); });
    // A level that can't be loaded leaves the current one in place, with one error.
    EXPECT_EQ(Assets::CurrentScene(), "Farm");
    EXPECT_THAT(TakeErrors(), SizeIs(1));
    const Ref<SceneObject> old = SceneObject::FindInScene("Farm");
    // Farm is current already, yet it is built anew: the old object is gone, and so is Cave, since
    // this load is not additive.
    Assets::ForceLoadLevel("Farm");
    RunFramesUntil([] { return !Assets::IsLoadingScene(); });
    EXPECT_FALSE(old || SceneObject::FindInScene("Cave"));
    EXPECT_TRUE(SceneObject::FindInScene("Farm"));
}

}  // namespace
}  // namespace QZ
