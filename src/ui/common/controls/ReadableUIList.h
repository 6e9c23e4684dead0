#pragma once

#include "engine/base/Delegate.h"
#include "playerdata/widgets/lists/PagedDataLookup.h"
#include "playerdata/widgets/lists/SlotGrid.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <deque>
#include <map>

namespace game {

class ReadableUIList;

/// Base of a slot of a ReadableUIList.
class ReadableUIListItem : public Component {
    DESCRIBE(ReadableUIListItem, Component)
public:
    Ref<ReadableUIList> m_List;
    /// The record that it shows, or -1, and its index among the slots.
    int dataIndex = -1;
    int slotIndex = 0;
    /// Marks it as free for AddItem.
    bool ShowEmpty = false;

    /// Shows record dataIndex of the list's m_ItemsData, and activates the slot, which starts hidden.
    virtual void InitData() {}
    void Clear() {}

    void OnCreated() override;
    void OnStarted() override;
};

/// A grid of slots, one for each record, that scrolls by whole views. Set m_ItemsData, then call DrawList. Long lists
/// are better off as a DynamicGridScroll.
class ReadableUIList : public Component, public SlotGrid {
    DESCRIBE(ReadableUIList, Component)
public:
    /// The slot that is copied, and objects that mark the positions of the cells to the right of it and below it.
    struct SlotTemplates {
        DESCRIBE_RECORD(SlotTemplates)
        Ref<ReadableUIListItem> AA;
        Ref<SceneObject> AB;
        Ref<SceneObject> BA;
    };

    List m_ItemsData;
    SlotTemplates ItemTemplates;
    /// The tabs, each with its grid size.
    std::vector<PageSettingsValue> PageSettings;

    // For derived lists; this class neither filters, sorts nor raises the event.
    std::vector<InspectableSelectionMapEntry> InspectableSelectionMap;
    std::map<std::string, QZ::Function<bool, const Table&>> SelectionMap;
    Delegate<int32_t(const Table&, const Table&)> SortingComparison;
    Delegate<void(const UIUserInteractionEventArgs&)> OnItemUserInteraction;

    const std::vector<Ref<ReadableUIListItem>>& Slots() const { return slots; }
    virtual int CurrentPageIndex() const { return currentPageIndex; }
    /// Draws that page. An index or id without a page changes nothing.
    virtual void SetCurrentPageIndex(int value);
    void SetCurrentPageID(std::string_view value);
    const std::string& CurrentPageID() const { return CurrentPageSettings().PageID; }
    const PageSettingsValue& CurrentPageSettings() const;
    int CurrentPageNumColumns() const { return std::max(int(CurrentPageSettings().Size.x), 1); }

    /// Replaces the slots. Records beyond a page's fixed size aren't shown.
    virtual void DrawList();
    void ClearSlots();
    void CreateSlots(int numSlots);
    void SetSlotPositionByIndex(ReadableUIListItem& slot, int index) const;
    int CalculateAutoPagesCountSlotsNumber(int baseNumSlots) const;
    void CalculateOrientation();
    ReadableUIListItem& SeedItem(int slotIndex, int dataIndex);
    void SeedItemsCollection();
    /// Shows a record in the first available slot; null when it is shown already or no slot is free.
    virtual ReadableUIListItem* AddItem(int index);

    bool IsSlotVisible(const ReadableUIListItem& slot) const { return IsInView(slot.GetSceneObject()); }
    /// A visible one if possible; -1 or null when no slot is free.
    int FirstAvailableSlotIndex() const;
    ReadableUIListItem* GetFirstAvailableSlot() const;
    /// The slot below the finger, or null.
    static ReadableUIListItem* SlotInCenterOfClipping();
    /// The box around all active colliders of the list.
    Bounds WorldBounds() const;

    void OnStarted() override;

private:
    void InitLayout();
    ReadableUIListItem& TakeSlot();

    std::vector<Ref<ReadableUIListItem>> slots;
    std::deque<Ref<ReadableUIListItem>> unusedSlotsPool;
    int currentPageIndex = 0;
};

}  // namespace game
