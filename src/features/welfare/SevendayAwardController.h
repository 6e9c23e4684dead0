#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/tasks/RewardStageData.h"

namespace engine {
class Button;
class Label;
class ScrollView;
}  // namespace engine

namespace game {

/// The gift for one login day.
class SevendayAwardItem : public Component {
    DESCRIBE(SevendayAwardItem, Component)
public:
    std::vector<Ref<UIShowItem>> Items;
    Ref<Button> Btn;
    Ref<Label> BtnLabel;
    Ref<Label> DayOrderLabel;

    void SetUI(const RewardStageData& data);
    void OnReceiveBtnClick();

private:
    RewardStageData StageDta;
};

/// The page with a gift for each of the first seven days on which the player logs in.
class SevendayAwardController : public Component {
    DESCRIBE(SevendayAwardController, Component)
public:
    static constexpr int32_t ActivityId = 6001;

    static int32_t LoginDayCount();
    /// True if the day's gift was claimed.
    static bool GetReceiveState(int32_t day);
    static bool GetReceiveable();

    std::vector<Ref<SevendayAwardItem>> Items;
    Ref<engine::ScrollView> ScrollView;

    void Show();
    void OnStarted() override;
};

}  // namespace game
