/*
 * Sends a character's movement from its owner and replays it on the other clients. On the owner,
 * OnSerializeView writes the position, a velocity limited to what the mesh allows, the facing and
 * the distance left. On a receiver, it passes these to SetTransformInterpolated, which appends
 * them to a history with the oldest first. NetworkUpdate then builds the displayed pose from that
 * history: it corrects each update towards its successor, extrapolates those that are due and
 * blends them over one another. Ownership changes restart the history or adapt it, so that the
 * first update of a new owner is accepted.
 */
#include "characters/network/NetworkLocomotionComponent.h"

#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/navigation/AStarPathfindingUtils.h"
#include "characters/navigation/RVOController.h"
#include "core/bytes/BitStream.h"
#include "engine/base/Describe.h"
#include "engine/base/system/DateTime.h"
#include "engine/frame/Clock.h"
#include "engine/navigation/GroundPlane.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

using namespace GameUtils;

DESCRIBE_MEMBERS(NetworkLocomotionComponent, allowNetworkUpdates, loopMode, networkDisplayTime, velocityBlendMult,
                 positionBlendMult, rotationBlendMult, OnTransferedOwnership)

namespace {

/// A network time that is earlier than that of any update.
constexpr double kBeforeAllTime = std::numeric_limits<double>::lowest();
/// The fraction of the time to the next update in which a blend is finished.
constexpr float kBlendShare = 0.85f;
/// The cosine of 35 degrees: within that, a character counts as heading for its destination.
constexpr float kHeadingTolerance = 0.819f;
/// Extrapolated characters stop this far before the edge of the navigation mesh.
constexpr float kEdgeMargin = 0.1f;

// The second coordinate of the plane becomes z, not y.
Vec3 OnGround(const Vec2& point) {
    return {point.x, 0, point.y};
}

/// How much of a period has passed, up to 1. An empty period is over.
float Progress(float age, float period) {
    return period > 0 ? std::min(age / period, 1.f) : 1;
}

}  // namespace

void NetworkLocomotionComponent::OnCreated() {
    const bool hasView = ReplicationView::Observing(*this) != nullptr;
    // Observing has to be asked before this call, after which a view exists in either case. A view
    // that was already there keeps its synchronization setting.
    _networkLocomotionComponentViewRPC = &ReplicationView::Observe(*this);
    if (!hasView) EnableNetworkSynchronization(true);
    _locomotion = GetSceneObject().Get<LocomotionComponentAPP>();
    _rvoController = GetSceneObject().Get<RVOController>();
    RefreshOwner();
}

void NetworkLocomotionComponent::OnEnabled() {
    RefreshOwner();
    RestartAtObject();
}

void NetworkLocomotionComponent::OnFrame() {
    // Room for more than eight seconds of updates at the expected rate: an interval of 0.5 s gives
    // 8 * 3 = 24.
    _numNetworkTransformHistory = 8 * size_t(1 / GetNetworkUpdateInterval() + 1);
    RefreshOwner();
}

void NetworkLocomotionComponent::RefreshOwner() {
    // OnTransferedOwnership compares the view with these two values to detect a change, so it
    // refreshes them last.
    _isCurrentlyLocal = AmILocal();
    _currentOwnerId = _networkLocomotionComponentViewRPC->ownerId();
}

void NetworkLocomotionComponent::RestartAtObject() {
    // Setting both positions to the same point makes CalculateHostVelocity return zero instead of
    // a jump.
    _hostPosition = _previousHostPosition = GroundPlane::Flatten(GetSceneObject().GetPosition());
    ClearNetworkTransforms();
}

void NetworkLocomotionComponent::EnableNetworkSynchronization(bool enable) {
    using enum QZ::NetworkStateSynchronization;
    _networkLocomotionComponentViewRPC->stateSynchronization = enable ? Unreliable : Off;
}

float NetworkLocomotionComponent::GetNetworkUpdateInterval() const {
    // The lower bound also protects the divisions by this interval.
    return std::max(0.05f, _networkLocomotionComponentViewRPC->updateInterval);
}

double NetworkLocomotionComponent::CalculateLoopModeTime() const {
    return GetClock().time;
}

void NetworkLocomotionComponent::Reset() {
    RestartAtObject();
    // A standing update with a placeholder time. It holds the character in place, and IsOutdated
    // lets any later update follow it.
    SetTransformInterpolated({_hostPosition.x, _hostPosition.z}, Vec2(0), GetSceneObject().GetRotation(), 0,
                             kBeforeAllTime);
    EnableNetworkSynchronization(true);
}

void NetworkLocomotionComponent::OnTransferedOwnership() {
    // Three cases follow. A character that was simulated here is seeded with its last movement,
    // one that passes between two other clients keeps its history, and one that becomes local just
    // refreshes the cached owner.
    if (_networkLocomotionComponentViewRPC->ownerId() == _currentOwnerId) return;
    if (!AmILocal() && _isCurrentlyLocal) {
        // The character continues its movement until the first update of its new owner.
        const Movement last = CalculatePositionAndVelocityToSend();
        // The history must be empty before the seed is stored, because IsOutdated can't compare
        // the placeholder time with a real one in a meaningful way.
        RestartAtObject();
        SetTransformInterpolated(last.position, last.velocity, GetSceneObject().GetRotation(), last.distToDestination,
                                 kBeforeAllTime);
    } else if (!AmILocal() && !_networkTransforms.empty()) {
        // The new owner has another clock.
        _networkTransforms.back().networkTime = kBeforeAllTime;
    }
    RefreshOwner();
}

// Sending and receiving

NetworkLocomotionComponent::Movement NetworkLocomotionComponent::CalculatePositionAndVelocityToSend() const {
    const Vec3 position = GetSceneObject().GetPosition();
    const float interval = GetNetworkUpdateInterval();
    const Vec3 toDestination = SubXZ(_locomotion->Destination(), position);
    float distance = std::max(glm::length(toDestination) - _locomotion->ArrivalThreshold(), 0.f);

    Vec3 velocity = SubXZ(_rvoController->newVelocity(), Vec3(0));
    // Slows a step that would overshoot. With 1 m left, an interval of 0.5 s and 3 m/s, the step
    // would be 1.5 m, so 2 m/s is sent.
    if (glm::length(velocity) * interval > distance) velocity = Normalize(velocity) * (distance / interval);
    // The distance is sent just for a character that walks towards its destination and is at most
    // four intervals away, such as 1.2 m at 3 m/s and 0.1 s. Otherwise receivers extrapolate
    // without a limit.
    const bool isHeadingThere = DotXZ(Normalize(velocity), Normalize(toDestination)) >= kHeadingTolerance;
    if (!isHeadingThere || distance > glm::length(velocity) * interval * 4)
        distance = NetworkTransform::DistanceUnlimited;

    // One second of extrapolation must not leave the mesh.
    Vec3 from = position;
    const Vec3 exit =
        AStarPathfindingUtils::CalculateExitPoint(from, position + velocity, _locomotion->Simulator(), true);
    // An exit nearer than the point one second ahead means that the edge is in the way. If it is 2
    // m off, the velocity becomes 1.9 m/s; closer than the margin, it becomes zero.
    if (GetDistSqXZ(from, exit) < GetDistSqXZ(from, position + velocity)) {
        const float room = std::max(GetDistXZ(from, exit) - kEdgeMargin, 0.f);
        velocity = SubXZ(from + Normalize(SubXZ(exit, from)) * room, position);
    }
    // Receivers recognise a standing character by its velocity, so no distance is needed.
    if (!NetworkTransform::IsMovement(velocity)) distance = NetworkTransform::DistanceUnlimited;
    return {{position.x, position.z}, {velocity.x, velocity.z}, distance};
}

void NetworkLocomotionComponent::OnSerializeView(QZ::BitStream& stream) {
    Movement movement;
    float facing = 0;
    double networkTime = 0;
    if (!stream.isReading()) {
        movement = CalculatePositionAndVelocityToSend();
        facing = GetSceneObject().GetAngles().y;
        networkTime = DateTime::Now().Second();
    }
    // The same calls write and read, so their order is the wire format and has to match on all
    // clients.
    stream.Serialize(movement.position);
    stream.Serialize(movement.velocity);
    stream.Serialize(facing);
    stream.Serialize(movement.distToDestination);
    stream.Serialize(networkTime);
    if (!stream.isReading()) return;
    SetTransformInterpolated(movement.position, movement.velocity, FromEuler(0, facing, 0), movement.distToDestination,
                             networkTime);
}

bool NetworkLocomotionComponent::IsOutdated(double networkTime) const {
    const NetworkTransform* newest = GetMostRecentUpdate();
    // A placeholder carries no sender's time to compare with.
    if (!newest || newest->networkTime == kBeforeAllTime) return false;
    // The seconds restart each minute, so updates of up to half a minute ago count as earlier. After a longer pause,
    // the comparison is meaningless.
    if (GetClock().time - newest->time >= 30) return false;
    // Wraps the difference into one minute. If the newest is 1 and 59 arrives, the result is 2 and
    // the update is outdated; if the newest is 59 and 1 arrives, it is 58 and the update counts as
    // later. Equal seconds give 0 and are accepted.
    const double behind = std::fmod(newest->networkTime - networkTime + 60, 60);
    return behind > 0 && behind < 30;
}

void NetworkLocomotionComponent::SetTransformInterpolated(Vec2 position, Vec2 velocity, Quat rotation,
                                                          float distToDestination, double networkTime) {
    // One NaN or infinity in any part makes the whole sum non-finite, so a single test covers them
    // all. The placeholder time is the lowest finite number and therefore passes.
    const float sum = glm::length(position) + glm::length(velocity) + glm::dot(rotation, rotation) + distToDestination;
    if (!std::isfinite(sum) || !std::isfinite(networkTime)) return;
    if (!allowNetworkUpdates || loopMode || IsOutdated(networkTime)) return;
    // A rotation that isn't normalised would stretch the figure.
    rotation = glm::normalize(rotation);

    // Playback runs on the local arrival time; the sender's time serves just to reject late
    // updates.
    NetworkTransform update{.time = GetClock().time, .networkTime = networkTime};
    update.position = update.extrapolatedPosition = OnGround(position);
    update.predictedVelocity = update.correctVelocity = OnGround(velocity);
    update.predictedDistToDestination = update.correctedDistToDestination = distToDestination;
    update.rotation = rotation;
    // A standing character has no walking direction to look along, so it keeps the facing it was
    // sent.
    const bool turns = !_locomotion->ShouldIgnoreRotation() && NetworkTransform::IsMovement(OnGround(velocity));
    update.predictedRotation = update.correctedRotation = turns ? LookRotation(OnGround(velocity)) : rotation;
    update.rotationPeriod = GetNetworkUpdateInterval();
    // Provisional values, which BlendIn replaces when the update is first displayed.
    update.positionBlendInTime = CalculateBlendTimes().position;
    update.rotationBlendInTime = CalculateBlendTimes().rotation;

    while (_networkTransforms.size() >= _numNetworkTransformHistory) _networkTransforms.pop_front();
    _networkTransforms.push_back(update);
}

const NetworkTransform* NetworkLocomotionComponent::GetMostRecentUpdate() const {
    return _networkTransforms.empty() ? nullptr : &_networkTransforms.back();
}

const NetworkTransform* NetworkLocomotionComponent::GetOldestUpdate() const {
    return _networkTransforms.empty() ? nullptr : &_networkTransforms.front();
}

// Display

NetworkLocomotionComponent::BlendTimes NetworkLocomotionComponent::CalculateBlendTimes() const {
    const auto seconds = [this](float intervals) {
        return intervals > 0 ? intervals * GetNetworkUpdateInterval() : 0.5f;
    };
    const float position = seconds(positionBlendMult);
    // Rotation may not take longer than position. BlendIn gives both full weight once the position
    // is blended in, and a slower turn would jump at that moment.
    return {seconds(velocityBlendMult), position, std::min(seconds(rotationBlendMult), position)};
}

Vec3 NetworkLocomotionComponent::GetHostPosition() const {
    // The history is flat, so the height comes from the object itself.
    return {_hostPosition.x, GetSceneObject().GetPosition().y, _hostPosition.z};
}

Vec3 NetworkLocomotionComponent::CalculateHostVelocity() const {
    const float delta = GetClock().delta;
    // Covers the movement of the last NetworkUpdate. A frame without duration gives zero instead
    // of a division by zero.
    return delta > 0 ? (_hostPosition - _previousHostPosition) / delta : Vec3(0);
}

// Applies just the rotation to the object; the position is left for callers to fetch with
// GetHostPosition.
void NetworkLocomotionComponent::NetworkUpdate() {
    _previousHostPosition = _hostPosition;
    _hostRotation = Quat(1, 0, 0, 0);
    if (!_networkTransforms.empty()) NetworkInterpolationAndExtrapolation();
    GetSceneObject().SetRotation(_hostRotation);
}

void NetworkLocomotionComponent::NetworkInterpolationAndExtrapolation() {
    const double displayTime = GetClock().time + networkDisplayTime;
    auto& updates = _networkTransforms;
    // Corrections come before blending, because BlendIn and Extrapolate read the corrected
    // velocities and flags.
    for (size_t i = 0; i + 1 < updates.size(); ++i) Correct(updates[i], updates[i + 1], displayTime);

    NetworkTransform& oldest = updates.front();
    // The oldest update is the base on which the later ones are layered. Before its time it is
    // shown without movement, and afterwards it has full weight, as there is nothing to blend it
    // with.
    _hostPosition = oldest.position;
    _hostRotation = oldest.rotation;
    if (displayTime <= oldest.time) return;
    oldest.hasTransformBeenFullyBlendedIn = true;
    for (size_t i = 0; i < updates.size() && displayTime >= updates[i].time; ++i) BlendIn(i, displayTime);
}

/// Corrects an update's velocity towards the one that leads to the next update.
void NetworkLocomotionComponent::Correct(NetworkTransform& update, const NetworkTransform& next,
                                         double displayTime) const {
    if (update.havePredictionsBeenFullyCorrected) return;
    const float period = float(next.time - update.time);
    Vec3 velocity = next.position - update.position;
    // Two updates that arrive in the same frame have a period of 0, and their plain difference is
    // kept.
    if (period > 0) velocity /= period;

    const bool isDisplayed = displayTime > update.time;
    // An update on display is corrected gradually, to avoid a visible jump. With a blend time of
    // 0.5 s, 0.1 s after the next arrival the share is 0.2, so a predicted 3 m/s that should be 2
    // becomes 2.8. One that isn't displayed yet is corrected at once.
    const float share = isDisplayed ? Progress(float(GetClock().time - next.time), CalculateBlendTimes().velocity) : 1;
    update.correctVelocity = Lerp(update.predictedVelocity, velocity, share);
    update.correctedRotation = Slerp(update.predictedRotation, next.rotation, share);
    // For an update on display the period may just shrink, so a late successor doesn't slow down a
    // turn in progress.
    if (!isDisplayed || period < update.rotationPeriod)
        update.rotationPeriod = Lerp(GetNetworkUpdateInterval(), period, share);
    update.havePredictionsBeenFullyCorrected = share >= 1;
}

void NetworkLocomotionComponent::BlendIn(size_t index, double displayTime) {
    NetworkTransform& update = _networkTransforms[index];
    // Settles the blend times once, with the settings that hold when the update is first
    // displayed.
    if (std::exchange(update.isFirstUsage, false)) {
        const BlendTimes times = CalculateBlendTimes();
        update.positionBlendInTime = times.position;
        update.rotationBlendInTime = times.rotation;
        if (update.havePredictionsBeenFullyCorrected) {
            // Correct sets the flag just for an update with a successor, so index + 1 exists. A
            // period of 0.2 s gives a blend of 0.17 s, which ends before the successor is due.
            const float period = float(_networkTransforms[index + 1].time - update.time);
            update.positionBlendInTime = update.rotationBlendInTime = period * kBlendShare;
        }
    }
    const float age = float(displayTime - update.time);
    const auto weight = [&](float blendInTime) {
        return update.hasTransformBeenFullyBlendedIn ? 1 : Progress(age, blendInTime);
    };

    const float turnTime = std::min(update.rotationPeriod * kBlendShare, update.rotationBlendInTime);
    // Turns from the received facing to the walking direction within this update; the next step
    // blends the result over the earlier updates.
    const Quat facing = Slerp(update.rotation, update.correctedRotation, Progress(age, turnTime));
    _hostRotation = Slerp(_hostRotation, facing, weight(update.rotationBlendInTime));

    const float positionWeight = weight(update.positionBlendInTime);
    // Set after the rotation has used the old value and before Extrapolate, which needs the new
    // one.
    update.hasTransformBeenFullyBlendedIn = positionWeight >= 1;
    Extrapolate(index, displayTime);
    _hostPosition = Lerp(_hostPosition, update.extrapolatedPosition, positionWeight);
}

void NetworkLocomotionComponent::Extrapolate(size_t index, double displayTime) {
    NetworkTransform& update = _networkTransforms[index];
    NetworkTransform* next = index + 1 < _networkTransforms.size() ? &_networkTransforms[index + 1] : nullptr;
    // Under these conditions the corrected velocity ends at the next update's position exactly at
    // its time.
    const bool leadsToNext = update.havePredictionsBeenFullyCorrected && update.hasTransformBeenFullyBlendedIn &&
                             !update.hasDestinationBeenReached;
    // The two paths meet here, so the next update takes over at full weight without a blend.
    // BlendIn reaches it later in the same loop, which is why it must still be unused.
    if (leadsToNext && next && next->isFirstUsage && displayTime >= next->time) {
        next->hasTransformBeenFullyBlendedIn = true;
        update.isTransitionToNextReady = true;
        update.correctedDistToDestination = NetworkTransform::DistanceUnlimited;
    }

    // After the handover this update stays at its end point. The next one still exists then, as
    // single updates are removed just from the front.
    const double until = update.isTransitionToNextReady ? next->time : displayTime;
    Vec3 step = update.correctVelocity * float(until - update.time);
    const float limit = update.correctedDistToDestination;
    // Comparing squares avoids a root. A step of 0.5 with a limit of 0.3 is cut to 0.3 and marks
    // the arrival.
    if (!NetworkTransform::IsDistanceUnlimited(limit) && Square(limit) < glm::dot(step, step)) {
        step = Normalize(step) * limit;
        update.hasDestinationBeenReached = true;
    }
    // If a later update that is due stands still, this one freezes at its present step. The stored
    // length limits the following frames, so the character doesn't drift on while the stop is
    // blended in.
    if (!update.isTransitionToNextReady && IsStopAhead(index + 1, displayTime)) {
        update.hasDestinationBeenReached = true;
        update.correctedDistToDestination = glm::length(step);
    }
    update.extrapolatedPosition = update.position + step;
}

bool NetworkLocomotionComponent::IsStopAhead(size_t index, double displayTime) const {
    // An index past the end gives false, so the newest update can be asked about its successor.
    for (; index < _networkTransforms.size() && displayTime >= _networkTransforms[index].time; ++index) {
        const NetworkTransform& update = _networkTransforms[index];
        if (update.hasDestinationBeenReached || !NetworkTransform::IsMovement(update.correctVelocity)) return true;
    }
    return false;
}

}  // namespace game
