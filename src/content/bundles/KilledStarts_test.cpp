/*
 * Checks that killing the game in the middle of a bundle update leaves a record that matches the
 * files. The test program starts itself again as a child process, which runs only the disabled
 * Start test and finds the server and its folder through two environment variables. The parent
 * kills such children at random moments while the offered version changes, and compares the record
 * with the files after each. At the end, an undisturbed start must complete the set, and one more
 * must download nothing.
 */
#include "content/assets/DownloadProgress.h"
#include "content/bundles/AssetUtils.h"
#include "content/testing/BundlesTest.h"
#include "core/bytes/Digest.h"
#include "core/bytes/Encoding.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/testing/Environment.h"

#include <chrono>
#include <csignal>
#include <random>
#include <set>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>

namespace VQ {
namespace {

namespace fs = std::filesystem;
using std::chrono::steady_clock;
using testing::IsEmpty;
using testing::SizeIs;

constexpr const char* kServer = "BUNDLE_SERVER";
constexpr const char* kFolder = "BUNDLE_FOLDER";

/// The start of a game that KilledStarts runs as a program of its own.
TEST(Start, DISABLED_BringsBundlesUpToDate) {
    ResetGlobals();
    GetFolders().persistent = std::getenv(kFolder);
    const std::string address = std::getenv(kServer);
    AssetManager::InitilizeThreadPool();
    AssetManager::SetRemoteBundleFileBaseUrl(address);
    Answer<bool> list;
    // The file name is appended without a separator, so the address has to end with a slash.
    AssetManager::GetRemoteBundlesInfoFile(address + "BundleShipInfo.json", list.Callback());
    const TaskHandle download = AssetManager::DownloadRequiredAssetBundles(-1);
    while (download.IsRunning()) {
        RunFrame(0.001f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Passes while the list is still on its way. A list that failed ends the test, and the
        // child's exit code tells the parent.
        ASSERT_TRUE(list.KeepWaiting() || list.Result());
    }
    const auto& progress = QZ::Assets::GetDownloadProgress();
    EXPECT_EQ(progress.DownloadedBundles, progress.ToDownloadBundles);
    ResetGlobals();
}

class KilledStarts : public BundlesTest {
protected:
    /// There are two versions of all bundles; every third one is the same in both.
    KilledStarts() {
        for (int i = 0; i < 48; ++i) {
            const int bundle = i / 2;
            // Index i stands for bundle i / 2 in version i % 2. Bundle 3 (i = 6 and 7) gets seed 3
            // twice and so equal bytes; bundle 4 (i = 8 and 9) gets seeds 108 and 109. Of 24
            // bundles, 8 stay the same and 16 change.
            std::mt19937 random(bundle % 3 == 0 ? bundle : 100 + i);
            std::string bytes(100'000, '\0');
            for (char& byte : bytes) byte = static_cast<char>(random() % 64);
            WriteFile(versions / std::to_string(i % 2) / ("Bundle" + std::to_string(bundle)) / "content.bytes", bytes);
        }
        // Offer() renames a link to this path, which would fail if a real directory were still
        // there.
        fs::remove_all(source);
    }

    void Offer(int version) const {
        // A start that was killed just now may still be served.
        const fs::path link = source.string() + ".new";
        // The link is made under another name and then renamed over the old one in one step, so a
        // request finds either version but never a missing folder.
        fs::create_directory_symlink(versions / std::to_string(version), link);
        fs::rename(link, source);
    }

    pid_t BeginStart() const {
        const std::string program = fs::read_symlink("/proc/self/exe");
        const Environment serverAddress(kServer, server.GetBundleAddress().c_str());
        const Environment ownFolder(kFolder, folder.c_str());
        // The filter keeps the child from running KilledStarts itself, which would start further
        // children without end.
        const char* arguments[] = {program.c_str(), "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                                   "--gtest_filter=Start.*", nullptr};
        pid_t start = 0;
        EXPECT_EQ(posix_spawn(&start, program.c_str(), nullptr, nullptr, const_cast<char**>(arguments), environ), 0);
        return start;
    }
    // Gives the raw status: 0 means that the child ended by itself with exit code 0, so its test
    // passed.
    static int WaitForEnd(pid_t start) {
        int status = 0;
        waitpid(start, &status, 0);
        return status;
    }

    /// The bundles that the record speaks for, by their files' names. Each must be as recorded.
    std::set<fs::path> CheckRecord() const {
        std::set<fs::path> recorded;
        const Value record = QZ::JSON::Parse(ReadFile(folder / "LocalAssetBundleInfo.json").value_or("[]"));
        for (const Value& info : QZ::Dot::Array("", record)) {
            const fs::path file = ToLower(QZ::Dot::String("BundleName", info, "")) + ".assetbundle";
            const std::string bytes = ReadFile(folder / "AssetBundle" / file).value_or("");
            EXPECT_EQ(QZ::Encoding::ToHexString(QZ::Digest::MD5().Hash(bytes)), QZ::Dot::String("MD5", info, ""))
                << file;
            recorded.insert(file);
        }
        return recorded;
    }

    // Members are initialized before the constructor's body runs, so it can already use this path.
    const fs::path versions = GetFolders().cache / "versions";
    const fs::path folder = GetFolders().persistent / "game";
};

TEST_F(KilledStarts, LeaveAGameThatStartsClean) {
    Offer(0);
    const auto begin = steady_clock::now();
    ASSERT_EQ(WaitForEnd(BeginStart()), 0);
    std::chrono::duration<double> whole = steady_clock::now() - begin;
    EXPECT_THAT(CheckRecord(), SizeIs(24));

    int interrupted = 0;
    for (int round = 1; round <= 20; ++round) {
        // Sometimes the server goes back to what the device has had before.
        Offer(round / 2 % 2);
        const pid_t start = BeginStart();
        std::this_thread::sleep_for(whole * GetRandom().Range(0.f, 1.f));
        // A child that has already ended keeps its process id until it is waited for, so the
        // signal can't hit another process.
        kill(start, SIGKILL);
        if (WIFSIGNALED(WaitForEnd(start))) ++interrupted;
        else whole *= 0.7;
        const size_t recorded = CheckRecord().size();
        ASSERT_FALSE(HasFailure()) << "round " << round << " left " << recorded << " bundles";
    }
    // Without enough real interruptions, the rounds would prove nothing.
    EXPECT_GT(interrupted, 5);

    ASSERT_EQ(WaitForEnd(BeginStart()), 0);
    const std::set<fs::path> recorded = CheckRecord();
    EXPECT_THAT(recorded, SizeIs(24));
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder / "AssetBundle")) files.insert(entry.path().filename());
    EXPECT_EQ(files, recorded) << "no half files are left";
    // Forgets the downloads so far, so that only those of the next start are counted.
    TakeDownloads();
    ASSERT_EQ(WaitForEnd(BeginStart()), 0);
    EXPECT_THAT(TakeDownloads(), IsEmpty());
}

}  // namespace
}  // namespace VQ
