#pragma once

#include "engine/base/system/DateTime.h"
#include "platform/push/SocketManager.h"

#include <string>

namespace QZ::Lumox {

struct PushManagerConfig {
    /// The websocket's sub-protocol.
    std::string Protocol = "io.lumox.push";
};

/// Receives the server's push messages. Each names a manager, whose Async is called with it:
///
///     {"component": "MailBoxManager", "message": "sync", "payload": {"unread": 2}}
///
/// Messages come with the replies to requests, over a websocket that is open during the session, and from
/// FetchPushMsgManager.
class PushManager : public SocketManager {
    MANAGER(PushManager, SubSystem)
public:
    PushManager() : SocketManager(socket, {.entry = "push", .key = "websocket"}) {}

    /// Gets every message before its manager does: component, message and payload.
    Action<std::string, std::string, Value> OnHandleMessage;
    /// Raised when the program goes to the background, to schedule reminders.
    Action<> OnScheduleLocalNotification;

    /// Sends a message over the websocket; dropped if that isn't open.
    void SimpleRPC(const std::string& type, const Value& args = {});

    /// Registers the device for push notifications of its operating system, which has given it this token.
    void SetApplePushToken(const std::string& token);

    /// One message, or a list of them.
    void HandleResult(const Value& messages);
    void HandleMessage(const Value& message);
    /// The same for messages as JSON text.
    void HandleMessage(const std::string& text);

    // Reminders that the phone shows while the game isn't running. Dates are local; a past one is refused, with a
    // warning.

    /// At a time of this day, or from then on every day.
    static void ScheduleLocalNotification(const std::string& message, int hour, int minute, bool repeatPerDay);
    static void ScheduleDailyLocalNotification(const std::string& title, const std::string& message, DateTime date);
    static void ScheduleOnceLocalNotification(const std::string& title, const std::string& message, DateTime date);
    static void ScheduleLocalNotification(const std::string& title, const std::string& message, DateTime date,
                                          bool repeatPerDay);
    static void CleanNotification();

    void Initialize(const Config& config) override;
    void OnEnteredBackground() override;
    void OnEnteredForeground() override;

private:
    void HandleAsync(Response& response);
    void OnSentApplePushToken(std::string error);

    /// Declared last, so that its thread ends before the other members go.
    Net::WebSocket socket;
};

}  // namespace QZ::Lumox
