#include "platform/push/SocketManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

void SocketManager::Initialize(const Config&) {
    api = std::make_unique<PushAPI>();
    socket.OnConnect.Add([this] { deferred.Defer([this] { Announce(); }); });
    socket.OnError.Add([this](const std::string& error) { deferred.Defer([this, error] { Reconnect(error); }); });
}

void SocketManager::Connect() {
    // Calls that are left from the last connection may be meant for another player.
    deferred.Dispose();
    const Value& entry = LoginManager::Instance().LoginData()[road.entry];
    if (entry.As<Table>()) return TakeAddress(entry);
    api->GetPushToken([this](const std::string& error, const Value& result) {
        if (!error.empty()) Debug::LogError("{0}: /push/token failed: {1}", GetClass().name, error);
        TakeAddress(result);
    });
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
    retryTime.reset();
    if (State != SubSystemState::Connected || socket.State() != Net::WebSocketState::None) return;
    isAnnounced = false;
    socket.ConnectAsync(url, road.protocol);
}

void SocketManager::Update() {
    deferred.Dispatch();
    if (retryTime && Time::realtimeSinceStartup() >= *retryTime) ConnectWebsocket();
}

void SocketManager::Announce() {
    // The websocket's thread may have reported a connection that was closed before this frame.
    if (isAnnounced || socket.State() != Net::WebSocketState::Open) return;
    isAnnounced = true;
    OnConnected();
}

void SocketManager::Reconnect(const std::string& error) {
    isAnnounced = false;
    Debug::Log("Lost connect to {0} server: {1}", road.entry, error);
    // In real time, since the game may be paused until the connection is back.
    retryTime = Time::realtimeSinceStartup() + 1;
    OnLost();
    OnDisconnected();
}

void SocketManager::HangUp() {
    isAnnounced = false;
    retryTime.reset();
    socket.DisposeImpl();
    deferred.Dispose();
    OnHungUp();
}

void SocketManager::Disconnect(bool) {
    State = SubSystemState::Disconnected;
    HangUp();
}

void SocketManager::OnEnteredBackground() {
    socket.DisposeImpl();
    // Messages that arrived before the pause must still be handled.
    deferred.Dispatch();
    HangUp();
}

void SocketManager::OnEnteredForeground() {
    HangUp();
    ConnectWebsocket();
}

}  // namespace QZ::Lumox
