#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/events/Input.h"

#include <string>
#include <string_view>

namespace engine {

/// Simulates the player's input in tests. It takes the same path through the engine as that of a real finger or key,
/// and runs frames:
///
///     TestUser user;
///     user.Type("MailBox/Search", "gold");
///     user.ScrollTo("MailBox/List/Row9/Receive");
///     user.Click("MailBox/List/Row9/Receive");
///
/// A path begins at any active object. What can't be reached (hidden, cut off, covered, without a collider) throws with
/// the reason, which fails the test. Like a person, the user needs a moment before pressing what the last click has
/// uncovered at the same place.
class TestUser {
public:
    /// How long it waits between its moves. Two clicks in a row make a double click.
    float frameSeconds = 0.05f;
    ControlScheme scheme = ControlScheme::Touch;

    void Press(std::string_view path);
    void Release();
    void Click(std::string_view path);
    void DoubleClick(std::string_view path);

    /// By so many pixels, in a few moves.
    void Drag(std::string_view path, const Vec2& pixels);
    /// Drags the list around an object until that can be reached.
    void ScrollTo(std::string_view path);
    void DragOnto(std::string_view path, std::string_view target);
    /// Moves the pressed finger, or the mouse.
    void MoveTo(std::string_view path);
    void MoveBy(const Vec2& pixels);
    void TurnWheel(std::string_view path, float steps);

    void Type(std::string_view text);
    /// Clicks the input first.
    void Type(std::string_view path, std::string_view text);
    void Strike(Key key);

    void Wait(float seconds);
    /// Runs frames until the condition holds; throws after `atMost` seconds.
    void WaitUntil(const Delegate<bool()>& condition, float atMost = 10);

    /// The active object at a path, or an error that says which part is missing.
    static SceneObject& Find(std::string_view path);

private:
    struct Aim {
        Vec2 pixels{0};
        Ref<SceneObject> target;
        /// Says what is in the way; empty if nothing is.
        std::string obstacle;
    };
    Aim TakeAim(std::string_view path) const;
    /// The same, or an error.
    Aim Reach(std::string_view path) const;
    void PressAt(const Vec2& pixels);
    void MoveTo(const Vec2& pixels);
    void MoveInSteps(const Vec2& pixels);

    Vec2 position{0};
};

}  // namespace engine
