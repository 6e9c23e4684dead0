/*
 * Decides whether a raised event concerns a given event node. CheckActivate receives the raised
 * event's instigator and value, and its result is the verdict. The two sequence events test which
 * sequence raised them, the game event compares a text, and entering or leaving tests both objects
 * against slots. Outputs are written only once the tests have passed, so an event that is turned
 * down leaves them as they were.
 */
#include "scripting/sequences/nodes/Events.h"

#include "engine/base/Describe.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"

namespace QZ::Sequence {

DESCRIBE_MEMBERS(SequenceEvent_SequenceStarted, Sequence)
DESCRIBE_MEMBERS(SequenceEvent_SequenceKilled, Sequence)
DESCRIBE_MEMBERS(SequenceEvent_GameEvent, eventName, Instigator)
DESCRIBE_MEMBERS(SequenceEvent_Enter, Source, Target, SourceOut, TargetOut)
DESCRIBE_MEMBERS(SequenceEvent_Leave)

static const MenuItem items[] = {
    {SequenceEvent_SequenceStarted::StaticClass(), "Events/Sequence Started"},
    {SequenceEvent_SequenceKilled::StaticClass(), "Events/Sequence Killed"},
    {SequenceEvent_GameEvent::StaticClass(), "Events/Game Event"},
    {SequenceEvent_Enter::StaticClass(), "Events/Enter"},
    {SequenceEvent_Leave::StaticClass(), "Events/Leave"},
};

/// Without a link, a node only reacts to its own sequence.
static bool ConcernsSequence(const Node& node, const ObjectSlot& sequences, const SceneObject* sequence) {
    // The instigator of these events is the sequence's scene object, so without a link it is
    // compared by address with the object that the node's parent belongs to.
    return sequences.IsNull() ? sequence == &node.GetParent().GetSceneObject() : sequences.Accepts(sequence);
}

bool SequenceEvent_SequenceStarted::CheckActivate(SceneObject* instigator, const Value&) {
    return ConcernsSequence(*this, Sequence, instigator);
}

bool SequenceEvent_SequenceKilled::CheckActivate(SceneObject* instigator, const Value&) {
    return ConcernsSequence(*this, Sequence, instigator);
}

bool SequenceEvent_GameEvent::CheckActivate(SceneObject* instigator, const Value& target) {
    // The event's name travels as the value and must match exactly. SequenceAction_FireGameEvent
    // raises it with a null instigator.
    if (target.ToText() != eventName) return false;
    Instigator.Set(instigator);
    return true;
}

bool SequenceEvent_Enter::CheckActivate(SceneObject* instigator, const Value& target) {
    SceneObject* place = target.AsRef<SceneObject>().Get();
    // Both slots must accept. SequenceEvent_Leave inherits this test and differs only by its
    // class.
    if (!Source.Accepts(instigator) || !Target.Accepts(place)) return false;
    SourceOut.Set(instigator);
    TargetOut.Set(place);
    return true;
}

}  // namespace QZ::Sequence
