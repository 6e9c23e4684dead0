/*
 * Tests how sprites turn atlas pictures into geometry: flipped, filled, sliced, tiled and padded,
 * and how a TextureWidget shows part of a texture. Most tests change the one sprite of the fixture
 * and compare its corners, scaled to the range 0 to 1 both on the widget and within the picture.
 */
#include "engine/ui/widgets/Sprite.h"

#include "engine/stage/looks/Texture.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/widgets/TextureWidget.h"

namespace engine {
namespace {

using testing::Pointwise;

/// An atlas of 100 x 200 pixels with a picture of 40 x 20, 10 from the left and 20 from the top.
class SpriteTest : public SceneTest {
protected:
    SpriteTest() {
        Texture& texture = NewAsset<Texture>("texture", 100, 200);
        atlas.texture = &texture;
        // The picture comes second, so tests edit it as sprites[1], and a lookup that took the
        // first one would fail.
        atlas.sprites = {{.name = "other"}, {.name = "bar", .x = 10, .y = 20, .width = 40, .height = 20}};
        sprite.SetAtlas(&atlas);
        sprite.SetSpriteName("bar");
        sprite.SetSize(40, 20);
        // Puts the origin at the bottom left corner, so that dividing a vertex by the size gives 0
        // to 1.
        sprite.SetPivot(Pivot::BottomLeft);
    }

    /// The corners of all quads and where they lie in the picture, both from 0 to 1.
    using Corner = std::pair<Vec2, Vec2>;
    std::vector<Corner> GetCorners() {
        std::vector<Corner> corners;
        const Geometry& geometry = sprite.GetGeometry();
        const Rect uv = sprite.GetSpriteData()->GetUV(*sprite.GetTexture());
        for (int i = 0; i < geometry.Size(); ++i) {
            corners.emplace_back(Vec2(geometry.vertices[i]) / sprite.GetSize(),
                                 (geometry.uvs[i] - uv.Min()) / uv.Size());
        }
        return corners;
    }

    Atlas& atlas = NewAsset<Atlas>("atlas");
    Sprite& sprite = SceneObject::Create("sprite").Add<Sprite>();
};

MATCHER(IsNear, "") {
    auto& [a, b] = arg;
    return glm::distance(a.first, b.first) < 1e-4 && glm::distance(a.second, b.second) < 1e-4;
}

TEST_F(SpriteTest, CutsItsPictureFromTheTopOfTheTexture) {
    // The picture's y counts from the top but the UV's from the bottom: 1 - (20 + 20) / 200 = 0.8.
    EXPECT_EQ(sprite.GetSpriteData()->GetUV(*atlas.texture), (Rect{0.1f, 0.8f, 0.4f, 0.1f}));
    EXPECT_THAT(GetCorners(),
                Pointwise(IsNear(),
                          std::vector<Corner>{{{0, 0}, {0, 0}}, {{0, 1}, {0, 1}}, {{1, 1}, {1, 1}}, {{1, 0}, {1, 0}}}));
    // The places stay the same and only the picture's x is mirrored.
    sprite.SetFlip(Flip::Horizontally);
    EXPECT_THAT(GetCorners(),
                Pointwise(IsNear(),
                          std::vector<Corner>{{{0, 0}, {1, 0}}, {{0, 1}, {1, 1}}, {{1, 1}, {0, 1}}, {{1, 0}, {0, 0}}}));
    sprite.SetSpriteName("");
    EXPECT_EQ(sprite.GetGeometry().Size(), 0);
}

TEST_F(SpriteTest, AFilledPictureShowsItsPartWhereThatLies) {
    struct Case {
        const char* what;
        FillDirection direction;
        float amount;
        bool inverted;
        std::vector<Vec2> corners;
    };
    sprite.SetType(SpriteType::Filled);
    // Turns begin at the top and go clockwise unless inverted. Half a turn takes two quads: the
    // first reaches the bottom right corner, and the second is a triangle that repeats its last
    // corner. An amount of 7 shows the same as 1.
    for (const auto& [what, direction, amount, inverted, expected] : {
             Case{"empty", FillDirection::Horizontal, 0, false, {}},
             Case{"from the left", FillDirection::Horizontal, 0.25f, false, {{0, 0}, {0, 1}, {.25, 1}, {.25, 0}}},
             Case{"from the right", FillDirection::Horizontal, 0.25f, true, {{.75, 0}, {.75, 1}, {1, 1}, {1, 0}}},
             Case{"from below", FillDirection::Vertical, 0.5f, false, {{0, 0}, {0, .5}, {1, .5}, {1, 0}}},
             Case{"too much", FillDirection::Vertical, 7, false, {{0, 0}, {0, 1}, {1, 1}, {1, 0}}},
             Case{"a quarter turn", FillDirection::Radial360, 0.25f, false, {{.5, .5}, {.5, 1}, {1, 1}, {1, .5}}},
             Case{"a quarter turn to the left",
                  FillDirection::Radial360,
                  0.25f,
                  true,
                  {{.5, .5}, {.5, 1}, {0, 1}, {0, .5}}},
             Case{"half a turn",
                  FillDirection::Radial360,
                  0.5f,
                  false,
                  {{.5, .5}, {.5, 1}, {1, 1}, {1, 0}, {.5, .5}, {1, 0}, {.5, 0}, {.5, 0}}},
         }) {
        SCOPED_TRACE(what);
        sprite.SetFillDirection(direction);
        sprite.SetFillInverted(inverted);
        sprite.SetFillAmount(amount);
        std::vector<Corner> corners;
        // Filling cuts the picture without stretching it, so place and picture corner are equal.
        for (const Vec2& corner : expected) corners.emplace_back(corner, corner);
        EXPECT_THAT(GetCorners(), Pointwise(IsNear(), corners));
    }
}

TEST_F(SpriteTest, SlicesAndTilesKeepThePixelsSize) {
    atlas.sprites[1].border = {10, 5, 10, 5};
    sprite.SetType(SpriteType::Sliced);
    sprite.SetSize(1, 1);
    // The borders need 10 + 10 across and 5 + 5 upwards.
    EXPECT_EQ(sprite.GetSize(), Vec2(20, 10)) << "there must be room for the borders";
    sprite.SetSize(100, 40);
    // Nine pieces of four corners.
    ASSERT_EQ(GetCorners().size(), 36u);
    // The inner corner of the bottom left piece: 10 of 100 and 5 of 40 on the widget, but 10 of 40
    // and 5 of 20 in the picture.
    EXPECT_THAT(std::vector{GetCorners()[2]},
                Pointwise(IsNear(), std::vector<Corner>{{{0.1f, 0.125f}, {0.25f, 0.25f}}}));

    sprite.SetType(SpriteType::Tiled);
    // Tiles of 40 x 20 on 100 x 40 make 2.5 columns, so three quads in each of two rows.
    EXPECT_EQ(GetCorners().size(), 4u * 3 * 2);
    // The top right corner of the third quad, which ends the first row.
    const Corner last = GetCorners()[4 * 2 + 2];
    EXPECT_NEAR(last.first.x, 1, 1e-4);
    EXPECT_NEAR(last.second.x, 0.5, 1e-4) << "the last one is cut in half";
}

TEST_F(SpriteTest, ClearEdgesThatWereCutAwayCountForTheSize) {
    atlas.sprites[1].padding = {10, 0, 5, 3};
    sprite.MakePixelPerfect();
    // 40 + 10 + 5 = 55 and 20 + 0 + 3 = 23, both rounded up to even numbers.
    EXPECT_EQ(sprite.GetSize(), Vec2(56, 24));
    sprite.SetSize(110, 23);
    // 110 is twice the padded width of 55, so the 10 clear pixels on the left become 20.
    EXPECT_EQ(sprite.GetDrawingDimensions().x, 20);
    sprite.SetFlip(Flip::Horizontally);
    // The flip moves the wide padding to the right: 110 - 20 = 90.
    EXPECT_EQ(sprite.GetDrawingDimensions().z, 90);
}

TEST_F(SpriteTest, TheGreyLookIsAColour) {
    // Magenta stands for the grey look: the geometry is drawn in white, while GetColour still
    // returns what was set.
    sprite.SetColour({1, 0, 1, 1});
    EXPECT_TRUE(sprite.IsGrey());
    EXPECT_EQ(sprite.GetGeometry().colours[0], Colour::white);
    EXPECT_EQ(sprite.GetColour(), Colour::magenta);
}

TEST_F(SpriteTest, ATextureWidgetShowsAPartOfItsTexture) {
    auto& widget = SceneObject::Create("texture").Add<TextureWidget>();
    EXPECT_EQ(widget.GetGeometry().Size(), 4) << "a place without a texture";
    widget.SetTexture(atlas.texture.Get());
    widget.SetUVRect({0.5f, 0, 0.5f, 1});
    widget.MakePixelPerfect();
    // The size is that of the whole texture, though only its right half is shown.
    EXPECT_EQ(widget.GetSize(), Vec2(100, 200));
    EXPECT_EQ(widget.GetGeometry().uvs[0], Vec2(0.5f, 0));
}

}  // namespace
}  // namespace engine
