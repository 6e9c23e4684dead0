/*
 * Turns reports that come at any time into one steady state per frame. They queue up in events
 * until Advance, which runs in the Input phase, clears what lasts a single frame and hands the
 * queue to the Take overloads. The first one to return false ends this: its report stays in front
 * and holds back all that came later, so the order is kept.
 */
#include "engine/ui/events/Input.h"

#include "engine/base/Global.h"
#include "engine/device/Desktop.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"

#include <algorithm>

namespace engine {

static Global<Input> input;

Input& GetInput() {
    return *input;
}

static const FramePart advance(Phase::Input, "devices", [] { input->Advance(); });

void Input::Move(int finger, const Vec2& position) {
    // A mouse can report a thousand places a second; the frame needs the last.
    if (!events.empty()) {
        // Only the very last report may be replaced, so a movement never jumps over a press or
        // release.
        auto* last = std::get_if<Movement>(&events.back());
        if (last && last->finger == finger) events.pop_back();
    }
    Report(Movement{finger, position});
}

void Input::Resize(int width, int height) {
    ScreenSize& screen = GetScreenSize();
    screen.width = width;
    screen.height = height;
    const float density = GetScreenDensity();
    // Without a usable density, the former dotsPerInch stays.
    if (density > 0) screen.dotsPerInch = density;
}

void Input::Advance() {
    // Relies on Ended and Canceled being the last phases. A lifted touch is seen for one frame and
    // removed here at the start of the next.
    std::erase_if(touches, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
    for (Touch& touch : touches) {
        touch.phase = TouchPhase::Stationary;
        touch.delta = Vec2(0);
    }
    wheel = 0;
    pan = Vec2(0);
    wentDown.clear();
    wentUp.clear();
    struck.clear();
    typed.clear();
    while (!events.empty() && std::visit([&](auto& event) { return Take(event); }, events.front())) events.pop_front();
}

Touch* Input::Find(int finger) {
    const auto touch = std::ranges::find(touches, finger, &Touch::finger);
    return touch == touches.end() ? nullptr : &*touch;
}

bool Input::Take(const Press& press) {
    // A second press of a finger that is still down is dropped. If the finger was lifted in this
    // frame, the press waits until Advance has removed the old touch.
    if (Touch* present = Find(press.finger)) return present->phase < TouchPhase::Ended;
    // The press may take the focus from the input that the text is meant for.
    if (!typed.empty()) return false;

    constexpr double kTapSeconds = 0.3;
    constexpr float kTapPixels = 40;
    const double now = GetClock().RealTime();
    // Each tap is compared with the one before it, so a third quick tap counts 3, while a late or
    // distant one starts again at 1.
    const bool again = now - lastTapTime < kTapSeconds && glm::distance(press.position, lastTapPosition) < kTapPixels;
    lastTapCount = again ? lastTapCount + 1 : 1;
    lastTapTime = now;
    lastTapPosition = press.position;

    scheme = press.scheme;
    if (press.finger == kMouse) mousePosition = press.position;
    touches.push_back({.finger = press.finger, .position = press.position, .tapCount = lastTapCount});
    return true;
}

bool Input::Take(const Movement& movement) {
    if (movement.finger == kMouse) mousePosition = movement.position;
    Touch* touch = Find(movement.finger);
    if (!touch || touch->phase >= TouchPhase::Ended) return true;
    // The press counts where it happened.
    if (touch->phase == TouchPhase::Began) return false;
    // Several movements in a frame add up: from 10 to 20 and on to 30 gives a delta of 20.
    touch->delta += movement.position - touch->position;
    touch->position = movement.position;
    touch->phase = TouchPhase::Moved;
    return true;
}

bool Input::Take(const Lift& lift) {
    Touch* touch = Find(lift.finger);
    if (!touch) return true;
    // Waits a frame, or nobody would see that the touch began.
    if (touch->phase == TouchPhase::Began) return false;
    touch->phase = lift.phase;
    return true;
}

bool Input::Take(const Wheel& turn) {
    wheel += turn.steps;
    pan += turn.pan;
    return true;
}

static bool EditsText(Key key) {
    // Relies on the order of Key: the editing and arrow keys stand before Shift. Space may share a
    // frame with typed text.
    return key < Key::Shift && key != Key::Space;
}

bool Input::Take(const KeyChange& change) {
    if (change.isDown && EditsText(change.key) && !typed.empty()) return false;
    // A key that goes down while it is down is a repeat: it is struck again but doesn't count in
    // wentDown. A release of a key that isn't down is dropped.
    if (IsDown(change.key) == change.isDown) {
        if (change.isDown) struck.push_back(change.key);
        return true;
    }
    // A key changes once a frame at most, so a quick press and release are seen in two frames.
    if (wentDown.contains(change.key) || wentUp.contains(change.key)) return false;
    if (change.isDown) {
        down.insert(change.key);
        wentDown.insert(change.key);
        struck.push_back(change.key);
    } else {
        down.erase(change.key);
        wentUp.insert(change.key);
    }
    return true;
}

bool Input::Take(const Typed& text) {
    // Text typed after an editing key waits, just as such a key waits for text typed before it.
    // Within a frame, the order of the two could no longer be told.
    if (std::ranges::any_of(struck, EditsText)) return false;
    typed += text.text;
    // The typed text replaces the unfinished one.
    composition.clear();
    return true;
}

bool Input::Take(const Composed& text) {
    composition = text.text;
    return true;
}

}  // namespace engine
