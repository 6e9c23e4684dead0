/*
 * Turns the server's mail entries into MailItem objects. A full update clears the list and then
 * runs the same merge as a partial one. The merge matches rows by mail id, lets MailItem::Read
 * overwrite what an entry names, and raises MailUpdateEvent at the end.
 */
#include "features/mail/MailList.h"

#include "content/texts/Localizer.h"
#include "features/alliance/data/Reading.h"
#include "shell/events/EventManager.h"
#include "shell/events/SocialEvents.h"

namespace game {

using namespace QZ;

static MailHistoryItem ParseHistory(const Value& entry) {
    return {.uid = Dot::Long("u", entry, 0),
            .userName = Dot::String("n", entry, ""),
            .userType = Dot::String("t", entry, ""),
            .timestamp = Dot::Long("ts", entry, 0),
            .message = Dot::String("m", entry, "")};
}

static MailItemReward ParseReward(const Value& entry) {
    return {.ItemId = Dot::String("n", entry, ""),
            .Quantity = Dot::Double("q", entry, 0),
            .Type = Dot::String("t", entry, "")};
}

void MailItem::Read(const Value& entry) {
    ReadField(entry, "mailId", MailId);
    ReadField(entry, "hasRead", HasRead);
    ReadField(entry, "mtype", Type);
    // Type has to be read before this check. An entry without "mtype" keeps the earlier type and
    // so still takes the right branch.
    if (IsConversation()) {
        Title = Localizer::GetString("ID_Mail_CSFeedback");
        Sender = Localizer::GetString("ID_Mail_CustomServer");
        Histories.clear();
        // In a conversation "mailText" is a list of messages and not a text. The old messages are
        // cleared first, so reading the mail again doesn't double them.
        for (const Value& line : Dot::Array("mailText", entry)) Histories.push_back(ParseHistory(line));
    } else {
        ReadField(entry, "mailTitle", Title);
        ReadField(entry, "mailText", Text);
        ReadField(entry, "senderName", Sender);
    }
    ReadField(entry, "createTime", Time);
    ReadField(entry, "hasReceived", HasReceived);
    ReadField(entry, "remaing_time", ReMainTime);

    const List* gifts = Dot::Find("gift", entry).As<List>();
    IsContainReward = gifts != nullptr;
    // The earlier rewards stay: after an entry with only "hasRead", a mail with 3 rewards still
    // has 3, although IsContainReward is now false.
    if (!gifts) return;
    Reward.clear();
    for (const Value& gift : *gifts) Reward.push_back(ParseReward(gift));
}

MailPtr MailList::Find(const std::string& mailId) const {
    return FindRow(Mails, &MailItem::MailId, mailId);
}

void MailList::Select(const std::string& mailId) {
    // An id that isn't in the list leaves no mail selected.
    for (const MailPtr& mail : Mails) mail->IsSelect = mail->MailId == mailId;
}

void MailList::OnUpdate(const Value& obj) {
    // The rows are built anew, so a MailPtr from before the update no longer follows the list, and
    // marks such as IsSelect are lost.
    Mails.clear();
    OnMerge(obj);
}

void MailList::OnMerge(const Value& obj) {
    ReadKeyedRows(Mails, obj, RowUpdate::Merge, &MailItem::MailId,
                  [](MailItem& mail, const Value& entry) { mail.Read(entry); });
    EventManager::Raise(MailUpdateEvent{});
}

}  // namespace game
