#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace game {

class InventoryComponent;

/// The tooltip of an item, which stands beside it where there is more room. Lengths are world units of the UI.
class TooltipController : public CorvaneScreenUI {
    DESCRIBE(TooltipController, CorvaneScreenUI)
public:
    Ref<SceneObject> _tooltipContentObj;
    Ref<SceneObject> _tooltipArrow;
    /// From the item to the tooltip.
    float _panelOffsetX = 0.8f;
    /// The content stays this near to the middle of the screen.
    float _panleOffsetY = 0.3f;

    /// Call it once, for a new tooltip.
    virtual void FixTooltipPosition(const SceneObject& target);
    void FlipArrow();
    /// The local player's; null without a player.
    virtual InventoryComponent* GetInventoryComponent();

protected:
    float _offsetX = 0;
    float _offsetY = 0;
    Ref<InventoryComponent> _inventoryComponent;
};

}  // namespace game
