/*
 * Shows the player's invitation figures and a card with the invite link as text and as a QR code.
 * The figures come from the invitation manager and are written when the screen opens and again
 * when its request answers. The card is filled anew at each opening, and the rules panel leads to
 * it by the same path as the card button.
 */
#include "mining/invitations/screens/JQSpreadViewController.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/device/Desktop.h"
#include "features/common/PhotoDataApi.h"
#include "mining/MineUtil.h"
#include "mining/invitations/JQspreadDataManage.h"
#include "shell/events/EventManager.h"
#include "shell/events/ScreenEvents.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(SpreadItem, IconSprite, LevelLabel, NameLabel, InviteCountLabel, ChargeLabel)
DESCRIBE_MEMBERS(SpreadItemDynamicScroll)
DESCRIBE_MEMBERS(JQSpreadViewController, MyinviteNumLabel, InvLevelLabel, RechargeNumLabel, InvAddPowerLabel,
                 rulesPanel, cardPanel, cardHelper, MinIcon, MyInviteCardLabel, MyCardPathLabel, OnInviteRuleBtnClick,
                 OnMyCardBtnClick, GoSpreadBtnClick, OnP1ReturnBtnClick, OnP2ReturnBtnClick, OnCopyStrBtnClick)

constexpr int kCodePixels = 256;

void SpreadItem::Fill(const JQSpreadItemData& invitee) {
    IconSprite->SetSpriteName(PhotoDataApi::PhotoDataDic(invitee.headIcon));
    LevelLabel->SetText(invitee.Level);
    NameLabel->SetText(invitee.Name);
    InviteCountLabel->SetText(Localizer::Format("ID_Invite_SpreadCount", invitee.inviteCount));
    ChargeLabel->SetText(invitee.Charge);
}

Task JQSpreadViewController::OnAddToStack() {
    // Shows the stored figures at once, so that the labels aren't left unfilled while the request
    // runs.
    ShowFigures();
    JQspreadDataManage::Instance().GetInviteData({this, [this](bool) { ShowFigures(); }});
    co_await Super::OnAddToStack();
    // Raised only after the base class has finished adding the screen.
    EventManager::Raise(JQMainMenuInitEvent{});
}

void JQSpreadViewController::ShowFigures() {
    const auto& invitations = JQspreadDataManage::Instance();
    // The colour code follows the caption, so only the value is tinted.
    const auto line = [](const char* captionId, const std::string& value) {
        return Localizer::GetString(captionId) + "  [42fe79]" + value;
    };
    // The level is part of the text id: level 2 looks up "ID_Invite_MineLevel2". The caption below
    // uses the same id without a number.
    const std::string level = Localizer::GetString("ID_Invite_MineLevel" + ToText(invitations.GetInviteLevel()));
    MyinviteNumLabel->SetText(Localizer::GetString("ID_Invite_InviteCount") + "  " + ToText(invitations.MyInviteNum));
    InvLevelLabel->SetText(line("ID_Invite_MineLevel", level));
    RechargeNumLabel->SetText(line("ID_Invite_TotalCharge", ToText(invitations.RechargeNum)));
    InvAddPowerLabel->SetText(line("ID_Invite_CurCalAdd", "+" + FormatFixed(invitations.InvAddPower(), 0)));
}

void JQSpreadViewController::OnMyCardBtnClick() {
    const int32_t inviteId = JQspreadDataManage::GetInviteId();
    // An id of 0 means that there is none, and a link built from it would name no inviter, so the
    // card stays closed.
    if (inviteId == 0) return ShowTip("ID_Invite_ErrorTip1");
    const std::string link = JQspreadDataManage::GetInviteLink();
    cardPanel->Open();
    // The largest QR code has 177 modules per side, or 179 with the helper's margin, so 256 pixels
    // hold any code at one pixel or more per module.
    cardHelper->CreateQRCode(link, kCodePixels, kCodePixels);
    MinIcon->SetSpriteName(PhotoDataApi::PhotoDataDic(MineUtil::Read<int32_t>("player.photo")));
    MyInviteCardLabel->SetText(inviteId);
    MyCardPathLabel->SetText(Localizer::GetString("ID_Invite_InviteUrl") + link);
}

void JQSpreadViewController::GoSpreadBtnClick() {
    // The rules close even if the player has no invite id and only the tip follows.
    rulesPanel->Close();
    OnMyCardBtnClick();
}

void JQSpreadViewController::OnCopyStrBtnClick() {
    SetClipboard(JQspreadDataManage::GetInviteLink());
    ShowTip("ID_Invite_CopySc");
}

}  // namespace game
