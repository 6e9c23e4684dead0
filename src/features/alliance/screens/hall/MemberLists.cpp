/*
 * Fills the cells of two member lists, the hall's overview and the donation ranking, and sorts the
 * members for each. SetMemberList orders the rows before it passes them to the scroll, whose cells
 * then show one member each through Fill and are emptied through Clean. A hall cell also remembers
 * its member, so that a tap can pass it to the popup; a ranking cell takes its place from its
 * index in the sorted data.
 */
#include "features/alliance/screens/hall/MemberLists.h"

#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "gamedata/templates/constants/GameStringValue.h"

namespace game {

using namespace QZ;

using namespace AllianceUtil;

DESCRIBE_MEMBERS(MemberDynamicCellController, nameLabel, roleLabel, levelLabel, battleRatingLabel, donateDegreeLabel,
                 offlineTimeLabel, raceSprite, portraitSprite, OnCellClick)
DESCRIBE_MEMBERS(MemberDynamicScroll)
DESCRIBE_MEMBERS(MemberDonateDynamicCellController, orderLabel, nameLabel, todayDonateDegreeLabel, donateDegreeLabel,
                 rankIcon, portraitSprite)
DESCRIBE_MEMBERS(MemberDonateDynamicScroll)

void MemberDynamicCellController::Fill(const MemberPtr& member) {
    mMember = member;
    nameLabel->SetText(member->Name);
    roleLabel->SetText(GetRoleName(member->Role));
    raceSprite->SetSpriteName(GetRaceSpriteName(member->Race));
    levelLabel->SetText(ToTFS(member->Level));
    battleRatingLabel->SetText(ToTFS(member->BattleRating));
    donateDegreeLabel->SetText(ToTFS(member->DonateDegree));
    offlineTimeLabel->SetText(FormatOfflineDuration(member->OfflineTime));
    portraitSprite->SetSpriteName(GetHeadSprite(member->Portrait));

    // An OfflineTime of 0 means that the member is online now, not that the time is unknown.
    const bool isOnline = member->OfflineTime == 0;
    for (const auto& label : {nameLabel, roleLabel, levelLabel, battleRatingLabel, donateDegreeLabel, offlineTimeLabel})
        label->SetColour(isOnline ? GameColorValue::Write_Color : GameColorValue::Gray_Color);
    // Both cases set a colour, so a cell that showed an offline member before doesn't stay grey
    // for an online one.
    portraitSprite->SetColour(isOnline ? Colour::white : kGreyTint);
}

void MemberDynamicCellController::Clean() {
    // Without a member, OnCellClick does nothing, so an emptied cell can't open a popup for its
    // former member.
    mMember = nullptr;
    ClearTexts({nameLabel, roleLabel, levelLabel, battleRatingLabel, donateDegreeLabel, offlineTimeLabel});
    raceSprite->SetSpriteName("");
    portraitSprite->SetSpriteName("");
}

void MemberDynamicCellController::OnCellClick() {
    if (!mMember || IsLocalPlayer(mMember->Uid)) return;
    // AllianceMemberPopupUI::OnAddToStack looks up these two keys by name, so they must be changed
    // together.
    const Table param{{"pos", Value::Of(UIEvents::LastPosition())}, {"member", mMember}};
    // The local player's role chooses the popup, not that of the tapped member.
    OpenView(IsOwner(GetLocalUid()) ? "AllianceMemberAdminPopupUI" : "AllianceMemberPopupUI", param);
}

void MemberDynamicScroll::SetMemberList(SharedRows<AllianceMember> members) {
    // The greatest key comes first. The leading flag is needed because online members have the
    // smallest time: times of 500, 0 and 900 are listed as 0, 900, 500, whereas without the flag 0
    // would come last. Members with equal keys keep their order, so they don't swap places on a
    // refresh.
    std::ranges::stable_sort(members, std::greater(), [](const MemberPtr& member) {
        return std::tuple(member->OfflineTime == 0, member->OfflineTime, member->Role, member->BattleRating,
                          member->Level);
    });
    SetDataItems(std::move(members));
}

void MemberDonateDynamicCellController::Fill(const MemberPtr& member) {
    // DataIndex starts at 0 and places start at 1, so the first row shows 1 and takes the icon for
    // place 1.
    orderLabel->SetText(DataIndex + 1);
    rankIcon->SetSpriteName(GameStringValue::GetRankIcon(DataIndex + 1));
    nameLabel->SetText(member->Name);
    todayDonateDegreeLabel->SetText(ToTFS(member->TodayDonateDegree));
    donateDegreeLabel->SetText(ToTFS(member->DonateDegree));
    portraitSprite->SetSpriteName(GetHeadSprite(member->Portrait));
}

void MemberDonateDynamicCellController::Clean() {
    ClearTexts({orderLabel, nameLabel, todayDonateDegreeLabel, donateDegreeLabel});
    portraitSprite->SetSpriteName("");
}

void MemberDonateDynamicScroll::SetMemberList(SharedRows<AllianceMember> members) {
    // Two members with 300 points in total are separated by today's points, 40 before 10; if these
    // are equal too, the greater DonateTime comes first.
    std::ranges::stable_sort(members, std::greater(), [](const MemberPtr& member) {
        return std::tuple(member->DonateDegree, member->TodayDonateDegree, member->DonateTime);
    });
    // Must follow the sort, because the cells derive the place from the row's index.
    SetDataItems(std::move(members));
}

}  // namespace game
