/*
 * Translates an event-tree battle into the plain types of GuidedBattle. Fighters, turn and held
 * event come from the driver, the defenders' wave from CombatLogic, and skills, tips and countdown
 * from the HUD. Nothing is cached, so a call reads the present state. While there is no HUD, the
 * getters give defaults and the commands are dropped rather than kept for later.
 */
#include "combat/tree/TreeGuidedBattle.h"

#include "combat/events/CombatSkillEvent.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/overlays/SkillTipHUDController.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/hud/CombatHudController.h"
#include "engine/base/maths/Clamp.h"

namespace game {

using Event = GuidedBattle::Event;

static GuidedBattle::Place PlaceOf(const CombatantIndex& index) {
    return {index.TeamIndex, index.IndexOnTeam};
}

// Copies the node and, by recursion, its whole subtree, so the result doesn't point into the
// driver's tree. The parent isn't part of it; GetStop describes that separately. For an event that
// isn't a skill, sender and target stay at team 0, slot 0, so check isSkill before using them.
static Event Describe(const CombatEventTree& node) {
    Event event;
    event.isAutomatic = node.Event->Timing == eCombatEventTiming::AUTO;
    if (const auto* skill = dynamic_cast<const CombatSkillEvent*>(node.Event.get())) {
        event.isSkill = true;
        if (skill->Sender) event.sender = PlaceOf(*skill->Sender);
        // A single target takes precedence; otherwise the first of several stands for them, and
        // the full set is in involved.
        if (skill->Target) event.target = PlaceOf(*skill->Target);
        else if (!skill->Targets.empty()) event.target = PlaceOf(skill->Targets[0]);
        for (const CombatantIndex& index : skill->GetInvolved()) event.involved.push_back(PlaceOf(index));
    }
    for (const auto& child : node.GetChildren()) event.children.push_back(Describe(*child));
    return event;
}

static const SkillButtonController* ButtonOf(const SceneObject& skillButton) {
    return skillButton.Get<SkillButtonController>();
}

int32_t TreeGuidedBattle::GetDefenderWave() const {
    const auto& waves = CombatLogic::Instance().CurrentTeamIndex;
    // Without an entry for the defenders, the wave counts as 0.
    return CombatLogic::DefenderTeamIndex < std::ssize(waves) ? waves[CombatLogic::DefenderTeamIndex].Batch : 0;
}

int32_t TreeGuidedBattle::GetTurn() const {
    return driver.Turn;
}

std::vector<GuidedBattle::Fighter> TreeGuidedBattle::GetFighters() const {
    std::vector<Fighter> fighters;
    for (Combatant* fighter : driver.GetCombatants()) {
        fighters.push_back({PlaceOf(fighter->Index()), &fighter->GetSceneObject(), fighter->HitPoint(),
                            fighter->Data && fighter->Data->Threaten});
    }
    return fighters;
}

std::optional<GuidedBattle::Stop> TreeGuidedBattle::GetStop() const {
    const CombatEventTree* held = driver.StateEvent();
    if (!held) return std::nullopt;
    // If the held event is the root, its parent is described by an empty Event.
    return Stop{Describe(*held), held->Parent() ? Describe(*held->Parent()) : Event()};
}

GuidedBattle::Skill TreeGuidedBattle::GetSkill(const SceneObject& skillButton) const {
    const auto* button = ButtonOf(skillButton);
    if (!button || button->Empty()) return {};
    // A skill without an owner index gets the team of a default CombatantIndex.
    return {button->SkillData()->SkillId, button->SkillData()->Index.value_or(CombatantIndex()).TeamIndex};
}

bool TreeGuidedBattle::HasChosen(const SceneObject& skillButton) const {
    const auto* hud = CombatHudController::Instance();
    const auto* button = ButtonOf(skillButton);
    // Without a HUD or a skill button there is nothing left to choose, so this also counts as
    // chosen.
    return !hud || !button || hud->IsRequestSend() || hud->HasSelected(button->SkillIndex);
}

SceneObject* TreeGuidedBattle::GetLastSkillTip() const {
    const auto* tips = SkillTipHUDController::Instance();
    SkillTipHUD* last = tips ? tips->Last() : nullptr;
    return last ? &last->GetSceneObject() : nullptr;
}

GuidedBattle::Countdown TreeGuidedBattle::GetCountdown() const {
    const auto* hud = CombatHudController::Instance();
    // The zeros returned here read as a frozen countdown of no length.
    if (!hud) return {};
    return {float(hud->Timer->GetTotal()), double(hud->Timer->WaitingEndTime)};
}

void TreeGuidedBattle::SetWaitingEndTime(double time) {
    // The interface passes a double, but the timer's field gets a value limited to 32 bits.
    if (auto* hud = CombatHudController::Instance()) hud->Timer->WaitingEndTime = ClampToInt32(time);
}

void TreeGuidedBattle::RestartCountdown(int32_t seconds) {
    if (auto* hud = CombatHudController::Instance()) hud->Timer->StartTimer(seconds);
}

void TreeGuidedBattle::ClearSkillGuide() {
    if (auto* hud = CombatHudController::Instance()) hud->SkillGuide->ClearGuide();
}

void TreeGuidedBattle::PauseCombat() {
    if (auto* hud = CombatHudController::Instance()) hud->PauseCombat();
}

void TreeGuidedBattle::ResumeCombat() {
    if (auto* hud = CombatHudController::Instance()) hud->ResumeCombat();
}

}  // namespace game
