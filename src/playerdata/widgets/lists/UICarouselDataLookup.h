#pragma once

#include "playerdata/widgets/lists/UIListDataLookup.h"

namespace game {

/// A row of slots without an end: a finger drags it sideways, and what leaves the view on one side comes in again on
/// the other. The slot below the finger is the selected one.
class UICarouselDataLookup : public UIListDataLookup {
    DESCRIBE(UICarouselDataLookup, UIListDataLookup)
public:
    /// Where the selection is told, as {"itemKey": "7", "index": 2}.
    std::string SelectionDataID;

    UIBindableItemDataLookup* SelectedSlot() const { return selectedSlot.Get(); }
    /// Brings a slot into the middle of the view, from the next frame on.
    void CenterOnSlot(int slotIndex);
    /// Comes whenever the row has moved.
    virtual void UpdateOnMove();

    void OnStarted() override;

protected:
    bool IsSingleRow() const override { return true; }
    int GetCell(int slotIndex) const override;

private:
    void UpdateSelection();

    Ref<UIBindableItemDataLookup> selectedSlot;
    float lastScrollAmount = 0;
    /// The leftmost cell that has a slot. It goes with the view, as far as that goes.
    int firstCell = 0;
};

}  // namespace game
