/*
 * Turns nearness to the player into health or mana. OnStarted keeps the local player, OnFrame
 * compares its distance with the radius, and Pickup gives the orb back to the pools and lets
 * RestoreResource change the stats and spawn the effect. RestoreResource needs no orb, only a
 * player with a StatsComponent.
 */
#include "dungeon/objects/ResourceOrbComponent.h"

#include "characters/control/PlayerManager.h"
#include "characters/stats/StatsComponent.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/geometry/GeometryUtils.h"

namespace game {

DESCRIBE_MEMBERS(ResourceOrbComponent, radius, percentage, resourceType)

SceneObject* RestoreResource(SceneObject& player, eResourceType type, float proportion) {
    auto* stats = player.Get<StatsComponent>();
    if (!stats) return nullptr;
    const auto amount = [&](const Stat& maximum, eStatType rating) {
        // With a maximum of 500, a proportion of 0.2 and a rating value of 0.1, this gives 500 *
        // 0.2 * 1.1 = 110.
        return maximum.Value() * proportion * (1 + stats->GetRatingValue(rating));
    };
    switch (type) {
        case eResourceType::Health:
            stats->Heal(amount(stats->MaxHitPoints, eStatType::HealingRating), &player);
            return ObjectManager::GetNext("Bundles/VFX/FX_HealthReceive", player.GetPosition());
        case eResourceType::Mana:
            stats->ChangeManaBy(amount(stats->MaxMana, eStatType::RecoveryRating), &player);
            return ObjectManager::GetNext("Bundles/VFX/FX_ManaReceive", player.GetPosition());
        default: return nullptr;
    }
}

void ResourceOrbComponent::OnStarted() {
    _player = PlayerManager::LocalPlayerGameObject();
    if (!_player) QZ::Debug::LogError("Could not obtain localPlayer GameObject");
}

void ResourceOrbComponent::OnFrame() {
    // Squares are compared, which spares a root: a radius of 1.5 reaches up to a squared distance
    // of 2.25, the edge included.
    if (_player && GameUtils::GetDistSq(_player->GetPosition(), GetSceneObject().GetPosition()) <= radius * radius)
        Pickup(*_player);
}

void ResourceOrbComponent::Pickup(SceneObject& player) {
    ObjectManager::DestroyManagedObject(&GetSceneObject());
    RestoreResource(player, resourceType, percentage);
}

}  // namespace game
