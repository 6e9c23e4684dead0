/*
 * Draws small scenes of widgets and checks single pixels of the screenshot. Places and sizes are
 * given in design units around the screen's centre, while pixels count from the bottom left. Four
 * units make one pixel, and the centre lies at pixel (90, 160).
 */
#include "engine/window/Screen.h"

#include "engine/stage/looks/Texture.h"
#include "engine/testing/FixedFont.h"
#include "engine/testing/SceneTest.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "engine/ui/widgets/UIRoot.h"

using namespace engine;

/// A screen of 180 x 320 pixels, a quarter of the design's size.
class ScreenTest : public SceneTest {
protected:
    ScreenTest() {
        GetInput().Resize(180, 320);
        root.Add<UIRoot>();
    }

    template <class T>
    T& Add(const Vec3& place, int width, int height, SceneObject* parent = nullptr) {
        // Without a parent the widget hangs below the root, which has the UIRoot.
        auto& object = SceneObject::Create("widget", parent ? parent : &root);
        object.SetLocalPosition(place);
        T& widget = object.Add<T>();
        widget.SetSize(width, height);
        return widget;
    }

    // This is initialised before the constructor's body runs, so the UIRoot can be added there.
    SceneObject& root = SceneObject::Create("root");
};

TEST_F(ScreenTest, ShowsPicturesUprightInTheirPlaceAndColour) {
    Texture picture(1, 2);
    // Without smoothing the two pixels keep a hard edge between them, and the checks find pure
    // colours.
    picture.isSmooth = false;
    picture.SetPixel(0, 0, Colour::red);
    picture.SetPixel(0, 1, Colour::white);
    // The centre lies at 160 + 400 / 4 = 260 and the sides are 100 pixels long, so the picture
    // covers x from 40 to 140 and y from 210 to 310. The pixels at 38 and 208 are just outside.
    auto& widget = Add<TextureWidget>({0, 400, 0}, 400, 400);
    widget.SetTexture(&picture);
    // The widget's colour multiplies the picture's: white becomes cyan in the upper half, and red,
    // which has no green or blue, becomes black in the lower.
    widget.SetColour({0, 1, 1, 1});

    const auto screen = TakeScreenshot();

    ASSERT_EQ(screen->GetWidth(), 180);
    ASSERT_EQ(screen->GetHeight(), 320);
    const Colour background = screen->GetPixel(90, 10);
    EXPECT_EQ(screen->GetPixel(90, 300), Colour::cyan);
    EXPECT_EQ(screen->GetPixel(90, 220), Colour::black);
    EXPECT_EQ(screen->GetPixel(90, 208), background);
    EXPECT_EQ(screen->GetPixel(38, 300), background);
    EXPECT_EQ(screen->GetPixel(42, 300), Colour::cyan);

    // This colour takes all colours away.
    widget.SetColour(Colour::magenta);
    // The lower half is red, which makes up about 0.3 of the brightness of white.
    const Colour grey = TakeScreenshot()->GetPixel(90, 220);
    EXPECT_EQ(grey.r, grey.g);
    EXPECT_NEAR(grey.r, 0.3f, 0.01f);
}

TEST_F(ScreenTest, NeighboursLeaveNoGap) {
    Texture picture(1, 1);
    picture.Fill(Colour::white);
    // Ten units are 2.5 pixels, so many edges fall in the middle of a pixel. The row reaches from
    // 38.75 to 138.75, and the loop below stays inside it.
    for (int i = 0; i < 40; ++i) Add<TextureWidget>({i * 10 - 200, 0, 0}, 10, 100).SetTexture(&picture);
    const auto screen = TakeScreenshot();
    for (int x = 45; x < 135; ++x) EXPECT_EQ(screen->GetPixel(x, 160), Colour::white) << x;
}

TEST_F(ScreenTest, ShowsTexts) {
    FixedFont font;
    auto& label = Add<Label>({0, 0, 0}, 200, 40);
    label.SetFont(&font);
    label.SetFontSize(40);
    // The colour tags take no room. Four characters make 20 pixels around 90: A from 80 to 85, two
    // spaces up to 95, then B up to 100.
    label.SetText("[ff0000]A[-]  B");

    // Characters are blocks of 5 x 10 pixels here.
    const auto screen = TakeScreenshot();
    EXPECT_EQ(screen->GetPixel(82, 160), Colour::red);
    EXPECT_EQ(screen->GetPixel(90, 160), screen->GetPixel(10, 10));
    EXPECT_EQ(screen->GetPixel(97, 160), Colour::white);
}

TEST_F(ScreenTest, ShowsWhatHasNoArtAsBoxesAndCutsOffWhatAPanelHides) {
    auto& panel = SceneObject::Create("panel", &root).Add<Panel>();
    panel.SetClipping(Clipping::SoftClip);
    // The panel shows x from 40 to 140, while the bar reaches from 15 to 165. So 35 and 145 lie on
    // the bar but are cut off.
    panel.SetBaseClipRegion({{0, 0}, {400, 400}});
    auto& bar = Add<Sprite>({0, 0, 0}, 600, 200, &panel.GetSceneObject());
    bar.SetSpriteName("missing");
    bar.SetType(SpriteType::Filled);
    bar.SetFillAmount(0.5f);

    const auto screen = TakeScreenshot();
    const Colour background = screen->GetPixel(90, 10);
    EXPECT_EQ(screen->GetPixel(35, 160), background);
    EXPECT_EQ(screen->GetPixel(145, 160), background);
    EXPECT_NE(screen->GetPixel(120, 160), background);
    // The fill ends in the middle, at 90, so these two pixels lie on different sides of it.
    EXPECT_NE(screen->GetPixel(60, 160), screen->GetPixel(120, 160));
}
