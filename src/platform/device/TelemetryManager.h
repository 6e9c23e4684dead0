#pragma once

#include "platform/ServiceAPI.h"
#include "service/Manager.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ {

/// Reports to the developers what players do in the game. Without a session, events wait for the next one; only the
/// last 255 are kept.
namespace Telemetry {

void Event(std::string_view name, int32_t value, const Value& eventData = {});
/// Every event from now on tells the player's level.
void SetUserLevel(int32_t level);
/// Sends what there is now.
void Flush();

}  // namespace Telemetry

namespace Lumox {

class TelemetryAPI : public ServiceAPI {
public:
    void Send(const List& events) { Post("/telemetry", {{"events", events}}, {}); }
};

/// Sends the events from time to time, as often as the server wants.
class TelemetryManager : public SubSystem, public Updatable {
    MANAGER(TelemetryManager, SubSystem)
public:
    void Flush();
    /// True if the server wants no events whose names begin like this one.
    static bool IsFiltered(std::string_view name);

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Update() override;

private:
    std::unique_ptr<TelemetryAPI> api;
    /// Seconds between two requests, and until the next one.
    float flushInterval = 60;
    float flushTimer = 0;
};

}  // namespace Lumox
}  // namespace QZ
