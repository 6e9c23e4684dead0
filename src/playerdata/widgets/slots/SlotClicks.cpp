/*
 * Counts clicks per slot, while one global reference names the slot whose click still matters. Add
 * either settles a click at once or starts a wait, and a wait that ends after another slot took
 * the reference reports nothing.
 */
#include "playerdata/widgets/slots/SlotClicks.h"

#include "engine/base/Global.h"
#include "engine/scene/Component.h"

#include <utility>

namespace game {

/// The slot that was clicked last.
static Global<Ref<Component>> pendingInteractionInstance;

bool SlotClicks::IsAnyPending() {
    return bool(*pendingInteractionInstance);
}

void SlotClicks::Add(Component& slot, bool mayBeDouble, const Delegate<void(InteractionTypeValue)>& report) {
    *pendingInteractionInstance = &slot;
    // Otherwise the first click's wait could end during a third click and report that one too
    // early.
    clickWait.Stop();
    if (++clickCount > 1 || !mayBeDouble) return ProcessPendingUserInteraction(slot, report);
    // The task ends with the slot, of which this is a part.
    clickWait = slot.StartTask([this, &slot, report]() -> Task {
        co_await Seconds(CLICKS_QUEUE_DURATION);
        ProcessPendingUserInteraction(slot, report);
    });
}

void SlotClicks::ProcessPendingUserInteraction(const Component& slot,
                                               const Delegate<void(InteractionTypeValue)>& report) {
    // The count is reset before the check, so a slot whose click was dropped starts again from
    // zero.
    const bool isDouble = std::exchange(clickCount, 0) > 1;
    if (*pendingInteractionInstance != &slot) return;
    *pendingInteractionInstance = nullptr;
    report(isDouble ? InteractionTypeValue::DOUBLE_CLICK : InteractionTypeValue::CLICK);
}

// A running wait isn't stopped, but finds the reference changed and stays silent.
void SlotClicks::Cancel(const Component& slot) {
    clickCount = 0;
    if (*pendingInteractionInstance == &slot) *pendingInteractionInstance = nullptr;
}

}  // namespace game
