/*
 * Handles the clicks of small purchase widgets: one opens the gold screen if a menu manager
 * exists, the other hides its own panel.
 */
#include "features/purchase/PurchaseButtons.h"

#include "engine/base/Describe.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

DESCRIBE_MEMBERS(GoldController, OnBuyClick)
DESCRIBE_MEMBERS(PhysicalController, OnBuyClick)
DESCRIBE_MEMBERS(UnEnoughController, OnCloseClick, OnVipClick)

void GoldController::OnBuyClick() {
    if (auto* menus = GlobalMenuManager::Instance()) menus->Open("GoldNormalBuy");
}

void UnEnoughController::OnCloseClick() {
    GetSceneObject().SetActive(false);
}

}  // namespace game
