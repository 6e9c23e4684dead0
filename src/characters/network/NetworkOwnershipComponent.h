#pragma once

#include "shell/util/objects/BaseComponent.h"

namespace QZ::Lumox {
struct Player;
}

namespace game {

class ReplicationView;

/// Knows whether this client simulates its object, and transfers the ownership between the players of a session.
class NetworkOwnershipComponent : public BaseComponent {
    DESCRIBE(NetworkOwnershipComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods =
        "SetIsOwnershipTransferAllowedRPC, RequestNewOwnerRPC, SetNewOwnerRPC";

    /// Ask this before changing shared state. An object without this component belongs to its player, or else to the
    /// host.
    static bool IsGameObjectLocallyOwned(const SceneObject& object, const NetworkOwnershipComponent* network = nullptr);

    /// Always true without a session.
    bool IsLocallyOwned() const;
    bool IsOwner(const QZ::Lumox::Player& player) const;
    bool IsOwner(uint32_t playerID) const;
    QZ::Lumox::Player* GetOwner() const;

    /// False for five seconds after each transfer.
    bool IsOwnershipTransferAllowed() const;
    /// Both are for the level owner.
    void SetIsOwnershipTransferAllowed(bool allowed);
    void ChangeOwner(const QZ::Lumox::Player& newOwner, bool force);
    /// Only the current owner handles the request.
    void RequestNewOwner(uint32_t newOwnerID);
    /// The new owner takes over the object's views that may migrate.
    void SetNewOwner(uint32_t newOwnerID);

    void SetIsOwnershipTransferAllowedRPC(bool allowed) { _isOwnershipTransferAllowed = allowed; }
    void RequestNewOwnerRPC(uint32_t newOwnerID) { RequestNewOwner(newOwnerID); }
    void SetNewOwnerRPC(uint32_t newOwnerID) { SetNewOwner(newOwnerID); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<ReplicationView> _networkOwnershipComponentViewRPC;
    bool _isOwnershipTransferAllowed = true;
    /// In real time.
    double _lastOwnershipTransferActivity = 0;
};

}  // namespace game
