/*
 * Connects the legion's main screen to the shared legion events and fills its pages and views from
 * one LegionData. OnCreated sets the delegates of the pages and views, either straight to an event
 * or to a method here if the screen itself must react. Data then comes in from the model when the
 * screen is put on the stack, and from the update notifications after that; both end in SetData.
 * The uid of a chosen member is handed on by the delegates, from the member list to the info view
 * and on to the month card view and back.
 */
#include "features/legion/screens/LegionMainHudController.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/legion/LegionEvent.h"
#include "features/alliance/legion/LegionModel.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(LegionMainHudController, memberPage, activityGO, donatePage, messagePage, mailView, infoView,
                 giveMonthCardView, OnClickChoiceMember, OnClickChoiceActivity, OnClickChoiceDonate,
                 OnClickChoiceMessage)

static const LegionData& Legion() {
    // Read anew at each call, so that a click handler works with the model's present data.
    return LegionModel::GetInstance().legionData;
}

void LegionMainHudController::OnCreated() {
    Super::OnCreated();
    LegionEvent& events = GetLegionEvent();
    memberPage->onClickShowMail = {this, [this] { SetShown(mailView, true); }};
    memberPage->onClickManager = events.OpenManagerMenu;
    memberPage->onClickSaveNotice = events.SendSaveLegionNotice;
    memberPage->onClickLeaveLegion = events.SendLeaveLegion;
    memberPage->onClickMemberItem = {this, &Self::OnClickMemberItem};
    donatePage->onClickGoldDonate = events.SendGoldDonate;
    donatePage->onClickDiamondDonate = events.SendDiamandDonate;
    donatePage->onClickZZDonate = events.SendLuxuryDonate;
    infoView->onClickAddFriend = events.SendMemberAddFriend;
    infoView->onClickTalk = events.OpenMemberTalk;
    infoView->onClickPromote = events.SendMemberPromote;
    infoView->onClickDemote = events.SendMemberDemote;
    infoView->onClickGiveOwner = events.SendMemberGiveOwner;
    infoView->onClickKickOut = events.SendMemberKickOut;
    infoView->onClickMonthCard = {this, &Self::OnClickMonthCard};
    giveMonthCardView->onClickCancelMonthCard = {this, &Self::OnClickCancelMonthCard};
    giveMonthCardView->onClickGiveMonthCard = {this, &Self::OnClickGiveMonthCard};

    events.CloseLegionHudUI.Add(this, &Self::Close);
    events.NotifyUpdateLegionData.Add(this, &Self::SetData);
    // Bound to the page itself, so new messages don't refresh the other pages.
    events.NotifyUpdateLegionMessages.Add(messagePage.Get(), &LegionPageMessage::SetMessageData);
    events.NotifyByKickOut.Add(this, &Self::OnByKickOut);
}

Task LegionMainHudController::OnAddToStack() {
    // Comes first, so that the pages are filled before the base class goes on with opening.
    SetData(Legion());
    co_await Super::OnAddToStack();
}

void LegionMainHudController::SetData(const LegionData& data) {
    memberPage->SetData(data);
    donatePage->SetData(data);
    messagePage->SetMessageData(data.listMessageItem);
    // Uid 0 keeps the member that the view already shows.
    infoView->SetData(data, 0);
    mailView->SetData(data);
}

void LegionMainHudController::ChangeMainState(ChoiceState state) {
    // All four compare with the same state, so showing one page hides the other three.
    SetShown(memberPage, state == ChoiceState::Member);
    activityGO->SetActive(state == ChoiceState::Activity);
    SetShown(donatePage, state == ChoiceState::Donate);
    SetShown(messagePage, state == ChoiceState::Message);
}

void LegionMainHudController::OnClickChoiceMessage() {
    ChangeMainState(ChoiceState::Message);
    // Until the answer arrives through NotifyUpdateLegionMessages, the page shows the messages it
    // already has.
    GetLegionEvent().SendGetLegionMessages();
}

void LegionMainHudController::OnClickMemberItem(int64_t uid) {
    if (AllianceUtil::IsLocalPlayer(uid)) return;
    SetShown(infoView, true);
    infoView->SetData(Legion(), uid);
}

void LegionMainHudController::OnClickMonthCard(int64_t uid) {
    SetShown(giveMonthCardView, true);
    giveMonthCardView->SetData(Legion(), uid);
    SetShown(infoView, false);
}

void LegionMainHudController::OnClickCancelMonthCard(int64_t uid) {
    SetShown(giveMonthCardView, false);
    // Goes back to the info view for the same member. That view closes itself if the member is no
    // longer in the data.
    OnClickMemberItem(uid);
}

void LegionMainHudController::OnClickGiveMonthCard(int64_t uid) {
    // The month card view stays open until the callback comes, which then leaves it the same way
    // as cancelling does.
    GetLegionEvent().SendGiveMonthCard(uid, {this, &Self::GiveMonthCardSucess});
}

void LegionMainHudController::GiveMonthCardSucess(int64_t uid) {
    ShowTip("ID_LEGION_MONTH_CARD_GIVEN");
    OnClickCancelMonthCard(uid);
}

void LegionMainHudController::OnByKickOut() {
    Close();
    ShowNotice("ID_LEGION_KICKED_OUT");
}

}  // namespace game
