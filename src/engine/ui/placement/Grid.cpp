/*
 * Turns each child's number into steps along and across the lines, then shifts all by the pivot's
 * share of the way to the last cell.
 */
#include "engine/ui/placement/Grid.h"

#include "engine/base/Describe.h"

namespace engine {

DESCRIBE_MEMBERS(Grid, arrangement, cellWidth, cellHeight, maxPerLine, pivot, Reposition)

void Grid::Place(const std::vector<SceneObject*>& children) {
    const Vec2 cell(cellWidth, cellHeight);
    if (arrangement == Arrangement::CellSnap) {
        for (SceneObject* child : children)
            MoveTo(*child, glm::roundEven(Vec2(child->GetLocalPosition()) / cell) * cell);
        return;
    }

    const int count = int(children.size());
    const int perLine = maxPerLine > 0 ? std::min(maxPerLine, count) : count;
    // Must come before the divisions, as perLine is 0 here.
    if (count == 0) return;
    const Vec2 last(perLine - 1, (count - 1) / perLine);
    auto placeOf = [&](const Vec2& alongAndAcross) {
        const bool isHorizontal = arrangement == Arrangement::Horizontal;
        const Vec2 column = isHorizontal ? alongAndAcross : Vec2(alongAndAcross.y, alongAndAcross.x);
        return Vec2(column.x, -column.y) * cell;
    };
    const Vec2 part = GetPivotOffset(pivot);
    // Lines go down while pivots count from the bottom, so 1 - part.y turns the share round:
    // nothing for a top pivot, all of it for a bottom one.
    const Vec2 origin = placeOf(last) * Vec2(part.x, 1 - part.y);
    for (int i = 0; i < count; ++i) MoveTo(*children[i], placeOf({i % perLine, i / perLine}) - origin);
}

}  // namespace engine
