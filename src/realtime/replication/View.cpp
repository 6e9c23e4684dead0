/*
 * Writes and reads the state of the one object that a view observes, and hands remote calls for it
 * to Manager. Serialize chooses the format by the observed object's class, after a timer has let
 * the write through. The same code serves both directions, so writer and reader go through the
 * fields in the same order, and a change of layout has to reach every peer.
 */
#include "realtime/replication/View.h"

#include "core/bytes/BitStream.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Body.h"
#include "realtime/replication/Manager.h"

#include <cmath>

namespace QZ::Replication {

DESCRIBE_MEMBERS(View, observed, stateSynchronization, migrationSynchronization, updateInterval)

/// A position that isn't a number would spread to everything that measures a distance to it.
static void SerializeFinite(BitStream& stream, float& value) {
    stream.Serialize(value);
    if (stream.isReading() && !std::isfinite(value)) throw std::invalid_argument("a coordinate isn't finite");
}

/// A byte with one bit for each coordinate that isn't 0, then those coordinates.
static void SerializeTransform(BitStream& stream, Transform& transform) {
    // A reader starts from 0 because a clear bit means that the coordinate is 0, not that it is
    // unchanged.
    Vec3 position = stream.isWriting() ? transform.GetLocalPosition() : Vec3(0);
    Vec3 angles = stream.isWriting() ? transform.GetLocalAngles() : Vec3(0);
    const std::array coordinates{&position.x, &position.y, &position.z, &angles.x, &angles.y, &angles.z};

    uint8_t flags = 0;
    for (size_t i = 0; i < coordinates.size(); ++i) {
        // Position (5, 0, 2) with angles (0, 90, 0) sets bits 0, 2 and 4, so the byte is 1 + 4 +
        // 16 = 21 and the floats 5, 2 and 90 follow.
        if (*coordinates[i] != 0) flags |= 1 << i;
    }
    stream.Serialize(flags);
    for (size_t i = 0; i < coordinates.size(); ++i) {
        if (flags & 1 << i) SerializeFinite(stream, *coordinates[i]);
    }

    if (stream.isWriting()) return;
    // Applied only after every coordinate has been read, so an exception from SerializeFinite
    // leaves the transform as it was.
    transform.SetLocalPosition(position);
    transform.SetLocalAngles(angles);
}

static void SerializeBody(BitStream& stream, Body& body) {
    SceneObject& object = body.GetSceneObject();
    Vec3 position = object.GetPosition();
    Quat rotation = object.GetRotation();
    Vec3 velocity = body.velocity;
    Vec3 angularVelocity = body.angularVelocity;
    const std::array rotationAxes{&rotation.x, &rotation.y, &rotation.z};

    for (int axis = 0; axis < 3; ++axis) SerializeFinite(stream, position[axis]);
    for (int axis = 0; axis < 3; ++axis) SerializeFinite(stream, velocity[axis]);
    // The constraints aren't sent, so both peers need the same ones to agree on how many floats
    // follow. The angular velocity of a skipped axis stays as it is here.
    for (int axis = 0; axis < 3; ++axis) {
        // Peers expect the frozen axes here, not the free ones.
        if (!(body.constraints & Body::kFreezeRotationX << axis)) continue;
        SerializeFinite(stream, *rotationAxes[axis]);
        SerializeFinite(stream, angularVelocity[axis]);
    }

    if (stream.isWriting()) return;
    object.SetPosition(position);
    object.SetRotation(glm::normalize(rotation));
    body.velocity = velocity;
    body.angularVelocity = angularVelocity;
}

bool View::isMine() const {
    return Manager::IsMine(viewId);
}

Lumox::Player* View::ownerPlayer() const {
    return Manager::GetPlayer(viewId.p);
}

Lumox::Player* View::instantiatorPlayer() const {
    return Manager::GetPlayer(instantiatorId);
}

void View::SendRPC(std::string_view name, RPCMode mode, RpcArguments arguments) {
    if (!observed) return;
    if (FindPeerMethod(name)) Manager::ViewRPC(name, viewId, mode, std::move(arguments));
    else Debug::LogWarning("skipping rpc ({0}) on type  {1}", name, observed->GetClass().name);
}

const Method* View::FindPeerMethod(std::string_view name) const {
    const Method* method = observed ? observed->GetClass().FindMethod(name) : nullptr;
    return method && method->forPeers ? method : nullptr;
}

void View::AllocateId() {
    try {
        viewId = Manager::Register(*this);
    } catch (const std::runtime_error&) {
        // viewId keeps its former value then, which is {0, 0} for a new view, and instantiatorId
        // is still set from it.
        LogWarning("Could not register replication view. Do you have a Lumox game?");
    }
    instantiatorId = viewId.p;
}

void View::TransferOwnership() {
    // instantiatorId stays, as the spawner doesn't change. Unlike in AllocateId, an exception from
    // Register passes through, and the object gets no message.
    viewId = Manager::Register(*this);
    if (observed) observed->Find<SceneObject>()->Send("OnTransferedOwnership");
}

void View::Serialize(BitStream& stream) {
    if (!observed) throw std::logic_error("View Is in a invalid state " + viewId.ToString());
    if (stream.isWriting() && !TakeTurnToWrite()) return;

    Object* part = observed.Get();
    // The order decides for a class that fits twice: a Body that also has IReplicatedState would
    // use its own OnSerializeView.
    if (auto* object = dynamic_cast<SceneObject*>(part)) SerializeTransform(stream, *object);
    else if (auto* script = dynamic_cast<IReplicatedState*>(part)) script->OnSerializeView(stream);
    else if (auto* body = dynamic_cast<Body*>(part)) SerializeBody(stream, *body);
    else throw std::logic_error("Unsupported observed type: " + std::string(part->GetClass().name));
}

bool View::TakeTurnToWrite() {
    const double now = GetClock().RealTime();
    // With an interval of 0.1, a write at 5.00 holds back one at 5.05 and lets one at 5.12 pass,
    // from which the next wait counts. The first write passes because lastUpdate is empty.
    if (lastUpdate && now - *lastUpdate < updateInterval) return false;
    lastUpdate = now;
    return true;
}

void View::OnDestroyed() {
    Manager::Unregister(*this);
}

}  // namespace QZ::Replication
