#pragma once

#include "engine/ui/placement/ChildLayout.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

/// Whether lines go to the right or down; a snapping grid moves each child to the nearest cell.
ENUM(Arrangement, Horizontal, Vertical, CellSnap)

/// Places children in cells of one size, from the top left on.
class Grid : public ChildLayout {
    DESCRIBE(Grid, ChildLayout)
public:
    Arrangement arrangement = Arrangement::Horizontal;
    float cellWidth = 200;
    float cellHeight = 200;
    /// How many cells make a line; 0 puts all into one.
    int maxPerLine = 0;
    /// Which cell lies at the object's position: the first for TopLeft, the last for BottomRight, or a point between
    /// the two.
    Pivot pivot = Pivot::TopLeft;

protected:
    void Place(const std::vector<SceneObject*>& children) override;
};

}  // namespace engine
