/*
 * Runs the screen that hands out race battle boxes, one box to one member per request. Clicks on a
 * member cell go through SetUid and clicks on a box through OnBoxClick; both end in ShowAwards,
 * which redraws the list, the boxes and the button from the shared RaceBattle().BattleAwards. The
 * cells don't store the selection but ask the screen above them for it. After a successful
 * assignment the shared awards are changed and marked dirty, which is the signal that ShowAwards
 * listens to.
 */
#include "features/alliance/screens/battle/AllianceGiftAllocationUI.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/Messages.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceBattleAwardMemberCellController, NameLabel, RoleLabel, BattleTimesLabel, KillTimesLabel,
                 MemberSelectFrame, OnMemberClick)
DESCRIBE_MEMBERS(AllianceGiftDynamicScroll)
DESCRIBE_MEMBERS(AllianceGiftAllocationUI, AllocationButton, BoxItemList, BoxSelectFrames, Scroll, OnBoxClick,
                 OnAllocationClick)

static constexpr int32_t kBoxAssigned = 902037;
static constexpr int32_t kNoBoxLeft = 902039;

void AllianceBattleAwardMemberCellController::Fill(const AwardMemberPtr& member) {
    MemberData = member;
    NameLabel->SetText(member->Name);
    RoleLabel->SetText(AllianceUtil::GetRoleName(member->Role));
    BattleTimesLabel->SetText(member->BattleTimes);
    KillTimesLabel->SetText(member->KillTimes);
    const auto* screen = GetSceneObject().GetInParents<AllianceGiftAllocationUI>();
    MemberSelectFrame->SetActive(screen && screen->Uid() == member->Uid);
}

void AllianceBattleAwardMemberCellController::Clean() {
    // A cell without a member ignores clicks, because OnMemberClick tests this pointer.
    MemberData = nullptr;
    ClearTexts({NameLabel, RoleLabel, BattleTimesLabel, KillTimesLabel});
}

void AllianceBattleAwardMemberCellController::OnMemberClick() {
    auto* screen = GetSceneObject().GetInParents<AllianceGiftAllocationUI>();
    if (screen && MemberData) screen->SetUid(MemberData->Uid);
}

Task AllianceGiftAllocationUI::OnAddToStack() {
    // The listener is registered before the request, so that the reply can't arrive unnoticed.
    whileOpen.Add(AllianceRaceBattle::battleAwardInfoId, this, &AllianceGiftAllocationUI::ShowAwards);
    if (RaceBattle().BattleAwards->AwardMembers.empty()) RaceBattle().GetAwardInfo();
    co_await Super::OnAddToStack();
}

void AllianceGiftAllocationUI::SetUid(int64_t uid) {
    _Uid = uid;
    ShowAwards();
}

void AllianceGiftAllocationUI::ShowAwards() {
    AllianceBattleAwards& awards = *RaceBattle().BattleAwards;
    // The selection is dropped when its member is no longer in the awards, as after a successful
    // assignment. The button below then stays disabled until another member is chosen.
    if (!awards.Find(_Uid)) _Uid = 0;
    Scroll->SetDataItems(awards.AwardMembers);
    for (size_t i = 0; i < BoxItemList.size(); ++i) {
        // With 3 kinds of boxes and 5 items, items 0 to 2 are filled and items 3 and 4 are hidden.
        // A filled item needs its own select frame, since at() throws if the index is out of
        // range.
        SetShown(BoxItemList[i], i < awards.BoxsDic.size());
        if (i >= awards.BoxsDic.size()) continue;
        const auto& [name, box] = awards.BoxsDic[i];
        BoxItemList[i]->SetItemData(box);
        BoxSelectFrames.at(i)->SetActive(name == _BoxName);
    }
    AllocationButton->SetClickable(_Uid != 0 && awards.FindBox(_BoxName));
}

void AllianceGiftAllocationUI::OnBoxClick(int index) {
    const auto& boxes = RaceBattle().BattleAwards->BoxsDic;
    if (index >= std::ssize(boxes)) return;
    // The box is remembered by name, so the selection stays right if the order of BoxsDic changes.
    _BoxName = boxes[index].first;
    ShowAwards();
    BoxItemList[index]->PopToolTip();
}

void AllianceGiftAllocationUI::OnAllocationClick() {
    const ShowItemData* chosen = RaceBattle().BattleAwards->FindBox(_BoxName);
    if (!chosen || chosen->count < 1) return ShowMessage(kNoBoxLeft);
    // The callback holds copies and no pointer to the screen, so it doesn't depend on the screen
    // still being open. The captured count is the stock at the time of the click.
    RaceBattle().AssignBattleAward(_Uid, _BoxName, [uid = _Uid, name = _BoxName, count = chosen->count](bool success) {
        if (!success) return;
        // The reply doesn't always contain the updated awards.
        AllianceBattleAwards& awards = *RaceBattle().BattleAwards;
        awards.Remove(uid);
        // The reply may have added the member already, so a second entry is avoided.
        if (std::ranges::count(awards.GotAwardUids, uid) == 0) awards.GotAwardUids.push_back(uid);
        // Taking the minimum keeps the box from being subtracted twice. If the count was 3 at the
        // click, the result is 2 whether the reply has already lowered it to 2 or left it at 3.
        if (ShowItemData* box = awards.FindBox(name)) box->count = std::min(box->count, count - 1);
        GameDataLumoxManager::Instance().SetDirty(AllianceRaceBattle::battleAwardInfoId);
        ShowMessage(kBoxAssigned);
    });
}

}  // namespace game
