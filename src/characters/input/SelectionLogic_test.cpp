/*
 * Plays fingers, clicks and keys into a simulated world and checks which gesture and button events
 * come out, and in what order. The fixture listens to the touch events and appends their names to
 * one list. Each Take hands that list over and empties it, so an expectation sees only what
 * happened since the previous one. The order of steps within a test therefore matters, and so does
 * the time that passes between two clicks.
 */
#include "characters/testing/WorldTest.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/events/UIEvents.h"
#include "shell/events/StoryEvents.h"

namespace game {
namespace {

using namespace testing;

class GestureTest : public WorldTest {
protected:
    GestureTest() {
        Record<TapEvent>("tap");
        Record<DoubleTapEvent>("double");
        Record<TouchStartEvent>("start");
        Record<TouchUpdateEvent>("update");
        Record<TouchEndEvent>("end");
        Record<FlickEvent>("flick");
        Record<DragFromPlayerGestureStartEvent>("dragStart");
        Record<DragFromPlayerGestureUpdateEvent>("drag");
        Record<DragFromPlayerGestureEndEvent>("dragEnd");
        Record<TwoFingerTouchStartEvent>("twoStart");
    }
    /// An event that repeats in each frame is noted once.
    template <class Event>
    void Record(const std::string& name) {
        // Only the last entry is compared, so update, update gives one entry, while an event that
        // comes back after another one is noted again.
        EventManager::AddListener<Event>([this, name](auto&) {
            if (heard.empty() || heard.back() != name) heard.push_back(name);
        });
    }
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    const Vec3 ground{-3, 0, 5};
    std::vector<std::string> heard;
};

TEST_F(GestureTest, TheLengthOfTouchesAndPausesDecides) {
    Click(ground);
    EXPECT_THAT(Take(), ElementsAre("tap", "end"));
    Click(ground);
    EXPECT_THAT(Take(), ElementsAre("double", "end"));
    // 0.4 seconds is more than the DoubleTapLength of 0.35, so the next click is a single tap
    // again.
    user.Wait(0.4f);
    Click(ground);
    EXPECT_THAT(Take(), ElementsAre("tap", "end"));
    Click(hero.GetPosition() + ground, 8);
    EXPECT_THAT(Take(), ElementsAre("start", "update", "end"));
}

TEST_F(GestureTest, ATapBetweenTwoSlowFramesCounts) {
    GetInput().PressFinger(0, OnScreen(ground));
    // Each frame lasts 0.3 seconds, twice the TapLength of 0.15, so the measured time alone would
    // make this a long touch.
    RunFrame(0.3f);
    GetInput().Release(0);
    RunFrame(0.3f);
    EXPECT_THAT(Take(), ElementsAre("tap", "end"));
}

TEST_F(GestureTest, ADragFromThePlayerDoesNotWalkAndIgnoresASecondFinger) {
    GetInput().PressFinger(0, OnScreen(hero.GetPosition()));
    RunFrames(6, kFrame);
    // The second finger lands while the first is already held on the player, and no twoStart may
    // be heard from then on.
    GetInput().PressFinger(1, OnScreen(-ground));
    GetInput().Move(0, OnScreen(ground));
    RunFrames(3, kFrame);
    GetInput().Release(0);
    RunFrame(kFrame);
    EXPECT_THAT(Take(), ElementsAre("start", "dragStart", "drag", "dragEnd", "end", "flick"));
    EXPECT_TRUE(character.IsIdle());
}

TEST_F(GestureTest, ATouchOnTheUiCostsNoLaterTapEvenIfItsEndIsMissed) {
    auto& button = SceneObject::Create("button", ui.GetSceneObject().FindPath("HUD_Static"));
    button.Add<Widget>();
    button.Add<BoxCollider>().size = {100, 100, 1};
    button.SetLocalPosition({0, -400, 0});
    user.Press("button");
    // Navigation is off just while the finger lifts, so the end of this touch goes by unheard. The
    // click after it must still give a tap.
    PlayerController::LocalPlayerDisableNavigation();
    user.Release();
    PlayerController::LocalPlayerEnableNavigation();
    EXPECT_THAT(Take(), IsEmpty());
    Click(ground);
    EXPECT_THAT(Take(), ElementsAre("tap", "end"));
}

TEST_F(GestureTest, CinematicsAndHighlightsShutGesturesOut) {
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::starting});
    Click(ground);
    EventManager::Raise(CinematicEvent{.type = CinematicEvent::eType::ending});
    SceneObject& npc = SpawnNpc("N001-Variant", -ground).GetSceneObject();
    // With the list filled, the click on the ground is dropped. The later one on the listed object
    // gets through, though of the recorded events only the end is heard.
    SelectionLogic::HighlightedObjects() = {&npc};
    Click(ground);
    EXPECT_THAT(Take(), IsEmpty());
    Click(npc.GetPosition() + worldUp);
    EXPECT_THAT(Take(), ElementsAre("end"));
}

TEST_F(GestureTest, KeysAreButtonsUnlessThePlayerTypes) {
    std::vector<std::pair<int, AbilityButtonEvent::eType>> buttons;
    EventManager::AddListener<AbilityButtonEvent>([&](auto& event) { buttons.emplace_back(event.Index, event.Type); });
    user.Strike(Key::R);
    using enum AbilityButtonEvent::eType;
    EXPECT_THAT(buttons, ElementsAre(Pair(3, Press), Pair(3, Release)));
    PlayerController::LocalPlayerDisableNavigation();
    user.Strike(Key::R);
    // With navigation off the press is dropped but the release still passes, so a button held at
    // that moment can't stay down.
    EXPECT_THAT(buttons, ElementsAre(Pair(3, Press), Pair(3, Release), Pair(3, Release))) << "only lets go";
    PlayerController::LocalPlayerEnableNavigation();

    auto& field = SceneObject::Create("field", ui.GetSceneObject().FindPath("HUD_Static"));
    auto& label = field.Add<Label>();
    field.Add<TextInput>().label = &label;
    UIEvents::Select(&field);
    user.Strike(Key::R);
    user.Strike(Key::W);
    // While the text field is selected, R adds no fourth entry and W doesn't make the character
    // walk.
    EXPECT_THAT(buttons, SizeIs(3));
    EXPECT_TRUE(character.IsIdle());
}

}  // namespace
}  // namespace game
