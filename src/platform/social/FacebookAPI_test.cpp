/*
 * Runs FacebookAPI against a local HTTP server, whose address the fixture stores in the build
 * setting "socialGraph". Answer() sends one request and runs frames until the callback has filled
 * in a text, and the tests then compare that text with the requests that the server has recorded.
 * The last test needs no reply: it checks FacebookUser and the login's fixed error.
 */
#include "platform/social/FacebookAPI.h"

#include "core/BuildConfig.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "platform/social/FacebookManager.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

class FacebookTest : public SceneTest {
protected:
    // The server is a member, so it's already built when this body asks for its address.
    FacebookTest() { GetBuildConfig().Set("socialGraph", server.GetAddress()); }

    /// Asks until there is an answer: the error or the reply.
    std::string Answer(bool isPost) {
        // Also tells the loop below when to stop, so a reply must not turn into an empty text. The
        // "! " in front of errors keeps them apart from replies.
        std::string answer;
        const auto note = [&](const std::string& error, const Value& reply) {
            answer = error.empty() ? reply.ToText() : "! " + error;
        };
        // The caller's "old" token is there to show that the one from the constructor wins.
        const Table parameters{{"access_token", "old"}, {"message", "hi"}, {"tags", List{1, 2}}};
        if (isPost) api.Post("/me/feed", parameters, note);
        else api.Get("/me", parameters, note);
        RunFramesUntil([&] { return !answer.empty(); }, 0.1f);
        return answer;
    }

    // Both counters are declared before the server, so they outlive the handler that reads them.
    std::atomic<int> status = 200;
    std::atomic<int> failures = 0;
    HttpServer server{[this](const HttpServer::Request&) {
        // Each request lowers the counter, even below zero, so a test sets it anew before it
        // counts on failures.
        return HttpServer::Reply{.status = failures-- > 0 ? 500 : status.load(), .body = "7"};
    }};
    const FacebookAPI api{"token"};
};

TEST_F(FacebookTest, AsksAgainUnlessItIsRefused) {
    EXPECT_EQ(Answer(false), "7");
    EXPECT_THAT(server.TakeRequests().at(0).path, HasSubstr("access_token=token"));
    // Four requests get status 500 and the fifth succeeds. With five failures, as below, the last
    // repeat fails too and the error comes through.
    failures = 4;
    EXPECT_EQ(Answer(false), "7");
    EXPECT_THAT(server.TakeRequests(), SizeIs(5));
    failures = 5;
    EXPECT_THAT(Answer(false), HasSubstr("! "));
    EXPECT_THAT(server.TakeRequests(), SizeIs(5));
    status = 404, failures = 0;
    EXPECT_THAT(Answer(false), HasSubstr("! "));
    EXPECT_THAT(server.TakeRequests(), SizeIs(1));
}

TEST_F(FacebookTest, PostsAForm) {
    EXPECT_EQ(Answer(true), "7");
    const auto request = server.TakeRequests().at(0);
    EXPECT_EQ(request.path, "/me/feed?access_token=token");
    EXPECT_THAT(request.body, HasSubstr("name=\"message\"\r\n\r\nhi\r\n"));
    EXPECT_THAT(request.body, HasSubstr("name=\"tags\"\r\n\r\n[1,2]\r\n"));
    EXPECT_THAT(request.body, Not(HasSubstr("access_token")));
}

TEST_F(FacebookTest, KnowsUsersAndTheirPictures) {
    FacebookUser user("123");
    user.FirstName = "Mira";
    user.Locale = "en";
    // These data have neither a first name nor a locale: the first is kept, the second is emptied.
    user.Update(Table{{"uid", 5}, {"email", "m@example.com"}});
    EXPECT_EQ(user.UserId, Id(5));
    EXPECT_EQ(user.FirstName, "Mira");
    EXPECT_EQ(user.Locale, "");
    EXPECT_EQ(user.GetImageUrl(FacebookImageType::large),
              server.GetAddress() + "/123/picture?return_ssl_resources=1&type=large");

    std::string error;
    FacebookManager().Login({}, [&](const std::string& text) { error = text; });
    EXPECT_EQ(error, "ID_LUMOX_ERROR_FACEBOOK_INIT");
}

}  // namespace
}  // namespace QZ::Lumox
