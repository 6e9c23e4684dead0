/*
 * Checks how a label prints its text, finds its size and tells others about it. The font has
 * characters of a fixed size, so the expected numbers can be worked out by counting letters and
 * lines. GoogleTest makes a new fixture for each test, but the cases of a table share one label.
 */
#include "engine/ui/widgets/Label.h"

#include "engine/base/text/Utf16.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/FixedFont.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

/// Labels in a font whose characters are 10 wide and 20 high.
class LabelTest : public SceneTest {
protected:
    // The members are initialised before this body runs, so the label already exists here.
    LabelTest() {
        label.SetFont(&font);
        label.SetFontSize(20);
    }

    FixedFont font;
    Label& label = SceneObject::Create("label").Add<Label>();
};

TEST_F(LabelTest, FitsItsTextOrItself) {
    struct Case {
        const char* what;
        Overflow overflow;
        const char* text;
        int width, height;
        const char* shown;
        Vec2 printed;
        Vec2 size;
        int fontSize;
    };
    // At font size 16 a character is 8 wide, so "abc" takes 24 of the 25 in "shrinks". A width of
    // 41 holds four characters, so "abc de" breaks at its blank and needs two lines of 20. An
    // empty text is printed as a blank, which gives "keeps a line" its height. Markup stays in the
    // processed text but takes no room.
    for (const auto& [what, overflow, text, width, height, shown, printed, size, fontSize] : {
             Case{"fits", Overflow::ShrinkContent, "abc", 30, 20, "abc", {30, 20}, {30, 20}, 20},
             Case{"shrinks", Overflow::ShrinkContent, "abc", 25, 20, "abc", {24, 16}, {25, 20}, 16},
             Case{"is cut off", Overflow::ClampContent, "abc def", 40, 20, "abc", {30, 20}, {40, 20}, 20},
             Case{"takes its size", Overflow::ResizeFreely, "abcde\nf", 0, 0, "abcde\nf", {50, 40}, {50, 40}, 20},
             Case{"takes its height", Overflow::ResizeHeight, "abc de", 41, 5, "abc\nde", {30, 40}, {41, 40}, 20},
             Case{"keeps a line", Overflow::ResizeHeight, "", 41, 5, " ", {10, 20}, {41, 20}, 20},
             Case{"has no room", Overflow::ShrinkContent, "abc", 0, 20, "", {0, 0}, {0, 20}, 20},
             Case{"has markup", Overflow::ResizeFreely, "[ff0000]ab[-]", 1, 1, "[ff0000]ab[-]", {20, 20}, {20, 20}, 20},
         }) {
        SCOPED_TRACE(what);
        label.SetOverflow(overflow);
        label.SetText(text);
        // The size is set last, so the cases that resize also show that the text prevails over a
        // size from outside.
        label.SetSize(width, height);
        EXPECT_EQ(ToUtf8(label.GetProcessedText()), shown);
        EXPECT_EQ(label.GetPrintedSize(), printed);
        EXPECT_EQ(label.GetSize(), size);
        EXPECT_EQ(label.GetFinalFontSize(), fontSize);
    }
}

TEST_F(LabelTest, NeedsRoomForSpacingOnlyBetweenItsLines) {
    label.SetSpacing({0, 5});
    // Two lines of 20 and one gap of 5 make 45. With a gap after the last line too, the text would
    // need 50 and have to shrink.
    label.SetSize(30, 45);
    label.SetText("abc de");
    EXPECT_EQ(label.GetPrintedSize(), Vec2(30, 45));
    EXPECT_EQ(label.GetFinalFontSize(), 20);
    // The natural size ignores the label's width: six characters in one line.
    EXPECT_EQ(label.MeasureNatural(), Vec2(60, 20));
}

TEST_F(LabelTest, TellsOthersWhenItsTextGaveItAnotherSize) {
    label.SetOverflow(Overflow::ResizeFreely);
    label.autoResizeBoxCollider = true;
    auto& collider = label.GetSceneObject().Add<BoxCollider>();
    auto& frame = SceneObject::Create("frame").Add<Widget>();
    // The frame reaches 5 beyond the label on each side, which makes 60 by 20 into 70 by 30.
    frame.SetAnchor(&label.GetSceneObject(), -5, -5, 5, 5);
    int changes = 0;
    label.onChange.Add([&] { ++changes; });
    label.SetText("abcdef");
    RunFrames(2);
    // The new size is reported once over both frames.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(collider.size, Vec3(60, 20, 0));
    EXPECT_EQ(frame.GetSize(), Vec2(70, 30));
}

TEST_F(LabelTest, GrowsToTheSizeOfItsText) {
    label.SetText("abc de");
    label.SetOverflow(Overflow::ClampContent);
    label.SetSize(10, 30);
    label.MakePixelPerfect();
    // The width grows to the six characters, while the height of 30 stays, as it is already
    // enough. AssumeNaturalSize then lowers it to 20.
    EXPECT_EQ(label.GetSize(), Vec2(60, 30));
    label.AssumeNaturalSize();
    EXPECT_EQ(label.GetSize(), Vec2(60, 20));
}

TEST_F(LabelTest, PrintsAtItsPivotWithItsEffects) {
    label.SetText("a");
    label.SetSize(101, 40);
    label.SetAlignment(Alignment::Left);
    std::vector<Vec3> points{{0, 0, 0}};
    // Half of 101 is 50.5, but the text is expected to start at a whole number.
    EXPECT_EQ(label.ApplyOffset(points, 0), Vec2(-50, 10));

    for (auto [effect, copies] : {std::pair(TextEffect::None, 1),
                                  {TextEffect::Shadow, 2},
                                  {TextEffect::Outline, 5},
                                  {TextEffect::Outline8, 9}}) {
        SCOPED_TRACE(ToText(effect));
        label.SetEffect(effect);
        // The text is one quad, and each copy for an effect adds another: one for a shadow, four
        // or eight for an outline.
        EXPECT_EQ(label.GetGeometry().Size(), copies * 4);
    }
    label.SetEffect(TextEffect::Shadow);
    label.SetEffectColour({0, 0, 0, 0.8f});
    label.SetAlpha(0.5f);
    const Geometry& geometry = label.GetGeometry();
    // The shadow's quad comes first and the text starts at vertex 4, so the shadow lies 1 to the
    // right and 1 below.
    EXPECT_EQ(geometry.vertices[0], geometry.vertices[4] + Vec3(1, -1, 0));
    EXPECT_EQ(geometry.colours[4], (Colour{1, 1, 1, 0.5f})) << "the text lies over its shadow";
}

TEST_F(LabelTest, AnchorsTakeOverTheSize) {
    auto& frame = SceneObject::Create("frame").Add<Widget>();
    frame.SetSize(25, 20);
    label.SetText("abc");
    label.SetOverflow(Overflow::ResizeFreely);
    label.SetAnchor(&frame.GetSceneObject());
    // On its own the label would become 30 wide. The anchors hold it at 25, so the font shrinks
    // instead.
    EXPECT_EQ(label.GetSize(), Vec2(25, 20));
    EXPECT_EQ(label.GetFinalFontSize(), 16);
}

}  // namespace
}  // namespace engine
