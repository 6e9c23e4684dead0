/*
 * Gives lists of bundles to the manager and checks what it then says about names, assets, sizes
 * and parents. The first three tests parse JSON text directly. The last two go through HTTP
 * against a local server, whose replies the test chooses, and run frames until the answer has
 * come. Logged errors are part of what is checked: the lists given to TakeErrors() are exact, so
 * an extra message fails the test.
 */
#include "content/bundles/RemoteBundleManager.h"

#include "content/bundles/BundleDownloader.h"
#include "content/bundles/BundleDownloads.h"
#include "engine/device/Folders.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class RemoteBundleManagerTest : public SceneTest {
protected:
    // The holder may be null, which becomes "" here, so that a missing asset fails a comparison
    // and not the whole program.
    std::string NameOfHolder(std::string_view asset) {
        const BundleInfo* info = list.GetBundleInfoContainsAsset(asset);
        return info ? info->BundleName : "";
    }
    RemoteBundleManager list;
};

TEST_F(RemoteBundleManagerTest, FindsBundlesByNameAssetAndPriority) {
    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([
        {"BundleName": "A", "Includes": ["hero", "sword"], "Size": 5, "Parent": "B", "Priority": 0},
        {"BundleName": "B", "Includes": ["sword"], "Size": 7, "Parent": null, "Priority": 2, "New": true},
        {"BundleName": "A", "Includes": ["shield"], "Size": 9, "Priority": -1}])"));
    // The second A is ignored by lookups: its shield has no holder, and the total is 5 + 7 = 12
    // without its 9. GetBundleNames() still lists it.
    EXPECT_EQ(list.GetBundleInfo("A")->Size, 5) << "the first of the name counts";
    EXPECT_EQ(NameOfHolder("sword"), "A");
    EXPECT_EQ(NameOfHolder("shield"), "");
    EXPECT_EQ(list.GetTotalDownloadSize(), 12);
    EXPECT_THAT(list.GetBundleNames(), ElementsAre("A", "B", "A"));
    // The number is an upper limit for the priority: 0 and -1 pass, B with 2 doesn't.
    EXPECT_THAT(list.GetBundleNames(0), ElementsAre("A", "A"));
    EXPECT_THAT(list.GetAncestors("A"), ElementsAre("B"));

    // Another list replaces the first instead of adding to it, so hero is gone and sword has a new
    // holder.
    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([{"BundleName": "C", "Includes": ["sword"]}])"));
    EXPECT_EQ(NameOfHolder("sword"), "C");
    EXPECT_EQ(NameOfHolder("hero"), "");
}

TEST_F(RemoteBundleManagerTest, LeavesOutNamesThatLeadElsewhereAndParentsInCircles) {
    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([
        {"BundleName": "../settings"}, {"BundleName": "/etc/passwd"}, {"BundleName": ""},
        {"BundleName": "A", "Parent": "B"}, {"BundleName": "B", "Parent": "A"},
        {"BundleName": "C", "Parent": "../settings"}])"));
    // One error for each name left out. C's parent of the same kind adds none; C itself stays,
    // without ancestors.
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("../settings"), HasSubstr("/etc/passwd"), HasSubstr("\"\"")));
    EXPECT_THAT(list.GetBundleNames(), ElementsAre("A", "B", "C"));
    // A leads to B and B back to A. The walk must end there and not name A as its own ancestor.
    EXPECT_THAT(list.GetAncestors("A"), ElementsAre("B"));
    EXPECT_THAT(list.GetAncestors("C"), IsEmpty());
}

TEST_F(RemoteBundleManagerTest, ImpossibleSizesDontSpoilTheTotal) {
    // Two times 9e18 is 1.8e19, more than the 9.22e18 that a signed 64-bit number can hold; a
    // wrapped sum would be negative. A size below zero counts as 0.
    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([
        {"BundleName": "A", "Size": 9e18}, {"BundleName": "B", "Size": 9e18}, {"BundleName": "C", "Size": -5}])"));
    EXPECT_GT(list.GetTotalDownloadSize(), 0);
    EXPECT_EQ(list.GetBundleDownloadSize("C"), 0);
}

TEST_F(RemoteBundleManagerTest, TakesNothingElseForAList) {
    std::string body = "[]";
    int status = 200;
    // Atomic because the server's handler waits for it on another thread while the test goes on.
    std::atomic<bool> isBusy = false;
    HttpServer server([&](const HttpServer::Request&) {
        while (isBusy) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return HttpServer::Reply{.status = status, .body = body};
    });
    const auto fetch = [&] {
        Answer<bool> answer;
        list.GetRemoteBundlesInfoFile(server.GetAddress(), answer.Callback());
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        // A failed fetch also ends the readiness that an earlier success had brought.
        EXPECT_EQ(list.IsReady(), answer.Result());
        return answer.Result();
    };
    EXPECT_TRUE(fetch());
    // Even 201, a success in HTTP, is refused: the list must come with 200.
    for (const int refusal : {201, 404, 500}) {
        status = refusal;
        EXPECT_FALSE(fetch()) << refusal;
    }
    status = 200;
    // Valid JSON isn't enough either: "{}" is no array, and the last text has a size that is no
    // number.
    for (const char* text : {"", "<html>", "{}", R"([{"BundleName": "A", "Size": "large"}])"}) {
        body = text;
        EXPECT_FALSE(fetch()) << text;
    }

    // A second request during the first fails at once.
    isBusy = true;
    Answer<bool> first;
    Answer<bool> second;
    list.GetRemoteBundlesInfoFile(server.GetAddress(), first.Callback());
    list.GetRemoteBundlesInfoFile(server.GetAddress(), second.Callback());
    // No frame has run since the call, so the second answer must have come within it.
    EXPECT_FALSE(second.KeepWaiting() || second.Result());
    // The handler must be let go before the wait, or the first request would never end.
    isBusy = false;
    RunFramesUntil([&] { return !first.KeepWaiting(); });
    EXPECT_THAT(TakeErrors(), ElementsAre("GetRemoteBundlesInfoFile is downloading"));
}

TEST_F(RemoteBundleManagerTest, AcceptsGzipAndTwoRedirects) {
    using namespace std::literals;
    // The suffix s keeps the full length. Made from a plain character pointer, the string would
    // end at the first zero byte.
    const std::string packedEmptyList = "\x1f\x8b\x08\0\0\0\0\0\0\x03\x8b\x8e\x05\0\x29\xbb\x4c\x0d\x02\0\0\0"s;
    HttpServer server([&](const HttpServer::Request& request) -> HttpServer::Reply {
        if (request.path == "/") return {.body = packedEmptyList, .headers = {"Content-Encoding: gzip"}};
        // Each redirect cuts one character off the path: "/xx" leads to "/x" and then to "/",
        // which has the list. The number of x is thus the number of redirects.
        return {.status = 302, .headers = {"Location: " + request.path.substr(0, request.path.size() - 1)}};
    });
    const auto fetch = [&](const std::string& address) {
        Answer<bool> hasList;
        AssetManager::GetRemoteBundlesInfoFile(address, hasList.Callback());
        RunFramesUntil([&] { return !hasList.KeepWaiting(); });
        return hasList.Result();
    };
    EXPECT_TRUE(fetch(server.GetAddress() + "/xx"));
    EXPECT_EQ(server.TakeRequests().at(0).headers["accept-encoding"], "gzip");
    EXPECT_FALSE(fetch(server.GetAddress() + "/xxx"));

    // Forgets the requests of the fetches above, so that the count below is the bundle's alone.
    server.TakeRequests();
    const BundleDownloader bundle(server.GetAddress() + "/xxx", GetFolders().cache / "bundle");
    RunFramesUntil([&] { return !bundle.KeepWaiting(); });
    // "/xxx", "/xx" and "/x" were asked for. The third redirect isn't followed, so "/" never was.
    EXPECT_EQ(server.TakeRequests().size(), 3);

    EXPECT_FALSE(fetch("127.0.0.1:" + std::to_string(server.GetPort()) + "/"));
    EXPECT_TRUE(server.TakeRequests().empty()) << "an address without a scheme is no host name";
}

}  // namespace
}  // namespace VQ
