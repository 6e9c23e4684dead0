#pragma once

#include "core/bytes/Buffer.h"

#include <optional>

/// The frame that the UDP and websocket transports share: a mask byte, a player id if the mask says so, the payload.
namespace QZ::Lumox::Framing {

constexpr size_t kMaxFrameSize = 0x10000;
/// The room that the header and a signature leave.
constexpr size_t kMaxPayloadSize = kMaxFrameSize - 5 - 16;

/// Replaces the buffer's content. The target may be the server or everybody. Only websockets have channel bits.
void Write(Buffer& frame, uint32_t target, uint8_t channelBits, const Buffer& payload);

struct Received {
    uint32_t senderId;
    uint8_t channelBits;
    /// Shares the frame's bytes, ready to be read.
    Buffer payload;
};
/// None for a frame that is shorter than its header.
std::optional<Received> Read(Buffer frame);

}  // namespace QZ::Lumox::Framing
