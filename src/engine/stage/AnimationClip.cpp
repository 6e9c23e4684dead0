/*
 * Works out which timed events a clip passes as its time moves on, calls them on the player, and
 * sets component fields from the clip's curves. Advance only computes and gives the passed events
 * back, so the caller hands them to Call. Show stands apart and depends on nothing but the time
 * that it is given.
 */
#include "engine/stage/AnimationClip.h"

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace engine {

DESCRIBE_MEMBERS(AnimationEvent, time, method, argument)
DESCRIBE_MEMBERS(AnimationCurve, property, component, path, curve)
DESCRIBE_MEMBERS(AnimationClip, length, frameRate, loops, events, curves)

std::vector<AnimationEvent> AnimationClip::Advance(float& time, float seconds) const {
    const bool repeats = loops && length > 0;
    const float start = time;
    time += seconds;
    std::vector<AnimationEvent> passed;
    float round = 0;
    // Runs at least once, so a clip that doesn't loop is looked through too. With length 0.8, a
    // step from 0.7 to 1.0 meets an event at 0.1 in the second round, at 0.9, and leaves the time
    // at 0.2.
    do {
        for (AnimationEvent event : events) {
            // One at the very end belongs to this round, and not to the start of the next.
            const bool isLast = length > 0 && event.time >= length;
            event.time = round + (isLast ? length : event.time);
            const bool isPassed =
                isLast ? event.time > start && event.time <= time : event.time >= start && event.time < time;
            if (isPassed) passed.push_back(event);
        }
        round += length;
    } while (repeats && round < time);
    if (repeats) time = Repeat(time, length);
    std::ranges::stable_sort(passed, {}, &AnimationEvent::time);
    return passed;
}

void AnimationClip::Call(const std::vector<AnimationEvent>& events, SceneObject& player) {
    // A called method may destroy the player, so it is looked at again before each event.
    const Ref<SceneObject> object = &player;
    for (const AnimationEvent& event : events) {
        if (object && object->IsActiveInTree()) object->Send(event.method, event.argument);
    }
}

void AnimationClip::Show(float time, SceneObject& player) const {
    for (const AnimationCurve& curve : curves) {
        SceneObject* object = curve.path.empty() ? &player : player.FindPath(curve.path);
        // A curve without a component isn't for a field, and is left to the Animator.
        if (!object || curve.component.empty()) continue;
        for (Component* component : object->GetAll<Component>()) {
            if (component->GetClass().name == curve.component)
                SetField(*component, curve.property, curve.curve.Evaluate(time));
        }
    }
}

}  // namespace engine
