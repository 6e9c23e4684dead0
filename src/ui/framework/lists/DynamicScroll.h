#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/placement/Grid.h"

#include <vector>

namespace game {

/// A cell of a recycling list, whatever it shows.
class DynamicCell : public Component {
    DESCRIBE(DynamicCell, Component)
public:
    /// Its index among the cells in use, and that of the item that it shows; -1 while it isn't in use.
    int ViewIndex = -1;
    int DataIndex = -1;

    /// Empties the cell.
    virtual void Clean() = 0;
};

/// Base of all recycling lists: a long list is shown with a few cells, which follow the view and are filled again. See
/// DynamicGridScroll and DynamicTableScroll, which screens derive from.
///
/// It stands on the object of a Grid, whose children are the cells; further ones are copies of these. The grid's
/// arrangement, Horizontal or Vertical, is the way in which the list goes. Each cell's object has the number of its
/// item as its name: "letters/0" shows the first one.
class DynamicScroll : public Component {
    DESCRIBE(DynamicScroll, Component)
public:
    /// The nearest one above when a template names none.
    Ref<ScrollView> scrollView;
    /// Stands below the view and gets the length of the whole list, so that the view scrolls as if all cells were
    /// there.
    Ref<Widget> placeholderWidget;
    /// How far the view may move, as a share of its length, until the cells follow. As much is filled on both sides.
    float thresholdFactor = 0.5f;
    /// Taken off the whole length.
    float padding = 0;

    virtual int GetItemCount() const = 0;
    /// Scrolls the item to the start of the view, in the next frame without new data.
    void MoveTo(int index);
    /// How far the view has been scrolled since the start.
    Vec2 GetClipOffset() const;
    /// True if any part of the cell's item is in the view; for IsFade, if the view cuts it.
    bool IsVisible(const DynamicCell& cell) const;
    bool IsFade(const DynamicCell& cell) const;

    /// How many cells there are at most.
    int GetCellLimit();
    /// The cells in use, in the order of their items.
    const std::vector<Ref<DynamicCell>>& GetActivates() const { return activates; }
    virtual const Class& GetCellClass() const = 0;

    void OnStarted() override;
    void OnLateFrame() override;

protected:
    virtual void FillCell(DynamicCell& cell, int dataIndex) = 0;
    /// Called when the number of items has changed: scrolls to the start of the list. Override it to call only
    /// LayOutCells if the list should keep its scroll position.
    virtual void Reposition();
    void LayOutCells();

    Grid& GetGrid() const { return *grid; }
    const Vec2& GetPanelSize() const { return panelSize; }
    /// The length of all items, along the list.
    float GetContentLength() const { return GetCellLength() * float(GetItemCount()); }

    /// To be called with new items; other cells are needed when there are more or fewer.
    void MarkAsDirty(bool hasOtherLength);
    /// Fills some of the cells in use.
    void Fill(int activeStartIndex, int dataStartIndex, int length);
    void Fill();

private:
    /// The range of items that are at least partly visible.
    struct Window {
        int first = 0, last = 0;
        bool cutsFirst = false, cutsLast = false;
    };
    Window GetWindow() const;
    bool IsVertical() const { return grid->arrangement == Arrangement::Vertical; }
    /// Along the list: lengths are those of the grid's arrangement.
    float Along(const Vec2& size) const { return IsVertical() ? size.y : size.x; }
    float GetCellLength() const { return IsVertical() ? grid->cellHeight : grid->cellWidth; }
    int GetViewLimit() const;

    void Measure();
    void Update();
    void ScrollToTarget();
    /// Moves the cells after the view when it has been scrolled far enough.
    void FollowView();
    bool ShowsGap(float offset) const;
    void MoveCells();
    /// Takes as many cells into use as the view needs.
    void Allocate();
    void ResizePlaceholder();
    DynamicCell& Use();
    void Retire();
    void Recycle(DynamicCell& cell);

    Ref<Grid> grid;
    Vec2 panelSize{0};
    Vec2 startClipOffset{0};
    Vec3 startPosition{0};
    Vec2 lastClipOffset{0};
    int firstDataIndex = 0;
    int moveTarget = -1;
    bool isDirty = false;
    bool needsLayout = true;
    std::vector<Ref<DynamicCell>> pool;
    std::vector<Ref<DynamicCell>> activates;
};

}  // namespace game
