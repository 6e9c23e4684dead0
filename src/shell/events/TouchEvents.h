#pragma once

#include "engine/base/Enum.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "shell/events/GameEvent.h"

namespace game {

ENUM(eTouchEventType, Start = 0, Update, End)

/// A touch on the world: its position on the screen in pixels, the object and the position that it hits, and the ground
/// below that. Whoever raises the event sets the direction, usually from the player's character to the ground point.
struct FingerEvent : GameEvent {
    Ref<SceneObject> target;
    Vec3 position{0};
    Vec3 groundPosition{0};
    Vec3 screenPosition{0};
    Vec3 direction{0};

    explicit FingerEvent(const Vec3& screen) : screenPosition(screen) {}
    /// The position is the target's, if there is one.
    FingerEvent(const Vec3& screen, SceneObject* target, const Vec3& ground)
        : target(target),
          position(target ? target->GetPosition() : Vec3(0)),
          groundPosition(ground),
          screenPosition(screen) {}
    FingerEvent(const Vec3& screen, const Vec3& world)
        : position(world), groundPosition(world), screenPosition(screen) {}
};

/// Creates the event of one phase from the class that all phases share.
template <class Event, eTouchEventType phase>
struct PhaseOf : Event {
    template <class... Arguments>
    explicit PhaseOf(const Arguments&... arguments) : Event(arguments...) {
        this->touchEventType = phase;
    }
};

/// The common fields of all phases of a one-finger touch.
struct TouchEvent : FingerEvent {
    using FingerEvent::FingerEvent;
    eTouchEventType touchEventType = eTouchEventType::Start;
};
struct TouchStartEvent : PhaseOf<TouchEvent, eTouchEventType::Start> {
    using PhaseOf::PhaseOf;
    /// In pixels, as the device reports it.
    Vec3 deltaPosition{0};
};
struct TouchUpdateEvent : PhaseOf<TouchEvent, eTouchEventType::Update> {
    using PhaseOf::PhaseOf;
    /// Characters can walk to the touched point.
    bool hasValidNavPoint = true;
};
struct TouchEndEvent : PhaseOf<TouchEvent, eTouchEventType::End> {
    using PhaseOf::PhaseOf;
};
struct FlickEvent : PhaseOf<TouchEvent, eTouchEventType::End> {
    FlickEvent(const Vec3& screen, const Vec3& velocity) : PhaseOf(screen), velocity(velocity) {}
    Vec3 velocity;
};

/// A drag that began on the player's own character.
struct DragFromPlayerGestureEvent : FingerEvent {
    using FingerEvent::FingerEvent;
    eTouchEventType touchEventType = eTouchEventType::Start;
};
struct DragFromPlayerGestureStartEvent : PhaseOf<DragFromPlayerGestureEvent, eTouchEventType::Start> {
    using PhaseOf::PhaseOf;
};
struct DragFromPlayerGestureUpdateEvent : PhaseOf<DragFromPlayerGestureEvent, eTouchEventType::Update> {
    using PhaseOf::PhaseOf;
};
struct DragFromPlayerGestureEndEvent : PhaseOf<DragFromPlayerGestureEvent, eTouchEventType::End> {
    using PhaseOf::PhaseOf;
};

/// Without a target, it is a tap on the ground.
struct DoubleTapEvent : FingerEvent {
    using FingerEvent::FingerEvent;
    DoubleTapEvent(const Vec3& screen, SceneObject* target, const Vec3& ground) : FingerEvent(screen, target, ground) {
        if (!target) position = ground;
    }
};
struct TapEvent : DoubleTapEvent {
    using DoubleTapEvent::DoubleTapEvent;
    bool hasValidNavPoint = true;
};

/// Two fingers at once. When the touch starts, only their screen positions are set.
struct TwoFingerTouchEvent : GameEvent {
    FingerEvent finger1;
    FingerEvent finger2;
    /// The middle between them.
    FingerEvent center;
    eTouchEventType touchEventType = eTouchEventType::Start;

    TwoFingerTouchEvent(const Vec3& screen1, const Vec3& screen2)
        : finger1(screen1), finger2(screen2), center((screen1 + screen2) / 2.f) {}
};
struct TwoFingerTouchStartEvent : PhaseOf<TwoFingerTouchEvent, eTouchEventType::Start> {
    using PhaseOf::PhaseOf;
};
struct TwoFingerTouchUpdateEvent : PhaseOf<TwoFingerTouchEvent, eTouchEventType::Update> {
    using PhaseOf::PhaseOf;
};
struct TwoFingerTouchEndEvent : PhaseOf<TwoFingerTouchEvent, eTouchEventType::End> {
    using PhaseOf::PhaseOf;
};

std::string DescribeFinger(const FingerEvent& finger, std::string_view number);

/// The text form of a touch, for logs.
template <std::derived_from<FingerEvent> Event>
std::string ToString(const Event& event) {
    return NameOfType(typeid(Event)) + ": " + DescribeFinger(event, "");
}
template <std::derived_from<TwoFingerTouchEvent> Event>
std::string ToString(const Event& event) {
    return NameOfType(typeid(Event)) + ": " + DescribeFinger(event.finger1, "1") + "; " +
           DescribeFinger(event.finger2, "2");
}

/// The position of a game controller's stick, raised every frame.
struct JoystickAxisEvent : GameEvent {
    float XAxis = 0;
    float YAxis = 0;
};

/// A game controller's button for an ability was pressed.
struct AbilityButtonEvent : GameEvent {
    enum class eType { Press, Release };
    int Index = 0;
    eType Type = eType::Press;
};

/// The game controller's button for automatic attacks was released.
struct AutoAttackButtonEvent : GameEvent {};

}  // namespace game
