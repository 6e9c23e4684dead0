/*
 * Encodes commands into one shared buffer, queues the slices by channel and target, and on a flush
 * packs small ones together into packets. The slices are only good until Clear resets that buffer,
 * which Flush does once every queue has been sent.
 */
#include "realtime/replication/Outbox.h"

#include "core/bytes/BitStream.h"
#include "realtime/replication/Command.h"
#include "realtime/session/Game.h"
#include "realtime/transport/Framing.h"

namespace QZ::Replication {

Buffer Outbox::Add(Lumox::Channel channel, uint32_t target, Command& command) {
    BitStream stream(encoded, true);
    command.Serialize(stream);
    const Buffer bytes = stream.Slice();
    // A command that is too long would fail at each flush, and hold up all others.
    if (bytes.Length() > Lumox::Framing::kMaxPayloadSize) throw std::length_error("Too long to send: " + command.name);
    return queues[{channel, target}].emplace_back(bytes);
}

void Outbox::Flush(Lumox::Game& game) {
    for (const auto& [address, commands] : queues) Send(game, address.first, address.second, commands);
    Clear();
}

void Outbox::Clear() {
    // The slices go before the buffer they refer to. The emptied vectors stay in the map, so later
    // commands reuse their memory.
    for (auto& [address, commands] : queues) commands.clear();
    encoded.Reset();
}

void Outbox::Send(Lumox::Game& game, Lumox::Channel channel, uint32_t target, const std::vector<Buffer>& commands) {
    const auto send = [&](const Buffer& packet) {
        if (target == Lumox::Network::BroadcastId) game.Broadcast(channel, packet);
        else game.SendTo(target, channel, packet);
    };
    batch.Reset();
    for (const Buffer& command : commands) {
        if (command.Length() > MaxPacketSize) {
            send(command);
            continue;
        }
        // A packet may be filled exactly: after 400 bytes a command of 112 still fits, while one
        // of 113 sends the batch first.
        if (batch.Length() + command.Length() > MaxPacketSize) {
            send(batch);
            batch.Reset();
        }
        batch.WriteBuffer(command);
    }
    if (batch.Length() > 0) send(batch);
}

}  // namespace QZ::Replication
