#pragma once

#include "playerdata/widgets/lists/UIListDataLookup.h"

namespace game {

/// An endless row of slots: the player drags it sideways, and slots that leave the view on one side return on the
/// other. The slot below the finger is selected.
class UICarouselDataLookup : public UIListDataLookup {
    DESCRIBE(UICarouselDataLookup, UIListDataLookup)
public:
    /// The path at which the selection is stored, as {"itemKey": "7", "index": 2}.
    std::string SelectionDataID;

    UIBindableItemDataLookup* SelectedSlot() const { return selectedSlot.Get(); }
    /// Scrolls a slot into the middle of the view, starting in the next frame.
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
    /// The leftmost cell that has a slot. It changes as the row scrolls, without a limit.
    int firstCell = 0;
};

}  // namespace game
