// How the events of a turn are played, and how their playback starts their child events.

#include "characters/moves/events/CombatEvents.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/events/TurnEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/overlays/SkillTipHUDController.h"
#include "combat/states/SkillEventState.h"
#include "combat/states/SkillQueues.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/hud/CombatHudController.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/StoryHooks.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/GuideHooks.h"

namespace game {

namespace Debug = QZ::Debug;
using CombatEventTreeState::DONE, CombatEventTreeState::INITED, CombatEventTreeState::RUNNING;
using enum eCombatEventTiming;
using Node = CombatEventTree::Node;

/// Real seconds for which an effect waits for its target to join the battle.
constexpr double kLongestWaitForTarget = 10;

template <class Kind>
static std::shared_ptr<Kind> EventOf(const Node& node) {
    return std::dynamic_pointer_cast<Kind>(node->Event);
}

// The progress of events

Node CombatEventReceiver::FindEventTree(const CombatEvent& event) const {
    // The search covers the current turn alone, so an event of a finished turn gives null, which
    // is how late callbacks and tasks notice that they have nothing left to do. The shared pointer
    // keeps the node alive for the caller even if the turn is dropped meanwhile.
    CombatEventTree* node = turn ? turn->Find(event) : nullptr;
    return node ? node->shared_from_this() : nullptr;
}

void CombatEventReceiver::OnCombatEventStart(CombatEvent& event) {
    const Node node = FindEventTree(event);
    if (!node) return Debug::LogError("CombatEventReceiver.OnCombatEventStart: {0} event not found", event.GetLogId());
    if (node->NodeState != INITED) {
        return Debug::LogWarning("CombatEventReceiver.OnCombatEventStart: repeat start event {0}", event.GetLogId());
    }
    stalledSeconds = 0;
    node->NodeState = node->TreeState = RUNNING;
    OnCombatEventTiming(event, ON_START);
}

void CombatEventReceiver::OnCombatEventEnd(CombatEvent& event) {
    const Node node = FindEventTree(event);
    if (!node) return Debug::LogError("CombatEventReceiver.OnCombatEventEnd: {0} event not found", event.GetLogId());
    // An event that hasn't started may be ended too: WatchForStalls relies on going straight from
    // INITED to DONE for timed events.
    if (node->NodeState == DONE) {
        return Debug::LogWarning("CombatEventReceiver.OnCombatEventEnd: repeat end event {0}", event.GetLogId());
    }
    stalledSeconds = 0;
    node->NodeState = DONE;
    UpdateTreeState(node);
    // UpdateTreeState can play the next events of a chain, and a quit event among them may drop
    // the turn. Without a turn the lookup in OnCombatEventTiming would only log an error.
    if (turn) OnCombatEventTiming(event, ON_END);
}

void CombatEventReceiver::OnCombatEventTiming(CombatEvent& event, eCombatEventTiming timing) {
    const Node node = FindEventTree(event);
    if (!node) return Debug::LogError("CombatEventReceiver.OnCombatEventTiming: {0} event not found", event.GetLogId());
    if (node->HasChildren(timing)) StartTask(OnCombatEventTimingAsync(node->Event, timing));
}

// The event is held by value so that it outlives the wait for the next frame. The node is looked
// up again afterwards, because the turn may have ended in between, and then the children are
// dropped.
Task CombatEventReceiver::OnCombatEventTimingAsync(std::shared_ptr<CombatEvent> event, eCombatEventTiming timing) {
    co_await NextFrame();
    if (const Node node = FindEventTree(*event)) StartChildren(node, timing);
}

void CombatEventReceiver::StartChildren(const Node& node, eCombatEventTiming timing) {
    for (const Node& child : node->GetChildren(timing)) DoEventNode(child);
}

void CombatEventReceiver::StartLeftovers(const Node& node) {
    for (const Node& child : node->GetChildren()) {
        const eCombatEventTiming timing = child->Event->Timing;
        // AUTO children belong to the chain, and OnCombatEventStart and OnCombatEventEnd already
        // see to ON_START and ON_END. What remains hangs on moments that may not have come: a
        // skill broken off before its first hit still starts its ON_HIT_START children here.
        if (timing != AUTO && timing != ON_START && timing != ON_END) DoEventNode(child);
    }
}

void CombatEventReceiver::DoEventNode(const Node& node) {
    // Chain, timings, hits and leftovers all start events through here, so the INITED check is
    // what keeps an event from being played twice when two of them reach it.
    if (node->NodeState != INITED || battleState == BattleState::BattleOver) return;
    CombatEvent& event = *node->Event;
    // The event has to be RUNNING before its handler is called, because several handlers can end
    // it inside the call, and a start after that end would be refused as a repeat.
    OnCombatEventStart(event);
    if (event.Type != eCombatEventType::EFFECT) OnEventAppend(event);
    switch (event.Type) {
        case eCombatEventType::SKILL: return StartSkill(node);
        case eCombatEventType::EFFECT: return StartEffectEvent(EventOf<CombatEffectEvent>(node));
        case eCombatEventType::CONVERSATION: return StartConversation(node);
        case eCombatEventType::GUIDE: return StartGuide(node);
        case eCombatEventType::LOBBY: return StartLobby(node);
        case eCombatEventType::QUIT: return StartQuit(node);
        // Types without a case, such as SYNC, have nothing to play and are over at once, so the
        // chain can move on in the same frame.
        default: return OnCombatEventEnd(event);
    }
}

// Skills

void CombatEventReceiver::StartSkill(const Node& node) {
    const auto skill = EventOf<CombatSkillEvent>(node);
    Combatant* sender = skill->Sender ? GetCombatant(*skill->Sender) : nullptr;
    if (skill->Skip && sender && sender->IsLaunch()) sender->StopLaunch();
    if (!sender) Debug::LogError("{0} has no sender on the stage, and is skipped", skill->GetLogId());
    if (skill->Skip || !sender) {
        OnCombatEventEnd(*skill);
        return StartLeftovers(node);
    }
    sender->ZVTargets = skill->Targets;
    // First, since a skill that can't be played ends inside the call.
    skills.push_back({sender, skill});
    sender->StartSkill(skill, SkillQueues::CalculateComboQueue(*node));
}

void CombatEventReceiver::EndSkill(Combatant& fighter) {
    // The oldest: a new skill interrupts the one before it.
    const auto running =
        std::ranges::find_if(skills, [&](const RunningSkill& entry) { return entry.fighter == &fighter; });
    if (running == skills.end()) return;
    const auto skill = running->skill;
    // Removed before anything is played, so that a nested call for this fighter can't finish the
    // same skill a second time.
    skills.erase(running);
    const Node node = FindEventTree(*skill);
    if (!node) return;

    // A skill without hits, or one that was broken off, still does what the server has decided.
    const auto left = SkillQueues::GetHitReactionQueue(*node);
    for (const auto& queue : left) {
        // The total is put one above the count, so one more hit completes the queue by the test in
        // FinishHitQueues. A queue at Times 2 gets a total of 3; one at -1 is first raised to 0
        // and gets a total of 1.
        queue->Times = std::max(queue->Times, 0);
        queue->SetTotalTimes(queue->Times + 1);
    }
    if (!left.empty()) {
        for (const auto& hit : SkillQueues::CalculateHitReaction(*node, 1, true, eReactionType::Hit)) {
            if (const Node hitNode = FindEventTree(*hit)) DoEventNode(hitNode);
        }
        FinishHitQueues(node);
    }
    OnCombatEventEnd(*skill);
    StartLeftovers(node);
}

bool CombatEventReceiver::PlayHit(Combatant& attacker, const MoveEditor::PlayHitReactionProperties& hit) {
    SkillEventState* state = attacker.GetSkillState();
    const auto skill = state ? state->SkillEvent : nullptr;
    const Node node = skill ? FindEventTree(*skill) : nullptr;
    if (!node) return true;
    // HitTimes is compared as a countdown. With a TotalHitTimes of 3, the first hit finds 2 and
    // the last finds 0; with a total of 1, the same hit finds 0 and is both first and last.
    const bool isFirst = skill->HitTimes == skill->TotalHitTimes - 1;
    const bool isLast = skill->HitTimes == 0;

    // This timing goes through a task, so its children start in a later frame than the reactions
    // below, which are played within this call.
    if (isFirst) OnCombatEventTiming(*skill, ON_HIT_START);
    if (node->HasChildren(HIT_QUEUE)) {
        const bool usesEffect = hit.playPriority == MoveEditor::ePlayPriorityType::UseEffect;
        const auto hits = SkillQueues::CalculateHitReaction(*node, hit.GetShare(), usesEffect, hit.defaultReaction);
        state->SetHitTargets(hits);
        for (const auto& reaction : hits) {
            if (const Node hitNode = FindEventTree(*reaction)) DoEventNode(hitNode);
        }
        FinishHitQueues(node);
    }
    // Effects without a timing start with the first hit.
    if (isFirst) StartChildren(node, RUNTIME);
    if (isLast) OnCombatEventTiming(*skill, ON_HIT_END);
    if (isLast && !state->Disabled()) state->CalculateComboTime();
    return true;
}

void CombatEventReceiver::FinishHitQueues(const Node& skillNode) {
    for (const Node& queued : skillNode->GetChildren(HIT_QUEUE)) {
        const auto* queue = dynamic_cast<const ReactionEffectEvent*>(queued->Event.get());
        // A queue stays open while it has hits to come: Times 1 of 3 is passed over, 3 of 3 is
        // ended. A queued event that is no ReactionEffectEvent has no count and is ended at the
        // first call.
        if (queued->NodeState == DONE || (queue && queue->Times < queue->TotalTimes())) continue;
        OnCombatEventEnd(*queued->Event);
        StartLeftovers(queued);
    }
}

void CombatEventReceiver::FollowSkills() {
    using enum CombatantMoveState;
    struct Phase {
        CombatantMoveState state;
        eCombatEventTiming start, end;
    };
    // The order of the table sets the order of the timings: going from kForward to kAttackTarget
    // raises ON_FORWARD_END and then ON_SKILL_START. A phase entered and left between two frames
    // goes unseen and raises neither of its timings.
    static constexpr Phase kPhases[] = {{kForward, ON_FORWARD_START, ON_FORWARD_END},
                                        {kAttackTarget, ON_SKILL_START, ON_SKILL_END},
                                        {kBackward, ON_BACKWARD_START, ON_BACKWARD_END}};
    // The loop runs over a copy, since ending a skill or updating its combo time can change the
    // list. Each entry is therefore looked up again by its skill, and skipped if it has gone.
    const auto running = skills;
    for (const RunningSkill& seen : running) {
        const auto entry = std::ranges::find(skills, seen.skill, &RunningSkill::skill);
        if (entry == skills.end()) continue;
        // EndSkill finds an entry by its fighter, which no longer works once the fighter is gone,
        // so the skill is ended here to keep the turn from waiting for it.
        if (!entry->fighter) {
            skills.erase(entry);
            if (FindEventTree(*seen.skill)) OnCombatEventEnd(*seen.skill);
            continue;
        }
        SkillEventState* state = entry->fighter->GetSkillState();
        if (!state || state->SkillEvent != seen.skill) continue;

        const CombatantMoveState phase = entry->fighter->GetMoveState();
        // The exchange stores the new phase and hands back the one seen before, so each change is
        // noticed once and a phase that lasts raises nothing.
        const CombatantMoveState last = std::exchange(entry->phase, phase);
        for (const Phase& step : kPhases) {
            if (last == step.state && phase != step.state) OnCombatEventTiming(*seen.skill, step.end);
            if (phase == step.state && last != step.state) OnCombatEventTiming(*seen.skill, step.start);
        }
        if (state->IsComboTriggered() && !entry->hasTriggeredCombo) {
            entry->hasTriggeredCombo = true;
            OnCombatEventTiming(*seen.skill, ON_COMBO);
        }
        // UpdateComboTime may end the skill.
        state->UpdateComboTime();
    }
}

// Effects

void CombatEventReceiver::StartEffectEvent(const std::shared_ptr<CombatEffectEvent>& effect) {
    Combatant* target = GetCombatant(effect->Target);
    // The fighter that joins isn't there yet, so any other one plays the effect.
    const bool isArrival = effect->EffectType == eCombatEffectType::Add_COMBATANT;
    if (!target && isArrival && !GetCombatants().empty()) target = GetCombatants()[0];
    if (target) return PlayEffect(*target, effect);
    Debug::LogWarning("StartEffect: target not found, waiting for create {0}", effect->Target.ToString());
    StartTask(StartEffectLater(effect));
}

Task CombatEventReceiver::StartEffectLater(std::shared_ptr<CombatEffectEvent> effect) {
    const double limit = GetClock().RealTime() + kLongestWaitForTarget;
    while (!GetCombatant(effect->Target) && GetClock().RealTime() < limit) co_await NextFrame();
    if (!FindEventTree(*effect)) co_return;
    if (Combatant* target = GetCombatant(effect->Target)) {
        PlayEffect(*target, effect);
    } else {
        Debug::LogError("{0} is left out: nobody has come to {1}", effect->GetLogId(), effect->Target.ToString());
        OnCombatEventEnd(*effect);
    }
}

void CombatEventReceiver::PlayEffect(Combatant& target, const std::shared_ptr<CombatEffectEvent>& effect) {
    using enum eCombatEffectType;
    // A Ref instead of the plain reference, because the fighter may be gone after StartEffect or
    // the timing below, which is tested before it is used again.
    const Ref fighter = &target;
    target.StartEffect(effect);
    switch (effect->EffectType) {
        // The fighter ends all others.
        case DAMAGE:
        case TIPS:
        case MISS:
        case IMPACT_ACTIVE: return OnCombatEventEnd(*effect);
        case REACTION: break;
        default: return;
    }
    const auto& blow = static_cast<const ReactionEffectEvent&>(*effect);
    reactions.push_back({fighter, effect});
    OnCombatEventTiming(*effect, ON_REACTION_START);
    if (blow.Damage < 1 || !fighter) return;
    if (!fighter->IsAlive()) PlayRadialBlurEffect(*fighter);
    EventManager::Raise(CombatHitDamageEvent{.TargetCombatant = &fighter->GetSceneObject(),
                                             .Damage = blow.Damage,
                                             .ShowDamage = blow.Show,
                                             .Shield = blow.Shield});
}

void CombatEventReceiver::FollowReactions() {
    const auto running = reactions;
    for (const RunningReaction& entry : running) {
        const auto state = entry.fighter ? entry.fighter->EventState : nullptr;
        // A reaction counts as running for as long as the fighter's EventState carries this very
        // event. Once another state has taken its place, or the fighter is gone, the reaction is
        // over.
        if (state && state->Event() == entry.reaction) continue;
        std::erase_if(reactions, [&](const RunningReaction& other) { return other.reaction == entry.reaction; });
        const Node node = FindEventTree(*entry.reaction);
        if (!node || node->NodeState == DONE) continue;
        OnCombatEventTiming(*entry.reaction, ON_REACTION_END);
        OnCombatEventEnd(*entry.reaction);
        StartLeftovers(node);
    }
}

// Events that hold the battle

void CombatEventReceiver::Hold(BattleState state, const Node& node, bool pausesAnimation) {
    // OnFrame plays the chain in none of the hold states, so this assignment is what stops it. It
    // also replaces the AttackInProgress that DoAutoEventNode has set just before, which would let
    // the battle go on in the next frame.
    battleState = state;
    heldEvent = node;
    isHoldingAnimation |= pausesAnimation;
    for (Combatant* fighter : GetCombatants()) {
        if (pausesAnimation) fighter->PauseAnimation(0);
    }
}

void CombatEventReceiver::ReleaseHold(const Node& node) {
    // A later Hold overwrites heldEvent. The callback of the earlier event then may not free the
    // battle, and just ends its own event.
    if (heldEvent == node) {
        FreeAnimation();
        battleState = BattleState::NextAttackCanStart;
        heldEvent = nullptr;
    } else {
        Debug::LogWarning("CombatEventReceiver: {0} has ended, but doesn't hold the battle", node->Event->GetLogId());
    }
    // The battle may be waiting for another event by now.
    if (node->NodeState == RUNNING && FindEventTree(*node->Event)) OnCombatEventEnd(*node->Event);
}

void CombatEventReceiver::FreeAnimation() {
    if (!std::exchange(isHoldingAnimation, false)) return;
    for (Combatant* fighter : GetCombatants()) fighter->PauseAnimation(-1);
}

static void PauseSkillTips(bool isPaused) {
    if (auto* tips = SkillTipHUDController::Instance()) tips->Pause = isPaused;
}

void CombatEventReceiver::StartConversation(const Node& node) {
    const auto conversation = EventOf<CombatConversationEvent>(node);
    const auto& play = GetStoryHooks().playDialogue;
    if (!play) return OnCombatEventEnd(*conversation);
    Hold(BattleState::Conversation, node, conversation->PauseAnimation);
    // None leaves the tips running and any other value pauses them. At the end the pause is
    // lifted, except for PauseDontRestore, which keeps it.
    PauseSkillTips(conversation->PauseSkillTip != eSkillTipPause::None);
    play(conversation->ConversationGroupId,
         {this, [this, conversation, node] {
              // Also when the battle has been stopped meanwhile.
              PauseSkillTips(conversation->PauseSkillTip == eSkillTipPause::PauseDontRestore);
              ReleaseHold(node);
          }});
}

void CombatEventReceiver::StartGuide(const Node& node) {
    const auto guide = EventOf<CombatGuideEvent>(node);
    const GuideHooks& hooks = GetGuideHooks();
    auto* hud = CombatHudController::Instance();
    const int32_t current = hooks.getCurrentStepId();
    const bool isDue = guide->Refresh() || guide->Force || current == guide->GuideId;
    if (!isDue || !hud) return OnCombatEventEnd(*guide);
    if (!guide->Refresh() && current != guide->GuideId) {
        Debug::LogWarning("CombatEventReceiver.StartGuide: guide id not match, current = {0}, need = {1}", current,
                          guide->GuideId);
    }
    if (!guide->WaitingGuideFinish) {
        hooks.executeControllers(hud->GetSceneObject(), {});
        return OnCombatEventEnd(*guide);
    }
    // Before the guide starts, since its lessons look at the event that holds the battle.
    Hold(BattleState::Guide, node, guide->PauseAnimation);
    const auto onFinish = [this, node] { ReleaseHold(node); };
    const bool hasStarted = hooks.executeControllers(hud->GetSceneObject(), {this, onFinish});
    // A guide that hasn't started won't call back, so the hold is released here. The second test
    // covers a callback that has already run inside the call.
    if (!hasStarted && heldEvent == node) ReleaseHold(node);
}

void CombatEventReceiver::StartLobby(const Node& node) {
    const auto lobby = EventOf<CombatLobbyEvent>(node);
    constexpr const char* kView = "CombatLobbyUI";
    auto* menus = GlobalMenuManager::Instance();
    if (!menus) return OnCombatEventEnd(*lobby);
    Hold(BattleState::Lobby, node, lobby->PauseAnimation);
    const Delegate<void()> onClose(this, [this, node] { ReleaseHold(node); });
    menus->Open(kView, Table{{"Id", lobby->LobbyCharacterId}, {"OnClose", Value::Of(onClose)}});
    // Without such a view nobody calls back.
    if (!menus->HasMenuCreator(kView) && heldEvent == node) ReleaseHold(node);
}

void CombatEventReceiver::StartQuit(const Node& node) {
    // Ended while the turn is still there, since OnCombatEventEnd logs an error for an event it
    // can't find.
    OnCombatEventEnd(*node->Event);
    StopCombat();
    TransitionToView("MainLandView");
}

}  // namespace game
