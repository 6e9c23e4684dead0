/*
 * Drives the arena's main screen with data held by the ArenaManager. Opening the screen sets up
 * the opponent cells, and while it has the focus a listener writes the rank, the remaining
 * challenges and the awards. A challenge passes checks on the player's level, the times left and a
 * dart transfer before the manager starts it. Purchases ask for confirmation and then go through
 * the manager.
 */
#include "features/pvp/screens/arena/ArenaHudUI.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "features/alliance/AllianceUtil.h"
#include "features/battle/BattleReadyHudController.h"
#include "features/common/items/UIShowItem.h"
#include "features/pvp/ArenaManager.h"
#include "features/pvp/ArenaUtil.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "playerdata/vip/VIPTemplateManager.h"
#include "render/settings/RenderSettingsManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/messages/OfferTopUp.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ArenaHudUI, rankLabel, timesLabel, logRedPoint, challengers, awardItems, OnAdjustTeamClick,
                 OnFormationClick, OnRefreshClick, OnBuyTimesClick, OnRefreshCooldownClick, OnAwardClick, OnRankClick,
                 OnLogClick, OnRulesClick, OnStoreClick)

static constexpr char kViewName[] = "ArenaHudUI";
static constexpr char kRenderSettings[] = "ArenaRenderSetting";
static constexpr int32_t kRankedPlaces = 10000;

static constexpr int32_t kConfirmCooldown = 902017;
static constexpr int32_t kConfirmPurchase = 902123;

static int32_t GetDailyTimes() {
    return VIPTemplateManager::Instance().GetTotalNum(VIPPrivilegeKey::ArenaTimes);
}

// The sum is done in 64 bits so that it can't overflow. With 5 daily times, 2 bought and 3 used, 4
// remain.
static int64_t GetRemainingTimes() {
    const ArenaInfo& info = *ArenaManager::Instance().Info;
    return int64_t{GetDailyTimes()} + info.buyTimes - info.usedTimes;
}

Task ArenaHudUI::OnAddToStack() {
    timesLabel->SetText("");
    rankLabel->SetText("");
    // Reading the flag also clears it, so only the first opening of this object asks the manager
    // for the info here.
    if (std::exchange(IsFirstOpen, false)) ArenaManager::Instance().GetInfo();
    for (size_t i = 0; i < challengers.size(); ++i) {
        challengers[i]->onChallenge = {this, &ArenaHudUI::OnChallengeButtonClick};
        challengers[i]->onCheck = {this, &ArenaHudUI::OnCheckPlayerClick};
        // Each cell gets its own path, "arena.challengeList[0]" for the first, after both
        // callbacks are in place. OnRemoveFromStack calls Clean on the same cells.
        challengers[i]->Register(Format("arena.challengeList[{0}]", i));
    }
    // In this class only OnCancelButtonClick takes the name out again. OnRemoveFromStack leaves it
    // in.
    GlobalMenuManager::PushCache(kViewName);
    co_await Super::OnAddToStack();
    // The record comes with the fight, after which the hall opens again.
    hasNewRecord = ArenaManager::Instance().HightestInfo.has_value();
}

Task ArenaHudUI::OnRemoveFromStack() {
    for (const auto& cell : challengers) cell->Clean();
    co_await Super::OnRemoveFromStack();
}

void ArenaHudUI::OnFocus() {
    Super::OnFocus();
    GameDataLumoxManager::Instance().RegisterListener(ArenaManager::InfoDataId,
                                                      {this, &ArenaHudUI::OnArenaInfoListener});
    // ArenaLogUI clears this flag as it opens, and the red point follows at the next focus here.
    logRedPoint->SetActive(ArenaManager::Instance().IsRankChanged);
    // Clearing the flag on reading keeps the record screen from opening again when the focus comes
    // back from it.
    if (std::exchange(hasNewRecord, false)) OpenView("ArenaHighestRankUI");
    // Both team buttons set this flag. The first focus after them puts the arena's render settings
    // back, if the manager exists and has them.
    if (!std::exchange(IsCombatReadyOpen, false)) return;
    RenderSettingsManager* looks = RenderSettingsManager::Instance();
    if (looks && looks->HasRenderSettings(kRenderSettings)) looks->SetActiveRenderSettings(kRenderSettings);
}

void ArenaHudUI::OnBlur() {
    GameDataLumoxManager::Instance().UnRegisterListener(ArenaManager::InfoDataId,
                                                        {this, &ArenaHudUI::OnArenaInfoListener});
    Super::OnBlur();
}

void ArenaHudUI::OnCancelButtonClick() {
    GlobalMenuManager::RemoveCache(kViewName);
    Close();
}

// The player's standing

void ArenaHudUI::OnArenaInfoListener(const std::string&, INodeData&) {
    const int32_t rank = ArenaManager::Instance().Info->rank;
    // Ranks count from 0, so rank 0 reads "1" and 9999 reads "10000". A rank of 10000 or -1 reads
    // "10000+".
    rankLabel->SetText(rank < 0 || rank >= kRankedPlaces ? "10000+" : ToText(rank + 1));
    ShowTimes(GetRemainingTimes());
    // Awards go by place, counted from 1. The limit keeps the addition from overflowing at
    // INT32_MAX.
    ShowRankAward(std::min(rank, INT32_MAX - 1) + 1);
}

void ArenaHudUI::ShowTimes(int64_t remaining) {
    timesLabel->SetText(Format("{0}/{1}", remaining, GetDailyTimes()));
}

void ArenaHudUI::ShowRankAward(int32_t place) {
    const auto bracket = EventTemplateManager::Instance().GetArenaAwardTemplate(place);
    UIShowItem::Fill(awardItems, bracket ? ArenaUtil::GetShownAwards(*bracket) : std::vector<ShowItemData>());
}

// Opponents

void ArenaHudUI::OnChallengeButtonClick(const ArenaChallenger& opponent) {
    ArenaManager& arena = ArenaManager::Instance();
    // Checked first because the read below falls back to 0, which would tell the player that the
    // level is too low when the data is missing.
    if (!Dot::Find("level", GetPlayerData()))
        return Debug::LogError("OnChallengeButtonClick: search player level failed");
    if (Dot::Integer("level", GetPlayerData(), 0) < arena.Config->minLevel)
        return MenuManager::Alert("ID_CONDITION_CHALLENGE_LEVEL", arena.Config->minLevel);
    // With no times left the click leads to the purchase. The opponent isn't kept, so buying
    // doesn't start the fight.
    if (GetRemainingTimes() < 1) return OnBuyTimesClick();
    if (AllianceUtil::GetIsInTransferDart("ID_ARENA")) return;
    arena.StartChallenge(opponent.uid, opponent.rank);
}

void ArenaHudUI::OnCheckPlayerClick(const ArenaChallenger& opponent) {
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(opponent.charId);
    const std::string alliance =
        opponent.allianceName.empty() ? Localizer::GetString("ID_ARENA_NO_ALLIANCE") : opponent.allianceName;
    const Table card{{"name", opponent.name},
                     {"icon", hero ? hero->icon : ""},
                     {"level", opponent.level},
                     {"allianceName", alliance}};
    OpenView("ZVCheckPlayerFormationInfoUI", Table{{"mainData", card},
                                                   {"uid", opponent.uid},
                                                   {"type", "arena"},
                                                   {"data_type", "mirror"},
                                                   {"data", Table{{"ranking", opponent.rank}}}});
}

void ArenaHudUI::OnRefreshClick() {
    ArenaManager::Instance().RefreshChallengers();
}

// The team

void ArenaHudUI::OnAdjustTeamClick() {
    ArenaManager& arena = ArenaManager::Instance();
    IsCombatReadyOpen = true;
    // The callback captures the manager and not this screen, and uses the rating alone.
    BattleReadyHudController::OpenTeam(arena.Config->teamName,
                                       {&arena, [&arena](std::string, int32_t rating) { arena.SaveTeam(rating); }});
}

void ArenaHudUI::OnFormationClick() {
    IsCombatReadyOpen = true;
    BattleReadyHudController::Open(eBattleType::ArenaBattle);
}

// Purchases

void ArenaHudUI::OnBuyTimesClick() {
    // The price is compared with the player's diamonds before the question is asked. BuyTimes
    // doesn't compare them again.
    const int32_t cost = ArenaManager::Instance().Info->buyCost;
    if (BalanceResourceUtil::GetUserDiamond() < cost) return OfferTopUp();
    AskToConfirm(kConfirmPurchase, {{"0", cost}}, {this, &ArenaHudUI::BuyTimes});
}

void ArenaHudUI::BuyTimes() {
    // The count is taken before the request, so 0 left becomes 1 on a successful reply, whatever
    // Info holds by then. A refusal leaves the label as it is.
    const auto onReply = [this, remaining = GetRemainingTimes() + 1](bool isBought) {
        if (isBought) ShowTimes(remaining);
    };
    ArenaManager::Instance().BuyChallengeTimes({this, onReply});
}

void ArenaHudUI::OnRefreshCooldownClick() {
    const auto& cost = ArenaManager::Instance().Config->refreshCooldownCost;
    // Without a configured cost the question names 0, and RefreshCooldown skips its diamond check.
    AskToConfirm(kConfirmCooldown, {{"0", cost ? cost->HC : 0}}, {this, &ArenaHudUI::RefreshCooldown});
}

void ArenaHudUI::RefreshCooldown() {
    const auto& cost = ArenaManager::Instance().Config->refreshCooldownCost;
    if (cost && BalanceResourceUtil::GetUserDiamond() < cost->HC) return OfferTopUp();
    ArenaManager::Instance().RefreshCooldown({});
}

}  // namespace game
