/*
 * Runs the fetches of texts and pictures against a small local server and checks what their
 * callbacks get. Each fetch is started, then frames run until its callback has answered. Failed
 * fetches show up in two ways: as an empty answer and as a logged error, which the tests take and
 * count.
 */
#include "content/bundles/Fetches.h"

#include "content/LevelDescriptionPoolManager.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace VQ {
namespace {

class FetchesTest : public SceneTest {
protected:
    HttpServer server{[](const HttpServer::Request& request) {
        if (request.path == "/cave.json") return HttpServer::Reply{.body = "{}"};
        if (request.path == "/star.png") return HttpServer::Reply{.body = Texture(4, 2).EncodePng()};
        return HttpServer::Reply{.status = 404, .body = "<html>"};
    }};

    // The callback writes to a local variable by reference, so this must not return before the
    // answer is there.
    std::string FetchDescription(const std::string& level, const std::string& path) {
        std::optional<std::string> answer;
        AssetManager::FetchSceneDescriptionFile(level, server.GetAddress() + path,
                                                [&](const std::string& name, const std::optional<std::string>& text) {
                                                    answer = name + ": " + text.value_or("none");
                                                });
        RunFramesUntil([&] { return answer.has_value(); });
        return *answer;
    }
};

TEST_F(FetchesTest, FetchesADescriptionUntilItIsRegistered) {
    EXPECT_EQ(FetchDescription("Cave", "/missing"), "Cave: none");
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_EQ(FetchDescription("Cave", "/cave.json"), "Cave: {}");
    game::LevelDescriptionPoolManager::Instance().RegisterLevelDescription("Cave", "{}");
    EXPECT_EQ(FetchDescription("Cave", "/cave.json"), "Cave: {}");
    // Three of the four steps fetch, but only "/missing" and the first "/cave.json" reach the
    // server; after the registration the text comes from the pool.
    EXPECT_EQ(server.TakeRequests().size(), 2);
}

TEST_F(FetchesTest, AnswersWithAPictureOrNone) {
    for (const auto& [path, width] :
         {std::pair("/star.png", 4), std::pair("/cave.json", 0), std::pair("/missing", 0)}) {
        Answer<Texture*> answer;
        AssetManager::RequestTexture2D(server.GetAddress() + path, answer.Callback());
        RunFramesUntil([&] { return !answer.KeepWaiting(); });
        // Width 0 stands for a null picture. "/cave.json" arrives with status 200 but is no image,
        // so it fails just as the 404 does, which makes two errors.
        EXPECT_EQ(answer.Result() ? answer.Result()->GetWidth() : 0, width) << path;
    }
    EXPECT_EQ(TakeErrors().size(), 2);
}

}  // namespace
}  // namespace VQ
