#pragma once

#include "engine/base/Delegate.h"
#include "engine/frame/Task.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

namespace engine {
class Component;
}

namespace game {

/// Tells the double clicks on an item slot from single ones. A click on another slot, of any kind, cancels one that
/// still waits for its second.
class SlotClicks {
public:
    /// The time that a click waits for a second one, in seconds.
    static constexpr float CLICKS_QUEUE_DURATION = 0.35f;

    /// True while a click on any slot may still become a double one.
    static bool IsAnyPending();

    /// Calls report with CLICK or DOUBLE_CLICK, as soon as it is known which. If mayBeDouble is off, that is now.
    void Add(Component& slot, bool mayBeDouble, const Delegate<void(InteractionTypeValue)>& report);
    void Cancel(const Component& slot);

private:
    void ProcessPendingUserInteraction(const Component& slot, const Delegate<void(InteractionTypeValue)>& report);

    int clickCount = 0;
    TaskHandle clickWait;
};

}  // namespace game
