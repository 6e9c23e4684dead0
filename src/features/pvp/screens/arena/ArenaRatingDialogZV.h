#pragma once

#include "features/battle/results/RatingDialog.h"

namespace engine {
class Label;
}  // namespace engine

namespace game {

class RewardCardItem;

/// The result of an arena battle: the old and the new rank, and three cards of which the player draws one. The server
/// has already chosen the prize, so every card would show the same one.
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
    /// The time in seconds after which a card is drawn automatically.
    int32_t m_Timer = 15;
    /// True when the drawn card has been turned over.
    bool DrawOk = false;

    void OnCardClick(int32_t index);

    void OnEnabled() override;

private:
    Task Timer();
    /// False if there are no rewards.
    bool SetRewardData(int32_t index);
    void OnCardOpened(int32_t index, bool hasPrize);
    Task OpenOtherCard();

    TaskHandle timer;
    bool hasDrawn = false;
};

}  // namespace game
