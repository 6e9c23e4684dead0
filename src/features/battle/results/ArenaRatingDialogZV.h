#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class RewardCardItem;

/// Rates an arena battle: the old and the new place, and three cards of which the player draws one. The server has
/// chosen the prize already, so whichever card is drawn shows it.
class ArenaRatingDialogZV : public RatingDialog {
    DESCRIBE(ArenaRatingDialogZV, RatingDialog)
public:
    Ref<SceneObject> m_VictoryGO;
    Ref<SceneObject> m_DefeatGO;
    Ref<Label> m_PreRankLabel;
    Ref<Label> m_CurrentRankLabel;
    Ref<Label> m_TimerLabel;
    Ref<SceneObject> m_ContinueTips;
    std::vector<Ref<RewardCardItem>> m_CardList;
    /// Seconds until a card is drawn for the player.
    int32_t m_Timer = 15;
    /// The drawn card has turned over.
    bool DrawOk = false;

    void OnCardClick(int32_t index);

    void OnEnabled() override;

private:
    Task Timer();
    /// False when there are no rewards to deal.
    bool SetRewardData(int32_t index);
    void OnCardOpened(int32_t index, bool hasPrize);
    Task OpenOtherCard();

    TaskHandle timer;
    bool hasDrawn = false;
};

}  // namespace game
