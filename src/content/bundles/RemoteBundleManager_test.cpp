#include "content/bundles/RemoteBundleManager.h"

#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class RemoteBundleManagerTest : public SceneTest {
protected:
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
    EXPECT_EQ(list.GetBundleInfo("A")->Size, 5) << "the first of the name counts";
    EXPECT_EQ(NameOfHolder("sword"), "A");
    EXPECT_EQ(NameOfHolder("shield"), "");
    EXPECT_EQ(list.GetTotalDownloadSize(), 12);
    EXPECT_THAT(list.GetBundleNames(), ElementsAre("A", "B", "A"));
    EXPECT_THAT(list.GetBundleNames(0), ElementsAre("A", "A"));
    EXPECT_THAT(list.GetAncestors("A"), ElementsAre("B"));

    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([{"BundleName": "C", "Includes": ["sword"]}])"));
    EXPECT_EQ(NameOfHolder("sword"), "C");
    EXPECT_EQ(NameOfHolder("hero"), "");
}

TEST_F(RemoteBundleManagerTest, LeavesOutNamesThatLeadElsewhereAndParentsInCircles) {
    ASSERT_TRUE(list.ParseRemoteBundlesInfoFile(R"([
        {"BundleName": "../settings"}, {"BundleName": "/etc/passwd"}, {"BundleName": ""},
        {"BundleName": "A", "Parent": "B"}, {"BundleName": "B", "Parent": "A"},
        {"BundleName": "C", "Parent": "../settings"}])"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("../settings"), HasSubstr("/etc/passwd"), HasSubstr("\"\"")));
    EXPECT_THAT(list.GetBundleNames(), ElementsAre("A", "B", "C"));
    EXPECT_THAT(list.GetAncestors("A"), ElementsAre("B"));
    EXPECT_THAT(list.GetAncestors("C"), IsEmpty());
}

TEST_F(RemoteBundleManagerTest, TakesNothingElseForAList) {
    std::string body = "[]";
    int status = 200;
    std::atomic<bool> isBusy = false;
    HttpServer server([&](const HttpServer::Request&) {
        while (isBusy) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return HttpServer::Reply{.status = status, .body = body};
    });
    const auto fetch = [&] {
        Answer<bool> answer;
        list.GetRemoteBundlesInfoFile(server.GetAddress(), answer.Callback());
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        EXPECT_EQ(list.IsReady(), answer.Result());
        return answer.Result();
    };
    EXPECT_TRUE(fetch());
    for (const int refusal : {201, 404, 500}) {
        status = refusal;
        EXPECT_FALSE(fetch()) << refusal;
    }
    status = 200;
    for (const char* text : {"", "<html>", "{}", R"([{"BundleName": "A", "Size": "large"}])"}) {
        body = text;
        EXPECT_FALSE(fetch()) << text;
    }

    // Whoever comes second isn't left waiting.
    isBusy = true;
    Answer<bool> first;
    Answer<bool> second;
    list.GetRemoteBundlesInfoFile(server.GetAddress(), first.Callback());
    list.GetRemoteBundlesInfoFile(server.GetAddress(), second.Callback());
    EXPECT_FALSE(second.KeepWaiting() || second.Result());
    isBusy = false;
    RunFramesUntil([&] { return !first.KeepWaiting(); });
    EXPECT_THAT(TakeErrors(), ElementsAre("GetRemoteBundlesInfoFile is downloading"));
}

}  // namespace
}  // namespace VQ
