/*
 * Walks two event lists of the current move, regular and required, and sends each event that has
 * come due as a message to the scene object. OnFrame advances both cursors one step ahead of the
 * animator, and OnCrossFade catches them up when a state is entered. A receiver may call SetMove
 * in the middle of a scan, so every scan returns whether its list is still the current one, and
 * callers stop when it isn't.
 */
#include "characters/moves/MoveEventsDispatcher.h"

#include "characters/moves/Move.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

using namespace MoveEditor;

DESCRIBE_MEMBERS(MoveEventsDispatcher)

MoveController& MoveEventsDispatcher::Controller() {
    if (!moveController) moveController = GetSceneObject().Get<MoveController>();
    return *moveController;
}

void MoveEventsDispatcher::SetMove(Move* move, float startingFrame) {
    currentMove = move;
    regularEvents.Reset(move ? &move->CompileMoveEvents(false) : nullptr, startingFrame);
    // Required events start from frame 0 even if the move is entered later, so the ones before the
    // starting frame are still sent.
    requiredEvents.Reset(move ? &move->CompileMoveEvents(true) : nullptr, 0);
    ++moveChanges;
}

void MoveEventsDispatcher::OnCrossFade(Move* move, float normalizedTime) {
    if (std::exchange(isCrossFading, true)) return;
    // Drops completed loops: 2.25 becomes 0.25. Exactly 1 is kept and means the last frame.
    if (normalizedTime > 1) normalizedTime -= std::floor(normalizedTime);
    const float startFrame = move ? normalizedTime * move->NumFrames() : 0;
    const MoveController& controller = Controller();
    if (currentMove != move) {
        SetMove(move, startFrame);
    } else if (move && controller.IsShowingCurrentState()) {
        const float present = controller.NormalizedTimeToFrame_Wrapped(controller.GetCurrentStateInfo().normalizedTime);
        // The same move is entered again, so its regular events are first brought up to the frame
        // that is showing.
        if (!UpdateEventArray(regularEvents, regularEvents.lastUpdatedFrame, present)) return;
    }
    UpdateEventArray(requiredEvents, requiredEvents.lastUpdatedFrame, startFrame);
}

void MoveEventsDispatcher::OnFrame() {
    const MoveController& controller = Controller();
    if (!currentMove || !controller.IsShowingCurrentState()) return;
    isCrossFading = false;

    const float time = controller.GetCurrentStateInfo().normalizedTime;
    const float length = currentMove->Length();
    const float step = length > 0 ? GetClock().delta * GetSceneObject().Get<Animator>()->speed / length : 0;
    const float currentFrame = controller.NormalizedTimeToFrame_Wrapped(time);
    const float nextFrame = controller.NormalizedTimeToFrame_Wrapped(time + step);
    // Required events continue from the last frame they reached, which covers a jump in time.
    // Regular ones start from the current frame, so those jumped over are passed by.
    if (!UpdateEventArray(requiredEvents, requiredEvents.lastUpdatedFrame, nextFrame)) return;
    UpdateEventArray(regularEvents, currentFrame, nextFrame);
}

bool MoveEventsDispatcher::UpdateEventArray(MoveEventUpdateList& list, float start, float next) {
    if (!currentMove) return true;
    std::vector<MoveEvent>& events = *list.moveArray;
    const bool wraps = start > next;
    // With 30 frames, going from 28 to 2 scans 28 to 30 here and then, if the state loops, 0 to 2
    // from the first event.
    const float end = wraps ? currentMove->NumFrames() : next;
    for (; list.currentEventIndex < events.size(); ++list.currentEventIndex) {
        MoveEvent& event = events[list.currentEventIndex];
        const float frame = Controller().NormalizedTimeToFrame_Wrapped(event.myAnimEvent->time);
        if (frame < start) continue;
        // Ending the scan here relies on events in ascending order of time.
        if (frame > end) break;
        if (!TryTrigger(event)) return false;
    }
    if (list.currentEventIndex == events.size() && wraps && Controller().GetCurrentStateInfo().loops) {
        list.currentEventIndex = 0;
        if (next > 0 && events.size() >= 2) return UpdateEventArray(list, 0, next);
    }
    list.lastUpdatedFrame = next;
    return true;
}

bool MoveEventsDispatcher::TryTrigger(MoveEvent& event) {
    if (event.playOnce && event.numTimesPlayed != 0) return true;
    // Counted before sending, so a nested scan started by a receiver already sees a play-once
    // event as played.
    ++event.numTimesPlayed;
    const Ref self = this;
    const unsigned changesBefore = moveChanges;
    const MoveMessage message = event.myAnimEvent;
    const bool isReceived = GetSceneObject().Send(message->functionName, message);
    if (!isReceived && message->messageOptions == SendMessageOptions::RequireReceiver)
        QZ::Debug::LogError("The move event {0} of {1} has no receiver", message->functionName, GetName());
    // Comparing the counter instead of the move also catches a receiver that set the same move
    // again, which resets the lists too.
    return self && currentMove && moveChanges == changesBefore;
}

}  // namespace game
