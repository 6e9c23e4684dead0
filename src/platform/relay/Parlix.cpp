#include "platform/relay/Parlix.h"

#include "core/bytes/SignedRequest.h"
#include "core/json/JSON.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "core/util/Version.h"
#include "engine/base/Class.h"
#include "service/login/Device.h"

namespace QZ::Parlix {

static std::string MakeToken(const Config& config) {
    const Table client{{"_id", Version::GetMACAddress()},
                       {"type", Lumox::Device::PlatformName},
                       {"game", config.game},
                       {"last", Time::Now()},
                       {"algorithm", "hmac-sha1"}};
    Hmac hmac = Hmac::Sha1(config.serverKey);
    return SignedRequest::Stringify(JSON::Stringify(client).value(), hmac);
}

static void RegisterName(const List& arguments, const Manager::Callback& reply) {
    Debug::Log("Global.RegisterName {0}", arguments[0]);
    reply("", "This is a test");
}

Manager::Manager(const Config& settings) : config(settings) {
    if (!config.Enabled) return;
    address = Uri(config.serverUrl + "?access_token=" + MakeToken(config));
    Debug::Log("Parlix Url: " + config.serverUrl);
    update = Coroutines::SetUpdate({this, [this] { deferred.Dispatch(); }});
    socket.OnRPC.Add([this](const std::string& name, const List& arguments, const Callback& reply) {
        deferred.Defer([=, this] { Handle(name, arguments, reply); });
    });
    Bind("RegisterName", RegisterName);
    ConnectIfNeeded();
}

Manager::~Manager() {
    Coroutines::ClearUpdate(update);
}

void Manager::Bind(const std::string& nameSpace, Object& instance) {
    for (const Method& method : instance.GetClass().Methods()) {
        if (!method.forPeers) continue;
        const auto call = [&instance, name = method.name](const List& arguments, const Callback& reply) {
            CallMethod(instance, name, std::array{Value::Of(Call{arguments, reply})});
        };
        Bind((nameSpace.empty() ? "" : nameSpace + ".") + std::string(method.name), Handler(&instance, call));
    }
}

void Manager::ConnectIfNeeded() {
    if (socket.State() == Net::WebSocketState::None) socket.ConnectAsync(address, "io.lumox.parlix");
}

void Manager::Handle(const std::string& name, const List& arguments, const Callback& reply) {
    const auto found = rpcs.find(name);
    if (found != rpcs.end() && found->second) return found->second(arguments, reply);
    LogWarning("Missing RPC callback for RPC " + name + " on socket " + config.serverUrl);
}

void Manager::RPC(const std::string& name, const List& arguments, const Callback& callback) {
    if (!config.Enabled) return callback("the relay is switched off", {});
    ConnectIfNeeded();
    socket.RPC(name, arguments, [this, callback](const std::string& error, const Value& result) {
        deferred.Defer([=] { callback(error, result); });
    });
}

}  // namespace QZ::Parlix
