/*
 * Collects game events in a global buffer and sends them in batches. Telemetry::Event works
 * without a manager or a session; the manager's Update counts down and its Flush empties the
 * buffer into one request. The login data sets the interval and the filter.
 */
#include "platform/device/TelemetryManager.h"

#include "core/json/Dot.h"
#include "core/runtime/Collections.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "core/util/StringUtil.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"

#include <algorithm>

namespace QZ {

namespace {

struct Events {
    // Holds 255 events: after 300 without a flush, the first 45 are gone.
    Collections::CircularBuffer buffer{256};
    /// Events whose names begin with one of these are dropped.
    std::vector<std::string> filter;
    int32_t userLevel = 1;
};
Global<Events> events;

}  // namespace

void Telemetry::Event(std::string_view name, int32_t value, const Value& eventData) {
    // The filter sees the cleaned name, so its prefixes must match that form: "Level Up!" is
    // "levelup" here.
    const std::string key = StringUtil::SafeKey(name);
    if (Lumox::TelemetryManager::IsFiltered(key)) return Debug::Log("filtering out event " + key);
    Debug::Log("Event: {0} {1}", key, value);
    // The order matters, as the fields have no names. The level is the one at the time of the
    // event.
    events->buffer.Push(List{Time::Now(), key, value, events->userLevel, eventData});
}

void Telemetry::SetUserLevel(int32_t level) {
    events->userLevel = level;
}

void Telemetry::Flush() {
    if (!Lumox::Hub::Exists()) return;
    if (auto* manager = Lumox::Hub::Instance().GetManager<Lumox::TelemetryManager>()) manager->Flush();
}

namespace Lumox {

DESCRIBE_MEMBERS(TelemetryManager)

void TelemetryManager::Initialize(const Config&) {
    api = std::make_unique<TelemetryAPI>();
}

void TelemetryManager::Connect() {
    const Value& settings = LoginManager::Instance().LoginData()["tele"];
    flushInterval = Dot::Single("interval", settings, flushInterval);
    // Events that were waiting for a session go out with the next updates instead of after a whole
    // interval.
    flushTimer = events->buffer.Count() > 0 ? 0 : flushInterval;
    // Without a list the earlier filter stays; an empty list removes it.
    if (auto* filter = Dot::Find("filter", settings).As<List>()) {
        events->filter.clear();
        for (const Value& prefix : *filter) events->filter.push_back(prefix.ToText());
    }
    State = SubSystemState::Connected;
}

bool TelemetryManager::IsFiltered(std::string_view name) {
    return std::ranges::any_of(events->filter, [&](const std::string& prefix) { return name.starts_with(prefix); });
}

void TelemetryManager::Disconnect(bool) {
    // Unsent events of the ending session are dropped. Later ones wait for the next session.
    events->buffer.Clear();
}

void TelemetryManager::Update() {
    flushTimer -= Time::deltaTime();
    if (flushTimer < 0) Flush();
}

void TelemetryManager::Flush() {
    // If nothing can be sent now, the next try comes in about a second. A batch that is sent sets
    // the full interval below.
    flushTimer = 1;
    if (events->buffer.Count() == 0 || Hub::Instance().State() != HubState::Connected) return;
    const List batch(events->buffer.ToArray());
    // The batch is already a copy. A request that fails doesn't put its events back.
    events->buffer.Clear();
    flushTimer = flushInterval;
    api->Send(batch);
}

}  // namespace Lumox
}  // namespace QZ
