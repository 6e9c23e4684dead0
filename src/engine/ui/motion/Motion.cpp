/*
 * Keeps a shared list of motions and moves them on once a frame. The functions that begin one all
 * go through Start, which cancels a rival, adds the motion to the list and returns a handle to the
 * same object. StepAll runs in the Tweens phase: Step counts the time, asks `begin` for a Course
 * once the delay is over and hands it eased parts of the way, until End reports how it went.
 * Ending only changes the state; the entry stays in the list until StepAll has finished its loop,
 * so whoever walks the list must look at the state.
 */
#include "engine/ui/motion/Motion.h"

#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Path.h"

#include <algorithm>
#include <functional>

namespace engine {

/// Where a motion leads from the place where it begins.
struct Course {
    /// In units or degrees, to get the duration from Motion::speed.
    float length;
    /// Sets the object to a part of the way. Some eases go below 0 and above 1.
    std::function<void(float)> set;
};

// Shared by the list and the handles, so a handle can still tell the result after the list has
// dropped the motion. `course` and `seconds` are not filled in before the delay is over.
struct RunningMotion {
    enum class Kind { Place, Turn, Size, Shake, Number };
    enum class State { Running, Finished, Cancelled };

    Kind kind;
    Life owner;
    Motion motion;
    std::function<Course()> begin;
    State state = State::Running;
    Course course = {};
    float seconds = 0;
    float passed = 0;
    // This frame adds no time, as its delta lies before the start.
    int startedIn = GetClock().frame;

    void Step();
    void End(State how);
    bool Moves(const Tracked& object) const;
};

namespace {

using Kind = RunningMotion::Kind;
using State = RunningMotion::State;

Global<std::vector<std::shared_ptr<RunningMotion>>> motions;

// Rounding makes the sum of equal frame times a little too small.
constexpr float kTimeTolerance = 1e-5f;

template <class Chosen>
void Cancel(Chosen chosen) {
    // A copy, since callbacks may start other motions.
    for (auto& running : std::vector(*motions)) {
        // The state is checked at each one's turn, since the callback of one may have ended
        // another that is still in the copy.
        if (running->state == State::Running && chosen(*running)) running->End(State::Cancelled);
    }
}

// Number motions run side by side, as one owner may change several values. For other kinds the old
// motion is cancelled first, so its onCancelled runs inside this call. Nothing moves yet: even a
// motion of zero seconds sets its value and reports in a later Step.
MotionHandle Start(Kind kind, const Tracked& owner, Motion motion, std::function<Course()> begin) {
    if (kind != Kind::Number) {
        Cancel([&](auto& running) { return running.kind == kind && running.owner == Life(&owner); });
    }
    auto started = std::make_shared<RunningMotion>(kind, Life(&owner), std::move(motion), std::move(begin));
    motions->push_back(started);
    return MotionHandle(started);
}

void SetPosition(SceneObject& object, const Vec3& position, bool isLocal) {
    if (isLocal) object.SetLocalPosition(position);
    else object.SetPosition(position);
}

void SetRotation(SceneObject& object, const Quat& rotation, bool isLocal) {
    if (isLocal) object.SetLocalRotation(rotation);
    else object.SetRotation(rotation);
}

void SetAngles(SceneObject& object, const Vec3& angles, bool isLocal) {
    if (isLocal) object.SetLocalAngles(angles);
    else object.SetAngles(angles);
}

// Adds angles instead of blending rotations, so a turn of -720 really goes round twice. `way` gets
// the angles after the delay and answers how far to turn.
MotionHandle Turn(SceneObject& object, Motion motion, std::function<Vec3(const Vec3& from)> way) {
    return Start(Kind::Turn, object, motion, [&object, way, local = motion.local] {
        const Vec3 from = local ? object.GetLocalAngles() : object.GetAngles();
        const Vec3 turn = way(from);
        const auto set = [&object, from, turn, local](float part) { SetAngles(object, from + turn * part, local); };
        return Course{glm::length(turn), set};
    });
}

void StepAll() {
    // Callbacks may add motions and so move the vector's storage. Hence the index, the copied
    // pointer and the count taken beforehand, which leaves newcomers to the next frame.
    for (size_t i = 0, count = motions->size(); i < count; ++i) {
        auto running = (*motions)[i];
        Guarded("motion", [&] { running->Step(); });
    }
    std::erase_if(*motions, [](auto& running) { return running->state != State::Running; });
}

const FramePart steps(Phase::Tweens, "motions", StepAll);

}  // namespace

void RunningMotion::Step() {
    if (state != State::Running) return;
    // Courses hold their object by reference, so this must come before begin() and set(). A
    // destroyed owner is reported here, at the next step, not at the moment it goes.
    if (!owner.Lives()) return End(State::Cancelled);
    const Clock& clock = GetClock();
    if (clock.frame > startedIn) passed += motion.inRealTime ? clock.realDelta : clock.delta;
    const float moving = passed - motion.delay;
    if (moving < -kTimeTolerance) return;
    if (!course.set) {
        course = begin();
        // Speed wins if both are given: 10 units at a speed of 20 take 0.5 seconds. A way of
        // length 0 takes none and is over at once.
        seconds = motion.speed > 0 ? course.length / motion.speed : motion.seconds;
    }

    float part = seconds > 0 ? std::max(moving, 0.0f) / seconds : 1;
    const bool isOver = motion.replay == Replay::Once && part >= 1 - kTimeTolerance;
    if (motion.replay == Replay::Loop) part = Repeat(part, 1);
    if (motion.replay == Replay::PingPong) part = PingPong(part, 1);
    course.set(Eased(motion.curve, motion.ease, isOver ? 1 : part));
    motion.onStep();
    // The setter or onStep may have stopped this motion; without the check it would report both
    // endings.
    if (isOver && state == State::Running) End(State::Finished);
}

// The state changes first, so a callback that stops this motion or starts one of its kind can't
// end it twice. A shake is taken back here: its offset at part 1 is 0, so the last one is
// subtracted. If its course hasn't begun, there is nothing to take back.
void RunningMotion::End(State how) {
    state = how;
    if (kind == Kind::Shake && course.set && owner.Lives()) course.set(1);
    if (how == State::Finished) motion.onFinished();
    else motion.onCancelled();
}

// A component counts for the object it sits on, so StopMotions(object) also reaches a Change owned
// by one of its components. Start compares just the owner itself.
bool RunningMotion::Moves(const Tracked& object) const {
    if (owner == Life(&object)) return true;
    auto* component = dynamic_cast<Component*>(owner.Get());
    return component && &component->GetSceneObject() == &object;
}

bool MotionHandle::IsRunning() const {
    return motion && motion->state == State::Running;
}

void MotionHandle::Stop() const {
    if (IsRunning()) motion->End(State::Cancelled);
}

bool MotionHandle::Result() const {
    return motion && motion->state == State::Finished;
}

MotionHandle MoveTo(SceneObject& object, const Vec3& target, Motion motion) {
    return Start(Kind::Place, object, motion, [&object, target, local = motion.local] {
        const Vec3 from = local ? object.GetLocalPosition() : object.GetPosition();
        // Gives exactly the target at 1, as the sum can miss it by rounding.
        const auto set = [&object, from, target, local](float part) {
            SetPosition(object, part == 1 ? target : from + (target - from) * part, local);
        };
        return Course{glm::distance(from, target), set};
    });
}

MotionHandle MoveAlong(SceneObject& object, const Path& path, Motion motion) {
    // The path is copied into the motion, so the caller's need not outlive this call.
    return Start(Kind::Place, object, motion, [&object, path, local = motion.local, faces = motion.facesAhead] {
        const auto set = [&object, path, local, faces](float part) {
            SetPosition(object, path.At(part), local);
            if (faces) SetRotation(object, LookRotation(path.DirectionAt(part)), local);
        };
        return Course{path.Length(), set};
    });
}

MotionHandle TurnTo(SceneObject& object, const Vec3& angles, Motion motion) {
    // From 350 to 20 the difference is 30, so the angle runs up to 380 instead of back through
    // 180.
    return Turn(object, std::move(motion), [angles](const Vec3& from) {
        return Vec3(DeltaAngle(from.x, angles.x), DeltaAngle(from.y, angles.y), DeltaAngle(from.z, angles.z));
    });
}

MotionHandle TurnBy(SceneObject& object, const Vec3& angles, Motion motion) {
    return Turn(object, std::move(motion), [angles](const Vec3&) { return angles; });
}

MotionHandle ScaleTo(SceneObject& object, const Vec3& scale, Motion motion) {
    return Start(Kind::Size, object, std::move(motion), [&object, scale] {
        const Vec3 from = object.GetLocalScale();
        const auto set = [&object, from, scale](float part) {
            object.SetLocalScale(part == 1 ? scale : from + (scale - from) * part);
        };
        return Course{glm::distance(from, scale), set};
    });
}

// The swings belong to the way, not to seconds: 23 radians make about 3.7 swings in x however long
// it lasts. The sine is 0 at part 0 and (1 - part) is 0 at part 1, so there is no offset at either
// end. motion.local plays no role.
MotionHandle Shake(SceneObject& object, const Vec3& amount, Motion motion) {
    // Uneven rates, so that the three directions don't swing together.
    static constexpr Vec3 kSwings{23, 29, 19};
    return Start(Kind::Shake, object, std::move(motion), [&object, amount] {
        // `last` is kept from step to step: if the offset goes from 0.5 to 0.2, the object moves
        // by -0.3.
        const auto set = [&object, amount, last = Vec3(0)](float part) mutable {
            // Others may move the object meanwhile, so only the difference is added.
            const Vec3 offset = amount * (1 - part) * glm::sin(kSwings * part);
            object.SetLocalPosition(object.GetLocalPosition() + offset - std::exchange(last, offset));
        };
        return Course{glm::length(amount), set};
    });
}

MotionHandle Change(const Tracked& owner, float from, float to, Delegate<void(float)> set, Motion motion) {
    return Start(Kind::Number, owner, std::move(motion), [from, to, set] {
        const auto setPart = [from, to, set](float part) { set(part == 1 ? to : from + (to - from) * part); };
        return Course{std::abs(to - from), setPart};
    });
}

// A motion that still waits for its delay counts, too.
bool IsMoving(const Tracked& object) {
    return std::ranges::any_of(
        *motions, [&](auto& running) { return running->state == State::Running && running->Moves(object); });
}

void StopMotions(const Tracked& object, std::string_view name) {
    Cancel([&](auto& running) { return running.Moves(object) && (name.empty() || running.motion.name == name); });
}

Delegate<void()> CallByName(SceneObject& object, std::string method, Value argument) {
    return {&object,
            [&object, method = std::move(method), argument = std::move(argument)] { object.Send(method, argument); }};
}

}  // namespace engine
