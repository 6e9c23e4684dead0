#include "characters/stats/DestructibleStatsComponent.h"

#include "characters/network/NetworkOwnershipComponent.h"
#include "engine/base/Describe.h"
#include "realtime/Replication.h"

namespace game {

DESCRIBE_MEMBERS(DestructibleStatsComponent, DealDamageRPC)

void DestructibleStatsComponent::OnCreated() {
    ReplicationView::Observe(*this);
}

void DestructibleStatsComponent::DealDamage(float, SceneObject*, eDamageType, eEffectChainType) {
    if (!NetworkOwnershipComponent::IsGameObjectLocallyOwned(GetSceneObject())) return;
    DealDamageRPC();
    CallOthers(*this, "DealDamageRPC");
}

void DestructibleStatsComponent::Die(bool isForcedKill) {
    // A broken prop stays for a moment. A second hit in that time would drop its loot again.
    if (!IsAlive()) return;
    _healthResource.ForceSetValue(0);
    FireOnDeathEvent(nullptr, isForcedKill);
}

}  // namespace game
