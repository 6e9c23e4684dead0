#pragma once

#include "characters/cameras/GameCameraBehavior.h"
#include "characters/moves/IFighter.h"
#include "characters/moves/MoveController.h"
#include "characters/moves/effects/FXHelper.h"
#include "characters/moves/events/CameraEvents.h"
#include "combat/events/CombatEventTree.h"
#include "combat/events/CombatSkillEvent.h"
#include "combat/events/ReactionEvents.h"
#include "combat/fighter/BuffEffect.h"
#include "combat/sync/CombatSyncEvents.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/templates/heroes/BuffTemplateManager.h"

#include <glm/gtc/quaternion.hpp>
#include <typeindex>

namespace game {

class AvatarComponent;
class CharacterColorScale;
class CombatActionState;
class CombatEventState;
class HealthBar2D;
class MoveMotion;
class PraticleLevelHelper;
class SkillEventState;

/// A fighter on the combat stage. Its parent object is its slot, where it stands at rest.
///
/// It always has one action state, which plays a motion, and at most one event state: a skill or reaction, which
/// switches the action states. The CombatDriver starts these events:
///
///     fighter.SetupCombat(record);
///     fighter.TryEntryAction();
///     fighter.StartSkill(skill);      // walks up, strikes, walks back, and calls the driver's EndSkill
///
/// Combatant.cpp has the set-up and the states; the other sources are named after the sections below.
class Combatant : public Component, public IFighter, public IAttackSide {
    DESCRIBE(Combatant, Component)
public:
    using BuffData = CombatCharacterSyncData::BuffData;
    using MoveMessage = MoveEditor::MoveMessage;
    using ParticleSystemReference = MoveEditor::ParticleSystemReference;

    // The effects that are used if a reference below isn't set.
    static constexpr const char* defaultTargetSelectSenderPS = "fx_TY_dangqianxingdong";
    static constexpr const char* defaultTargetSelectTargetPS = "fx_p_TY_skill_set";
    static constexpr const char* defaultTargetSelectTargetHeadPS = "fx_p_TY_skill_set_head";
    static constexpr const char* defaultTargetSelectPS = "";
    static constexpr const char* defaultPreparePS = "fx_p_TY_zhuiji";

    Ref<SceneObject> DamageTextTarget;
    Vec3 healingTextOffset{0, 0.6f, 0.5f};
    Vec3 damageTextOffset{0, 0.5f, 0};
    /// Eases the fighter's turns; without keys they are even.
    Curve myRotationSCurve;
    /// From the slot to the point that attackers aim at.
    Vec3 hitOffset{0};
    ParticleSystemReference preparePS;
    ParticleSystemReference targetSelectSenderPS;
    ParticleSystemReference targetSelectTargetPS;
    ParticleSystemReference targetSelectTargetHeadPS;
    ParticleSystemReference targetSelectPS;

    /// The server's record; null outside of a battle.
    std::shared_ptr<CombatCharacterSyncData> Data;
    CombatantAttributes Attributes;
    /// Free for the driver's use until the clean-up.
    Table Info;
    /// The targets of the skill that the live driver started last.
    std::vector<CombatantIndex> ZVTargets;
    /// The meshes are loaded and measured.
    bool Ready = false;
    Ref<HealthBar2D> HealthBar;
    Ref<CharacterColorScale> colorScale;
    Ref<AvatarComponent> Avatar;
    /// Found by TryActiveRing.
    Ref<SceneObject> redRing, orangeRing, blackRing, greenRing, healthBar;

    /// The fighter takes its launch pose whenever it is ready in its slot.
    bool NeedLaunch = false;
    int32_t LaunchSkill = -1;
    eSpecialBuffState SpecialBuffState = eSpecialBuffState::None;
    /// The running move's factor on the global time scale, over the move's length; no keys for none.
    Curve TimeScale;

    // States replace themselves from inside their own methods: copy the pointer before calling one.
    std::shared_ptr<CombatActionState> ActionState;
    std::shared_ptr<CombatEventState> EventState;

    void SetupCombat(std::shared_ptr<CombatCharacterSyncData> data);
    /// For the event-tree protocol. The hit points are those in Attributes.
    void SetupCombat(const CombatantData& data);
    /// Ends the fighter's part in the battle; it can be set up again.
    void CleanCombat();

    CombatantIndex Index() const { return Data ? Data->Index : CombatantIndex(); }
    bool IsOnOpponentSide() const;
    /// For log lines: "kDefender.2.M001".
    std::string myName() const;
    int GetTurn() const override;

    MoveController& GetMoveController() const { return *m_moveController; }
    MoveMotion* GetMoveMotion() const { return m_moveMotion.Get(); }
    Animator& GetAnimator() const { return *m_animator; }
    MoveEditor::FXHelper& GetFXHelper() const { return *m_fxHelper; }
    CapsuleCollider* GetCollider() const { return m_collider.Get(); }
    MoveEditor::Move* CurrentMove() const;
    /// The horizontal radius of the meshes; at least 1.
    float Radius() const { return m_meshRadius; }

    Vec3 OriginPosition() const override { return GetSlot().GetPosition(); }
    Quat OriginRotation() const { return GetSlot().GetRotation(); }
    Vec3 OriginForward() const { return GetSlot().GetForward(); }
    Vec3 HitPoint() const override { return GetSlot().ToWorld(hitOffset); }
    /// A world rotation as the fighter's local one.
    Quat ToSlotSpace(const Quat& rotation) const { return glm::inverse(OriginRotation()) * rotation; }
    /// How the fighter stood when it was set up.
    const Quat& StartRotation() const { return m_startRotation; }
    Vec3 BaseForward() const { return m_startRotation * worldForward; }
    void ResetPosition() { GetSceneObject().SetPosition(OriginPosition()); }
    void ResetRotation() { GetSceneObject().SetRotation(m_startRotation); }

    /// 1 while the attribute is absent.
    int32_t GetHP() const;
    void SetHP(int32_t value) { Attributes.SetIntAttr(CombatantAttributes::Hp, value); }
    /// Also lets the health bar follow.
    void SetShownHP(int32_t value);
    int32_t GetShield() const { return Attributes.getShield(); }
    void SetShield(int32_t value) { Attributes.SetIntAttr(CombatantAttributes::Shield, value); }
    bool IsAlive() const { return GetHP() > 0; }

    CombatantMoveState GetMoveState() const;
    bool IsIdle() const {
        return GetMoveState() == CombatantMoveState::kIdle || GetMoveState() == CombatantMoveState::kReady;
    }
    /// Falling or fallen, which begins a while after the hit points are gone.
    bool IsDead() const { return GetMoveState() == CombatantMoveState::kDeath; }
    bool IsLaunch() const { return GetMoveState() == CombatantMoveState::kLaunch; }
    bool IsForward() const { return GetMoveState() == CombatantMoveState::kForward; }
    bool IsBackward() const { return GetMoveState() == CombatantMoveState::kBackward; }
    bool IsAttacking() const { return GetMoveState() == CombatantMoveState::kAttackTarget; }
    bool IsBeingAttacked() const { return GetMoveState() == CombatantMoveState::kHitReaction; }

    /// The fighter's only state of this class, after a reset, even if it is the current one.
    template <class T>
    T& GetActionState();
    /// A state from the pool, bound to the event. It returns to the pool when it ends.
    template <class T>
    std::shared_ptr<T> GetEventState(std::shared_ptr<CombatEvent> combat_event);
    void StashEventState(std::shared_ptr<CombatEventState> state);
    void SetActionState(CombatActionState& next);
    /// Stops the event state, then the action state.
    void StopStates();

    void TryEntryAction();
    void EnterReadyPose(bool autoCrossFade);
    /// Called when the battle starts.
    void OnReady();
    void StartLaunch(int32_t skill);
    void StopLaunch();
    void CleanLaunch();
    void TryDeath();
    void TryVictoryDance();
    /// Lets the fighter fall out of the world.
    Task FallDown();

    /// Freezes the animation for so many seconds; 0 freezes it until a negative value resumes it.
    void PauseAnimation(float seconds);
    /// Ends the running move's hold on the global time scale.
    void ClearTimeScale();
    /// Stops the fighter's tasks, without leaving it stuck in a timed freeze.
    void StopRoutines();

    void OnStarted() override { FindComponents(); }
    void OnFrame() override;
    void OnDisabled() override;

    // Events: skills and effects.

    /// The combo lists the skills that follow this one, in a driver that knows them.
    void StartSkill(std::shared_ptr<CombatSkillEvent> skill, CombatEventTree::Nodes combo = {});
    void StartEffect(const std::shared_ptr<CombatEffectEvent>& effect);
    /// The events that wait for the fighter to rise or to leave the stage, or null.
    ReviveEffectEvent* ReviveEvent() const { return m_reviveEvent.get(); }
    ExileEffectEvent* ExileEvent() const { return m_exileEvent.get(); }
    void EndRevive();
    void EndExile();
    /// Does nothing: fighters have no state that belongs to a turn.
    void EndTurn() {}

    /// The state of the running skill, or null. Without one, the getters below return null, 0, false or an empty value.
    SkillEventState* GetSkillState() const;
    std::vector<Combatant*> GetTargets() const;
    /// The targets of a skill without hits; otherwise those that were hit.
    std::vector<Combatant*> GetCurrentTargets() const;
    Combatant* GetAttackTarget() const override;
    std::vector<SceneObject*> GetTargetGameObjects() const;
    std::vector<SceneObject*> GetCurrentTargetObjects() const override;
    std::vector<SceneObject*> GetZVTargetObjects() const override;
    Vec3 GetTargetPosition() const override;
    float GetTargetRadius() const override;
    bool IsCurrentAttackCritical() const override;
    bool IsAttackingRightSide() const override;

    // Moves: the receivers of their timed events.

    void OnInflictHit(const MoveMessage& event);
    void PlayTargetHitReaction(const MoveMessage& event);
    void OnTriggerFrame(const MoveMessage& event);
    void OnPauseEvent(const MoveMessage& event);
    void OnCombatTimeScale(const MoveMessage& event);
    void OnSwitchRenderSettings(const MoveMessage& event);
    void OnSpawnProjectile(const MoveMessage& event);
    void OnCameraMotion(const MoveMessage& event);
    void OnIdleCamera();
    /// True if the current move neither moves nor shakes the camera.
    bool NoCameraEvents() const;

    // Buffs.

    /// Updates the icons, effects, and the frozen or stone look to match the server's list.
    void UpdateBuff(const std::vector<BuffData>& buffs);
    /// Plays a buff's effects. Returns the looping one, or null.
    ParticleSystem* ActiveImpact(const BuffTemplate& buff);
    void FadeoutImpact(const ImpactData& impact);
    void RemoveLoopImpactFX();
    void RestoreLoopImpactFX();
    void UpdateSpecialBuffActionState();
    /// The state according to the driver, which may be ahead of SpecialBuffState.
    eSpecialBuffState GetCurrentBuffState() const;
    const ImpactDataContainer& GetImpacts() const { return m_impactContainer; }
    BuffEffectContainer& GetBuffContainer() { return m_buffContainer; }

    // Looks.

    /// Shows a blob shadow on devices without real shadows.
    void SetupShadow();
    /// The entrance effect of the fighter's element.
    void SpawnFX();
    /// Finds the target rings below the slot, and hides them.
    void TryActiveRing();
    static std::vector<SceneObject*> GetAllChildTransforms(const SceneObject& t);

    /// Marks the fighter whose skill is being aimed.
    void SetupSelectFX();
    /// Marks a fighter that can be chosen as the target.
    void SetupSelectableFX();
    void PlaySelectedFX(const Vec3& worldPos);
    /// Unless all is set, a fighter in its launch pose keeps the sender's mark.
    void RemoveSelectionFX(bool all);
    std::string GetSenderFXName() const;
    std::string GetPrepareFXName() const;
    /// The settings for an effect at the fighter's root that runs under its own name.
    static MoveEditor::ParticleEventProperties NamedEffect(const std::string& name, bool stopsWithMove);
    /// Plays through the effect player, after giving the effect a pool if the level has registered none.
    ParticleSystem* PlayEffect(const MoveEditor::ParticleEventProperties& properties, bool forcePlay = false);

    void ReplaceAsStoneMaterialShader();
    void RestoreMaterialShader();

    // These do nothing without a health bar.
    void SetRestrainFlag(eRoleAttr attr);
    void SetGainFlag();
    void HideRestrainFlag();
    void UpdateEnergyBar(int32_t cd);
    bool GetConverge() const;
    void SetConverge(bool shown);

private:
    /// The parent; the fighter's own object if it has none.
    SceneObject& GetSlot() const;
    void FindComponents();
    void SetupHealthBars();
    void DestroyHealthBars();
    void MeasureMeshRadius();
    void UpdateStates();
    void UpdateTimeScale();
    void UpdateShadow();
    void ReleaseStates();

    bool IsPaused() const;
    Task WaitAndRcoverAnimation(float wait_senconds);

    void StartReaction(const std::shared_ptr<ReactionEffectEvent>& reaction);
    void StartDamage(const DamageEffectEvent& damage);
    void StartHeal(const HealEffectEvent& heal);
    void StartShield(const ShieldEffectEvent& shield);
    void StartAttributes(const AttributesEffectEvent& attributes);
    void StartTips(const std::shared_ptr<TipsEffectEvent>& tips);
    void StartWaitExile(std::shared_ptr<ExileEffectEvent> exile);
    void StartWaitRevive(std::shared_ptr<ReviveEffectEvent> revive);

    void ShowBuff(const BuffData& buff);
    bool MayMoveCamera(MoveEditor::CameraMotionTrigger trigger) const;
    CameraTargets GetCameraTargets(MoveEditor::CameraMotionTarget target) const;
    static void EnsurePool(const std::string& effectName);

    Ref<MoveController> m_moveController;
    Ref<MoveMotion> m_moveMotion;
    Ref<Animator> m_animator;
    Ref<MoveEditor::FXHelper> m_fxHelper;
    Ref<CapsuleCollider> m_collider;
    float m_meshRadius = 1;
    Quat m_startRotation{1, 0, 0, 0};

    std::map<std::type_index, std::shared_ptr<CombatActionState>> m_actionStatePool;
    /// The idle states of each class, as a stack.
    std::map<std::type_index, std::vector<std::shared_ptr<CombatEventState>>> m_eventStatePool;
    std::shared_ptr<ExileEffectEvent> m_exileEvent;
    std::shared_ptr<ReviveEffectEvent> m_reviveEvent;
    /// The damage of the running skill's hits, by target.
    std::map<CombatantIndex, std::vector<CombatDamageSyncData>> _dmg_target_list;

    /// The speed that a pause returns to.
    std::optional<float> m_storedAnimatorSpeed;
    TaskHandle timedPause;

    BuffEffectContainer m_buffContainer;
    ImpactDataContainer m_impactContainer;
    /// Shows the stack count on the looping effect, by impact id.
    std::map<int32_t, Ref<PraticleLevelHelper>> m_praticleLevelHelperDictionary;
    /// The shaders from before the fighter was turned to stone.
    std::map<Ref<SkinnedMeshRenderer>, std::vector<std::string>> m_recordMaterialContainer;

    Ref<SceneObject> m_shadowPlane;
    /// The height of the slot, which doesn't follow the fighter's movement.
    float m_shadowPlaneY = 0;
};

template <class T>
T& Combatant::GetActionState() {
    auto& pooled = m_actionStatePool[typeid(T)];
    const bool isNew = !pooled;
    if (isNew) pooled = std::make_shared<T>();
    T& state = static_cast<T&>(*pooled);
    if (!isNew) state.CleanUp();
    state.Init(*this);
    return state;
}

template <class T>
std::shared_ptr<T> Combatant::GetEventState(std::shared_ptr<CombatEvent> combat_event) {
    auto& idle = m_eventStatePool[typeid(T)];
    const auto state = idle.empty() ? std::make_shared<T>() : std::static_pointer_cast<T>(idle.back());
    if (!idle.empty()) {
        idle.pop_back();
        state->CleanUp();
    }
    state->Init(*this, std::move(combat_event));
    return state;
}

}  // namespace game
