/*
 * Hands enemies over to the player who should simulate them. Enabled ownership components enter
 * themselves into a shared static list, and OnFrame walks it each frame while a session with more
 * than one player runs. CalculateBestOwner picks a player or answers null for no change, and a
 * pick is passed to the ownership component's ChangeOwner, which starts the transfer.
 */
#include "characters/network/LevelOwnerComponent.h"

#include "characters/control/CharacterTargetingComponent.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/network/NetworkOwnershipComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(LevelOwnerComponent)

/// An enemy is transferred to a player who is nearer than the first distance, from an owner who is farther away than
/// the second.
constexpr float kTakeOverDistance = 5;
constexpr float kLetGoDistance = 12;

static Global<std::vector<Ref<NetworkOwnershipComponent>>> _networkOwnershipComponents;

void LevelOwnerComponent::Register(NetworkOwnershipComponent& component) {
    _networkOwnershipComponents->push_back(&component);
}

void LevelOwnerComponent::Unregister(const NetworkOwnershipComponent& component) {
    std::erase(*_networkOwnershipComponents, &component);
}

bool LevelOwnerComponent::IsLevelOwner(const QZ::Lumox::Player* player) {
    return player ? player->IsHost() : Replication::IsHost();
}

void LevelOwnerComponent::AssignLevelOwner(SceneObject& playerObject) {
    if (Replication::IsHost() && PlayerManager::IsLocalPlayer(&playerObject))
        playerObject.GetOrAdd<LevelOwnerComponent>();
}

void LevelOwnerComponent::OnFrame() {
    // Without a session there is no other owner, however many players the main land shows.
    if (Replication::IsConnected() && PlayerManager::sPlayerControllers().size() > 1) TryTransferOwnership();
}

void LevelOwnerComponent::TryTransferOwnership() {
    // The copy keeps the loop valid if a component registers or unregisters while owners change.
    const auto components = *_networkOwnershipComponents;
    for (const auto& component : components) {
        if (!component || !component->IsOwnershipTransferAllowed()) continue;
        const auto* enemy = component->GetSceneObject().Get<EnemyController>();
        const PlayerController* best = enemy ? CalculateBestOwner(*enemy, *component) : nullptr;
        const QZ::Lumox::Player* player = best ? best->ReplicationPlayer() : nullptr;
        // The best owner can be the present one, for example when that player is fighting the
        // enemy. Without this check, ChangeOwner could send a needless request and restart the
        // pause between transfers.
        if (player && !component->IsOwner(*player)) component->ChangeOwner(*player, false);
    }
}

PlayerController* LevelOwnerComponent::CalculateBestOwner(const EnemyController& enemy,
                                                          const NetworkOwnershipComponent& component) {
    const auto distanceOf = [&](const PlayerController& player) {
        return GameUtils::GetDistXZ(player.GetSceneObject().GetPosition(), enemy.GetSceneObject().GetPosition());
    };
    PlayerController* nearest = nullptr;
    for (const auto& player : PlayerManager::sPlayerControllers()) {
        // Ends the search at once, so the first player in the list who targets the enemy wins,
        // whatever the distances.
        if (player->TargetingComponent()->AttackTarget() == &enemy.GetSceneObject()) return player.Get();
        if (!nearest || distanceOf(*player) < distanceOf(*nearest)) nearest = player.Get();
    }
    if (PlayerManager::IsPlayer(enemy.AttackTarget())) return enemy.AttackTarget()->Get<PlayerController>();
    if (!nearest) return nullptr;
    if (nearest->ReplicationPlayer() && component.IsOwner(*nearest->ReplicationPlayer())) return nullptr;

    const PlayerController* owner =
        component.GetOwner() ? PlayerManager::GetPlayerController(component.GetOwner()) : nullptr;
    if (!owner) return nearest;
    // With the nearest player at 4 and the owner at 13 the enemy changes hands; with the owner at
    // 10 it stays. The gap between the limits stops two players near each other from swapping it.
    return distanceOf(*nearest) < kTakeOverDistance && distanceOf(*owner) > kLetGoDistance ? nearest : nullptr;
}

}  // namespace game
