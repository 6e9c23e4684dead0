#pragma once

#include "playerdata/widgets/lists/PagedDataLookup.h"
#include "playerdata/widgets/lists/SlotGrid.h"
#include "playerdata/widgets/slots/IItemList.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <deque>

namespace game {

/// Shows the layout by example.
struct ItemTemplateSettings {
    DESCRIBE_RECORD(ItemTemplateSettings)

    /// What all slots are copies of. It stands where the first one goes.
    Ref<UIBindableItemDataLookup> AA;
    /// Stand where the cells to the right of the first one and below it go. Without them there are no gaps.
    Ref<SceneObject> AB;
    Ref<SceneObject> BA;
};

/// Shows the items of a table of the player's data in a grid of slots, and keeps it up to date: new items go into empty
/// slots, and those of removed items stay where they are.
class UIListDataLookup : public PagedDataLookup, public IItemList, public SlotGrid {
    DESCRIBE(UIListDataLookup, PagedDataLookup)
public:
    ItemTemplateSettings ItemTemplates;
    /// Takes the orientation from where the templates stand.
    void CalculateOrientation();

    /// Slots beside the list that its items can be chosen into, and what each takes.
    std::vector<Ref<UIBindableItemDataLookup>> SelectionSlots;
    std::vector<InspectableSelectionMapEntry> InspectableSelectionMap;

    /// What a person does with any of the slots.
    Delegate<void(UIBindableItemDataLookup&, const UIUserInteractionEventArgs&)> OnItemUserInteraction;

    const std::vector<Ref<UIBindableItemDataLookup>>& Slots() const { return slots; }
    void DrawList() override;
    /// Binds a slot to an item.
    UIBindableItemDataLookup& SeedItem(int slotIndex, const std::string& itemDataID);
    /// The slot that was last left by an item is the first choice, then one that is seen. -1 when the list is full.
    int FirstAvailableSlotIndex() const;
    /// Where a gem of this path flies that is taken out of its socket: to its equals.
    UIBindableItemDataLookup* GetUnSocketTargetItem(const std::string& gemDataID) const;
    /// The slot below the finger, or null.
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
    /// Where the slot of a cell stands; cells before the first one have negative numbers.
    Vec3 GetCellPosition(int cell) const;
    /// All items stand in the first row, however many columns the page has.
    virtual bool IsSingleRow() const { return false; }
    /// Where a slot stands when the list is drawn.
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
    /// Hidden ones, to be used again.
    std::deque<Ref<UIBindableItemDataLookup>> unusedSlotsPool;
    /// The slot last left by an item; -1 when there is none.
    int lastActiveSlotIndex = -1;

    /// Takes an item or not, by the path of the selection slot.
    std::vector<std::pair<std::string, QZ::Function<bool, const Table&>>> selectionMap;
};

}  // namespace game
