/*
 * Answers the mailbox requests: reading mails, taking gifts, sending mails and talking to support.
 * The handlers edit the copy from MakeReply in place, so the player's own mailbox stays as it was.
 * This relies on Table being a handle: a mail from GetMail or AddMail is still part of the reply,
 * and setting a field on it changes what the client gets.
 */
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/system/DateTime.h"
#include "practice/handlers/Rewards.h"

namespace practice {

namespace {

namespace Dot = QZ::Dot;

/// Returns a reply with a copy of the whole mailbox for editing, since the client takes it as a full update.
Table MakeReply(const Table& player) {
    return {{"mailbox", QZ::JSON::Parse(QZ::JSON::Stringify(player["mailbox"]).value_or(""))}};
}

// An unknown mailId yields a fresh empty table that isn't part of the reply, so edits to it are
// lost and the client gets its mailbox back unchanged.
Table GetMail(const Table& reply, const Table& request) {
    return Dot::Object("mailbox.mails." + request["mailId"].ToText(), reply, Table());
}

void TakeGifts(Table mail, const Table& player, const Table& reply) {
    // receiveAll calls this for each mail in the box, so mails without a gift or with a taken one
    // are passed over quietly.
    if (Dot::Bool("hasReceived", mail, false) || !mail["gift"]) return;
    mail.Set("hasReceived", true);
    mail.Set("hasRead", true);
    for (const Value& gift : Dot::Array("gift", mail))
        Rewards::GiveReward(reply, player, Dot::String("t", gift, ""), Dot::String("n", gift, ""),
                            Dot::Integer("q", gift, 0));
}

Table AddMail(const Table& reply, Table mail) {
    Table mails = Dot::Object("mailbox.mails", reply);
    // Ids count up from 100: with three mails in the box, the next one is "103".
    const std::string id = ToText(100 + mails.Size());
    mail.Set("mailId", id);
    mail.Set("createTime", DateTime::UtcNow().ToUnixSeconds());
    mails.Set(id, mail);
    // This is the entry just stored, so sendCSMail can go on filling it through AddExchange.
    return mail;
}

void AddExchange(Table conversation, const Table& request, const Table& player) {
    const int64_t now = DateTime::UtcNow().ToUnixSeconds();
    // A support mail keeps a list of messages here, while a user mail has the text from the
    // request. A new support mail has no list yet, so the default one must be stored again below.
    List entries = Dot::Array("mailText", conversation, List());
    entries.Add(Table{{"n", Dot::Find("user.name", player)}, {"t", "u"}, {"ts", now}, {"m", request["mailText"]}});
    entries.Add(Table{{"n", "Support"}, {"t", "a"}, {"ts", now}, {"m", "Thank you. We are looking into it."}});
    conversation.Set("mailText", entries);
    conversation.Set("createTime", now);
    conversation.Set("hasRead", false);
}

const Handler receiveMail("/mailbox/receiveMail", [](const Table&, const Table& player) { return MakeReply(player); });

const Handler hasRead("/mailbox/hasRead", [](const Table& request, const Table& player) {
    const Table reply = MakeReply(player);
    GetMail(reply, request).Set("hasRead", true);
    return reply;
});

const Handler receiveGift("/mailbox/receiveGift", [](const Table& request, const Table& player) {
    const Table reply = MakeReply(player);
    const Table mail = GetMail(reply, request);
    // TakeGifts would skip such a mail without a word; this check turns that into a refusal.
    if (Dot::Bool("hasReceived", mail, false)) return Handler::Refuse("You have taken this gift already");
    TakeGifts(mail, player, reply);
    return reply;
});

const Handler receiveAll("/mailbox/receiveGiftByOneKey", [](const Table&, const Table& player) {
    const Table reply = MakeReply(player);
    for (const auto& [id, mail] : Dot::Object("mailbox.mails", reply)) TakeGifts(Dot::Object("", mail), player, reply);
    return reply;
});

// Serves both routes below. The mail goes into the sender's own mailbox, and the request supplies
// just the title and the text.
Table SendMail(const Table& request, const Table& player) {
    const Table reply = MakeReply(player);
    AddMail(reply, {{"mtype", "user"},
                    {"senderName", Dot::Find("user.name", player)},
                    {"mailTitle", request["mailTitle"]},
                    {"mailText", request["mailText"]}});
    return reply;
}
const Handler sendUserMail("/mailbox/sendUserMail", SendMail);
const Handler sendAllianceMail("/mailbox/sendAllianceMail", SendMail);

const Handler sendCSMail("/csmail/sendCSMail", [](const Table& request, const Table& player) {
    const Table reply = MakeReply(player);
    AddExchange(AddMail(reply, {{"mtype", "cs_mail"}}), request, player);
    return reply;
});

const Handler replyCSMail("/csmail/replyCSMail", [](const Table& request, const Table& player) {
    const Table reply = MakeReply(player);
    AddExchange(GetMail(reply, request), request, player);
    return reply;
});

}  // namespace

}  // namespace practice
