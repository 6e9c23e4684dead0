/*
 * Sends datagrams of random bytes to a server and averages the time until they come back. The
 * constructor binds a local port and starts Run, which resolves the name, then sends the probes
 * and awaits each reply before the next. A run ends with either OnComplete or OnError. Waiting is
 * done by frames, so the frame loop must keep running.
 */
#include "realtime/session/QosProbe.h"

#include "content/texts/Localizer.h"
#include "core/bytes/Crypto.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/system/Thread.h"
#include "engine/frame/Clock.h"
#include "service/net/DNS.h"

#include <algorithm>
#include <cmath>

namespace QZ::Lumox {

using Net::AddressFamily;
using Net::UdpSocket;
using std::chrono::system_clock;

static constexpr uint16_t kFirstPort = 10'000;
static constexpr int kPortsToTry = 1000;

QosProbe::QosProbe(int numProbes, int timeoutMs, size_t size, std::string hostname, int port)
    : numProbes(numProbes), timeoutMs(timeoutMs), size(size), host(std::move(hostname)), port(port) {
    // The server's address family isn't known yet; Run binds again if it turns out to be IPv6.
    if (Bind(AddressFamily::IPv4, kFirstPort)) Debug::Log("QosProbe Bound to {0} for  {1}", LocalPort(), host);
    Coroutines::Run(Run());
}

int QosProbe::AvgPing() const {
    // Unanswered probes don't count. Halves go to the even number in the default rounding mode: 5
    // ms over 2 replies gives 2.
    return received == 0 ? 0 : static_cast<int>(std::nearbyint(sum / static_cast<float>(received)));
}

Task QosProbe::Run() {
    co_await Resolve();
    if (address.empty()) {
        OnError(Localizer::GetString("ID_LUMOX_ERROR_FAILED_DNS"));
        co_return;
    }
    const bool needsIPv6 = UdpSocket::FamilyOf(address) == AddressFamily::IPv6;
    if (needsIPv6 && Bind(AddressFamily::IPv6, std::max(LocalPort(), kFirstPort)))
        Debug::Log("QosProbe Re-Bound to {0} for  {1}", LocalPort(), host);

    for (int i = 0; i < numProbes; ++i) {
        const auto sent = system_clock::now();
        if (!Send()) {
            OnError(Localizer::GetString("ID_LUMOX_ERROR_UNKNOWN"));
            co_return;
        }
        co_await AwaitReply(sent);
    }
    OnComplete();
}

// Looks the name up on a thread of its own, as that can block, and leaves address empty if nothing
// was found.
Task QosProbe::Resolve() {
    Net::DNS::Addresses addresses;
    std::atomic<bool> isDone = false;
    const Thread lookup("probe lookup", [&addresses, &isDone, name = host] {
        Guarded("looking up a master server", [&] { addresses = Net::DNS::Lookup(name); });
        // Set last, because the coroutine reads the addresses as soon as it sees the flag.
        isDone = true;
    });
    // Always at least one frame, so that the owner can subscribe before anything is reported.
    do co_await NextFrame();
    while (!isDone);

    const auto ipv4 = std::ranges::find(addresses, AddressFamily::IPv4, UdpSocket::FamilyOf);
    if (ipv4 != addresses.end()) address = *ipv4;
    else if (!addresses.empty()) address = addresses.front();
}

bool QosProbe::Bind(AddressFamily family, uint16_t firstPort) {
    // From 10000 this tries up to 10999.
    for (int i = 0; i < kPortsToTry; ++i) {
        if (socket.Bind(family == AddressFamily::IPv4 ? "0.0.0.0" : "::", firstPort + i)) return true;
    }
    return false;
}

bool QosProbe::Send() {
    // Without the range check a port of 70000 would be cut to 4464.
    return std::in_range<uint16_t>(port) && socket.Send(Crypto::RandomBytes(size), address, port);
}

Task QosProbe::AwaitReply(system_clock::time_point sent) {
    const double deadline = GetClock().RealTime() + timeoutMs / 1000.0;
    for (;; co_await NextFrame()) {
        // Looks at one datagram per frame; a late reply is dropped and the wait goes on. The
        // sending time is rounded down to microseconds, lest a coarser arrival stamp from the same
        // microsecond seem earlier.
        const auto reply = socket.Receive();
        // A reply that arrived before this probe was sent belongs to an earlier one.
        if (reply && reply->arrival >= std::chrono::floor<std::chrono::microseconds>(sent)) {
            ++received;
            sum += std::chrono::duration<float, std::milli>(reply->arrival - sent).count();
            data = reply->bytes;
            co_return;
        }
        // Checked after receiving, so a reply that is already there still counts after a long
        // frame.
        if (GetClock().RealTime() > deadline) break;
    }
    LogWarning("QosProbe timed out to " + host);
    co_await NextFrame();
}

}  // namespace QZ::Lumox
