#pragma once

#include "engine/base/Delegate.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "realtime/replication/ViewId.h"
#include "shell/util/objects/BaseComponent.h"

#include <optional>

namespace game {

class CharacterComponent;

/// Holds what a character attacks or uses, and where it walks. Setting an attack target clears the walk target, but not
/// the other way round. Requests are ignored on a client that doesn't own the character.
class CharacterTargetingComponent : public BaseComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(CharacterTargetingComponent, BaseComponent)
public:
    static constexpr std::string_view kPeerMethods =
        "SetMoveTargetRPC, ClearMoveTargetRPC, ClearAttackTargetRPC, SetAttackTargetRPC";
    /// The least squared distance between a walk target and the one that replaces it.
    static constexpr float MinDistForNewMovementTargetSq = 2.25f;

    /// Raised for every request, even if the point isn't accepted. The walk marker follows this event.
    Delegate<void(const std::optional<Vec3>&)> OnMovementTargetChangeRequest;
    Delegate<void(const std::optional<Vec3>&)> OnMovementTargetChanged;
    Delegate<void(SceneObject*)> OnAttackTargetChanged;
    Delegate<void(SceneObject* killer, bool isForcedKill)> OnAttackTargetDeath;

    SceneObject* AttackTarget() const { return _attackTarget.Get(); }
    const std::optional<Vec3>& MovementTarget() const { return _movementTarget; }
    /// The attack target's position, or else the walk target.
    std::optional<Vec3> SelectedLocation() const;

    void SetAttackTarget(SceneObject* target, bool shouldIssueCommand = true);
    /// Also queues a move sample for the server.
    void SetMovementTarget(std::optional<Vec3> target, bool shouldIssueCommand = true, bool isNeedShowReticle = true);
    /// Clears the walk target on arrival, without a move sample.
    void StopMoveInDestination(bool shouldIssueCommand = true);

    // These work on any client. Sends the target to the peers, but not to the server.
    void SetMovementTargetNoRPC(std::optional<Vec3> target, bool shouldIssueCommand);
    void SetAttackTargetFromRPC(SceneObject* target, bool shouldIssueCommand);
    /// Clears the walk target without stopping the character.
    void ClearMovementTarget();
    void OnTargetDeath(SceneObject* dying, SceneObject* killer, bool isForcedKill);

    void SetMoveTargetRPC(Vec3 target, bool shouldIssueCommand);
    void ClearMoveTargetRPC();
    void ClearAttackTargetRPC() { SetAttackTargetFromRPC(nullptr, false); }
    void SetAttackTargetRPC(QZ::Replication::ViewId viewId, bool shouldIssueCommand);

    void OnCreated() override;

private:
    bool MayDecide() const;
    /// Applies the walk target here and on the peers. False if it is too near to the present one.
    bool ChangeMovementTarget(const std::optional<Vec3>& target, bool shouldIssueCommand);

    Ref<SceneObject> _attackTarget;
    std::optional<Vec3> _movementTarget;
    Ref<CharacterComponent> _characterComponent;
};

}  // namespace game
