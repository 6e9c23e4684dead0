#pragma once

#include "features/battle/rewards/GridListView.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class RewardListView;

/// What one swept battle has brought.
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

/// The battles of a sweep. They pop in one after the other, and the list, which is four rows high, scrolls along.
class CampaignRewardsList : public GridListView {
    DESCRIBE(CampaignRewardsList, GridListView)
public:
    /// Keeps fingers from the list while it fills.
    Ref<SceneObject> m_Collider;
    /// Shown when all rows are in.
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
