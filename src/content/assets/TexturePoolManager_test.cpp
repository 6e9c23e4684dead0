/*
 * Runs the texture pool against a local HTTP server whose pictures are as wide as their names say,
 * so a width tells which picture arrived. Each test asks for pictures, lets frames pass until the
 * callback has answered, and then compares the pool's listing or the server's requests with what
 * is expected. The cases cover sharing, retries, packaged files and what stays after release.
 */
#include "content/assets/TexturePoolManager.h"

#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

#include <atomic>

namespace game {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::SizeIs;

class TexturePoolTest : public SceneTest {
protected:
    /// Says 503 so many times, and then gives a picture as wide as its name says: "/12.png".
    std::atomic<int> refusals = 0;
    HttpServer server{[this](const HttpServer::Request& request) {
        if (refusals > 0) return --refusals, HttpServer::Reply{.status = 503};
        // For "/12.png" the dot is at 3, so two characters from position 1 give 12; a name without
        // a number gives width 1.
        const int width = ParseInt32(request.path.substr(1, request.path.find('.') - 1)).value_or(1);
        return HttpServer::Reply{.body = Texture(width, 1).EncodePng()};
    }};
    TexturePoolManager& pool = TexturePoolManager::Instance();

    std::string Address(int width) const { return server.GetAddress() + "/" + std::to_string(width) + ".png"; }

    /// Its width, or 0 when there is none.
    int Load(const std::string& name) {
        // Empty until the callback has run, so an answer of 0 also ends the wait.
        std::optional<int> width;
        pool.LoadTexture(name, [&](bool success, Texture* texture) { width = success ? texture->GetWidth() : 0; });
        RunFramesUntil([&] { return width.has_value(); });
        return *width;
    }
    size_t Count() const { return std::ranges::count(pool.ToString(), '\n'); }
};

TEST_F(TexturePoolTest, FetchesEachPictureOnceForAll) {
    std::vector<Ref<Texture>> got;
    for (int i = 0; i < 3; ++i)
        pool.LoadTexture(Address(7), [&](bool, Texture* texture) { got.emplace_back(texture); });
    RunFramesUntil([&] { return got.size() == 3; });
    EXPECT_TRUE(got[0]);
    EXPECT_THAT(got, Each(got[0]));
    EXPECT_EQ(pool.ToString(), Address(7) + " x3 (7)\n");
    EXPECT_THAT(server.TakeRequests(), SizeIs(1));
}

TEST_F(TexturePoolTest, TriesAgainAndThenLooksAmongThePackagedOnes) {
    GetFolders().packaged = GetFolders().cache / "packaged";
    WriteFile(GetFolders().packaged / "Icons/Star.png", Texture(5, 1).EncodePng());
    AddAssetFolder(GetFolders().packaged);
    // Two refusals and then the picture make the three requests expected below.
    refusals = 2;
    EXPECT_EQ(Load(Address(3)), 3);
    EXPECT_THAT(server.TakeRequests(), SizeIs(3));
    EXPECT_EQ(Load("Icons/Star.png"), 5);
    EXPECT_EQ(Load("Icons/Sun.png"), 0);
    EXPECT_EQ(Load(""), 0);
}

TEST_F(TexturePoolTest, KeepsTheSmallAndTheNewOnesWithoutUsers) {
    for (int width = 1; width <= 50; ++width) {
        EXPECT_EQ(Load(Address(width)), width);
        pool.ReleaseTexture(Address(width));
    }
    // Of 50 released pictures one is gone: number 49, while number 50, loaded last, stays although
    // it is larger.
    EXPECT_EQ(Count(), 49);
    EXPECT_THAT(pool.ToString(), testing::Not(HasSubstr("/49.png"))) << "the largest one was too much";
    pool.ClearPool(true);
    EXPECT_EQ(Count(), 0);
}

}  // namespace
}  // namespace game
