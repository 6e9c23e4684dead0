#pragma once

#include "engine/ui/placement/ChildLayout.h"
#include "engine/ui/widgets/Widget.h"

namespace engine {

ENUM(TableDirection, Down, Up)

/// Places children in rows and columns that are as large as their widgets.
class TableLayout : public ChildLayout {
    DESCRIBE(TableLayout, ChildLayout)
public:
    /// 0 puts all into one row.
    int columns = 0;
    /// Where the next row goes.
    TableDirection direction = TableDirection::Down;
    /// Free room on each side of a child.
    Vec2 padding{0};
    /// Where a child stands in a cell that is larger.
    Pivot cellAlignment = Pivot::TopLeft;
    /// Which point of the whole lies at the object's place.
    Pivot pivot = Pivot::TopLeft;

protected:
    void Place(const std::vector<SceneObject*>& children) override;
};

}  // namespace engine
