#pragma once

#include "characters/control/AbilityInterfaces.h"
#include "realtime/replication/ViewId.h"
#include "shell/util/objects/BaseComponent.h"

namespace engine {
class Renderer;
}

namespace game {

class CharacterComponent;
class CharacterModel;
class CharacterTargetingComponent;
class CharacterVariant;
class HeadBars2D;
enum class eHeadBarHud : int32_t;
enum class eResourceType : int32_t;

/// Base of the components that build a character and drive it.
class Controller : public BaseComponent {
    DESCRIBE(Controller, BaseComponent)
public:
    using ViewId = QZ::Replication::ViewId;

    CharacterComponent* Character() const { return _characterComponent.Get(); }
    CharacterTargetingComponent* TargetingComponent() const { return _targetingComponent.Get(); }
    /// These two are null before the character is built.
    CharacterModel* Model() const { return _characterModel.Get(); }
    SceneObject* SkinnedRigPrefab() const { return _skinnedRigPrefabInstance.Get(); }
    /// Also destroys the material instances of the previous rig.
    void SetSkinnedRigPrefab(SceneObject* rig);
    void DestroyInstancedMaterials();

    const Vec3& SpawnLocation() const { return m_SpawnLocation; }
    /// The distance up to which the character follows a target; 0 without a model.
    float ChaseDistance() const;
    /// Shows, updates or removes one of the bars over the character's head.
    void SetBarHudState(eHeadBarHud hudtype, const Value& data, bool state);

    virtual bool CanFireAbilityOn(IAbility&, SceneObject* /*target*/, const std::optional<Vec3>& /*position*/) {
        return true;
    }

    // Input handlers and scripts use abilities through these. They call the IAbilityCaster on the character's object.
    // The scenes of the running game have none, so nothing happens there.
    float GetResourceValue(eResourceType, bool /*percent*/) const { return 1; }
    Ability* FindAbility(std::string_view abilityName) const;
    bool IsAbilityPreparationOver() const;
    void CastAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position);
    void FinishAbility(int abilityIndex, float actualDuration);
    void ApplyAbility(int abilityIndex, SceneObject* target, const std::optional<Vec3>& position);
    void EndAbility(int abilityIndex);
    void InterruptAbility();
    void FinishAbilityAnimation();
    void StartPreparingToCast(int index);
    void UpdatePreparingAbility(const Vec3& position);

    // Remote calls that do nothing: each client casts the abilities of its own characters.
    void CastAbilityRPC(int32_t /*abilityIndex*/, std::optional<ViewId> /*target*/, std::optional<Vec3>) {}
    void CastAbilityReceivedRPC(int /*abilityIndex*/, SceneObject* /*target*/, const std::optional<Vec3>&) {}
    void FinishAbilityRPC(int32_t /*abilityIndex*/, float /*actualDuration*/) {}
    void ApplyAbilityRPC(int32_t /*index*/, std::optional<ViewId> /*target*/, std::optional<Vec3>) {}
    void ApplyAbilityReceivedRPC(int /*index*/, SceneObject* /*target*/, const std::optional<Vec3>&) {}
    void EndAbilityRPC(int32_t /*index*/) {}
    void InterruptAbilityRPC() {}
    void StartPreparingToCastRPC(int32_t /*index*/) {}
    void FinishAbilityAnimationRPC() {}

    /// Overrides of these three call the base's.
    void OnCreated() override;
    void OnDisabled() override;
    void OnDestroyed() override { DestroyInstancedMaterials(); }
    void OnQuit() override { _shutdown = true; }

protected:
    /// Parents a variant that was taken from its pool. Throws if the pool had none for the template.
    CharacterVariant& AdoptVariant(SceneObject* pooled, const std::string& templateName);
    /// Makes the variant's character this controller's rig. Throws if there is none.
    SceneObject& AdoptRig(const CharacterVariant& variant, const std::string& templateName);
    /// Passes the rig and model to the other components, and adds the head bars to the rig.
    void SpawnCharacter(std::string_view attackedLayer, int spawnAnimationIndex, bool playEffect);
    /// Gives the head bars, effects and variant back to their pools.
    void RecycleCharacter();

    Ref<CharacterComponent> _characterComponent;
    Ref<CharacterTargetingComponent> _targetingComponent;
    Ref<CharacterModel> _characterModel;
    Ref<HeadBars2D> _HeadBar;
    Vec3 m_SpawnLocation{0};
    bool _isAbilityWaiting = false;
    int _waitingAbilityIndex = 0;

private:
    void StopEffects() const;

    Ref<SceneObject> _skinnedRigPrefabInstance;
    std::vector<Ref<Renderer>> _meshRenderers;
    bool _shutdown = false;
};

}  // namespace game
