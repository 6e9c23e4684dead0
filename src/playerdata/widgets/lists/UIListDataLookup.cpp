/*
 * Keeps a grid of reusable slots in step with a table of items. DrawList returns the old slots to
 * the pool, takes as many as the page needs, places them and seeds them with the sorted items.
 * Between draws, OnLookupUpdate hands each changed item to ApplyChange, which clears the slot of a
 * removed item or lets AddItem find a free slot for a new one, so the others keep their places.
 * The cells must be measured in OnStarted before anything is drawn.
 */
#include "playerdata/widgets/lists/UIListDataLookup.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Panel.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ItemTemplateSettings, AA, AB, BA)
DESCRIBE_MEMBERS(UIListDataLookup, ItemTemplates, ItemTemplatePlaceholders, SlotsContainer, orientation, SelectionSlots,
                 InspectableSelectionMap, IsScrollable, m_ScrollType, PagesScroll, PageScrollCounterSeparatorText,
                 scrollTweenType, scrollTweenTimer)

void UIListDataLookup::OnStarted() {
    DataLookup::OnStarted();
    InitPageScroll();
    // AA is required, but AB and BA may be missing and are then passed as null. Slots are cloned
    // from AA only later, when it has been measured.
    MeasureCells(ItemTemplates.AA->GetSceneObject(), ItemTemplates.AB.Get(), ItemTemplates.BA.Get());
    for (const PageSettingsValue& page : PageSettings) {
        if (page.TabButton) BindTabButton(*page.TabButton, {this, [this, id = page.PageID] { SetCurrentPageID(id); }});
    }
    for (const auto& [predicate, dataID] : InspectableSelectionMap)
        selectionMap.emplace_back(dataID, predicate.ToNativePredicate());
    for (const auto& slot : SelectionSlots) {
        if (!slot) continue;
        slot->IsSelectionSlot = true;
        slot->OwnerList = this;
        // It has taken its path for that of an item.
        if (slot->HasStarted()) slot->FullLookupDataUpdate();
    }
    // The size of the view is only known after this frame's layout.
    StartTask([this]() -> Task {
        co_await NextFrame();
        SetCurrentPageIndex(CurrentPageIndex());
    });
}

void UIListDataLookup::OnEnabled() {
    // The list may have been hidden before it showed its first page.
    const bool isFirst = HasStarted() && DefaultDataID().empty();
    isFirst ? SetCurrentPageIndex(CurrentPageIndex()) : Super::OnEnabled();
}

// Layout

void UIListDataLookup::CalculateOrientation() {
    MeasureOrientation(ItemTemplates.AA->GetSceneObject(), ItemTemplates.AB.Get(), ItemTemplates.BA.Get());
}

// With 3 columns, cell 7 is in row 2, column 7 - 2 * 3 = 1. In a single row the cell is the column
// itself, so it may be negative or exceed the page's columns.
Vec3 UIListDataLookup::GetCellPosition(int cell) const {
    const int columns = CurrentPageNumColumns();
    const int row = IsSingleRow() ? 0 : cell / columns;
    return GetSlotPosition(cell - row * columns, row);
}

// A page size of {3, 2} gives 6 slots however many items there are, and {3, 0} as many whole views
// as the items need. A single row grows with the items but never has fewer slots than the page has
// columns.
int UIListDataLookup::CountSlots(int itemCount) const {
    const int columns = CurrentPageNumColumns();
    if (IsSingleRow()) return std::max(columns, itemCount);
    const int rows = int(CurrentPageSettings().Size.y);
    return rows >= 1 ? columns * rows : CountSlotsForViews(itemCount, columns);
}

// Slots

void UIListDataLookup::DrawList() {
    if (!HasStarted()) return;
    ClearGrid();
    const std::vector<Item> items = SortedItems();
    const int slotCount = CountSlots(int(items.size()));
    for (int i = 0; i < slotCount; ++i) {
        UIBindableItemDataLookup& slot = TakeSlot();
        slot.GetSceneObject().SetName(std::to_string(i));
        // Both kinds of slot arrive hidden: those from the pool were hidden by ClearGrid, and new
        // ones are clones of the hidden template.
        slot.GetSceneObject().SetActive(true);
        slots.push_back(&slot);
    }
    // Needs its own loop after all slots have been added, because an override of GetCell may
    // depend on their final number, as the wrapping in UICarouselDataLookup does.
    for (int i = 0; i < slotCount; ++i) slots[i]->GetSceneObject().SetLocalPosition(GetCellPosition(GetCell(i)));
    // Items beyond the last slot are not shown, and slots beyond the last item stay without one.
    for (int i = 0; i < std::min(slotCount, int(items.size())); ++i) SeedItem(i, GetItemDataIDFromKey(items[i].key));
    // The index refers to the previous arrangement, in which it may have meant another slot.
    lastActiveSlotIndex = -1;

    RestrictScrolling();
}

void UIListDataLookup::ClearGrid() {
    // Hiding a slot completes its item's move, which may call AddItem.
    for (const auto& slot : std::exchange(slots, {})) {
        // The member is already empty at this point, so an AddItem called from here finds no slot
        // and returns null. It can neither fill a slot that is being put away nor change the
        // vector of this loop.
        slot->GetSceneObject().SetActive(false);
        slot->ClearRegisteredDataIDs();
        unusedSlotsPool.push_back(slot);
    }
}

UIBindableItemDataLookup& UIListDataLookup::TakeSlot() {
    if (unusedSlotsPool.empty()) return CreateSlot();
    // Slots leave the pool in the order in which they came. If it was empty before, a redraw of
    // the same size gives each slot its old index again.
    const Ref slot = unusedSlotsPool.front();
    unusedSlotsPool.pop_front();
    // ClearGrid leaves the former item in the slot, so it has to be removed before reuse.
    slot->Clear();
    return *slot;
}

UIBindableItemDataLookup& UIListDataLookup::CreateSlot() {
    SceneObject& object = Clone(ItemTemplates.AA->GetSceneObject(), SlotsContainer.Get());
    if (IsScrollable) object.GetOrAdd<DragScrollView>();
    auto& slot = *object.Get<UIBindableItemDataLookup>();
    slot.OwnerList = this;
    // Handlers are bound once, at creation, and slots from the pool keep them. The lambda looks up
    // OnItemUserInteraction at the time of the call, so handlers that are added to it later are
    // reached too.
    slot.OnUserInteraction.Add(
        this, [this](auto& sender, const auto& interaction) { OnItemUserInteraction(sender, interaction); });
    slot.OnSelection.Add(this, &UIListDataLookup::NoteSelection);
    return slot;
}

void UIListDataLookup::NoteSelection(UIBindableItemDataLookup& slot, SelectionTypeValue) {
    // A slot that isn't in the grid gives an index equal to the number of slots, which the range
    // check in FirstAvailableSlotIndex rejects.
    lastActiveSlotIndex = int(std::ranges::find(slots, &slot) - slots.begin());
}

UIBindableItemDataLookup& UIListDataLookup::SeedItem(int slotIndex, const std::string& itemDataID) {
    // An index outside the grid throws std::out_of_range.
    UIBindableItemDataLookup& slot = *slots.at(slotIndex);
    UIEvents::ForgetClick(slot.GetSceneObject());
    slot.SetDefaultDataID(itemDataID);
    slot.SetValidSelectionDataIDList(GetItemValidSelectionDataIDList(itemDataID));
    // The slot may have been reserved for an item that is still flying, which then gets another one.
    slot.SetForceEmpty(false);
    return slot;
}

// The result follows the order of InspectableSelectionMap. It is empty for an item that isn't a
// table, and before OnStarted has filled selectionMap.
std::vector<std::string> UIListDataLookup::GetItemValidSelectionDataIDList(const std::string& itemDataID) const {
    std::vector<std::string> valid;
    const Value item = GetLookupData<Value>(itemDataID);
    auto* table = item.As<Table>();
    if (!table) return valid;
    for (const auto& [selectionDataID, takes] : selectionMap) {
        if (takes(*table)) valid.push_back(selectionDataID);
    }
    return valid;
}

// Null means either that the item already has a slot or that no slot is available.
UIBindableItemDataLookup* UIListDataLookup::AddItem(const std::string& itemDataID) {
    const auto isShown = [&](const auto& slot) { return slot->FinalDataID() == itemDataID; };
    if (std::ranges::any_of(slots, isShown)) return nullptr;
    const int index = FirstAvailableSlotIndex();
    return index < 0 ? nullptr : &SeedItem(index, itemDataID);
}

// Prefers the slot noted last if it is available and visible, then the first visible one, then the
// first hidden one. If slots 1 and 4 are available and visible, the result is 4 when 4 was noted
// last, and otherwise 1. If only 4 is visible, it is 4 in both cases.
int UIListDataLookup::FirstAvailableSlotIndex() const {
    const auto isAvailable = [this](int i) {
        // A dragged item may still return to its slot.
        return slots[i]->ShowEmpty() && !slots[i]->Locked() && slots[i] != GetItemSlotState().CurrentDragging;
    };
    const int count = int(slots.size());
    const int last = lastActiveSlotIndex;
    // The range check has to come first, because isAvailable indexes the vector.
    if (last >= 0 && last < count && isAvailable(last) && IsSlotVisible(*slots[last])) return last;
    int firstHidden = -1;
    for (int i = 0; i < count; ++i) {
        if (!isAvailable(i)) continue;
        if (IsSlotVisible(*slots[i])) return i;
        if (firstHidden < 0) firstHidden = i;
    }
    return firstHidden;
}

UIBindableItemDataLookup* UIListDataLookup::GetFirstAvailableSlot() const {
    const int index = FirstAvailableSlotIndex();
    return index < 0 ? nullptr : slots[index].Get();
}

bool UIListDataLookup::IsSlotVisible(const UIBindableItemDataLookup& slot) const {
    return IsInView(slot.GetSceneObject());
}

UIBindableItemDataLookup* UIListDataLookup::SlotInCenterOfClipping() {
    SceneObject* hit = UIEvents::LastHit();
    return hit ? hit->Get<UIBindableItemDataLookup>() : nullptr;
}

// The first item with the same level decides, whatever its kind. If its slot is out of view, the
// target is the first slot of the list, and no further equals are tried. Without an equal, the gem
// goes to an available slot, or the result is null if there is none.
UIBindableItemDataLookup* UIListDataLookup::GetUnSocketTargetItem(const std::string& gemDataID) const {
    Table gem;
    if (gemDataID.empty() || !DataLookupsCache::Instance().SearchDataByID(gemDataID, gem)) {
        QZ::Debug::LogError("SearchDataByID gemData error");
        return nullptr;
    }
    const auto level = GetLookupData<int32_t>(gemDataID + ".level");
    for (const auto& slot : slots) {
        if (slot->ShowEmpty() || GetLookupData<int32_t>(slot->DefaultDataID() + ".level") != level) continue;
        return IsSlotVisible(*slot) ? slot.Get() : slots[0].Get();
    }
    return GetFirstAvailableSlot();
}

Bounds UIListDataLookup::WorldBounds() const {
    // Slots outside the visible part of the panel would enlarge the box beyond the list.
    const Corners corners = SlotsContainerUIPanel().GetWorldCorners();
    const Vec2 low = corners[0], high = corners[2];
    std::optional<Bounds> bounds;
    for (const Collider* collider : GetSceneObject().GetAllBelow<Collider>()) {
        Bounds box = collider->GetBounds();
        if (collider->GetSceneObject().IsBelow(*SlotsContainer)) {
            const Vec2 boxLow = glm::max(Vec2(box.Min()), low), boxHigh = glm::min(Vec2(box.Max()), high);
            // A box wholly outside the panel ends up with its low edge above its high one:
            // clipping 210 to 300 against 0 to 200 gives 210 and 200.
            if (glm::any(glm::greaterThan(boxLow, boxHigh))) continue;
            box = Bounds::FromMinMax({boxLow, box.Min().z}, {boxHigh, box.Max().z});
        }
        // Starting from the first box keeps a default box at the origin from stretching the
        // result.
        if (!bounds) bounds = box;
        bounds->Encapsulate(box);
    }
    return bounds.value_or(Bounds{GetSceneObject().GetPosition(), Vec3(0)});
}

// Incoming data

void UIListDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (IsSwitchingCurrentPageIndex() || dataID.empty() || !AreDataIDEqual(dataID, DefaultDataID())) return;
    // When the whole table is removed, its items aren't announced one by one.
    if (!value && !slots.empty()) return DrawList();
    auto* changes = value.As<Table>();
    if (!changes) return;
    for (const auto& [key, item] : *changes) ApplyChange(GetItemDataIDFromKey(key), item);
}

// A value that isn't a table means that the item is gone. Its index is noted before the slot is
// cleared, so the next new item prefers the same place. An item that already has a slot is left
// alone and isn't filtered again before the next draw. One in a selection slot isn't added, so
// that it doesn't appear twice.
void UIListDataLookup::ApplyChange(const std::string& itemDataID, const Value& value) {
    const auto isBound = [&](const auto& slot) { return slot->IsDataIDRegistered(itemDataID); };
    const auto shown = std::ranges::find_if(slots, isBound);
    if (!value.As<Table>()) {
        if (shown == slots.end()) return;
        lastActiveSlotIndex = int(shown - slots.begin());
        return (*shown)->Clear();
    }
    if (shown != slots.end() || IsInSelectionSlot(itemDataID)) return;
    // The change holds only some fields, but the filter needs the whole item.
    if (GetFilter()(GetLookupData<Table>(itemDataID))) AddItem(itemDataID);
}

bool UIListDataLookup::IsInSelectionSlot(const std::string& itemDataID) const {
    // SelectionSlots may contain null entries, which are skipped.
    return std::ranges::any_of(SelectionSlots,
                               [&](const auto& slot) { return slot && slot->FinalDataID() == itemDataID; });
}

}  // namespace game
