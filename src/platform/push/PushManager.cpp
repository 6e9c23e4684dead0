/*
 * Receives the server's push messages and calls the managers they name. Text from the websocket is
 * parsed first, while messages in a reply are taken out of the response; both then go through
 * HandleResult, which handles them one by one as long as the session lasts. The class also sends
 * small calls over the same socket, and ties the phone's reminders to the game's going to the
 * background and coming back.
 */
#include "platform/push/PushManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"
#include "service/Secrets.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PushManager)

void PushManager::Initialize(const Config& config) {
    SocketManager::Initialize(config);
    road.protocol = config.GetConfig<PushManagerConfig>().Protocol;
    // The message is handled later, not within the socket's event, so the closure needs its own
    // copy of the text.
    socket.OnMessage.Add([this](const std::string& text) { deferred.Defer([this, text] { HandleMessage(text); }); });

    // The first handler runs after a request class has applied its result. The second one is for all other
    // replies. HandleAsync clears the messages, so they are handled only once.
    LumoxAPI::GlobalResultHandler().Add(this, &PushManager::HandleAsync);
    Hub::Instance().ApiEndPoint().PostHandler.Add(this, &PushManager::HandleAsync);
}

void PushManager::OnEnteredBackground() {
    SocketManager::OnEnteredBackground();
    // Reminders are scheduled at this point and cleared again in OnEnteredForeground, so they
    // exist only while the game is away.
    OnScheduleLocalNotification();
}

void PushManager::OnEnteredForeground() {
    SocketManager::OnEnteredForeground();
    CleanNotification();
}

void PushManager::SimpleRPC(const std::string& type, const Value& args) {
    if (!IsConnected()) return;
    // The call is a JSON list, ["second",{"x":5}] with arguments and ["first"] without. If it
    // can't be written as JSON, nothing is sent.
    const auto text = JSON::Stringify(args ? List{type, args} : List{type});
    if (text) socket.SendUTF8(*text);
}

void PushManager::HandleAsync(Response& response) {
    if (const Value messages = std::exchange(response.async, {})) HandleResult(messages);
}

void PushManager::HandleMessage(const std::string& text) {
    Debug::Log("Got async message: " + MaskJson(text));
    try {
        HandleResult(JSON::Parse(text));
    } catch (const JsonError& error) {
        // Only unreadable text ends up here. What a manager throws is caught for each message in
        // HandleResult.
        LogError("Failed to parse async notification " + std::string(error.what()));
    }
}

void PushManager::HandleResult(const Value& messages) {
    auto* list = messages.As<List>();
    // A single message becomes a list of one and passes through the same checks. Null does too,
    // and is then reported by HandleMessage.
    if (!list) return HandleResult(List{messages});
    for (const Value& message : *list) {
        // The session may have ended, perhaps by an earlier message. The rest must not reach the next player's.
        if (LoginManager::Instance().LoginState() == LoginState::Disconnected)
            return Debug::LogWarning(
                "PushManager: the session has ended, so this message and later ones are dropped: {0}",
                Dot::String("component", message, "") + "." + Dot::String("message", message, ""));
        // A manager that fails mustn't keep the others from their messages.
        Guarded("A message of the server", [&] { HandleMessage(message); });
    }
}

void PushManager::SetApplePushToken(const std::string& token) {
    api->SetApplePushToken(token, {this, &PushManager::OnSentApplePushToken});
}

void PushManager::OnSentApplePushToken(std::string error) {
    // A failure is only logged; the token isn't sent again from here.
    if (!error.empty()) LogWarning("failed to send push token  " + error);
}

void PushManager::HandleMessage(const Value& message) {
    if (!message) return LogWarning("HandleMessage: data is null");
    const std::string component = Dot::String("component", message, "");
    const std::string name = Dot::String("message", message, "");
    // Stays null if the message has no payload, and the manager gets it like that.
    const Value payload = Dot::Find("payload", message);
    Debug::Log("Handle async message: " + component + "." + name);
    // Comes before the search for the manager, so listeners also hear messages for a component
    // that doesn't exist.
    OnHandleMessage(component, name, payload);
    if (Manager* manager = Hub::Instance().GetManager(component)) manager->Async(name, payload);
    else LogError("Failed to find manager: " + component);
}

}  // namespace QZ::Lumox
