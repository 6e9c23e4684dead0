#include "platform/push/PushManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"
#include "service/Secrets.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PushManager)

void PushManager::Initialize(const Config& config) {
    protocol = config.GetConfig<PushManagerConfig>().Protocol;
    api = std::make_unique<PushAPI>();
    socket.OnConnect.Add([this] { deferred.Defer([this] { OnConnected(); }); });
    socket.OnError.Add([this](const std::string& error) { deferred.Defer([this, error] { Reconnect(error); }); });
    socket.OnMessage.Add([this](const std::string& text) { deferred.Defer([this, text] { HandleText(text); }); });

    // The first one lets a request class apply its result before the messages that came with it. The second one is for
    // all other replies, and finds nothing where the first one was.
    LumoxAPI::GlobalResultHandler().Add(this, &PushManager::HandleAsync);
    Hub::Instance().ApiEndPoint().PostHandler.Add(this, &PushManager::HandleAsync);
}

void PushManager::Connect() {
    const Value& push = LoginManager::Instance().LoginData()["push"];
    if (push.As<Table>()) return TakeAddress(push);
    api->GetPushToken([this](const std::string&, const Value& result) { TakeAddress(result); });
}

void PushManager::TakeAddress(const Value& push) {
    const std::string address = Dot::String("websocket", push, "");
    if (address.empty()) {
        LogError("PushManager: the server has sent no address of its push channel");
        State = SubSystemState::Error;
        return;
    }
    url = Uri(address);
    State = SubSystemState::Connected;
    ConnectWebsocket();
}

void PushManager::ConnectWebsocket() {
    if (State != SubSystemState::Connected || socket.State() != Net::WebSocketState::None) return;
    socket.ConnectAsync(url, protocol);
}

void PushManager::Reconnect(const std::string& error) {
    Debug::Log("Lost connect to push server: " + error);
    OnDisconnected();
    Coroutines::SetTimeout({this, &PushManager::ConnectWebsocket}, 1000);
}

void PushManager::Disconnect(bool) {
    State = SubSystemState::Disconnected;
    socket.DisposeImpl();
}

void PushManager::Update() {
    deferred.Dispatch();
}

void PushManager::OnEnteredBackground() {
    socket.DisposeImpl();
    deferred.Dispatch();
    OnScheduleLocalNotification();
}

void PushManager::OnEnteredForeground() {
    socket.DisposeImpl();
    deferred.Dispose();
    ConnectWebsocket();
    CleanNotification();
}

void PushManager::SimpleRPC(const std::string& type, const Value& args) {
    if (!IsConnected()) return;
    const auto text = JSON::Stringify(args ? List{type, args} : List{type});
    if (text) socket.SendUTF8(*text);
}

void PushManager::HandleAsync(Response& response) {
    if (const Value messages = std::exchange(response.async, {})) HandleResult(messages);
}

void PushManager::HandleText(const std::string& text) {
    Debug::Log("Got async message: " + MaskJson(text));
    try {
        HandleMessage(JSON::Parse(text));
    } catch (const std::exception& error) {
        LogError("Failed to parse async notification " + std::string(error.what()));
    }
}

void PushManager::HandleResult(const Value& messages) {
    auto* list = messages.As<List>();
    if (!list) return HandleResult(List{messages});
    // A manager that fails mustn't keep the others from their messages.
    for (const Value& message : *list) Guarded("A message of the server", [&] { HandleMessage(message); });
}

void PushManager::HandleMessage(const Value& message) {
    if (!message) return LogWarning("HandleMessage: data is null");
    const std::string component = Dot::String("component", message, "");
    const std::string name = Dot::String("message", message, "");
    const Value payload = Dot::Find("payload", message);
    Debug::Log("Handle async message: " + component + "." + name);
    OnHandleMessage(component, name, payload);
    if (Manager* manager = Hub::Instance().GetManager(component)) manager->Async(name, payload);
    else LogError("Failed to find manager: " + component);
}

}  // namespace QZ::Lumox
