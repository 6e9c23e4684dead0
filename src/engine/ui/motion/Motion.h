#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Maths.h"
#include "engine/ui/motion/Ease.h"

#include <memory>
#include <string>

namespace engine {

class Path;
class SceneObject;
struct RunningMotion;

/// The settings of a motion. Give seconds or speed; all others are optional:
///
///     MoveTo(card, slot, {.seconds = 0.3f, .ease = Ease::OutCubic, .onFinished = {this, &HandView::OnArrived}});
struct Motion {
    float seconds = 0;
    /// Units or degrees a second, in place of seconds.
    float speed = 0;
    /// Seconds before it begins; where it begins is looked up only then.
    float delay = 0;
    Ease ease = Ease::Linear;
    /// Takes the place of the ease.
    Curve curve = {};
    Replay replay = Replay::Once;
    /// Positions and angles count from the parent.
    bool local = false;
    /// Goes on while game time stands still.
    bool inRealTime = false;
    /// Turns the object to where it moves.
    bool facesAhead = false;
    /// For stopping it by name.
    std::string name = {};
    /// Called after each step.
    Delegate<void()> onStep = {};
    Delegate<void()> onFinished = {};
    /// Called instead of onFinished when the motion was stopped or replaced, or its object was destroyed.
    Delegate<void()> onCancelled = {};
};

/// A motion that was started. Copies mean the same one; an empty one counts as ended. A task can wait for it:
///
///     const bool arrived = co_await MoveTo(card, slot, {.seconds = 0.3f});
class MotionHandle {
public:
    MotionHandle() = default;
    explicit MotionHandle(std::shared_ptr<RunningMotion> motion) : motion(std::move(motion)) {}

    bool IsRunning() const;
    /// Leaves the object where it is.
    void Stop() const;

    bool KeepWaiting() const { return IsRunning(); }
    /// True if it came to its end.
    bool Result() const;

private:
    std::shared_ptr<RunningMotion> motion;
};

/// An object does one motion of each kind at a time: a new one replaces the old.
MotionHandle MoveTo(SceneObject& object, const Vec3& target, Motion motion);
MotionHandle MoveAlong(SceneObject& object, const Path& path, Motion motion);
/// Each angle goes the shorter way round.
MotionHandle TurnTo(SceneObject& object, const Vec3& angles, Motion motion);
/// By any number of turns.
MotionHandle TurnBy(SceneObject& object, const Vec3& angles, Motion motion);
MotionHandle ScaleTo(SceneObject& object, const Vec3& scale, Motion motion);
/// Shakes the object by up to this amount, weaker and weaker, and leaves it where it was.
MotionHandle Shake(SceneObject& object, const Vec3& amount, Motion motion);
/// Passes a changing number to a function. Ends when the owner is destroyed.
MotionHandle Change(const Tracked& owner, float from, float to, Delegate<void(float)> set, Motion motion);

bool IsMoving(const Tracked& object);
/// Stops all motions of the object, or only the one with this name.
void StopMotions(const Tracked& object, std::string_view name = {});

/// A callback that calls a described method by name on all components of an object.
Delegate<void()> CallByName(SceneObject& object, std::string method, Value argument = {});

}  // namespace engine
