/*
 * Checks how textures are shared, waited for, refused and given up, with small files written as
 * bundle assets. Viewers record each callback as the name with "+" or "-", so a test can compare
 * both the results and their number. Loads end in WaitForLoads(); what is checked before it must
 * have happened within the call.
 */
#include "content/bundles/TextureManager.h"

#include "content/testing/BundlesTest.h"
#include "core/runtime/Coroutines.h"
#include "engine/stage/looks/Texture.h"
#include "practice/GameServer.h"

namespace VQ {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TextureManagerTest : public BundlesTest {
protected:
    TextureManagerTest() {
        WriteAsset("Art/Star.png", Texture(4, 2).EncodePng());
        // Moon exists but can't be decoded. Sun, used below, isn't written at all, which gives two
        // ways to fail.
        WriteAsset("Art/Moon.png", "no picture");
        Update();
    }

    /// Keeps what it is told.
    struct Viewer : Tracked {
        void Show(std::string name, Texture* picture, bool success) {
            texture = picture;
            told.push_back(name + (success ? "+" : "-"));
        }
        AssetManager::AssetCallback<Texture> Callback() { return {this, &Viewer::Show}; }
        Ref<Texture> texture;
        std::vector<std::string> told;
    };
    Viewer first;
    Viewer second;

    static void WaitForLoads() { RunFramesUntil(AssetManager::IsIdle); }
};

TEST_F(TextureManagerTest, SharesOnePictureBetweenAll) {
    TextureManager::GetTexture2DAsync("Star", first.Callback());
    // Asked for while the first load is still running, so it joins that one.
    TextureManager::GetTexture2DAsync("Star", second.Callback());
    WaitForLoads();
    ASSERT_TRUE(first.texture);
    EXPECT_EQ(first.texture->GetWidth(), 4);
    EXPECT_EQ(first.texture, second.texture);
    TextureManager::GetTexture2DAsync("Star", first.Callback());
    EXPECT_THAT(first.told, ElementsAre("Star+", "Star+")) << "at once";

    TextureManager::ReleaseTexture("Star");
    RunFrames(5, 0.5f);
    // The viewer still holds its reference, but a release takes the texture from all users.
    EXPECT_FALSE(first.texture);
}

TEST_F(TextureManagerTest, LetsTasksWait) {
    std::vector<int> widths;
    const auto look = [&](const char* name) {
        // The name is copied because the parameter is gone once look() returns, while the task may
        // still wait.
        return QZ::Coroutines::Run([&, name]() -> Task {
            TextureLoader loader(name, &first);
            co_await loader;
            widths.push_back(loader.Success() ? loader.Texture()->GetWidth() : 0);
        });
    };
    look("Sun");
    Await(look("Star"));
    look("Star");
    // Sun fails with 0, the first Star is loaded, and the second comes from the cache without a
    // wait.
    EXPECT_THAT(widths, ElementsAre(0, 4, 4));
    EXPECT_EQ(TakeErrors().size(), 1);
}

TEST_F(TextureManagerTest, SaysWhenThereIsNone) {
    TextureManager::GetTexture2DAsync("Sun", first.Callback());
    EXPECT_THAT(first.told, ElementsAre("Sun-"));
    TextureManager::GetTexture2DAsync("Moon", first.Callback());
    WaitForLoads();
    EXPECT_THAT(first.told, ElementsAre("Sun-", "Moon-"));
    EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(TextureManagerTest, CallsNobodyWhoGaveTheTextureUp) {
    TextureManager::GetTexture2DAsync("Star", first.Callback());
    TextureManager::ReleaseTexture("Star");
    // Joins the load that the released request started; the release must not silence this one.
    TextureManager::GetTexture2DAsync("Star", second.Callback());
    TextureManager::GetTexture2DAsync("Star", first.Callback());
    // This is a new callback, equal to the queued one because it has the same object and method.
    TextureManager::RemoveReference("Star", first.Callback());
    TextureManager::GetTexture2DAsync("Star", [](auto...) { ADD_FAILURE(); }, &first);
    TextureManager::RemoveReference("Star", &first);
    WaitForLoads();
    EXPECT_THAT(first.told, IsEmpty());
    EXPECT_THAT(second.told, ElementsAre("Star+"));
}

using DefaultTextureTest = SceneTest;

TEST_F(DefaultTextureTest, ComesWithTheProgram) {
    practice::DeliverProgram();
    EXPECT_TRUE(TextureManager::DefaultTexture2D());
}

}  // namespace
}  // namespace VQ
