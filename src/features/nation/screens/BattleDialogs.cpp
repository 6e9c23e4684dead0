/*
 * Fills the dialogs around a nation battle: the result, the rewards by rank, the special event and
 * the list of donors. The result and the donor list send a request while they are added to the
 * stack and fill their labels when the reply is in. The rewards come from the local templates and
 * need no request.
 */
#include "features/nation/screens/BattleDialogs.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "gamedata/templates/progress/EventTemplateManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationBattleResultController, OccupyCityNumEntrys)
DESCRIBE_MEMBERS(NationBattleRewardCellController, RankLabel, Items)
DESCRIBE_MEMBERS(NationBattleRewardDynamicScroll)
DESCRIBE_MEMBERS(NationBattleRewardController, DynamicScroll)
DESCRIBE_MEMBERS(NationBattleSpecialEventController, SuccessTick, FailTick, YesBtnGO, NOBtnGO, SureBtnGO, OnYesBtnClick,
                 OnCloseClick)
DESCRIBE_MEMBERS(NationDonateItemCell, PlayerNameLabel, PlayerLevelLabel, DonateLabel, PortraitUISprite)
DESCRIBE_MEMBERS(NationBattleDonateListController, MyRankLabel, MyDonateLabel, DonateCellArray)

Task NationBattleResultController::OnAddToStack() {
    Nation().GetTerritoryInfo();
    listeners.Add(NationManager::TerritoryDataId, this, &Self::OnTerritoryListListener);
    co_await Super::OnAddToStack();
}

void NationBattleResultController::OnTerritoryListListener() {
    // Entry i shows the nation at position i of NameArr, so the entries must be in that order. A
    // fourth entry would make at() throw.
    for (size_t i = 0; i < OccupyCityNumEntrys.size(); ++i) {
        const int32_t cities = Nation().TerritoryList->CountOwnedBy(NationUtil::NameArr.at(i));
        OccupyCityNumEntrys[i]->SetText(Localizer::Format("ID_NATION_CITIES_HELD", cities));
    }
}

void NationBattleRewardCellController::Fill(const Item& award) {
    // Ranks 4 to 10 give "4-10", equal bounds of 1 give "1", and a top of 11 with a negative lower
    // bound gives "11+", a range without end.
    std::string ranks = ToText(award->rank_top);
    if (award->rank_down < 0) ranks += "+";
    else if (award->rank_down != award->rank_top) ranks += "-" + ToText(award->rank_down);
    RankLabel->SetText(ranks);
    std::vector<ShowItemData> rewards{{"res", "hc", double(award->hc)},
                                      {"res", "gold", double(award->gold)},
                                      {"res", "arena-gold", double(award->arena_gold)}};
    // The list above always has all three currencies; those that this rank doesn't get are dropped
    // here.
    std::erase_if(rewards, [](const ShowItemData& reward) { return reward.count <= 0; });
    UIShowItem::Fill(Items, rewards);
}

Task NationBattleRewardController::OnAddToStack() {
    co_await Super::OnAddToStack();
    DynamicScroll->SetDataItems(EventTemplateManager::Instance().GetArenaAwardTemplates());
}

void NationBattleSpecialEventController::ShowResult(const Value& result) {
    // After a failed request the answer buttons stay, so the player can choose again.
    if (!result) return;
    // 0 is success and 1 is failure. A missing result becomes -1, which is logged and shows
    // neither tick, but the player still gets the button to leave.
    const int32_t outcome = Dot::Integer("nation.eventResult", result, -1);
    if (outcome != 0 && outcome != 1) Debug::LogError("nation.eventResult error {0}", outcome);
    SuccessTick->SetActive(outcome == 0);
    FailTick->SetActive(outcome == 1);
    YesBtnGO->SetActive(false);
    NOBtnGO->SetActive(false);
    SureBtnGO->SetActive(true);
}

void NationDonateItemCell::Fill(const NationDonateData& donor) {
    PlayerNameLabel->SetText(donor.Name);
    PlayerLevelLabel->SetText(donor.Level);
    DonateLabel->SetText(donor.WeekDonate);
    PortraitUISprite->SetSpriteName(donor.Portrait);
}

Task NationBattleDonateListController::OnAddToStack() {
    Nation().DonateRank({this, &Self::UpdateUI});
    co_await Super::OnAddToStack();
}

void NationBattleDonateListController::UpdateUI(const Value& result) {
    const Value& donate = Dot::Find("nation.donate", result);
    // Without this data the dialog stays as it is.
    if (!donate) return;
    const List donors = Dot::Array("rankList", donate);
    // The shorter of the two lists decides: donors beyond the last cell are left out, and with
    // fewer donors the remaining cells aren't touched.
    for (size_t i = 0; i < std::min(donors.Size(), DonateCellArray.size()); ++i) {
        const Value& donor = donors[i];
        SetShown(DonateCellArray[i], true);
        DonateCellArray[i]->Fill({Dot::String("name", donor, ""), Dot::Integer("level", donor, 0),
                                  Dot::String("portrait", donor, ""), Dot::Integer("weekDonate", donor, 0)});
    }
    MyRankLabel->SetText(Dot::Integer("myRank", donate, 0));
    MyDonateLabel->SetText(Dot::Integer("myDonate", donate, 0));
}

}  // namespace game
