/*
 * Runs the downloads against a test server with three small bundles, and checks which files were
 * requested, what is installed and what the progress says. Many tests change an asset and call
 * Update(), which returns the names of the requested bundles. Lobby has the parent Shared, so
 * Shared is expected ahead of it. Failures come from prepared server answers, a limit on file
 * sizes, a shortened package or a folder in the place of the record.
 */
#include "content/bundles/BundleDownloads.h"

#include "content/assets/DownloadProgress.h"
#include "content/bundles/AssetUtils.h"
#include "content/bundles/BundleDownloader.h"
#include "content/testing/BundlesTest.h"
#include "engine/assets/Bundle.h"
#include "practice/PackBundles.h"

#include <atomic>
#include <csignal>
#include <sys/resource.h>

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

/// Makes writing fail beyond a size, as a full disk does.
class LargestFile {
public:
    explicit LargestFile(rlim_t bytes) {
        // By default this signal ends the process when a file grows beyond the limit. If it is
        // ignored, the write fails instead.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &old);
        // Lowers only the soft limit. The hard limit stays, because an ordinary process couldn't
        // raise it again in the destructor.
        const rlimit limit{bytes, old.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~LargestFile() { setrlimit(RLIMIT_FSIZE, &old); }

private:
    rlimit old{};
};

class BundleDownloadsTest : public BundlesTest {
protected:
    BundleDownloadsTest() {
        // Priority 1 keeps Lobby out of Update(0); the other two have the default of 0.
        WriteFile(source / "bundles.json", R"({"Lobby": {"Parent": "Shared", "Priority": 1}})");
        WriteAsset("Lobby/Sign.txt", "Welcome");
        WriteAsset("Shared/Icon.txt", "star");
        WriteAsset("Words/en.txt", "Hello");
    }

    static std::string Installed(std::string_view bundle) {
        return ReadFile(AssetUtils::GetFullBundlePath(bundle)).value_or("missing");
    }
    const QZ::Assets::DownloadProgress& progress = QZ::Assets::GetDownloadProgress();
};

TEST_F(BundleDownloadsTest, FetchesOnlyWhatIsMissingOrHasChanged) {
    EXPECT_THAT(Update(), ElementsAre("shared", "lobby", "words")) << "parents come first";
    EXPECT_EQ(Installed("Lobby"), MakeBundle({{"Sign.txt", "Welcome"}}));
    EXPECT_EQ(progress.DownloadedBundles, 3);
    EXPECT_FALSE(progress.IsDownloadingOnLoad);

    EXPECT_THAT(Update(), IsEmpty());
    WriteAsset("Lobby/Sign.txt", "Goodbye");
    EXPECT_THAT(Update(), ElementsAre("lobby"));
    EXPECT_EQ(Installed("Lobby"), MakeBundle({{"Sign.txt", "Goodbye"}}));
    // The record still names the right version and MD5, so only the check for the file can notice
    // this.
    std::filesystem::remove(AssetUtils::GetFullBundlePath("Words"));
    EXPECT_THAT(Update(), ElementsAre("words"));
    EXPECT_EQ(progress.DownloadedBundles, progress.ToDownloadBundles);
}

TEST_F(BundleDownloadsTest, CountsBundlesThatAreStillToBeUnpacked) {
    std::atomic<bool> isBusy = true;
    // The pool has a single thread, and this task blocks it: nothing is unpacked until isBusy is
    // cleared.
    BundleDownloader::threadPool().Queue([&] { isBusy.wait(true); });
    ASSERT_TRUE(FetchList());
    const TaskHandle download = AssetManager::DownloadRequiredAssetBundles(-1);
    // Reached although no bundle is unpacked yet, because FetchAndCount counts after the transfer.
    RunFramesUntil([&] { return progress.DownloadedBundles == 3; });
    EXPECT_EQ(AssetManager::GetDownloadingBundles(), 3);
    isBusy = false;
    isBusy.notify_all();
    Await(download);
    EXPECT_EQ(progress.DownloadedBundles, 3);
}

TEST_F(BundleDownloadsTest, LeavesLessUrgentOnesForTheBackground) {
    EXPECT_THAT(Update(0), ElementsAre("shared", "words"));
    Await(AssetManager::DownloadTotalAssetBundlesBackground());
    EXPECT_THAT(TakeDownloads(), ElementsAre("lobby"));
    // Each bundle was downloaded exactly once by the two batches, so the finished sizes add up to
    // the total.
    EXPECT_EQ(AssetManager::GetDownloadedSize(), AssetManager::GetTotalDownloadSize());
}

TEST_F(BundleDownloadsTest, AFailureEndsADownloadThatCanBeTriedAgain) {
    // The prepared answer holds for one request: the next Update() gets shared without trouble.
    server.SendStatus("/bundles/shared.cz", 500);
    EXPECT_THAT(Update(), ElementsAre("shared"));
    // The batch stops at shared, the first bundle, so the others aren't even requested.
    EXPECT_EQ(progress.DownloadedBundles, 0);
    server.CutOff("/bundles/lobby.cz");
    EXPECT_THAT(Update(), ElementsAre("shared", "lobby"));
    EXPECT_EQ(Installed("Lobby"), "missing");
    EXPECT_THAT(Update(), ElementsAre("lobby", "words"));

    AssetManager::GetDownloadSettings().SuppressErrors = true;
    WriteAsset("Shared/Icon.txt", "moon");
    WriteAsset("Words/en.txt", "Hi");
    server.SendStatus("/bundles/shared.cz", 404);
    EXPECT_THAT(Update(), ElementsAre("shared", "words")) << "goes on without it";
    // Lobby was up to date, Words has been fetched and Shared is still missing: 2 of 3.
    EXPECT_EQ(progress.DownloadedBundles, 2);
    EXPECT_EQ(progress.ToDownloadBundles, 3);
}

TEST_F(BundleDownloadsTest, TakesPackagedBundlesButNoDamagedOnes) {
    Update();
    const std::string old = Installed("Words");
    WriteAsset("Shared/Icon.txt", "moon");
    WriteAsset("Words/en.txt", "Hi");
    const auto packaged = GetFolders().packaged;
    for (const auto& [name, bytes] : practice::PackBundles(source))
        WriteFile(packaged / name, name == "words.cz" ? bytes.substr(0, bytes.size() - 1) : bytes);

    // Appending an empty path ends the folder with a "/", which the base address needs.
    ASSERT_TRUE(FetchList("file://" + (packaged / "").string()));
    Await(AssetManager::DownloadLocalAssetBundles());

    // The server sees no requests, because the bundles come from files of the device.
    EXPECT_THAT(TakeDownloads(), IsEmpty());
    EXPECT_EQ(Installed("Shared"), MakeBundle({{"Icon.txt", "moon"}}));
    // The package of Words lacks its last byte, so unpacking fails and the old file stays.
    EXPECT_EQ(Installed("Words"), old);
    EXPECT_TRUE(AssetManager::IsLocalBundleOutdated("Words"));
    EXPECT_EQ(progress.DownloadedBundles, 2);
}

TEST_F(BundleDownloadsTest, ReplacesNothingThatTheRecordStillSpeaksFor) {
    Update();
    const std::string old = Installed("Words");
    WriteAsset("Words/en.txt", "Hi");
    const auto record = AssetUtils::LocalAssetBundleInfoFile();
    std::filesystem::remove(record);
    // A folder in its place keeps the record from being written, so RemoveLocalBundleInfo reports
    // failure.
    std::filesystem::create_directory(record);
    EXPECT_THAT(Update(), IsEmpty());
    EXPECT_THAT(Update(), IsEmpty());
    EXPECT_EQ(TakeErrors().size(), 2);
    // The counts are set before the batch gives up: 3 bundles less 1 outdated one.
    EXPECT_EQ(progress.DownloadedBundles, 2);
    EXPECT_EQ(Installed("Words"), old);
}

TEST_F(BundleDownloadsTest, AFullDiskKeepsTheOldBundlesAndLeavesNoHalfOnes) {
    Update();
    WriteAsset("Words/en.txt", std::string(200'000, 'x'));
    {
        const LargestFile limit(50'000);
        // The transfer itself works, so the request is made; writing the 200,000 unpacked bytes is
        // what fails at 50,000.
        EXPECT_THAT(Update(), ElementsAre("words"));
    }
    EXPECT_EQ(Installed("Words"), MakeBundle({{"en.txt", "Hello"}}));
    EXPECT_TRUE(AssetManager::IsLocalBundleOutdated("Words"));
    const std::filesystem::directory_iterator files(AssetUtils::AssetBundlePath());
    // One file for each bundle, so the failed attempt has left no partial file behind.
    EXPECT_EQ(std::distance(begin(files), end(files)), 3);
    // The limit ended with the block above, so the same bundle now gets through.
    EXPECT_THAT(Update(), ElementsAre("words"));
    EXPECT_FALSE(AssetManager::IsLocalBundleOutdated("Words"));
}

TEST_F(BundleDownloadsTest, BundlesBeyondTheMemoryLimitPassOneByOne) {
    // No bundle fits into 1 byte. They pass only because HasRoomFor allows a download when none is
    // running.
    AssetManager::GetDownloadSettings() = {.MaxMemorySize = 1, .MaxDecompressQueueSize = 1};
    EXPECT_THAT(Update(), ElementsAre("shared", "lobby", "words"));
    EXPECT_EQ(progress.DownloadedBundles, 3);
}

TEST_F(BundleDownloadsTest, ShowsThePlayerWhatTheyWaitFor) {
    std::vector<std::string> shown;
    AssetManager::GetDownloadObserver() = {.Push = [&](const BundleInfo& info) { shown.push_back(info.BundleName); },
                                           .Finish = [&](const std::string& name) { shown.push_back("-" + name); }};
    ASSERT_TRUE(FetchList());
    // Keeps the first download running long enough for the second call to meet it.
    server.Delay("/bundles/shared.cz", std::chrono::milliseconds(50));
    const TaskHandle first = AssetManager::DownloadAssetBundle("Lobby");
    const TaskHandle second = AssetManager::DownloadAssetBundle("Lobby");
    // The second task finds Shared in the running map and waits instead of downloading it again.
    EXPECT_EQ(AssetManager::GetDownloadingBundles(), 1);
    EXPECT_GT(AssetManager::GetDownloadingSize({"Lobby", "Shared"}), 0);
    Await(first);
    Await(second);
    EXPECT_THAT(TakeDownloads(), ElementsAre("shared", "lobby"));
    // Both calls push and finish both bundles, though each was transferred once. The order between
    // the two tasks is left open.
    EXPECT_THAT(shown,
                UnorderedElementsAre("Shared", "Lobby", "Shared", "Lobby", "-Shared", "-Lobby", "-Shared", "-Lobby"));
    EXPECT_EQ(progress.ToDownloadBundles, 0) << "the start doesn't wait for these";
}

}  // namespace
}  // namespace VQ
