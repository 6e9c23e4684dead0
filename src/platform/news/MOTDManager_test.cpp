/*
 * Checks where the message of the day comes from: the login data when they hold it, and a request
 * to /motd/status otherwise. Each test logs in against the test game server and reads the
 * manager's status back.
 */
#include "platform/news/MOTDManager.h"

#include "core/json/JSON.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::Contains;
using testing::IsEmpty;
using testing::Not;

class MOTDTest : public PlatformTest {
protected:
    MOTDManager& manager = MOTDManager::Instance();
    // The null entry has to be skipped, which leaves one template. Its parameters cover a usable
    // text, a number and an empty text.
    const Value news = JSON::Parse(R"({"count": 1, "url": "http://news", "templates": [null, {
        "name": "sale", "cdn": "http://cdn", "params": {"image": "sale.png", "size": 5, "none": ""}}]})");
};

TEST_F(MOTDTest, ComesWithTheLogin) {
    LogIn({{"motd", news}});
    EXPECT_THAT(TakePaths(), Not(Contains("/motd/status")));
    EXPECT_EQ(manager.Url(), "http://news");
    ASSERT_EQ(manager.Templates().size(), 1);
    MOTDTemplate sale = manager.Templates()[0];
    EXPECT_EQ(sale.GetParamAsImage("image"), "http://cdn/sale.png");
    EXPECT_EQ(sale.GetParamAsImage("size"), "") << "no text";
    EXPECT_EQ(sale.GetParamAsImage("none"), "");
    // This is a copy, so the change doesn't reach the manager's own template.
    sale.CDN = "";
    EXPECT_EQ(sale.GetParamAsImage("image"), "");
    hub.Disconnect(false);
    EXPECT_FALSE(manager.IsActive());
    EXPECT_THAT(manager.Templates(), IsEmpty());
}

TEST_F(MOTDTest, IsAskedForUnlessTheLoginBringsIt) {
    game.Answer("/motd/status", *news.As<Table>());
    LogIn({});
    EXPECT_TRUE(manager.IsActive());
    const auto requests = TakeRequests();
    const auto asked = std::ranges::find(requests, "/motd/status", &practice::ApiRequest::path);
    ASSERT_NE(asked, requests.end());
    EXPECT_EQ(asked->query["templates"].ToText(), "False");

    // The status still holds the first login's page here, so the failure also has to clear that.
    game.Fail("/motd/status", "ID_NO_NEWS");
    LogIn({});
    EXPECT_FALSE(manager.IsActive()) << "the game goes on without news";
}

}  // namespace
}  // namespace QZ::Lumox
