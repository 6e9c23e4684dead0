#pragma once

#include "engine/base/Enum.h"
#include "engine/base/maths/Maths.h"
#include "engine/device/ScreenSize.h"

#include <deque>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// The keys that the game uses. Letters also arrive as typed text.
ENUM(Key, None, Escape, Return, KeypadEnter, Tab, Backspace, Delete, Insert, Space, Left, Right, Up, Down, Home, End,
     PageUp, PageDown, Shift, Control, Alt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y,
     Z)

/// The keys that confirm, and the one that cancels.
constexpr bool IsSubmitKey(Key key) {
    return key == Key::Return || key == Key::KeypadEnter;
}
constexpr bool IsCancelKey(Key key) {
    return key == Key::Escape;
}

/// The input device that was used last.
ENUM(ControlScheme, Mouse, Touch, Controller)

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled)

/// A finger on the screen. The mouse is finger 0 while its button is down.
struct Touch {
    int finger = 0;
    /// In pixels from the bottom left corner.
    Vec2 position{0};
    /// Since the last frame.
    Vec2 delta{0};
    TouchPhase phase = TouchPhase::Began;
    /// 2 for the second of two quick taps on one spot.
    int tapCount = 1;
};

/// The state of touches, mouse and keys in this frame. The window, or a test, reports the input as it happens.
class Input {
public:
    static constexpr int kMouse = 0;

    // Reports. They count from the next frame on, in their order.

    void PressFinger(int finger, const Vec2& position) { Report(Press{finger, position, ControlScheme::Touch}); }
    void PressMouse(const Vec2& position) { Report(Press{kMouse, position, ControlScheme::Mouse}); }
    /// The mouse also moves while its button is up.
    void Move(int finger, const Vec2& position);
    void Release(int finger) { Report(Lift{finger, TouchPhase::Ended}); }
    /// The system took the touch away, for example for a gesture of its own.
    void Cancel(int finger) { Report(Lift{finger, TouchPhase::Canceled}); }
    void TurnWheel(float steps) { Report(Wheel{steps, Vec2(0)}); }
    /// Two fingers on a touch pad, in pixels.
    void Pan(const Vec2& delta) { Report(Wheel{0, delta}); }
    void PressKey(Key key) { Report(KeyChange{key, true}); }
    void ReleaseKey(Key key) { Report(KeyChange{key, false}); }
    void Type(std::string_view text) { Report(Typed{std::string(text)}); }
    /// Text that is still being put together, as for Chinese; empty when that is over.
    void Compose(std::string_view text) { Report(Composed{std::string(text)}); }
    void Resize(int width, int height);

    // This frame

    std::span<const Touch> GetTouches() const { return touches; }
    const Vec2& GetMousePosition() const { return mousePosition; }
    float GetWheel() const { return wheel; }
    const Vec2& GetPan() const { return pan; }
    ControlScheme GetScheme() const { return scheme; }
    void SetScheme(ControlScheme value) { scheme = value; }

    bool IsDown(Key key) const { return down.contains(key); }
    bool WentDown(Key key) const { return wentDown.contains(key); }
    bool WentUp(Key key) const { return wentUp.contains(key); }
    /// The keys that went down, and those that the system repeats while they are held.
    const std::vector<Key>& GetStruckKeys() const { return struck; }
    const std::string& GetTypedText() const { return typed; }
    const std::string& GetComposition() const { return composition; }

    /// In pixels.
    int GetScreenWidth() const { return GetScreenSize().width; }
    int GetScreenHeight() const { return GetScreenSize().height; }

    /// Begins the frame with what was reported. What can't share a frame waits with all that came after it: a finger's
    /// release with its press, or an arrow key with the text typed before it.
    void Advance();

private:
    struct Press {
        int finger;
        Vec2 position;
        ControlScheme scheme;
    };
    struct Movement {
        int finger;
        Vec2 position;
    };
    struct Lift {
        int finger;
        TouchPhase phase;
    };
    struct Wheel {
        float steps;
        Vec2 pan;
    };
    struct KeyChange {
        Key key;
        bool isDown;
    };
    struct Typed {
        std::string text;
    };
    struct Composed {
        std::string text;
    };
    using Event = std::variant<Press, Movement, Lift, Wheel, KeyChange, Typed, Composed>;

    void Report(Event event) { events.push_back(std::move(event)); }
    Touch* Find(int finger);

    /// These take one report into the frame; false leaves it for the next.
    bool Take(const Press& press);
    bool Take(const Movement& movement);
    bool Take(const Lift& lift);
    bool Take(const Wheel& turn);
    bool Take(const KeyChange& change);
    bool Take(const Typed& text);
    bool Take(const Composed& text);

    std::deque<Event> events;
    std::vector<Touch> touches;
    Vec2 mousePosition{0};
    float wheel = 0;
    Vec2 pan{0};
    ControlScheme scheme = ControlScheme::Mouse;
    std::set<Key> down;
    std::set<Key> wentDown;
    std::set<Key> wentUp;
    std::vector<Key> struck;
    std::string typed;
    std::string composition;

    double lastTapTime = -1;
    Vec2 lastTapPosition{0};
    int lastTapCount = 0;
};

Input& GetInput();

}  // namespace engine
