#pragma once

#include "characters/effects/EffectReceiver.h"
#include "characters/stats/CombatTypes.h"
#include "engine/base/Delegate.h"
#include "shell/util/objects/BaseComponent.h"

namespace game {

class HealthResource;
class ReplicationView;

/// Base of the stats of everything that can be targeted, damaged, healed or killed: characters, destructible props and
/// interactable objects.
class BaseStatsComponent : public BaseComponent, public IEffectReceiverComponent {
    DESCRIBE(BaseStatsComponent, BaseComponent)
public:
    /// The killer is null for a forced kill.
    Delegate<void(SceneObject* victim, SceneObject* killer, bool isForcedKill)> onDeath;
    /// The object isn't replicated.
    bool LocalOnly = false;

    /// Null if the object has no health.
    virtual HealthResource* GetHealthResource() = 0;
    virtual bool IsAlive() const = 0;
    /// Also false for null and for objects without stats.
    static bool IsLiving(const Ref<SceneObject>& object);
    virtual eTeamId Team() const = 0;
    virtual void SetTeam(eTeamId team) = 0;
    /// The object counts towards the maximum number of victims of an attack or effect.
    virtual bool IsCountedAsTarget() const = 0;
    /// Effects may attach their visuals to it.
    virtual bool CanReceivePrefabEffects() const = 0;

    virtual void DealDamage(float damage, SceneObject* source, eDamageType type, eEffectChainType chainType) = 0;
    virtual void Heal(float amount, SceneObject* source) = 0;
    virtual void ForceKill() = 0;

    /// The view that observes this component, or null.
    ReplicationView* GetReplicationView() const;
    /// Area effects take the highest first. It is the same for all players of a session.
    int64_t TargetSortValue() const;

protected:
    void FireOnDeathEvent(SceneObject* killer, bool isForcedKill);
};

}  // namespace game
