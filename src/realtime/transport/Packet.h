#pragma once

#include "core/bytes/Buffer.h"

#include <string>

namespace QZ::Lumox {

/// The manager channels carry the session's text commands, the game channels replication. Only Game_UnReliable may lose
/// packets, and only over UDP.
enum class Channel : int32_t { Manager_Reliable = 0, Manager_Unreliable = 1, Game_Reliable = 2, Game_UnReliable = 3 };

/// What a transport carries. An outgoing packet sends the bytes before its buffer's cursor; an incoming one has the
/// cursor at the start, ready to be read.
struct Packet {
    Packet(Lumox::Channel channel, Buffer data) : Channel(channel), Data(std::move(data)) {}
    Packet(Lumox::Channel channel, std::string bytes) : Channel(channel), Data(std::move(bytes), true) {}

    /// The whole buffer as text, wherever the cursor is.
    std::string Utf8Data() const { return std::string(Data.ToArraySegment(true)); }

    Lumox::Channel Channel;
    Buffer Data;
};

}  // namespace QZ::Lumox
