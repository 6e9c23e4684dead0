#pragma once

#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/CappedResource.h"
#include "realtime/replication/IOwnerCallsOnly.h"

namespace game {

/// The stats of a prop that any damage destroys.
class DestructibleStatsComponent : public BaseStatsComponent, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(DestructibleStatsComponent, BaseStatsComponent)
public:
    static constexpr std::string_view kPeerMethods = "DealDamageRPC";

    HealthResource* GetHealthResource() override { return &_healthResource; }
    bool IsAlive() const override { return _healthResource.Value() > 0; }
    eTeamId Team() const override { return eTeamId::Destructible; }
    void SetTeam(eTeamId) override {}
    bool IsCountedAsTarget() const override { return false; }
    bool CanReceivePrefabEffects() const override { return false; }
    EffectReceiver* GetEffectReceiver() override { return nullptr; }

    /// Only has an effect on the owning client, which sends the result to the others.
    void DealDamage(float damage, SceneObject* source, eDamageType type, eEffectChainType chainType) override;
    void DealDamageRPC() { Die(false); }
    void Heal(float, SceneObject*) override {}
    void ForceKill() override { Die(true); }

    void OnCreated() override;

private:
    void Die(bool isForcedKill);

    HealthResource _healthResource{nullptr, 1.f};
};

}  // namespace game
