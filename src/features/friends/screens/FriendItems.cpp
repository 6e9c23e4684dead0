/*
 * Fills the rows of the contact, recommendation and application lists and turns taps on them into
 * actions. Fill keeps the row's data next to what it displays, and the click handlers work on that
 * data later. Contact rows find the FriendHudController above them and select themselves there
 * before they open a chat, leave the blacklist or show a profile. The other rows go straight to
 * FriendUtil and FriendManager. An answered application leaves the local list before the request
 * is sent, so a failed request has to mark that list dirty again.
 */
#include "features/friends/screens/FriendItems.h"

#include "engine/base/Describe.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/PhotoDataApi.h"
#include "features/friends/FriendHudController.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "features/friends/screens/FriendTabController.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "render/atlas/DynamicUISprite.h"
#include "scenes/SceneLogicManager.h"
#include "shell/hooks/MineHooks.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/OpenGuarded.h"

namespace game {

DESCRIBE_MEMBERS(FriendSummary, HeadSprite, NameLabel, LevelLabel, FightLabel, OfflineTimeLabel)
DESCRIBE_MEMBERS(FriendItem, Summary, SelectedFrame, Bg, MsgRedpoint, FriendChatBtn, AddFriendBtn, VisitBtn,
                 RemoveBlackListBtn, VigorBtn, VigorRedpoint, OnRowClick, OnChatBtnClick, OnAddBtnClick,
                 OnVisitBtnClick, OnRemoveBlacklistBtnClick, OnVigorBtnClick, OnHeadBtnClick)
DESCRIBE_MEMBERS(FriendItemDynamicScroll)
DESCRIBE_MEMBERS(FriendRecommendItem, Summary, OnHeadBtnClick, OnAddBtnClick)
DESCRIBE_MEMBERS(FriendRecommendDynamicScroll)
DESCRIBE_MEMBERS(FriendApplyItem, Summary, VerifyLabel, OnHeadBtnClick, OnAgreeBtnClick, OnRejectBtnClick)
DESCRIBE_MEMBERS(FriendApplyItemDynamicScroll)

namespace {

constexpr int32_t SendVigorLimitMsgId = 902236;
constexpr int32_t kRejectedMsgId = 902247;
constexpr int32_t kReceiveVigorLimitMsgId = 902249;
constexpr int32_t kVigorFullMsgId = 902251;
constexpr int32_t HaveAddMsgId = 902256;
constexpr int32_t kVigorCap = 9999;

// The result is dereferenced unchecked, so this may only be called for a row that lies below a
// FriendHudController.
FriendHudController& GetHud(const Component& row) {
    return *row.GetSceneObject().GetInParents<FriendHudController>();
}

/// The row is removed before the server has replied, so a second tap would answer the next application.
void DropApplication(int64_t uid) {
    IgnoreSecondTap();
    auto& friends = FriendManager::Instance();
    friends.Applys->Remove(uid);
    // The count is stored apart from the list, so it has to be lowered as well. The test keeps it
    // from dropping below 0 when it lags behind the list.
    if (friends.Info->ApplyCount > 0) --friends.Info->ApplyCount;
    // ShowFriendSearchContent listens on this id and refills its rows from Applys, so the removal
    // has to come first.
    GameDataLumoxManager::Instance().SetDirty(FriendManager::ApplyListId);
}

}  // namespace

// The portrait is gray while the player is offline. The rating gets a plus sign, so a Fight of
// 1200 reads "+1200".
void FriendSummary::Show(const BaseFriendData& player) {
    HeadSprite->SetSpriteName(PhotoDataApi::PhotoDataDic(player.Head));
    HeadSprite->SetGray(!player.IsOnline());
    NameLabel->SetText(player.Name);
    LevelLabel->SetText(player.Level);
    FightLabel->SetText(Format("+{0}", player.Fight));
    OfflineTimeLabel->SetText(AllianceUtil::FormatOfflineDuration(player.OfflineTime));
}

// FriendItem

void FriendItem::Fill(const FriendPtr& row) {
    Data = row;
    Summary->Show(*row);
    SelectedFrame->SetActive(row->IsSelect);
    Bg->SetActive(row->BorderChange);

    const auto& friends = FriendManager::Instance();
    const eFriendRelation relation = friends.CheckFriendType(row);
    const bool isBlacklisted = relation == eFriendRelation::Blacklisted;
    // The blacklist wins over the row's own flag. A row with IsFriend set but the relation
    // Blacklisted counts as no friend, so it loses the chat, add, visit and gift buttons and only
    // offers removal from the blacklist.
    const bool isFriend = relation == eFriendRelation::Friend || (!isBlacklisted && row->IsFriend);
    MsgRedpoint->SetActive(friends.Info->GetIsUnreadMessageId(row->Uid));
    FriendChatBtn->SetActive(!isBlacklisted);
    AddFriendBtn->SetActive(!isBlacklisted && !isFriend);
    // The mine lies on the main land.
    VisitBtn->SetActive(isFriend && SceneLogicManager::isMainlands());
    RemoveBlackListBtn->SetActive(isBlacklisted);
    VigorBtn->GetSceneObject().SetActive(isFriend);
    // The button is dead in one case only: there is no gift to receive and one has already been
    // sent.
    VigorBtn->SetClickable(row->IsCanReceiveVigor || !row->IsHaveSendVigor);
    VigorRedpoint->SetActive(row->IsCanReceiveVigor);
}

void FriendItem::OnRowClick() {
    GetHud(*this).SetFriendData(Data);
}

void FriendItem::OnChatBtnClick() {
    // Selects the row first, so that the screen's selection and the open chat refer to the same
    // player.
    OnRowClick();
    GetHud(*this).OpenFriendChat(*Data);
}

void FriendItem::OnAddBtnClick() {
    FriendUtil::BeginApplication(*Data);
}

void FriendItem::OnVisitBtnClick() {
    GetMineHooks().visit(Data->Uid);
}

void FriendItem::OnRemoveBlacklistBtnClick() {
    // OnRemoveBlacklistClick takes no player, so this row must be the selected one before the
    // call.
    OnRowClick();
    GetHud(*this).OnRemoveBlacklistClick();
}

void FriendItem::OnHeadBtnClick() {
    OnRowClick();
    FriendUtil::ShowOtherPlayerInfo(*Data, FriendUtil::kFromPlayerIntact);
}

void FriendItem::OnVigorBtnClick() {
    const auto& friends = FriendManager::Instance();
    // A waiting gift goes first; sending is only possible once there is none. Each direction has
    // its own limit, so a player who has used up the sending limit can still receive.
    if (!Data->IsCanReceiveVigor) {
        // Checked here too, because the button's state dates from the last Fill.
        if (Data->IsHaveSendVigor) return;
        if (friends.Info->HaveVigorSendNum >= friends.Config->MaxVigorSendNum) return ShowMessage(SendVigorLimitMsgId);
        return FriendUtil::SendVigor(Data);
    }
    if (friends.Info->HaveVigorReceiveNum >= friends.Config->MaxVigorReceiveNum)
        return ShowMessage(kReceiveVigorLimitMsgId);
    // Afterwards, the same button sends a gift, so a second tap would do that.
    IgnoreSecondTap();
    // At 9998 the gift is received at once, at 9999 or more the player is asked first. The
    // callback holds its own copy of Data, since this cell can be filled with another row while
    // the question is open.
    if (BalanceResourceUtil::GetUserVigor() < kVigorCap) return FriendUtil::ReceiveVigor(Data);
    AskToConfirm(kVigorFullMsgId, {}, [row = Data] { FriendUtil::ReceiveVigor(row); });
}

// FriendRecommendItem

void FriendRecommendItem::Fill(const Item& row) {
    mData = row;
    Summary->Show(*row);
}

void FriendRecommendItem::OnHeadBtnClick() {
    FriendUtil::OpenPlayerInfoPanel(*mData);
}

void FriendRecommendItem::OnAddBtnClick() {
    FriendUtil::BeginApplication(*mData);
}

// FriendApplyItem

void FriendApplyItem::Fill(const Item& row) {
    mData = row;
    Summary->Show(*row);
    VerifyLabel->SetText(row->VerifyInfo);
}

void FriendApplyItem::OnHeadBtnClick() {
    FriendUtil::OpenPlayerInfoPanel(*mData);
}

void FriendApplyItem::OnAgreeBtnClick() {
    // Checked before anything is removed, so the application stays in the list if there is no room
    // for another friend.
    if (!FriendUtil::CheckRoomForFriend()) return;
    // Dropping the application can refill this cell with another one, which replaces mData. Hence
    // the applicant is copied and the tabs are looked up beforehand.
    const Item applicant = mData;
    const Ref<FriendTabController> TabUI = GetSceneObject().GetInParents<FriendTabController>();
    DropApplication(applicant->Uid);
    FriendManager::Instance().Agree(applicant->Uid, [applicant, TabUI](bool succeeded) {
        // The request failed although the row is already gone, so the local list can't be relied
        // on any more.
        if (!succeeded) return FriendManager::Instance().MarkDirty(FriendManager::ApplyListId);
        FriendUtil::ShowMessageAbout(HaveAddMsgId, applicant->Name);
        // There are no tabs to switch if the row isn't below a FriendTabController.
        if (!TabUI) return;
        // The list of friends appears below a finger that is about to accept the next application.
        IgnoreSecondTap();
        TabUI->Open(eFriendType::My);
    });
}

void FriendApplyItem::OnRejectBtnClick() {
    // Copied for the same reason as in OnAgreeBtnClick. A rejection needs no room in the list of
    // friends, and the page stays open for the next application.
    const Item applicant = mData;
    DropApplication(applicant->Uid);
    FriendManager::Instance().Reject(applicant->Uid, [applicant](bool succeeded) {
        if (succeeded) FriendUtil::ShowMessageAbout(kRejectedMsgId, applicant->Name);
        else FriendManager::Instance().MarkDirty(FriendManager::ApplyListId);
    });
}

}  // namespace game
