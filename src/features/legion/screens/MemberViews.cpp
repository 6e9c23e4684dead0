/*
 * Implements the views for acting on another member, confirming a month card and writing a mail to
 * the legion. The first two remember a uid, so that a refresh with uid 0 updates the same member
 * and each click reports that member through a delegate. The mail view sends its event itself and
 * closes at once, keeping a copy of the text in case it has to open again.
 */
#include "features/legion/screens/MemberViews.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/friends/FriendManager.h"
#include "ui/common/messages/Notices.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

using ZVUIUtil::SetGreyButtonEnable;

DESCRIBE_MEMBERS(LegionMemberInfoView, nameLabel, levelLabel, addFriendBtn, promoteBtn, demoteBtn, giveOwnerBtn,
                 kickOutBtn, OnClickAddFriend, OnClickTalk, OnClickPromote, OnClickDemote, OnClickGiveOwner,
                 OnClickKickOut, OnClickMonthCard, OnClickExit)
DESCRIBE_MEMBERS(LegionMonthCardView, levelLabel, nameLabel, OnClickGiveMonthCard, OnClickCancelMonthCard)
DESCRIBE_MEMBERS(LegionMailView, nameLabel, inputTitle, inputContent, lessTipsLabel, sendMailBtn, OnInputChanged,
                 OnClickSendMail, OnClickClose)

void LegionMemberInfoView::SetData(const LegionData& legionData, int64_t choiceUid) {
    if (choiceUid != 0) _choiceUid = choiceUid;
    const auto member = legionData.FindMember(_choiceUid);
    // Someone who is no longer in the legion can't be acted on, so the view closes before any
    // label changes.
    if (!member) return OnClickExit();

    nameLabel->SetText(member->memberName);
    levelLabel->SetText(member->level);
    // The list of members may lack the player.
    const auto& own = legionData.userMemberData;
    // Without the player's own entry this is false, which disables the four buttons that need the
    // owner.
    const bool isOwner = own && own->dutyType == eAllianceMemberRole::Owner;
    // ExtraOwner is as far as promotion goes; the step above it has its own button.
    SetGreyButtonEnable(*promoteBtn, isOwner && member->dutyType != eAllianceMemberRole::ExtraOwner);
    SetGreyButtonEnable(*demoteBtn, isOwner && member->dutyType != eAllianceMemberRole::Member);
    // Ownership can be handed only to a member who is online, for whom offlineTime is 0.
    SetGreyButtonEnable(*giveOwnerBtn, isOwner && member->offlineTime == 0);
    SetGreyButtonEnable(*kickOutBtn, isOwner);
    SetGreyButtonEnable(*addFriendBtn, !FriendManager::Instance().MyFriends->Find(_choiceUid));
}

void LegionMemberInfoView::OnClickAddFriend() {
    // Before the event, since that may update the data, which enables the button again.
    SetGreyButtonEnable(*addFriendBtn, false);
    onClickAddFriend(_choiceUid);
}

void LegionMonthCardView::SetData(const LegionData& legionData, int64_t choiceUid) {
    if (choiceUid != 0) _uid = choiceUid;
    const auto member = legionData.FindMember(_uid);
    // Unlike the info view, this one stays as it is if the member is missing.
    if (!member) return;
    levelLabel->SetText(member->level);
    nameLabel->SetText(member->memberName);
}

void LegionMailView::SetData(const LegionData& data) {
    if (!data.userMemberData) return;
    // The clamp keeps the result between 0 and kMailsPerDay, whatever count arrives.
    _lessMailTimes = LegionData::kMailsPerDay - std::clamp(data.mailTimes, 0, LegionData::kMailsPerDay);
    lessTipsLabel->SetText(Localizer::Format("ID_LEGION_MAILS_LEFT", _lessMailTimes));
    nameLabel->SetText(data.userMemberData->memberName);
}

void LegionMailView::OnInputChanged() {
    SetGreyButtonEnable(*sendMailBtn, IsFilledIn());
}

void LegionMailView::OnClickSendMail() {
    if (!IsFilledIn()) return ShowNotice("ID_LEGION_MAIL_INCOMPLETE");
    if (_lessMailTimes < 1) return ShowNotice("ID_LEGION_NO_MAILS_LEFT");
    // Captures copies of both texts, because OnClickClose empties the inputs before any answer can
    // use them.
    const auto reopen = [this, title = inputTitle->GetValue(), content = inputContent->GetValue()] {
        // Don't overwrite another mail that the player is writing.
        if (IsActiveAndEnabled()) return;
        // The texts go in before the view is activated, since OnEnabled checks them to decide
        // whether the send button is enabled.
        inputTitle->SetValue(title);
        inputContent->SetValue(content);
        GetSceneObject().SetActive(true);
    };
    // Has to come before OnClickClose, which clears the inputs that are read here.
    GetLegionEvent().SendLegionMail(inputTitle->GetValue(), inputContent->GetValue(), {this, reopen});
    OnClickClose();
}

void LegionMailView::OnClickClose() {
    inputTitle->SetValue("");
    inputContent->SetValue("");
    GetSceneObject().SetActive(false);
}

}  // namespace game
