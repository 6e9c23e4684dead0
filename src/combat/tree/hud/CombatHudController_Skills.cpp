// The choices of a turn.

#include "combat/events/CombatUtil.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/skills/CombatTargetSelectController.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/hud/CombatHudController.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/TweenKinds.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

using namespace QZ;
using Hud = CombatHudController;

static CombatTargetSelectController& Targeting() {
    return CombatTargetSelectController::Instance();
}

// Plays every position tween below the anchor. Only the way in rewinds them first. An inactive
// anchor is skipped on the way out, because activating it would bring a part that is already gone
// back on screen.
static void PlayMoves(SceneObject& anchor, bool forward) {
    if (!forward && !anchor.IsActive()) return;
    anchor.SetActive(true);
    for (TweenPosition* move : anchor.GetAllBelow<TweenPosition>(Search::All)) {
        if (forward) move->ResetToBeginning();
        move->Play(forward);
    }
}

// The buttons

void Hud::UpdateSkillList(const List& skillList) {
    // Read before the loop, since AddSkillData changes the count. Only a battle's first list
    // creates slots: if it has 3 skills, a later list of 4 overwrites those three and its fourth
    // entry is dropped.
    const bool isFirst = skills.GetSkillDataCount() == 0;
    int position = 0;
    for (const Value& entry : skillList) {
        const SkillData skill = CombatUtil::ParseSkillData(entry);
        SkillData* present = skills.GetSkillData(position++);
        if (present) *present = skill;
        else if (isFirst) skills.AddSkillData(skill);
    }
    if (usedButtons.empty()) InitSkillData();
    UpdateSkillButtonStatus();
}

void Hud::InitSkillData() {
    // Without a local fighter in a numbered battle, the player's own button is hidden and the
    // slots start in SkillButtons. Its first button is used only if the skills would not fit
    // otherwise: of six buttons, 5 skills use the last five and 6 skills use them all.
    const bool leadsOthers = !CombatLogic::Instance().GetLocalPlayer() && CombatLogic::Instance().CombatId != 0;
    const bool needsFirst = leadsOthers && skills.GetSkillDataCount() >= std::ssize(SkillButtons);
    PlayerSkillButton->GetSceneObject().SetActive(!leadsOthers);
    // Pushed first, so the player's own skill gets slot 1. The order of usedButtons must match the
    // order of the skill list.
    if (!leadsOthers) usedButtons.push_back(PlayerSkillButton);
    for (size_t i = 0; i < SkillButtons.size(); ++i) {
        const bool isUsed = i > 0 || needsFirst;
        SkillButtons[i]->GetSceneObject().SetActive(isUsed);
        if (isUsed) usedButtons.push_back(SkillButtons[i]);
    }
    UpdateUIMode(Mode);
}

std::vector<SkillButtonController*> Hud::GetFilledButtons() const {
    std::vector<SkillButtonController*> filled;
    for (const Ref<SkillButtonController>& button : usedButtons) {
        if (!button->Empty()) filled.push_back(button.Get());
    }
    return filled;
}

void Hud::UpdateSkillButtonStatus() {
    int32_t slot = 0;
    for (const Ref<SkillButtonController>& button : usedButtons) {
        button->SkillIndex = ++slot;
        const SkillData* skill = GetSlot(slot);
        if (!skill) {
            button->CleanUp();
            continue;
        }
        // Init leaves the button clickable, so what disables it has to come afterwards. A slot
        // that has been chosen is disabled without a reason, even if its new cooldown would give
        // one.
        button->Init(*skill);
        if (HasSelected(slot)) button->DisableClick();
        else CanSelect(*button, true);
    }
}

bool Hud::CanSelect(SkillButtonController& button, bool showsReason) const {
    const SkillData* skill = button.SkillData();
    if (!skill) return false;
    // The first match wins, so a dead fighter's skill that is also cooling down shows death.
    // Choices already made in this turn are not considered here; HasSelected answers that.
    if (skill->DeathStatus) {
        if (showsReason) button.DisableByDeath();
    } else if (skill->EffectStatus) {
        if (showsReason) button.DisableByEffect();
    } else if (skill->CoolDown > 0) {
        if (showsReason) button.DisableByCooldown();
    } else {
        return true;
    }
    return false;
}

std::vector<SkillButtonController*> Hud::GetAvaliableSkills() const {
    auto available = GetFilledButtons();
    std::erase_if(available, [&](SkillButtonController* button) { return !CanSelect(*button, false); });
    return available;
}

SkillButtonController* Hud::GetFirstAvaliableSkill() const {
    const auto available = GetAvaliableSkills();
    // The list keeps the order of usedButtons, so this is the available skill with the lowest
    // slot.
    return available.empty() ? nullptr : available[0];
}

bool Hud::HasSelected(int32_t slot) const {
    return std::ranges::any_of(choices, [slot](const Value& choice) {
        const auto* record = choice.As<Table>();
        // Compares the slot and not the skill's id, so two fighters with the same skill can each
        // choose it.
        return record && (*record)["skillIndex"].ToNumber() == slot;
    });
}

bool Hud::IsAllSkillSelected() const {
    // SelectionDone sets a chosen skill's cooldown, so a skill that has one is no longer in this
    // list, while one without must be found among the choices. An empty list gives true, which
    // UpdateSend has to allow for.
    return std::ranges::all_of(GetAvaliableSkills(),
                               [&](const SkillButtonController* button) { return HasSelected(button->SkillIndex); });
}

// A turn

void Hud::ForgetChoices() {
    aimedSlot = 0;
    choices = {};
    // Opens the turn: taps, skipping and UpdateSend do nothing until this is false, and
    // SendSetSkillRequest sets it again.
    isRequestSent = false;
}

void Hud::ShowSkillButtonPanel(bool isShown) {
    if (!isShown) {
        if (const auto* driver = CombatEventReceiver::Instance()) GetClock().scale = driver->TimeScale();
        PlayMoves(*BottomAnchor, false);
        PlayMoves(*CornerAnchor, false);
        Timer->StopTimer();
        SkillGuide->ClearGuide();
        return;
    }
    UpdateUIMode(Mode);
    // Choosing runs at normal speed even in a fast battle; closing the panel restores the driver's
    // scale.
    GetClock().scale = 1;
    // Must precede the update of the buttons, or a choice left over from an earlier turn would
    // keep its button disabled.
    ForgetChoices();
    UpdateSkillButtonStatus();
    PlayMoves(*BottomAnchor, true);
    PlayMoves(*CornerAnchor, true);
    if (AutoMode() || !CanSelect()) {
        Timer->StartQuickTimer();
    } else {
        Timer->StartTimer();
        std::vector<Ref<Button>> buttons;
        for (const SkillButtonController* button : GetAvaliableSkills())
            buttons.push_back(button->GetSceneObject().GetBelow<Button>());
        if (CombatLogic::Instance().CombatId > 0) SkillGuide->StartGuide(buttons, 0, SkillGuideDelay, false);
    }
    GetGuideHooks().executeControllers(GetSceneObject(), {});
}

void Hud::SkipSkillButtonPanel(bool isTurnOn) {
    ShowSkillButtonPanel(false);
    if (!isTurnOn) return;
    // OnSkipClick returns at once while the last request counts as sent, so the turn has to be
    // opened before it can be skipped. With the choices emptied, the request carries none.
    ForgetChoices();
    GetGuideHooks().executeControllers(GetSceneObject(), {});
    OnSkipClick();
}

void Hud::OnSkillContainerTweenerFinished() {
    const Tween* move = Tween::Current();
    if (move && !move->PlaysForward()) move->GetSceneObject().GetParent()->SetActive(false);
}

void Hud::EndTargeting() {
    aimedSlot = 0;
    Targeting().Cancel();
}

void Hud::OnFrame() {
    // Comes before UpdateSend, so that a turn whose last target is picked in this frame is also
    // sent in it.
    UpdateSelect();
    UpdateSend();
}

void Hud::SelectModeBySkill(int32_t slot) {
    const SkillData* skill = GetSlot(slot);
    if (!skill || !skill->Index || isRequestSent) return;
    const auto description = SkillTemplateManager::Instance().GetTemplate(skill->SkillId);
    const eSkillSelectType type = description ? description->SelectType : eSkillSelectType::AUTO;
    // Drops the aim at any other skill. It also resets aimedSlot, so the new slot is stored only
    // further down.
    EndTargeting();
    if (type != eSkillSelectType::MANUAL_ENEMY && type != eSkillSelectType::MANUAL_TEAMMATE)
        return SelectionDone(slot, -1, {});

    const CombatantIndex owner = *skill->Index;
    const int32_t team = type == eSkillSelectType::MANUAL_ENEMY ? owner.EnemyTeamIndex() : owner.TeamIndex;
    std::vector<int32_t> candidates;
    for (const Combatant* fighter : GetAllCombatants()) {
        if (fighter->Index().TeamIndex != team) continue;
        // The template can't be null here: a skill without one counts as AUTO and has already been
        // recorded without targets.
        if (fighter->IsAlive() || description->CanSelectDeath()) candidates.push_back(fighter->Index().IndexOnTeam);
    }
    aimedSlot = slot;
    Targeting().SetTargetingInfo(owner, team, 1, candidates, skill->Required);
}

void Hud::UpdateSelect() {
    if (aimedSlot == 0 || !Targeting().UpdateTargets()) return;
    SelectionDone(aimedSlot, Targeting().TargetTeam(), Targeting().FullTargetList());
    aimedSlot = 0;
    Targeting().OnSelectionMade();
    Targeting().OnSkillSelectionDone();
    // The tap refreshed the buttons when aiming began, before there was a choice. Only now can the
    // chosen button be disabled.
    UpdateSkillButtonStatus();
}

void Hud::SelectionDone(int32_t slot, int32_t targetTeam, const std::vector<int32_t>& targets) {
    SkillData* skill = GetSlot(slot);
    if (!skill || !skill->Index) return;
    const auto description = SkillTemplateManager::Instance().GetTemplate(skill->SkillId);
    if (targets.empty() && description && description->SelectType > eSkillSelectType::AUTO) return;
    // Takes effect locally at once, and holds until the next skill list overwrites the slot.
    if (description) skill->CoolDown = description->MaxCooldown;
    if (Combatant* owner = FindCombatant(skill->Index)) owner->StartLaunch(skill->SkillId);

    List targetList;
    // A skill that needs no aiming passes team -1 with no targets, so that -1 never ends up in an
    // index.
    for (const int32_t target : targets) {
        const CombatantIndex index{targetTeam, target};
        Debug::Log("Targeting {0}", Targeting().GetTargetName(target));
        targetList.Add(index.ToHash());
    }
    // HasSelected finds the record by "skillIndex", so the key and the numbering from 1 must stay
    // the same in both places.
    choices.Add(Table{{"skillId", skill->SkillId},
                      {"index", skill->Index->ToHash()},
                      {"skillIndex", slot},
                      {"targetList", targetList}});
    if (QuickTime->HasQTE(slot)) QuickTime->CheckAndShowQTE(slot);
}

void Hud::UpdateSend() {
    if (isRequestSent || skills.GetSkillDataCount() == 0 || usedButtons.empty() || QuickTime->IsQteShow()) return;
    // A player who can't choose anything may still read what the others do.
    const bool canDoNothing = choices.Empty() && !CanSelect();
    // With nothing to choose, IsAllSkillSelected is true from the start and would end the turn in
    // its first frame, so that case waits for the timer. Otherwise, with three available skills,
    // two choices keep the turn open and the third sends it.
    if (canDoNothing ? Timer->IsFinished() : IsAllSkillSelected()) OnSkillSelectionEnd();
}

void Hud::OnSkillSelectionEnd() {
    // Closed before sending: if the answer opens the next turn inside the call, closing afterwards
    // would hide the new panel.
    ShowSkillButtonPanel(false);
    SendSetSkillRequest();
    if (Option.ThinkingTipVisible || GetSceneHooks().getBattleType() != eBattleType::LadderBattle) return;
    Option.ThinkingTipVisible = true;
    ThinkingTipContainer->SetActive(true);
    RestartTweensBelow(*ThinkingTipContainer);
}

void Hud::OnSkillSelectionEnd(int32_t, bool isSuccess) {
    // The turn is sent even if other slots are still open. If the timer or the skip button was
    // quicker, only the triggers are switched off.
    if (!isRequestSent) {
        if (isSuccess) QuickTime->ShowQteResult("Damage Bonus!");
        EndTargeting();
        OnSkillSelectionEnd();
    }
    QuickTime->DisableQteTriggers();
}

void Hud::SendSetSkillRequest() {
    // Moved out before the call, so that choices of a turn opened by the answer are not wiped. If
    // there are none, an empty Value is sent instead of an empty list.
    const Value made = choices.Empty() ? Value() : Value(choices);
    choices = {};
    // First, since a simulator answers inside the call.
    if (std::exchange(isRequestSent, true)) return;
    CombatEventManager::Instance().SetSkill(CombatLogic::Instance().CombatId, made, AutoMode());
}

void Hud::OnTimerFinished() {
    if (isRequestSent) return;
    int32_t level = 0;
    DataLookupsCache::Instance().SearchDataByID("level", level);
    // A player who could have chosen but let the time run out is switched to auto mode, and this
    // is saved. The level stays 0 if the lookup finds nothing; at level 4, with 5 needed, the turn
    // is merely skipped.
    if (!AutoMode() && CanSelect() && Option.AutoEnabled && level >= defaultAutoStartLevel) {
        AutoButton->SetValue(true, false);
        SaveAutoMode(CombatLogic::Instance().GetLocalTeamId(), true);
    }
    OnSkipClick();
}

void Hud::OnSkipClick() {
    if (isRequestSent) return;
    // A skill still being aimed is dropped, while the choices already completed are sent.
    EndTargeting();
    OnSkillSelectionEnd();
}

void Hud::CleanUp() {
    // Buttons and skills must be emptied together: the next UpdateSkillList assigns buttons only
    // if usedButtons is empty, and adds slots only if there are no skills.
    for (const Ref<SkillButtonController>& button : std::exchange(usedButtons, {})) button->CleanUp();
    skills.Clear();
}

}  // namespace game
