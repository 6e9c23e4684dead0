/*
 * Delivers activity tables and checks which banners are shown and which pictures are requested.
 * The picture test runs against a local HTTP server and lets frames pass until a download shows
 * its effect, since pictures arrive later than the table. The map of pictures is static, so the
 * order of the deliveries in that test matters.
 */
#include "gamedata/templates/constants/GameConfigTemplateManager.h"

#include "content/texts/Localizer.h"
#include "engine/device/Download.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "gamedata/testing/DeliverTables.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Banners : public SceneTest {
protected:
    // Changes the current language and leaves it changed, so a test that depends on the language
    // has to set it itself.
    static std::vector<std::string> GetShownIn(QZ::Language language) {
        QZ::Localizer::Current() = language;
        std::vector<std::string> titles;
        for (const auto& banner : GameConfigTemplateManager::Instance().GetShowActivityList())
            titles.push_back(banner->title);
        return titles;
    }
};

TEST_F(Banners, AreShownInThePlayersLanguage) {
    DeliverTables("GameConfig", R"({"activity": [
        {"id": "1", "title": "Hello", "b_show": 1, "language": "English"},
        {"id": "2", "title": "Hidden", "b_show": 0, "language": "English"},
        {"id": "3", "title": "Sawasdee", "b_show": 1, "language": "Thai"},
        {"id": "4", "title": "Ni hao", "b_show": 1, "language": "ChineseSimplified"},
        {"id": "1", "title": "Hello again", "b_show": 1, "language": "English"}]})");
    EXPECT_THAT(TakeErrors(), ElementsAre("InitGameConfigTbl: 1 exists"));
    EXPECT_THAT(GetShownIn(QZ::Language::English), ElementsAre("Hello", "Hello again"));
    EXPECT_THAT(GetShownIn(QZ::Language::Thai), ElementsAre("Sawasdee"));
    // Malay has banners of its own, so it gives an empty list when the table has none. The two
    // languages below have no case and fall back to ChineseSimplified.
    EXPECT_THAT(GetShownIn(QZ::Language::Malay), IsEmpty());
    EXPECT_THAT(GetShownIn(QZ::Language::ThaiEnglish), ElementsAre("Ni hao"));
    EXPECT_THAT(GetShownIn(QZ::Language::ChineseTraditional), ElementsAre("Ni hao"));
    EXPECT_EQ(GameConfigTemplateManager::Instance().GetActivityTemplateById("1")->title, "Hello again");
}

TEST_F(Banners, FetchTheirPicturesOnce) {
    HttpServer server([](const HttpServer::Request& request) {
        if (request.path != "/a.png") return HttpServer::Reply{.status = 404};
        return HttpServer::Reply{.body = Texture(3, 2).EncodePng()};
    });
    QZ::Localizer::Current() = QZ::Language::English;
    const auto deliver = [&](const std::string& picture) {
        DeliverTables("GameConfig", R"({"activity": [{"b_show": 1, "language": "English", "bg_res": ")" +
                                        server.GetAddress() + picture + "\"}]}");
    };
    auto& pictures = GameConfigTemplateManager::ActivitySpirteList();
    std::vector<std::string> errors;
    deliver("/missing.png");
    // A failed download adds nothing to the map, so the logged error is the sign that it is over.
    // The errors are kept in a variable because the condition takes them from the log.
    RunFramesUntil([&] { return !(errors = TakeErrors()).empty(); });
    EXPECT_THAT(pictures, IsEmpty());

    // The map is still empty after the failure, so this delivery makes a new request.
    deliver("/a.png");
    RunFramesUntil([&] { return !pictures.empty(); });
    EXPECT_EQ(pictures[server.GetAddress() + "/a.png"]->GetWidth(), 3);
    deliver("/b.png");
    // A request that is never made can't be waited for. This last download marks the end instead:
    // once it is done, the server's list must go from /a.png straight to /last, without /b.png.
    Download last(server.GetAddress() + "/last");
    RunFramesUntil([&] { return last.IsDone(); });
    std::vector<std::string> paths;
    for (const auto& request : server.TakeRequests()) paths.push_back(request.path);
    EXPECT_THAT(paths, ElementsAre("/missing.png", "/a.png", "/last"));
}

}  // namespace
}  // namespace game
