// What the timed events of a move make the fighter do.

#include "characters/cameras/GlobalCameraData.h"
#include "characters/moves/effects/HitMono.h"
#include "characters/moves/effects/ProjectileMono.h"
#include "combat/CombatDriver.h"
#include "combat/CombatLogic.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/fighter/ICombatCamera.h"
#include "combat/states/SkillEventState.h"
#include "core/runtime/Debug.h"
#include "render/settings/RenderSettingsManager.h"
#include "shell/events/EventManager.h"
#include "shell/settings/UserData.h"

namespace game {

namespace Debug = QZ::Debug;
using MoveEditor::CameraMotionTarget;
using MoveEditor::CameraMotionTrigger;
using MoveEditor::CombatEventInfo;

// Applies one hit and announces its number. A hit that the driver doesn't start, or one with
// damage below 1, raises no number.
static void Inflict(CombatDriver& driver, const CombatDamageSyncData& hit) {
    if (!driver.StartEffect(hit) || hit.Damage < 1) return;
    if (const Combatant* target = driver.GetCombatant(hit.TargetIndex))
        EventManager::Raise(CombatHitDamageEvent{
            .TargetCombatant = &target->GetSceneObject(), .Damage = hit.Damage, .ShowDamage = hit.Damage});
}

// Deals the next share of the skill's damage at each hit event of the move. HitTimes in the skill
// event counts the hits still to come and serves as the index into the damage lists.
void Combatant::OnInflictHit(const MoveMessage& event) {
    GetSceneObject().GetOrAdd<HitMono>().OnInflictHit(event);
    const SkillEventState* state = GetSkillState();
    CombatDriver* driver = CombatDriver::Current();
    if (!state || !driver) return;

    const auto skill = state->SkillEvent;
    const int total = state->GetTotalHitCount();
    if (total < 1) return Debug::LogError("hitTimes<=0");
    // Only the first hit finds the counter still at the total. The damage of every target is then
    // split into lists once, and the later hits read from them.
    if (skill->HitTimes == total) {
        _dmg_target_list.clear();
        for (const CombatantIndex& target : skill->Targets)
            _dmg_target_list.emplace(target, driver->GetDamageDataList(total, Index(), target, skill->SkillId));
    }
    // Counted down before use: with a total of 3, the hits read entries 2, 1 and 0. A fourth hit
    // event in the move would bring it to -1 and is refused.
    if (--skill->HitTimes < 0) return Debug::LogError("skill_event_state.SkillEvent.HitTimes < 0");
    const auto* hit = event->As<MoveEditor::HitEventInfo>();
    // When the driver plays the hit itself, no damage is dealt here, but the hit has already been
    // counted.
    if (hit && driver->PlayHit(*this, hit->_hitRxnProps)) return;

    for (const CombatantIndex& target : skill->Targets) {
        const std::vector<CombatDamageSyncData>& hits = _dmg_target_list[target];
        // A target may have fewer entries than the skill has hits, or an empty list. It is then
        // passed over for this hit.
        if (skill->HitTimes < std::ssize(hits)) Inflict(*driver, hits[skill->HitTimes]);
    }
}

void Combatant::PlayTargetHitReaction(const MoveMessage& event) {
    // The local copy keeps the state alive even if the event makes the fighter change its state.
    // OnTriggerFrame does the same.
    if (const auto state = EventState) state->OnPlayTargetHitReactionEvent(event);
}

void Combatant::OnTriggerFrame(const MoveMessage& event) {
    if (const auto state = EventState) state->OnTriggerCombo(event);
}

// Pauses either this fighter alone or all the others. In the second case the fighter goes on
// moving while the rest stand still.
void Combatant::OnPauseEvent(const MoveMessage& event) {
    const auto* info = event->As<CombatEventInfo>();
    if (!info || !m_animator) return;
    const MoveEditor::PauseProperties& pause = info->pauseProps;
    if (pause.type == MoveEditor::PAUSE_TYPE::PAUSE_TYPE_SELF) return PauseAnimation(pause.fPauseTime);
    for (Combatant* other : GetAllCombatants()) {
        if (other != this) other->PauseAnimation(pause.fPauseTime);
    }
}

void Combatant::OnCombatTimeScale(const MoveMessage& event) {
    TimeScale = CombatEventInfo(event->stringParameter).timeScaleProps.timeScaleCurve;
}

void Combatant::OnSwitchRenderSettings(const MoveMessage& event) {
    const auto* info = event->As<MoveEditor::SwitchRenderSettingsEventInfo>();
    auto* settings = RenderSettingsManager::Instance();
    if (!info || !settings) return;
    // An event without a name brings back the default settings, so a move can undo its own switch.
    settings->SetActiveRenderSettings(info->_name.empty() ? settings->defaultSettings : info->_name);
}

void Combatant::OnSpawnProjectile(const MoveMessage& event) {
    const auto* info = event->As<MoveEditor::ProjectileEventInfo>();
    const auto model = info ? info->_projectileProperties._prefab : nullptr;
    // The prefab is checked before it is cloned, so the projectile can be fetched from the clone
    // without another test and no useless clone is left in the scene.
    if (!model || !model->Get<ProjectileMono>()) return;
    auto& projectile = *Clone(*model).Get<ProjectileMono>();
    // Spawn hands over the shooter and the properties before Init runs.
    projectile.Spawn(GetSceneObject(), info->_projectileProperties);
    projectile.Init();
}

// True also when no move is playing. One motion or shake event is enough to make it false.
bool Combatant::NoCameraEvents() const {
    const MoveEditor::Move* move = CurrentMove();
    return !move || (move->_cameraMotionEvents.empty() && move->_cameraShakeEvents.empty());
}

void Combatant::OnIdleCamera() {
    if (ICombatCamera* camera = ICombatCamera::Find()) camera->OnIdleCamera();
}

// Copies the blend settings of the event into a new lerp, so each blend has its own and the
// catalogue used by named motions isn't touched.
static CameraLerp& MakeBlendLerp(const MoveEditor::CameraMotionEventProperties& motion) {
    CameraLerp& lerp = CameraLerp::Create();
    lerp.lerpStyle = LerpStyle::determineAtRunTime;
    lerp.dialogueCameraLerpSmoothing = motion._blendLerpSmoothing;
    lerp.animationCurve = motion._blendLerpCurve;
    lerp.pitchLerpSmoothing = motion._blendPitchLerpSmoothing;
    lerp.curvePitchLerp = motion._blendPitchLerpCurve;
    lerp.yawLerpSmoothing = motion._blendYawLerpSmoothing;
    lerp.curveYawLerp = motion._blendYawLerpCurve;
    lerp.dialogueCameraLerpTime = motion._lerpDuration;
    lerp.hangonTime = motion._hangonDuration;
    return lerp;
}

// Turns a camera event into a blend of the current camera or a named motion from the catalogue.
// The player's setting, the trigger, the camera itself and a non-empty target list must all allow
// it first.
void Combatant::OnCameraMotion(const MoveMessage& event) {
    if (!CombatDriver::Current() || !UserData::Instance().SkillCameraRotateEnabled) return;
    const auto motion = MoveEditor::CameraMotionEventProperties::Deserialize(event->stringParameter);
    ICombatCamera* camera = ICombatCamera::Find();
    if (!MayMoveCamera(motion._motionTrigger) || !camera || !camera->AllowsMotion(IsOnOpponentSide())) return;
    const CameraTargets targets = GetCameraTargets(motion._motionTarget);
    if (targets.empty()) return;

    // A blend needs no catalogue entry, so it returns before a motion is drawn.
    if (motion._blendCurrentCamera)
        return camera->BlendCurrentCamera(targets, motion._blendDistanceOffset, motion._blendPitchOffset,
                                          motion._blendYawOffset, motion._blendHeightOffset, &MakeBlendLerp(motion));

    const auto options = motion.GetMotionOptions();
    // The choice among the options takes into account whether the current attack is critical,
    // which is false when no skill runs.
    const auto* option = MoveEditor::MoveUtils::GetCamermotionLottery(options, IsCurrentAttackCritical());
    const auto* catalog = option ? GlobalCameraMotionData::Instance() : nullptr;
    const CameraMotion* named = catalog ? catalog->GetCameraMotion(option->_motionName) : nullptr;
    if (!named || !named->cameraLerpOverride) return;
    // These times are written into the catalogue's own lerp, so they stay there after this motion.
    // Both must be set anew before each play, or the times of the previous event would apply.
    named->cameraLerpOverride->dialogueCameraLerpTime = motion._lerpDuration;
    named->cameraLerpOverride->hangonTime = motion._hangonDuration;
    camera->PlayMotion(targets, dynamic_cast<GameCameraParams*>(named->camera.Get()), named->cameraLerpOverride.Get());
}

// Values other than the two named here let either side move the camera.
bool Combatant::MayMoveCamera(CameraMotionTrigger trigger) const {
    switch (trigger) {
        case CameraMotionTrigger::EnemyOnly: return IsOnOpponentSide();
        case CameraMotionTrigger::LocalPlayerOnly:
            return Index().TeamIndex == CombatLogic::Instance().LocalPlayerTeamIndex;
        default: return true;
    }
}

// Attacker gives this fighter alone, Defenders only the targets of its skill, and other values
// both, with the fighter first. Defenders without a running skill gives an empty list, on which
// OnCameraMotion gives up.
CameraTargets Combatant::GetCameraTargets(CameraMotionTarget target) const {
    if (target == CameraMotionTarget::DefendersCameraAnchor) {
        Debug::LogError("现在不支持DefendersCameraAnchor这种类型");
        // Relies on the driver check at the start of OnCameraMotion. The type is reported as an
        // error, yet an anchor is still used if there is one.
        if (SceneObject* anchor = CombatDriver::Current()->GetDefendersCameraAnchor()) return {anchor};
        Debug::LogError("Combatant.OnCameraMotion Can not find DefendersCameraAnchor GameObject");
        return {};
    }
    CameraTargets targets;
    if (target != CameraMotionTarget::Defenders) targets.push_back(&GetSceneObject());
    if (target != CameraMotionTarget::Attacker) std::ranges::copy(GetTargetGameObjects(), std::back_inserter(targets));
    return targets;
}

}  // namespace game
