/*
 * Runs widgets against an atlas and judges them by the colour they draw and the uses the atlas
 * counts. Show just names the image; the request goes out in a frame step unless a test calls
 * TryLoadDynamicSprite itself, so the tests run frames until the sprite appears or the spinner
 * goes off. The last two tests use an empty name, which sends no request, and check geometry and
 * colour alone.
 */
#include "render/atlas/DynamicUISprite.h"

#include "content/bundles/TextureManager.h"
#include "render/atlas/DynamicAtlas.h"
#include "render/testing/IconTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class DynamicUISpriteTest : public IconTest {
protected:
    static DynamicUISprite& Show(const std::string& name) {
        auto& icon = SceneObject::Create(name).Add<DynamicUISprite>();
        icon.SetSpriteName(name);
        return icon;
    }

    static void WaitForImage(DynamicUISprite& icon) {
        RunFramesUntil([&] { return icon.GetAtlasSprite() != nullptr; });
    }

    /// The colour in the middle of what the widget draws.
    static Colour DrawnColour(DynamicUISprite& icon) {
        // Corners 0 and 2 lie opposite each other, so their mean is the middle of the quad. No
        // geometry gives clear, which the tests take as drawing nothing.
        const auto& uvs = icon.GetGeometry().uvs;
        if (uvs.empty()) return Colour::clear;
        const Vec2 middle = (uvs[0] + uvs[2]) / 2.f;
        return icon.GetTexture()->Sample(middle.x, middle.y);
    }

    // Dereferences the record, so the image must still be in the atlas, in use or not.
    static int Usage(std::string_view name) {
        return DynamicAtlasManager::FindAvailable(eDynamicAtlasType::Icons)->GetSpirteData(name)->UsageReference;
    }

    // Has to run before a widget makes its request, since the widget takes the atlas that
    // FindAvailable returns at that moment.
    static void UseOneCell() {
        SceneObject& object = SceneObject::Create("atlases");
        auto& atlas = object.Add<DynamicAtlas>();
        atlas.m_SDAtlasSize = 64;
        object.Add<DynamicAtlasManager>().m_DynamicAtlases = {&atlas};
    }
};

TEST_F(DynamicUISpriteTest, KeepsDrawingItsImageWhenTheAtlasMovesIt) {
    WriteIcon("small", 16, 16, Colour::red);
    WriteIcon("large", 64, 64, Colour::green);
    auto& small = Show("small");
    WaitForImage(small);
    EXPECT_EQ(DrawnColour(small), Colour::red);

    auto& large = Show("large");
    WaitForImage(large);
    // A y of 2 is the first row, just inside the two-pixel margin, and goes to the large icon
    // after repacking.
    EXPECT_NE(small.GetAtlasSprite()->y, 2) << "the larger one is packed first";
    EXPECT_EQ(DrawnColour(small), Colour::red);
    EXPECT_EQ(DrawnColour(large), Colour::green);
}

TEST_F(DynamicUISpriteTest, HoldsOneUseWhileItIsShown) {
    WriteIcon("sword", 16, 16);
    WriteIcon("shield", 16, 16);
    auto& first = Show("sword");
    auto& second = Show("sword");
    auto& impatient = Show("sword");
    // Three widgets ask before the image has arrived, and one gives up while it is still loading:
    // 3 - 1 leaves 2 uses.
    for (auto* icon : {&first, &second, &impatient}) icon->TryLoadDynamicSprite();
    impatient.SetSpriteName("");
    WaitForImage(second);
    EXPECT_EQ(Usage("sword"), 2);

    second.SetSpriteName("shield");
    // The new image isn't there yet, so nothing is drawn, but the old use is gone already: 2 drops
    // to 1 here and to 0 when the first widget is hidden.
    EXPECT_EQ(DrawnColour(second), Colour::clear);
    first.GetSceneObject().SetActive(false);
    EXPECT_EQ(Usage("sword"), 0);

    first.GetSceneObject().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(DrawnColour(first), Colour::white) << "an unused image stays in the atlas";
    DestroyNow(&first.GetSceneObject());
    EXPECT_EQ(Usage("sword"), 0);
}

TEST_F(DynamicUISpriteTest, ShowsItsPlaceholderWhenAFullAtlasRefusesTheImage) {
    UseOneCell();
    WriteIcon("sword", 16, 16, Colour::red);
    WriteIcon("shield", 16, 16, Colour::blue);
    auto& sword = Show("sword");
    WaitForImage(sword);

    auto& refused = Show("shield");
    refused.mSpinningRender = &SceneObject::Create("spinner");
    refused.mDefaultRender = &SceneObject::Create("placeholder");
    RunFramesUntil([&] { return !refused.mSpinningRender->IsActive(); });
    EXPECT_TRUE(refused.mDefaultRender->IsActive());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("two many fixed-size textures")));

    // Renaming gives up the sword's use and asks for the shield. Its arrival turns the refused
    // widget from Failed to Due, and that widget's own request then brings the count to 2.
    sword.SetSpriteName("shield");
    WaitForImage(refused);
    EXPECT_FALSE(refused.mDefaultRender->IsActive());
    EXPECT_EQ(DrawnColour(refused), Colour::blue);
    EXPECT_EQ(Usage("shield"), 2);
}

TEST_F(DynamicUISpriteTest, GetsItsImageBackAfterSomebodyDestroyedTheTexture) {
    WriteIcon("sword", 16, 16, Colour::red);
    WriteIcon("shield", 16, 16);
    auto& sword = Show("sword");
    WaitForImage(sword);
    DestroyNow(
        DynamicAtlasManager::GetInstance()->GetAtlasSprite("sword", eDynamicAtlasType::Icons)->GetTextureReference());
    WaitForImage(Show("shield"));
    RunFramesUntil([&] { return DrawnColour(sword) == Colour::red; });
}

// The image is 128 by 128. For a 100 by 50 widget the vertical fit wants 128 * 0.5 = 64 rows and
// cuts 32 off either end; for 50 by 100 it wants 256 and pads 64 on both sides.
TEST_F(DynamicUISpriteTest, CropsOrPadsTheImageToItsOwnShape) {
    const struct {
        eClipType clip;
        int width, height;
        Rect place;
        Edges padding;
    } cases[] = {
        {eClipType::Horizontally, 50, 100, {32, 0, 64, 128}, {}},
        {eClipType::Horizontally, 100, 50, {0, 0, 128, 128}, {.left = 64, .right = 64}},
        {eClipType::Vertically, 100, 50, {0, 32, 128, 64}, {}},
        {eClipType::Vertically, 50, 100, {0, 0, 128, 128}, {.bottom = 64, .top = 64}},
        {eClipType::None, 50, 100, {0, 0, 128, 128}, {}},
    };
    auto& icon = Show("");
    SpriteData image;
    image.width = image.height = 128;
    for (const auto& each : cases) {
        icon.mClipType = each.clip;
        icon.SetSize(each.width, each.height);
        const SpriteData sprite = icon.ClipAtlasSprite(image);
        EXPECT_EQ(Rect(sprite.x, sprite.y, sprite.width, sprite.height), each.place);
        EXPECT_EQ(sprite.padding, each.padding);
    }
}

TEST_F(DynamicUISpriteTest, GrayRemembersTheColourFromBefore) {
    auto& icon = Show("");
    icon.SetColour(Colour::yellow);
    icon.SetGray(true);
    // The second call must not save magenta over the remembered yellow.
    icon.SetGray(true);
    EXPECT_TRUE(icon.IsGrey());
    icon.SetGray(false);
    EXPECT_EQ(icon.GetColour(), Colour::yellow);
}

}  // namespace
}  // namespace game
