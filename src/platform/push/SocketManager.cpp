#include "platform/push/SocketManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

void SocketManager::Initialize(const Config&) {
    api = std::make_unique<PushAPI>();
    socket.OnConnect.Add([this] { deferred.Defer([this] { OnConnected(); }); });
    socket.OnError.Add([this](const std::string& error) { deferred.Defer([this, error] { Reconnect(error); }); });
}

void SocketManager::Connect() {
    const Value& entry = LoginManager::Instance().LoginData()[road.entry];
    if (entry.As<Table>()) return TakeAddress(entry);
    api->GetPushToken([this](const std::string&, const Value& result) { TakeAddress(result); });
}

void SocketManager::TakeAddress(const Value& entry) {
    const std::string address = Dot::String(road.key, Dot::Object("", entry), "");
    if (address.empty()) {
        Debug::LogError("{0}: the server has sent no address for \"{1}\"", GetClass().name, road.entry);
        State = SubSystemState::Error;
        return;
    }
    url = Uri(address);
    State = SubSystemState::Connected;
    ConnectWebsocket();
}

void SocketManager::ConnectWebsocket() {
    if (State != SubSystemState::Connected || socket.State() != Net::WebSocketState::None) return;
    socket.ConnectAsync(url, road.protocol);
}

void SocketManager::Reconnect(const std::string& error) {
    Debug::Log("Lost connect to {0} server: {1}", road.entry, error);
    OnLost();
    OnDisconnected();
    Coroutines::SetTimeout({this, &SocketManager::ConnectWebsocket}, 1000);
}

void SocketManager::HangUp() {
    socket.DisposeImpl();
    OnLost();
}

void SocketManager::Disconnect(bool) {
    State = SubSystemState::Disconnected;
    HangUp();
    // It may be meant for another player than the next one.
    deferred.Dispose();
}

void SocketManager::OnEnteredBackground() {
    HangUp();
    deferred.Dispatch();
}

void SocketManager::OnEnteredForeground() {
    HangUp();
    deferred.Dispose();
    ConnectWebsocket();
}

}  // namespace QZ::Lumox
