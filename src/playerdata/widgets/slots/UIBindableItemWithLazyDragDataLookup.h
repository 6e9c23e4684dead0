#pragma once

#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A slot whose item needn't be dropped exactly: anywhere outside the list, it goes into the nearest selection slot
/// that accepts it.
class UIBindableItemWithLazyDragDataLookup : public UIBindableItemDataLookup {
    DESCRIBE(UIBindableItemWithLazyDragDataLookup, UIBindableItemDataLookup)
public:
    bool LazydraggingEnabled = true;
    /// Ignores selection slots that have an item.
    bool useEmptySlotOnlyForDragSelection = false;

    /// True if the last drop has found a slot.
    bool HasAvailableDragSlot() const { return hasAvailableDragSlot; }

    UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) override;

protected:
    void HandleStartDrag() override;
    /// The selection slot nearest to the dragged copy; null if none accepts the item.
    UIBindableItemDataLookup* GetClosestSelectionSlot(bool onlyEmpty) const;
    bool IsDragCloneOverOwnerList() const;

private:
    // The valid selection slots at the start of the drag.
    std::vector<std::string> cachedValidSelection;
    Bounds cachedOwnerListWorldBounds{Vec3(0), Vec3(0)};

    bool hasAvailableDragSlot = false;
};

}  // namespace game
