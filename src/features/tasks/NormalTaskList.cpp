/*
 * Orders the player's tasks and turns them into rows for the grid. The order is set up at the
 * start, and RealDrawList then receives the items to draw.
 */
#include "features/tasks/NormalTaskList.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "features/guide/GuideManager.h"
#include "features/tasks/TaskSystem.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UINormalTaskScrollItem, m_Item)
DESCRIBE_MEMBERS(UINormalTaskScroll)
DESCRIBE_MEMBERS(UINormalTaskScrollListLogicDataLookup, m_GridScroll, m_DefaultTip)

static auto GetSortKey(const Table& task, int32_t pinnedId) {
    const int32_t id = Dot::Integer("task_id", task, 1);
    const std::string state = Dot::String("state", task, TaskSystem::RUNNING);
    return std::tuple(id != pinnedId, state != TaskSystem::FINISHED, state != TaskSystem::RUNNING, state, id);
}

void UINormalTaskScrollListLogicDataLookup::OnStarted() {
    const GuideRow step = GetPendingGuideStep();
    const int32_t pinnedId = step && step->IsInView("NewTask_Stretch") ? step->GetTask() : 0;
    SortingComparison = [pinnedId](const Table& a, const Table& b) {
        const auto order = GetSortKey(a, pinnedId) <=> GetSortKey(b, pinnedId);
        return order < 0 ? -1 : int(order > 0);
    };
    Super::OnStarted();
}

void UINormalTaskScrollListLogicDataLookup::RealDrawList(const std::vector<Item>& items) {
    std::vector<UINormalTaskScrollItemData> rows;
    for (const Item& item : items) rows.push_back({GetItemDataIDFromKey(item.key), int32_t(rows.size())});
    // Asked before the rows are moved into the grid.
    if (m_DefaultTip) m_DefaultTip->SetActive(rows.empty());
    if (m_GridScroll) m_GridScroll->SetDataItems(std::move(rows));
}

}  // namespace game
