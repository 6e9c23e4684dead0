/*
 * Shows the members of one rank at a time and lets the player claim the reward of their own rank.
 * A tab press takes the list from the shared cache in Nation().Members or requests it. A requested
 * list arrives through OnNationMemberListListener, while the request's callback just records
 * whether it was refused. The claim button depends on both the selected tab and the account, so
 * SetReceiveBtnState runs after a change of either.
 */
#include "features/nation/screens/NationRanksController.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "features/alliance/AllianceUtil.h"
#include "shell/util/values/Awards.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NationMemberScrollCellController, NameLabel, LevelLabel, RankLabel, WeekDonateLabel, StateLabel,
                 PortraitSprite, NotEmptyNode, EmptyNode)
DESCRIBE_MEMBERS(NationMemberDynamicScroll)
DESCRIBE_MEMBERS(NationRanksController, ReceiveBtn, ReceiveLabel, RanksRewardItemArrs, MemberDynamicScroll, SelectGOs,
                 OnRanksBtnClick, OnReceiveRewardBtnClick)

static constexpr int32_t kListLifeSeconds = 1800;

// A placeholder stands for a free place in a rank: it still shows the rank's name, but its other
// data is not read.
void NationMemberScrollCellController::Fill(const NationMember& member) {
    NotEmptyNode->SetActive(!member.IsPlaceholder);
    EmptyNode->SetActive(member.IsPlaceholder);
    RankLabel->SetText(NationUtil::LocalizeRankName(member.Rank));
    if (member.IsPlaceholder) {
        WeekDonateLabel->SetText(Localizer::GetString("ID_NATION_NONE"));
        StateLabel->SetText(Localizer::GetString("ID_NATION_NONE"));
        return;
    }
    NameLabel->SetText(member.Name);
    LevelLabel->SetText(member.Level);
    PortraitSprite->SetSpriteName(member.Portrait);
    WeekDonateLabel->SetText(member.WeekDonate);
    StateLabel->SetText(AllianceUtil::FormatOfflineDuration(member.OfflineTime));
}

Task NationRanksController::OnAddToStack() {
    co_await Super::OnAddToStack();
    auto own = std::ranges::find(NationUtil::RankArr, Nation().Account->Rank);
    // An unknown rank falls back to the first tab, so that the index passed on is valid for
    // RankArr.
    if (own == NationUtil::RankArr.end()) {
        Debug::LogError("myRanks index < 0 ");
        own = NationUtil::RankArr.begin();
    }
    OnRanksBtnClick(int32_t(own - NationUtil::RankArr.begin()));
    listeners.Add(NationManager::MembersDataId, this, &Self::OnNationMemberListListener);
    listeners.Add(NationManager::AccountDataId, this, &Self::SetReceiveBtnState);
}

void NationRanksController::OnRanksBtnClick(int32_t index) {
    const std::string rank(NationUtil::RankArr.at(index));
    // Pressing the selected tab again does nothing, unless its list was refused. On opening,
    // mSelectRank is still empty, so the first call gets through.
    if (rank == mSelectRank && !isListRefused) return;
    mSelectRank = rank;
    isListRefused = false;
    for (int32_t i = 0; i < std::ssize(SelectGOs); ++i) SelectGOs[i]->FindPath("SelectedBG")->SetActive(i == index);

    auto& lists = Nation().Members->MemberDictionary;
    // A list that is 1800 seconds old is still used, one of 1801 seconds is dropped and requested
    // again. The check with contains() must come first, since operator[] of a standard map would
    // add an empty list.
    if (lists.contains(rank) && Time::Since(lists[rank].Ts) > kListLifeSeconds) lists.erase(rank);
    if (lists.contains(rank)) MemberDynamicScroll->SetDataItems(Nation().Members->GetMemberByRank(rank));
    else FetchMembers(rank);
    SetReceiveBtnState();
}

void NationRanksController::FetchMembers(const std::string& rank) {
    // Clears the members of the previous rank.
    MemberDynamicScroll->SetDataItems({});
    // The rank is captured by value, to be compared when the reply comes. A late refusal for a tab
    // that the player has left must not mark the current one.
    const auto onReply = [this, rank](bool success) {
        if (rank == mSelectRank) isListRefused = !success;
    };
    Nation().GetMemberList(rank, {this, onReply});
}

void NationRanksController::OnNationMemberListListener() {
    NationMembers& members = *Nation().Members;
    // Cleared even if the reply is for another rank. That list stays in MemberDictionary and is
    // shown when its tab is pressed.
    const bool isUpdated = std::exchange(members.Updated, false);
    // The reply may be for a rank that is no longer selected.
    if (isUpdated && members.MemberDictionary.contains(mSelectRank))
        MemberDynamicScroll->SetDataItems(members.GetMemberByRank(mSelectRank));
}

void NationRanksController::SetReceiveBtnState() {
    const NationAccount& account = *Nation().Account;
    // Only the tab of the player's own rank enables the button. The label and the reward items
    // come from the account and are the same on every tab.
    ZVUIUtil::SetGreyButtonEnable(*ReceiveBtn, mSelectRank == account.Rank && !account.HaveReceiveRankReward);
    ReceiveLabel->SetText(
        Localizer::GetString(account.HaveReceiveRankReward ? "ID_NATION_CLAIMED" : "ID_NATION_CLAIM"));
    UIShowItem::Fill(RanksRewardItemArrs, account.RankRewards);
}

void NationRanksController::OnReceiveRewardBtnClick() {
    // Marked as claimed before the request is sent, so a second tap returns here while the first
    // is pending. A failure takes the mark back and sets the account data dirty, which is what
    // SetReceiveBtnState listens to. The callback doesn't use this screen, so it may have closed
    // by then.
    if (std::exchange(Nation().Account->HaveReceiveRankReward, true)) return;
    SetReceiveBtnState();
    Nation().ReceiveRankReward([](bool success) {
        if (success) return GameUtils::ShowAwardMsg(Nation().Account->RankRewards);
        Nation().Account->HaveReceiveRankReward = false;
        GameDataLumoxManager::Instance().SetDirty(NationManager::AccountDataId);
    });
}

}  // namespace game
