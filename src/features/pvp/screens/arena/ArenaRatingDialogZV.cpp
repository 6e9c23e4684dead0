/*
 * Runs the card draw after an arena battle. Enabling the dialog shows the outcome and the ranks,
 * resets the cards and starts a countdown. A click or the end of the countdown leads to
 * OnCardClick, which accepts one draw each time the dialog is enabled. Once the drawn card's
 * animation has finished, the other cards open and the player can continue.
 */
#include "features/pvp/screens/arena/ArenaRatingDialogZV.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/rewards/RewardCardItem.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/ArenaManager.h"
#include "gamedata/PlayerData.h"
#include "shell/util/values/Awards.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaRatingDialogZV, m_VictoryGO, m_DefeatGO, m_PreRankLabel, m_CurrentRankLabel, m_TimerLabel,
                 m_ContinueTips, m_CardList, m_Timer, OnCardClick)

void ArenaRatingDialogZV::OnEnabled() {
    ShowOutcome(*m_VictoryGO, *m_DefeatGO);
    const ArenaInfo& info = *ArenaManager::Instance().Info;
    // Ranks count from 0. They are widened before 1 is added, so that the largest value can't
    // overflow.
    m_PreRankLabel->SetText(int64_t{info.preRank} + 1);
    m_CurrentRankLabel->SetText(int64_t{info.rank} + 1);

    // Reset the cards, because the dialog is reused for every battle.
    hasDrawn = DrawOk = false;
    for (const Ref<RewardCardItem>& card : m_CardList) card->Reset();
    SetShown(m_TimerLabel, true);
    m_ContinueTips->SetActive(false);
    timer = StartTask(Timer());
}

Task ArenaRatingDialogZV::Timer() {
    for (int32_t left = m_Timer; left >= 0; --left) {
        m_TimerLabel->SetText(left);
        co_await Seconds(1);
    }
    OnCardClick(GetRandom().Range(0, static_cast<int>(m_CardList.size())));
}

void ArenaRatingDialogZV::OnCardClick(int32_t index) {
    // The first draw counts. Later calls return here, before they can change a card or its prize.
    if (std::exchange(hasDrawn, true)) return;
    const bool hasPrize = SetRewardData(index);
    RewardCardItem& drawn = *m_CardList.at(index);
    // Set before the click below, which turns the card, so that the end of the animation finds its
    // handler.
    drawn.OnAnimFinished = {this, [this, index, hasPrize] { OnCardOpened(index, hasPrize); }};
    drawn.OnCardClick();
    for (const Ref<RewardCardItem>& card : m_CardList) card->DisableClick();
    // Ends the countdown after a player's click. If the countdown itself made the draw, this was
    // its last step.
    timer.Stop();
}

bool ArenaRatingDialogZV::SetRewardData(int32_t index) {
    const Value& list = Dot::Find("arena.info.reward", GetPlayerData());
    if (!list.As<List>()) {
        Debug::LogError("not find arena reward");
        return false;
    }
    const std::vector<ShowItemData> rewards = GameUtils::ParseAwardArr(list);
    if (rewards.size() != m_CardList.size()) Debug::LogError("arena awardcount error count={0}", rewards.size());
    if (rewards.empty()) return false;

    // The other cards show prizes that the player hasn't won, as long as there are any in the list.
    const size_t last = rewards.size() > m_CardList.size() ? 0 : rewards.size() - 1;
    size_t missed = 0;
    // The drawn card gets the first reward and the others take the next ones in turn. With rewards
    // A, B and C and card 1 drawn, the cards show B, A and C. With A and B alone, B is repeated.
    for (int32_t card = 0; card < std::ssize(m_CardList); ++card)
        m_CardList[card]->UIItem->SetItemData(rewards[card == index ? 0 : std::min(++missed, last)]);
    return true;
}

void ArenaRatingDialogZV::OnCardOpened(int32_t index, bool hasPrize) {
    SetShown(m_TimerLabel, false);
    StartTask(OpenOtherCard());
    m_ContinueTips->SetActive(true);
    // Set before the callback below, so that code run by it already sees the draw as done.
    DrawOk = true;
    onShownAnimCompleted();
    if (hasPrize) GameUtils::ShowAwardMsg(m_CardList[index]->UIItem->ItemData());
}

Task ArenaRatingDialogZV::OpenOtherCard() {
    co_await NextFrame();
    for (const Ref<RewardCardItem>& card : m_CardList) card->OpenCard();
}

}  // namespace game
