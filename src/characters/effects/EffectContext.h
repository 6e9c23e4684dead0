#pragma once

#include "characters/stats/CombatTypes.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/Counted.h"

#include <map>
#include <optional>
#include <set>

namespace game {

/// Events of an ability or an auto-attack that can end its effects. Bit flags.
ENUM(eEffectEvent, AbilityPreparingStart = 1, AbilityPreparingCancel = 2, AbilityCastingStart = 4, AbilityHitEvent = 8,
     AutoAttackStart = 16, AutoAttackHit = 32, AutoAttackCancel = 64, ChargeAttackStart = 128, ChargeAttackHit = 256,
     ChargeAttackCancel = 512, AbilityInterrupt = 1024, AbilityEnd = 2048, AutoAttackChanged = 4096)

/// The interface of abilities and combat controllers, which start chains of effects and report events to them.
/// Implementations must be Tracked.
class EffectEventSource {
public:
    virtual ~EffectEventSource() = default;
    Delegate<void(eEffectEvent)> onEffectEvent;
};

/// The interface through which effects use the ability that has cast them.
class IEffectAbility : public EffectEventSource {
public:
    virtual const std::string& AbilityName() const = 0;
    virtual Vec3 AimDirection() const = 0;
    /// The point that the player aims at; zero if there is none.
    virtual Vec3 GetPreparingTarget() const = 0;
    virtual void EndFinish() = 0;
};

class EffectContext;
using ContextHandle = Counted<EffectContext>;

/// The data that all effects of one cast share. The caller holds a handle while casting:
///
///     const ContextHandle context = EffectContext::Create();
///     context->Initialize(caster, victim);
///     model.CreateAndCast(caster, victim, *context);
class EffectContext : public CountedPoolable {
public:
    Ref<SceneObject> Source;
    /// None for a cast at a position.
    Ref<SceneObject> Target;
    Ref<IEffectAbility> Ability;
    Ref<EffectEventSource> Combat;
    eEffectChainType ChainType = eEffectChainType::Ability;
    /// The positions of source and target when the context was initialized.
    Vec3 SourcePosition{0};
    Vec3 TargetPosition{0};
    /// The object that an area effect was cast on; beams start there.
    Ref<SceneObject> OriginTransform;
    /// If set, the effects play no sounds.
    bool Muted = false;

    static ContextHandle Create();

    void Initialize(SceneObject* source, SceneObject* target, IEffectAbility* ability = nullptr);
    void Initialize(SceneObject* source, const Vec3& targetPosition, IEffectAbility* ability = nullptr);
    /// For an auto-attack.
    void Initialize(SceneObject* source, SceneObject* target, EffectEventSource& combat);
    void Initialize(SceneObject* source, const Vec3& targetPosition, EffectEventSource& combat);
    /// Creates a linked copy with the parent's current origin.
    void Initialize(const EffectContext& parent);
    void Reset();

    /// Joins the other context's chain, and shares its current named values and hit set.
    void LinkContextValues(const EffectContext& other);
    void DeepCopyContextValues(const EffectContext& other);

    /// The named values that formulas read, such as "Range". Setting none removes one.
    std::optional<float> GetValue(std::string_view key) const;
    void SetValue(const std::string& key, std::optional<float> value);
    SceneObject* GetObject(const std::string& key) const;
    void AddObject(const std::string& key, SceneObject* object);

    /// The point that was set, otherwise the source's current or last position.
    Vec3 OriginPosition() const;
    void SetOriginPosition(const Vec3& position) { origin = position; }

    bool HasAlreadyAOEHitTarget(SceneObject* target) const { return aoeTargets && aoeTargets->contains(target); }
    void AddAOETarget(SceneObject* target);

    void OnPoolDeactivate() override { Reset(); }

private:
    using Values = std::map<std::string, float, std::less<>>;

    std::shared_ptr<Values> contextValues;
    std::shared_ptr<std::set<Ref<SceneObject>>> aoeTargets;
    std::map<std::string, Ref<SceneObject>> contextObjects;
    std::optional<Vec3> origin;
};

}  // namespace game
