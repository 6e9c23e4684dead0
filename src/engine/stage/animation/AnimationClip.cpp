/*
 * Poses bones, finds and calls timed events, sets fields from curves, and measures how far a clip
 * carries its character. OnLoaded checks the names in a clip once, so that the playing code can
 * pass over what it doesn't find. Advance and Show take a time in seconds, but GetRootStep takes
 * normalized times, where 1 is the clip's length. Advance gives events back without calling them;
 * that is left to Call.
 */
#include "engine/stage/animation/AnimationClip.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Maths.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <set>

namespace engine {

DESCRIBE_MEMBERS(AnimationEvent, time, method, argument)
DESCRIBE_MEMBERS(AnimationCurve, property, component, path, curve)
DESCRIBE_MEMBERS(BoneTrack::Key, time, value)
DESCRIBE_MEMBERS(BoneTrack, bone, isPosition, keys)
DESCRIBE_MEMBERS(AnimationClip, length, frameRate, loops, events, curves, tracks, rootMotion)
DESCRIBE_MEMBERS(RootMotion, x, y, z, yaw)

void BoneTrack::Apply(float time, float weight, SceneObject& object) const {
    if (keys.empty()) return;
    // Ends at the first key that isn't before the time, or at the last key. At the first key both
    // ends are the same.
    size_t next = 0;
    while (next + 1 < keys.size() && keys[next].time < time) ++next;
    const Key& from = keys[next > 0 ? next - 1 : 0];
    const Key& to = keys[next];
    const float part = InverseLerp(from.time, to.time, time);
    // Eases in and out: a quarter of the way from 0 to 10 gives a part of 0.156, so a value of
    // about 1.56.
    const Vec3 value = Lerp(from.value, to.value, part * part * (3 - 2 * part));
    if (isPosition) object.SetLocalPosition(Lerp(object.GetLocalPosition(), value, weight));
    else if (weight < 1) object.SetLocalRotation(Lerp(object.GetLocalRotation(), FromEuler(value), weight));
    else object.SetLocalAngles(value);
}

static bool HasAnyComponentMethod(const std::string& name) {
    // Gathered once, at the first call. The views point into the class descriptions, which have to
    // outlive the set.
    static const std::set<std::string_view> names = [] {
        std::set<std::string_view> all;
        for (const Class* type : Class::DerivedFrom(Component::StaticClass())) {
            for (const Method& method : type->methods) all.insert(method.name);
        }
        return all;
    }();
    return names.contains(name);
}

void AnimationClip::OnLoaded(AssetFile& file) {
    Super::OnLoaded(file);
    // Checked here, since players ignore the methods and fields that they lack: a misspelt name would go unnoticed.
    const auto complain = [&](const std::string& place, const std::string& fault) {
        // Only logs: a clip with faults stays loaded.
        LogError(file.path + ": " + place + ": " + fault);
    };
    for (size_t i = 0; i < events.size(); ++i) {
        const std::string place = "events/" + ToText(i);
        if (!HasAnyComponentMethod(events[i].method))
            complain(place + "/method", "no component has a method \"" + events[i].method + "\"");
        // An event exactly at the end is fine. Advance treats later ones as if they were at the
        // end.
        if (events[i].time > length) complain(place + "/time", "the clip ends at " + ToText(length));
    }
    for (size_t i = 0; i < curves.size(); ++i) {
        const AnimationCurve& curve = curves[i];
        // Without a component the property is a parameter of an Animator, which isn't known here.
        if (curve.component.empty()) continue;
        const std::string place = "curves/" + ToText(i);
        const Class* type = Class::Find(curve.component);
        if (!type) complain(place + "/component", "there is no component class \"" + curve.component + "\"");
        else if (!type->FindField(curve.property))
            complain(place + "/property", curve.component + " has no field \"" + curve.property + "\"");
    }
}

std::vector<AnimationEvent> AnimationClip::Advance(float& time, float seconds) const {
    const bool repeats = loops && length > 0;
    const float start = time;
    time += seconds;
    std::vector<AnimationEvent> passed;
    float round = 0;
    do {
        for (const AnimationEvent& event : events) {
            // An event at the very end belongs to this round, not to the start of the next.
            const bool isLast = length > 0 && event.time >= length;
            // Counted from the start of the round in which the step began, so it can exceed the
            // length. With length 2, a step from 1.9 to 2.2 passes an event at 0.1 at the moment
            // 2.1, and one at 2 at the moment 2.
            const float moment = round + (isLast ? length : event.time);
            const bool isPassed = isLast ? moment > start && moment <= time : moment >= start && moment < time;
            if (isPassed) passed.push_back({moment, event.method, event.argument});
        }
        round += length;
    } while (repeats && round < time);
    if (repeats) time = Repeat(time, length);
    // Events may stand in the file in any order; those at the same moment keep the file's order.
    std::ranges::stable_sort(passed, {}, &AnimationEvent::time);
    return passed;
}

Vec4 AnimationClip::GetRootStep(float from, float to) const {
    const auto roundsAt = [&](float time) { return loops ? std::floor(time) : 0; };
    // Without looping the time stops at the end, so steps past it add no motion.
    const auto poseAt = [&](float time) { return rootMotion.Evaluate(Clamp01(time - roundsAt(time)) * length); };
    const Vec4 wholeRound = rootMotion.Evaluate(length) - rootMotion.Evaluate(0);
    // Adds whole rounds, as the pose jumps back at the seam. If x goes evenly from 0 to 2, a step
    // from 0.9 to 1.1 gives 0.2 - 1.8 + 2 = 0.4.
    const Vec4 step = poseAt(to) - poseAt(from) + wholeRound * (roundsAt(to) - roundsAt(from));
    // The curves are as seen from the clip's start, so the way is turned back by the yaw already
    // reached at the beginning of the step.
    return {AngleAxis(-poseAt(from).w, worldUp) * Vec3(step), step.w};
}

void AnimationClip::Call(const std::vector<AnimationEvent>& events, SceneObject& player) {
    const Ref<SceneObject> object = &player;
    for (const AnimationEvent& event : events) {
        // Checked for each event, since the one before may have hidden or destroyed the player;
        // the rest are then dropped.
        if (object && object->IsActiveInTree()) object->Send(event.method, event.argument);
    }
}

void AnimationClip::Show(float time, SceneObject& player) const {
    for (const AnimationCurve& curve : curves) {
        SceneObject* object = curve.path.empty() ? &player : player.FindPath(curve.path);
        if (!object || curve.component.empty()) continue;
        for (Component* component : object->GetAll<Component>()) {
            // Compares the exact class name, so components of derived classes aren't set. Several
            // of the same class all are.
            if (component->GetClass().name == curve.component)
                SetField(*component, curve.property, curve.curve.Evaluate(time));
        }
    }
}

}  // namespace engine
