#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class BattleResultScreenController;
class ItemRewardDynamicScroll;

/// The result of a tower floor: its rewards, and buttons to leave or to continue with the next floor.
class InfiniteChallengeRatingDialogYQ : public RatingDialog {
    DESCRIBE(InfiniteChallengeRatingDialogYQ, RatingDialog)
public:
    Ref<BattleResultScreenController> m_ResultScreen;
    Ref<ItemRewardDynamicScroll> m_ItemRewardDynamicScroll;
    Ref<Label> m_TitleLabel;
    Ref<Label> m_GoldReward;
    /// Optional.
    Ref<Label> m_GoldMulLabel;
    Ref<Button> m_NextBtn;

    void Show();
    void OnExitClick();
    void OnNextClick();

    void OnEnabled() override { Show(); }

private:
    Task DoDropAnimation();
    void ShowRewards();

    bool m_IsShowOver = false;
};

}  // namespace game
