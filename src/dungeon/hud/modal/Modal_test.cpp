/*
 * Tests the modal windows on a real UI stack: which button press is reported, when presses are
 * ignored, and how styles, the loading screen and the ultimate's lesson behave. Most tests open a
 * window through Ask, call its button handlers directly and compare the collected answers. Time
 * passes only through the frames that a test runs, so the fades and the charging can be checked at
 * chosen moments.
 */
#include "dungeon/hud/modal/UIModalAbilityModel.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/placement/SideAnchor.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/framework/widgets/UITextureAsync.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre, testing::IsEmpty;

class ModalTest : public ScreenTest {
protected:
    /// Opens a question whose answers are collected, and waits until it is there.
    UIModalWindow& Ask(UIModalModel model = {}) {
        // Texts and action are overwritten, while the rest of the given model, such as its style,
        // is kept.
        model.textTitle = "Leave";
        model.textBody = "Leave the dungeon?";
        model.action = [this](eModalButtons pressed) { answers.push_back(pressed); };
        UIModalWindow* window = model.CreateAndShow();
        if (!window) throw std::runtime_error("there is no window");
        // One second in ten frames, enough for the window to finish opening.
        RunFrames(10, 0.1f);
        return *window;
    }
    static std::string Press(const char* button) { return std::string("UI_GeneralDialogue/") + button; }

    std::vector<eModalButtons> answers;
};

TEST_F(ModalTest, ReportsTheFirstButtonOnly) {
    UIModalWindow& window = Ask();
    EXPECT_EQ(window.title->GetText(), "Leave");
    window.OnConfirm();
    window.OnConfirm();
    window.OnRefuse();
    EXPECT_THAT(answers, ElementsAre(eModalButtons::Accept));
    // Reset makes the same window ready for another answer, so the refusal that was ignored before
    // now counts.
    window.Reset();
    window.OnRefuse();
    EXPECT_THAT(answers, ElementsAre(eModalButtons::Accept, eModalButtons::Decline));
}

TEST_F(ModalTest, ADisabledButtonDoesNotAnswer) {
    UIModalWindow& window = Ask();
    // The flags can be combined. Decline isn't among them and must go on working.
    window.SetButtonsEnabled(eModalButtons::Accept | eModalButtons::Cancel, false);
    window.OnConfirm();
    window.OnCancel();
    EXPECT_THAT(answers, IsEmpty());
    EXPECT_TRUE(window.declineButton->IsClickable());
    window.OnRefuse();
    EXPECT_THAT(answers, ElementsAre(eModalButtons::Decline));
}

TEST_F(ModalTest, AWindowThatIsBackedOutNeverReports) {
    // A Ref, unlike a plain reference, can be tested after the window has been destroyed.
    const Ref<UIModalWindow> window = &Ask();
    stack.BackStack();
    RunFrames(10, 0.1f);
    EXPECT_FALSE(window);
    EXPECT_THAT(answers, IsEmpty());
}

TEST_F(ModalTest, AWindowThatFadesOutTakesNoAnswer) {
    UIModalWindow& window = Ask();
    stack.BackStack();
    // A single short frame leaves the window in the middle of its fade, so it still exists and can
    // be pressed.
    RunFrame(0.05f);
    window.OnConfirm();
    EXPECT_THAT(answers, IsEmpty());
}

TEST_F(ModalTest, EachStyleHasItsTemplateAndPlace) {
    for (int style = 0; style <= 12; ++style) {
        UIModalModel model;
        model.visualStyle = static_cast<eModalVisualStyle>(style);
        // This style's window casts its model to UIModalAbilityModel, which the plain model here
        // isn't. It has a test of its own below.
        if (model.visualStyle == eModalVisualStyle::Ability) continue;
        UIModalWindow& window = Ask(model);
        const bool isToast = model.visualStyle == eModalVisualStyle::ToastDialogue;
        const auto* place = window.GetSceneObject().GetInParents<SideAnchor>();
        EXPECT_EQ(place->side, isToast ? ScreenSide::Top : ScreenSide::Center) << style;
        EXPECT_TRUE(window.acceptButton->GetSceneObject().IsActiveInTree()) << style;
        // Each window is closed before the next style is tried, so that they don't pile up on the
        // stack.
        stack.BackStack();
        RunFrames(10, 0.1f);
    }
}

TEST_F(ModalTest, OnlyAForcedWindowOpensOverTheLoadingScreen) {
    stack.ShowLoadingScreen({}, false, false, false);
    UIModalModel model;
    // The same model is refused first and accepted once it is forced, which shows that the flag
    // makes the difference.
    EXPECT_EQ(model.CreateAndShow(), nullptr);
    model.ShowOverLoadingScreen();
    UIModalWindow& window = Ask(model);
    EXPECT_TRUE(stack.IsTop(window));
}

TEST_F(ModalTest, TheUltimatesLessonChargesAgainAndAgain) {
    UIModalAbilityModel model;
    model.SetSlot(eSlotNumber::Ultimate);
    EXPECT_EQ(model.GestureSpriteName(), "Icon_Gesture_Ultimate");
    auto& window = dynamic_cast<UIModalAbilityWindow&>(*model.CreateAndShow());
    float seconds = 0;
    struct Case {
        float time, filled;
        bool isGrey;
    };
    // The cases follow one round of 3 s: half charged, glowing, at rest, and half charged again at
    // 3.5 in the second round. The seconds run on from case to case, so the times must ascend. For
    // 0.5 the loop ends at 0.55 after eleven frames, the last of which draws 0.5. The tolerance of
    // 0.06 is a little more than one frame's progress.
    for (const Case& item : {Case{0.5f, 0.5f, true}, {1.2f, 1, false}, {2, 0, true}, {3.5f, 0.5f, true}}) {
        // The bar shows the time before the frame.
        for (; seconds < item.time + 0.04f; seconds += 0.05f) RunFrame(0.05f);
        EXPECT_NEAR(window.progressBar->GetFillAmount(), item.filled, 0.06f) << item.time;
        EXPECT_EQ(window.abilityIcon->IsGrey(), item.isGrey) << item.time;
    }
}

}  // namespace
}  // namespace game
