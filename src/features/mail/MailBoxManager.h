#pragma once

#include "features/mail/MailAPI.h"
#include "features/mail/MailList.h"
#include "service/Manager.h"

namespace game {

/// Stores the player's mails and sends their requests. Screens listen to ListDataId with the GameDataLumoxManager.
class MailBoxManager : public QZ::Lumox::SubSystem {
    MANAGER(MailBoxManager, QZ::Lumox::SubSystem)
public:
    /// Called with the reply, which is empty if the request failed.
    using DataHandler = MailAPI::DataHandler;

    static constexpr char ListDataId[] = "mailbox.mails";

    /// The maximum number of mails in the list; 0 until the first reply.
    int32_t CapacityNum = 0;
    std::shared_ptr<game::MailList> MailList;
    std::unique_ptr<MailAPI> Api;

    void GetMailList() { Api->GetMailList(MailAPI::kAllMails, {this, &MailBoxManager::FetchDataHandler}); }
    void HasRead(const std::string& mailId) { Api->HasRead(mailId, {this, &MailBoxManager::FetchDataHandler}); }
    void SendUserMail(int64_t receiverId, const std::string& mailTitle, const std::string& mailText);
    // If the request succeeds, these merge the reply into the player's data before calling back.
    void ReceiveGift(const std::string& mailId, const DataHandler& receiveBack);
    void OneKeyReceive(const DataHandler& receiveBack);
    /// Replies to a conversation with the customer service, or starts a new one if the id is empty. An empty text isn't
    /// sent. Only calls back if the request succeeds, so that the player can send a failed text again.
    void WriteToService(const std::string& mailId, const std::string& text, const QZ::Action<>& onSent);

    /// The number of mails that are unread or have a gift to claim.
    int32_t GetUnReveivedNum() const;
    int32_t GetUnreadNum() const;

    // Update the list from a reply: completely, or only the mails that it contains.
    void FetchDataHandler(const Value& data) { TakeReply(data, false); }
    void MergeDataHandler(const Value& data) { TakeReply(data, true); }

    void Initialize(const QZ::Lumox::Config& config) override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void TakeReply(const Value& data, bool merge);
};

}  // namespace game
