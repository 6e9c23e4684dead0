#pragma once

#include "features/mail/MailAPI.h"
#include "features/mail/MailList.h"
#include "service/Manager.h"

namespace game {

/// Holds the player's mails and sends their requests. Screens listen to ListDataId with the GameDataLumoxManager.
class MailBoxManager : public QZ::Lumox::SubSystem {
    MANAGER(MailBoxManager, QZ::Lumox::SubSystem)
public:
    /// Gets the reply, or none after a failure.
    using DataHandler = MailAPI::DataHandler;

    static constexpr char ListDataId[] = "mailbox.mails";

    /// The most mails that the list shows; 0 until the first fetch.
    int32_t CapacityNum = 0;
    std::shared_ptr<game::MailList> MailList;
    std::unique_ptr<MailAPI> Api;

    void GetMailList() { Api->GetMailList(MailAPI::kAllMails, {this, &MailBoxManager::FetchDataHandler}); }
    void HasRead(const std::string& mailId) { Api->HasRead(mailId, {this, &MailBoxManager::FetchDataHandler}); }
    void SendUserMail(int64_t receiverId, const std::string& mailTitle, const std::string& mailText);
    // On success these merge the reply into the player's data before they call back.
    void ReceiveGift(const std::string& mailId, const DataHandler& receiveBack);
    void OneKeyReceive(const DataHandler& receiveBack);
    /// Adds to a conversation with the customer service, or begins one if the id is empty. An empty text sends nothing.
    /// Calls back only on success, so that the player keeps the text of a failed mail.
    void WriteToService(const std::string& mailId, const std::string& text, const QZ::Action<>& onSent);

    /// The mails that are unread or whose gifts wait.
    int32_t GetUnReveivedNum() const;
    int32_t GetUnreadNum() const;

    // Hand a reply to the list as a full update, and as a partial one.
    void FetchDataHandler(const Value& data) { TakeReply(data, false); }
    void MergeDataHandler(const Value& data) { TakeReply(data, true); }

    void Initialize(const QZ::Lumox::Config& config) override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void TakeReply(const Value& data, bool merge);
};

}  // namespace game
