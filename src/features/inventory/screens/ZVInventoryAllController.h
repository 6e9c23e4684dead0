#pragma once

#include "features/inventory/screens/InventoryScreen.h"

namespace game {

class UIInventoryBagCellController;

struct BagSelection {
    /// The last cell that showed the selected item.
    Ref<UIInventoryBagCellController> _CurrentSelectCell;
    /// The inventory id of the selected item.
    std::string _CurrentSelectCellId;
};

/// "InventoryView": the bag, the team's positions and their equipment.
class ZVInventoryAllController : public InventoryScreen {
    DESCRIBE(ZVInventoryAllController, InventoryScreen)
public:
    static BagSelection& Selection();
    /// Selects the item with this id, and removes the mark from the old cell. The new one is marked when it is redrawn.
    static void SelectFirst(const std::string& inventoryId);
};

}  // namespace game
