/*
 * Runs the handler lists through Reporter with this trigger as the sender; Current asks the same
 * Reporter, so handlers can find out which trigger called them.
 */
#include "engine/ui/events/EventTrigger.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Reporter.h"

namespace engine {

DESCRIBE_MEMBERS(EventTrigger, onHoverOver, onHoverOut, onPress, onRelease, onSelect, onDeselect, onClick,
                 onDoubleClick, onDragStart, onDrag, onDragOver, onDragOut, onDragEnd)

EventTrigger* EventTrigger::Current() {
    return Reporter<EventTrigger>::Current();
}

void EventTrigger::Run(const Handlers& handlers) {
    Reporter<EventTrigger>::Run(*this, handlers);
}

}  // namespace engine
