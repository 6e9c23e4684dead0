#pragma once

#include "features/common/items/UIShowItem.h"
#include "features/tasks/RewardStageData.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

/// The page with the gifts for Saturday and Sunday.
class WeekendAwardController : public Component {
    DESCRIBE(WeekendAwardController, Component)
public:
    static constexpr int32_t ActivityId = 6002;

    /// True if the stage's gift was claimed.
    static bool GetReceiveState(int32_t id);
    static bool GetReceiveable();

    Ref<UIShowItem> SatAward;
    Ref<Button> SatBtn;
    Ref<Label> SatBtnLabel;
    Ref<UIShowItem> SundayAward;
    Ref<Button> SundayBtn;
    Ref<Label> SundayBtnLabel;

    void UpdateButtons();
    void OnSatReceiveClick();
    void OnSundayReceiveClick();

    void OnStarted() override;
    /// The day may have changed since the page was last shown.
    void OnEnabled() override { UpdateButtons(); }

private:
    void OnReceive(int weekday);
};

}  // namespace game
