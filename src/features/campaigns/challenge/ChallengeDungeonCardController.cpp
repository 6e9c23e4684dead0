#include "features/campaigns/challenge/ChallengeDungeonCardController.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Numbers.h"
#include "features/battle/rewards/RewardCardItem.h"
#include "features/campaigns/challenge/ChallengeDungeonMap.h"
#include "features/common/items/UIShowItem.h"
#include "gamedata/PlayerData.h"
#include "gamedata/ShowItemData.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChallengeDungeonCardController, CardItemList, OnCardClick)

Task ChallengeDungeonCardController::OnAddToStack() {
    // Reset the cards, because the screen is reused for the next altar.
    hasPicked = hasTurned = false;
    for (const Ref<RewardCardItem>& card : CardItemList) card->Reset();
    co_await Super::OnAddToStack();
}

/// The won reward and then those on the other cards, for the node on which the hero stands. Without "cards", there is
/// only the won one, which goes into the bag.
static std::vector<ShowItemData> GetCards() {
    const ChallengeDungeonMap level(ToText(ChallengeDungeonMap::GetCurLevel()));
    const Value& altar = Dot::Find(level.GetPath("campaigns." + level.GetCurStandNodeId()), GetPlayerData());
    std::vector<ShowItemData> rewards;
    for (const Value& reward : Dot::Array("cards", altar, Dot::Array("reward", altar)))
        rewards.emplace_back().SetData(reward);
    return rewards;
}

void ChallengeDungeonCardController::OnCardClick(RewardCardItem* item) {
    const std::vector<ShowItemData> rewards = GetCards();
    if (rewards.empty() || std::exchange(hasPicked, true)) return;
    // The server has already chosen the reward, so it is shown on whichever card the player picks.
    std::vector<Ref<UIShowItem>> faces{item->UIItem};
    for (const Ref<RewardCardItem>& card : CardItemList) {
        if (card != item) faces.push_back(card->UIItem);
    }
    UIShowItem::Fill(faces, rewards);
    item->OnCardClick();
    for (const Ref<RewardCardItem>& card : CardItemList) card->DisableClick();
    item->OnAnimFinished = {this, [this, picked = Ref(item)] { StartTask(OpenOtherCard(picked)); }};
}

void ChallengeDungeonCardController::OnCancelButtonClick() {
    // A player who leaves without a pick would never learn what was won.
    if (!hasPicked && !GetCards().empty()) return OnCardClick(CardItemList.at(0).Get());
    // The first tap of a double tap only turns the card.
    if (hasPicked && !hasTurned) return;
    Super::OnCancelButtonClick();
}

Task ChallengeDungeonCardController::OpenOtherCard(Ref<RewardCardItem> picked) {
    hasTurned = true;
    co_await Seconds(0.5f);
    for (const Ref<RewardCardItem>& card : CardItemList) {
        const bool hasReward = card->UIItem->GetSceneObject().IsActive();
        if (card != picked && hasReward) card->OpenCard();
    }
}

}  // namespace game
