#pragma once

#include "features/battle/rewards/GridListView.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class RewardListView;

/// The rewards of one battle of a sweep.
class CampaignRewardsItem : public GridListItem {
    DESCRIBE(CampaignRewardsItem, GridListItem)
public:
    Ref<Label> m_indexLabel;
    Ref<RewardListView> m_RewardListView;
    Ref<Label> m_EXP;
    Ref<Label> m_Gold;

    void SetIndex(int32_t index) override;
    void SetDataID(const std::string& dataId) override;
};

/// The battles of a sweep, which appear one after the other. The list shows four rows and scrolls automatically.
class CampaignRewardsList : public GridListView {
    DESCRIBE(CampaignRewardsList, GridListView)
public:
    /// Blocks touches until the list is complete.
    Ref<SceneObject> m_Collider;
    /// Shown when the list is complete.
    Ref<SceneObject> m_OverEffect;

    Task SetRewards();
    void AddOneCampaignReward();

    void ScrollToFrame(int32_t frames) override;
    void Clear() override;

private:
    Task DoMove(int32_t frames);

    int32_t m_Count = 0;
};

}  // namespace game
