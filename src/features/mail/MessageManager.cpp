/*
 * Lists, reads and deletes the messages of the platform's inbox and handles its notifications.
 * MessageManager passes a call to MessageAPI, which sends a GET and answers with a code and a
 * value. For lists and messages, ParseAs turns that value into a record for the caller's callback.
 * Notifications enter through Async, which reports a new message or makes MailBoxManager fetch the
 * game's mails. Initialize has to run before any request, because it creates the API object.
 */
#include "features/mail/MessageManager.h"

#include "engine/base/Describe.h"
#include "features/mail/MailBoxManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(MessageManager)

/// Escapes an id, so that it can't add segments to the path.
static std::string EscapeSegment(std::string_view id) {
    std::string escaped;
    // The bytes are taken as unsigned, because std::isalnum has undefined behavior for negative
    // values other than EOF.
    for (const unsigned char byte : id) {
        // Any other byte becomes a percent sign and two hex digits, so "a/b" turns into "a%2Fb"
        // and stays one segment.
        if (std::isalnum(byte) || byte == '-' || byte == '_') escaped += char(byte);
        else escaped += Format("%{0:X2}", int(byte));
    }
    return escaped;
}

void MessageAPI::List(int32_t skip, int32_t limit, const Reply& reply) {
    Get("/messages/list2", {{"skip", skip}, {"limit", limit}}, reply);
}

void MessageAPI::Read(const std::string& messageId, int32_t isMassMessage, int32_t isMarkRead, const Reply& reply) {
    Get("/messages/read/" + EscapeSegment(messageId), {{"isMassMessage", isMassMessage}, {"isMarkRead", isMarkRead}},
        reply);
}

void MessageAPI::Delete(const std::string& messageId, const Reply& reply) {
    Get("/messages/delete/" + EscapeSegment(messageId), {}, reply);
}

void MessageAPI::Get(const std::string& path, const Table& query, const Reply& reply) {
    auto request = GetEndPoint().Get(path);
    request->AddData(query);
    GetEndPoint().Service(std::move(request), [reply](Response& response) {
        // Set for each reply, so that a failure shows no error dialog. The caller learns of it
        // from the code.
        response.fatal = false;
        if (response.sucessful) reply(eResponseCode::Success, response.hashtable());
        else reply(static_cast<eResponseCode>(CheckError(response.error)), Value());
    });
}

// Adapts a callback for a typed record to the raw reply. The callback is captured by value, since
// the reply may come after this function has returned.
template <class Record>
static MessageAPI::Reply ParseAs(const Action<eResponseCode, const Record*>& callback) {
    return [callback](eResponseCode code, const Value& result) {
        // This checks the value and not the code, so the pointer can be null even with Success.
        if (!result) return callback(code, nullptr);
        // The record is a local variable. A callback has to copy what it wants to keep.
        const Record record(result);
        callback(code, &record);
    };
}

void MessageManager::GetMessageHeaders(int32_t skip, int32_t limit,
                                       const Action<eResponseCode, const MessageHeadersData*>& callback) {
    _api->List(skip, limit, ParseAs<MessageHeadersData>(callback));
}

void MessageManager::Read(const std::string& messageId, bool isMassMessage, bool isMarkRead,
                          const Action<eResponseCode, const MessageData*>& callback) {
    // The flags turn from bool into 1 or 0 here, the form in which the query sends them.
    _api->Read(messageId, isMassMessage, isMarkRead, ParseAs<MessageData>(callback));
}

void MessageManager::Delete(const std::string& messageId, const Action<eResponseCode>& callback) {
    _api->Delete(messageId, [callback](eResponseCode code, const Value&) { callback(code); });
}

void MessageManager::OnMailUpdate() {
    game::MailBoxManager::Instance().GetMailList();
}

void MessageManager::Async(const std::string& message, const Value&) {
    // Messages other than these two are ignored.
    if (message == kNotificationMessageNewMessage) OnReceiveMessageNewMessage();
    else if (message == kNotificationMailUpdate) OnMailUpdate();
}

}  // namespace QZ::Lumox
