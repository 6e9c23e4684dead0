#pragma once

#include "core/Names.h"
#include "engine/ui/placement/TableLayout.h"

namespace game {

/// A table that places its children by the numbers that their names begin with, the largest first: "12_x" comes before
/// "3_y". Those without a number come last. No screen has it yet.
class UIIndexedNameSortedTable : public TableLayout {
    DESCRIBE(UIIndexedNameSortedTable, TableLayout)
protected:
    void Sort(std::vector<SceneObject*>& children) override;
};

}  // namespace game
