#pragma once

#include "engine/base/Enum.h"
#include "realtime/replication/RPCMode.h"
#include "realtime/replication/RpcArgument.h"
#include "shell/util/objects/BaseComponent.h"

namespace QZ {

/// How a view's state is sent: never, reliably when it has changed, or unreliably at every update.
ENUM(NetworkStateSynchronization, Off = 0, ReliableDeltaCompressed = 1, Unreliable = 2)

namespace Lumox {
struct Player;
}

}  // namespace QZ

namespace QZ::Replication {

/// What becomes of a view whose owner leaves: nothing, its object is destroyed, or the host takes it over.
ENUM(NetworkMigrationSynchronization, Off = 0, Destroy = 1, Host = 2)

/// A component whose state a view sends.
class IReplicatedState {
public:
    virtual ~IReplicatedState() = default;
    /// Writes on the owner's client and reads on the others.
    virtual void OnSerializeView(BitStream& stream) = 0;
};

/// Keeps one part of an object the same for all players of a session, and carries remote calls to it.
class View : public Component, public game::IReplicationView {
    DESCRIBE(View, Component)
public:
    /// A component, or the scene object itself for its position and rotation.
    Ref<Object> observed;
    NetworkStateSynchronization stateSynchronization = NetworkStateSynchronization::Off;
    NetworkMigrationSynchronization migrationSynchronization = NetworkMigrationSynchronization::Off;
    /// The least time between two states that are sent, in seconds.
    float updateInterval = 0;

    ViewId viewId;
    /// The player who spawned the object, whoever owns it now.
    uint32_t instantiatorId = 0;
    /// The digest of the last state that was sent reliably.
    int32_t lastHash = 0;

    /// Always true without a session.
    bool isMine() const;
    uint32_t ownerId() const { return viewId.p; }
    /// Both are null without a session.
    Lumox::Player* ownerPlayer() const;
    Lumox::Player* instantiatorPlayer() const;

    /// Calls a method of the observed component, which must list it in kPeerMethods.
    template <class... Arguments>
    void RPC(std::string_view name, RPCMode mode, const Arguments&... arguments) {
        SendRPC(name, mode, {RpcArgument(arguments)...});
    }

    /// Takes the next id of the call or spawn that is running.
    void AllocateId();
    /// The same for a change of owner; the observed object is sent "OnTransferedOwnership".
    void TransferOwnership();

    /// Writes or reads the observed state. Writes nothing before updateInterval has passed.
    void Serialize(BitStream& stream);

    /// The observed component's method if peers may call it, else null.
    const Method* FindPeerMethod(std::string_view name) const;

    Component* GetObserved() const override { return dynamic_cast<Component*>(observed.Get()); }
    void OnDestroyed() override;

private:
    void SendRPC(std::string_view name, RPCMode mode, RpcArguments arguments);
    bool TakeTurnToWrite();

    std::optional<double> lastUpdate;
};

}  // namespace QZ::Replication
