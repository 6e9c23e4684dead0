#include "playerdata/widgets/lists/UIListDataLookup.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/Collider.h"
#include "engine/ui/Button.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/Motion.h"
#include "engine/ui/TextWidget.h"
#include "engine/ui/UIEvents.h"
#include "engine/ui/WidgetBounds.h"
#include "playerdata/tree/DataID.h"
#include "playerdata/widgets/slots/UIBindableItemDataLookup.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ItemTemplateSettings, AA, AB, BA)
DESCRIBE_MEMBERS(InspectableSelectionMapEntry, Predicate, SelectionDataID)
DESCRIBE_MEMBERS(PagesScrollSettings, PreviousPageButton, NextPageButton, PagesCounterLabel)
DESCRIBE_MEMBERS(UIListDataLookup, ItemTemplates, ItemTemplatePlaceholders, SlotsContainer, orientation, SelectionSlots,
                 InspectableSelectionMap, IsScrollable, m_ScrollType, PagesScroll, PageScrollCounterSeparatorText,
                 scrollTweenType, scrollTweenTimer)

void UIListDataLookup::OnStarted() {
    DataLookup::OnStarted();
    SlotsContainerScrollView().movement = IsHorizontal() ? Movement::Horizontal : Movement::Vertical;
    MeasureLayout();
    ConnectButtons();
    for (const auto& [predicate, dataID] : InspectableSelectionMap)
        selectionMap.emplace_back(dataID, predicate.ToNativePredicate());
    for (const auto& slot : SelectionSlots) {
        if (!slot) continue;
        slot->IsSelectionSlot = true;
        slot->OwnerList = this;
    }
    // How much the view can show is only known when the frame has laid it out.
    StartTask([this]() -> Task {
        co_await NextFrame();
        SetCurrentPageIndex(CurrentPageIndex());
    });
}

void UIListDataLookup::OnEnabled() {
    // It may have been hidden before its first page was shown.
    const bool isFirst = HasStarted() && DefaultDataID().empty();
    isFirst ? SetCurrentPageIndex(CurrentPageIndex()) : Super::OnEnabled();
}

void UIListDataLookup::ConnectButtons() {
    for (const PageSettingsValue& page : PageSettings) {
        if (!page.TabButton) continue;
        if (!page.TabButton->Get<Collider>()) FitCollider(*page.TabButton);
        const auto show = [this, id = page.PageID] { SetCurrentPageID(id); };
        page.TabButton->GetOrAdd<EventTrigger>().onClick.Add(this, show);
    }
    const auto& [previous, next, counter] = PagesScroll;
    if (previous) previous->onClick.Add(this, [this] { ScrollPage(true); });
    if (next) next->onClick.Add(this, [this] { ScrollPage(false); });
}

// Layout

void UIListDataLookup::MeasureLayout() {
    const auto& [first, right, below] = ItemTemplates;
    SceneObject& object = first->GetSceneObject();
    const auto measure = [&](const SceneObject& part) { return GetWidgetBounds(part, *SlotsContainer, Search::All); };
    const Bounds bounds = measure(object);
    if (right) itemSpacing.x = measure(*right).Min().x - bounds.Max().x;
    if (below) itemSpacing.y = bounds.Min().y - measure(*below).Max().y;
    layoutAnchorPosition = {bounds.Min().x, bounds.Max().y};
    const Bounds self = GetWidgetBounds(object, Search::All);
    itemSelfBounds = {self.centre * object.GetLocalScale(), self.extents * object.GetLocalScale()};

    object.SetActive(false);
    for (const auto& placeholder : std::exchange(ItemTemplatePlaceholders, {})) {
        if (placeholder && placeholder != &object) Destroy(placeholder.Get());
    }
}

void UIListDataLookup::CalculateOrientation() {
    const auto& [first, right, below] = ItemTemplates;
    if (!right || !below) return;
    const Vec3 start = first->GetSceneObject().GetLocalPosition();
    const bool isRight = right->GetLocalPosition().x > start.x;
    const bool isDown = below->GetLocalPosition().y < start.y;
    if (isRight) orientation = isDown ? OrientationValue::RIGHT_DOWN : OrientationValue::RIGHT_UP;
    else orientation = isDown ? OrientationValue::LEFT_DOWN : OrientationValue::LEFT_UP;
}

Vec3 UIListDataLookup::GetCellPosition(int cell) const {
    const int columns = CurrentPageNumColumns();
    const Vec2 pitch = Vec2(itemSelfBounds.Size()) + itemSpacing;
    const int row = IsSingleRow() ? 0 : cell / columns;
    Vec2 offset(float(cell - row * columns) * pitch.x, -float(row) * pitch.y);
    if (orientation == OrientationValue::DOW_RIGHT) offset = {-offset.y, -offset.x};
    const Vec2 corner(itemSelfBounds.Min().x, itemSelfBounds.Max().y);
    return {layoutAnchorPosition + offset - corner, 0};
}

int UIListDataLookup::CountSlots(int itemCount) const {
    const int columns = CurrentPageNumColumns();
    if (IsSingleRow()) return std::max(columns, itemCount);
    const int rows = int(CurrentPageSettings().Size.y);
    if (rows >= 1) return columns * rows;
    const float width = std::max(itemSelfBounds.Size().x, 1.0f);
    const int perPage = std::max(int(RoundToEven(ScrollClipSize() / width * float(columns))), 1);
    return std::max((itemCount + perPage - 1) / perPage, 1) * perPage;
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
        slot.GetSceneObject().SetActive(true);
        slots.push_back(&slot);
    }
    for (int i = 0; i < slotCount; ++i) slots[i]->GetSceneObject().SetLocalPosition(GetCellPosition(GetCell(i)));
    for (int i = 0; i < std::min(slotCount, int(items.size())); ++i) SeedItem(i, GetItemDataIDFromKey(items[i].key));
    lastActiveSlotIndex = -1;

    // The list may have become shorter than the view has gone.
    SlotsContainerScrollView().RestrictWithinBounds(true);
    currentScrollPageIndex = std::clamp(currentScrollPageIndex, 0, std::max(NumScrollPages() - 1, 0));
    ShowScrollPage();
}

void UIListDataLookup::ClearGrid() {
    // Hiding a slot ends the move of its item, which may ask the list for a place.
    for (const auto& slot : std::exchange(slots, {})) {
        slot->GetSceneObject().SetActive(false);
        slot->ClearRegisteredDataIDs();
        unusedSlotsPool.push_back(slot);
    }
}

UIBindableItemDataLookup& UIListDataLookup::TakeSlot() {
    if (unusedSlotsPool.empty()) return CreateSlot();
    const Ref slot = unusedSlotsPool.front();
    unusedSlotsPool.pop_front();
    slot->Clear();
    return *slot;
}

UIBindableItemDataLookup& UIListDataLookup::CreateSlot() {
    SceneObject& object = Clone(ItemTemplates.AA->GetSceneObject(), SlotsContainer.Get());
    if (IsScrollable) object.GetOrAdd<DragScrollView>();
    auto& slot = *object.Get<UIBindableItemDataLookup>();
    slot.OwnerList = this;
    slot.OnUserInteraction.Add(
        this, [this](auto& sender, const auto& interaction) { OnItemUserInteraction(sender, interaction); });
    slot.OnSelection.Add(this, &UIListDataLookup::NoteSelection);
    return slot;
}

void UIListDataLookup::NoteSelection(UIBindableItemDataLookup& slot, SelectionTypeValue) {
    lastActiveSlotIndex = int(std::ranges::find(slots, &slot) - slots.begin());
}

UIBindableItemDataLookup& UIListDataLookup::SeedItem(int slotIndex, const std::string& itemDataID) {
    UIBindableItemDataLookup& slot = *slots.at(slotIndex);
    slot.SetDefaultDataID(itemDataID);
    slot.SetValidSelectionDataIDList(GetItemValidSelectionDataIDList(itemDataID));
    // Whatever it was kept free for: the next item must find another place.
    slot.SetForceEmpty(false);
    return slot;
}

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

UIBindableItemDataLookup* UIListDataLookup::AddItem(const std::string& itemDataID) {
    const auto isShown = [&](const auto& slot) { return slot->FinalDataID() == itemDataID; };
    if (std::ranges::any_of(slots, isShown)) return nullptr;
    const int index = FirstAvailableSlotIndex();
    return index < 0 ? nullptr : &SeedItem(index, itemDataID);
}

int UIListDataLookup::FirstAvailableSlotIndex() const {
    const auto isAvailable = [this](int i) {
        // The finger may still bring a dragged item back.
        return slots[i]->ShowEmpty() && !slots[i]->Locked() && slots[i] != GetItemSlotState().CurrentDragging;
    };
    const int count = int(slots.size());
    const int last = lastActiveSlotIndex;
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
    const ClipRegion region = SlotsContainerUIPanel().GetFinalClipRegion();
    const Vec2 distance = glm::abs(Vec2(slot.GetSceneObject().GetLocalPosition()) - region.centre);
    return distance.x <= region.size.x / 2 && distance.y <= region.size.y / 2;
}

UIBindableItemDataLookup* UIListDataLookup::SlotInCenterOfClipping() {
    SceneObject* hit = UIEvents::LastHit();
    return hit ? hit->Get<UIBindableItemDataLookup>() : nullptr;
}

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
    // The slots that the panel cuts off may reach far below other things on the screen.
    const Corners corners = SlotsContainerUIPanel().GetWorldCorners();
    const Vec2 low = corners[0], high = corners[2];
    std::optional<Bounds> bounds;
    for (const Collider* collider : GetSceneObject().GetAllBelow<Collider>()) {
        Bounds box = collider->GetBounds();
        if (collider->GetSceneObject().IsBelow(*SlotsContainer)) {
            const Vec2 boxLow = glm::max(Vec2(box.Min()), low), boxHigh = glm::min(Vec2(box.Max()), high);
            if (glm::any(glm::greaterThan(boxLow, boxHigh))) continue;
            box = Bounds::FromMinMax({boxLow, box.Min().z}, {boxHigh, box.Max().z});
        }
        if (!bounds) bounds = box;
        bounds->Encapsulate(box);
    }
    return bounds.value_or(Bounds{GetSceneObject().GetPosition(), Vec3(0)});
}

// Incoming data

void UIListDataLookup::OnLookupUpdate(const std::string& dataID, const Value& value) {
    if (IsSwitchingCurrentPageIndex() || dataID.empty() || !AreDataIDEqual(dataID, DefaultDataID())) return;
    // With a removed table, its items aren't announced one by one.
    if (!value && !slots.empty()) return DrawList();
    auto* changes = value.As<Table>();
    if (!changes) return;
    for (const auto& [key, item] : *changes) ApplyChange(GetItemDataIDFromKey(key), item);
}

void UIListDataLookup::ApplyChange(const std::string& itemDataID, const Value& value) {
    const auto isBound = [&](const auto& slot) { return slot->IsDataIDRegistered(itemDataID); };
    const auto shown = std::ranges::find_if(slots, isBound);
    if (!value.As<Table>()) {
        if (shown == slots.end()) return;
        lastActiveSlotIndex = int(shown - slots.begin());
        return (*shown)->Clear();
    }
    if (shown != slots.end() || IsInSelectionSlot(itemDataID)) return;
    // The filter needs the whole item, not only what has changed of it.
    if (GetFilter()(GetLookupData<Table>(itemDataID))) AddItem(itemDataID);
}

bool UIListDataLookup::IsInSelectionSlot(const std::string& itemDataID) const {
    return std::ranges::any_of(SelectionSlots,
                               [&](const auto& slot) { return slot && slot->FinalDataID() == itemDataID; });
}

// Scrolling

ScrollView& UIListDataLookup::SlotsContainerScrollView() const {
    return SlotsContainer->GetOrAdd<ScrollView>();
}

Panel& UIListDataLookup::SlotsContainerUIPanel() const {
    return SlotsContainerScrollView().GetPanel();
}

float UIListDataLookup::ScrollAmount() const {
    const Vec3& place = SlotsContainer->GetLocalPosition();
    return IsHorizontal() ? place.x : place.y;
}

void UIListDataLookup::SetScrollAmount(float value) {
    const float way = value - ScrollAmount();
    SlotsContainerScrollView().MoveRelative(IsHorizontal() ? Vec3(way, 0, 0) : Vec3(0, way, 0));
}

float UIListDataLookup::ScrollClipSize() const {
    const Vec2 size = SlotsContainerUIPanel().GetViewSize();
    return IsHorizontal() ? size.x : size.y;
}

float UIListDataLookup::SlotsContainerLength() const {
    const Vec3 size = GetWidgetBounds(*SlotsContainer).Size();
    return IsHorizontal() ? size.x : size.y;
}

float UIListDataLookup::ClampScrollAmount(float amount) const {
    const float limit = std::max(SlotsContainerLength() - ScrollClipSize(), 0.0f);
    return IsHorizontal() ? std::clamp(amount, -limit, 0.0f) : std::clamp(amount, 0.0f, limit);
}

int UIListDataLookup::NumScrollPages() const {
    // A row that hardly reaches beyond the view is no page of its own.
    return int(std::ceil(SlotsContainerLength() / ScrollClipSize() - 0.1f));
}

bool UIListDataLookup::HasReachScrollPageLimit(bool lowerLimit) const {
    return lowerLimit ? currentScrollPageIndex == 0 : currentScrollPageIndex >= NumScrollPages() - 1;
}

void UIListDataLookup::ScrollPage(bool toPrevious) {
    if (isScrolling || HasReachScrollPageLimit(toPrevious)) return;
    // To see what comes later, the panel goes to the left or up.
    const float way = toPrevious == IsHorizontal() ? ScrollClipSize() : -ScrollClipSize();
    ScrollTo(ClampScrollAmount(ScrollAmount() + way));
    currentScrollPageIndex += toPrevious ? -1 : 1;
    ShowScrollPage();
}

void UIListDataLookup::ScrollTo(float amount) {
    isScrolling = true;
    const Delegate<void()> end(this, [this] { isScrolling = false; });
    Change(*this, ScrollAmount(), amount, {this, &UIListDataLookup::SetScrollAmount},
           {.seconds = scrollTweenTimer, .ease = scrollTweenType, .onFinished = end, .onCancelled = end});
}

void UIListDataLookup::ShowScrollPage() {
    const auto& [previous, next, counter] = PagesScroll;
    const int count = NumScrollPages();
    if (previous) previous->GetSceneObject().SetActive(count > 1);
    if (next) next->GetSceneObject().SetActive(count > 1);
    if (!counter) return;
    counter->GetSceneObject().SetActive(count > 1);
    counter->SetText(Format("{0} {1} {2}", currentScrollPageIndex + 1, PageScrollCounterSeparatorText, count));
}

}  // namespace game
