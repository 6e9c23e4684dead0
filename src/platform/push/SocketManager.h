#pragma once

#include "core/bytes/Uri.h"
#include "core/runtime/Deferred.h"
#include "platform/push/PushAPI.h"
#include "service/Manager.h"
#include "service/net/WebSocket.h"

#include <memory>
#include <optional>
#include <string>

namespace QZ::Lumox {

/// Base of managers that keep a websocket open during the session: after a loss it is opened again each second.
class SocketManager : public SubSystem, public Updatable {
public:
    /// The websocket is lost, and will be opened again.
    Action<> OnDisconnected;
    Action<> OnConnected;

    /// True from OnConnected on, so that no listener hears of a connection that others have already used.
    bool IsConnected() const { return isAnnounced && socket.State() == Net::WebSocketState::Open; }

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Update() override;
    void OnEnteredBackground() override;
    void OnEnteredForeground() override;

protected:
    struct Road {
        /// The name of the login data's entry with the address, and the address's key in it.
        std::string entry;
        std::string key;
        /// The websocket's sub-protocol.
        std::string protocol;
    };

    /// The websocket is the last member of the derived class, since its thread uses the others.
    SocketManager(Net::WebSocket& socket, Road road) : road(std::move(road)), socket(socket) {}

    /// Called when the connection is lost: the server has forgotten its state, and open calls have failed.
    virtual void OnLost() {}
    /// Called when the connection is closed on purpose, for a pause or the end of the session: nobody wants the answers
    /// to open calls any more.
    virtual void OnHungUp() {}

    Road road;
    std::unique_ptr<PushAPI> api;
    /// Calls from the websocket's thread to the main thread.
    Deferred deferred;

private:
    void TakeAddress(const Value& entry);
    void ConnectWebsocket();
    void Announce();
    void Reconnect(const std::string& error);
    void HangUp();

    Net::WebSocket& socket;
    Uri url;
    bool isAnnounced = false;
    /// When to connect anew, in seconds since the start.
    std::optional<double> retryTime;
};

}  // namespace QZ::Lumox
