/*
 * Runs a skill as a chain of stages: an optional walk forward, the move, and an optional walk
 * back. m_lastMoveState holds the stage, and OnUpdate goes on to the next one when the fighter's
 * move state no longer matches it. Init resolves the event into template and move, and a null
 * SkillMove marks a skill that can't be played. Fades of the stage and of bystanders are
 * remembered in flags, so that OnEnd undoes just what this skill did. The queries serve the code
 * that times hits and combos.
 */
#include "combat/states/SkillEventState.h"

#include "characters/looks/CharacterColorScale.h"
#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/SkillActionState.h"
#include "combat/states/SkillPlacement.h"
#include "combat/states/WalkStates.h"
#include "core/runtime/Debug.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "render/settings/RenderSettingsManager.h"
#include "shell/events/EventManager.h"

namespace game {

namespace Debug = QZ::Debug;
using enum CombatantMoveState;

void SkillEventState::Init(Combatant& combatant, std::shared_ptr<CombatEvent> combat_event) {
    // The cast has to come before combat_event is moved into the base class.
    SkillEvent = std::dynamic_pointer_cast<CombatSkillEvent>(combat_event);
    CombatEventState::Init(combatant, std::move(combat_event));
    if (!SkillEvent) return;
    // Combo checks compare senders with fighter indices, so an event without a sender is made this
    // fighter's own. The event is shared, so its other holders see the change.
    if (!SkillEvent->Sender) SkillEvent->Sender = combatant.Index();

    SkillData = SkillTemplateManager::Instance().GetTemplate(SkillEvent->SkillId);
    if (!SkillData)
        return Debug::LogError("SkillEventState: skill data not found, skill id = {0}, combatant = {1}",
                               SkillEvent->SkillId, combatant.myName());
    SkillMove = combatant.GetMoveController().GetMoveIfExists(GetMoveName());
    if (!SkillMove)
        return Debug::LogError("SkillEventState: skill move not found, id = {0}, move = {1}, combatant = {2}",
                               SkillData->ID, SkillData->MoveName(), combatant.myName());

    // The hit count is read from SkillMove, so this has to wait until the move is found.
    SkillEvent->SetHitTimes(GetTotalHitCount());
    // With a DoubleHitCount of 2 and three hit targets, the event gets 6.
    SkillEvent->SetDoubleHitCount(SkillData->DoubleHitCount * SkillEvent->GetHitTargetCount());
}

// The assignment replaces all members at once, so no combo, sweep or stage carries over to the
// next skill. The fade flags go too: fades not recovered by then would stay.
void SkillEventState::CleanUp() {
    CombatEventState::CleanUp();
    *this = SkillEventState();
}

std::string SkillEventState::GetMoveName() const {
    return SkillEvent->IsCombo ? kComboMoveName : SkillData->MoveName();
}

SkillPlacement SkillEventState::Placement() const {
    // Dereferences all three pointers. Init sets SkillMove last, so a non-null SkillMove implies
    // the other two; check it before calling.
    return {Fighter(), *SkillEvent, *SkillData, *SkillMove};
}

bool SkillEventState::NeedForward() const {
    return SkillMove && Placement().NeedForward();
}

void SkillEventState::OnStart() {
    // This one test covers a wrong event type, a missing template and a missing move, since Init
    // leaves SkillMove null in each case.
    if (!SkillMove) return End();
    Debug::Log("SkillEventState.OnStart: {0} start skill {1}", Fighter().myName(), SkillData->Name);
    FadeEnvironment();
    FadeIrrelevance();
    OnSkillStart();
}

void SkillEventState::OnUpdate() {
    // While the stage lasts, the only work per frame is to move a running sweep along.
    if (Fighter().GetMoveState() == m_lastMoveState) return UpdateRotateHit();
    switch (m_lastMoveState) {
        // A full run goes kForward, kAttackTarget, kBackward. A skill that needs no walk enters at
        // kAttackTarget and may end from there.
        case kForward: return StartSkillAction();
        case kAttackTarget: return OnSkillEnd();
        case kBackward: return End();
        default: return;
    }
}

void SkillEventState::OnSkillStart() {
    if (NeedForward()) Forward();
    else StartSkillAction();
}

void SkillEventState::Forward() {
    auto& walk = Fighter().GetActionState<ForwardActionState>();
    walk.DestnationLocation = Placement().CalculateForwardPosition();
    Fighter().SetActionState(walk);
    m_lastMoveState = kForward;
}

void SkillEventState::StartSkillAction() {
    Combatant& fighter = Fighter();
    const SkillPlacement placement = Placement();
    auto& action = fighter.GetActionState<SkillActionState>();
    // The action builds its animator hash from this name when it starts, so the name must be there
    // before SetActionState.
    action.MoveName = GetMoveName();
    // The turn is given the time up to the first hit, so that the fighter faces its target when
    // the blow lands.
    action.StartRotate(fighter.GetSceneObject().GetLocalRotation(), placement.CalculateRotation(), CalculateHitTime(0));
    fighter.SetActionState(action);
    m_lastMoveState = kAttackTarget;

    // Effects are mirrored for the opponent side, and once more for a fighter that walks up to its
    // own team. An opponent doing so gets true != true, so no flip; a fighter of the other side
    // gets a flip. OnSkillEnd sets the plain side again.
    const bool facesOwnSide = placement.NeedForward() && placement.IsAimedAtOwnTeam();
    fighter.GetFXHelper().Flip(fighter.IsOnOpponentSide() != facesOwnSide);
    // TriggerCombo depends on the combo list alone, so SetComboList has to be called before the
    // move starts to count here.
    EventManager::Raise(CombatSkillActionEvent{.Sender = &fighter,
                                               .SkillData = SkillData,
                                               .SkillMove = SkillMove,
                                               .TriggerCombo = !combo.list.empty(),
                                               .SkillEvent = SkillEvent});
}

void SkillEventState::StopSkillAction() {
    // Ending the action takes the fighter out of the attack, and OnSkillEnd then picks the next
    // stage at once instead of leaving that to the next OnUpdate.
    if (const auto action = Fighter().ActionState) action->End();
    OnSkillEnd();
}

void SkillEventState::OnSkillEnd() {
    Fighter().GetFXHelper().Flip(Fighter().IsOnOpponentSide());
    Fighter().ClearTimeScale();
    // Not NeedBackward: the target that the fighter has walked up to may have left the stage since.
    const bool isAway = glm::distance(Fighter().GetSceneObject().GetPosition(), Fighter().OriginPosition()) >
                        CombatActionState::distanceEpsilon;
    // With Next or Wait the fighter strikes again from where it stands, so the skill ends without
    // the walk back. A dead fighter doesn't walk either.
    const bool staysForCombo = combo.type == ComboType::Next || combo.type == ComboType::Wait;
    if (isAway && !staysForCombo && Fighter().IsAlive()) Backward();
    else End();
}

void SkillEventState::Backward() {
    auto& walk = Fighter().GetActionState<BackwardActionState>();
    walk.DestnationLocation = Fighter().OriginPosition();
    Fighter().SetActionState(walk);
    m_lastMoveState = kBackward;
}

void SkillEventState::OnEnd() {
    // A stop or an interruption gets here without passing OnSkillEnd, so the time scale is cleared
    // here too.
    Fighter().ClearTimeScale();
    RecoverEnvironment();
    RecoverIrrelevance();
    if (auto* driver = CombatDriver::Current()) driver->EndSkill(Fighter());
}

void SkillEventState::OnInflictHit(const MoveMessage& ee) {
    if (!ee || !ee->As<MoveEditor::HitEventInfo>()) Debug::LogError("OnInflictHit: param is null");
}

void SkillEventState::FadeEnvironment() {
    auto* settings = RenderSettingsManager::Instance();
    const eEnvironmentHideType fade = SkillData->FadeEnvironment;
    if (!settings || fade == eEnvironmentHideType::NONE) return;
    const bool isDark = fade == eEnvironmentHideType::BLACK;
    // NONE has returned above. Any value other than BLACK and FADE brings back the default
    // settings and leaves the flag down, so there is nothing to recover later.
    hasFadedEnvironment = isDark || fade == eEnvironmentHideType::FADE;
    if (!hasFadedEnvironment) return settings->SetActiveRenderSettings(settings->defaultSettings);
    settings->SetActiveRenderSettings(isDark ? "DarkRenderSettings" : "FadeRenderSettings");
}

/// The next skill of a combo may need what this one has changed.
bool SkillEventState::IsNeededByAnother(bool SkillEventState::* change) const {
    // The change argument selects which of the two fade flags is read. If two skills have darkened
    // the stage, the first to end leaves it dark and the second restores it.
    return std::ranges::any_of(GetAllCombatants(), [&](const Combatant* fighter) {
        const SkillEventState* skill = fighter->GetSkillState();
        return skill && skill != this && skill->*change;
    });
}

void SkillEventState::RecoverEnvironment() {
    // The exchange lowers the flag as it reads it, so a repeated call does nothing.
    if (!std::exchange(hasFadedEnvironment, false)) return;
    if (IsNeededByAnother(&SkillEventState::hasFadedEnvironment)) return;
    if (auto* settings = RenderSettingsManager::Instance())
        settings->SetActiveRenderSettings(settings->defaultSettings);
}

static void SetIrrelevance(const std::vector<Combatant*>& fighters, bool isIrrelevant) {
    for (Combatant* fighter : fighters) {
        if (fighter->colorScale) fighter->colorScale->SetIrrelevance(isIrrelevant);
    }
}

void SkillEventState::FadeIrrelevance() {
    hasFadedIrrelevance = SkillData->HideOthers;
    if (!hasFadedIrrelevance) return;
    // The order matters: everyone is marked first, then the involved fighters are cleared again.
    // Reversed, they would be marked as well.
    SetIrrelevance(GetAllCombatants(), true);
    SetIrrelevance(GetInvoled(), false);
}

void SkillEventState::RecoverIrrelevance() {
    if (!std::exchange(hasFadedIrrelevance, false)) return;
    if (!IsNeededByAnother(&SkillEventState::hasFadedIrrelevance)) SetIrrelevance(GetAllCombatants(), false);
}

std::vector<Combatant*> SkillEventState::GetTargets() const {
    return FindCombatants(SkillEvent->Targets);
}

std::vector<Combatant*> SkillEventState::GetInvoled() const {
    return FindCombatants(SkillEvent->GetInvolved());
}

std::vector<Combatant*> SkillEventState::GetHitTargets() const {
    std::vector<CombatantIndex> indices;
    for (const auto& reaction : m_hitTargets) indices.push_back(reaction->Target);
    return FindCombatants(indices);
}

Combatant* SkillEventState::GetAttackTarget() const {
    const std::vector<Combatant*> targets = GetTargets();
    const auto alive = std::ranges::find_if(targets, &Combatant::IsAlive);
    if (alive != targets.end()) return *alive;
    return targets.empty() ? nullptr : targets.back();
}

float SkillEventState::GetTargetRadius() const {
    float radius = 0;
    for (const Combatant* target : GetTargets()) radius = std::max(radius, target->Radius());
    // Radii of 0.8 and 1.3 give 1.3. Without targets, or with no positive radius, 1 stands in.
    return radius > 0 ? radius : 1;
}

Vec3 SkillEventState::CalculateTargetPosition() const {
    return SkillMove ? Placement().CalculateTargetPosition() : Vec3(0);
}

bool SkillEventState::IsAttacking() const {
    // A sweep may still have targets to reach after the last hit event is counted, so both are
    // checked.
    return Fighter().IsAttacking() && (SkillEvent->HitTimes > 0 || (sweep && !sweep->targets.empty()));
}

bool SkillEventState::IsAttacked() const {
    // Still false on the walk forward: the fighter is then neither walking back nor attacking.
    return Disabled() || Fighter().IsBackward() || (Fighter().IsAttacking() && !IsAttacking());
}

bool SkillEventState::IsAttackRightSide() const {
    // Yaws are compared as signed angles from 0, so that 350 degrees counts as -10 and not as a
    // large turn to the right.
    const auto yawOf = [](const Quat& rotation) { return DeltaAngle(0, ToEuler(rotation).y); };
    return yawOf(Fighter().GetSceneObject().GetRotation()) > yawOf(Fighter().StartRotation());
}

const MoveEditor::HitEventInfo* SkillEventState::GetHitInfo(int index) const {
    // The pointer leads into the move's own list. Without a move the count is 0, so SkillMove
    // isn't touched.
    return index >= 0 && index < GetTotalHitCount() ? &SkillMove->_hitEvents[index] : nullptr;
}

int SkillEventState::GetTotalWeight() const {
    int weight = 0;
    for (int i = 0; i < GetTotalHitCount(); ++i) weight += GetHitInfo(i)->_hitRxnProps.weight;
    return weight;
}

bool SkillEventState::HasComboTrigger() const {
    // Looks at the move the fighter is playing now, not at SkillMove, so the answer fits this
    // skill only while its move plays.
    return MoveController::GetCombatEventCount(MoveEditor::CombatEventType::TriggerFrame, Fighter().CurrentMove()) > 0;
}

float SkillEventState::CalculateHitTime(int index) const {
    const MoveEditor::HitEventInfo* hit = GetHitInfo(index);
    // A hit at frame 12 of 30 in a move of 1.5 seconds comes at 0.6 seconds.
    return hit ? hit->_frame / SkillMove->NumFrames() * SkillMove->Length() : -1;
}

float SkillEventState::LengthOf(CombatantMoveState state) const {
    const MoveEditor::Move* move = Fighter().GetMoveController().GetMoveByState(state);
    return move ? move->Length() : 0;
}

}  // namespace game
