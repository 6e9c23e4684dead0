/*
 * Gets the device's quality profile and hands it to the game's handler. Connect takes it from the
 * login data if it is there and otherwise asks the server, without waiting for the answer.
 */
#include "platform/device/PerformanceManager.h"

#include "engine/base/Describe.h"
#include "engine/base/system/Log.h"
#include "engine/device/Desktop.h"
#include "engine/device/Machine.h"
#include "service/Config.h"
#include "service/login/LoginManager.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(PerformanceManager)

void PerformanceManager::Initialize(const Config& all) {
    config = all.GetConfig<PerformanceConfig>();
    api = std::make_unique<PerformanceAPI>();
}

void PerformanceManager::Connect() {
    const Value& profile = LoginManager::Instance().LoginData()["performance"];
    if (profile.As<Table>()) Deliver(profile);
    else Fetch();
    State = SubSystemState::Connected;
}

void PerformanceManager::Fetch(const Action<>& callback, const std::string& forceDevice) {
    const Machine& machine = GetMachine();
    // The server gets -1 if the game has set no handler.
    const int32_t platform = config.GetPlatformHandler ? config.GetPlatformHandler() : -1;
    const std::string& model = forceDevice.empty() ? machine.model : forceDevice;
    // The reply's callback holds this token and request only watches it. When the callback is
    // destroyed, answered or not, IsFetching turns false.
    const auto held = std::make_shared<int>();
    request = held;
    api->Fetch(model, machine.processor, GetGraphics().name, platform, machine.memory,
               {this, [this, callback, held](const std::string&, const Value& profile) {
                    // An empty profile isn't delivered, but the caller still hears that the
                    // request is over.
                    if (profile) Deliver(profile);
                    callback();
                }});
}

/// The game can do without it.
void PerformanceManager::Deliver(const Value& profile) const {
    Guarded("The device's profile", [&] { config.DataLoadedHandler(profile); });
}

}  // namespace QZ::Lumox
