#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/events/EventManager.h"

namespace QZ {
class BitStream;
}

namespace game {

/// Callbacks that the real-time session sets. Without a session, this client is the host and alone.
struct ReplicationHooks {
    /// True if another player's client is the host.
    Delegate<bool()> isGuest;
    /// True without a session, and in a session that nobody else can join.
    Delegate<bool()> isLocalGame;
    /// Calls OnReplicatedEventRPC on all other clients.
    Delegate<void(ReplicatedEvent&)> sendToOthers;
    /// Reads or writes the id by which all clients know the object.
    Delegate<void(QZ::BitStream&, Ref<SceneObject>&)> serializeViewId;
};
ReplicationHooks& GetReplicationHooks();

/// An event that all players of a real-time session hear, see Replicated.
struct ReplicatedEvent : GameEvent {
    /// The object that caused the event, and the one that it affects; both may be null.
    Ref<SceneObject> instigator;
    Ref<SceneObject> target;

    ReplicatedEvent() = default;
    ReplicatedEvent(SceneObject* instigator, SceneObject* target) : instigator(instigator), target(target) {}
    virtual ~ReplicatedEvent() = default;

    /// Reads or writes the event. Overrides call this first, then add their own fields.
    virtual void Serialize(QZ::BitStream& stream);

    // For the event bus
    static bool IsHost();
    void SendToOthers();
    virtual void RaiseHere() const = 0;
};

/// The base of each replicated event: struct OnDeathEvent : Replicated<OnDeathEvent>.
template <class Event>
struct Replicated : ReplicatedEvent {
    using ReplicatedEvent::ReplicatedEvent;

    void RaiseHere() const override { EventManager::RaiseHere(static_cast<const Event&>(*this)); }
};

}  // namespace game
