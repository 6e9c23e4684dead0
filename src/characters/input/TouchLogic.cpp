#include "characters/input/TouchLogic.h"

#include "characters/input/TouchController.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(TouchLogic)

void TouchLogic::OnFrame() {
    TouchController* controller = TouchController::Instance();
    if (!controller) return;
    const bool isOverUI = UIEvents::IsOverUI();
    const bool wasOverUI = std::exchange(wasOverUILastFrame, isOverUI);
    // A listener may destroy the controller.
    for (const TouchWrapper& touch : std::vector(controller->ActiveTouches())) {
        const bool hasEnded = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
        // Where a finger was lifted, only the frame before tells.
        if (isOverUI || (hasEnded && wasOverUI)) {
            // The next touch would otherwise begin with the samples of this one.
            if (hasEnded) oneTouches.clear();
            continue;
        }
        if (std::ranges::count(oneTouches, touch) > 0 || (hasEnded && oneTouches.empty())) continue;
        oneTouches.push_back(touch);
        Analyse(touch);
    }
}

void TouchLogic::Analyse(const TouchWrapper& thisTouch) {
    const Vec3 screen(thisTouch.position, 0);
    switch (thisTouch.phase) {
        case TouchPhase::Began: return EventManager::Raise(TouchStartEvent(screen));
        case TouchPhase::Moved:
            // A finger that slides down from a button starts here, or the camera would leap from the last touch to it.
            if (oneTouches.size() == 1) return EventManager::Raise(TouchStartEvent(screen));
            return EventManager::Raise(TouchUpdateEvent(screen));
        case TouchPhase::Stationary: return;
        case TouchPhase::Ended: {
            const auto hasPhase = [&](TouchPhase phase) {
                return std::ranges::count(oneTouches, phase, &TouchWrapper::phase) > 0;
            };
            // A quick click has no frame to rest in, but doesn't move either.
            const bool isTap = hasPhase(TouchPhase::Stationary) || !hasPhase(TouchPhase::Moved);
            oneTouches.clear();
            if (isTap) EventManager::Raise(TapEvent(screen));
            return EventManager::Raise(TouchEndEvent(screen));
        }
        case TouchPhase::Canceled: return oneTouches.clear();
    }
}

}  // namespace game
