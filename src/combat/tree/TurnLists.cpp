/*
 * Builds the tree of a turn from a message, list by list. Append finds the end of a turn that
 * still plays, or starts a new root, and keeps the place in a cursor that all three lists share.
 * Each entry is parsed into an event, made a node and attached: combos to the skill that triggers
 * them, all others by their offset from the cursor. The cursor moves on after each event, so the
 * order of entries decides what an offset means.
 */
#include "combat/tree/TurnLists.h"

#include "combat/events/CombatSkillEvent.h"
#include "combat/events/CombatUtil.h"
#include "combat/events/ReactionEvents.h"
#include "combat/events/TurnEvents.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace game::TurnLists {

namespace Debug = QZ::Debug;
namespace Dot = QZ::Dot;
using enum eCombatEventTiming;
using Node = CombatEventTree::Node;

namespace {

/// The possible parents of the next event. The last node may belong to no tree, if its event was dropped.
struct Cursor {
    // Events with a timing of their own count their offset from here.
    Node last;
    // The end of the AUTO chain, where the next event without a timing goes.
    Node lastAuto;
};

// Moves both ends of the cursor to the new sync event, so offsets in the next list count from it.
// With an empty cursor it gets no parent and becomes the root.
void AppendSync(Cursor& cursor) {
    const Node sync = CombatEventTree::Parse(std::make_shared<CombatSyncEvent>());
    if (cursor.lastAuto) cursor.lastAuto->AddChild(sync);
    cursor.last = cursor.lastAuto = sync;
}

/// An offset of -1 is the node itself, -2 its parent, and so on. Null above the root.
CombatEventTree* MoveUp(CombatEventTree* node, int32_t offset) {
    // An offset of -3 goes up two steps. Anything from -1 upwards stays at the node.
    for (; node && offset < -1; ++offset) node = node->Parent();
    return node;
}

CombatEventTree* FindSkillUpwards(CombatEventTree* node) {
    while (node && node->Event->Type != eCombatEventType::SKILL) node = node->Parent();
    return node;
}

/// Adds a combo skill to the node of its trigger. Without a trigger it plays in sequence instead.
void AttachCombo(const Node& node, CombatSkillEvent& combo, const Cursor& cursor) {
    CombatEventTree* trigger = FindSkillUpwards(cursor.last.get());
    // ON_COMBO ignores the event's offset. With other timings the combo may hang under a different
    // node than the skill that holds its reaction.
    CombatEventTree* target = combo.Timing == ON_COMBO ? trigger : MoveUp(cursor.last.get(), combo.Parent);
    const auto* skill = trigger && target ? dynamic_cast<const CombatSkillEvent*>(trigger->Event.get()) : nullptr;
    ReactionEffectEvent* reaction = skill ? skill->FindComboTriggerReaction(combo) : nullptr;
    if (!reaction) {
        LogError(skill ? "combo skill trigger reaction is null" : "combo skill trigger skill is null");
        // Makes the combo an ordinary link of the chain; Attach sees the change and goes on with
        // it.
        combo.Timing = AUTO;
        return;
    }
    reaction->WillBeCombo = true;
    target->AddChild(node);
}

void Attach(const Node& node, Cursor& cursor) {
    auto* combo = dynamic_cast<CombatSkillEvent*>(node->Event.get());
    if (combo && combo->Timing != AUTO) {
        // A skipped combo is attached nowhere, yet the caller still makes it the last node, so
        // that the offsets of later events keep counting it.
        if (!combo->Skip) AttachCombo(node, *combo, cursor);
        // Asks again, because a failed AttachCombo has set the timing to AUTO.
        if (combo->Timing != AUTO) return;
    }
    const bool isAuto = node->Event->Timing == AUTO;
    // Must be read before the chain's end moves on, or the node would be hung under itself.
    const Node from = isAuto ? cursor.lastAuto : cursor.last;
    if (isAuto) cursor.lastAuto = node;

    CombatEventTree* anchor = MoveUp(from.get(), node->Event->Parent);
    if (!anchor) {
        Debug::LogError("{0} names a parent above the turn's first event; it follows on the event before it",
                        node->Event->GetLogId());
        anchor = from.get();
    }
    anchor->AddChild(node);
}

/// Limits the depth of the tree, which is searched recursively: each event or effect may be a child of the previous
/// one.
constexpr size_t kMostEvents = 1000;

// Stops at the first entry that fails. Entries before it stay attached, so false doesn't mean that
// the tree is unchanged.
bool ParseEventList(const List& entries, Cursor& cursor) {
    // Checked before the first entry is read, so a list that is too long adds nothing; exactly
    // 1000 pass.
    if (entries.Size() > kMostEvents) {
        Debug::LogError("CombatEventReceiver.ParseEventList: {0} events are too many", entries.Size());
        return false;
    }
    for (const Value& entry : entries) {
        const eCombatEventType type = CombatUtil::GetType(Dot::String("type", entry, ""));
        const std::shared_ptr<CombatEvent> event = CombatUtil::CreateEventInstance(type);
        if (!event) {
            Debug::LogError("CombatEventReceiver.ParseEventList: CreateEventInstance failed, type = {0}", ToText(type));
            return false;
        }
        if (!event->Parse(entry)) {
            Debug::LogError("CombatEventReceiver.ParseEventList: parse failed, {0}", entry);
            return false;
        }
        if (event->Children.size() > kMostEvents) {
            Debug::LogError("CombatEventReceiver.ParseEventList: {0} effects are too many", event->Children.size());
            return false;
        }
        const Node node = CombatEventTree::Parse(event);
        Attach(node, cursor);
        cursor.last = node;
    }
    return true;
}

}  // namespace

CombatEventTree::Nodes GetAutoChildren(const CombatEventTree& node) {
    auto children = node.GetChildren(AUTO);
    if (children.size() > 1) LogError("auto list count great than 1");
    return children;
}

// Goes down the AUTO children to the end of the chain. A node without any is the end itself,
// provided that its own timing is AUTO.
Node LastAutoEvent(const Node& node) {
    for (const Node& child : GetAutoChildren(*node)) {
        if (const Node last = LastAutoEvent(child)) return last;
    }
    return node->Event->Timing == AUTO ? node : nullptr;
}

void Append(Node& root, const Value& message) {
    Cursor cursor;
    if (root && root->TreeState != CombatEventTreeState::DONE) {
        // Both ends start at the chain's last event, so a first offset of -1 means that event.
        cursor.last = cursor.lastAuto = LastAutoEvent(root);
    } else {
        AppendSync(cursor);
        root = cursor.last;
    }
    for (const std::string name : {"before", "action", "impact"}) {
        // A failure skips the closing sync event and the lists after it: if "action" fails,
        // "impact" isn't read.
        if (!ParseEventList(Dot::Array("combat." + name + "_list", message), cursor)) {
            return Debug::LogError("CombatEventReceiver.OnCombatEventListReceived: parse {0} list failed", name);
        }
        AppendSync(cursor);
    }
}

}  // namespace game::TurnLists
