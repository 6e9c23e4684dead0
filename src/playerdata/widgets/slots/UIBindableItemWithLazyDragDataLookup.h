#pragma once

#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

namespace game {

/// A slot whose item needn't be dropped exactly: anywhere beside the list, it goes into the nearest selection slot that
/// takes it.
class UIBindableItemWithLazyDragDataLookup : public UIBindableItemDataLookup {
    DESCRIBE(UIBindableItemWithLazyDragDataLookup, UIBindableItemDataLookup)
public:
    bool LazydraggingEnabled = true;
    /// Selection slots with an item don't count.
    bool useEmptySlotOnlyForDragSelection = false;

    /// Whether the last drop has found a slot.
    bool HasAvailableDragSlot() const { return hasAvailableDragSlot; }

    UIBindableItemDataLookup* OnStopDrag(SceneObject* dropTarget, bool predictDestinationOnly) override;

protected:
    void HandleStartDrag() override;
    /// The nearest to the copy that the finger has; null when none takes the item.
    UIBindableItemDataLookup* GetClosestSelectionSlot(bool onlyEmpty) const;
    bool IsDragCloneOverOwnerList() const;

private:
    // As they were when the drag started.
    std::vector<std::string> cachedValidSelection;
    Bounds cachedOwnerListWorldBounds{Vec3(0), Vec3(0)};

    bool hasAvailableDragSlot = false;
};

}  // namespace game
