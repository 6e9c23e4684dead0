#pragma once

#include "core/runtime/Action.h"
#include "engine/frame/Task.h"
#include "service/net/UdpSocket.h"

namespace QZ::Lumox {

/// Measures the round-trip time to a server's ping port with a few datagrams, one after the other. It starts when it is
/// made, and reports once, in a later frame.
class QosProbe : public Tracked {
public:
    QosProbe(int numProbes, int timeoutMs, size_t size, std::string hostname, int port);

    /// Also when no probe was answered.
    Action<> OnComplete;
    Action<std::string> OnError;

    /// In milliseconds; 0 if nothing was received.
    int AvgPing() const;
    int Received() const { return received; }
    /// The last reply.
    const std::string& Data() const { return data; }
    uint16_t LocalPort() const { return socket.GetPort(); }

private:
    Task Run();
    Task Resolve();
    Task AwaitReply(std::chrono::system_clock::time_point sent);
    /// Takes the first free port from firstPort on.
    bool Bind(Net::AddressFamily family, uint16_t firstPort);
    bool Send();

    const int numProbes;
    const int timeoutMs;
    const size_t size;
    const std::string host;
    const int port;

    Net::UdpSocket socket;
    std::string address;
    int received = 0;
    float sum = 0;
    std::string data;
};

}  // namespace QZ::Lumox
