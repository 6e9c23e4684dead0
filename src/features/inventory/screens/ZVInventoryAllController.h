#pragma once

#include "features/inventory/screens/InventoryScreen.h"

namespace game {

class UIInventoryBagCellController;

struct BagSelection {
    /// The cell that showed the selected item last.
    Ref<UIInventoryBagCellController> _CurrentSelectCell;
    /// The item's inventory id.
    std::string _CurrentSelectCellId;
};

/// The view "InventoryView": the bag, the team's positions and their equipment.
class ZVInventoryAllController : public InventoryScreen {
    DESCRIBE(ZVInventoryAllController, InventoryScreen)
public:
    static BagSelection& Selection();
    /// Takes the mark off the selected cell; the cell of this item gets it when it is drawn.
    static void SelectFirst(const std::string& inventoryId);
};

}  // namespace game
