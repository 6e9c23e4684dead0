/*
 * Runs the popups that open for a tapped member and the dialog for giving a month card. The hall's
 * list passes the member and the touch position; OnAddToStack stores both, and every button
 * handler then works on the stored member. The owner's version checks permission, and for most
 * actions the battle schedule too, before it calls the alliance's methods. Transfer and removal go
 * through a confirmation first. The month card dialog takes the member directly as its parameter
 * and closes when the gift has succeeded.
 */
#include "features/alliance/screens/hall/MemberPopups.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/UIRoot.h"
#include "features/alliance/AllianceRaceBattle.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/GameItemUtil.h"
#include "gamedata/Messages.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/MenuManager.h"

namespace game {

using namespace QZ;

using namespace AllianceUtil;

DESCRIBE_MEMBERS(AllianceMemberPopupUI, frame, portraitSprite, vipLevelLabel, levelLabel, nameLabel,
                 friendRequestButton, Margin, OnFriendRequestButtonClick, OnTeamInviateButtonClick,
                 OnStartChatButtonClick)
DESCRIBE_MEMBERS(AllianceMemberAdminPopupUI, ChangeRoleViewTrans, ExtraOwnerBtn, AdminBtn, MemberBtn,
                 OnChangeRoleButtonClick, OnExtraOwnerBtnClick, OnAdminBtnClick, OnMemberBtnClick,
                 OnSetOwnerButtonClick, OnRemoveButtonClick)
DESCRIBE_MEMBERS(AllianceMonthCardUI, PortraitSprite, VipLevelLabel, LevelLabel, NameLabel, OnSureBtnClick,
                 OnCancelBtnClick)

namespace {

constexpr int32_t kNewOwnerIsOffline = 901046;
constexpr int32_t kNotDuringBattle = 902030;
constexpr int32_t kConfirmRemoval = 902116;
constexpr int32_t kTooManyExtraOwners = 902124;
constexpr int32_t kOnlyToExtraOwner = 902138;
constexpr int32_t kNoMonthCard = 902142;
constexpr int32_t kMonthCardGiven = 902143;

// Shows the warning itself, so callers just return when it is false.
bool CheckIsOwner() {
    if (IsOwner(GetLocalUid())) return true;
    MenuManager::Warning("ID_ALLIANCE_PERMISSION_NOT_OWNER");
    return false;
}

/// During a race battle, shows a message and returns false.
bool GetIsCanOperate() {
    const AllianceBattleConfig& schedule = *RaceBattle().BattleConfig;
    // Both the qualifiers and the final block changes; outside these two periods they are allowed.
    if (!schedule.GetIsAtQualifiersTime() && !schedule.GetIsAtFinalTime()) return true;
    ShowMessage(kNotDuringBattle);
    return false;
}

}  // namespace

Task AllianceMemberPopupUI::OnAddToStack() {
    Member = Dot::Find("member", mParam).AsShared<AllianceMember>();
    // The handlers use Member without a check, so the popup must not stay open without one.
    if (!Member) co_return Close();
    // The position is optional; without it, touchPixels keeps its earlier value.
    if (const auto* pos = Dot::Find("pos", mParam).As<Vec2>()) touchPixels = *pos;
    friendRequestButton->SetClickable(false);
    portraitSprite->SetSpriteName(GetHeadSprite(Member->Portrait));
    vipLevelLabel->SetText(Member->VipLevel);
    levelLabel->SetText(Member->Level);
    nameLabel->SetText(Member->Name);
    co_await Super::OnAddToStack();
}

// Done every frame, because the box gets larger when the roles are shown.
void AllianceMemberPopupUI::OnLateFrame() {
    SceneObject& box = frame->GetSceneObject();
    const SceneObject& space = *box.GetParent();
    const Vec2 half = frame->GetSize() / 2.0f;
    const Vec2 touch = space.ToLocal(UIRoot::ToWorld(touchPixels));
    // A corner of the screen, converted to the parent's space, gives half the screen's size. This
    // relies on the parent's origin being at the screen's centre.
    const Vec2 screenHalf = glm::abs(Vec2(space.ToLocal(UIRoot::ToWorld({0, 0}))));
    // How far the box's centre may move from the middle. A box larger than the screen would give a
    // negative reach and turn the limits of the clamp round, so it is held at 0 and the box stays
    // centred.
    const Vec2 reach = glm::max(screenHalf - half - Margin, Vec2(0));
    // Puts a corner of the box at the finger, then moves the box back onto the screen. With half a
    // screen of 640 by 360, a box of 200 by 300 and a margin of 10, the reach is 530 by 200. A
    // touch at (600, -100) asks for the centre (700, -250) and gets (530, -200), so the right edge
    // is at 630.
    const Vec2 centre = glm::clamp(touch + Vec2(half.x, -half.y), -reach, reach);
    box.SetLocalPosition({centre, box.GetLocalPosition().z});
}

void AllianceMemberPopupUI::OnTeamInviateButtonClick() {
    // The month card dialog expects the member itself as its parameter, not a table as this popup
    // does.
    if (!IsLocalPlayer(Member->Uid)) OpenView("AllianceMonthCardUI", Member);
}

void AllianceMemberPopupUI::OnStartChatButtonClick() {
    if (IsLocalPlayer(Member->Uid)) return;
    Close();
    // Opens the friends screen, because the chat screen only sends messages to the world channel.
    OpenView("FriendHud", Table{{"uid", Member->Uid}});
}

void AllianceMemberAdminPopupUI::OnBlur() {
    // The popup is kept when closed, so the role buttons would otherwise still be open for the
    // next member.
    ChangeRoleViewTrans->SetActive(false);
    Super::OnBlur();
}

void AllianceMemberAdminPopupUI::OnChangeRoleButtonClick() {
    if (IsLocalPlayer(Member->Uid)) return Debug::LogError("Member IsLocalPlayer");
    ChangeRoleViewTrans->SetActive(!ChangeRoleViewTrans->IsActive());
    // The role that the member already has can't be chosen again.
    ExtraOwnerBtn->SetClickable(Member->Role != eAllianceMemberRole::ExtraOwner);
    AdminBtn->SetClickable(Member->Role != eAllianceMemberRole::Admin);
    MemberBtn->SetClickable(Member->Role != eAllianceMemberRole::Member);
}

void AllianceMemberAdminPopupUI::OnExtraOwnerBtnClick() {
    // Checked only here, because the limit applies to this role alone. With a maximum of 2, a
    // second one can be appointed but not a third.
    if (GetExtraOwnerNum() >= Alliance().Config->MaxExtraOwnerNum) return ShowMessage(kTooManyExtraOwners);
    SetRole(eAllianceMemberRole::ExtraOwner);
}

void AllianceMemberAdminPopupUI::SetRole(eAllianceMemberRole role) {
    // The first check that fails shows its message and skips the other, so the player sees just
    // one.
    if (!CheckIsOwner() || !GetIsCanOperate()) return;
    Close();
    // The order of the role values decides between promotion and demotion. If the role is
    // unchanged, nothing is sent.
    if (role > Member->Role) Alliance().OwnerAppoint(Member->Uid, role);
    else if (role < Member->Role) Alliance().OwnerDegrade(Member->Uid, role);
}

void AllianceMemberAdminPopupUI::OnSetOwnerButtonClick() {
    if (!CheckIsOwner()) return;
    // Ownership passes only to an extra owner who is online, so another member must be promoted
    // first.
    if (!IsExtraOwner(Member->Uid)) return ShowMessage(kOnlyToExtraOwner);
    if (IsLocalPlayer(Member->Uid) || !GetIsCanOperate()) return;
    if (Member->OfflineTime != 0) return ShowMessage(kNewOwnerIsOffline);

    // Escaped so that symbols in a player's name are shown as text in the dialog.
    const std::string name = SymbolText::Escape(Member->Name);
    MessageDialog::Ask({.title = Localizer::Format("ID_DIALOG_TITLE_CONFIRM", name),
                        .content = Localizer::Format("ID_ALLIANCE_OWNER_TRANSFER_MESSAGE", name)},
                       {this, &AllianceMemberAdminPopupUI::ConfirmTransfer}, true);
}

void AllianceMemberAdminPopupUI::ConfirmTransfer() {
    // Asked again, because the player may have lost the ownership while the dialog was open.
    if (!CheckIsOwner()) return;
    Close();
    Alliance().OwnerTransfer(Member->Uid);
}

void AllianceMemberAdminPopupUI::OnRemoveButtonClick() {
    if (!CheckIsOwner() || !GetIsCanOperate()) return;
    // The uid is captured now, so the confirmation removes the member it named even if Member
    // changes in the meantime.
    const auto remove = [this, uid = Member->Uid] {
        Close();
        Alliance().AdminRemoveMember(uid);
    };
    AskToConfirm(kConfirmRemoval, {{"0", SymbolText::Escape(Member->Name)}}, {this, remove});
}

Task AllianceMonthCardUI::OnAddToStack() {
    mMemberData = mParam.AsShared<AllianceMember>();
    if (!mMemberData) co_return Close();
    PortraitSprite->SetSpriteName(GetHeadSprite(mMemberData->Portrait));
    VipLevelLabel->SetText(mMemberData->VipLevel);
    LevelLabel->SetText(mMemberData->Level);
    NameLabel->SetText(mMemberData->Name);
    co_await Super::OnAddToStack();
}

void AllianceMonthCardUI::OnSureBtnClick() {
    // Checked before the request; the dialog stays open when the player has no card.
    if (GameItemUtil::GetInventoryItemNum(MonthCardId) < 1) return ShowMessage(kNoMonthCard);
    Alliance().GiveMonthCard(mMemberData->Uid, [dialog = Ref(this)](bool success) {
        // After a failure the dialog stays open, so the player can try again.
        if (!success) return;
        // The dialog may be gone when the reply arrives; the message about the gift is shown all
        // the same.
        if (dialog) dialog->Close();
        ShowMessage(kMonthCardGiven);
    });
}

}  // namespace game
