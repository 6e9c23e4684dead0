// The hand-over to combos, the sweeping hit, and the openings of a skill.

#include "characters/moves/effects/FXHelper.h"
#include "combat/CombatDriver.h"
#include "combat/fighter/Combatant.h"
#include "combat/states/ReactionActionState.h"
#include "combat/states/SkillEventState.h"
#include "combat/states/SkillPlacement.h"
#include "combat/states/WalkStates.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"

#include <numbers>

namespace game {

namespace Debug = QZ::Debug;

/// About a frame, so that the combo isn't late.
constexpr float kComboTolerance = 0.03f;

static const CombatSkillEvent& SkillOf(const CombatEventTree::Node& node) {
    // The cast to a reference throws if the node holds another kind of event, so combo lists may
    // contain skill events only.
    return dynamic_cast<const CombatSkillEvent&>(*node->Event);
}

void SkillEventState::SetComboList(CombatEventTree::Nodes combo_list) {
    // Braced initializers are evaluated left to right, so the type is worked out before the list
    // is moved away. The assignment also resets the trigger time and the triggered flag.
    combo = {CalculateComboType(combo_list), std::move(combo_list)};
}

ComboType SkillEventState::CalculateComboType(const CombatEventTree::Nodes& combo_list) const {
    // A skill without hits has nothing for a combo to follow on from.
    if (!SkillMove || SkillEvent->TotalHitTimes <= 0 || combo_list.empty()) return ComboType::None;
    const bool mayChain =
        SkillData->Type == eSkillType::MANUAL || SkillData->Type == eSkillType::COMBO || SkillData->IsNormalAttack();
    if (!mayChain) return ComboType::None;

    const auto isOwn = [&](const CombatEventTree::Node& node) { return SkillOf(node).Sender == Fighter().Index(); };
    // Only the first node can make it Next. If that node is the fighter's own but timed AUTO, the
    // result is Wait, as it is for a list of another's skill followed by an own one. A list with
    // no own skill gives Other.
    if (isOwn(combo_list.front()) && combo_list.front()->Event->Timing != eCombatEventTiming::AUTO)
        return ComboType::Next;
    return std::ranges::any_of(combo_list, isOwn) ? ComboType::Wait : ComboType::Other;
}

std::optional<float> SkillEventState::CalculateComboLead(const CombatSkillEvent& next) {
    const auto fail = [](const std::string& reason) {
        LogError("SkillEventState.CalculateComboTime: " + reason);
        return std::nullopt;
    };
    Combatant* sender = FindCombatant(next.Sender);
    if (!sender) return fail("combo sender not found, sender = " + next.Sender.value_or(CombatantIndex()).ToString());
    const auto skill = SkillTemplateManager::Instance().GetTemplate(next.SkillId);
    if (!skill)
        return fail(Debug::Format("combo skill not found, skill id = {0}, combo combatant = {1}", next.SkillId,
                                  sender->myName()));
    const MoveEditor::Move* move = sender->GetMoveController().GetMoveIfExists(skill->MoveName());
    if (!move)
        return fail(Debug::Format("combo move not found, move = {0}, combo combatant = {1}", skill->MoveName(),
                                  sender->myName()));
    if (move->_hitEvents.empty())
        return fail(Debug::Format("hit event not found in combo move, combo move = {0}:{1}", sender->myName(),
                                  skill->MoveName()));

    // A first hit at frame 10 of 40 in a move adjusted to 2 seconds comes after 0.5 seconds. A
    // walk of 0.3 seconds before it makes the lead 0.8.
    const float untilHit = move->_hitEvents.front()._frame / move->NumFrames() * move->AdjustedLength();
    const SkillPlacement placement(*sender, next, *skill, *move);
    if (!placement.NeedForward()) return untilHit;
    // A local walk state measures the way without switching the sender's real action. A sender
    // already at the destination adds nothing.
    ForwardActionState walk;
    walk.Init(*sender);
    walk.DestnationLocation = placement.CalculateForwardPosition();
    return untilHit + (walk.ArrivedAtDestination() ? 0 : walk.CalculateLeftTime());
}

void SkillEventState::CalculateComboTime() {
    // The timing makes sense only after the last hit, so pending hits or a running sweep put it
    // off. The type check also guards the front() below, as any other type implies a list that
    // isn't empty.
    if (combo.type == ComboType::None || sweep || SkillEvent->HitTimes > 0) return;
    const CombatSkillEvent& next = SkillOf(combo.list.front());
    const auto lead = CalculateComboLead(next);
    if (!lead) return;

    const Combatant* target = GetAttackTarget();
    const auto* reaction = target ? dynamic_cast<const ReactionActionState*>(target->ActionState.get()) : nullptr;
    // A target that isn't in a reaction, or no target at all, leaves only the combo's own delay.
    const float reactionLeft = reaction ? reaction->CalculateComboTime() : 0;
    // With 1.0 seconds of reaction left, a lead of 0.4 and a ComboDelay of 0.1, the combo is due
    // in 0.7 seconds. A lead longer than the reaction counts as no wait, so ComboDelay still
    // applies in full.
    const float delay = std::max(reactionLeft - *lead, 0.f) + next.ComboDelay;
    if (delay <= 0) {
        combo.isTriggered = true;
        // Only a fighter that strikes next itself has to break off its move; with the other types
        // the move plays out.
        if (combo.type == ComboType::Next) StopSkillAction();
        return;
    }
    combo.triggerTime = StateTime() + delay;
    // If the move ends before the combo is due, a task on the fighter raises the flag as well,
    // without depending on this skill's updates.
    if (delay > Fighter().ActionState->CalculateLeftTime()) Fighter().StartTask(TriggerComboEvent(delay));
}

void SkillEventState::UpdateComboTime() {
    // A combo due at 2.00 fires once the state time passes 1.97. Clearing triggerTime below makes
    // it fire once.
    if (combo.triggerTime <= 0 || StateTime() <= combo.triggerTime - kComboTolerance) return;
    combo.triggerTime = 0;
    combo.isTriggered = true;
    // A fighter already on its way back, or a skill that is over, has no move left to cut short.
    if (!Disabled() && Fighter().IsAttacking()) StopSkillAction();
}

Task SkillEventState::DelayCalculateComboTime() {
    co_await NextFrame();
    co_await NextFrame();
    // The skill may have ended during the two frames of waiting.
    if (!Disabled()) CalculateComboTime();
}

Task SkillEventState::TriggerComboEvent(float delay) {
    co_await Seconds(delay);
    combo.isTriggered = true;
}

void SkillEventState::StartRotateHit(const MoveEditor::PlayHitReactionProperties& properties,
                                     const MoveEditor::ParticleEventProperties& particle,
                                     const MoveEditor::AudioEventProperties& audio) {
    if (!SkillMove || !SkillMove->_animationClip)
        return LogError("SkillEventState.StartRotateHit: the move has no clip");
    const MoveController& moves = Fighter().GetMoveController();
    // The sweep's progress is counted from the frame at which it starts, not from the start of the
    // move.
    const float frame = moves.NormalizedTimeToFrame_Wrapped(moves.GetCurrentStateInfo().normalizedTime);
    sweep = Sweep{properties, particle, audio, frame, GetClock().time, m_hitTargets};
}

void SkillEventState::UpdateRotateHit() {
    if (!sweep || !Fighter().IsAttacking()) return;
    const Combatant& attacker = Fighter();
    const MoveEditor::PlayHitReactionProperties& arc = sweep->properties;

    // The blade swings three frames back and forth, one and a half times in a sweep.
    constexpr float kPi = std::numbers::pi_v<float>;
    // The swing runs on clock time at the clip's frame rate, while the advance below follows the
    // animator's own position in the move.
    const float framesPassed = float(GetClock().time - sweep->startTime) * SkillMove->_animationClip->frameRate;
    const float frame = attacker.GetMoveController().GetCurrentStateInfo().normalizedTime * SkillMove->NumFrames();
    float progress = 1;
    // A sweep without a length keeps progress at 1 and so finishes at once, which also avoids
    // dividing by zero. With 30 frames to play, the swing starts the progress at -3 / 30 = -0.1.
    if (arc.framesToPlay > 0) {
        const float wobble = -std::cos(3 * kPi * framesPassed / arc.framesToPlay);
        progress = (3 * wobble + frame - sweep->startFrame) / arc.framesToPlay;
    }

    if (progress >= 1) {
        for (const auto& reaction : sweep->targets) {
            const Combatant* target = FindCombatant(reaction->Target);
            if (!target) continue;
            target->GetFXHelper().PlayParticle(sweep->particle, false);
            target->GetFXHelper().PlayAudio(sweep->audio, false);
        }
        return sweep.reset();
    }

    const Vec3 blade = AngleAxis(Lerp(arc.endAngle, arc.startAngle, progress), worldUp) * attacker.BaseForward();
    std::erase_if(sweep->targets, [&](const auto& reaction) {
        const Combatant* target = FindCombatant(reaction->Target);
        // A target that has left the stage is dropped, or it would keep the sweep from emptying.
        if (!target) return true;
        const float alignment = glm::dot(blade, Normalize(target->OriginPosition() - attacker.OriginPosition()));
        return arc.startAngle < arc.endAngle ? alignment >= 0 : alignment <= 0;
    });
    if (!sweep->targets.empty()) return;
    // The sweep has to be gone before the combo is timed, since CalculateComboTime returns while
    // one exists.
    sweep.reset();
    Fighter().StartTask(DelayCalculateComboTime());
}

bool SkillEventState::NeedPrepareEffect() const {
    if (!SkillData || SkillData->Type != eSkillType::COMBO) return false;
    // A combo skill that begins away from the fighter's own place, as after an earlier strike that
    // stayed there, gets no flash.
    return glm::distance(Fighter().GetSceneObject().GetPosition(), Fighter().OriginPosition()) <
           CombatActionState::distanceEpsilon;
}

Task SkillEventState::StartPrepareEffect() {
    auto flash = Combatant::NamedEffect(Fighter().GetPrepareFXName(), true);
    flash._bodyPart = MoveEditor::BodyPart::FXRoot;
    Fighter().PlayEffect(flash);

    std::vector<Ref<Combatant>> paused;
    for (Combatant* fighter : GetAllCombatants()) {
        // Fighters that are already frozen are left out, so that the loop after the wait doesn't
        // set them going.
        if (fighter->GetAnimator().speed <= 0) continue;
        fighter->PauseAnimation(0);
        paused.push_back(fighter);
    }
    co_await Seconds(CalculatePrepareEffectTime());
    for (const Ref<Combatant>& fighter : paused) {
        // The fighter may have been destroyed during the wait, hence the check of each Ref.
        if (fighter) fighter->PauseAnimation(-1);
    }

    Fighter().GetFXHelper().StopParticle(flash._eventName, true);
    if (!Disabled()) OnSkillStart();
}

Task SkillEventState::StartCinematicEffect() {
    if (auto* driver = CombatDriver::Current(); driver && SkillMove) {
        Answer<> closed;
        driver->PlaySkillCinematic(Fighter().GetName(), SkillMove->GetName(), closed.Callback());
        // Suspends until the driver calls back that the close-up has closed. With no current
        // driver there is nothing to wait for.
        co_await closed;
    }
    if (!Disabled()) OnSkillStart();
}

}  // namespace game
