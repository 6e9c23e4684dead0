/*
 * Lays out records in a grid of pooled slots, split into pages with their own numbers of columns
 * and rows. A change of page redraws everything: the old slots go to the pool, the cells are
 * measured, slots are taken and placed, and the records are filled in by index. Slots start hidden
 * and without a record, and showing them is left to each item's InitData. The first drawing waits
 * one frame after the start.
 */
#include "ui/common/controls/ReadableUIList.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/DragScrollView.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ReadableUIListItem, ShowEmpty)
DESCRIBE_MEMBERS(ReadableUIList::SlotTemplates, AA, AB, BA)
DESCRIBE_MEMBERS(ReadableUIList, ItemTemplates, ItemTemplatePlaceholders, SlotsContainer, orientation, PageSettings,
                 InspectableSelectionMap, IsScrollable, m_ScrollType, PagesScroll, PageScrollCounterSeparatorText,
                 scrollTweenType, scrollTweenTimer)

void ReadableUIListItem::OnCreated() {
    // An item that brings its own collider keeps it.
    if (!GetSceneObject().Get<Collider>()) FitCollider(GetSceneObject());
}

void ReadableUIListItem::OnStarted() {
    // Without a size, so that the slot's bounds stay as they were measured.
    if (!GetSceneObject().Get<Widget>()) GetSceneObject().Add<Widget>().SetSize(0, 0);
}

void ReadableUIList::OnStarted() {
    InitPageScroll();
    InitLayout();
    for (const PageSettingsValue& page : PageSettings) {
        // The id is copied into the handler, which outlives this loop.
        if (page.TabButton) BindTabButton(*page.TabButton, {this, [this, id = page.PageID] { SetCurrentPageID(id); }});
    }
    for (const auto& [predicate, dataID] : InspectableSelectionMap)
        SelectionMap[dataID] = predicate.ToNativePredicate();
    // The size of the view is only known after this frame's layout.
    StartTask([this]() -> Task {
        co_await NextFrame();
        // Sets the index to its present value, just for the drawing that this causes.
        SetCurrentPageIndex(CurrentPageIndex());
    });
}

// Pages

const PageSettingsValue& ReadableUIList::CurrentPageSettings() const {
    static const PageSettingsValue plain;
    // A list without page settings uses the defaults of PageSettingsValue.
    return PageSettings.empty() ? plain : PageSettings.at(currentPageIndex);
}

void ReadableUIList::SetCurrentPageIndex(int value) {
    // Without page settings, index 0 is still valid, so that such a list is drawn too. Other
    // indices out of range are ignored.
    if (value < 0 || value >= std::max<int>(int(PageSettings.size()), 1)) return;
    currentPageIndex = value;
    DrawList();
}

void ReadableUIList::SetCurrentPageID(std::string_view value) {
    const auto page = std::ranges::find(PageSettings, value, &PageSettingsValue::PageID);
    // An unknown id leaves the page as it is.
    if (page != PageSettings.end()) SetCurrentPageIndex(int(page - PageSettings.begin()));
}

// Layout

void ReadableUIList::InitLayout() {
    // AA is the cell itself, and the other two templates show where its neighbours lie.
    MeasureCells(ItemTemplates.AA->GetSceneObject(), ItemTemplates.AB.Get(), ItemTemplates.BA.Get());
}

void ReadableUIList::CalculateOrientation() {
    MeasureOrientation(ItemTemplates.AA->GetSceneObject(), ItemTemplates.AB.Get(), ItemTemplates.BA.Get());
}

void ReadableUIList::SetSlotPositionByIndex(ReadableUIListItem& slot, int index) const {
    const int columns = CurrentPageNumColumns();
    // Slots fill row after row: with 3 columns, index 7 is in column 1 of row 2.
    slot.GetSceneObject().SetLocalPosition(GetSlotPosition(index % columns, index / columns));
}

int ReadableUIList::CalculateAutoPagesCountSlotsNumber(int baseNumSlots) const {
    return CountSlotsForViews(baseNumSlots, CurrentPageNumColumns());
}

Bounds ReadableUIList::WorldBounds() const {
    const auto colliders = GetSceneObject().GetAllBelow<Collider>();
    // Without colliders the bounds are a point at the list's own position.
    if (colliders.empty()) return {GetSceneObject().GetPosition(), Vec3(0)};
    // Starts from a real collider, since empty bounds at the origin would be included in the
    // result.
    Bounds bounds = colliders.front()->GetBounds();
    for (const Collider* collider : colliders) bounds.Encapsulate(collider->GetBounds());
    return bounds;
}

// Slots

void ReadableUIList::DrawList() {
    // The order matters: slots are placed by the measured cells, records need slots to go into,
    // and the scroll range comes last.
    ClearSlots();
    InitLayout();
    const int rows = int(CurrentPageSettings().Size.y);
    // A page with a fixed number of rows gets exactly that many slots. With 0 rows, the number of
    // records decides.
    CreateSlots(rows > 0 ? CurrentPageNumColumns() * rows
                         : CalculateAutoPagesCountSlotsNumber(int(m_ItemsData.Size())));
    SeedItemsCollection();
    RestrictScrolling();
}

void ReadableUIList::ClearSlots() {
    // Empties the member before the slots go to the pool, so none is in both.
    for (const auto& slot : std::exchange(slots, {})) {
        slot->GetSceneObject().SetActive(false);
        unusedSlotsPool.push_back(slot);
    }
}

ReadableUIListItem& ReadableUIList::TakeSlot() {
    if (!unusedSlotsPool.empty()) {
        // The slot that has been unused the longest is taken first.
        const Ref slot = unusedSlotsPool.front();
        unusedSlotsPool.pop_front();
        return *slot;
    }
    SceneObject& object = Clone(ItemTemplates.AA->GetSceneObject(), SlotsContainer.Get());
    // Lets a drag that begins on a slot scroll the list.
    if (IsScrollable) object.GetOrAdd<DragScrollView>();
    return *object.Get<ReadableUIListItem>();
}

void ReadableUIList::CreateSlots(int numSlots) {
    // Counts from the slots that exist, so a call with a larger number only adds the rest.
    for (int i = int(slots.size()); i < numSlots; ++i) {
        ReadableUIListItem& slot = TakeSlot();
        slot.GetSceneObject().SetName(ToText(i));
        slot.GetSceneObject().SetActive(false);
        slot.m_List = this;
        // A pooled slot still has its old index, which AddItem would take for a record on display.
        slot.dataIndex = -1;
        SetSlotPositionByIndex(slot, i);
        slots.push_back(&slot);
    }
}

ReadableUIListItem& ReadableUIList::SeedItem(int slotIndex, int dataIndex) {
    ReadableUIListItem& slot = *slots.at(slotIndex);
    // The slot may have shown another record, and a click on that one must not count for the new
    // one.
    UIEvents::ForgetClick(slot.GetSceneObject());
    slot.slotIndex = slotIndex;
    slot.dataIndex = dataIndex;
    // Comes last, so that InitData can read both indices.
    slot.InitData();
    return slot;
}

void ReadableUIList::SeedItemsCollection() {
    // Surplus slots stay hidden, and records beyond the last slot aren't shown: a page of 2 by 2
    // shows the first 4 of 20.
    const int count = int(std::min(m_ItemsData.Size(), slots.size()));
    for (int i = 0; i < count; ++i) SeedItem(i, i);
}

ReadableUIListItem* ReadableUIList::AddItem(int index) {
    // A record that already has a slot isn't added twice. The caller gets null for this as well as
    // for a full list.
    if (std::ranges::any_of(slots, [&](const auto& slot) { return slot->dataIndex == index; })) return nullptr;
    const int slotIndex = FirstAvailableSlotIndex();
    return slotIndex < 0 ? nullptr : &SeedItem(slotIndex, index);
}

// Prefers a free slot that is in view, then the first free one outside it, and returns -1 if there
// is none. A slot is free while its ShowEmpty is set.
int ReadableUIList::FirstAvailableSlotIndex() const {
    int firstHidden = -1;
    for (int i = 0; i < std::ssize(slots); ++i) {
        if (!slots[i]->ShowEmpty) continue;
        if (IsSlotVisible(*slots[i])) return i;
        if (firstHidden < 0) firstHidden = i;
    }
    return firstHidden;
}

ReadableUIListItem* ReadableUIList::GetFirstAvailableSlot() const {
    const int index = FirstAvailableSlotIndex();
    return index < 0 ? nullptr : slots[index].Get();
}

ReadableUIListItem* ReadableUIList::SlotInCenterOfClipping() {
    // Goes by the object that the UI events last hit. The result is null if there was none or if
    // it has no list item.
    SceneObject* hit = UIEvents::LastHit();
    return hit ? hit->Get<ReadableUIListItem>() : nullptr;
}

}  // namespace game
