/*
 * Passes events on to QZ::Telemetry, which batches them until a flush.
 */
#include "shell/events/CorvaneTelemetry.h"

#include "platform/device/TelemetryManager.h"
#include "service/login/LoginManager.h"

namespace game::CorvaneTelemetry {

using QZ::Lumox::Id;
using QZ::Lumox::LoginManager;

void PostEvent(eTelemetryEvents event, int32_t priority, const Value& data, bool flushImmediately) {
    const Id player = LoginManager::Instance().LocalUserId();
    // Data that isn't a table is sent as it is.
    if (auto* fields = data.As<Table>(); fields && player != Id::Null) {
        Table shared = *fields;
        shared.Set("character_id", player.Value());
    }
    // The enumerator's text is the event's name, so renaming one changes what is sent.
    QZ::Telemetry::Event(ToText(event), priority, data);
    if (flushImmediately) Flush();
}

void Flush() {
    QZ::Telemetry::Flush();
}

}  // namespace game::CorvaneTelemetry
