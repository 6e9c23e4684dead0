/*
 * Turns each frame's input into hook calls on scene objects. One shared source goes through the
 * touches, then the mouse, then the struck keys, and keeps touches, selection, hover and the last
 * click from frame to frame. A touch passes from Press through Move to Release, where it is
 * settled whether it ends as a drop, a click or neither. Hooks run between these steps and may
 * hide or destroy objects, so state is mostly changed before a hook is called and objects are held
 * by Ref. The static functions at the end read this source or pass calls on to it.
 */
#include "engine/ui/events/UIEvents.h"

#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/CallHook.h"
#include "engine/ui/events/EventCamera.h"
#include "engine/ui/events/HitTest.h"
#include "engine/ui/events/TakesQuickClicks.h"

#include <algorithm>
#include <memory>
#include <type_traits>

namespace engine {

namespace {

// How far the pointer may tremble before a press becomes a drag, in pixels of a screen that is 1,280 high.
constexpr float kMouseSlack = 4;
// Also the radius within which IsTooSoon takes two clicks to be at the same place, whatever the
// control scheme.
constexpr float kFingerSlack = 24;
constexpr double kDoubleClickSeconds = 0.35;
/// Nobody sees what a click has uncovered, and decides to click that, in less time.
constexpr double kGlanceSeconds = 0.3;
constexpr double kTooltipSeconds = 1;

class EventSource {
public:
    // Touches go first because FollowMouse does nothing while one is left. Keys go last, so they
    // reach an object that a tap has selected in the same frame.
    void Run() {
        for (const Touch& touch : GetInput().GetTouches()) Follow(touch);
        FollowMouse();
        SendKeys();
    }

    // Skips the slack test and sends no OnDrag itself. Later moves then report just their own
    // delta, not the whole way since the press.
    void BeginDrag(int finger) {
        const auto found = std::ranges::find(touches, finger, [](auto& touch) { return touch->finger; });
        if (found == touches.end() || (*found)->isDragging) return;
        currentTouch = *found;
        StartDrag(*currentTouch);
        currentTouch = nullptr;
    }

    void Select(const Ref<SceneObject>& object) {
        if (selected == object) return;
        const Ref<SceneObject> before = std::exchange(selected, object);
        CallHook(before, &Component::OnSelect, false);
        // The hook of the deselected object may have selected another one.
        if (selected == object) CallHook(object, &Component::OnSelect, true);
    }

    // After a click on a box that hides itself, a tap 5 pixels away and 0.1 seconds later is too
    // soon for the page below, but one after 0.4 seconds counts. The clicked object itself passes,
    // so quick taps on one button all count.
    bool IsTooSoon(const SceneObject& object, const Vec2& place) const {
        const bool isHere = !IsBeyondSlack(place - lastClick.place, kFingerSlack);
        // Lists also fill a cell again if its entry is the same. Quick clicks on one of its buttons shall count then.
        const double since = lastClick.refilled == &object ? lastClick.time : lastClick.changeTime;
        const bool isQuick = GetClock().RealTime() - since < kGlanceSeconds;
        return isHere && isQuick && lastClick.object != &object && !object.Get<TakesQuickClicks>();
    }

    // With the object cleared, even the one just clicked is no longer exempt from the pause, and
    // its next click can't be a double click. A second call before another click returns early, so
    // it doesn't prolong the pause.
    void ForgetClick(const SceneObject& cell) {
        const SceneObject* clicked = lastClick.object.Get();
        if (!clicked || !(clicked == &cell || clicked->IsBelow(cell))) return;
        // A cell that was hidden comes back with another entry.
        lastClick.refilled = clicked->IsActiveInTree() ? lastClick.object : nullptr;
        lastClick.object = nullptr;
        lastClick.changeTime = GetClock().RealTime();
    }

    // Shared pointers keep a UITouch at its address while the vector changes, and let currentTouch
    // hold it after Release has erased it here.
    std::vector<std::shared_ptr<UITouch>> touches;
    std::shared_ptr<UITouch> currentTouch;
    Vec2 lastPosition{0};
    Hit lastHit;
    Ref<SceneObject> selected;
    Key currentKey = Key::None;

private:
    /// The last click that counted.
    struct LastClick {
        Ref<SceneObject> object;
        Vec2 place{0};
        double time = -1;
        bool isDouble = false;
        /// When the place got other content, and the clicked object if that is still shown there.
        double changeTime = -1;
        Ref<SceneObject> refilled;
    };

    // Scales the slack without a division: on a screen 640 high, a slack of 24 is reached at 12
    // pixels. The limit itself counts as beyond.
    static bool IsBeyondSlack(const Vec2& way, float slack) {
        return glm::length(way) * 1280 >= slack * float(GetInput().GetScreenHeight());
    }

    Ref<SceneObject> Find(const Vec2& position) {
        lastPosition = position;
        lastHit = FindHit(position, GetInput().GetScheme());
        return lastHit.object;
    }

    void Follow(const Touch& finger) {
        if (finger.phase == TouchPhase::Began) touches.push_back(std::make_shared<UITouch>(finger.finger));
        const auto found = std::ranges::find(touches, finger.finger, [](auto& touch) { return touch->finger; });
        // A finger whose touch was ended early, as by a camera switched off, may still be down.
        // Its further phases end here.
        if (found == touches.end()) return;
        currentTouch = *found;
        if (finger.phase == TouchPhase::Began) {
            Press(*currentTouch, finger.position);
        } else if (finger.phase == TouchPhase::Canceled || IsShutOut(*currentTouch)) {
            // With nothing below it, Release still sends OnDragEnd and OnPress(false), but no
            // object gets OnDragOut, OnDrop or a click.
            currentTouch->mayClick = false;
            currentTouch->current = nullptr;
            Release(*currentTouch);
        } else {
            // The last position counts too, so Release compares the pressed object with what lies
            // below the finger as it lifts.
            Move(*currentTouch, finger);
            if (finger.phase == TouchPhase::Ended) Release(*currentTouch);
        }
        currentTouch = nullptr;
    }

    static bool IsShutOut(const UITouch& touch) {
        // A press that no camera saw is never shut out. This must be told apart from a camera that
        // was given and has since been destroyed.
        if (!touch.camera.GetLife().WasGiven()) return false;
        return !touch.camera || !touch.camera->IsActiveAndEnabled() || !touch.camera->Takes(GetInput().GetScheme());
    }

    void Press(UITouch& touch, const Vec2& position) {
        HideTooltip();
        touch.start = touch.position = position;
        touch.pressed = touch.current = Find(position);
        touch.camera = lastHit.camera;
        if (selected != touch.pressed) Select(nullptr);
        CallHook(touch.pressed, &Component::OnPress, true);
    }

    void Move(UITouch& touch, const Touch& finger) {
        touch.position = finger.position;
        // Objects also appear and disappear below a finger that rests.
        const Ref<SceneObject> before = std::exchange(touch.current, Find(touch.position));
        if (touch.isDragging && before != touch.current) {
            CallHook(before, &Component::OnDragOut, touch.dragged);
            CallHook(touch.current, &Component::OnDragOver, touch.dragged);
        }
        if (finger.delta == Vec2(0)) return;
        Vec2 delta = finger.delta;
        if (!touch.isDragging) {
            const float slack = GetInput().GetScheme() == ControlScheme::Touch ? kFingerSlack : kMouseSlack;
            // The first drag reports the whole way since the press, so that the object stays below the finger.
            delta = touch.position - touch.start;
            // Measures the distance from the start, not the path, so trembling back and forth
            // doesn't add up. A press on nothing never becomes a drag.
            if (!touch.pressed || !IsBeyondSlack(delta, slack)) return;
            StartDrag(touch);
        }
        CallHook(touch.dragged, &Component::OnDrag, delta);
    }

    // The flags and the dragged object are set before OnDragStart, so its hook can replace the
    // dragged object, and a BeginDrag from there does nothing.
    void StartDrag(UITouch& touch) {
        touch.isDragging = true;
        touch.mayClick = false;
        touch.dragged = touch.pressed;
        CallHook(touch.pressed, &Component::OnDragStart);
        CallHook(touch.current, &Component::OnDragOver, touch.dragged);
    }

    // Erases the touch before any hook runs, so the caller must hold it elsewhere, as Follow does
    // through currentTouch.
    void Release(UITouch& touch) {
        std::erase_if(touches, [&](auto& other) { return other.get() == &touch; });
        if (touch.isDragging) {
            CallHook(touch.current, &Component::OnDragOut, touch.dragged);
            CallHook(touch.dragged, &Component::OnDragEnd);
        }
        CallHook(touch.pressed, &Component::OnPress, false);
        // Checked only after OnPress(false), whose hook may have hidden or destroyed the object.
        // IsShown must stand before IsTooSoon, which dereferences it.
        if (touch.isDragging) {
            if (touch.current != touch.dragged) CallHook(touch.current, &Component::OnDrop, touch.dragged);
        } else if (touch.mayClick && touch.pressed == touch.current && IsShown(touch.pressed) &&
                   !IsTooSoon(*touch.pressed, touch.position)) {
            Select(touch.pressed);
            Click(touch.pressed, touch.position);
        }
    }

    static bool IsShown(const Ref<SceneObject>& object) { return object && object->IsActiveInTree(); }

    void Click(const Ref<SceneObject>& object, const Vec2& place) {
        const double now = GetClock().RealTime();
        const bool isAgain = object == lastClick.object && now - lastClick.time < kDoubleClickSeconds;
        // A double click uses up both taps: four quick taps give click, double, click, double.
        const bool isDouble = isAgain && !lastClick.isDouble;
        // Stored before the hooks, so a ForgetClick called from OnClick finds this click.
        lastClick = {object, place, now, isDouble, now};
        CallHook(object, &Component::OnClick);
        if (isDouble) CallHook(object, &Component::OnDoubleClick);
        // Opening a screen can take long, and the player has seen nothing of it yet.
        lastClick.time = lastClick.changeTime = GetClock().RealTime();
    }

    void FollowMouse() {
        const Input& input = GetInput();
        if (!touches.empty()) return;
        const bool isMouse = input.GetScheme() == ControlScheme::Mouse;
        const Ref<SceneObject> now = isMouse ? Find(input.GetMousePosition()) : nullptr;
        // Moving within the same object also hides the tooltip and restarts its wait.
        if (now != hovered || lastPosition != restingPosition) {
            HideTooltip();
            restingPosition = lastPosition;
            restingSince = GetClock().RealTime();
        }
        if (now != hovered) {
            const Ref<SceneObject> before = std::exchange(hovered, now);
            CallHook(before, &Component::OnHover, false);
            CallHook(now, &Component::OnHover, true);
        }
        if (input.GetWheel() != 0) CallHook(hovered, &Component::OnScroll, input.GetWheel());
        if (input.GetPan() != Vec2(0)) CallHook(hovered, &Component::OnPan, input.GetPan());
        if (hovered && !explained && GetClock().RealTime() - restingSince >= kTooltipSeconds) {
            explained = hovered;
            CallHook(explained, &Component::OnTooltip, true);
        }
    }

    void HideTooltip() { CallHook(std::exchange(explained, nullptr), &Component::OnTooltip, false); }

    void SendKeys() {
        if (!UIEvents::TakesKeys()) return;
        // Iterates over a copy, since a hook may change the struck keys. The selection is read
        // anew for each key, so a hook that moves it redirects the next one.
        for (const Key key : std::vector(GetInput().GetStruckKeys())) {
            currentKey = key;
            CallHook(selected, &Component::OnKey, key);
        }
    }

    Ref<SceneObject> hovered;
    Ref<SceneObject> explained;
    Vec2 restingPosition{0};
    double restingSince = 0;
    LastClick lastClick;
};

Global<EventSource> source;

// Behind "devices", which begins the frame's input.
const FramePart run(Phase::Input, "ui events", [] { source->Run(); });

}  // namespace

UITouch* UIEvents::CurrentTouch() {
    return source->currentTouch.get();
}
void UIEvents::BeginDrag(int finger) {
    source->BeginDrag(finger);
}
Vec2 UIEvents::LastPosition() {
    return source->lastPosition;
}
Vec3 UIEvents::LastWorldPosition() {
    return source->lastHit.point;
}
SceneObject* UIEvents::LastHit() {
    return source->lastHit.object.Get();
}
EventCamera* UIEvents::LastCamera() {
    return source->lastHit.camera.Get();
}

bool UIEvents::IsTooSoon(const SceneObject& object, const Vec2& place) {
    return source->IsTooSoon(object, place);
}
void UIEvents::ForgetClick(const SceneObject& cell) {
    source->ForgetClick(cell);
}

// A finger that was pressed on the UI still counts after sliding off it.
bool UIEvents::IsOverUI() {
    if (source->touches.empty()) return LastHit() && GetInput().GetScheme() == ControlScheme::Mouse;
    // Input is often blocked for a moment. A finger on a button mustn't reach the world behind it then.
    return std::ranges::any_of(source->touches, [](auto& touch) {
        return touch->pressed || touch->current || LiesOnBlockedUI(touch->position, GetInput().GetScheme());
    });
}

SceneObject* UIEvents::Selected() {
    return source->selected.Get();
}
void UIEvents::Select(SceneObject* object) {
    source->Select(object);
}

// Without any EventCamera, keys are accepted.
bool UIEvents::TakesKeys() {
    return !EventCamera::Exists() || std::ranges::any_of(EventCamera::GetAll(), &EventCamera::useKeyboard);
}
Key UIEvents::CurrentKey() {
    return source->currentKey;
}
void UIEvents::SetCurrentKey(Key key) {
    source->currentKey = key;
}

}  // namespace engine
