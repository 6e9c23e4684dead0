// Which event of the turn comes next.

#include "combat/events/CombatSkillEvent.h"
#include "combat/events/ReactionEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/skills/CombatTargetSelectController.h"
#include "combat/states/HitActionState.h"
#include "combat/states/ReactionEventState.h"
#include "combat/states/SkillEventState.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/TurnLists.h"
#include "combat/tree/hud/CombatHudController.h"
#include "core/runtime/Debug.h"
#include "engine/frame/Clock.h"

namespace game {

namespace Debug = QZ::Debug;
using CombatEventTreeState::DONE, CombatEventTreeState::INITED, CombatEventTreeState::RUNNING;
using enum eCombatEventTiming;
using Node = CombatEventTree::Node;

/// Game seconds without any progress, after which the battle goes on without the events that hold it up.
constexpr float kLongestStall = 30;

namespace {

const CombatSkillEvent* SkillOf(const CombatEventTree& node) {
    return dynamic_cast<const CombatSkillEvent*>(node.Event.get());
}

// Syncs that haven't ended are passed over, whereas FindSync takes the first one whatever its
// state.
const CombatEventTree* FindDoneSync(const CombatEventTree& node) {
    for (const CombatEventTree* parent : node.GetParents()) {
        if (parent->Event->Type == eCombatEventType::SYNC && parent->NodeState == DONE) return parent;
    }
    return nullptr;
}

const CombatEventTree* FindSync(const CombatEventTree& node) {
    for (const CombatEventTree* parent : node.GetParents()) {
        if (parent->Event->Type == eCombatEventType::SYNC) return parent;
    }
    return nullptr;
}

bool IsFree(const Combatant& fighter) {
    return fighter.IsIdle() || fighter.IsLaunch() || fighter.IsDead();
}

/// A fighter can be hit again during a flinch or a block.
bool CanBeStruckAgain(const CombatEvent& next, const Combatant& fighter) {
    const bool isFlinching = dynamic_cast<const ReactionEventState*>(fighter.EventState.get()) &&
                             (dynamic_cast<const HitActionState*>(fighter.ActionState.get()) ||
                              dynamic_cast<const BlockActionState*>(fighter.ActionState.get()));
    const auto* skill = dynamic_cast<const CombatSkillEvent*>(&next);
    return isFlinching && (!skill || skill->Sender != fighter.Index());
}

/// True if the running event no longer needs the fighter.
bool HasLetGo(const CombatEvent& running, const CombatEvent& next, const Combatant& fighter) {
    if (const auto* skill = dynamic_cast<const CombatSkillEvent*>(&running)) {
        // A running skill holds back its sender alone; its targets are held by the effects that
        // strike them. The sender is let go once its skill state, if there is one, reports the
        // attack as made and the fighter is idle, in launch or dead.
        if (skill->Sender != fighter.Index()) return true;
        const SkillEventState* state = fighter.GetSkillState();
        if (state && !state->IsAttacked()) return false;
    } else if (const auto* effect = dynamic_cast<const CombatEffectEvent*>(&running)) {
        if (effect->Target != fighter.Index()) return true;
        if (effect->EffectType == eCombatEffectType::REACTION && CanBeStruckAgain(next, fighter)) return true;
    }
    return IsFree(fighter);
}

bool IsCombatantBusy(const CombatEventTree& node, const CombatantIndex& index, const CombatEventTree* cut) {
    const Combatant* fighter = FindCombatant(index);
    for (const CombatEventTree* other : node.GetParentsAndSiblings(cut)) {
        // An earlier event that hasn't started blocks this one whoever it involves, which keeps
        // the chain in order. Running ones block only through a fighter they share and haven't let
        // go.
        if (other->NodeState == INITED) return true;
        if (other->NodeState != RUNNING || !fighter) continue;
        const auto involved = other->Event->GetInvolved();
        if (std::ranges::count(involved, index) > 0 && !HasLetGo(*other->Event, *node.Event, *fighter)) return true;
    }
    return false;
}

// The root waits for nothing and a sync for its parents and siblings, while other events wait for
// their sync and their own fighters. If A is striking B, an event between C and D can start beside
// it, but one that A sends has to wait until A is free.
bool IsAutoEventReady(const CombatEventTree& node) {
    if (node.NodeState != INITED) return false;
    if (!node.Parent()) return true;
    if (node.Event->Type == eCombatEventType::SYNC) return node.IsParentsAndSiblingsDone(FindDoneSync(node));
    const CombatEventTree* sync = FindSync(node);
    if (sync && sync->NodeState != DONE) return false;
    return std::ranges::none_of(node.Event->GetInvolved(),
                                [&](const CombatantIndex& index) { return IsCombatantBusy(node, index, sync); });
}

Node FirstInitedAutoEvent(const Node& node) {
    // The node comes before its children, so the result is the earliest event of the chain that
    // hasn't started, whether or not it is ready.
    if (node->NodeState == INITED && node->Event->Timing == AUTO) return node;
    for (const Node& child : TurnLists::GetAutoChildren(*node)) {
        if (const Node first = FirstInitedAutoEvent(child)) return first;
    }
    return nullptr;
}

void CollectInitedAutoEvents(const Node& node, CombatEventTree::Nodes& queue) {
    if (node->NodeState == INITED && node->Event->Timing == AUTO) queue.push_back(node);
    for (const Node& child : TurnLists::GetAutoChildren(*node)) CollectInitedAutoEvents(child, queue);
}

/// The event of the chain that carries this one's timed branch, or null.
CombatEventTree* UpToAutoParent(CombatEventTree* node) {
    // A timed event clears what was found below it, so the result is the lowest AUTO event above
    // the topmost timed one. From an AUTO event a below a timed t below an AUTO c, the walk finds
    // a, clears it at t and returns c. Without a timed event on the way it returns the node
    // itself, and null if the top is timed.
    CombatEventTree* found = nullptr;
    for (; node; node = node->Parent()) {
        if (node->Event->Timing != AUTO) found = nullptr;
        else if (!found) found = node;
    }
    return found;
}

}  // namespace

void CombatEventReceiver::OnFrame() {
    stage.UpdateDestroyDudes();
    if (!isInitialised) return;
    stageIndicators.Update(indicators, GetClock().delta);
    finalBlow.Update(timeScale);
    // The followers come before the chain, so events that end in this frame have already let their
    // fighters go when the next event is tried.
    FollowSkills();
    FollowReactions();
    WatchForStalls();

    if (battleState == BattleState::AttackInProgress) {
        // The state lasts until the next frame, which does no more for the chain than change it
        // back; the next event is tried in the frame after that.
        battleState = BattleState::NextAttackCanStart;
    } else if (battleState == BattleState::WaitingOnEvents && turn) {
        PlayNextEvents(turn);
    } else if (battleState == BattleState::NextAttackCanStart && turn) {
        if (turn->TreeState == DONE && AllIdleOrTotallyDead()) OnEventTreeDone();
        else if (cursor) PlayNextEvents(cursor);
    }
}

void CombatEventReceiver::PlayNextEvents(Node from) {
    cursor = std::move(from);
    // An event that is over at once, such as a sync event, lets the next one start in the same frame.
    do {
        const Node next = TryDoAutoEvent(cursor);
        // A quit event has ended the battle.
        if (!turn) return;
        // An event that wasn't ready stays the cursor and is tried again by OnFrame. Null means
        // that no AUTO event is left to start, and OnFrame then just waits for the tree to be
        // done.
        cursor = next;
    } while (cursor && cursor->NodeState == DONE);
}

Node CombatEventReceiver::TryDoAutoEvent(const Node& node) {
    const Node first = FirstInitedAutoEvent(node);
    if (first) DoAutoEventNode(first);
    return first;
}

bool CombatEventReceiver::DoAutoEventNode(const Node& node) {
    if (CombatLogic::Instance().Paused || node->Event->Timing != AUTO) return false;
    if (node->NodeState != INITED) return true;
    if (!IsAutoEventReady(*node)) return false;
    // Set before the event is played, since Hold may choose another state inside the call.
    battleState = BattleState::AttackInProgress;
    DoEventNode(node);
    return true;
}

void CombatEventReceiver::TryDoAutoEventQueue(const Node& node) {
    const CombatEventTree* top = node.get();
    while (top && top->Event->Timing == AUTO) {
        if (top == cursor.get()) return;
        top = top->Parent();
    }
    // OnFrame plays the main chain; only chains below a timed event are played here.
    if (!top) return;
    CombatEventTree::Nodes queue;
    CollectInitedAutoEvents(node, queue);
    for (const Node& next : queue) {
        // The first event that can't start yet stops the rest, so that later ones don't overtake
        // it.
        if (!DoAutoEventNode(next)) return;
    }
}

void CombatEventReceiver::UpdateTreeState(Node node) {
    // Carries a finished event upwards: a tree is DONE when its own node and all child trees are,
    // and then the parent is looked at in the same way. The climb stops at a parent that is still
    // RUNNING, as its two states are equal.
    while (node->TreeState != node->NodeState) {
        if (node->NodeState != DONE) {
            node->TreeState = node->NodeState;
            return;
        }
        bool isChainWaiting = false;
        for (const Node& child : node->GetChildren()) {
            if (child->TreeState == DONE) continue;
            if (child->Event->Timing != AUTO) return;
            isChainWaiting = true;
        }
        if (isChainWaiting) return TryDoAutoEventQueue(node);
        node->TreeState = DONE;
        if (!node->Parent()) return;
        node = node->Parent()->shared_from_this();
    }
}

bool CombatEventReceiver::AllIdleOrTotallyDead() const {
    return std::ranges::all_of(GetCombatants(),
                               [](const Combatant* fighter) { return fighter->IsIdle() || fighter->IsDead(); });
}

void CombatEventReceiver::OnEventTreeDone() {
    if (hasReportedTurn) return;
    const int32_t combatId = CombatLogic::Instance().CombatId;
    turn = cursor = nullptr;
    stalledSeconds = 0;
    ++Turn;
    if (auto* hud = CombatHudController::Instance()) hud->TryPreloadBattleResultScreen();
    if (isBattleOver) {
        battleState = BattleState::BattleOver;
    } else {
        Debug::Log("\n\n WAITING ON EVENTS \n\n");
        hasReportedTurn = true;
        battleState = BattleState::WaitingOnEvents;
        CombatTargetSelectController::Instance().AcceptInput();
        for (Combatant* fighter : GetCombatants()) fighter->EndTurn();
    }
    // Last, since a simulator answers inside this call.
    CombatEventManager::Instance().LastEventPlayed(combatId);
}

void CombatEventReceiver::WatchForStalls() {
    const bool isPlaying =
        battleState == BattleState::AttackInProgress || battleState == BattleState::NextAttackCanStart;
    // The time counts only while the chain is moving. A hold, a pause or waiting for a turn sets
    // it back to 0, so a long conversation doesn't look like a stall.
    stalledSeconds = turn && isPlaying && !CombatLogic::Instance().Paused ? stalledSeconds + GetClock().delta : 0;
    if (stalledSeconds < kLongestStall) return;
    stalledSeconds = 0;
    if (turn->TreeState == DONE) {
        Debug::LogError("Turn {0} is over, but not all fighters have come to rest; the battle goes on", Turn);
        return OnEventTreeDone();
    }
    // The list holds plain pointers, so this handle keeps the tree alive in case an end below
    // drops the turn.
    const Node stalled = turn;
    for (CombatEventTree* node : stalled->TreeToList()) {
        // AUTO events that haven't started are left for the chain, which can reach them once the
        // rest is ended. A timed event that hasn't started is ended as well, because its moment
        // may never come.
        if (node->NodeState != RUNNING && node->Event->Timing == AUTO) continue;
        if (node->NodeState == DONE) continue;
        Debug::LogError("{0} hasn't ended in turn {1}; the battle goes on without it", node->Event->GetLogId(), Turn);
        OnCombatEventEnd(*node->Event);
        if (turn != stalled) return;
    }
}

bool CombatEventReceiver::IsLastSkill(const CombatSkillEvent& skill) const {
    const Node node = FindEventTree(skill);
    CombatEventTree* start = UpToAutoParent(node.get());
    // A skill outside the current turn, or one below a timed root, counts as the last.
    if (!start) return true;
    return std::ranges::none_of(start->TreeToList(), [](const CombatEventTree* other) {
        return other->NodeState == INITED && other->Event->Type == eCombatEventType::SKILL;
    });
}

bool CombatEventReceiver::IsOpponentAttacking(const CombatEventTree& node) const {
    const CombatSkillEvent* own = SkillOf(node);
    if (!own || !own->Sender) return false;
    for (const CombatEventTree* other : node.GetParentsAndSiblings(FindDoneSync(node))) {
        const CombatSkillEvent* skill = other->NodeState == DONE ? nullptr : SkillOf(*other);
        if (!skill || !skill->Sender || skill->Sender->TeamIndex == own->Sender->TeamIndex) continue;
        const Combatant* sender = GetCombatant(*skill->Sender);
        // The event alone isn't enough: its sender must be in a skill state at this moment, so a
        // skill that is still waiting with an idle sender doesn't count.
        if (sender && sender->GetSkillState()) return true;
    }
    return false;
}

}  // namespace game
