#include "features/campaigns/challenge/ChallengeDungeonCardController.h"

#include "engine/base/Describe.h"
#include "features/battle/rewards/RewardCardItem.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(ChallengeDungeonCardController, CardItemList, OnCardClick)

Task ChallengeDungeonCardController::OnAddToStack() {
    // The screen is kept for the next altar.
    hasPicked = false;
    for (const Ref<RewardCardItem>& card : CardItemList) card->Reset();
    co_await Super::OnAddToStack();
}

void ChallengeDungeonCardController::OnCardClick(RewardCardItem* item) {
    if (std::exchange(hasPicked, true)) return;
    item->OnCardClick();
    for (const Ref<RewardCardItem>& card : CardItemList) card->DisableClick();
    item->OnAnimFinished = {this, [this, picked = Ref(item)] { StartTask(OpenOtherCard(picked)); }};
}

Task ChallengeDungeonCardController::OpenOtherCard(Ref<RewardCardItem> picked) {
    co_await Seconds(0.5f);
    for (const Ref<RewardCardItem>& card : CardItemList) {
        if (card != picked) card->OpenCard();
    }
}

}  // namespace game
