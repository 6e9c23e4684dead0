#pragma once

#include "playerdata/typed/INodeData.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

struct MailItemReward {
    std::string ItemId;
    double Quantity = 0;
    /// The kind of item, such as "res" or "gaminventory".
    std::string Type;
};
using MailRewards = std::vector<MailItemReward>;

/// A message in a conversation with the customer service.
struct MailHistoryItem {
    int64_t uid = 0;
    std::string userName;
    /// "a" for the customer service.
    std::string userType;
    int64_t timestamp = 0;
    std::string message;
};

struct MailItem {
    std::string MailId;
    bool HasRead = false;
    bool HasReceived = false;
    std::string Title;
    std::string Type;
    std::string Sender;
    std::string Text;
    int64_t Time = 0;
    /// True if the last update of this mail included its gifts.
    bool IsContainReward = false;
    MailRewards Reward;
    std::vector<MailHistoryItem> Histories;
    int32_t ReMainTime = 0;
    // Used by the mail screen.
    bool BorderChange = false;
    bool IsSelect = false;

    size_t ItemCount() const { return Reward.size(); }
    bool HasWaitingGift() const { return !Reward.empty() && !HasReceived; }
    /// True for a conversation with the customer service.
    bool IsConversation() const { return Type == "cs_mail"; }
    /// True if another player has written the mail.
    bool IsFromPlayer() const { return Type == "user"; }
    /// Fields whose keys are missing don't change.
    void Read(const Value& entry);
};
using MailPtr = std::shared_ptr<MailItem>;

/// The mailbox. Each update raises MailUpdateEvent.
class MailList : public INodeData {
public:
    std::vector<MailPtr> Mails;

    /// Null if there is no such mail.
    MailPtr Find(const std::string& mailId) const;
    /// Marks one mail as selected, and all others as not.
    void Select(const std::string& mailId);

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { Mails.clear(); }
};

}  // namespace game
