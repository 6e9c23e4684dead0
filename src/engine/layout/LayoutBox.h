#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

#include <array>
#include <string>
#include <vector>

namespace engine {

/// How a box places its children. Cells are only given their size: the Grid beside the box places them.
ENUM(BoxFlow, Column, Row, Stack, Grid, Cells)

ENUM(BoxAlign, Start, Center, End)

/// Where a box lies in its parent: at a side or corner, in the parent's flow, over all of it, or wherever it was put.
/// A Screen box has the size of the display.
ENUM(BoxPlace, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight, Flow, Fill, Free, Screen)

/// Sets the size of the widget on its object, and the positions of the boxes on its children. The layout runs again in
/// a frame in which a text has changed or a child was shown, hidden, added or removed; hidden children take no room.
///
/// Children of a stack and those with a place of their own stay where code has moved them.
class LayoutBox : public Component {
    DESCRIBE(LayoutBox, Component)
public:
    BoxFlow flow = BoxFlow::Column;
    /// 0 for the size of the content or, across the parent's flow, all the room that there is.
    int width = 0;
    int height = 0;
    int minWidth = 0;
    int minHeight = 0;
    /// Its share of the room that is left in a row or column.
    float grow = 0;
    /// Never stretched beyond its content.
    bool tight = false;
    int gap = 0;
    int padX = 0;
    int padY = 0;
    /// The alignment of children that are smaller than the room.
    BoxAlign alignX = BoxAlign::Center;
    BoxAlign alignY = BoxAlign::Start;
    /// For BoxFlow::Grid; 0 for as many as fit.
    int columns = 0;
    BoxPlace at = BoxPlace::Flow;
    /// Added to its position, with y up.
    int x = 0;
    int y = 0;

    /// Lays out all boxes that this one is connected with, now.
    void LayOut();
    /// True if it places all children of its object, so that a Grid or TableLayout beside it needn't.
    bool PlacesChildren() const;
    /// Runs in each frame: lays out the visible boxes whose content has changed.
    static void LayOutChanged();

    void OnEnabled() override;

private:
    /// The working state along one axis; 0 is to the right and 1 down.
    struct Extent {
        float needed = 0;
        /// A box inside it takes all the space that is left.
        bool isGreedy = false;
        float start = 0;
        float length = 0;
    };

    LayoutBox* GetParentBox() const;
    size_t HashContent() const;
    void CollectItems();
    bool TakesRoom() const { return at == BoxPlace::Flow && GetSceneObject().IsActive(); }
    bool FlowsAlong(int axis) const { return flow == (axis == 0 ? BoxFlow::Row : BoxFlow::Column); }
    bool ScrollsAlong(int axis) const;
    int FixedLength(int axis) const { return axis == 0 ? width : height; }
    float Padding(int axis) const { return float(axis == 0 ? padX : padY); }
    float Alignment(int axis) const { return float(axis == 0 ? alignX : alignY) / 2; }
    float Weight(int axis) const;
    Vec2 GetPivotOffset() const;

    void Measure(int axis);
    float MeasureText(int axis);
    float MeasureItems(int axis) const;
    float LongestItem(int axis) const;

    void Arrange(int axis);
    void ArrangeInLine(int axis, float room);
    void ArrangeInGrid(int axis, float room);
    void ArrangeCells(int axis);
    void ArrangeAtPlace(LayoutBox& item, int axis) const;
    void Fit(int axis, float start, float room, float alignment, bool stretches);

    void ApplySize();
    void ApplyPlace(const LayoutBox& parent);

    /// The position and size from the last layout. Copies keep them, to detect a different result.
    Vec2 givenPlace{0};
    Vec2 givenSize{0};

    std::array<Extent, 2> extents;
    /// Only valid during a layout.
    std::vector<LayoutBox*> items;
    /// The length of all items along the axis that was measured last, with the padding.
    float contentLength = 0;
    int columnCount = 1;
    size_t contentHash = 0;
    size_t measuredTextHash = 0;
    Vec2 textSize{0};
    bool isListed = false;
};

}  // namespace engine
