/*
 * Places children in a table in two passes. The first measures each child's box, scaled into the
 * parent's units, and widens its column and row to fit; the second walks the cells from a corner
 * chosen by the pivot and aligns each box in its cell. Both find column and row from the child's
 * number, so they must use the same perRow.
 */
#include "engine/ui/placement/TableLayout.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <algorithm>
#include <numeric>

namespace engine {

DESCRIBE_MEMBERS(TableLayout, columns, direction, padding, cellAlignment, pivot, Reposition)

void TableLayout::Place(const std::vector<SceneObject*>& children) {
    // Without children perRow could be 0 and size() - 1 would wrap round.
    if (children.empty()) return;
    const size_t perRow = columns > 0 ? columns : children.size();

    // The boxes count from each child's own place, so where it stands now doesn't matter.
    std::vector<Bounds> boxes;
    std::vector<float> widths(std::min(perRow, children.size()));
    std::vector<float> heights((children.size() - 1) / perRow + 1);
    for (size_t i = 0; i < children.size(); ++i) {
        Bounds box = GetWidgetBounds(*children[i], hideInactive ? Search::Active : Search::All);
        const Vec3& scale = children[i]->GetLocalScale();
        box = {box.centre * scale, box.extents * scale};
        float& width = widths[i % perRow];
        float& height = heights[i / perRow];
        width = std::max(width, box.Size().x);
        height = std::max(height, box.Size().y);
        boxes.push_back(box);
    }

    const Vec2 whole(std::reduce(widths.begin(), widths.end()) + 2 * padding.x * float(widths.size()),
                     std::reduce(heights.begin(), heights.end()) + 2 * padding.y * float(heights.size()));
    const Vec2 part = GetPivotOffset(pivot), align = GetPivotOffset(cellAlignment);
    const bool goesUp = direction == TableDirection::Up;
    // The cell's corner that the next one starts from: the top left one, or the bottom left one when rows go up.
    Vec2 corner = -part * whole + Vec2(0, goesUp ? 0 : whole.y);
    const float left = corner.x;
    for (size_t i = 0; i < children.size(); ++i) {
        const Vec2 cell(widths[i % perRow], heights[i / perRow]);
        // The lower left corner of the cell's inner room; when rows go down, corner is at the top,
        // so the full height comes off first.
        const Vec2 low = corner + padding - Vec2(0, goesUp ? 0 : cell.y + 2 * padding.y);
        const Vec2 room = cell - Vec2(boxes[i].Size());
        // A box 10 wide in a cell of 40 has 30 to spare; centred, it starts 15 in.
        MoveTo(*children[i], low + room * align - Vec2(boxes[i].Min()));
        corner.x += cell.x + 2 * padding.x;
        if ((i + 1) % perRow != 0) continue;
        corner = {left, corner.y + (goesUp ? 1.f : -1.f) * (cell.y + 2 * padding.y)};
    }
}

}  // namespace engine
