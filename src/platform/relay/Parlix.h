#pragma once

#include "core/runtime/Deferred.h"
#include "engine/base/Object.h"
#include "engine/frame/Task.h"
#include "service/net/TalkWebSocket.h"

#include <map>
#include <string>

namespace QZ::Parlix {

struct Config {
    /// "wss://…"
    std::string serverUrl;
    /// The key that signs the access token. Never log it.
    std::string serverKey;
    std::string game;
    /// If false, the manager never connects, and every call fails.
    bool Enabled = false;
};

/// A link to a relay, over which both sides call each other's functions by name. It opens for the first call, and after
/// a failure for the next one. The game doesn't use it.
class Manager : public Tracked {
public:
    /// Takes the error, "" on success, and the result.
    using Callback = Action<std::string, Value>;
    /// Gets the arguments, and answers through the callback.
    using Handler = Action<List, Callback>;
    /// The same for the methods of a bound object, as their only argument.
    struct Call {
        List arguments;
        Callback reply;
    };

    explicit Manager(const Config& config);
    ~Manager() override;

    /// What the relay can call: Bind("Mine.Dig", {this, &Mine::Dig}).
    void Bind(const std::string& name, const Handler& handler) { rpcs[name] = handler; }
    /// Binds each method that the class lists in kPeerMethods as "nameSpace.Method".
    void Bind(const std::string& nameSpace, Object& instance);
    void RPC(const std::string& name, const List& arguments, const Callback& callback);

private:
    void ConnectIfNeeded();
    void Handle(const std::string& name, const List& arguments, const Callback& reply);

    const Config config;
    Uri address;
    std::map<std::string, Handler> rpcs;
    TaskHandle update;
    /// Calls from the websocket's thread to the main thread.
    Deferred deferred;
    /// Declared last, so that its thread ends before the other members go.
    Net::TalkWebSocket socket;
};

}  // namespace QZ::Parlix
