/*
 * Shows a long list with a small set of cells that move along with the view. Work is done late in
 * a frame: the view is measured, then either new items are shown or a requested move is carried
 * out, and at last the cells follow the view. Cells wander between the pool and activates, whose
 * order is that of the grid's children. The cells in use show consecutive items from
 * firstDataIndex on, and the whole grid object is shifted to the place of that item.
 */
#include "ui/framework/lists/DynamicScroll.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/ui/events/UIEvents.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game {

DESCRIBE_MEMBERS(DynamicCell)
DESCRIBE_MEMBERS(DynamicScroll, scrollView, placeholderWidget, thresholdFactor, padding)

void DynamicScroll::OnStarted() {
    if (!scrollView) scrollView = GetSceneObject().GetInParents<ScrollView>();
    Panel& panel = scrollView->GetPanel();
    panel.UpdateAnchors();
    // Offsets are measured from here, so the anchors have to be up to date before it is read.
    startClipOffset = lastClipOffset = panel.GetClipOffset();

    grid = &GetSceneObject().GetOrAdd<Grid>();
    if (grid->arrangement == Arrangement::CellSnap) {
        LogError("SynamicGridScroll.Start: Grid Arrangement error");
        grid->arrangement = Arrangement::Vertical;
    }
    // Pooled cells remain children of the grid and must not take up places in it.
    grid->hideInactive = true;
    startPosition = GetSceneObject().GetLocalPosition();
    for (SceneObject* child : GetSceneObject().GetChildren()) {
        // The cells that the object already has go to the pool; without at least one, Use has
        // nothing to copy.
        if (auto* cell = child->Get<DynamicCell>()) Recycle(*cell);
    }
    isDirty = true;
}

void DynamicScroll::MarkAsDirty(bool hasOtherLength) {
    isDirty = true;
    // Kept until the next layout: a later call with false must not cancel it.
    needsLayout |= hasOtherLength;
}

void DynamicScroll::MoveTo(int index) {
    // Just noted here. A later call replaces the target, and a negative one means that there is
    // none.
    moveTarget = index;
}

/// Late, after everything that moves the view: otherwise the end of the cells would be visible for a frame.
void DynamicScroll::OnLateFrame() {
    // There is no grid before OnStarted, but Clear may already call this.
    if (grid) Update();
}

void DynamicScroll::Measure() {
    // Taken with the old panelSize, which is zero at first and gives a limit of 0.
    const int former = GetViewLimit();
    panelSize = scrollView->GetPanel().GetViewSize();
    // A view that has grown, such as one that unfolds, needs more cells.
    if (GetViewLimit() <= former || needsLayout) return;
    // New cells need their places in the grid before MoveCells shifts it and fills them. When
    // needsLayout is set this is skipped, as Update builds everything anew.
    Allocate();
    grid->Reposition();
    MoveCells();
}

void DynamicScroll::Update() {
    Measure();
    // Reset before filling, because Fill stops as soon as it is set. If a cell sets it again
    // meanwhile, the next frame shows the newer items.
    if (std::exchange(isDirty, false)) {
        // With the same number of items the cells are filled where they are. A pending move waits
        // for the next frame.
        if (!std::exchange(needsLayout, false)) return Fill(0, firstDataIndex, int(activates.size()));
        // All cells are given back first, since Allocate can add cells but not remove them.
        Retire();
        Allocate();
        Reposition();
        // The new content may be too short for the present scroll position.
        if (scrollView->restrictWithinPanel) scrollView->RestrictWithinBounds(true);
        Fill();
    } else if (moveTarget >= 0) {
        // Not in a frame with new items, whose layout may reset the scroll position.
        ScrollToTarget();
    }
    FollowView();
}

void DynamicScroll::FollowView() {
    // Every item has a cell already, so there is nothing to follow.
    if (int(activates.size()) >= GetItemCount()) return;

    const Vec2 clipOffset = scrollView->GetPanel().GetClipOffset();
    const float offset = Along(clipOffset - startClipOffset);
    const bool hasMovedFar = std::abs(Along(clipOffset - lastClipOffset)) > Along(panelSize) * thresholdFactor;
    // The gap can come first: with cells of 100 for items 4 to 11 and a view of 400 at 650, a move
    // of 160 ends the view at 1210, behind the last cell's end at 1200, though the threshold is
    // 200.
    if (hasMovedFar || ShowsGap(offset)) MoveCells();
}

/// True if the view shows items that have no cell.
bool DynamicScroll::ShowsGap(float offset) const {
    const int end = firstDataIndex + int(activates.size());
    const float start = std::abs(offset);
    // The cells cover the stretch from firstDataIndex to end, each times the cell length. A gap
    // counts only where the list has further items on that side.
    return (firstDataIndex > 0 && start < GetCellLength() * float(firstDataIndex)) ||
           (end < GetItemCount() && start + Along(panelSize) > GetCellLength() * float(end));
}

void DynamicScroll::ScrollToTarget() {
    // The last items end the view, there is nothing behind them.
    const float farthest = std::max(GetContentLength() - Along(panelSize), 0.0f);
    // The target is used up here. Item 29 of 30 with cells of 100 in a view of 400 would start at
    // 2900, but the way ends at 3000 - 400 = 2600.
    const float way = std::min(float(std::exchange(moveTarget, -1)) * GetCellLength(), farthest);
    const Vec2 wanted = startClipOffset + (IsVertical() ? Vec2(0, -way) : Vec2(way, 0));
    scrollView->StopMoving();
    // MoveRelative shifts the content, and the clip offset goes the opposite way, hence present
    // minus wanted.
    scrollView->MoveRelative(Vec3(scrollView->GetPanel().GetClipOffset() - wanted, 0));
}

void DynamicScroll::MoveCells() {
    lastClipOffset = scrollView->GetPanel().GetClipOffset();
    const float offset = Along(lastClipOffset - startClipOffset);
    const int count = int(activates.size());
    const int spare = count - GetViewLimit();
    // Half of the spare cells lie before the view. With 8 cells of 100 and a view of 400 at 650
    // this is 6 - 4 / 2 = 4.
    const int before = int(std::abs(offset) / GetCellLength()) - spare / 2;
    // There are never more cells than items here, so the upper bound is not negative: Allocate
    // sees to that, and a list of another length is laid out anew first.
    firstDataIndex = std::clamp(before, 0, GetItemCount() - count);
    // The grid goes the way the view went: down with a negative offset, to the right with a
    // positive one.
    const float way = float(firstDataIndex) * GetCellLength() * (offset > 0 ? 1.f : -1.f);
    GetSceneObject().SetLocalPosition(startPosition + (IsVertical() ? Vec3(0, way, 0) : Vec3(way, 0, 0)));
    Fill(0, firstDataIndex, count);
}

int DynamicScroll::GetViewLimit() const {
    return int(std::ceil(Along(panelSize) / GetCellLength()));
}

int DynamicScroll::GetCellLimit() {
    // With a factor of 0.5, twice as many cells as fill the view: 8 for a view of 4.
    const int wanted = int(std::ceil((2 * thresholdFactor + 1) * float(GetViewLimit())));
    // Without a limit per line, the children that exist already are all allowed for.
    if (grid->maxPerLine < 1) return std::max(wanted, int(GetSceneObject().GetChildren().size()));
    // The grid must keep all cells in one line.
    return grid->maxPerLine = std::max(grid->maxPerLine, wanted);
}

void DynamicScroll::Allocate() {
    const int count = std::min(GetItemCount(), GetCellLimit());
    // Adds what is lacking behind the cells in use, so ViewIndex equals the position in activates.
    for (int i = int(activates.size()); i < count; ++i) Use().ViewIndex = i;
    ResizePlaceholder();
}

void DynamicScroll::ResizePlaceholder() {
    // A list shorter than the view gets the view's length: 3 cells of 100 in a view of 400 give
    // 400, not 300.
    const bool fits = GetItemCount() < GetViewLimit();
    const float whole = std::ceil(GetContentLength() - padding);
    const int length = int(fits ? Along(panelSize) : whole);
    if (IsVertical()) placeholderWidget->SetHeight(length);
    else placeholderWidget->SetWidth(length);
}

DynamicCell& DynamicScroll::Use() {
    if (pool.empty() && activates.empty())
        throw std::logic_error(GetLogName() + " has no cell to make copies of: its grid needs one");
    Ref<DynamicCell> cell;
    if (pool.empty()) {
        const SceneObject& original = activates[0]->GetSceneObject();
        cell = Clone(original, &GetSceneObject()).Get<DynamicCell>();
    } else {
        cell = pool.back();
        pool.pop_back();
    }
    SceneObject& object = cell->GetSceneObject();
    object.SetActive(true);
    // Last among the children, so that the grid's order stays that of activates.
    object.SetSiblingIndex(int(GetSceneObject().GetChildren().size()) - 1);
    activates.push_back(cell);
    return *cell;
}

void DynamicScroll::Retire() {
    // The last one first: the pool gives them back in their former order.
    while (!activates.empty()) {
        const Ref<DynamicCell> cell = activates.back();
        activates.pop_back();
        Recycle(*cell);
    }
}

void DynamicScroll::Recycle(DynamicCell& cell) {
    // Before Clean, as a table row passes its indexes on to its cells there.
    cell.ViewIndex = cell.DataIndex = -1;
    cell.Clean();
    // The name was an item's number; an idle cell that kept it could be found in place of the one
    // in use.
    cell.GetSceneObject().SetName("unused");
    cell.GetSceneObject().SetActive(false);
    UIEvents::ForgetClick(cell.GetSceneObject());
    cell.GetSceneObject().SetSiblingIndex(0);
    pool.push_back(&cell);
}

void DynamicScroll::LayOutCells() {
    // MoveCells has shifted the object, so it goes back to where it stood at the start.
    GetSceneObject().SetLocalPosition(startPosition);
    grid->Reposition();
}

void DynamicScroll::Reposition() {
    LayOutCells();
    scrollView->ResetPosition();
    // The view has jumped; the distance for FollowView counts from the new place.
    lastClipOffset = scrollView->GetPanel().GetClipOffset();
}

void DynamicScroll::Fill() {
    firstDataIndex = 0;
    Fill(0, 0, int(activates.size()));
}

void DynamicScroll::Fill(int activeStartIndex, int dataStartIndex, int length) {
    for (int i = 0; i < length; ++i) {
        // A cell may have given the list other items. They are shown in the next frame.
        if (isDirty || activeStartIndex + i >= int(activates.size())) return;
        DynamicCell& cell = *activates.at(activeStartIndex + i);
        // Set before FillCell, since a row computes the indexes of its cells from it.
        cell.DataIndex = dataStartIndex + i;
        cell.GetSceneObject().SetName(ToText(cell.DataIndex));
        UIEvents::ForgetClick(cell.GetSceneObject());
        // An exception spoils this cell alone and the loop goes on. FillCell may also call Clear,
        // which empties activates and leaves isDirty false; then the size check above ends the
        // loop.
        Guarded(cell.GetLogName(), [&] { FillCell(cell, cell.DataIndex); });
    }
}

Vec2 DynamicScroll::GetClipOffset() const {
    return scrollView->GetPanel().GetClipOffset() - startClipOffset;
}

DynamicScroll::Window DynamicScroll::GetWindow() const {
    const float cell = GetCellLength();
    // With cells of 100, 30 items and a view of 400 at 1050, the window is 1050 to 1450: items 10
    // to 14, both ends cut.
    const float start = std::abs(Along(GetClipOffset()));
    const float end = std::min(GetContentLength(), start + Along(panelSize));
    const int first = int(start / cell), last = int(end / cell);
    return {first, last, cell * float(first) < start, end < cell * float(last + 1)};
}

bool DynamicScroll::IsVisible(const DynamicCell& cell) const {
    const Window window = GetWindow();
    return window.first <= cell.DataIndex && cell.DataIndex <= window.last;
}

bool DynamicScroll::IsFade(const DynamicCell& cell) const {
    const Window window = GetWindow();
    return (cell.DataIndex == window.first && window.cutsFirst) || (cell.DataIndex == window.last && window.cutsLast);
}

}  // namespace game
