/*
 * Shows how much of the map each nation holds, and the map itself with its battles.
 * NationTerritoryController requests the territories and updates the shares when they arrive.
 * NationBattleEntryController extends that listener: it runs the base version first, then sets the
 * territories' state and fills their cells. Cells and taps use the same index into the shared
 * TerritoryList, so their order must match.
 */
#include "features/nation/screens/TerritoryScreens.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "platform/chat/ChatManager.h"
#include "service/Hub.h"
#include "ui/common/progress/GetShare.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationOccupancyEntry, percentLabel, progressBar)
DESCRIBE_MEMBERS(NationTerritoryController, OccupancyEntrys, OnGotoCombatClick)
DESCRIBE_MEMBERS(NationTerritoryItemCell, BattleFlag, HPBar, LeaderPosTable)
DESCRIBE_MEMBERS(NationBattleEntryController, ChatHint, TerritoryGOs, OnTerritoryItemClick, OnDonateRankListClick,
                 OnBattleRewardBtnClick, OnChatBtnClick, OnFriendBtnClick)

Task NationTerritoryController::OnAddToStack() {
    Nation().GetTerritoryInfo();
    listeners.Add(NationManager::TerritoryDataId, this, &Self::OnTerritoryListListener);
    co_await Super::OnAddToStack();
}

void NationTerritoryController::OnTerritoryListListener() {
    const NationTerritoryList& map = *Nation().TerritoryList;
    for (size_t i = 0; i < OccupancyEntrys.size(); ++i) {
        const std::string_view name = NationUtil::NameArr.at(i);
        // With 5 of 20 territories, the share is 0.25 and the label "25%". Each label is rounded
        // on its own, so three nations with a third each show 33% and add up to 99%. The share is
        // also stored in the nation's data.
        const float share = GetShare(map.CountOwnedBy(name), double(map.TerritoryList.size()));
        if (const auto nation = Nation().List->Find(name)) nation->Occupancy = share;
        OccupancyEntrys[i].percentLabel->SetText(ToText(std::lround(share * 100)) + "%");
        OccupancyEntrys[i].progressBar->SetValue(share);
    }
}

void NationTerritoryItemCell::ShowTerritory(const TerritoryData& territory) {
    static constexpr std::array kBattleFlags = {"", "Country_Icon_Zhandou1", "Country_Icon_Fangyu1"};
    ShowOwnerFlags(GetSceneObject(), territory.Owner);
    // The enum's value is the index, so the names must stay in the order of
    // eTerritoryAttackOrDefendType. The first one is for a territory without a battle.
    BattleFlag->SetSpriteName(kBattleFlags.at(size_t(territory.ADType)));
    if (territory.HP > territory.MaxHP) Debug::LogError("hpPercent>1 for territoryIndex:{0}", territory.Index);
    HPBar->SetValue(GetShare(territory.HP, territory.MaxHP));

    // Starts with no marks shown, or those of leaders who have left would remain from the last
    // update.
    ShowFirst(LeaderPosTable, 0);
    for (const int32_t position : territory.LeaderPositionArr) {
        if (position >= 0 && position < std::ssize(LeaderPosTable)) LeaderPosTable[position]->SetActive(true);
        else Debug::LogError("posTrans is null for territoryIndex:{0},position:{1}", territory.Index, position);
    }
}

void NationBattleEntryController::OnCreated() {
    Super::OnCreated();
    // Registered once on creation and not through listeners, so clearing those on closing doesn't
    // remove it.
    if (auto* chat = Lumox::Hub::Instance().GetManager<Lumox::ChatManager>())
        chat->OnMessages.Add(this, [this](const auto&) { ChatHint->SetActive(true); });
}

void NationBattleEntryController::OnTerritoryListListener() {
    Super::OnTerritoryListListener();
    NationTerritoryList& map = *Nation().TerritoryList;
    // Must run before the cells are filled, since they read the territories' state.
    map.SetTerritoryStateData(*Nation().Config, Nation().Account->NationName);
    // Stops at the shorter of the two, as the map may have more cells than the data has
    // territories, or fewer.
    for (size_t i = 0; i < std::min(TerritoryGOs.size(), map.TerritoryList.size()); ++i)
        TerritoryGOs[i]->ShowTerritory(map.TerritoryList[i]);
}

void NationBattleEntryController::OnTerritoryItemClick(int32_t index) {
    const auto& territories = Nation().TerritoryList->TerritoryList;
    // The list may still be empty when the player taps, so an index beyond its end is ignored, as
    // is a territory without a battle.
    if (index >= std::ssize(territories) || territories[index].ADType == eTerritoryAttackOrDefendType::None) return;
    OpenView("ZVNationBattleHudUI", Value::Of(territories[index]));
}

void NationBattleEntryController::OnChatBtnClick() {
    OpenView("ChatHudView");
    ChatHint->SetActive(false);
}

void NationBattleEntryController::OnFriendBtnClick() {
    OpenView("FriendHud");
    ChatHint->SetActive(false);
}

}  // namespace game
