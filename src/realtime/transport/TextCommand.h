#pragma once

#include "engine/base/Value.h"
#include "realtime/transport/Packet.h"

namespace QZ::Lumox {

/// What client and server tell each other on the manager channels: "hello", or "kick:7" with a JSON payload.
struct TextCommand {
    /// A payload that isn't valid JSON counts as none.
    static TextCommand Parse(std::string_view text);

    std::string ToString() const;
    Packet ToPacket() const { return {Channel::Manager_Reliable, ToString()}; }

    std::string name;
    Value payload = {};
};

}  // namespace QZ::Lumox
