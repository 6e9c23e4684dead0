/*
 * Writes and reads the header before a payload: a mask byte with the channel in its low four bits
 * and flags for the addressing above, then a player id if flagged.
 */
#include "realtime/transport/Framing.h"

#include "realtime/transport/Network.h"

namespace QZ::Lumox::Framing {

namespace PacketMask {
constexpr uint8_t Channel = 0x0F;
constexpr uint8_t Player = 0x40;
constexpr uint8_t Broadcast = 0x80;
}  // namespace PacketMask

void Write(Buffer& frame, uint32_t target, uint8_t channelBits, const Buffer& payload) {
    // Keeps stray high bits from changing the addressing.
    const uint8_t mask = channelBits & PacketMask::Channel;
    frame.Reset();
    if (target == Network::HostId) {
        frame.WriteByte(mask);
    } else if (target == Network::BroadcastId) {
        frame.WriteByte(mask | PacketMask::Broadcast);
    } else {
        // Channel bits 2 for player 7 give 42 07 00 00 00 in hex, then the payload.
        frame.WriteByte(mask | PacketMask::Player);
        frame.WriteUInt32LE(target);
    }
    frame.WriteBuffer(payload);
}

std::optional<Received> Read(Buffer frame) {
    if (frame.Capacity() == 0) return std::nullopt;
    const uint8_t mask = frame.ReadByte();
    uint32_t senderId = Network::HostId;
    if (mask & PacketMask::Player) {
        // With the player flag, fewer than five bytes can't hold the header.
        if (frame.Capacity() < 1 + sizeof senderId) return std::nullopt;
        senderId = frame.ReadUInt32LE();
    }
    return Received{senderId, static_cast<uint8_t>(mask & PacketMask::Channel), frame.Remaining()};
}

}  // namespace QZ::Lumox::Framing
