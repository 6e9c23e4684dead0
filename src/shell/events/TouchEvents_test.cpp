/*
 * Checks which positions and phase the constructors of touch events set, and that the event bus
 * delivers an event to listeners of its exact type.
 */
#include "shell/events/TouchEvents.h"

#include "engine/testing/SceneTest.h"
#include "shell/events/EventManager.h"

namespace game {
namespace {

class TouchEventsTest : public engine::SceneTest {};

TEST_F(TouchEventsTest, SayWhereTheFingerIs) {
    const Vec3 screen(10, 20, 0), ground(1, 0, 1);
    auto& tree = SceneObject::Create("tree");
    tree.SetPosition({4, 5, 6});

    const TouchStartEvent onTree(screen, &tree, ground);
    EXPECT_EQ(onTree.position, Vec3(4, 5, 6));
    EXPECT_EQ(onTree.groundPosition, ground);
    // Without a target the base constructor would leave the position at 0; DoubleTapEvent replaces
    // it with the ground.
    EXPECT_EQ(TapEvent(screen, nullptr, ground).position, ground);
    EXPECT_EQ(TouchEndEvent(screen, ground).position, ground);
    EXPECT_EQ(TouchEndEvent(screen).touchEventType, eTouchEventType::End);
    // The middle of (0, 0, 0) and (10, 20, 0).
    EXPECT_EQ(TwoFingerTouchUpdateEvent(Vec3(0), screen).center.screenPosition, Vec3(5, 10, 0));
}

TEST_F(TouchEventsTest, EachPhaseHasListenersOfItsOwn) {
    std::string heard;
    // This listener must stay silent: if the bus also delivered to base types, the text would
    // contain "any ".
    EventManager::AddListener<TouchEvent>([&](auto&) { heard += "any "; });
    EventManager::AddListener<TouchUpdateEvent>([&](auto& event) { heard += event.hasValidNavPoint ? "ground" : ""; });
    EventManager::Raise(TouchStartEvent(Vec3(0)));
    EventManager::Raise(TouchUpdateEvent(Vec3(0)));
    EXPECT_EQ(heard, "ground");
}

}  // namespace
}  // namespace game
