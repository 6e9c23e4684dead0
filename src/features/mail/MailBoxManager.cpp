/*
 * Keeps the player's mail list in step with the server. Requests go out through Api. Replies that
 * carry mailbox data come back to TakeReply, which stores the capacity and lets
 * GameDataLumoxManager update the registered MailList, while the replies to gift claims go to
 * DataLookupsCache. Initialize has to run first, because it creates both Api and MailList, which
 * the other methods use without a check.
 */
#include "features/mail/MailBoxManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "mining/menu/JQMainMenuController.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "service/Hooks.h"
#include "service/PaidAPI.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

namespace game {

DESCRIBE_MEMBERS(MailBoxManager)

static const QZ::Lumox::HubStart link("MailBoxManager", [](const QZ::Lumox::Config&) {
    // The menu gets a function and not a number, so each call counts the mails that are in the
    // list at that moment.
    JQMainMenuController::CountNewMails() = [] { return MailBoxManager::Instance().GetUnReveivedNum(); };
});

void MailBoxManager::Initialize(const QZ::Lumox::Config&) {
    Api = std::make_unique<MailAPI>();
    MailList = GameDataLumoxManager::Instance().Register<game::MailList>(ListDataId);
}

void MailBoxManager::Disconnect(bool) {
    State = QZ::Lumox::SubSystemState::Disconnected;
    // Back to the value that stands for no reply yet. The list itself isn't touched here.
    CapacityNum = 0;
}

void MailBoxManager::Async(const std::string& message, const Value&) {
    if (message != "update" && message != "newMail") return;
    // Only "newMail" fetches the list. The event below is raised for both messages and doesn't
    // wait for the reply to this request.
    if (message == "newMail") GetMailList();
    EventManager::Raise(OnMailReceive{});
}

void MailBoxManager::TakeReply(const Value& data, bool merge) {
    // After a failed request the old list and capacity stay.
    if (!data) return;
    // A reply without a limit keeps the current one, and a negative limit becomes 0.
    CapacityNum = std::max(0, QZ::Dot::Integer("mailbox.mailLimit", data, CapacityNum));
    GameDataLumoxManager::Instance().ProcessIncomingData(data, merge);
}

void MailBoxManager::SendUserMail(int64_t receiverId, const std::string& mailTitle, const std::string& mailText) {
    Api->SendUserMail(receiverId, mailTitle, mailText, {this, &MailBoxManager::FetchDataHandler});
}

void MailBoxManager::ReceiveGift(const std::string& mailId, const DataHandler& receiveBack) {
    Api->ReceiveGift(mailId, [this, mailId, receiveBack](const Value& result) {
        if (result) {
            // Looked up by id when the reply arrives, since the list may have been rebuilt since
            // the request. A mail that has gone is skipped, but its gift still reaches the
            // player's data below.
            if (const MailPtr mail = MailList->Find(mailId)) mail->HasReceived = true;
            DataLookupsCache::Instance().CacheData(result);
        }
        receiveBack(result);
    });
}

void MailBoxManager::OneKeyReceive(const DataHandler& receiveBack) {
    Api->OneKeyReceive([receiveBack](const Value& result) {
        if (result) DataLookupsCache::Instance().CacheData(result);
        receiveBack(result);
    });
}

void MailBoxManager::WriteToService(const std::string& mailId, const std::string& text, const QZ::Action<>& onSent) {
    // A text of only spaces counts as empty. In both cases onSent isn't called.
    if (Trim(text).empty() || text == QZ::Localizer::GetString("ID_Mail_FeedbackContent")) return;
    // Without a spinner, players may press the button twice. This prevents a second mail.
    const auto letter = QZ::Lumox::Payment::Begin("/csmail", {{"mailId", mailId}, {"mailText", text}});
    if (!letter) return;
    const auto onReply = [this, letter, onSent](const Value& result) {
        // Ended after a failure too, so that the same text can be sent again.
        letter->End();
        if (result) onSent();
        // The reply itself isn't merged, so the new message reaches the conversation through this
        // fetch.
        GetMailList();
    };
    if (mailId.empty()) Api->SendCSMail(text, onReply);
    else Api->ReplyCSMail(mailId, text, onReply);
}

int32_t MailBoxManager::GetUnReveivedNum() const {
    // A mail counts once even if both conditions hold. A mail that has been read still counts
    // while its gift waits.
    const auto needsAttention = [](const MailPtr& mail) { return mail->HasWaitingGift() || !mail->HasRead; };
    return static_cast<int32_t>(std::ranges::count_if(MailList->Mails, needsAttention));
}

int32_t MailBoxManager::GetUnreadNum() const {
    return static_cast<int32_t>(std::ranges::count(MailList->Mails, false, &MailItem::HasRead));
}

}  // namespace game
