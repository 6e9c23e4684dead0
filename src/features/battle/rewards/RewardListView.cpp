/*
 * Shows the items of one battle, adding one every 0.2 seconds from the list at a data path.
 * SetDataID restarts the filling, SetRewards does the timing and each row reads its own entry.
 */
#include "features/battle/rewards/RewardListView.h"

#include "engine/base/Describe.h"
#include "features/battle/rewards/BattleRewards.h"
#include "features/common/items/UIShowItem.h"
#include "playerdata/widgets/DataLookup.h"

namespace game {

DESCRIBE_MEMBERS(RewardItem, m_GameItem)
DESCRIBE_MEMBERS(RewardListView)

void RewardItem::SetDataID(const std::string& dataId) {
    Super::SetDataID(dataId);
    const auto entry = DataLookup::GetLookupData<Value>(dataId);
    if (entry.As<Table>()) m_GameItem->SetItemData(BattleRewards::ReadEntry(entry));
}

void RewardListView::SetDataID(const std::string& dataId) {
    // A filling that is still under way must stop, or it would add rows to the new list.
    StopTasks();
    Clear();
    m_DataID = dataId;
    StartTask(SetRewards());
}

Task RewardListView::SetRewards() {
    for (size_t left = CountEntries(); left > 0; --left) {
        co_await Seconds(0.2f);
        AddOneCampaignReward();
    }
}

void RewardListView::AddOneCampaignReward() {
    // AddRow advances index, so the path has to be taken first.
    const std::string dataId = GetNextDataID();
    AddRow().SetDataID(dataId);
}

}  // namespace game
