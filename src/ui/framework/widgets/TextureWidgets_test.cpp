/*
 * Tests the widgets that load pictures, explain resources and set the height of the UI root. The
 * pictures are tiny files written by the fixture, and what a picture reports is gathered as text,
 * which Wait hands out and clears. The tests run frames between a change and its check, since
 * loading, clicks and the height take effect as frames pass.
 */
#include "content/assets/TexturePoolManager.h"
#include "engine/assets/Resources.h"
#include "engine/base/system/Files.h"
#include "engine/device/Folders.h"
#include "engine/stage/looks/Texture.h"
#include "engine/testing/UITest.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/widgets/Sprite.h"
#include "playerdata/widgets/TooltipHooks.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/widgets/UIResourceComponent.h"
#include "ui/framework/widgets/UIRootAdjustment.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

// Gives each test two small pictures and a way to hear how a load ended.
class TextureWidgetsTest : public UITest {
protected:
    TextureWidgetsTest() {
        GetFolders().packaged = GetFolders().cache / "packaged";
        // The width doubles as the file name, so a test can tell by the width alone which picture
        // was loaded.
        for (int width : {3, 5})
            WriteFile(GetFolders().packaged / (std::to_string(width) + ".png"), Texture(width, 1).EncodePng());
        AddAssetFolder(GetFolders().packaged);
    }

    /// What was loaded, or failed, since the last call.
    std::string Wait() {
        RunFramesUntil([&] { return !heard.empty(); });
        // The exchange empties the record, so that the next call waits for news of its own.
        return std::exchange(heard, "");
    }
    UITextureAsync& AddPicture() {
        SceneObject& object = SceneObject::Create("picture", &root);
        // The Sprite sits on the same object, because that is where UITextureAsync looks for its
        // placeholder.
        object.Add<Sprite>();
        auto& picture = object.Add<UITextureAsync>();
        picture.onTextureLoaded.Add([&] { heard += "loaded " + std::to_string(picture.GetTexture()->GetWidth()); });
        picture.onTextureFailedToLoad.Add([&] { heard += "failed"; });
        return picture;
    }

    std::string heard;
};

// Follows one picture through a success, a failure and two loads in a row, with the placeholder as
// its counterpart at each step.
TEST_F(TextureWidgetsTest, APlaceholderStandsInUntilThePictureIsThere) {
    UITextureAsync& picture = AddPicture();
    const Ref placeholder = picture.GetSceneObject().Get<Sprite>();
    EXPECT_TRUE(placeholder->IsEnabled());
    picture.LoadMainTexture("3.png");
    EXPECT_EQ(Wait(), "loaded 3");
    EXPECT_FALSE(placeholder->IsEnabled());

    picture.LoadMainTexture("none.png");
    EXPECT_EQ(Wait(), "failed");
    EXPECT_FALSE(picture.IsEnabled());
    EXPECT_TRUE(placeholder->IsEnabled());

    // The last one wins, also when the one before it takes longer.
    picture.LoadMainTexture("5.png");
    // This comes before any frame has run for 5.png. OnLoaded compares paths and drops the answer
    // for the former one.
    picture.LoadMainTexture("3.png");
    EXPECT_EQ(Wait(), "loaded 3");
    EXPECT_TRUE(picture.IsEnabled());
    // A late answer for 5.png gets ten frames to arrive, and must not replace the picture.
    RunFrames(10);
    EXPECT_EQ(picture.GetTexture()->GetWidth(), 3);
    const auto& pool = TexturePoolManager::Instance();
    // The overtaken picture must not stay claimed in the pool, or it would never be given back.
    EXPECT_THAT(pool.ToString(), AllOf(HasSubstr("3.png x1"), Not(HasSubstr("5.png x1"))));
    // OnDestroyed clears the texture, which gives the last claim back as well.
    DestroyNow(&picture.GetSceneObject());
    EXPECT_THAT(pool.ToString(), Not(HasSubstr("x1")));
}

TEST_F(TextureWidgetsTest, SmallDevicesHavePicturesOfTheirOwn) {
    EXPECT_EQ(UITextureAsync::FixPathForResolution("A/UI/B"), "A/UI/B");
    // This screen is small enough to go without HD assets, so the folder in the middle of the path
    // changes.
    GetScreenSize() = {.width = 480, .height = 800, .dotsPerInch = 160};
    EXPECT_EQ(UITextureAsync::FixPathForResolution("A/UI/B"), "A/UI_SD/B");
}

// Only one of the two ids is in the component's list, so two clicks must lead to one tooltip.
TEST_F(TextureWidgetsTest, ATapTellsWhereAResourceComesFrom) {
    auto& widget = AddWidget("gold");
    SceneObject::Create("camera").Add<EventCamera>();
    std::vector<std::string> shown;
    GetTooltipHooks().showSources = [&](const std::string& id, const Vec3&) { shown.push_back(id); };
    for (const char* id : {"gold", "arena-gold"}) {
        // OnCreated reads the click target, so the object stays inactive until the fields are
        // filled in.
        widget.GetSceneObject().SetActive(false);
        auto& resource = widget.GetSceneObject().Add<UIResourceComponent>();
        resource.m_ClickTarget = &widget;
        resource.m_ResID = id;
        widget.GetSceneObject().SetActive(true);
        user.Click("gold");
        // Both rounds use the same widget, so the first component has to be gone before the second
        // one listens there.
        Destroy(&resource);
        RunFrames(1);
    }
    EXPECT_THAT(shown, testing::ElementsAre("arena-gold"));
    // The tap that showed the sources also started a block against a second tap.
    EXPECT_TRUE(InputBlockerManager::Instance().isBlocking());
}

TEST_F(TextureWidgetsTest, UprightScreensGetMoreHeight) {
    root.Add<UIRootAdjustment>();
    // Upright, 1920 / 1080 * 720 gives 1280. On its side the factor is 1, and the height stays
    // 720.
    const std::pair<ScreenSize, int> cases[] = {{{1080, 1920}, 1280}, {{1920, 1080}, 720}};
    for (const auto& [size, height] : cases) {
        GetScreenSize() = size;
        RunFrames(1);
        EXPECT_EQ(root.Get<UIRoot>()->manualHeight, height);
    }
}

}  // namespace
}  // namespace game
