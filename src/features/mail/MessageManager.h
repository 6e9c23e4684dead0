#pragma once

#include "features/mail/MessageData.h"
#include "service/LumoxAPI.h"
#include "service/Manager.h"

namespace QZ::Lumox {

/// The requests below "/messages/". They show no spinner and no error dialog.
class MessageAPI : public LumoxAPI {
public:
    /// Called with the result, which is empty if the request failed.
    using Reply = Action<eResponseCode, const Value&>;

    void List(int32_t skip, int32_t limit, const Reply& reply);
    void Read(const std::string& messageId, int32_t isMassMessage, int32_t isMarkRead, const Reply& reply);
    void Delete(const std::string& messageId, const Reply& reply);

private:
    void Get(const std::string& path, const Table& query, const Reply& reply);
};

/// The platform's inbox. The game server also uses it to report that the mailbox has changed.
class MessageManager : public Manager {
    MANAGER(MessageManager, Manager)
public:
    static constexpr char kNotificationMessageNewMessage[] = "new_message";
    static constexpr char kNotificationMailUpdate[] = "update";

    Action<> OnNewMessage;

    // If a request fails, the data in these callbacks is null.
    void GetMessageHeaders(int32_t skip, int32_t limit,
                           const Action<eResponseCode, const MessageHeadersData*>& callback);
    void Read(const std::string& messageId, bool isMassMessage, bool isMarkRead,
              const Action<eResponseCode, const MessageData*>& callback);
    void Delete(const std::string& messageId, const Action<eResponseCode>& callback);

    void OnReceiveMessageNewMessage() { OnNewMessage(); }
    void OnMailUpdate();

    void Initialize(const Config&) override { _api = std::make_unique<MessageAPI>(); }
    void Async(const std::string& message, const Value& payload) override;

private:
    std::unique_ptr<MessageAPI> _api;
};

}  // namespace QZ::Lumox
