/*
 * Builds the message for an event on first use, lets the kind fill in its parameters, and pairs
 * the cached message with the playback flags for the dispatcher.
 */
#include "characters/moves/events/EventInfo.h"

#include "engine/base/maths/Maths.h"

#include <algorithm>

namespace MoveEditor {

MoveMessage EventInfo::ToAnimationEvent(float numFrames) {
    if (e.event) return e.event;
    const float position = numFrames > 0 ? Clamp01(_frame / numFrames) : 0;
    e.event = std::make_shared<MoveAnimationEvent>();
    // Rounds down to thousandths, with 0.001 as the minimum: frame 10 of 30 gives 0.333, frame 0
    // gives 0.001.
    e.event->time = std::max(std::floor(position * 1000) / 1000, 0.001f);
    e.event->functionName = GetFunctionName();
    e.event->EventRef = this;
    Fill(*e.event);
    return e.event;
}

MoveEvent EventInfo::ToMoveEvent(float numFrames, float endFrame) {
    // Converting may force the flags on.
    const MoveMessage event = ToAnimationEvent(numFrames);
    return {event, _required, _playOnce, _persistent, endFrame};
}

}  // namespace MoveEditor
