/*
 * Shows the result of a tower battle: the title and an empty reward area at once, the rewards half
 * a second later. Show runs whenever the dialog is enabled and starts DoDropAnimation, which
 * copies the new current layer from the player data to the manager, waits, fills in gold and
 * items, and lets the next button work. The rewards are read from the player data too.
 */
#include "features/campaigns/tower/InfiniteChallengeRatingDialogYQ.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/Label.h"
#include "features/battle/BattleResultScreenController.h"
#include "features/battle/rewards/BattleRewards.h"
#include "features/campaigns/tower/InfiniteChallengeManager.h"
#include "features/common/items/ItemRewardDynamicScroll.h"
#include "features/guide/GuideManager.h"
#include "gamedata/PlayerData.h"
#include "scenes/SceneLogic.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InfiniteChallengeRatingDialogYQ, m_ResultScreen, m_ItemRewardDynamicScroll, m_TitleLabel, m_GoldReward,
                 m_GoldMulLabel, m_NextBtn, OnExitClick, OnNextClick)

void InfiniteChallengeRatingDialogYQ::Show() {
    m_IsShowOver = false;
    // Read before DoDropAnimation replaces CurrentLayer, so the title and the next button go by
    // the layer that was just fought.
    const int32_t layer = InfiniteChallengeManager::Instance().Info->CurrentLayer;
    m_TitleLabel->SetText(Localizer::Format("ID_LEVEL_REWARD", layer));
    m_NextBtn->SetClickable(layer < InfiniteChallengeManager::Instance().Info->TopLayer);
    // Clears the gold and the items, so that earlier rewards aren't visible during the wait.
    m_GoldReward->SetText("");
    m_ItemRewardDynamicScroll->SetDataItems({});
    GuideManager::Instance().ExcuteEx(GetSceneObject());
    StartTask(DoDropAnimation());
}

Task InfiniteChallengeRatingDialogYQ::DoDropAnimation() {
    // The default of -1 marks a missing value; the manager then keeps its layer.
    const int32_t level = Dot::Integer("infiniteChallenge.currentLevel", GetPlayerData(), -1);
    if (level >= 0) InfiniteChallengeManager::Instance().Info->CurrentLayer = level;
    else Debug::LogError("search infiniteChallenge.currentLevel fail");

    co_await Seconds(0.5f);
    ShowRewards();
    onShownAnimCompleted();
    m_IsShowOver = true;
}

void InfiniteChallengeRatingDialogYQ::ShowRewards() {
    const Value& rewards = Dot::Find("infiniteChallenge.award", GetPlayerData());
    if (!rewards.As<List>()) return Debug::LogError("SearchDataByID<ArrayList>(infiniteChallenge.award)");

    ShowItemData gold;
    std::vector<ShowItemData> items;
    // Entries before the first multiplier count once: three entries with none, 2 and none get 1, 2
    // and 2.
    float multiple = 1;
    for (const Value& entry : *rewards.As<List>()) {
        ShowItemData reward = BattleRewards::ReadEntry(entry);
        // In the tower, a multiplier counts until an entry names another.
        multiple = reward.multiple = Dot::Single("mul", entry, multiple);
        if (reward.type == "res" && reward.id == "gold") gold = reward;
        else items.push_back(reward);
    }
    m_GoldReward->SetText(static_cast<int64_t>(gold.count));
    if (m_GoldMulLabel) m_GoldMulLabel->SetText(BattleRewards::FormatMultiple(gold.multiple));
    m_ItemRewardDynamicScroll->SetDataItems(std::move(items));
}

void InfiniteChallengeRatingDialogYQ::OnExitClick() {
    m_ResultScreen->Continue();
}

void InfiniteChallengeRatingDialogYQ::OnNextClick() {
    // Clicks have no effect until the rewards have been shown.
    if (m_IsShowOver) SceneLogic::GoToQuickCombatView();
}

}  // namespace game
