#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace game {

class RewardCardItem;

/// "ZVChallengeDungeonCardView": the cards of an altar. The player turns one card over, and then the others are shown.
class ChallengeDungeonCardController : public UIController {
    DESCRIBE(ChallengeDungeonCardController, UIController)
public:
    std::vector<Ref<RewardCardItem>> CardItemList;

    void OnCardClick(RewardCardItem* item);

    bool ShowUIBlocker() const override { return true; }
    void OnCancelButtonClick() override;
    Task OnAddToStack() override;

private:
    Task OpenOtherCard(Ref<RewardCardItem> picked);

    bool hasPicked = false;
    bool hasTurned = false;
};

}  // namespace game
