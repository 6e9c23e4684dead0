/*
 * Keeps the bag's selection in one static object with the lifetime of an account, so that code
 * without a screen instance can reach it.
 */
#include "features/inventory/screens/ZVInventoryAllController.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/inventory/bag/UIInventoryGridScroll.h"

namespace game {

DESCRIBE_MEMBERS(ZVInventoryAllController)

BagSelection& ZVInventoryAllController::Selection() {
    static Global<BagSelection> selection(Lifetime::Account);
    return *selection;
}

void ZVInventoryAllController::SelectFirst(const std::string& inventoryId) {
    BagSelection& selection = Selection();
    // Only the border is hidden: the reference to the old cell stays.
    if (selection._CurrentSelectCell) selection._CurrentSelectCell->Border->GetSceneObject().SetActive(false);
    selection._CurrentSelectCellId = inventoryId;
}

}  // namespace game
