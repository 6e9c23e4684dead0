/*
 * Drives the mailbox screen with its rows and counters. When the screen goes on the stack it
 * requests the mail list and listens to the list's data node; each notification sorts the
 * manager's list and hands the scroll a capped set of rows. Rows hold pointers to the manager's
 * MailItem objects instead of copies, so a flag changed there shows on the next frame. A separate
 * path leads from the recharge rules panel to the panel for writing to the customer service.
 */
#include "features/mail/screens/MailController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/text/Clusters.h"
#include "engine/ui/widgets/Sprite.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/alliance/AllianceUtil.h"
#include "features/common/LocalTime.h"
#include "features/mail/MailBoxManager.h"
#include "gamedata/templates/economy/MinersTitleupManager.h"
#include "mining/exchange/JQExchangeManager.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(MailDynamicCellController, TitleLabel, SenderLabel, TimeLabel, Icon, TypeIcon, RedPoint,
                 SelectedBorder, Border2, OnClickMailCell)
DESCRIBE_MEMBERS(MailDynamicScroll)
DESCRIBE_MEMBERS(HasReadMailNumCaculator, HasReadMailNum, RedPoint, MailNum, CapacityNum)
DESCRIBE_MEMBERS(MailController, Scroll, EmptyT, StepUIPannel, StepRuleLabel, SendVQMailPannel, mailContentInput,
                 OnOneKeyClick, OnOpenStepUIClick, OnCloseStepUIClick, OnOpenSendVQClick, OnCloseSendVQClick,
                 OnSendVQMail, OnTestSendClick)

namespace {

constexpr size_t kTitleLength = 10;
// After an accepted click the one-key button ignores further ones for this long, even if there was
// nothing to collect.
constexpr double kOneKeyRestSeconds = 2;

/// Empty if the mail has no icon.
std::string GetTypeIcon(const MailItem& mail) {
    if (!mail.IsConversation()) return mail.HasWaitingGift() ? "Mail_Icon_Fujian" : "";
    // Only the last entry decides: a conversation that ends with an entry of type "a" counts as
    // answered, and a later entry of another type turns the icon back. The check for empty must
    // come first, since back() needs an entry.
    const bool isAnswered = !mail.Histories.empty() && mail.Histories.back().userType == "a";
    return isAnswered ? "Mail_Icon_Kefu" : "Goods_Prop_Huiben";
}

// Gives an empty text if the config entry is missing or the current language isn't listed.
std::string GetRechargeRules() {
    const auto read = [](const char* name) {
        const auto rules = MinersTitleupManager::Instance().GetUniConfigInfo(name);
        return rules ? rules->value : "";
    };
    switch (Localizer::Current()) {
        case Language::English: return read("Rule_Recharge_English");
        case Language::Malay: return read("Rule_Recharge_Malay");
        case Language::ChineseSimplified: return read("Rule_Recharge_Chinese");
        case Language::Thai: return read("Rule_Recharge_Thai");
        default: return {};
    }
}

void ShowPanel(SceneObject& panel) {
    panel.SetActive(true);
    RestartTweensBelow(panel);
}

}  // namespace

// MailDynamicCellController

void MailDynamicCellController::Fill(const MailPtr& mail) {
    // Must be set before ShowFlags, which does nothing without an item and reads the mail's flags
    // again on every frame.
    ItemData = mail;
    // The title of a conversation is one of our own texts, which fit.
    TitleLabel->SetText(mail->IsConversation() ? mail->Title : CutText(mail->Title, kTitleLength));
    SenderLabel->SetText(mail->Sender);
    // Converted before formatting, so the day is the player's local one.
    TimeLabel->SetText(ToLocalTime(mail->Time).Format("yyyy/MM/dd"));
    Border2->SetActive(mail->BorderChange);
    ShowFlags();
}

void MailDynamicCellController::ShowFlags() {
    // Clean leaves a row without a mail, and OnFrame may still call this.
    if (!ItemData) return;
    const std::string typeIcon = GetTypeIcon(*ItemData);
    TypeIcon->SetSpriteName(typeIcon);
    TypeIcon->GetSceneObject().SetActive(!typeIcon.empty());
    Icon->SetSpriteName(ItemData->HasRead ? "Mail_Icon_Yidu" : "Mail_Icon_Weidu");
    RedPoint->SetActive(!ItemData->HasRead);
    SelectedBorder->SetActive(ItemData->IsSelect);
}

void MailDynamicCellController::OnClickMailCell() {
    if (!ItemData) return Debug::LogError("ItemData == null");
    auto& mailbox = MailBoxManager::Instance();
    mailbox.HasRead(ItemData->MailId);
    // Set on the row's own object too, so that the envelope and the red point change without
    // waiting for a new list.
    ItemData->HasRead = true;
    mailbox.MailList->Select(ItemData->MailId);
    // Passes the pointer, so the opened menu works on the same MailItem as this row.
    GlobalMenuManager::Instance()->Open("JQShowMailInforUI", Value::Of(ItemData));
}

// HasReadMailNumCaculator

void HasReadMailNumCaculator::OnFrame() {
    const auto& mailbox = MailBoxManager::Instance();
    const int32_t unread = mailbox.GetUnreadNum();
    if (HasReadMailNum) HasReadMailNum->SetText(unread);
    if (RedPoint) RedPoint->SetActive(unread != 0);
    // Counts the whole list, also mails beyond the capacity that get no row: 120 mails with a
    // capacity of 100 show as "120" and "/100".
    if (MailNum) MailNum->SetText(static_cast<int32_t>(mailbox.MailList->Mails.size()));
    if (CapacityNum) CapacityNum->SetText("/" + ToText(mailbox.CapacityNum));
}

// MailController

void MailController::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    if (param) OnOpenStepUIClick();
}

Task MailController::OnAddToStack() {
    MailBoxManager::Instance().GetMailList();
    // Rows are filled only when this node notifies OnMailListListener. OnRemoveFromStack has to
    // name the same object and method to undo it.
    GameDataLumoxManager::Instance().RegisterListener(MailBoxManager::ListDataId,
                                                      {this, &MailController::OnMailListListener});
    co_await Super::OnAddToStack();
}

Task MailController::OnRemoveFromStack() {
    // Must happen before DestroySelf, or the node would keep a listener on a destroyed screen.
    GameDataLumoxManager::Instance().UnRegisterListener(MailBoxManager::ListDataId,
                                                        {this, &MailController::OnMailListListener});
    DestroySelf();
    co_return;
}

void MailController::OnFocus() {
    Super::OnFocus();
    if (MailBoxManager::Instance().GetUnReveivedNum() == 0) EventManager::Raise(OnMailReceive{});
}

void MailController::OnMailListListener(const std::string&, INodeData&) {
    const auto& mailbox = MailBoxManager::Instance();
    // A reference, so the sorting below also changes the order for other users of the manager's
    // list.
    std::vector<MailPtr>& mails = mailbox.MailList->Mails;
    // Unread mails come first, and newer ones first within each group. Unread mails of times 5 and
    // 7 and a read one of time 9 end up as 7, 5, 9.
    std::ranges::stable_sort(mails, [](const MailPtr& a, const MailPtr& b) {
        return a->HasRead != b->HasRead ? b->HasRead : a->Time > b->Time;
    });
    // Capped after sorting, so the oldest read mails are the first to lose their row.
    std::vector<MailPtr> rows(mails.begin(), mails.begin() + std::min<size_t>(mails.size(), mailbox.CapacityNum));
    // Depends on the position after sorting, so it is set anew for each list: rows 0, 2, 4 and so
    // on get the background.
    for (size_t index = 0; index < rows.size(); ++index) rows[index]->BorderChange = index % 2 == 0;
    EmptyT->SetActive(mails.empty());
    Scroll->SetDataItems(std::move(rows));
}

void MailController::OnOneKeyClick() {
    if (GetClock().time < oneKeyReadyTime) return;
    // Set before the check for gifts, so that quick clicks don't repeat the tip either. A click at
    // 10.0 blocks the button until 12.0.
    oneKeyReadyTime = GetClock().time + kOneKeyRestSeconds;

    auto& mailbox = MailBoxManager::Instance();
    if (std::ranges::none_of(mailbox.MailList->Mails, &MailItem::HasWaitingGift))
        return ShowTip("ID_Mail_NoMialCanReceive");
    // The callback captures the manager and not the screen, so it still works if the screen has
    // been closed by the time of the reply.
    mailbox.OneKeyReceive([&mailbox](const Value& result) {
        if (!result) return;
        for (const MailPtr& mail : mailbox.MailList->Mails) {
            // Changes the flags at once, while the request below fetches the list again. Mails
            // without a waiting gift stay as they are.
            if (mail->HasWaitingGift()) mail->HasRead = true;
        }
        mailbox.GetMailList();
        ShowTip("ID_Mail_OKReceiveSuccessfully");
    });
}

void MailController::OnOpenStepUIClick() {
    // Outside working hours the player gets a tip with the hours and no panel, also when
    // SetMenuData asked for it.
    if (!JQExchangeManager::IsWorkTimeOrNot()) return ShowTip(JQExchangeManager::FormatWorkTime("ID_Mail_CSTime"));
    StepRuleLabel->SetText(GetRechargeRules());
    ShowPanel(*StepUIPannel);
}

void MailController::OnOpenSendVQClick() {
    // The rules panel gives way to the writing panel, so the two aren't open together.
    OnCloseStepUIClick();
    ShowPanel(*SendVQMailPannel);
}

void MailController::OnSendVQMail() {
    // The input is emptied and the panel closed only in the callback, so the player's text stays
    // in place until then.
    MailBoxManager::Instance().WriteToService("", mailContentInput->GetValue(), {this, [this] {
                                                                                     mailContentInput->SetValue("");
                                                                                     OnCloseSendVQClick();
                                                                                 }});
}

void MailController::OnTestSendClick() {
    std::string text;
    for (int line = 0; line < 20; ++line) text += "测试邮件\n";
    // The local player's own uid is the recipient, so the mail arrives in the tester's mailbox.
    MailBoxManager::Instance().SendUserMail(AllianceUtil::GetLocalUid(), "测试邮件", text);
}

}  // namespace game
