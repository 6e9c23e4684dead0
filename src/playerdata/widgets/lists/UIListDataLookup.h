#pragma once

#include "playerdata/widgets/lists/PagedDataLookup.h"
#include "playerdata/widgets/lists/SlotGrid.h"
#include "playerdata/widgets/slots/IItemList.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <deque>

namespace game {

/// Example cells that define the layout.
struct ItemTemplateSettings {
    DESCRIBE_RECORD(ItemTemplateSettings)

    /// The template of the slots, at the position of the first one.
    Ref<UIBindableItemDataLookup> AA;
    /// Mark the positions of the cells to the right of the first one and below it. Without them there are no gaps.
    Ref<SceneObject> AB;
    Ref<SceneObject> BA;
};

/// Shows the items of a table of the player's data in a grid of slots, and keeps it up to date: new items go into empty
/// slots, and those of removed items stay where they are.
class UIListDataLookup : public PagedDataLookup, public IItemList, public SlotGrid {
    DESCRIBE(UIListDataLookup, PagedDataLookup)
public:
    ItemTemplateSettings ItemTemplates;
    /// Derives the orientation from the positions of the example cells.
    void CalculateOrientation();

    /// Slots outside the list into which its items can be put, and the filter of each.
    std::vector<Ref<UIBindableItemDataLookup>> SelectionSlots;
    std::vector<InspectableSelectionMapEntry> InspectableSelectionMap;

    /// Called when the player interacts with a slot.
    Delegate<void(UIBindableItemDataLookup&, const UIUserInteractionEventArgs&)> OnItemUserInteraction;

    const std::vector<Ref<UIBindableItemDataLookup>>& Slots() const { return slots; }
    void DrawList() override;
    /// Binds a slot to an item.
    UIBindableItemDataLookup& SeedItem(int slotIndex, const std::string& itemDataID);
    /// The slot that an item has left last, otherwise preferably a visible one. -1 if the list is full.
    int FirstAvailableSlotIndex() const;
    /// The slot to which a gem flies when it is taken out of its socket: that of a gem with the same level.
    UIBindableItemDataLookup* GetUnSocketTargetItem(const std::string& gemDataID) const;
    /// The slot that the last touch has hit, or null.
    static UIBindableItemDataLookup* SlotInCenterOfClipping();

    const std::vector<Ref<UIBindableItemDataLookup>>& GetSelectionSlots() const override { return SelectionSlots; }
    std::vector<std::string> GetItemValidSelectionDataIDList(const std::string& itemDataID) const override;
    UIBindableItemDataLookup* GetFirstAvailableSlot() const override;
    bool IsSlotVisible(const UIBindableItemDataLookup& slot) const override;
    UIBindableItemDataLookup* AddItem(const std::string& itemDataID) override;
    Bounds WorldBounds() const override;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
    void OnStarted() override;
    void OnEnabled() override;

protected:
    /// The position of a cell. Cells before the first one have negative numbers.
    Vec3 GetCellPosition(int cell) const;
    /// True if all items are in the first row, however many columns the page has.
    virtual bool IsSingleRow() const { return false; }
    /// The cell of a slot when the list is drawn.
    virtual int GetCell(int slotIndex) const { return slotIndex; }
    void ClearGrid();

private:
    int CountSlots(int itemCount) const;
    UIBindableItemDataLookup& TakeSlot();
    UIBindableItemDataLookup& CreateSlot();
    void NoteSelection(UIBindableItemDataLookup& slot, SelectionTypeValue);
    void ApplyChange(const std::string& itemDataID, const Value& value);
    bool IsInSelectionSlot(const std::string& itemDataID) const;

    std::vector<Ref<UIBindableItemDataLookup>> slots;
    /// Hidden slots, for reuse.
    std::deque<Ref<UIBindableItemDataLookup>> unusedSlotsPool;
    /// The slot that an item has left last; -1 if there is none.
    int lastActiveSlotIndex = -1;

    /// The filter of each selection slot, with the slot's path.
    std::vector<std::pair<std::string, QZ::Function<bool, const Table&>>> selectionMap;
};

}  // namespace game
