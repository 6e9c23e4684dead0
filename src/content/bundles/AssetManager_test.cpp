/*
 * Checks loading and releasing of assets against a test server and bundles written for each test.
 * Loads are started through loaders or callbacks, frames are run until they have answered, and
 * then the answers, the open bundles and the survival of the objects are compared with what is
 * expected. References show that survival: they turn false once their object is destroyed. Tests
 * that use GetAssetSync() run Update() first, so that the bundles are on the device.
 */
#include "content/bundles/AssetManager.h"

#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloader.h"
#include "content/bundles/BundleLoader.h"
#include "content/testing/BundlesTest.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/stage/looks/Texture.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Two bundles: Lobby, which holds Sign, Greeting and Farewell, and its parent Shared, which holds
// Icon. Opening Lobby also opens Shared, which stays open when Lobby is closed without force.
class AssetManagerTest : public BundlesTest {
protected:
    AssetManagerTest() {
        WriteFile(source / "bundles.json", R"({"Lobby": {"Parent": "Shared"}})");
        WriteAsset("Lobby/Sign.template.json", R"({"@class": "Label", "text": "Welcome"})");
        WriteAsset("Lobby/Greeting.txt", "Hello");
        WriteAsset("Lobby/Farewell.txt", "Bye");
        WriteAsset("Shared/Icon.txt", "star");
        EXPECT_TRUE(FetchList());
    }

    /// The names of the open bundles.
    static std::vector<std::string> Open() {
        std::vector<std::string> names;
        for (Asset* asset : GetAllAssets()) {
            if (asset->GetClass().Is(Bundle::StaticClass())) names.push_back(asset->GetName());
        }
        // Sorted, so that expectations don't depend on the order of opening.
        std::ranges::sort(names);
        return names;
    }

    template <class T>
    void Wait(const AssetLoader<T>& loader) {
        RunFramesUntil([&] { return !loader.KeepWaiting(); });
    }

    SceneObject& owner = SceneObject::Create("owner");
};

TEST_F(AssetManagerTest, MakesAnObjectForEachWhoAsks) {
    // The second &owner is the parent, and this loader keeps the asset; true in the next line
    // means unload, so that loader gives its user back after the callback.
    AssetLoader<SceneObject> first("Sign", &owner, &owner);
    AssetLoader<Label> second("Sign", &owner, true);
    EXPECT_TRUE(AssetManager::IsIdle()) << "others needn't wait for the download";
    RunFramesUntil([] { return !AssetManager::IsIdle(); });
    Wait(first);
    Wait(second);
    ASSERT_TRUE(first.Success() && second.Success());
    EXPECT_EQ(first.Instance()->GetParent(), &owner);
    EXPECT_EQ(second.Instance()->GetText(), "Welcome");
    EXPECT_NE(first.Instance(), &second.Instance()->GetSceneObject());
    EXPECT_THAT(TakeDownloads(), ElementsAre("shared", "lobby")) << "downloaded once, when they were wanted";

    // The second loader has released the asset by itself.
    EXPECT_THAT(Open(), ElementsAre("lobby", "shared"));
    // The first loader's user is the last one, so Lobby closes; its parent would close too only
    // with force.
    AssetManager::UnloadAsset("Sign", false);
    EXPECT_THAT(Open(), ElementsAre("shared")) << "others may need it soon";
    EXPECT_TRUE(AssetManager::IsIdle());
    EXPECT_TRUE(first.Instance());
}

TEST_F(AssetManagerTest, AnswersEveryoneAlsoWhenThereIsNothing) {
    std::vector<std::string> answers;
    const auto ask = [&](const std::string& name, const AssetManager::AssetOptions& options = {}) {
        AssetManager::GetAsset<SceneObject>(
            name,
            [&](const std::string& name, SceneObject*, bool success) {
                answers.push_back(name + (success ? "+" : "-"));
            },
            options);
    };
    ask("Nowhere");
    EXPECT_THAT(answers, ElementsAre("Nowhere-"));
    EXPECT_THAT(TakeErrors(), ElementsAre("There is no bundle contains asset Nowhere"));

    // The bundle can't be downloaded.
    server.Stop();
    ask("Sign");
    ask("Sign");
    RunFramesUntil([&] { return answers.size() == 3; });
    EXPECT_THAT(answers, ElementsAre("Nowhere-", "Sign-", "Sign-"));
    server.Start();

    // First the bundle has only a text of that name, then the parent is gone.
    ask("Greeting");
    RunFramesUntil([&] { return answers.size() == 4; });
    EXPECT_THAT(TakeErrors(), ElementsAre("Asset Greeting not found in bundle Lobby"));
    // No parent is given, which counts the same as one that was destroyed.
    ask("Sign", {.isParentNeed = true});
    RunFramesUntil([&] { return answers.size() == 5; });
    // The failed loads have left no user behind, so Lobby is closed again.
    EXPECT_THAT(Open(), ElementsAre("shared"));
    ask("Sign");
    RunFramesUntil([&] { return answers.size() == 6; });
    EXPECT_THAT(answers, ElementsAre("Nowhere-", "Sign-", "Sign-", "Greeting-", "Sign-", "Sign+"));
}

TEST_F(AssetManagerTest, ForgetsWhoeverIsGone) {
    Update();
    int calls = 0;
    SceneObject& screen = SceneObject::Create("screen");
    AssetManager::GetAsset<SceneObject>("Sign", {&screen, [&](const std::string&, SceneObject*, bool) { ++calls; }});
    AssetLoader<SceneObject> loader("Sign", &screen);
    // Destroyed before any frame has run, while both loads are under way; they must still come to
    // an end and give back their users.
    DestroyNow(&screen);
    RunFramesUntil([&] { return AssetManager::IsIdle(); });
    EXPECT_EQ(calls, 0);
    EXPECT_FALSE(loader.KeepWaiting() || loader.Success());
    EXPECT_THAT(Open(), ElementsAre("shared"));
    EXPECT_FALSE(SceneObject::FindInScene("Sign(Clone)"));
}

TEST_F(AssetManagerTest, LendsWholeBundles) {
    Ref<Bundle> lobby;
    const auto take = [&](const std::string&, Bundle* bundle, bool) { lobby = bundle; };
    Await(AssetManager::CreateAssetBundle("Lobby", take));
    Await(AssetManager::CreateAssetBundle("Lobby", take));
    ASSERT_TRUE(lobby);
    // Read straight from the bundle, so the manager counts no user of this asset.
    const Ref<Object> greeting = lobby->Load("Greeting", TextAsset::StaticClass());
    EXPECT_TRUE(greeting);

    AssetManager::UnloadBundle("Lobby", false);
    EXPECT_TRUE(lobby) << "the other one still has it";
    AssetManager::UnloadBundle("Lobby", true);
    EXPECT_FALSE(lobby || greeting);
    EXPECT_THAT(Open(), IsEmpty());

    // Becomes true just for a null bundle and no success, so the wait itself is the check.
    bool isAnswered = false;
    AssetManager::CreateAssetBundle(
        "Nowhere", [&](const std::string&, Bundle* bundle, bool success) { isAnswered = !bundle && !success; });
    RunFramesUntil([&] { return isAnswered; });
}

TEST_F(AssetManagerTest, FreesWhatNobodyUsesAnyMore) {
    Update();
    const Ref<TextAsset> greeting = AssetManager::GetAssetSync<TextAsset>("Greeting");
    const Ref<SceneObject> sign = AssetManager::GetAssetSync<SceneObject>("Sign");
    ASSERT_TRUE(greeting && sign);
    AssetManager::UnloadAsset("Sign", false);
    // Five frames of 0.5 seconds make 2.5 seconds, which is past the delay of 1000 ms before a
    // sweep.
    RunFrames(5, 0.5f);
    EXPECT_TRUE(greeting);
    AssetManager::UnloadAsset("Greeting", false);
    EXPECT_TRUE(greeting);
    RunFrames(5, 0.5f);
    EXPECT_FALSE(greeting);
    EXPECT_TRUE(sign);
}

TEST_F(AssetManagerTest, TakesNothingFromItsOtherUsers) {
    Update();
    const auto get = [](const char* name) { return Ref(AssetManager::GetAssetSync<TextAsset>(name)); };
    const Ref<TextAsset> greeting = get("Greeting");
    EXPECT_EQ(get("Greeting"), greeting);
    const Ref<TextAsset> farewell = get("Farewell");
    AssetManager::UnloadAsset("Greeting", false);
    RunFrames(5, 0.5f);
    EXPECT_TRUE(greeting) << "the other one still has it";
    // One user is left, so the first release counts and the other two must change nothing. Sign
    // has no user at all. Farewell's user keeps Lobby open.
    for (int i = 0; i < 3; ++i) AssetManager::UnloadAsset("Greeting", false);
    AssetManager::UnRefAsset("Sign", true);
    RunFrames(5, 0.5f);
    EXPECT_FALSE(greeting);
    EXPECT_TRUE(farewell) << "what is given back too often is nobody else's";
    EXPECT_THAT(Open(), ElementsAre("lobby", "shared"));
}

TEST_F(AssetManagerTest, KeepsWhatIsInUseWhateverOthersDo) {
    Update();
    std::vector<std::pair<std::string, Ref<TextAsset>>> held;
    const auto hold = [&](const std::string& name, TextAsset* text, bool) { held.emplace_back(name, text); };
    // Takes and releases at random, by waiting and within the call. Three frames of 0.4 seconds
    // make 1.2 seconds, enough for a sweep to start between the steps. Whatever is still held must
    // be alive after each step.
    for (int step = 0; step < 3000; ++step) {
        const std::string name = std::array{"Greeting", "Farewell", "Icon"}[GetRandom().Range(0, 3)];
        const int choice = GetRandom().Range(0, 6);
        if (choice == 0) AssetManager::GetAsset<TextAsset>(name, hold, {.skipUnload = true});
        if (choice == 1) AssetManager::GetAsset<TextAsset>(name, [](auto&&...) {});
        if (choice == 2) hold(name, AssetManager::GetAssetSync<TextAsset>(name), true);
        if (choice == 3) RunFrames(3, 0.4f);
        if (choice > 3 && !held.empty()) {
            // A copy, since pop_back() destroys the entry. The entry goes before the release, as
            // the object may then be freed.
            const std::string given = held.back().first;
            held.pop_back();
            if (choice == 4) AssetManager::UnloadAsset(given, false);
            else AssetManager::UnRefAsset(given, false);
        }
        for (const auto& [name, text] : held) ASSERT_TRUE(text) << name << " in step " << step;
    }
}

TEST_F(AssetManagerTest, ServesWhoWaitsForAnAssetOfABundleThatIsClosedByForce) {
    Update();
    AssetLoader<TextAsset> greeting("Greeting", &owner);
    // Stops at the moment when the bundle is open but the asset hasn't been delivered.
    RunFramesUntil([] { return std::ranges::count(Open(), "lobby") > 0; });
    ASSERT_TRUE(greeting.KeepWaiting());
    // Sign has no user here, but force closes the whole bundle that holds it, and Greeting with
    // it.
    AssetManager::UnloadAsset("Sign", true);
    Wait(greeting);
    EXPECT_TRUE(greeting.Success());
}

TEST_F(AssetManagerTest, ServesWhoWaitsWhileOthersCloseByForce) {
    Update();
    AssetLoader<TextAsset> greeting("Greeting", &owner);
    // No frame has run since the load was started, so force strikes earlier than in the test
    // above.
    AssetManager::UnloadAsset("Sign", true);
    Wait(greeting);
    ASSERT_TRUE(greeting.Success());

    // Users are still counted after their assets were destroyed.
    AssetLoader<TextAsset> farewell("Farewell", &owner);
    Wait(farewell);
    AssetManager::UnloadAsset("Farewell", true);
    EXPECT_FALSE(greeting.Instance() || farewell.Instance());
    EXPECT_EQ(TakeErrors().size(), 1);
    const Ref<TextAsset> again = AssetManager::GetAssetSync<TextAsset>("Farewell");
    // Gives back the user of the destroyed Greeting, which is still counted; the new Farewell has
    // its own and must survive the sweep.
    AssetManager::UnloadAsset("Greeting", false);
    RunFrames(5, 0.5f);
    EXPECT_TRUE(again);
}

TEST_F(AssetManagerTest, DownloadsDamagedBundlesAgain) {
    Update();
    for (const char* name : {"Lobby", "Shared"})
        WriteFile(AssetUtils::GetFullBundlePath(name), "bundle 1\n99 Greeting.txt\nHel");
    AssetLoader<TextAsset> greeting("Greeting", &owner);
    Wait(greeting);
    EXPECT_TRUE(greeting.Success());
    EXPECT_THAT(TakeDownloads(), ElementsAre("shared", "lobby"));
    EXPECT_THAT(Open(), ElementsAre("lobby", "shared"));

    WriteFile(AssetUtils::GetFullBundlePath("Lobby"), "");
    // Closes the bundle, so that the next load must open the damaged file; with the server stopped
    // it can't be replaced, and the loader has to report failure.
    AssetManager::UnloadAsset("Greeting", false);
    server.Stop();
    AssetLoader<TextAsset> again("Greeting", &owner);
    Wait(again);
    EXPECT_FALSE(again.Success());
}

TEST_F(AssetManagerTest, ABundleLoaderGivesUpItsReferenceOnce) {
    BundleLoader first("Shared", &owner);
    BundleLoader second("Shared", &owner);
    RunFramesUntil([&] { return !first.KeepWaiting() && !second.KeepWaiting(); });
    ASSERT_TRUE(first.Success());
    first.Unload();
    // The second call must not take the reference of the other loader.
    first.Unload();
    EXPECT_THAT(Open(), ElementsAre("shared"));
    second.Unload();
    EXPECT_THAT(Open(), IsEmpty());
}

TEST_F(AssetManagerTest, ADownloaderSavesWithinTheCallAndOnlyOnce) {
    const auto file = GetFolders().cache / "saved.assetbundle";
    BundleDownloader bundle(server.GetBundleAddress() + "shared.cz", file);
    RunFramesUntil([&] { return bundle.isDone(); });
    bundle.Save();
    EXPECT_EQ(bundle.error(), "");
    EXPECT_EQ(bundle.uncompressedSize(), std::filesystem::file_size(file));

    std::filesystem::remove(file);
    bundle.Save();
    EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(AssetManagerTest, SaysWhyItMakesNoInstance) {
    std::string log;
    LogListeners().Add(&owner, [&](LogLevel, std::string_view line) { log += line; });
    SceneObject& parent = SceneObject::Create("parent");
    AssetLoader<SceneObject> orphan("Sign", &owner, &parent);
    AssetLoader<TextureWidget> misfit("Sign", &owner);
    // The loads haven't answered yet, so the orphan loses its parent in the meantime; the owner
    // lives on, and both answers arrive.
    DestroyNow(&parent);
    Wait(orphan);
    Wait(misfit);
    // The listener belongs to the owner and writes to the local log, so it must end before that
    // does.
    DestroyNow(&owner);
    EXPECT_FALSE(orphan.Success() || misfit.Success());
    EXPECT_THAT(log, testing::HasSubstr("The parent for asset Sign is gone"));
    EXPECT_THAT(log, testing::HasSubstr("Sign has no component TextureWidget"));
    EXPECT_THAT(log, testing::HasSubstr("failed to load asset Sign"));
}

TEST_F(AssetManagerTest, FindsInAParentWhatABundleLacks) {
    // Lives to the end of the test, as the bundles are downloaded from it while the loader waits.
    const practice::Server other;
    ASSERT_TRUE(FetchList(other.GetBundleAddress()));
    AssetLoader<TextureWidget> sign("LobbySign", &owner);
    Wait(sign);
    ASSERT_TRUE(sign.Success() && sign.Instance()->GetTexture());
    EXPECT_EQ(sign.Instance()->GetTexture()->GetPath(), "Icons/Star");
}

TEST_F(AssetManagerTest, AlsoGivesWhatCameWithTheProgram) {
    WriteFile(GetFolders().packaged / "Door.template.json", R"({"@children": {"Knob": {}}})");
    AddAssetFolder(GetFolders().packaged);
    AssetLoader<SceneObject> door("Door", &owner, &owner);
    EXPECT_FALSE(door.KeepWaiting());
    ASSERT_TRUE(door.Success());
    EXPECT_TRUE(door.Instance()->FindPath("Knob"));
    // Door has no bundle and no counted user, and releasing it must still do no harm, as callers
    // needn't know where an asset came from.
    AssetManager::UnloadAsset("Door", false);
}

}  // namespace
}  // namespace VQ
