/*
 * Plays gestures through a simulated user or directly through Input, runs frames, and compares the
 * hooks that were called with the expected ones. AddSquare gives its squares a Witness, which
 * appends a line per event to a shared list; TakeCalls returns that list and empties it, so each
 * check sees just what came since the last one. Some tests ask FindHit directly instead. Time
 * matters throughout: a tap soon after another may become a double click or be refused, which is
 * why many steps wait first.
 */
#include "engine/ui/events/UIEvents.h"

#include "engine/base/Describe.h"
#include "engine/testing/Calls.h"
#include "engine/testing/UITest.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/events/TakesQuickClicks.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

std::string Whole(float number) {
    return std::to_string(int(std::round(number)));
}

/// Writes down each event of its object.
class Witness : public Component {
    DESCRIBE(Witness, Component)
public:
    void OnPress(bool on) override { Note(on ? "press" : "release"); }
    void OnClick() override { Note("click"); }
    void OnDoubleClick() override { Note("double click"); }
    void OnHover(bool on) override { Note(on ? "hover" : "hover off"); }
    void OnSelect(bool on) override { Note(on ? "select" : "deselect"); }
    void OnDragStart() override { Note("drag start"); }
    // Notes the horizontal part alone, so a purely vertical drag reads as "drag 0".
    void OnDrag(Vec2 delta) override { Note("drag " + Whole(delta.x)); }
    void OnDragEnd() override { Note("drag end"); }
    void OnDragOver(SceneObject& dragged) override { Note("below " + dragged.GetName()); }
    void OnDragOut(SceneObject& dragged) override { Note("no longer below " + dragged.GetName()); }
    void OnDrop(SceneObject& dropped) override { Note("gets " + dropped.GetName()); }
    void OnScroll(float steps) override { Note("scroll " + Whole(steps)); }
    void OnPan(Vec2 delta) override { Note("pan " + Whole(delta.x)); }
    void OnKey(Key key) override { Note(ToText(key)); }
    void OnTooltip(bool on) override { Note(on ? "tooltip" : "tooltip off"); }

private:
    // Puts the object's name first, as in "a click" or "b gets a", so one list shows the order of
    // events across several objects.
    void Note(const std::string& event) { Calls().push_back(GetName() + " " + event); }
};
DESCRIBE_MEMBERS(Witness)

class UIEventsTest : public UITest {
protected:
    // Of two squares at one place, the one with the greater depth lies on top and gets the hit.
    SceneObject& AddSquare(const char* name, SceneObject& parent, const Vec2& place, int depth = 0) {
        auto& square = AddWidget(name, place);
        square.SetDepth(depth);
        square.GetSceneObject().SetParent(&parent, false);
        square.GetSceneObject().Add<Witness>();
        return square.GetSceneObject();
    }
};

TEST_F(UIEventsTest, AFingerThatLiesStillDoesntClickWhatWasHiddenOrCovered) {
    SceneObject& button = AddSquare("button", root, {0, 0});
    user.Press("button");
    // The window now lies above the button, so the release finds another object than the press
    // did. The button is let go, and neither of them is clicked.
    SceneObject& window = AddSquare("window", root, {0, 0}, 1);
    user.Release();
    EXPECT_THAT(TakeCalls(), ElementsAre("button press", "button release"));

    DestroyNow(&window);
    user.Press("button");
    // Once inactive, the button doesn't even get its release.
    button.SetActive(false);
    user.Release();
    EXPECT_THAT(TakeCalls(), ElementsAre("button press"));
    // Selection comes with a click that counts, not with the press.
    EXPECT_EQ(UIEvents::Selected(), nullptr);
}

TEST_F(UIEventsTest, ADestroyedWindowIsOutOfReachAtOnce) {
    SceneObject& window = AddWidget("window").GetSceneObject();
    window.Add<Panel>();
    AddSquare("button", window, {0, 0}, 1);
    const Vec2 middle = UIRoot::ToPixels(window.GetPosition());
    EXPECT_EQ(FindHit(middle, ControlScheme::Touch).object, window.FindPath("button"));
    // No frame runs between this and the next FindHit, so the button inside must be out of reach
    // without waiting for one.
    Destroy(&window);
    EXPECT_FALSE(FindHit(middle, ControlScheme::Touch).object);
}

TEST_F(UIEventsTest, AGestureGivesItsEventsInOrder) {
    struct Case {
        const char* gesture;
        // A plain function pointer, so the lambdas below can't capture anything and work through
        // the user or GetInput().
        void (*act)(TestUser&);
        std::vector<std::string> events;
    };
    const Case cases[] = {
        {"a tap", [](TestUser& user) { user.Click("a"); }, {"a press", "a release", "a select", "a click"}},
        {"two taps",
         [](TestUser& user) { user.DoubleClick("a"); },
         {"a press", "a release", "a select", "a click", "a press", "a release", "a click", "a double click"}},
        {"two slow taps",
         [](TestUser& user) {
             user.Click("a");
             // Longer than the 0.35 seconds of a double click. The second tap gives no "a select",
             // because a is still selected.
             user.Wait(0.4f);
             user.Click("a");
         },
         {"a press", "a release", "a select", "a click", "a press", "a release", "a click"}},
        {"a tap with a trembling finger",
         [](TestUser& user) {
             user.Press("a");
             // About 11.3 pixels, which is under the finger slack of 24 on a screen 1,280 high, so
             // the press stays a tap.
             user.MoveBy({8, 8});
             user.Release();
         },
         {"a press", "a release", "a select", "a click"}},
        {"a tap elsewhere",
         [](TestUser& user) {
             user.Click("a");
             user.Click("b");
         },
         {"a press", "a release", "a select", "a click", "a deselect", "b press", "b release", "b select", "b click"}},
        {"a drag on the spot",
         [](TestUser& user) {
             user.Press("a");
             // These 20 pixels stay within the slack and give no event. The next 20 exceed it, and
             // the first drag reports all 40 at once. After that each move reports its own delta,
             // here -5.
             user.MoveBy({20, 0});
             user.MoveBy({20, 0});
             user.MoveBy({-5, 0});
             user.Release();
         },
         {"a press", "a drag start", "a below a", "a drag 40", "a drag -5", "a no longer below a", "a drag end",
          "a release"}},
        {"a drop on another",
         [](TestUser& user) {
             user.Press("a");
             // Move looks up what lies below before it starts the drag, so b is the first to get
             // OnDragOver, and a never does.
             user.MoveTo("b");
             user.Release();
         },
         {"a press", "a drag start", "b below a", "a drag 200", "b no longer below a", "a drag end", "a release",
          "b gets a"}},
        {"a drag that the system takes away",
         [](TestUser& user) {
             user.Press("a");
             user.MoveTo("b");
             // Unlike the drop above, b gets neither OnDragOut nor OnDrop, while a still gets its
             // drag end and release.
             GetInput().Cancel(0);
             user.Wait(0.1f);
         },
         {"a press", "a drag start", "b below a", "a drag 200", "a drag end", "a release"}},
        {"the mouse comes, rests, scrolls and leaves",
         [](TestUser& user) {
             user.scheme = ControlScheme::Mouse;
             // Both are needed: the user acts by its own scheme, while UIEvents reads the one in
             // Input.
             GetInput().SetScheme(ControlScheme::Mouse);
             user.MoveTo("a");
             user.Wait(1.1f);
             user.TurnWheel("a", -2);
             // Panned before the move, yet b gets it, since the hover changes before wheel and pan
             // are sent.
             GetInput().Pan({3, 0});
             user.MoveTo("b");
         },
         {"a hover", "a tooltip", "a scroll -2", "a tooltip off", "a hover off", "b hover", "b pan 3"}},
        {"keys go to what is selected",
         [](TestUser& user) {
             // Nothing is selected yet, so Tab leaves no trace in the expected events.
             user.Strike(Key::Tab);
             user.Click("a");
             user.Strike(Key::Return);
         },
         {"a press", "a release", "a select", "a click", "a Return"}},
    };
    AddSquare("a", root, {0, 0});
    AddSquare("b", root, {200, 0});
    for (const Case& gesture : cases) {
        SCOPED_TRACE(gesture.gesture);
        user.scheme = ControlScheme::Touch;
        GetInput().SetScheme(ControlScheme::Touch);
        // Lets the last click of the previous case grow old. Otherwise the first tap on a could
        // count as the second half of a double click.
        user.Wait(1);
        UIEvents::Select(nullptr);
        // Comes after the deselection, which may itself have noted an event.
        TakeCalls();
        gesture.act(user);
        EXPECT_THAT(TakeCalls(), ElementsAreArray(gesture.events));
    }
}

TEST_F(UIEventsTest, ASecondTapDoesntClickWhatTheFirstHasUncovered) {
    AddSquare("page", root, {0, 0});
    const Ref<SceneObject> box = &AddSquare("box", root, {0, 0}, 1);
    // The box hides itself when clicked and so uncovers the page, which lies at the same place.
    EventListener::Get(*box).onClick.Add([](SceneObject& clicked) { clicked.SetActive(false); });
    // Taps at an offset in pixels from the middle and tells whether any click was noted. Its two
    // frames take 0.1 seconds, so taps in a row fall within the pause of 0.3 seconds.
    const auto tap = [](const Vec2& place) {
        TakeCalls();
        GetInput().PressFinger(0, UIRoot::ToPixels(Vec3(0)) + place);
        GetInput().Release(0);
        RunFrames(2, 0.05f);
        const auto calls = TakeCalls();
        // "double click" ends this way too, so both kinds count.
        return std::ranges::any_of(calls, [](const std::string& call) { return call.ends_with(" click"); });
    };
    const auto openBox = [&] {
        user.Wait(1);
        box->SetActive(true);
        EXPECT_TRUE(tap({0, 0}));
    };
    openBox();
    // About 7 pixels away, which is still the same place.
    EXPECT_FALSE(tap({5, 5})) << "too soon";
    user.Wait(0.3f);
    // The refused tap wasn't stored as a click, so the pause has been running since the click on
    // the box and is over by now.
    EXPECT_TRUE(tap({0, 0})) << "the player has seen the page";
    EXPECT_TRUE(tap({0, 0}) && tap({0, 0}) && tap({0, 0})) << "quick taps on one object all count";
    openBox();
    // 40 pixels are beyond the radius of 24 on a screen 1,280 high, so the pause doesn't apply.
    EXPECT_TRUE(tap({40, 0})) << "at another place";

    user.Wait(1);
    EXPECT_TRUE(tap({0, 0}));
    // The page lies below root, so its click is forgotten. Without this call the next tap would
    // count, being on the same object.
    UIEvents::ForgetClick(root);
    EXPECT_FALSE(tap({0, 0})) << "a list shows another entry there";

    // Leaves about 0.4 seconds between the click and the refill, so it matters which of the two
    // times IsTooSoon measures from.
    const auto refillLater = [&] {
        user.Wait(1);
        EXPECT_TRUE(tap({0, 0}));
        user.Wait(0.3f);
        UIEvents::ForgetClick(root);
    };
    refillLater();
    // The page is the clicked object and still shown, so its pause runs from the click and is
    // over.
    EXPECT_TRUE(tap({0, 0})) << "the cell may show the same entry";
    refillLater();
    box->SetActive(true);
    // The box wasn't the one clicked, so its pause runs from the refill, which has only just
    // happened.
    EXPECT_FALSE(tap({0, 0})) << "the cell has got another button only now";

    root.FindPath("page")->Add<TakesQuickClicks>();
    openBox();
    // The same quick tap as the first one refused above, but now the mark on the page lets it
    // through.
    EXPECT_TRUE(tap({0, 0})) << "coins lie on each other";
}

TEST_F(UIEventsTest, TheTopmostObjectIsHit) {
    auto& low = AddSquare("low", root, {0, 0}, 5);
    auto& high = AddSquare("high", root, {0, 0}, 6);
    auto& sorted = SceneObject::Create("sorted", &root);
    // The sorting order outranks a panel's depth: this beats the panel of depth 100 below.
    sorted.Add<Panel>().sortingOrder = 1;
    auto& above = AddSquare("above", sorted, {0, 0}, 0);
    auto& deeper = SceneObject::Create("deeper", &root);
    // A panel's depth outranks that of widgets: a square of depth 0 in here beats one of depth 6
    // outside.
    deeper.Add<Panel>().depth = 100;
    AddSquare("panel", deeper, {0, 0}, 0);

    // Returns the first event of a tap, or an empty text if nothing was hit. Checking the press is
    // enough, as it comes even when the click is refused as too soon. Deselecting first keeps a
    // "deselect" from being the first event.
    auto hit = [&] {
        UIEvents::Select(nullptr);
        TakeCalls();
        GetInput().PressFinger(0, UIRoot::ToPixels({0, 0, 0}));
        GetInput().Release(0);
        user.Wait(0.1f);
        const auto calls = TakeCalls();
        return calls.empty() ? "" : calls[0];
    };
    // Each one taken away uncovers the next.
    EXPECT_EQ(hit(), "above press");
    above.Get<BoxCollider>()->SetEnabled(false);
    EXPECT_EQ(hit(), "panel press");
    deeper.Get<Panel>()->SetAlpha(0);
    EXPECT_EQ(hit(), "high press");
    high.SetLayer(3);
    auto& camera = SceneObject::Create("camera").Add<EventCamera>();
    // 8 is the bit of layer 3, so this camera sees every layer except the one that high has just
    // moved to.
    camera.eventMask = ~8u;
    EXPECT_EQ(hit(), "low press");
    low.SetActive(false);
    EXPECT_EQ(hit(), "");
}

TEST_F(UIEventsTest, AClearWindowWithAPanelOfItsOwnIsntHit) {
    auto& window = SceneObject::Create("window", &root);
    window.Add<Panel>();
    // The panel itself stays visible. The widget's own alpha must be what takes the window out of
    // reach.
    window.Add<Widget>().SetAlpha(0);
    FitCollider(window);
    const Vec2 middle = UIRoot::ToPixels(window.GetPosition());
    EXPECT_FALSE(FindHit(middle, ControlScheme::Touch).object);
    window.Get<Widget>()->SetAlpha(0.5f);
    EXPECT_EQ(FindHit(middle, ControlScheme::Touch).object, &window);
}

TEST_F(UIEventsTest, ACameraForOneLayerSeesAllThatIsMadeBelowAnObjectOnIt) {
    auto& screen = SceneObject::Create("screen", &root);
    screen.SetLayer(5);
    // The button's layer is never set here. It has to take layer 5 from its parent, or the camera
    // wouldn't see it.
    auto& button = SceneObject::Create("button", &screen);
    button.Add<Witness>();
    button.Add<Widget>();
    FitCollider(button);
    // Lies above the button, but on a layer that the camera's mask leaves out, so it doesn't take
    // the click.
    AddSquare("other", root, {0, 0}, 1);
    SceneObject::Create("camera").Add<EventCamera>().eventMask = 1 << 5;
    user.Click("button");
    EXPECT_THAT(TakeCalls(), testing::Contains("button click"));
}

TEST_F(UIEventsTest, ACameraSeesWhereTheScreenIs) {
    auto& camera = SceneObject::Create("camera").Add<EventCamera>();
    for (const Vec2& pixels : {Vec2(0, 0), Vec2(720, 100), Vec2(13, 1280)}) {
        const Vec3 point = camera.ScreenToWorld(Vec3(pixels, 0));
        EXPECT_NEAR(glm::distance(point, UIRoot::ToWorld(pixels)), 0, 1e-4f);
    }
}

TEST_F(UIEventsTest, WhatAPanelCutsOffIsNotHit) {
    auto& list = SceneObject::Create("list", &root);
    auto& panel = list.Add<Panel>();
    panel.SetClipping(Clipping::SoftClip);
    // The region is centred on the list and 100 high, so it ends 50 above the middle, and the
    // row's centre at 80 is cut off. An offset of 80 moves the visible band to 30 to 130.
    panel.SetBaseClipRegion({{0, 0}, {300, 100}});
    AddSquare("row", list, {0, 80});
    EXPECT_THROW(user.Click("row"), std::runtime_error);
    panel.SetClipOffset({0, 80});
    user.Click("row");
    EXPECT_THAT(TakeCalls(), testing::Contains("row click"));
}

TEST_F(UIEventsTest, TheUserTellsWhatCouldBeTouchedInPlaceOfAWrongPath) {
    auto& list = SceneObject::Create("list", &root);
    AddSquare("row", SceneObject::Create("rows", &list), {0, 0});
    const auto click = [&] { user.Click("list/rows/buy/yes"); };
    // The path is followed as far as it exists, so the message names "rows" and the part that is
    // missing below it.
    EXPECT_THAT(click, testing::ThrowsMessage<std::runtime_error>(
                           "\"rows\" has no \"buy/yes\". What can be touched there:\n    row"));
}

TEST_F(UIEventsTest, SwitchesShutInputOutAndLetGoOfWhatIsPressed) {
    auto& camera = SceneObject::Create("camera").Add<EventCamera>();
    AddSquare("a", root, {0, 0});
    user.Press("a");
    TakeCalls();
    camera.useTouch = camera.useMouse = camera.useKeyboard = false;
    // Gives UIEvents a frame to notice that the camera no longer takes the touch. It lets go of a
    // without a click.
    user.Wait(0.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("a release"));
    EXPECT_THROW(user.Click("a"), std::runtime_error);
    for (const bool isOnObject : {true, false}) {
        // Uses finger 1, because the user's finger is still down. Neither place can be pressed
        // now, so the result rests on whether blocked UI lies there.
        GetInput().PressFinger(1, UIRoot::ToPixels({0, isOnObject ? 0 : 0.8f, 0}));
        RunFrames(1);
        EXPECT_EQ(UIEvents::IsOverUI(), isOnObject) << "the world must get only the touches beside it";
        GetInput().Release(1);
        RunFrames(1);
    }
    UIEvents::Select(SceneObject::FindInScene("a"));
    user.Strike(Key::Return);
    // Selecting from code still works, but the Return doesn't arrive, since the one camera takes
    // no keys.
    EXPECT_THAT(TakeCalls(), ElementsAre("a select"));
    // The finger that is still down presses nothing when the camera opens again.
    camera.useTouch = true;
    user.Release();
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(UIEventsTest, AnObjectMayDestroyItselfWhenPressed) {
    auto& object = AddSquare("a", root, {0, 0});
    // The witness was added before the listener and so still notes the press. At the release, both
    // the pressed object and the one below are gone; they compare as equal, and IsShown is what
    // prevents a click on nothing.
    EventListener::Get(object).onPress.Add([](SceneObject& pressed, bool) { DestroyNow(&pressed); });
    GetInput().PressFinger(0, UIRoot::ToPixels({0, 0, 0}));
    GetInput().Release(0);
    RunFrames(3);
    EXPECT_THAT(TakeCalls(), ElementsAre("a press"));
}

TEST_F(UIEventsTest, ListenersAndTriggersPassEventsOn) {
    auto& object = AddSquare("a", root, {0, 0});
    EventListener::Get(object).onDrag.Add(
        [](SceneObject& dragged, Vec2 delta) { Calls().push_back("heard " + dragged.GetName() + Whole(delta.y)); });
    auto& trigger = object.Add<EventTrigger>();
    // Current() must name this trigger while its callback runs.
    trigger.onRelease.Add([&] { Calls().push_back(EventTrigger::Current() == &trigger ? "triggered" : "unknown"); });
    // Without the witness, the list holds just what the listener and the trigger write.
    DestroyNow(object.Get<Witness>());
    user.Press("a");
    user.MoveBy({0, 100});
    user.Release();
    EXPECT_THAT(TakeCalls(), ElementsAre("heard a100", "triggered"));
}

}  // namespace
}  // namespace engine
