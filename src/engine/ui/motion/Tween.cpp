/*
 * Moves the enabled tweens on once a frame. OnEnabled and OnDisabled keep the list `playing`, Play
 * just sets the direction and enables, and Step disables a tween that is over. In between, Step
 * uses up the delay, changes the factor by the time passed and shows the eased value.
 */
#include "engine/ui/motion/Tween.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/ui/controls/Reporter.h"

namespace engine {

DESCRIBE_MEMBERS(Tween, duration, delay, ease, curve, replay, group, inRealTime, onFinished, PlayForward, PlayReverse,
                 ResetToBeginning)

static Global<std::vector<Ref<Tween>>> playing;

// Rounding makes the sum of equal frame times a little too small.
static constexpr float kTolerance = 1e-5f;

struct TweenSteps {
    static void Run() {
        // Tweens that handlers start take their first step in the next frame.
        const auto tweens = *playing;
        // A handler may have destroyed or disabled a later tween of the copy.
        for (auto& tween : tweens) {
            if (tween && tween->IsActiveAndEnabled()) Guarded(tween->GetLogName(), [&] { tween->Step(); });
        }
    }
    static inline const FramePart part{Phase::Tweens, "tweens", Run};
};

Tween* Tween::Current() {
    return Reporter<Tween>::Current();
}

void Tween::OnEnabled() {
    hasBegun = false;
    playing->push_back(this);
}

void Tween::OnDisabled() {
    std::erase(*playing, Ref<Tween>(this));
}

void Tween::Play(bool forward) {
    playsForward = forward;
    SetEnabled(true);
}

// Neither starts nor stops the tween; one that plays waits out its delay again.
void Tween::ResetToBeginning() {
    factor = 0;
    playsForward = true;
    hasBegun = false;
    Show(false);
}

// Shows the end as finished, but doesn't call onFinished.
void Tween::JumpToEnd() {
    factor = 1;
    Show(true);
}

void Tween::Step() {
    float passed = inRealTime ? GetClock().realDelta : GetClock().delta;
    if (!hasBegun) {
        hasBegun = true;
        wait = delay;
        passed = 0;
    }
    wait -= passed;
    if (wait > kTolerance) return;
    // Time beyond the delay isn't lost: with 0.05 left and 0.1 passed, 0.05 goes into the factor.
    passed = std::max(-std::exchange(wait, 0), 0.0f);

    const float change = duration > 0 ? passed / duration : 1;
    factor += playsForward ? change : -change;
    bool isFinished = false;
    switch (replay) {
        case Replay::Once:
            isFinished = playsForward ? factor >= 1 - kTolerance : factor <= kTolerance;
            if (isFinished) factor = playsForward ? 1 : 0;
            break;
        case Replay::Loop: factor = Repeat(factor, 1); break;
        case Replay::PingPong:
            // The direction changes at each whole number.
            if (Repeat(std::floor(factor), 2) == 1) playsForward = !playsForward;
            // Playing forward, 1.2 turns round and becomes 0.8; 2.3 has passed two ends, so it
            // keeps its direction and becomes 0.3.
            factor = PingPong(factor, 1);
            break;
    }
    Show(isFinished);
    if (!isFinished) return;
    // Before the handlers, since they may play it again.
    SetEnabled(false);
    Reporter<Tween>::Run(*this, onFinished);
}

// Resetting first shows the start value at once, even if a delay follows. Tweens of all groups are
// restarted.
static void Restart(const std::vector<Tween*>& tweens) {
    for (Tween* tween : tweens) {
        tween->ResetToBeginning();
        tween->PlayForward();
    }
}

void RestartTweens(SceneObject& object) {
    Restart(object.GetAll<Tween>());
}

void RestartTweensBelow(SceneObject& object) {
    Restart(object.GetAllBelow<Tween>());
}

}  // namespace engine
