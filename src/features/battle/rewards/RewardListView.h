#pragma once

#include "features/battle/rewards/GridListView.h"

namespace game {

class UIShowItem;

class RewardItem : public GridListItem {
    DESCRIBE(RewardItem, GridListItem)
public:
    Ref<UIShowItem> m_GameItem;

    void SetDataID(const std::string& dataId) override;
};

/// The items of one battle, which appear one after the other.
class RewardListView : public GridListView {
    DESCRIBE(RewardListView, GridListView)
public:
    /// Clears the list and shows the data at this path.
    void SetDataID(const std::string& dataId);
    Task SetRewards();
    void AddOneCampaignReward();
};

}  // namespace game
