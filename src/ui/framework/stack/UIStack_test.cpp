/*
 * Checks a stack of screens by opening, closing and queueing them, striking keys and letting
 * frames pass. LoggedScreen writes its focus changes and the end of its leaving into the one log
 * that the fixture owns, and its durations let a test step in while a screen still comes or goes.
 * The place in the stack changes within the call itself, while the focus follows some frames
 * later, so tests look at the former at once and run frames before they read the log. Further
 * tests cover the dimmed background, the queue, the back key and the numbers that decide what is
 * drawn over what.
 */
#include "ui/framework/stack/UIStack.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "shell/boot/GameScreens.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIController.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

/// Writes down what the stack asks of it.
class LoggedScreen : public UIController {
    DESCRIBE(LoggedScreen, UIController)
public:
    // Must be set before the screen gets the focus or leaves, since Note doesn't check it for
    // null. UIStackTest::Add sets it right after creating the screen.
    std::vector<std::string>* log = nullptr;
    bool isFullscreen = false;
    bool dims = false;
    bool mayBeLeft = true;
    bool hasFocus = false;
    /// The durations until the screen is visible, until it has the focus, and until it has left.
    float prepareSeconds = 0;
    float enterSeconds = 0;
    float leaveSeconds = 0;

    bool IsFullscreen() const override { return isFullscreen; }
    bool ShowUIBlocker() const override { return dims; }
    bool CanAutoBackstack() const override { return mayBeLeft; }
    // The base call stands between the two waits: prepareSeconds delays it, and enterSeconds keeps
    // the task open after it. A duration of 0 skips its wait altogether.
    Task OnAddToStack() override {
        if (prepareSeconds > 0) co_await Seconds(prepareSeconds);
        co_await Super::OnAddToStack();
        if (enterSeconds > 0) co_await Seconds(enterSeconds);
    }
    // "gone" is written after the wait, so it marks the end of the leaving and not its start.
    Task OnRemoveFromStack() override {
        co_await Super::OnRemoveFromStack();
        if (leaveSeconds > 0) co_await Seconds(leaveSeconds);
        Note("gone");
    }
    void OnFocus() override {
        Super::OnFocus();
        hasFocus = true;
        Note("focus");
    }
    void OnBlur() override {
        Super::OnBlur();
        hasFocus = false;
        Note("blur");
    }
    /// Doesn't call the base class, as screens may forget to do.
    void OnDestroyed() override {}

private:
    void Note(const char* what) { log->push_back(GetName() + " " + what); }
};
DESCRIBE_MEMBERS(LoggedScreen)

class UIStackTest : public ScreenTest {
protected:
    // The Panel is needed, since GetDepth reads it without a check. The screen isn't opened here;
    // each test does that itself.
    LoggedScreen& Add(const std::string& name, bool isFullscreen = false, bool dims = false) {
        SceneObject& object = SceneObject::Create(name, &ui.GetSceneObject());
        object.Add<Panel>();
        auto& screen = object.Add<LoggedScreen>();
        screen.log = &log;
        screen.isFullscreen = isFullscreen;
        screen.dims = dims;
        return screen;
    }
    // Leaves the log empty, so the next check sees only what has happened since this call.
    std::vector<std::string> TakeLog() { return std::exchange(log, {}); }
    static int GetDepth(const LoggedScreen& screen) { return screen.GetSceneObject().Get<Panel>()->depth; }
    /// The one that is behind the screen, if it dims.
    float GetDimming(const LoggedScreen& screen) { return stack.GetPanelBlocker(screen)->Get<Panel>()->GetAlpha(); }

    // Stands before the screens because members are initialised in the order of their declaration,
    // and Add hands out the address of the log.
    std::vector<std::string> log;
    LoggedScreen& a = Add("a");
    LoggedScreen& b = Add("b");
    LoggedScreen& c = Add("c");
};

TEST_F(UIStackTest, GivesTheFocusToTheTopScreenWhenItIsThere) {
    a.Open();
    EXPECT_THAT(TakeLog(), IsEmpty()) << "it may still come in";
    RunFrames(3);
    EXPECT_THAT(TakeLog(), ElementsAre("a focus"));

    b.Open();
    RunFrames(3);
    EXPECT_THAT(TakeLog(), ElementsAre("a blur", "b focus"));

    // The order matters: the screen below gets the focus only once the closed one is gone.
    b.Close();
    RunFrames(3);
    EXPECT_THAT(TakeLog(), ElementsAre("b blur", "b gone", "a focus"));
    EXPECT_FALSE(b.IsOpen());
    EXPECT_FALSE(b.Visibility());
}

TEST_F(UIStackTest, OnlyTheLastOfSeveralScreensThatComeInGetsTheFocus) {
    a.enterSeconds = 1;
    a.Open();
    RunFrames(2);
    b.Open();
    // Twenty frames outlast the second that a needs to come in, so a does finish here. It still
    // gets no focus, because b was opened after it.
    RunFrames(20);
    EXPECT_THAT(TakeLog(), ElementsAre("b focus")) << "nor is the one blurred that never had it";

    // A screen that opens while another one leaves takes the focus, too.
    b.leaveSeconds = 1;
    b.Close();
    c.Open();
    RunFrames(20);
    // c doesn't wait for b to be gone. The opening of c is the last change, so it alone decides
    // about the focus.
    EXPECT_THAT(TakeLog(), ElementsAre("b blur", "c focus", "b gone"));
}

TEST_F(UIStackTest, AScreenThatStillComesInCanBeLeftInAnyWay) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"close", [&] { b.Close(); }},
        {"back key", [&] { user.Strike(Key::Escape); }},
        {"another screen to the top", [&] { a.Open(); }},
        {"exit", [&] { stack.ExitStack(false); }},
    };
    // Keeps a in place for the back key and for ExitStack(false), which would otherwise go on to
    // close it after b.
    a.mayBeLeft = false;
    b.enterSeconds = 1;
    for (const auto& [name, leave] : ways) {
        a.Open();
        RunFrames(3);
        b.Open();
        RunFrames(2);
        TakeLog();
        // Only two frames of b's second have passed, so b never had the focus. That is why no "b
        // blur" is expected below.
        leave();
        EXPECT_TRUE(stack.IsTop(a)) << name;
        RunFrames(20);
        EXPECT_THAT(TakeLog(), UnorderedElementsAre("b gone", "a focus")) << name;
        EXPECT_FALSE(b.Visibility()) << name;
    }
}

TEST_F(UIStackTest, AScreenMayOpenTheNextOneAsItComesOrGoes) {
    // Runs inside a.Close(), so b is already on top when that call returns. The check for a keeps
    // the handler from opening b again when another screen closes.
    stack.onBackstack = [&](IStackableUI& closed) {
        if (&closed == &a) b.Open();
    };
    a.Open();
    RunFrames(3);
    a.Close();
    EXPECT_TRUE(stack.IsTop(b));
    RunFrames(5);
    EXPECT_THAT(TakeLog(), ElementsAre("a focus", "a blur", "a gone", "b focus"));
}

TEST_F(UIStackTest, TheTopScreenHasTheFocusWhateverCameAndWentMeanwhile) {
    // Half of the range lies below 0 and is cut off, so about every second duration is 0: -0.2
    // becomes 0, while 0.3 stays. Screens with and without a wait thus meet in one round.
    const auto seconds = [] { return std::max(GetRandom().Range(-0.4f, 0.4f), 0.0f); };
    std::vector<LoggedScreen*> screens{&a, &b, &c, &Add("full", true), &Add("dims", false, true)};
    std::string story;
    const std::pair<const char*, std::function<void(LoggedScreen&)>> acts[] = {
        {"opens", [](LoggedScreen& screen) { screen.Open(); }},
        {"closes", [](LoggedScreen& screen) { screen.Close(); }},
        {"queues", [](LoggedScreen& screen) { screen.Queue(); }},
        {"key", [&](LoggedScreen&) { user.Strike(Key::Escape); }},
        {"exit", [&](LoggedScreen&) { stack.ExitStack(false); }},
        {"waits", [](LoggedScreen&) { RunFrames(GetRandom().Range(1, 4)); }},
    };
    // The stack isn't emptied between rounds, so each starts from what the last one left. The loop
    // ends at the first round that fails, and its story tells the steps that led there.
    for (int round = 0; round < 300 && !HasFailure(); ++round) {
        story.clear();
        for (LoggedScreen* screen : screens)
            std::tie(screen->prepareSeconds, screen->enterSeconds, screen->leaveSeconds) =
                std::tuple(seconds(), seconds(), seconds());
        for (int i = 0; i < 20; ++i) {
            // The bounds go with the five screens and the six acts, and must change when either
            // list does.
            LoggedScreen& screen = *screens[GetRandom().Range(0, 5)];
            const auto& [name, act] = acts[GetRandom().Range(0, 6)];
            // For "key", "exit" and "waits" the screen's name means nothing, since these acts
            // ignore it.
            story += screen.GetName() + " " + name + ", ";
            act(screen);
        }
        // Lets whatever still comes or goes finish, as the checks below hold only for a stack at
        // rest.
        RunFrames(30);
        for (LoggedScreen* screen : screens) {
            // Compares depths rather than the order of opening: with "full" open at a greater
            // depth than a, a must be hidden, while a screen above "full" stays visible.
            const auto hides = [&](const LoggedScreen* other) {
                return other->isFullscreen && other->IsOpen() && GetDepth(*other) > GetDepth(*screen);
            };
            EXPECT_EQ(screen->hasFocus, stack.IsTop(*screen)) << screen->GetName() << ": " << story;
            EXPECT_EQ(screen->Visibility(), screen->IsOpen() && std::ranges::none_of(screens, hides))
                << screen->GetName() << ": " << story;
        }
    }
}

TEST_F(UIStackTest, AScreenComesBackWhileItLeaves) {
    a.leaveSeconds = 0.5f;
    a.Open();
    RunFrames(3);
    a.Close();
    // The screen is still leaving at this point. The log shows that the leaving runs to its end
    // first, with "a gone" before the second "a focus".
    a.Open();
    RunFrames(20);
    EXPECT_THAT(TakeLog(), ElementsAre("a focus", "a blur", "a gone", "a focus"));
    EXPECT_TRUE(a.Visibility());
}

/// Shows something that isn't there.
class BrokenScreen : public UIController {
    DESCRIBE(BrokenScreen, UIController)
public:
    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override {
        // The empty Ref makes the task fail before the base class is reached, so nothing that the
        // base would do for the opening takes place.
        Ref<SceneObject>()->SetActive(true);
        co_await Super::OnAddToStack();
    }
};
DESCRIBE_MEMBERS(BrokenScreen)

TEST_F(UIStackTest, AScreenThatFailsCanBeLeft) {
    auto& screen = SceneObject::Create("broken", &ui.GetSceneObject()).Add<BrokenScreen>();
    // Hidden beforehand, so that the visibility checked below must come from the stack, which
    // shows the screen in spite of the error.
    screen.GetSceneObject().SetActive(false);
    screen.Open();
    RunFrames(5);
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_TRUE(screen.Visibility());
    // The background is named after the object and its class. It must take a tap even though the
    // opening failed, or the player would be stuck behind it.
    user.Click("InputBlockerForbroken (BrokenScreen)");
    EXPECT_FALSE(stack.IsUIBlockingScreen());
}

TEST_F(UIStackTest, MovesAScreenToTheTopByClosingThoseAbove) {
    for (auto* screen : {&a, &b, &c}) screen->Open();
    RunFrames(3);
    TakeLog();
    a.Open();
    EXPECT_TRUE(stack.IsTop(a));
    RunFrames(5);
    // b leaves without a blur: the three were opened in one go, so only c, the last, ever got the
    // focus.
    EXPECT_THAT(TakeLog(), ElementsAre("c blur", "c gone", "b gone", "a focus"));
    a.Open();
    RunFrames(5);
    EXPECT_THAT(TakeLog(), IsEmpty()) << "it is there already";
}

TEST_F(UIStackTest, FullScreensHideWhatLiesBelowThem) {
    LoggedScreen& lower = Add("lower", true);
    LoggedScreen& upper = Add("upper", true);
    for (auto* screen : {&a, &lower, &b, &upper, &c}) screen->Open();
    RunFrames(3);
    const auto visible = [&] {
        std::string names;
        for (auto* screen : {&a, &lower, &b, &upper, &c}) names += screen->Visibility() ? screen->GetName() + " " : "";
        return names;
    };
    // From bottom to top the stack is a, lower, b, upper, c. Only c lies above the highest
    // full-screen one. No frame runs between closing and checking, so the covers must be updated
    // within Close.
    EXPECT_EQ(visible(), "upper c ");
    upper.Close();
    EXPECT_EQ(visible(), "lower b c ") << "also when it isn't on top";
    EXPECT_TRUE(stack.IsUIFullScreenOpened());
    lower.Close();
    EXPECT_EQ(visible(), "a b c ");
    EXPECT_FALSE(stack.IsUIBlockingScreen());
}

TEST_F(UIStackTest, DimsBehindTheTopmostScreenThatWantsIt) {
    LoggedScreen& lower = Add("lower", false, true);
    LoggedScreen& upper = Add("upper", false, true);
    lower.Open();
    upper.Open();
    // Only one background dims at a time, or the darkness would add up. A full-screen screen above
    // takes it away, too, and closing gives it back to the next one below.
    EXPECT_EQ(GetDimming(lower), 0);
    EXPECT_EQ(GetDimming(upper), 1);
    LoggedScreen& full = Add("full", true);
    full.Open();
    EXPECT_EQ(GetDimming(upper), 0);
    full.Close();
    upper.Close();
    EXPECT_EQ(GetDimming(lower), 1);
    EXPECT_TRUE(stack.IsUIBlockingScreen());

    RunFrames(5);
    const char* background = "InputBlockerForlower (LoggedScreen)";
    user.Click(background);
    EXPECT_THROW(user.Click(background), std::runtime_error) << "it fades, and is in nobody's way";
    RunFrames(10);
    EXPECT_FALSE(lower.IsOpen()) << "a tap beside a dialog cancels it";
    EXPECT_EQ(SceneObject::FindInScene(background), nullptr);
}

TEST_F(UIStackTest, QueuedScreensWaitForFullScreensAndForEachOther) {
    LoggedScreen& full = Add("full", true);
    full.Open();
    for (auto* screen : {&a, &b, &c}) screen->Queue();
    EXPECT_TRUE(stack.IsQueued(a) && stack.IsQueued(b) && stack.IsQueued(c));
    EXPECT_FALSE(a.Visibility());
    // Closing a screen that still waits takes it out of the queue, so it doesn't appear when full
    // goes.
    b.Close();
    full.Close();
    RunFrames(5);
    EXPECT_TRUE(a.IsOpen());
    EXPECT_TRUE(stack.IsQueued(c));

    // Closing works at any position in the stack.
    b.Open();
    // a lies under b here. c waits for a, which came from the queue, and not for whatever is on
    // top.
    a.Close();
    b.Close();
    RunFrames(5);
    EXPECT_TRUE(c.IsOpen());
}

TEST_F(UIStackTest, TheQueueCanBeEmptiedEitherWay) {
    Add("full", true).Open();
    a.Queue();
    b.Queue();
    // Passes over both conditions of the queue, the open full-screen one and the one at a time.
    // The order is kept, so b ends above a.
    stack.EnstackQueue();
    EXPECT_TRUE(stack.IsStacked(a) && stack.IsTop(b));

    c.Queue();
    // A Ref turns false once its object is destroyed, which is seen here after a frame. The
    // reference c must not be used after that.
    const Ref screen = &c;
    stack.ClearEnstackQueue();
    RunFrames(1);
    EXPECT_FALSE(screen);
}

TEST_F(UIStackTest, ExitClosesWhatMayBeLeft) {
    a.mayBeLeft = false;
    for (auto* screen : {&a, &b, &c}) screen->Open();
    RunFrames(3);
    TakeLog();
    stack.ExitStack(false);
    EXPECT_TRUE(stack.IsTop(a));
    RunFrames(3);
    EXPECT_THAT(TakeLog(), ElementsAre("c blur", "c gone", "b gone", "a focus"));

    for (auto* screen : {&b, &c}) screen->Open();
    // Stops the loop after its first step: c is closed and b stays, although the exit is forced.
    stack.onBackstack = [this](IStackableUI&) { stack.InterruptExitStack(); };
    stack.ExitStack(true);
    EXPECT_TRUE(stack.IsTop(b)) << "whoever hears of it can stop it";
    // Without this the handler would interrupt the next exit as well. The earlier interruption
    // itself doesn't carry over.
    stack.onBackstack.Clear();
    stack.ExitStack(true);
    EXPECT_FALSE(a.IsOpen());
}

TEST_F(UIStackTest, TheBackKeyClosesScreensAndAtLastAsksToQuit) {
    std::vector<Dialog> dialogs;
    // Catches the questions instead of showing them, so the test can count them and answer when it
    // likes.
    GetGameScreens().showDialog = [&](const Dialog& dialog) { dialogs.push_back(dialog); };
    a.mayBeLeft = false;
    a.Open();
    b.Open();
    user.Strike(Key::Escape);
    EXPECT_FALSE(b.IsOpen());
    EXPECT_THAT(dialogs, IsEmpty());

    user.Strike(Key::Escape);
    user.Strike(Key::Escape);
    ASSERT_EQ(dialogs.size(), 1) << "it asks once at a time";
    dialogs[0].onAnswer(false);
    user.Strike(Key::Escape);
    EXPECT_EQ(dialogs.size(), 2);
    EXPECT_TRUE(a.IsOpen());

    // Leaves the second question unanswered. Once a screen has opened and closed over a, the back
    // key may ask again; otherwise a lost answer would silence it for good.
    b.Open();
    stack.MoveToTop(a);
    user.Strike(Key::Escape);
    EXPECT_EQ(dialogs.size(), 3) << "the last one was closed without an answer";
    stack.ExitStack(true);
    user.Strike(Key::Escape);
    EXPECT_EQ(dialogs.size(), 4);

    std::vector<bool> answers;
    // The answer goes to this callback, so a true one doesn't end the program.
    stack.OnExiting([&](bool quits) { answers.push_back(quits); });
    dialogs.back().onAnswer(true);
    EXPECT_THAT(answers, ElementsAre(true)) << "who asks decides what follows";
}

TEST_F(UIStackTest, TheBackKeyLeavesNoScreenWhoseRequestKeepsFingersOut) {
    a.Open();
    RunFrames(2);
    LoadingSpinner::Show();
    InputBlockerManager::Instance().Block(InputBlockReason::UI_SERVER_REQUEST, 30);
    user.Strike(Key::Escape);
    EXPECT_TRUE(a.IsOpen());
    // The spinner is still shown, but only the block held the back key off. The key now reaches
    // the screen below the spinner.
    InputBlockerManager::Instance().UnBlock(InputBlockReason::UI_SERVER_REQUEST);
    user.Strike(Key::Escape);
    EXPECT_FALSE(a.IsOpen()) << "the spinner lies over it";
}

TEST_F(UIStackTest, BringsBackOnlyTheContainersThatShouldBeSeen) {
    const auto isSeen = [](const Ref<SceneObject>& container) { return container->Get<Panel>()->GetAlpha() > 0; };
    ui.ShowRegularHUD(true, 0);
    // Hides the container without changing that the HUD should be seen, which is what
    // RevertContainers goes by. Fade times of 0 make the alpha right without running frames.
    ui.ShowContainers(eContainers::HUD_Static, false, 0);
    EXPECT_FALSE(isSeen(ui.hudStaticContainer));
    stack.RevertContainers(0);
    EXPECT_TRUE(isSeen(ui.hudStaticContainer));

    ui.ShowRegularHUD(false, 0);
    stack.RevertContainers(0);
    EXPECT_FALSE(isSeen(ui.hudStaticContainer));
}

TEST_F(UIStackTest, TheBackKeyClosesTheBoxInsideAScreenFirst) {
    SceneObject& box = SceneObject::Create("rules", &a.GetSceneObject());
    auto& cross = SceneObject::Create("backButton", &box).Add<Button>();
    cross.onClick.Add({&box, [&box] { box.SetActive(false); }});
    a.Open();
    RunFrames(2);
    // The first strike clicks the cross in the box and leaves the screen alone. With the box
    // inactive, the second one closes the screen.
    user.Strike(Key::Escape);
    EXPECT_FALSE(box.IsActive());
    EXPECT_TRUE(a.IsOpen());
    user.Strike(Key::Escape);
    EXPECT_FALSE(a.IsOpen());
}

TEST_F(UIStackTest, APressThatWasMeantForAClosedScreenDoesntClickTheOneBelow) {
    SceneObject& button = SceneObject::Create("send", &b.GetSceneObject());
    button.Add<Widget>().SetSize(100, 100);
    button.Add<Button>();
    FitCollider(button);
    a.Open();
    b.Open();
    RunFrames(3);
    user.Click("send");
    // After this second the press is old enough for a. Closing b makes the same spot too soon
    // again, so the time counts from the closing and not only from the press.
    user.Wait(1);
    const auto isTooSoon = [&] { return UIEvents::IsTooSoon(a.GetSceneObject(), UIEvents::LastPosition()); };
    EXPECT_FALSE(isTooSoon());
    b.Close();
    EXPECT_TRUE(isTooSoon());
}

TEST_F(UIStackTest, ScreensThatAreDestroyedLeaveTheStack) {
    a.Open();
    LoggedScreen& full = Add("full", true);
    full.enterSeconds = 1;
    full.Open();
    RunFrames(2);
    // full is destroyed while it still comes in, and its OnDestroyed tells the base class nothing.
    // The stack has to notice by itself, or a would stay hidden.
    Destroy(&full.GetSceneObject());
    RunFrames(20);
    EXPECT_TRUE(stack.IsTop(a));
    EXPECT_TRUE(a.Visibility());
    EXPECT_FALSE(stack.IsUIFullScreenOpened());
}

// The places that screens and effects are drawn at

TEST_F(UIStackTest, ScreensAreDrawnOverEachOtherAndKeepTheirInnerOrder) {
    Panel& lower = *a.GetSceneObject().Get<Panel>();
    Panel& upper = SceneObject::Create("upper", &a.GetSceneObject()).Add<Panel>();
    Panel& beside = SceneObject::Create("beside", &a.GetSceneObject()).Add<Panel>();
    // upper is created before beside but has the higher sorting order, so the result can't come
    // from the order of creation.
    upper.sortingOrder = 2;
    upper.depth = 5;
    beside.depth = 4;
    auto& effect = SceneObject::Create("effect", &a.GetSceneObject()).Add<ParticleSystem>();
    effect.GetSceneObject().Get<Renderer>()->sortingOrder = 1;
    a.Open();
    // The screen starts at 10, and inner sorting orders are added to that: 10 + 2 = 12 for upper
    // and 10 + 1 = 11 for the effect. In the same way beside gets the depth 10 + 4 = 14.
    EXPECT_EQ(std::pair(lower.depth, lower.sortingOrder), std::pair(10, 10));
    EXPECT_EQ(lower.startingRenderQueue, 3011);
    EXPECT_EQ(std::pair(beside.depth, beside.sortingOrder), std::pair(14, 10));
    EXPECT_EQ(std::pair(upper.depth, upper.sortingOrder), std::pair(214, 12));
    EXPECT_EQ(effect.GetSceneObject().Get<Renderer>()->sortingOrder, 11);
    EXPECT_EQ(stack.GetTopSortingOrder(a), 12);

    b.dims = true;
    b.Open();
    const Panel& dialog = *b.GetSceneObject().Get<Panel>();
    // a reaches up to depth 214 and order 12, so the background of b takes 215, its panel 216, and
    // its order is 13.
    EXPECT_EQ(stack.GetPanelBlocker(b)->Get<Panel>()->depth, 215);
    EXPECT_EQ(std::pair(dialog.depth, dialog.sortingOrder), std::pair(216, 13));

    // A depth of one's own changes nothing for the others, and a closed screen gives its depths back.
    UIStack::Open(c, 2000);
    EXPECT_EQ(c.GetSceneObject().Get<Panel>()->depth, 2000);
    c.Close();
    b.Close();
    c.Open();
    // Again the first depth after a's 214. Neither the 2000 nor what b had taken is left over.
    EXPECT_EQ(c.GetSceneObject().Get<Panel>()->depth, 215);
}

TEST_F(UIStackTest, WhatAScreenGetsLaterLiesOverIt) {
    a.Open();
    b.Open();
    c.Open();
    Panel& late = SceneObject::Create("late", &b.GetSceneObject()).Add<Panel>();
    // Counts from the panel of the screen, not from 0. The frames below are needed, as the stack
    // finds new panels only while it runs.
    late.depth = 3;
    RunFrames(2);
    const Panel& panel = *b.GetSceneObject().Get<Panel>();
    EXPECT_EQ(std::pair(late.depth, late.sortingOrder), std::pair(panel.depth + 3, panel.sortingOrder));
}

TEST_F(UIStackTest, EffectsAreDrawnOverOpenScreensUntilTheseClose) {
    a.Open();
    SceneObject& flash = SceneObject::Create("flash");
    flash.Add<ParticleSystem>();
    auto& renderer = *flash.Get<Renderer>();
    stack.PushVFX(flash);
    b.Open();
    EXPECT_EQ(stack.GetTopSortingOrder(b), 11) << "what shows nothing takes no place";
    b.Close();

    // With materials the effect does take a place: order 11 over a's 10. Its second material gets
    // render queue 3012, so b, opened next, starts at 3013 with order 12.
    renderer.sharedMaterials = {&NewAsset<Material>("fire"), &NewAsset<Material>("smoke")};
    stack.PushVFX(flash);
    EXPECT_EQ(renderer.sortingOrder, 11);
    EXPECT_EQ(renderer.GetMaterials()[1]->renderQueue, 3012);
    b.Open();
    EXPECT_EQ(stack.GetTopSortingOrder(b), 12);
    EXPECT_EQ(b.GetSceneObject().Get<Panel>()->startingRenderQueue, 3013);
    b.Close();
    a.Close();
    b.Open();
    EXPECT_EQ(stack.GetTopSortingOrder(b), 10) << "the effect went with the screen below it";
}

}  // namespace
}  // namespace game
