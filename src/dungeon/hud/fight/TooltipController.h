#pragma once

#include "ui/framework/stack/CorvaneScreenUI.h"

namespace game {

class InventoryComponent;

/// The tooltip of an item, on the side with more room. Lengths are in world units of the UI.
class TooltipController : public CorvaneScreenUI {
    DESCRIBE(TooltipController, CorvaneScreenUI)
public:
    Ref<SceneObject> _tooltipContentObj;
    Ref<SceneObject> _tooltipArrow;
    /// The distance between the item and the tooltip.
    float _panelOffsetX = 0.8f;
    /// The maximum distance of the content from the middle of the screen.
    float _panleOffsetY = 0.3f;

    /// Call it once, for a new tooltip.
    virtual void FixTooltipPosition(const SceneObject& target);
    void FlipArrow();
    /// The local player's inventory; null without a player.
    virtual InventoryComponent* GetInventoryComponent();

protected:
    float _offsetX = 0;
    float _offsetY = 0;
    Ref<InventoryComponent> _inventoryComponent;
};

}  // namespace game
