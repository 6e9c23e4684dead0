/*
 * Turns the authored events of one move into lists ordered by time. PrepareEvents writes data of
 * the whole move, such as its name, speed, hit counts and weights, into the events and gathers
 * pointers to them; CompileEvents and CompileMoveEvents then convert these with the clip's frame
 * count and sort the result. The pointers lead into the move's own vectors, which must not grow or
 * be reordered before the conversion is done. Apart from this, Init looks up scene locations and
 * GetPosAndRot samples the root's path.
 */
#include "characters/moves/Move.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"

#include <algorithm>

namespace MoveEditor {

DESCRIBE_MEMBERS(Move, _moveState, _animationClip, _animationSpeedEvent, _moveEvent, _animationSpeedEvents,
                 _combatEvents, _genericEvents, _hitEvents, _projectileEvents, _particleEvents, _trailRendererEvents,
                 _dynamicLightEvents, _cameraShakeEvents, _cameraSwingEvents, _cameraMotionEvents,
                 _environmentLightingEvents, _audioEvents, _postBloomEvents, _postVignetteEvents, _postWarpEvents,
                 _switchRenderSettingsEvents, _toAttack, _toAttackDist, _toFrameVsDistanceToTarget, _toReturn,
                 _toReturnDist, _toEndDist, _zOffsetCurve, _yOffsetCurve, rot, pos, _actionPosition, _targetPosition,
                 _attackRadius, _AttackLocationNode, _TargetLocationNode, _cinematicSkill)

namespace {

// A missing "AttackLocations" object and a missing path below it end the same way, with one logged
// error and a null result.
SceneObject* FindLocation(std::string_view kind, const std::string& path) {
    const SceneObject* locations = SceneObject::FindInScene("AttackLocations");
    SceneObject* location = locations ? locations->FindPath(path) : nullptr;
    if (!location) QZ::Debug::LogError("could not find {0} location: {1}", kind, path);
    return location;
}

// The sort is stable, so events on the same frame keep their authored order.
template <class Kind>
void SortByFrame(std::vector<Kind>& events) {
    // Sorting copies the events, which would drop their cached messages.
    if (!std::ranges::is_sorted(events, {}, &Kind::_frame)) std::ranges::stable_sort(events, {}, &Kind::_frame);
}

// Each hit receives the sum and the size of its whole group: weights 1 and 3 give both hits a
// total of 4 and a count of 2.
void ShareWeights(const std::vector<PlayHitReactionProperties*>& hits) {
    int32_t total = 0;
    for (const auto* hit : hits) total += hit->weight;
    for (auto* hit : hits) {
        hit->totalWeight = total;
        hit->hitNum = static_cast<int32_t>(hits.size());
    }
}

template <class Kind>
void Append(std::vector<EventInfo*>& all, std::vector<Kind>& events) {
    for (Kind& event : events) all.push_back(&event);
}

template <class Kind>
void AppendAtSpeed(std::vector<EventInfo*>& all, std::vector<Kind>& events, float speed) {
    for (Kind& event : events) event._speed = speed;
    Append(all, events);
}

}  // namespace

float Move::NumFrames() const {
    return _animationClip ? _animationClip->frameRate * _animationClip->length : 1;
}

float Move::AdjustedLength() const {
    // A speed of 0 would divide by zero. A clip of one second at speed 2 lasts 0.5 s.
    return Speed() == 0 ? 0 : Length() / Speed();
}

void Move::Init() {
    // Cleared first, so that a repeated call does not keep a location whose path or type has
    // changed.
    _attackLocation = nullptr;
    _targetLocation = nullptr;
    if (!_AttackLocationNode.empty() && _actionPosition == eSkillActionPositionType::TRANSFORM)
        _attackLocation = FindLocation("attack", _AttackLocationNode);
    if (!_TargetLocationNode.empty() && _targetPosition == eSkillTargetPositionType::TRANSFORM)
        _targetLocation = FindLocation("target", _TargetLocationNode);
}

// Reactions among the combat events and the hit events form two separate groups; the weights of
// one do not count in the other's total.
void Move::FillHitEventData() {
    std::vector<PlayHitReactionProperties*> reactions;
    for (CombatEventInfo& event : _combatEvents) {
        if (event.eventType == CombatEventType::PlayTargetHitReaction) reactions.push_back(&event.hitRxnProps);
    }
    ShareWeights(reactions);

    std::vector<PlayHitReactionProperties*> hits;
    for (HitEventInfo& event : _hitEvents) hits.push_back(&event._hitRxnProps);
    ShareWeights(hits);
}

std::vector<EventInfo*> Move::PrepareEvents() {
    _moveEvent._moveProperties._name = GetName();
    _moveEvent._moveProperties._numHitEvents = static_cast<int32_t>(_hitEvents.size());
    _moveEvent._moveProperties._numProjectileEvents = static_cast<int32_t>(_projectileEvents.size());
    // Sorting must come before the addresses are taken below, or the stored pointers would end up
    // at other events.
    SortByFrame(_combatEvents);
    SortByFrame(_hitEvents);
    FillHitEventData();
    for (auto& event : _environmentLightingEvents) event.SetSpeed(Speed());

    std::vector<EventInfo*> all{&_moveEvent, &_animationSpeedEvent};
    Append(all, _animationSpeedEvents);
    for (CombatEventInfo& event : _combatEvents) {
        // A combat event can stay out of the list and still count in the weights above.
        if (event.ShouldSetAnimationEvent()) all.push_back(&event);
    }
    Append(all, _genericEvents);
    Append(all, _hitEvents);
    Append(all, _projectileEvents);
    Append(all, _particleEvents);
    Append(all, _trailRendererEvents);
    Append(all, _dynamicLightEvents);
    Append(all, _cameraShakeEvents);
    Append(all, _cameraSwingEvents);
    Append(all, _cameraMotionEvents);
    Append(all, _audioEvents);
    Append(all, _environmentLightingEvents);
    AppendAtSpeed(all, _postBloomEvents, Speed());
    AppendAtSpeed(all, _postVignetteEvents, Speed());
    AppendAtSpeed(all, _postWarpEvents, Speed());
    AppendAtSpeed(all, _switchRenderSettingsEvents, Speed());
    return all;
}

std::vector<MoveMessage> Move::CompileEvents() {
    std::vector<MoveMessage> events;
    for (EventInfo* event : PrepareEvents()) events.push_back(event->ToAnimationEvent(NumFrames()));
    // Events at equal times stay in the order in which PrepareEvents appended them.
    std::ranges::stable_sort(events, {}, &MoveAnimationEvent::time);
    return events;
}

std::vector<MoveEvent>& Move::CompileMoveEvents(bool requiredEvents) {
    auto& cached = requiredEvents ? _cachedRequiredEvents : _cachedEvents;
    if (cached) {
        // Callers share one list, so this also resets the counts for whoever still holds a
        // reference from an earlier call.
        for (MoveEvent& event : *cached) event.Reset();
        return *cached;
    }
    std::vector<MoveEvent> events;
    for (EventInfo* event : PrepareEvents()) {
        const auto* combatEvent = dynamic_cast<CombatEventInfo*>(event);
        const float endFrame = combatEvent ? combatEvent->combatEventProps._endFrame : -1;
        TryAddMoveEvent(events, *event, NumFrames(), requiredEvents, endFrame);
    }
    std::ranges::stable_sort(events, {}, [](const MoveEvent& event) { return event.myAnimEvent->time; });
    return cached.emplace(std::move(events));
}

void Move::TryAddMoveEvent(std::vector<MoveEvent>& events, EventInfo& eventInfo, float numFrames, bool requiredEvents,
                           float endFrame) {
    // Each event of the move thus lands in just one of the two cached lists.
    if (eventInfo._required == requiredEvents) events.push_back(eventInfo.ToMoveEvent(numFrames, endFrame));
}

bool Move::GetPosAndRot(float frame, Vec3& position, Quat& rotation) const {
    const float whole = std::floor(frame);
    // Both neighbouring samples must exist in both lists. With 31 samples, frames from 0 up to but
    // not including 30 succeed, and 2.25 mixes samples 2 and 3 at a quarter. On failure the
    // outputs stay untouched.
    const bool isSampled = whole >= 0 && whole + 1 < static_cast<float>(std::min(pos.size(), rot.size()));
    if (!isSampled) return false;
    const auto index = static_cast<size_t>(whole);
    position = Lerp(pos[index], pos[index + 1], frame - whole);
    rotation = Slerp(rot[index], rot[index + 1], frame - whole);
    return true;
}

}  // namespace MoveEditor
