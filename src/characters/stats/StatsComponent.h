#pragma once

#include "characters/stats/BaseStatsComponent.h"
#include "characters/stats/CappedResource.h"
#include "characters/stats/ProcManager.h"
#include "characters/stats/StatTable.h"
#include "realtime/replication/IOwnerCallsOnly.h"
#include "realtime/replication/RPCList.h"
#include "realtime/replication/ViewId.h"

namespace game {

class CharacterModel;
struct EquipmentChangedEvent;

/// A character's stats, resources, damage and death. The peer that owns the character decides every change and sends
/// the new values to the others.
class StatsComponent : public BaseStatsComponent, public StatTable, public QZ::Replication::IOwnerCallsOnly {
    DESCRIBE(StatsComponent, BaseStatsComponent)
public:
    using DamageEvents = QZ::Replication::RPCList<DamageComputation>;

    static constexpr std::string_view kPeerMethods =
        "SetHitPointsRPC, SetEnergyRPC, SetManaRPC, SetTempHealthRPC, ForceKillRPC";

    Delegate<void(float newHitPoints, bool crit)> onHitPointsChange;
    Delegate<void(float)> onManaChange;
    Delegate<void(float)> onEnergyChange;
    /// Both are called once for each hit.
    Delegate<void(SceneObject* attacker)> onAttackedBy;
    Delegate<void(const DamageComputation&)> onTakeDamage;

    /// Logs the factors of every hit that this character deals.
    bool shouldLogDamage = false;
    eDamageType ElementalType = eDamageType::Neutral;
    /// Set while the health is below the maximum, on clients that don't own the character.
    bool ShowLocalHealthBar = false;
    float DamageDealt = 0;
    float DamageReceived = 0;

    StatsComponent();

    /// Takes the model's element and team, fills the resources and casts the passives. A pooled character may be
    /// initialized again.
    void Initialize(CharacterModel& model);
    void PullStatsFromModel();
    void ApplyPassives();

    CharacterModel* GetCharacterModel() const;
    ProcManager& GetProcManager() { return procManager; }
    EffectReceiver* GetEffectReceiver() override { return &effectReceiver; }

    bool IsAlive() const override { return health.Value() > 0; }
    eTeamId Team() const override { return team; }
    void SetTeam(eTeamId value) override { team = value; }
    bool IsCountedAsTarget() const override { return true; }
    bool CanReceivePrefabEffects() const override { return true; }
    SceneObject* LatestDamageSource() const { return latestDamageSource.Get(); }

    HealthResource* GetHealthResource() override { return &health; }
    /// Null for an invalid type.
    CappedResource* GetResource(eResourceType type);
    bool HasGreaterThanOrEqual(eResourceType type, float amount);
    bool HasLessThanOrEqual(eResourceType type, float amount);

    // These only have an effect on the owning peer. Damage and healing are applied in the component's next frame step.

    void DealDamage(float damage, SceneObject* source, eDamageType type, eEffectChainType chainType) override;
    void Heal(float amount, SceneObject* source) override;
    void ForceKill() override;
    void ChangeEnergyBy(float amount, SceneObject* source) { Change(energy, amount, source); }
    void ChangeManaBy(float amount, SceneObject* source) { Change(mana, amount, source); }
    void ChangeTempHealthBy(float amount, SceneObject* source) { Change(tempHealth, amount, source); }
    void ResetHealth();
    /// Doesn't refill the energy, but only reports its value again.
    void ResetEnergy() { ChangeEnergyBy(0, &GetSceneObject()); }
    void ResetMana() { ChangeManaBy(MaxMana.Value(), &GetSceneObject()); }

    /// Spends mana or energy, and raises the proc event for this.
    void UseResource(eResourceType type, float amount);
    void ResetResources();
    /// Brings the character back with full health and mana, on this peer alone.
    void ReviveFromRPC();
    void ResetTracking();

    /// Sets the health to the owner's value, reports the hits that led to it, and handles the death.
    void SetHitPointsFromRPC(float hitPoints, SceneObject* damageSource, const DamageEvents& damageEvents);

    void SetHitPointsRPC(float hitPoints, QZ::Replication::ViewId damageSourceViewId, const DamageEvents& damageEvents);
    void SetEnergyRPC(float value);
    void SetManaRPC(float value);
    void SetTempHealthRPC(float value);
    void ForceKillRPC();

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override { effectReceiver.Reset(); }

private:
    bool IsOwner() const;
    bool IsImmune() const;
    void ClampLevel();
    void Change(CappedResource& resource, float amount, SceneObject* source);
    /// Sets the resource to the owner's value. False if the value isn't finite.
    bool TakeOver(CappedResource& resource, float value);
    void ReportHit(const DamageComputation& hit, StatsComponent& attackerStats);
    void Die(SceneObject* killer, bool byCrit);

    void HealthResourceChanged(float newHitPoints, CappedResource::Changes changes);
    void ManaResourceChanged(float value, CappedResource::Changes);
    void EnergyResourceChanged(float value, CappedResource::Changes);
    void TempHealthResourceChanged(float value, CappedResource::Changes);
    void OnEquipmentChanged(const EquipmentChangedEvent&);

    Ref<CharacterModel> characterModel;
    eTeamId team = eTeamId::Player;
    TempHealthResource tempHealth{MaxTempHitPoints};
    HealthResource health{&tempHealth, MaxHitPoints};
    ManaResource mana{MaxMana};
    EnergyResource energy{MaxEnergy};
    bool isInitialized = false;
    bool hasDied = false;
    Ref<SceneObject> latestDamageSource;
    ProcManager procManager;
    EffectReceiver effectReceiver;
};

}  // namespace game
