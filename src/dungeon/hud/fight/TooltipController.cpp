/*
 * Places a tooltip beside its target, towards the middle of the screen, and limits how far its
 * content strays vertically.
 */
#include "dungeon/hud/fight/TooltipController.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(TooltipController, _tooltipContentObj, _tooltipArrow, _panelOffsetX, _panleOffsetY)

void TooltipController::FixTooltipPosition(const SceneObject& target) {
    const Vec3 place = target.GetPosition();
    // A target right of the middle gets the tooltip on its left. Otherwise it goes to the right,
    // and the arrow has to be turned round.
    if (place.x > 0) {
        _offsetX = -_panelOffsetX;
    } else {
        _offsetX = _panelOffsetX;
        FlipArrow();
    }
    // For a target at 0.5 and a limit of 0.3 the content moves by -0.2; at -0.5 it moves by 0.2.
    // Within the limits the offset keeps its value.
    if (place.y > _panleOffsetY) _offsetY = _panleOffsetY - place.y;
    if (place.y < -_panleOffsetY) _offsetY = -_panleOffsetY - place.y;

    GetSceneObject().SetPosition(place + Vec3(_offsetX, 0, 0));
    if (_tooltipContentObj) _tooltipContentObj->Move({0, _offsetY, 0});
}

void TooltipController::FlipArrow() {
    if (!_tooltipArrow) return;
    const Vec3 angles = _tooltipArrow->GetLocalAngles();
    // Turns the arrow and mirrors its x, so a second call would undo the first.
    _tooltipArrow->SetLocalAngles(angles + Vec3(0, 180, 0));
    _tooltipArrow->SetLocalPosition({-_tooltipArrow->GetLocalPosition().x, 0, 0});
}

InventoryComponent* TooltipController::GetInventoryComponent() {
    if (const PlayerController* player = PlayerManager::LocalPlayerController())
        _inventoryComponent = player->GetSceneObject().Get<InventoryComponent>();
    return _inventoryComponent.Get();
}

}  // namespace game
