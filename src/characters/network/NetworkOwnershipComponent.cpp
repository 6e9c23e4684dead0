/*
 * Decides who owns an object and carries a change of owner through the session. The level owner
 * calls ChangeOwner, which acts directly if the object is owned locally and otherwise sends a
 * request to the other clients. The current owner answers it in RequestNewOwner by running
 * SetNewOwner here and on the others. Each client then restarts its pause, and the one whose
 * player was chosen takes over the views.
 */
#include "characters/network/NetworkOwnershipComponent.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/network/LevelOwnerComponent.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "realtime/Replication.h"

namespace game {

// The calls to CallOthers below name these methods as strings, so a new name has to be changed
// there as well.
DESCRIBE_MEMBERS(NetworkOwnershipComponent, SetIsOwnershipTransferAllowedRPC, RequestNewOwnerRPC, SetNewOwnerRPC)

namespace {

/// The seconds between two transfers, so that an object doesn't go back and forth between two players.
constexpr double kPauseBetweenTransfers = 5;

const QZ::Lumox::Player* LocalSessionPlayer() {
    // Null while there is no local player; IsLevelOwner then falls back on whether this client
    // hosts.
    const PlayerController* controller = PlayerManager::LocalPlayerController();
    return controller ? controller->ReplicationPlayer() : nullptr;
}

// Just logs: the operation goes ahead on any machine.
void WarnUnlessLevelOwner(const std::string& operation) {
    if (LevelOwnerComponent::IsLevelOwner(LocalSessionPlayer())) return;
    LogWarning("NetworkOwnershipComponent: " + operation +
               " called on a machine other than the level owner has potential for bugs");
}

}  // namespace

void NetworkOwnershipComponent::OnCreated() {
    _networkOwnershipComponentViewRPC = &ReplicationView::Observe(*this);
}

void NetworkOwnershipComponent::OnEnabled() {
    // Objects are candidates for LevelOwnerComponent's transfers just while they are enabled.
    LevelOwnerComponent::Register(*this);
}

void NetworkOwnershipComponent::OnDisabled() {
    LevelOwnerComponent::Unregister(*this);
}

bool NetworkOwnershipComponent::IsGameObjectLocallyOwned(const SceneObject& object,
                                                         const NetworkOwnershipComponent* network) {
    if (!network) network = object.Get<NetworkOwnershipComponent>();
    if (network) return network->IsLocallyOwned();
    return PlayerManager::IsPlayer(&object) ? PlayerManager::IsLocalPlayer(&object) : Replication::IsHost();
}

bool NetworkOwnershipComponent::IsLocallyOwned() const {
    // Other components of the object may ask before OnCreated has run.
    return !_networkOwnershipComponentViewRPC || _networkOwnershipComponentViewRPC->isMine();
}

bool NetworkOwnershipComponent::IsOwner(const QZ::Lumox::Player& player) const {
    return IsOwner(player.PlayerId);
}

bool NetworkOwnershipComponent::IsOwner(uint32_t playerID) const {
    // Unlike IsLocallyOwned, this needs the view, so OnCreated must have run.
    return _networkOwnershipComponentViewRPC->ownerId() == playerID;
}

QZ::Lumox::Player* NetworkOwnershipComponent::GetOwner() const {
    return _networkOwnershipComponentViewRPC->ownerPlayer();
}

bool NetworkOwnershipComponent::IsOwnershipTransferAllowed() const {
    // After a transfer at 100 s, the next is allowed once the clock is past 105 s.
    const double idle = GetClock().RealTime() - _lastOwnershipTransferActivity;
    return _isOwnershipTransferAllowed && idle > kPauseBetweenTransfers;
}

void NetworkOwnershipComponent::SetIsOwnershipTransferAllowed(bool allowed) {
    SetIsOwnershipTransferAllowedRPC(allowed);
    CallOthers(*this, "SetIsOwnershipTransferAllowedRPC", allowed);
    WarnUnlessLevelOwner("SetIsOwnershipTransferAllowed");
}

void NetworkOwnershipComponent::ChangeOwner(const QZ::Lumox::Player& newOwner, bool force) {
    WarnUnlessLevelOwner("ChangeOwner");
    // Force skips both the switch and the pause.
    if (!force && !IsOwnershipTransferAllowed()) return;
    if (IsLocallyOwned()) return RequestNewOwner(newOwner.PlayerId);
    // The pause begins with the request, so the level owner's check in each frame doesn't repeat
    // it while the answer is on its way.
    _lastOwnershipTransferActivity = GetClock().RealTime();
    CallOthers(*this, "RequestNewOwnerRPC", newOwner.PlayerId);
}

void NetworkOwnershipComponent::RequestNewOwner(uint32_t newOwnerID) {
    // The request reaches all the other clients, and this check leaves the answer to the owner. It
    // also ends a request for the player who owns the object already.
    if (!IsLocallyOwned() || IsOwner(newOwnerID)) return;
    SetNewOwner(newOwnerID);
    CallOthers(*this, "SetNewOwnerRPC", newOwnerID);
}

void NetworkOwnershipComponent::SetNewOwner(uint32_t newOwnerID) {
    _lastOwnershipTransferActivity = GetClock().RealTime();
    const QZ::Lumox::Player* local = LocalSessionPlayer();
    // All clients get this far and have restarted their pause; the new owner alone continues.
    if (!local || local->PlayerId != newOwnerID) return;
    for (const auto* view : GetSceneObject().GetAll<ReplicationView>()) {
        if (view->migrationSynchronization == QZ::Replication::NetworkMigrationSynchronization::Host)
            Replication::TransferOwnership(view->viewId);
    }
}

}  // namespace game
