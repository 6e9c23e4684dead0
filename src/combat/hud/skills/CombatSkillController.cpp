/*
 * Turns a fighter's turn into a skill command for the server. For a manual choice, ShowSkill
 * stores the chooser and preselects the common skill, which arms CombatTargetSelectController;
 * UpdateSelect polls that selection in every frame and sends the skill once a target is picked. In
 * auto mode AutoSelectSkill sends at once, and the same selection only serves to set the focus.
 * The methods that take character data set the chooser on which the later steps rely, so one of
 * them has to run first.
 */
#include "combat/hud/skills/CombatSkillController.h"

#include "combat/fighter/Combatant.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/hud/skills/CombatTargetSelectController.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatManager.h"
#include "combat/sync/CombatSyncData.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/EventListener.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatSkillController, CommonObjct, PassiveObject, SpecialSkillObj, CommonSkillIconSprite,
                 PassiveSkillIconSprite, SpecialSkillIconSprite, SpecialSkillCDMaskSprite, SpecialSkillCDTurnLabel,
                 CommonSkillSelectedFrame, SpecailSkillSelectedFrame, SpecialSkillTweenObject, SkillTipsCtrl,
                 OnCommonSkillSelect, OnSpecialSkillSelect)

namespace {

std::shared_ptr<const SkillTemplate> FindSkill(int32_t id) {
    return SkillTemplateManager::Instance().GetTemplate(id);
}

int32_t OwnTeam() {
    return CombatLogic::Instance().LocalPlayerTeamIndex;
}

int32_t EnemyTeam() {
    // Any own index other than the defender's gives the defender's team, not just the
    // challenger's.
    return OwnTeam() == CombatLogic::DefenderTeamIndex ? CombatLogic::ChallengerTeamIndex
                                                       : CombatLogic::DefenderTeamIndex;
}

std::optional<int32_t> GetTargetTeam(const SkillTemplate* skill) {
    using enum eSkillSelectTargetType;
    // A missing skill is treated like None and ends in the default case, so callers handle both
    // through the empty result.
    switch (skill ? skill->SelectTargetType : None) {
        case ENEMY_TEMPLATE:
        case ENEMY_ALL:
        case ENEMY_RANDOM: return EnemyTeam();
        case SELF:
        case FRIEND_TEMPLATE:
        case FRIEND_ALL:
        case All_NOT_SELF:
        case FRIEND_RANDOM: return OwnTeam();
        default: return std::nullopt;
    }
}

std::vector<Combatant*> GetFighters() {
    const auto* driver = ZVCombatEventReceiver::Instance();
    // Without a receiver the list is empty, and the loops over the fighters do nothing.
    return driver ? driver->GetCombatants() : std::vector<Combatant*>();
}

void HideMarkers() {
    for (Combatant* fighter : GetFighters()) fighter->HideRestrainFlag();
}

void ShowIcon(DynamicUISprite& icon, int32_t skillId) {
    const auto skill = FindSkill(skillId);
    icon.SetSpriteName(skill ? skill->Icon : "");
}

}  // namespace

void CombatSkillController::OnCreated() {
    const auto onPress = [this](const Ref<SceneObject>& icon, void (CombatSkillController::*method)()) {
        EventListener::Get(*icon).onPress.Add(this, [this, method](SceneObject&, bool pressed) {
            // Only the press opens the details; the call with pressed false is ignored.
            if (pressed) (this->*method)();
        });
    };
    onPress(CommonObjct, &CombatSkillController::OnCommonSkillPress);
    onPress(SpecialSkillObj, &CombatSkillController::OnSpecialSkillPress);
    onPress(PassiveObject, &CombatSkillController::OnPassiveSkillPress);
    Hide();
}

// The panel

void CombatSkillController::ShowSkill(const CombatCharacterPtr& characterData) {
    chooser = characterData;
    const auto special = FindSkill(chooser->SpecialSkill.ID);
    if (!special) Debug::LogError("skillTpl is null for skillid={0}", chooser->SpecialSkill.ID);
    CommonObjct->SetActive(true);
    PassiveObject->SetActive(true);
    // A special skill that the tables lack can't be offered, so its button is hidden while the
    // other two stay usable.
    SpecialSkillObj->SetActive(special != nullptr);

    const int32_t cooldown = chooser->SpecialSkill.CD;
    const int32_t longest = special ? special->MaxCooldown : 0;
    // A cooldown of 3 out of 4 fills 0.75 of the mask. A longest cooldown of 0, or a missing
    // skill, gives 0 instead of a division by zero.
    SpecialSkillCDMaskSprite->SetFillAmount(longest > 0 ? float(cooldown) / float(longest) : 0);
    SpecialSkillCDTurnLabel->SetText(cooldown >= 1 ? ToText(cooldown) : "");
    ShowIcon(*CommonSkillIconSprite, chooser->CommondSkill.ID);
    ShowIcon(*PassiveSkillIconSprite, chooser->PassiveSkill.ID);
    ShowIcon(*SpecialSkillIconSprite, chooser->SpecialSkill.ID);
    // Comes last because it needs the chooser, and because it sets the special skill's frame and
    // tween object, which Hide may have switched off.
    OnCommonSkillSelect();
}

void CombatSkillController::Hide() {
    for (const Ref<SceneObject>& part :
         {CommonObjct, PassiveObject, SpecialSkillObj, SpecailSkillSelectedFrame, SpecialSkillTweenObject})
        part->SetActive(false);
}

void CombatSkillController::Withdraw() {
    Hide();
    HideMarkers();
    CombatTargetSelectController::Instance().Cancel();
}

void CombatSkillController::OnCommonSkillSelect() {
    if (chooser) SetTargetingInfo(chooser->CommondSkill.ID, kCommonType);
}

void CombatSkillController::OnSpecialSkillSelect() {
    if (!chooser) return;
    // A refused special skill leaves the former choice and its aiming as they are. If both the
    // cooldown and the points stand against it, the tip names the cooldown.
    if (IsSpecialRecovered() && HasPointsForSpecial()) return SetTargetingInfo(chooser->SpecialSkill.ID, kSpecialType);
    ShowTip(IsSpecialRecovered() ? "ID_COMBAT_SKILL_LACKS_POINTS" : "ID_COMBAT_SKILL_NOT_RECOVERED");
}

void CombatSkillController::ShowDetails(CombatCharacterSyncData::SkillCDData CombatCharacterSyncData::* skill) const {
    // The member pointer says which of the three skills to read, and the chooser is looked up at
    // the moment of the press, so the handlers bound in OnCreated serve every later fighter.
    if (chooser) SkillTipsCtrl->Show((*chooser.*skill).ID);
}

bool CombatSkillController::HasPointsForSpecial() const {
    const auto special = FindSkill(chooser->SpecialSkill.ID);
    // Having exactly the cost is enough. An unknown skill counts as too expensive, so it can't be
    // chosen.
    return special && CombatSyncData::Instance().GetMyTeamData().SPoint >= special->SPCost;
}

void CombatSkillController::SetTargetingInfo(int32_t skillId, int32_t type) {
    selectedSkill = skillId;
    selectedType = type;
    const auto skill = FindSkill(skillId);
    const auto team = GetTargetTeam(skill.get());
    // The turn must not be stuck on a skill that the tables lack, so the enemies can be picked then.
    if (!team) Debug::LogError("skillSelectType error for skillid={0}", skillId);
    // The former skill may have aimed at the other team or at other fighters, so its marks go
    // before the new candidates get theirs.
    HideMarkers();
    for (Combatant* candidate : AimAt(team.value_or(EnemyTeam()), skill.get())) {
        // An empty team never equals the own one, so the enemies offered for an unknown skill get
        // the restrain flag.
        if (team == OwnTeam()) candidate->SetGainFlag();
        else candidate->SetRestrainFlag(chooser->Attr);
    }
    CommonSkillSelectedFrame->SetActive(type == kCommonType);
    SpecailSkillSelectedFrame->SetActive(type == kSpecialType);
    PlaySpecailSelectFXAnimation();
}

std::vector<Combatant*> CombatSkillController::AimAt(int32_t team, const SkillTemplate* skill) {
    std::vector<Combatant*> candidates;
    std::vector<int32_t> slots;
    for (Combatant* fighter : GetFighters()) {
        if (fighter->Index().TeamIndex != team) continue;
        const bool hasFallen = fighter->IsDead() || !fighter->IsAlive();
        // The fallen are left out unless the skill allows them; without a skill they are always
        // left out.
        if (hasFallen && !(skill && skill->CanSelectDeath())) continue;
        candidates.push_back(fighter);
        slots.push_back(fighter->Index().IndexOnTeam);
    }
    // One target is asked for, and the empty last list means that any candidate will do. The call
    // also discards a selection that is still running.
    CombatTargetSelectController::Instance().SetTargetingInfo(chooser->Index, team, 1, slots, {});
    return candidates;
}

void CombatSkillController::PlaySpecailSelectFXAnimation() {
    // The hint shows only while the common skill is selected, and goes once the special one is. It
    // reads selectedType, which must therefore be set before.
    SpecialSkillTweenObject->SetActive(selectedType == kCommonType && IsSpecialRecovered() && HasPointsForSpecial());
    RestartTweens(*SpecialSkillTweenObject);
}

void CombatSkillController::UpdateSelect() {
    auto& selection = CombatTargetSelectController::Instance();
    if (!chooser || !selection.UpdateTargets()) return;
    // The target is read before the selection is ended below, since ending it wipes the slots and
    // the team.
    const int32_t target = GetSelectedTargetActionId();
    if (ZVCombatHudController::Instance()->AutoMode) {
        // Nothing is sent here, as AutoSelectSkill has already sent this turn's skill; the touch
        // only steers later choices.
        SetFocus(target);
    } else {
        Send(selectedSkill, selectedType, target);
        Hide();
        HideMarkers();
    }
    selection.OnSelectionMade();
    selection.OnSkillSelectionDone();
}

int32_t CombatSkillController::GetSelectedTargetActionId() const {
    auto& selection = CombatTargetSelectController::Instance();
    const std::vector<int32_t> slots = selection.FullTargetList();
    // Only the first slot is used, which fits the single target that AimAt asks for. The slot
    // counts within its team, so both are needed to find the action id.
    if (!slots.empty()) return CombatSyncData::Instance().GetActionId({selection.TargetTeam(), slots.front()});
    Debug::LogError("CombatTargetSelectController.Instance.FullTargetList <= 0");
    return 0;
}

void CombatSkillController::Send(int32_t skillId, int32_t type, int32_t target) const {
    CombatManager::Instance().SetSkill(chooser->ID, skillId, CombatLogic::Instance().CombatId, 0, chooser->ActionId,
                                       type, target);
}

// Auto mode

void CombatSkillController::SetFocus(int32_t actionId) {
    focus = CombatSyncData::Instance().GetCharacterData(actionId);
    // Every fighter is updated, so the mark of a former focus goes in the same pass.
    for (Combatant* fighter : GetFighters()) fighter->SetConverge(fighter->Data == focus);
}

void CombatSkillController::AutoSelectSkill(const CombatCharacterPtr& characterData) {
    chooser = characterData;
    Hide();
    const AutoCombatItem* item = ZVCombatHudController::Instance()->FindAutoItem(chooser->ActionId);
    // The special skill needs an auto item that asks for it, no cooldown left and enough points;
    // if one of these fails, the common skill is sent instead.
    const bool isSpecial = item && !item->IsCommonSkill && IsSpecialRecovered() && HasPointsForSpecial();
    const int32_t skillId = isSpecial ? chooser->SpecialSkill.ID : chooser->CommondSkill.ID;
    // Lets the player touch an enemy to focus on it.
    AimAt(EnemyTeam(), FindSkill(skillId).get());

    // A fallen focus is dropped before the target is chosen, so that the choice goes back to the
    // weakest fighter.
    if (focus && focus->Hp < 1) focus = nullptr;
    Send(skillId, isSpecial ? kSpecialType : kCommonType,
         focus ? focus->ActionId : GetAttackTargetActionIDUseAI(skillId));
}

void CombatSkillController::AttackTargetUseAI(const CombatCharacterPtr& characterData) {
    chooser = characterData;
    // Always uses the common skill, and takes neither the auto items nor the focus into account.
    Send(chooser->CommondSkill.ID, kCommonType, GetAttackTargetActionIDUseAI(chooser->CommondSkill.ID));
}

int32_t CombatSkillController::GetAttackTargetActionIDUseAI(int32_t skillId) {
    const auto team = GetTargetTeam(FindSkill(skillId).get());
    if (team) return FindMinHpOne(CombatSyncData::Instance().GetCharacterList(*team));
    Debug::LogError("skillselectType error for skillid={0}", skillId);
    return 0;
}

int32_t CombatSkillController::FindMinHpOne(const CombatCharacterList& list) {
    const CombatCharacterSyncData* best = nullptr;
    for (const CombatCharacterPtr& fighter : list) {
        // With hit points of 0, 30, 10 and 10, the best goes from the fallen first fighter to 30
        // and then to the first 10. A fallen best gives way to whoever follows, and a tie keeps
        // the earlier fighter.
        if (!best || best->Hp < 1 || (fighter->Hp >= 1 && fighter->Hp < best->Hp)) best = fighter.get();
    }
    return best ? best->ActionId : 0;
}

}  // namespace game
