/*
 * Connects the guide's steps to the battle. ExcuteReal typically finds a helper on the step's
 * target and hands it a callback that finishes the step, while the conversation and threat steps
 * work on the battle directly. Steps that change shared state, such as the countdown, the mask's
 * CanFinish or the combat's pause, restore it in FinishReal. That covers steps that are skipped as
 * well as those that run to their end.
 */
#include "features/guide/battle/BattleSteps.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "features/guide/MengBanController.h"
#include "features/guide/battle/BattleLessons.h"
#include "features/guide/battle/DoubleHitGuideHelp.h"
#include "features/guide/mask/FocusEffectController.h"
#include "features/guide/mask/UIHighThretenController.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(CombatSkillGuideStep)
DESCRIBE_MEMBERS(CombatConversationGuideStep)
DESCRIBE_MEMBERS(DoubleHitGuideStep)
DESCRIBE_MEMBERS(TargetSelectGuideStep)
DESCRIBE_MEMBERS(NormalAttackGuideStep)
DESCRIBE_MEMBERS(ComboSkillHudGuideStep)
DESCRIBE_MEMBERS(ComboSkillStateGuideStep)
DESCRIBE_MEMBERS(HighThretenGuideStep)

/// Logs an error and returns null if the step's target lacks the helper.
template <class Helper>
static Helper* FindHelper(const Ref<SceneObject>& target) {
    Helper* helper = target ? target->Get<Helper>() : nullptr;
    if (!helper)
        Debug::LogError("{0} component not found in {1}", Helper::StaticClass().name,
                        target ? target->GetName() : "null");
    return helper;
}

void CombatSkillGuideStep::ExcuteReal(const GuideStepData& row) {
    // Without a battle this is just the default step.
    if (const auto battle = GuidedBattle::Current()) battle->HoldTurn();
    Super::ExcuteReal(row);
}

void CombatConversationGuideStep::ExcuteReal(const GuideStepData&) {
    MengBanController::Instance().Hide();
    heldBattle = GuidedBattle::Current();
    if (heldBattle) {
        // Read before the end time is set to 0, or ResumeCountdown would restore that 0.
        countdown = heldBattle->GetCountdown();
        heldBattle->SetWaitingEndTime(0);
    }
    const auto onEnd = [this] {
        // Before OnFinish, since that may end the turn.
        ResumeCountdown();
        OnFinish();
    };
    PlayConversation("", {this, onEnd});
}

/// Also called when the guide skips this step during the dialogue.
void CombatConversationGuideStep::FinishReal() {
    Super::FinishReal();
    ResumeCountdown();
}

void CombatConversationGuideStep::ResumeCountdown() {
    // Both the end of the dialogue and FinishReal come here. The exchange lets the first one
    // restart the countdown and turns the second into a no-op, so the turn doesn't get its time
    // twice.
    const Ref<GuidedBattle> battle = std::exchange(heldBattle, nullptr);
    if (!battle) return;
    battle->SetWaitingEndTime(countdown.waitingEndTime);
    battle->RestartCountdown(int32_t(countdown.totalSeconds));
}

void DoubleHitGuideStep::ExcuteReal(const GuideStepData& row) {
    if (auto* helper = FindHelper<DoubleHitGuideHelp>(m_StepObj)) helper->Begin(row, Finisher());
}

void DoubleHitGuideStep::FinishReal() {
    Super::FinishReal();
    // Finish switches the colliders back on that Begin switched off.
    if (auto* helper = GetOnTarget<DoubleHitGuideHelp>()) helper->Finish();
}

void TargetSelectGuideStep::ExcuteReal(const GuideStepData& row) {
    auto* helper = FindHelper<SelectTargetHelper>(m_StepObj);
    if (!helper) return;
    // Must be set before SetupGuide, which looks up the fighter by it. "2" picks slot 2; text that
    // isn't a number picks slot 0.
    helper->IndexOnTeam = ParseInt32(row.target_path).value_or(0);
    // Stays false until FinishReal. It is set after the helper check, so a step without a helper
    // doesn't touch it.
    MengBanController::Instance().m_FocusComponent->CanFinish = false;
    helper->SetupGuide(row.tips, Finisher());
}

void TargetSelectGuideStep::FinishReal() {
    Super::FinishReal();
    MengBanController::Instance().m_FocusComponent->CanFinish = true;
}

void NormalAttackGuideStep::ExcuteReal(const GuideStepData&) {
    // If no attack is coming up, the helper calls back in its next frame, so the step doesn't get
    // stuck.
    if (auto* helper = FindHelper<NormalAttackHelper>(m_StepObj)) helper->SetupGuide(Finisher());
}

void ComboSkillHudGuideStep::ExcuteReal(const GuideStepData&) {
    if (auto* helper = FindHelper<ComboSkillHelper>(m_StepObj)) helper->SetupComboTipGuide(Finisher());
}

void HighThretenGuideStep::ExcuteReal(const GuideStepData&) {
    const Ref<GuidedBattle> battle = GuidedBattle::Current();
    std::optional<GuidedBattle::Fighter> target;
    for (const auto& fighter : battle ? battle->GetFighters() : std::vector<GuidedBattle::Fighter>()) {
        // The last threatening fighter in the list wins. It is copied, because the list doesn't
        // outlive the loop.
        if (fighter.isThreatening) target = fighter;
    }
    if (!target) return Debug::LogWarning("No Threaten Target");
    // The battle can't be null here, since the target came from its list.
    battle->PauseCombat();
    spotlight.Show(*battle, {target->place});
    UIHighThretenController::Instance().Play(MengBanController::WorldToMask(target->GetHeadPosition()), Finisher());
}

void HighThretenGuideStep::FinishReal() {
    Super::FinishReal();
    spotlight.Clear();
    // The battle may have ended during the step, and then there is nothing to resume.
    if (const auto battle = GuidedBattle::Current()) battle->ResumeCombat();
}

}  // namespace game
