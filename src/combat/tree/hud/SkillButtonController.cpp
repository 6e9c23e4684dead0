/*
 * Draws one skill of the HUD and passes a tap on to it. Init fills the button and CleanUp empties
 * it, and a DisableBy method may then put one reason on top. All of them go through SetClickable,
 * which wipes the marks of the state before. A tap ends auto mode, gives the slot to the HUD and
 * has every used button redrawn from the skill data.
 */
#include "combat/tree/hud/SkillButtonController.h"

#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/tree/hud/CombatHudController.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

namespace game {

DESCRIBE_MEMBERS(SkillButtonController, SelectableSign, SelectableTopSign, ClickHighlight, SkillIcon, HeroIcon,
                 EffectStatus, CooldownStatus, DeathStatus, CooldownLabel, CooldownMask, NormalBorder, DeathBorder,
                 PlaceHodler, ButtonCollider, SkillIndex, OnButtonClick)

void SkillButtonController::Init(const game::SkillData& skillData) {
    // A copy: a cooldown that the HUD sets later is not seen here until the next Init.
    skill = skillData;
    const auto description = SkillTemplateManager::Instance().GetTemplate(skillData.SkillId);
    if (SkillIcon) SkillIcon->SetSpriteName(description ? description->Icon : "");
    const Combatant* owner = FindCombatant(skillData.Index);
    // The portrait's name gets a suffix, so "Knight" becomes "Knight_Skill". Without an owner or
    // its data the icon is cleared.
    if (HeroIcon) HeroIcon->SetSpriteName(owner && owner->Data ? owner->Data->Portrait + "_Skill" : "");
    SetShown(PlaceHodler, false);
    EnableClick();
}

void SkillButtonController::CleanUp() {
    skill.reset();
    if (SkillIcon) SkillIcon->SetSpriteName("");
    if (HeroIcon) HeroIcon->SetSpriteName("");
    DisableClick();
    SetShown(PlaceHodler, true);
}

void SkillButtonController::SetClickable(bool isClickable) {
    for (const Ref<SceneObject>& sign : {SelectableSign, SelectableTopSign}) SetShown(sign, isClickable);
    if (ButtonCollider) ButtonCollider->SetEnabled(isClickable);
    // Back to the plain look, whichever state came before. The DisableBy methods therefore have to
    // call this first and add their own marks afterwards.
    SetShown(DeathBorder, false);
    SetShown(NormalBorder, true);
    for (const Ref<SceneObject>& status : {EffectStatus, CooldownStatus, DeathStatus}) SetShown(status, false);
    for (const Ref<DynamicUISprite>& icon : {SkillIcon, HeroIcon}) {
        if (icon) icon->SetGray(false);
    }
}

void SkillButtonController::EnableClick() {
    SetClickable(true);
}

void SkillButtonController::DisableClick() {
    SetClickable(false);
}

void SkillButtonController::DisableByCooldown() {
    DisableClick();
    // An empty button has no cooldown to show, but it has already stopped reacting.
    if (!skill) return;
    SetShown(CooldownStatus, true);
    if (CooldownLabel) CooldownLabel->SetText(skill->CoolDown);
    const auto description = SkillTemplateManager::Instance().GetTemplate(skill->SkillId);
    const int32_t longest = description ? description->MaxCooldown : 0;
    // The share of the cooldown that is left: 2 of 4 turns fill half the mask. A longest cooldown
    // of 0 gives an empty mask instead of a division by zero.
    if (CooldownMask) CooldownMask->SetFillAmount(longest > 0 ? Clamp01(float(skill->CoolDown) / float(longest)) : 0);
}

void SkillButtonController::DisableByDeath() {
    DisableClick();
    SetShown(DeathBorder, true);
    SetShown(NormalBorder, false);
    SetShown(DeathStatus, true);
    for (const Ref<DynamicUISprite>& icon : {SkillIcon, HeroIcon}) {
        if (icon) icon->SetGray(true);
    }
}

void SkillButtonController::DisableByEffect() {
    DisableClick();
    SetShown(EffectStatus, true);
}

void SkillButtonController::ShowClickEffect(bool show) {
    SetShown(ClickHighlight, show);
    if (show && ClickHighlight) RestartTweens(*ClickHighlight);
}

void SkillButtonController::OnButtonClick() {
    auto* hud = CombatHudController::Instance();
    if (!hud) return;
    ShowClickEffect(true);
    for (const Ref<SceneObject>& sign : {SelectableSign, SelectableTopSign}) SetShown(sign, false);
    // A tap means that the player takes over, so auto mode is switched off and the choice is saved
    // for the team.
    if (hud->AutoMode()) {
        hud->AutoButton->SetValue(false, false);
        CombatHudController::SaveAutoMode(CombatLogic::Instance().GetLocalTeamId(), false);
    }
    hud->SelectModeBySkill(SkillIndex);
    // A skill without aiming is among the choices by now and gets disabled. One that is being
    // aimed stays clickable until its targets are picked, and another tap starts the aiming again.
    hud->UpdateSkillButtonStatus();
}

}  // namespace game
