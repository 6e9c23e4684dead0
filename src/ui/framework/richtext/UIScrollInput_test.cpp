/*
 * Checks that the view scrolls to the caret's line and that a vertical drag scrolls instead of
 * selecting. The fixture builds a label with a fixed font inside of a clipped view, so that
 * heights come out as round numbers.
 */
#include "ui/framework/richtext/UIScrollInput.h"

#include "engine/testing/FixedFont.h"
#include "engine/testing/UITest.h"
#include "engine/ui/widgets/Label.h"

namespace game {
namespace {

/// A view of 300, with lines of 20.
class UIScrollInputTest : public UITest {
protected:
    UIScrollInputTest() {
        view.GetPanel().SetClipping(Clipping::SoftClip);
        view.GetPanel().SetBaseClipRegion({{0, 0}, {400, 300}});
        // With the pivot at the top, y 150 is half of the view's 300, so the text begins at the
        // upper edge and grows downwards.
        auto& label = AddWidget<Label>("text", {0, 150}, {400, 20});
        label.GetSceneObject().SetParent(&view.GetSceneObject(), false);
        label.SetFont(&font);
        label.SetFontSize(20);
        label.SetPivot(Pivot::Top);
        label.SetAlignment(Alignment::Left);
        label.SetOverflow(Overflow::ResizeHeight);
        input = &label.GetSceneObject().Add<UIScrollInput>();
        input->label = &label;
        // Otherwise a click would select the text, and OnDrag would take its branch for
        // selections.
        input->selectAllTextOnFocus = false;
        // The input looks for its view when it starts, so it has to be below the view before this
        // frame.
        RunFrames(1);
    }
    static std::string Lines(int count) {
        std::string text = "0";
        for (int i = 1; i < count; ++i) text += "\n" + std::to_string(i);
        return text;
    }

    FixedFont font;
    ScrollView& view = SceneObject::Create("view", &root).Add<ScrollView>();
    Ref<UIScrollInput> input;
};

TEST_F(UIScrollInputTest, TheViewFollowsTheLineOfTheCaret) {
    user.Click("text");
    RunFrames(1);
    input->SetValue(Lines(25));
    EXPECT_EQ(input->label->GetHeight(), 500);
    // 25 lines of 20 are 200 more than the view holds, and the caret at the end pulls it down all
    // the way.
    EXPECT_NEAR(view.GetDragAmount().y, 1, 0.001);
    // Typing at the start of the second line brings that into view.
    input->SetSelection(2, 2);
    user.Type("x");
    // The second line begins at 20, which is 0.1 of the 200 that can be scrolled.
    EXPECT_NEAR(view.GetDragAmount().y, 0.1, 0.001);

    input->SetValue("short");
    EXPECT_EQ(view.GetDragAmount().y, 0);
}

TEST_F(UIScrollInputTest, AFingerScrollsUnlessItGoesSideways) {
    input->SetValue(Lines(25));
    view.ResetPosition();
    user.Click("text");
    user.Drag("text", {0, 60});
    EXPECT_GT(view.GetDragAmount().y, 0.2);
    EXPECT_EQ(input->GetSelectedText(), "");
}

}  // namespace
}  // namespace game
