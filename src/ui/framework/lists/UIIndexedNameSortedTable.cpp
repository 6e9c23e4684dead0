/*
 * Orders a table's children by the number before the first underscore in their names, unless a
 * custom sort is set.
 */
#include "ui/framework/lists/UIIndexedNameSortedTable.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"

#include <algorithm>
#include <functional>

namespace game {

DESCRIBE_MEMBERS(UIIndexedNameSortedTable)

/// None counts as less than any number.
static std::optional<int32_t> GetIndex(const SceneObject* child) {
    // "12_x" is cut at index 2 to "12"; without an underscore, find gives npos and the whole name
    // is parsed.
    return ParseInt32(child->GetName().substr(0, child->GetName().find('_')));
}

void UIIndexedNameSortedTable::Sort(std::vector<SceneObject*>& children) {
    if (onCustomSort) return Super::Sort(children);
    // Being stable, it leaves children with equal numbers, or with none, in the order they came
    // in.
    std::ranges::stable_sort(children, std::greater(), GetIndex);
}

}  // namespace game
