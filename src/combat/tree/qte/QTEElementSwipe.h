#pragma once

#include "combat/tree/qte/QTEElementController.h"
#include "engine/base/Enum.h"
#include "engine/ui/widgets/BasicSprite.h"

namespace game {

ENUM(eSwipeDirection, LEFT, RIGHT, UP, DOWN)

/// A challenge that needs swipes in one direction.
class QTEElementSwipe : public QTEElementController {
    DESCRIBE(QTEElementSwipe, QTEElementController)
public:
    Ref<BasicSprite> SwipeSprite;
    /// Follows a good swipe with its tweens, the last of which calls SwipeMotionFinished.
    Ref<SceneObject> SwipeMotion;

    void SetTriggerData(int32_t index) override;
    void SwipeMotionFinished();

    void OnEnabled() override;
    void OnPress(bool isPress) override;
    void OnDrag(Vec2 delta) override;

protected:
    void ShowGauge(float fill) override;

private:
    void PlayValidFX();

    eSwipeDirection direction = eSwipeDirection::RIGHT;
    /// How far the finger has gone in that direction since the press, in units of the screen.
    float distance = 0;
    bool hasShownMotion = false;
};

}  // namespace game
