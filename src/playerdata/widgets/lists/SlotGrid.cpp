/*
 * Measures the cells of a template grid, computes slot positions from them and scrolls the slots'
 * container one view at a time. GetSlotPosition() and CountSlotsForViews() rely on what
 * MeasureCells() stores, so measuring comes first. A scroll amount is the container's local x or
 * y, depending on the direction. ScrollPage() animates it to a clamped target and keeps the page
 * index and counter in step; RestrictScrolling() brings them back into range.
 */
#include "playerdata/widgets/lists/SlotGrid.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/motion/Motion.h"
#include "engine/ui/widgets/TextWidget.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(InspectableSelectionMapEntry, Predicate, SelectionDataID)
DESCRIBE_MEMBERS(PagesScrollSettings, PreviousPageButton, NextPageButton, PagesCounterLabel)

void SlotGrid::InitPageScroll() {
    SlotsContainerScrollView().movement = IsHorizontal() ? Movement::Horizontal : Movement::Vertical;
    const auto& [previous, next, counter] = PagesScroll;
    if (previous) previous->onClick.Add(SlotsContainer.Get(), [this] { ScrollPage(true); });
    if (next) next->onClick.Add(SlotsContainer.Get(), [this] { ScrollPage(false); });
}

void SlotGrid::BindTabButton(SceneObject& button, const Delegate<void()>& onClick) {
    if (!button.Get<Collider>()) FitCollider(button);
    button.GetOrAdd<EventTrigger>().onClick.Add(onClick);
}

// Layout

void SlotGrid::MeasureCells(SceneObject& first, const SceneObject* right, const SceneObject* below) {
    const auto measure = [&](const SceneObject& part) { return GetWidgetBounds(part, *SlotsContainer, Search::All); };
    const Bounds bounds = measure(first);
    // The gap between facing edges: if the first cell ends at x = 80 and its neighbour starts at
    // 90, the spacing is 10. Without a neighbour the spacing keeps its value.
    if (right) itemSpacing.x = measure(*right).Min().x - bounds.Max().x;
    if (below) itemSpacing.y = bounds.Min().y - measure(*below).Max().y;
    layoutAnchorPosition = {bounds.Min().x, bounds.Max().y};
    const Bounds self = GetWidgetBounds(first, Search::All);
    itemSelfBounds = {self.centre * first.GetLocalScale(), self.extents * first.GetLocalScale()};

    first.SetActive(false);
    // The neighbours measured above may be among the placeholders, so these are destroyed only
    // now. The first cell is spared and stays, inactive.
    for (const auto& placeholder : std::exchange(ItemTemplatePlaceholders, {})) {
        if (placeholder && placeholder != &first) Destroy(placeholder.Get());
    }
}

void SlotGrid::MeasureOrientation(const SceneObject& first, const SceneObject* right, const SceneObject* below) {
    if (!right || !below) return;
    const float dx = right->GetLocalPosition().x - first.GetLocalPosition().x;
    const float dy = below->GetLocalPosition().y - first.GetLocalPosition().y;
    // Neighbours that don't differ along an axis can't tell its direction, so the orientation is
    // left as it was.
    if (dx == 0 || dy == 0) return;
    if (dx > 0) orientation = dy < 0 ? OrientationValue::RIGHT_DOWN : OrientationValue::RIGHT_UP;
    else orientation = dy < 0 ? OrientationValue::LEFT_DOWN : OrientationValue::LEFT_UP;
}

Vec3 SlotGrid::GetSlotPosition(int column, int row) const {
    const Vec2 pitch = Vec2(itemSelfBounds.Size()) + itemSpacing;
    Vec2 offset(float(column) * pitch.x, -float(row) * pitch.y);
    // Swaps the axes so that columns run downwards: with a pitch of 90 both ways, column 2 of row
    // 1 moves from (180, -90) to (90, -180).
    if (orientation == OrientationValue::DOW_RIGHT) offset = {-offset.y, -offset.x};
    const Vec2 corner(itemSelfBounds.Min().x, itemSelfBounds.Max().y);
    // Subtracting the corner puts the upper left corner of the cell, and not its origin, on the
    // grid point.
    return {layoutAnchorPosition + offset - corner, 0};
}

int SlotGrid::CountSlotsForViews(int itemCount, int columns) const {
    const float width = std::max(itemSelfBounds.Size().x, 1.0f);
    const int perPage = std::max(int(RoundToEven(ScrollClipSize() / width * float(columns))), 1);
    // Rounds up to whole views, and to one view at least. With 20 slots in a view, 21 items need
    // (21 + 19) / 20 = 2 views or 40 slots, and no items still give 20.
    return std::max((itemCount + perPage - 1) / perPage, 1) * perPage;
}

bool SlotGrid::IsInView(const SceneObject& slot) const {
    const ClipRegion region = SlotsContainerUIPanel().GetFinalClipRegion();
    // Only the slot's position counts, so a slot cut by the edge is in view as long as that point
    // is inside.
    const Vec2 distance = glm::abs(Vec2(slot.GetLocalPosition()) - region.centre);
    return distance.x <= region.size.x / 2 && distance.y <= region.size.y / 2;
}

// Scrolling

ScrollView& SlotGrid::SlotsContainerScrollView() const {
    return SlotsContainer->GetOrAdd<ScrollView>();
}

Panel& SlotGrid::SlotsContainerUIPanel() const {
    return SlotsContainerScrollView().GetPanel();
}

float SlotGrid::ScrollAmount() const {
    const Vec3& place = SlotsContainer->GetLocalPosition();
    return IsHorizontal() ? place.x : place.y;
}

void SlotGrid::SetScrollAmount(float value) {
    // MoveRelative takes a distance, so the wanted amount is turned into the way from the present
    // one.
    const float way = value - ScrollAmount();
    SlotsContainerScrollView().MoveRelative(IsHorizontal() ? Vec3(way, 0, 0) : Vec3(0, way, 0));
}

float SlotGrid::ScrollClipSize() const {
    const Vec2 size = SlotsContainerUIPanel().GetViewSize();
    return IsHorizontal() ? size.x : size.y;
}

float SlotGrid::SlotsContainerLength() const {
    const Vec3 size = GetWidgetBounds(*SlotsContainer).Size();
    return IsHorizontal() ? size.x : size.y;
}

float SlotGrid::ClampScrollAmount(float amount) const {
    // Content of 1000 in a view of 400 can move by 600: x stays within -600 and 0, y within 0 and
    // 600. Content shorter than the view has a limit of 0 and can't move.
    const float limit = std::max(SlotsContainerLength() - ScrollClipSize(), 0.0f);
    return IsHorizontal() ? std::clamp(amount, -limit, 0.0f) : std::clamp(amount, 0.0f, limit);
}

// In a view of 400, a length of 820 gives ceil(2.05 - 0.1) = 2 pages and one of 1000 gives
// ceil(2.5 - 0.1) = 3.
int SlotGrid::NumScrollPages() const {
    // An overhang of less than a tenth of the view doesn't count as a page.
    return int(std::ceil(SlotsContainerLength() / std::max(ScrollClipSize(), 1.0f) - 0.1f));
}

bool SlotGrid::HasReachScrollPageLimit(bool lowerLimit) const {
    return lowerLimit ? currentScrollPageIndex == 0 : currentScrollPageIndex >= NumScrollPages() - 1;
}

void SlotGrid::ScrollPage(bool toPrevious) {
    // The step is measured from the present position, so a click in the middle of an animation
    // would end between two pages.
    if (isScrolling || HasReachScrollPageLimit(toPrevious)) return;
    // The panel moves left or up to show later slots.
    const float way = toPrevious == IsHorizontal() ? ScrollClipSize() : -ScrollClipSize();
    // The last step may be shorter than a view: with a horizontal content of 1000 and a view of
    // 400, the stops are 0, -400 and -600, while the index still grows by one each time.
    ScrollTo(ClampScrollAmount(ScrollAmount() + way));
    currentScrollPageIndex += toPrevious ? -1 : 1;
    UpdatePageScrollCounters();
}

void SlotGrid::ScrollTo(float amount) {
    isScrolling = true;
    // Used for both finishing and cancelling, since ScrollPage() would ignore every later click if
    // isScrolling stayed true.
    const Delegate<void()> end(SlotsContainer.Get(), [this] { isScrolling = false; });
    Change(*SlotsContainer, ScrollAmount(), amount, {this, &SlotGrid::SetScrollAmount},
           {.seconds = scrollTweenTimer, .ease = scrollTweenType, .onFinished = end, .onCancelled = end});
}

void SlotGrid::UpdatePageScrollCounters() {
    const auto& [previous, next, counter] = PagesScroll;
    const int count = NumScrollPages();
    if (previous) previous->GetSceneObject().SetActive(count > 1);
    if (next) next->GetSceneObject().SetActive(count > 1);
    if (!counter) return;
    counter->GetSceneObject().SetActive(count > 1);
    counter->SetText(Format("{0} {1} {2}", currentScrollPageIndex + 1, PageScrollCounterSeparatorText, count));
}

void SlotGrid::RestrictScrolling() {
    SlotsContainerScrollView().RestrictWithinBounds(true);
    // The list may have become shorter than the page it was on. The inner max keeps the upper
    // bound from falling below 0 when there are no pages, as std::clamp needs ordered bounds.
    currentScrollPageIndex = std::clamp(currentScrollPageIndex, 0, std::max(NumScrollPages() - 1, 0));
    UpdatePageScrollCounters();
}

}  // namespace game
