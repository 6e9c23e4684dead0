#pragma once

#include "practice/realtime/Rooms.h"
#include "service/net/UdpSocket.h"

#include <atomic>
#include <enet/enet.h>
#include <memory>
#include <thread>

namespace practice {

/// Brings UDP players to their rooms, compressed and signed, and answers probes. It works on a thread of its own.
class UdpHost {
public:
    /// Throws std::runtime_error if it gets no ports.
    UdpHost(Rooms& rooms, std::string apiKey);

    std::string GetUrl() const;
    uint16_t GetPingPort() const { return echo.GetPort(); }
    /// How many frames were dropped for a wrong signature.
    int CountForged() const { return forged; }

private:
    void Run(const std::stop_token& stop);
    void Handle(const ENetEvent& event);
    void Welcome(ENetPeer* peer, uint32_t connId);
    void Receive(uint32_t connId, uint8_t channel, const ENetPacket& packet);
    void Send(ENetPeer* peer, uint32_t connId, const Rooms::Frame& frame);
    std::string Sign(uint32_t connId, std::string_view bytes) const;

    Rooms& rooms;
    const std::string apiKey;
    std::unique_ptr<ENetHost, void (*)(ENetHost*)> host{nullptr, enet_host_destroy};
    std::map<ENetPeer*, uint32_t> connIds;
    QZ::Net::UdpSocket echo;
    std::atomic<int> forged = 0;
    /// Declared last, so that it ends before the other members go.
    std::jthread thread;
};

}  // namespace practice
