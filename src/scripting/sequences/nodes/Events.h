#pragma once

#include "scripting/sequences/Node.h"

namespace QZ::Sequence {

/// A sequence has started: this one, or one of those in the slot.
class SequenceEvent_SequenceStarted : public Event {
    DESCRIBE(SequenceEvent_SequenceStarted, Event)
public:
    ObjectSlot Sequence;

    bool CheckActivate(SceneObject* instigator, const Value& target) override;
};

/// A sequence is about to end.
class SequenceEvent_SequenceKilled : public Event {
    DESCRIBE(SequenceEvent_SequenceKilled, Event)
public:
    ObjectSlot Sequence;

    bool CheckActivate(SceneObject* instigator, const Value& target) override;
};

/// An event that sequences raise by its name.
class SequenceEvent_GameEvent : public Event {
    DESCRIBE(SequenceEvent_GameEvent, Event)
public:
    std::string eventName;
    ObjectOutput Instigator;

    bool CheckActivate(SceneObject* instigator, const Value& target) override;
};

/// Something has entered an area. The code that detects this raises the event:
///
///     Component::Activate(&hero, &gate, SequenceEvent_Enter::StaticClass());
class SequenceEvent_Enter : public Event {
    DESCRIBE(SequenceEvent_Enter, Event)
public:
    ObjectSlot Source;
    ObjectSlot Target;
    ObjectOutput SourceOut;
    ObjectOutput TargetOut;

    bool CheckActivate(SceneObject* instigator, const Value& target) override;
};

/// Something has left an area.
class SequenceEvent_Leave : public SequenceEvent_Enter {
    DESCRIBE(SequenceEvent_Leave, SequenceEvent_Enter)
};

}  // namespace QZ::Sequence
