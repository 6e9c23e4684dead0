/*
 * Shows one mail or conversation and lets the player claim its gifts or send a reply. SetMenuData
 * takes the mail from the parameter and fills the widgets; the stack methods then publish the
 * screen in openScreen and clear it again. A claim's reply may arrive after the screen has closed,
 * so its callback finds the screen through openScreen and compares mail ids. OneKeyRec is
 * independent of the screen and works on the manager's list.
 */
#include "features/mail/screens/ShowMailContent.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/chat/ChatMessageList.h"
#include "features/common/GameItemUtil.h"
#include "features/common/LocalTime.h"
#include "features/common/items/UIShowItem.h"
#include "features/mail/MailBoxManager.h"
#include "gamedata/Messages.h"
#include "ui/common/messages/Notices.h"

namespace game {

DESCRIBE_MEMBERS(ShowMailContent, Title, ContentLabel, ScrollView, Items, ItemBg, Receive, HasReceived, okBtn,
                 SendPannel, mailContentInput, OnReceive, ReplyGMMail, OnCancelButtonClick)
DESCRIBE_MEMBERS(OneKeyRec, OneKeyReceive)

static constexpr int32_t kReceivedMsgId = 901032;

// Null while no mail is open. Late replies look here instead of keeping a pointer to a screen that
// may be gone.
static Global<Ref<ShowMailContent>> openScreen;

static std::string FormatConversation(const MailItem& mail) {
    std::string text;
    for (const MailHistoryItem& entry : mail.Histories) {
        // Each entry is a coloured line with name and local time, then the message and a blank
        // line. The name and the message are escaped before they are inserted, so only the colour
        // tags of this format take effect.
        text += Format("[fff348]{0}[-]    [fff348]{1}[-]\n{2}\n\n", SymbolText::Escape(entry.userName),
                       ToLocalTime(entry.timestamp).Format("yyyy-MM-dd HH:mm:ss"), SymbolText::Escape(entry.message));
    }
    return text;
}

/// Only the game's own mails have markup. A player's could otherwise look like one of them.
static std::string FormatText(const MailItem& mail) {
    // Comes first because a conversation's content is in Histories, and its Text isn't used.
    if (mail.IsConversation()) return FormatConversation(mail);
    return mail.IsFromPlayer() ? SymbolText::Escape(mail.Text) : mail.Text;
}

bool ShowMailContent::_IsOpen() {
    return bool(*openScreen);
}

void ShowMailContent::SetMenuData(const Value& param) {
    Super::SetMenuData(param);
    const MailPtr* mail = param.As<MailPtr>();
    if (!mail || !*mail) QZ::Debug::LogError("ShowMailContent was opened without a mail, and stays empty");
    // An empty mail stands in for a missing one, so that the code below and the buttons can use
    // MailItemData without a check.
    MailItemData = mail && *mail ? *mail : std::make_shared<MailItem>();

    const bool isConversation = MailItemData->IsConversation();
    // A conversation also shows its id: the title "Help" with the id "42" becomes "Help#42".
    Title->SetText(isConversation ? MailItemData->Title + "#" + MailItemData->MailId : MailItemData->Title);
    ContentLabel->SetText(FormatText(*MailItemData));
    SendPannel->SetActive(isConversation);
    ShowGifts();
}

Task ShowMailContent::OnAddToStack() {
    *openScreen = this;
    co_await Super::OnAddToStack();
    // Waits for the base class first, then brings the last entries of a conversation into view.
    // Other mails aren't scrolled.
    if (MailItemData && MailItemData->IsConversation()) ScrollToEnd(*ScrollView);
}

Task ShowMailContent::OnRemoveFromStack() {
    *openScreen = nullptr;
    DestroySelf();
    co_return;
}

// Unclaimed gifts show Receive, claimed ones HasReceived, and a mail without gifts okBtn; a
// conversation shows none of the three. Each widget is set either way, since this runs again after
// a claim.
void ShowMailContent::ShowGifts() {
    const MailItem& mail = *MailItemData;
    const bool hasGifts = !mail.IsConversation() && !mail.Reward.empty();
    ItemBg->SetActive(hasGifts);
    Receive->SetActive(hasGifts && !mail.HasReceived);
    HasReceived->SetActive(hasGifts && mail.HasReceived);
    okBtn->SetActive(!hasGifts && !mail.IsConversation());

    std::vector<ShowItemData> gifts;
    for (const MailItemReward& gift : mail.Reward) gifts.push_back({gift.Type, gift.ItemId, gift.Quantity});
    UIShowItem::Fill(Items, gifts);
}

static void AnnounceGifts(const MailItem& mail) {
    for (const MailItemReward& gift : mail.Reward) {
        const std::string name = GameItemUtil::GetNameWithColor(gift.ItemId, gift.Type);
        ShowMessage(kReceivedMsgId, {{"0", name}, {"1", gift.Quantity}});
    }
}

void ShowMailContent::OnReceive() {
    // Hidden until the reply, so that the player can't claim the gift twice.
    Receive->SetActive(false);
    // Holds the mail itself, which keeps it alive for the announcement even if the screen has
    // closed.
    MailBoxManager::Instance().ReceiveGift(MailItemData->MailId, [mail = MailItemData](const Value& result) {
        if (result) AnnounceGifts(*mail);
        // The player may have closed the mail and opened it again since.
        ShowMailContent* screen = openScreen->Get();
        const MailPtr shown = screen ? screen->MailItemData : nullptr;
        if (!shown || shown->MailId != mail->MailId) return;
        // The shown mail may be another object with the same id, so the flag goes there and not to
        // the captured one.
        if (result) shown->HasReceived = true;
        // Also runs after a failed claim, which brings the Receive button back.
        screen->ShowGifts();
    });
}

void ShowMailContent::ReplyGMMail() {
    // Passes the mail's id along with the text, unlike the mailbox's own panel. The screen closes
    // only in the callback.
    MailBoxManager::Instance().WriteToService(MailItemData->MailId, mailContentInput->GetValue(),
                                              {this, [this] { Close(); }});
}

void OneKeyRec::OneKeyReceive() {
    auto& mailbox = MailBoxManager::Instance();
    if (std::ranges::none_of(mailbox.MailList->Mails, &MailItem::HasWaitingGift))
        return ShowTip("ID_Mail_NoMialCanReceive");
    for (const MailPtr& mail : mailbox.MailList->Mails) {
        // Other mails keep their unread mark.
        if (!mail->HasWaitingGift()) continue;
        mail->HasRead = true;
        mailbox.HasRead(mail->MailId);
    }
}

}  // namespace game
