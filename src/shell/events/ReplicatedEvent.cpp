/*
 * Writes or reads the two objects of a replicated event, and reaches the session through one
 * shared set of hooks.
 */
#include "shell/events/ReplicatedEvent.h"

#include "core/bytes/BitStream.h"
#include "engine/scene/SceneObject.h"

namespace game {

ReplicationHooks& GetReplicationHooks() {
    static Global<ReplicationHooks> hooks;
    return *hooks;
}

bool ReplicatedEvent::IsHost() {
    return !GetReplicationHooks().isGuest();
}

void ReplicatedEvent::SendToOthers() {
    GetReplicationHooks().sendToOthers(*this);
}

static void SerializeObject(QZ::BitStream& stream, Ref<SceneObject>& object) {
    // A flag precedes the id, so a null object is sent as false without an id. When reading, the
    // stream replaces this first value, and false clears the reference.
    bool isThere(object);
    stream.Serialize(isThere);
    if (isThere) GetReplicationHooks().serializeViewId(stream, object);
    else object = nullptr;
}

void ReplicatedEvent::Serialize(QZ::BitStream& stream) {
    SerializeObject(stream, instigator);
    SerializeObject(stream, target);
}

}  // namespace game
