#pragma once

#include "core/bytes/Buffer.h"
#include "realtime/transport/Packet.h"

#include <map>
#include <vector>

namespace QZ::Lumox {
class Game;
}

namespace QZ::Replication {

struct Command;

/// Collects encoded commands, and sends them in as few packets as it can.
class Outbox {
public:
    /// Only a single command that is longer exceeds it.
    static constexpr size_t MaxPacketSize = 512;

    /// Returns the command's bytes, which last until the next flush. Throws, and queues nothing, if the command can't
    /// be encoded or the buffer is full.
    Buffer Add(Lumox::Channel channel, uint32_t target, Command& command);
    void Flush(Lumox::Game& game);
    void Clear();

private:
    void Send(Lumox::Game& game, Lumox::Channel channel, uint32_t target, const std::vector<Buffer>& commands);

    Buffer encoded{0x40000};
    Buffer batch{MaxPacketSize};
    /// Slices of `encoded` by channel and target; the order puts reliable commands first.
    std::map<std::pair<Lumox::Channel, uint32_t>, std::vector<Buffer>> queues;
};

}  // namespace QZ::Replication
