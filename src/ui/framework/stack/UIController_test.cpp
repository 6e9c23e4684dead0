/*
 * Drives screens through the real stack with simulated taps, typing and keys, and checks how they
 * open, hide, close, get destroyed and share input. The fixture places one page without opening
 * it, so a test can set hooks or fields first. Open and Close change the stack at once, while
 * preparing, focusing and taking away a screen run as tasks over later frames. That is why tests
 * run a few frames before they look at the result.
 */
#include "ui/framework/stack/UIController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/Renderer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Panel.h"
#include "shell/hooks/PlayerHooks.h"
#include "ui/framework/richtext/UIScrollInput.h"
#include "ui/framework/screens/UIProgressBarTimer.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A screen as most are: it has no template, and is shown from its description.
class LettersPage : public UIController {
    DESCRIBE(LettersPage, UIController)
public:
    Ref<Label> title;
    Ref<TextInput> search;
    Ref<UIScrollInput> letter;
    Ref<UIProgressBarTimer> countdown;

    bool ShowUIBlocker() const override { return true; }
    void SetLocalization() override {
        // The same call serves a label and an input: below "OnClaimAllClick" the text lands on the
        // button's label, while for "search" it becomes the default text and leaves the value
        // empty.
        SetTexts({{"OnClaimAllClick", "ID_DIALOG_BUTTON_ACCEPT"}, {"search", "ID_DIALOG_TITLE_TIPS"}});
    }
    Task OnAddToStack() override {
        // The parameter is stored before this runs, and the title is written before the base shows
        // the page. Reopening with "News" therefore replaces "Letters" in time.
        title->SetText(mParam.ToText());
        co_await Super::OnAddToStack();
    }
    void OnClaimAllClick() { title->SetText("claimed"); }

    using UIController::DestroySelf;
};
// Nothing in the class assigns these fields, so they depend on being listed here. The method is
// listed too, which lets a click on the object of that name run it.
DESCRIBE_MEMBERS(LettersPage, title, search, letter, countdown, OnClaimAllClick)

class UIControllerTest : public ScreenTest {
protected:
    // The member below is initialised before this body runs, so the page is already placed when
    // the English texts are loaded.
    UIControllerTest() { QZ::Localizer::LoadAllFromResources(QZ::Language::English, true); }

    // A plain reference, which dangles once the page is destroyed. Tests that destroy it watch a
    // Ref instead.
    LettersPage& view = *ui.LoadAndPlace("LettersPage", eUIType::Dynamic)->Get<LettersPage>();
};

TEST_F(UIControllerTest, AScreenWithoutATemplateOpensWorksAndCloses) {
    view.Open("Letters");
    RunFrames(3);
    EXPECT_EQ(view.title->GetText(), "Letters");
    EXPECT_EQ(TestUser::Find("OnClaimAllClick/Label").Get<Label>()->GetText(), "Accept");
    EXPECT_EQ(view.search->GetDefaultText(), "Notice");
    EXPECT_EQ(view.search->GetValue(), "");
    user.Click("OnClaimAllClick");
    EXPECT_EQ(view.title->GetText(), "claimed");
    user.Type("letter", "Hi");
    EXPECT_EQ(view.letter->GetValue(), "Hi");
    view.countdown->WaitingEndTime = 10;
    view.countdown->StartTimer();
    RunFrames(1);
    EXPECT_LT(view.countdown->GetProgressBar().GetValue(), 1);
    // A tap on the blocker behind the page would cancel it, so the paper has to catch taps that
    // miss the buttons.
    user.Click("Paper");
    EXPECT_TRUE(view.IsOpen()) << "that was between its buttons";
    user.Click("backButton");
    EXPECT_FALSE(view.IsOpen());
    EXPECT_FALSE(view.Visibility());

    view.Open("News");
    RunFrames(3);
    EXPECT_EQ(view.title->GetText(), "News");
    user.Type("search", "gold");
    // The stack goes by whether an input was selected in the frame before, so the key that ends
    // the typing isn't also taken as the back key.
    user.Strike(Key::Escape);
    EXPECT_TRUE(view.IsOpen()) << "it only ends the typing";
    user.Strike(Key::Escape);
    EXPECT_FALSE(view.IsOpen());
}

TEST_F(UIControllerTest, ClosedScreensAreDestroyedUnlessTheyOpenAgain) {
    const Ref screen = &view;
    view.Open();
    view.Close();
    view.DestroySelf(300);
    // Opening within the delay calls off the destruction; ten frames are more than enough for it
    // to have happened otherwise.
    view.Open();
    RunFrames(10);
    EXPECT_TRUE(screen && view.IsOpen());

    view.Close();
    view.DestroySelf(300);
    RunFrames(2);
    EXPECT_TRUE(screen);
    // Two frames are shorter than the 300 ms, seven in all are longer.
    RunFrames(5);
    EXPECT_FALSE(screen);
}

TEST_F(UIControllerTest, AnOpenScreenThatDestroysItselfCloses) {
    const Ref screen = &view;
    view.Open();
    RunFrames(3);
    view.DestroySelf();
    RunFrames(3);
    EXPECT_FALSE(screen || stack.IsUIBlockingScreen());
}

TEST_F(UIControllerTest, WhoeverMadeAScreenMayDisposeOfIt) {
    std::vector<UIController*> returned;
    view.destroyHandler = [&](UIController& screen) { returned.push_back(&screen); };
    view.DestroySelf();
    RunFrames(1);
    EXPECT_THAT(returned, ElementsAre(&view));
}

TEST_F(UIControllerTest, PartsOfTheHudAreHiddenWithoutBeingSwitchedOff) {
    // Set before opening, since the stack asks whether a screen belongs to the HUD while pushing
    // it.
    view.hudRoot = view.GetSceneObject().Get<Panel>();
    auto& figure = SceneObject::Create("figure", &view.GetSceneObject());
    figure.Add<MeshRenderer>();
    figure.SetLayer(FindLayer("UI3D"));
    view.Open();
    RunFrames(3);
    EXPECT_TRUE(view.EnstackOnCreate());
    EXPECT_FALSE(view.CanAutoBackstack());

    view.Show(false);
    EXPECT_TRUE(view.GetSceneObject().IsActive());
    EXPECT_FALSE(view.Visibility());
    EXPECT_EQ(figure.GetLayer(), FindLayer("TransparentUI3D"));
    // Showing the screen must also give inactive objects their old layer back, or the figure would
    // stay hidden when switched on later.
    figure.SetActive(false);
    view.Show(true);
    EXPECT_EQ(figure.GetLayer(), FindLayer("UI3D"));
}

TEST_F(UIControllerTest, AGuideGoesOnWithTheScreenThatKeepsTheFocus) {
    std::vector<std::string> steps;
    GuideHooks& guide = GetGuideHooks();
    guide.isRunning = [] { return true; };
    GetPlayerHooks().setNavigation = [&](bool on) { steps.push_back(on ? "walk" : "stand"); };
    guide.executeStep = [&](SceneObject& screen) { steps.push_back(screen.GetName()); };
    view.Open();
    RunFrames(1);
    EXPECT_THAT(steps, ElementsAre("stand"));
    EXPECT_TRUE(InputBlockerManager::Instance().isBlocking());
    RunFrames(1);
    // Emptying the list here lets the last check see only what the second focus adds.
    EXPECT_THAT(std::exchange(steps, {}), ElementsAre("stand", "walk", "LettersPage(Clone)"));
    EXPECT_FALSE(InputBlockerManager::Instance().isBlocking());
    EXPECT_EQ(guide.FocusViewName, "LettersPage");

    view.OnFocus();
    // Losing the focus raises the guide status before the step is due. Navigation still goes off
    // and on again, but the step itself is dropped.
    view.OnBlur();
    RunFrames(2);
    EXPECT_THAT(steps, ElementsAre("stand", "walk"));
}

TEST_F(UIControllerTest, InputIsBlockedWhileThereIsAReason) {
    using enum InputBlockReason;
    view.Open();
    RunFrames(3);
    InputBlockerManager& blocker = InputBlockerManager::Instance();
    EXPECT_EQ(blocker.GetStatus(), "None");
    blocker.Block(UI_SERVER_REQUEST, 30);
    blocker.Block(CORVANE_BLOCK_UI_INTERACTION, 0.5f);
    // A second block for the same reason gets an entry of its own and doesn't replace the first.
    blocker.Block(UI_SERVER_REQUEST, 1);
    EXPECT_EQ(blocker.GetStatus(), "(UI_SERVER_REQUEST,30),(CORVANE_BLOCK_UI_INTERACTION,0.5),(UI_SERVER_REQUEST,1),");
    EXPECT_FALSE(GetWidgetHooks().isInputBlocked()) << "that hook is the block panel's alone";
    EXPECT_THROW(user.Click("backButton"), std::runtime_error);

    // The entry of 30 has to go here, or seven frames wouldn't free the input. The one of 0.5 has
    // another reason and runs out by itself.
    blocker.UnBlock(UI_SERVER_REQUEST);
    EXPECT_TRUE(blocker.isBlocking());
    RunFrames(7);
    EXPECT_FALSE(blocker.isBlocking());
    user.Click("backButton");
    EXPECT_FALSE(view.IsOpen());
}

TEST_F(UIControllerTest, TheBlockPanelKeepsFingersFromAllScreens) {
    view.Open();
    RunFrames(3);
    ui.SetBlockPanel(true);
    RunFrames(3);
    EXPECT_THROW(user.Click("backButton"), std::runtime_error);
    ui.SetBlockPanel(false);
    RunFrames(3);
    user.Click("backButton");
    EXPECT_FALSE(view.IsOpen());
}

/// Neither dims nor hides what lies behind it.
class NoteView : public UIController {
    DESCRIBE(NoteView, UIController)
};
DESCRIBE_MEMBERS(NoteView)

TEST_F(UIControllerTest, WithoutArtItCanStillBeReadOverOthers) {
    const SceneObject& note = *ui.LoadAndPlace("NoteView", eUIType::Dynamic);
    note.Get<NoteView>()->Open();
    RunFrames(3);
    const auto* paper = note.FindPath("Paper")->Get<Widget>();
    // With no blocker to dim what lies behind, the paper must be more than a backing for the
    // button.
    EXPECT_GT(paper->GetWidth(), note.FindPath("backButton")->Get<Widget>()->GetWidth());
}

}  // namespace
}  // namespace game
