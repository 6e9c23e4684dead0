#pragma once

#include "engine/ui/Ease.h"
#include "playerdata/widgets/lists/PagedDataLookup.h"
#include "playerdata/widgets/slots/IItemList.h"
#include "playerdata/widgets/slots/ItemInteraction.h"

#include <deque>

namespace engine {
class Button;
class Panel;
class ScrollView;
class TextWidget;
}  // namespace engine

namespace game {

/// The axis along which a list scrolls.
ENUM(eScrollType, Horizontal = 1, Vertical)

/// Where the next column and the next row stand, seen from the first cell. All but DOW_RIGHT are laid out as
/// RIGHT_DOWN.
ENUM(OrientationValue, RIGHT_DOWN = 0, RIGHT_UP, LEFT_DOWN, LEFT_UP, DOW_RIGHT, UP_RIGHT, DOWN_LEFT, UP_LEFT)

/// Shows the layout by example.
struct ItemTemplateSettings {
    DESCRIBE_RECORD(ItemTemplateSettings)

    /// What all slots are copies of. It stands where the first one goes.
    Ref<UIBindableItemDataLookup> AA;
    /// Stand where the cells to the right of the first one and below it go. Without them there are no gaps.
    Ref<SceneObject> AB;
    Ref<SceneObject> BA;
};

/// Which items can be chosen into a selection slot.
struct InspectableSelectionMapEntry {
    DESCRIBE_RECORD(InspectableSelectionMapEntry)

    InspectablePredicate Predicate;
    std::string SelectionDataID;
};

/// Buttons that turn the pages of a long list, and "1 of 3" between them. They are hidden when there is only one.
struct PagesScrollSettings {
    DESCRIBE_RECORD(PagesScrollSettings)

    Ref<Button> PreviousPageButton;
    Ref<Button> NextPageButton;
    Ref<TextWidget> PagesCounterLabel;
};

/// Shows the items of a table of the player's data in a grid of slots, and keeps it up to date: new items go into empty
/// slots, and those of removed items stay where they are.
class UIListDataLookup : public PagedDataLookup, public IItemList {
    DESCRIBE(UIListDataLookup, PagedDataLookup)
public:
    ItemTemplateSettings ItemTemplates;
    /// Only there to show the layout in an editor; destroyed at the start.
    std::vector<Ref<SceneObject>> ItemTemplatePlaceholders;
    /// Holds the slots, with the panel that cuts them off.
    Ref<SceneObject> SlotsContainer;
    OrientationValue orientation = OrientationValue::RIGHT_DOWN;
    /// Takes the orientation from where the templates stand.
    void CalculateOrientation();

    /// Slots beside the list that its items can be chosen into, and what each takes.
    std::vector<Ref<UIBindableItemDataLookup>> SelectionSlots;
    std::vector<InspectableSelectionMapEntry> InspectableSelectionMap;

    /// A finger on a slot scrolls the list.
    bool IsScrollable = false;
    eScrollType m_ScrollType = eScrollType::Horizontal;
    PagesScrollSettings PagesScroll;
    std::string PageScrollCounterSeparatorText = "of";
    Ease scrollTweenType = Ease::InSine;
    float scrollTweenTimer = 0.3f;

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

    // Scrolling by whole views. Amounts are the panel's place along the axis.

    ScrollView& SlotsContainerScrollView() const;
    Panel& SlotsContainerUIPanel() const;
    float ScrollAmount() const;
    void SetScrollAmount(float value);
    float ScrollClipSize() const;
    float SlotsContainerLength() const;
    int NumScrollPages() const;
    int CurrentScrollPageIndex() const { return currentScrollPageIndex; }
    /// Whether the first page is shown, or else the last.
    bool HasReachScrollPageLimit(bool lowerLimit) const;
    void ScrollPage(bool toPrevious);
    void ScrollTo(float amount);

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
    void MeasureLayout();
    void ConnectButtons();
    int CountSlots(int itemCount) const;
    UIBindableItemDataLookup& TakeSlot();
    UIBindableItemDataLookup& CreateSlot();
    void NoteSelection(UIBindableItemDataLookup& slot, SelectionTypeValue);
    void ApplyChange(const std::string& itemDataID, const Value& value);
    bool IsInSelectionSlot(const std::string& itemDataID) const;
    bool IsHorizontal() const { return m_ScrollType == eScrollType::Horizontal; }
    /// The nearest amount at which the view shows nothing beyond the slots.
    float ClampScrollAmount(float amount) const;
    void ShowScrollPage();

    std::vector<Ref<UIBindableItemDataLookup>> slots;
    /// Hidden ones, to be used again.
    std::deque<Ref<UIBindableItemDataLookup>> unusedSlotsPool;
    /// The slot last left by an item; -1 when there is none.
    int lastActiveSlotIndex = -1;

    /// Takes an item or not, by the path of the selection slot.
    std::vector<std::pair<std::string, QZ::Function<bool, const Table&>>> selectionMap;

    // Measured on the templates.
    Vec2 itemSpacing{0};
    Vec2 layoutAnchorPosition{0};
    Bounds itemSelfBounds{Vec3(0), Vec3(0)};

    int currentScrollPageIndex = 0;
    bool isScrolling = false;
};

}  // namespace game
