#pragma once

#include "practice/realtime/Rooms.h"
#include "service/net/UdpSocket.h"

#include <atomic>
#include <enet/enet.h>
#include <memory>
#include <thread>

namespace practice {

/// Connects UDP players to their rooms, compresses and signs packets, and answers probes. Runs on its own thread.
class UdpHost {
public:
    /// Throws std::runtime_error if no ports are available.
    UdpHost(Rooms& rooms, std::string apiKey);

    std::string GetUrl() const;
    uint16_t GetPingPort() const { return echo.GetPort(); }
    /// The number of frames that were dropped because of a wrong signature.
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
    /// Declared last, so that the thread ends before the other members are destroyed.
    std::jthread thread;
};

}  // namespace practice
