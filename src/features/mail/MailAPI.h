/*
 * Turns each mailbox action into one POST with a small table of named fields and passes the
 * caller's handler along for the reply. Fetching and marking as read use Post, claiming gifts and
 * sending mails use PostOnce, and letters to the customer service use PostQuietly.
 */
#pragma once

#include "service/PaidAPI.h"

namespace game {

/// The requests of the mailbox.
class MailAPI : public QZ::Lumox::PaidAPI {
public:
    // Passed as num by MailBoxManager::GetMailList. It isn't 0, so the request is sent.
    static constexpr int32_t kAllMails = -1;

    /// If num is 0, no request is sent.
    void GetMailList(int32_t num, const DataHandler& done) {
        // With 0, done isn't called either, so a caller must not wait for it.
        if (num != 0) Post("/mailbox/receiveMail", {{"num", num}}, done);
    }
    void ReceiveGift(const std::string& mailId, const DataHandler& done) {
        PostOnce("/mailbox/receiveGift", {{"mailId", mailId}}, done);
    }
    void HasRead(const std::string& mailId, const DataHandler& done) {
        Post("/mailbox/hasRead", {{"mailId", mailId}}, done);
    }
    void SendUserMail(int64_t receiverId, const std::string& title, const std::string& text, const DataHandler& done) {
        PostOnce("/mailbox/sendUserMail", {{"receiverId", receiverId}, {"mailTitle", title}, {"mailText", text}}, done);
    }
    void SendAllianceMail(const std::string& title, const std::string& text, const DataHandler& done) {
        PostOnce("/mailbox/sendAllianceMail", {{"mailTitle", title}, {"mailText", text}}, done);
    }
    void OneKeyReceive(const DataHandler& done) { PostOnce("/mailbox/receiveGiftByOneKey", {}, done); }

    // The requests to the customer service. They don't show the busy spinner.
    void SendCSMail(const std::string& text, const DataHandler& done) {
        // Without a spinner, the caller has to stop a repeated press itself, as
        // MailBoxManager::WriteToService does.
        PostQuietly("/csmail/sendCSMail", {{"mailText", text}}, done);
    }
    void ReplyCSMail(const std::string& mailId, const std::string& text, const DataHandler& done) {
        PostQuietly("/csmail/replyCSMail", {{"mailId", mailId}, {"mailText", text}}, done);
    }
};

}  // namespace game
