/*
 * Runs probes against a UDP socket on this machine and against names that don't resolve. The
 * resolver is replaced, so no real lookup takes place, and frames are run until the probes report.
 */
#include "realtime/session/QosProbe.h"

#include "content/texts/Localizer.h"
#include "engine/testing/SceneTest.h"
#include "service/net/DNS.h"

namespace QZ::Lumox {
namespace {

using QosProbeTest = SceneTest;

TEST_F(QosProbeTest, CountsOnlyAnsweredProbesAndKeepsTheLastReply) {
    // IPv6 comes first, yet the server listens on IPv4, so the probe has to pick the second
    // address.
    Net::DNS::SetResolver([](const std::string&) { return Net::DNS::Addresses{"::1", "127.0.0.1"}; });
    Net::UdpSocket server;
    ASSERT_TRUE(server.Bind("127.0.0.1", 0));
    QosProbe probe(4, 200, 128, "master.example", server.GetPort());
    bool isComplete = false;
    probe.OnComplete = [&] { isComplete = true; };

    int probes = 0;
    RunFramesUntil([&] {
        if (const auto datagram = server.Receive()) {
            EXPECT_EQ(datagram->bytes.size(), 128u);
            // Gives the round trip a lower bound for the average checked below.
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            // The second probe gets no answer and times out after 200 ms; replies "1", "3" and "4"
            // remain.
            if (++probes != 2) server.Send(std::to_string(probes), datagram->address, datagram->port);
        }
        return isComplete;
    });
    EXPECT_EQ(probe.Received(), 3);
    EXPECT_EQ(probe.Data(), "4");
    EXPECT_GE(probe.AvgPing(), 5);
}

TEST_F(QosProbeTest, ReportsAnUnknownHostAndSharesNoPort) {
    Net::DNS::SetResolver([](const std::string&) { return Net::DNS::Addresses(); });
    QosProbe probe(4, 200, 128, "nowhere.example", 9);
    // The first probe still holds its port, so this one has to move on to another.
    QosProbe other(4, 200, 128, "nowhere.example", 9);
    EXPECT_GE(probe.LocalPort(), 10'000);
    EXPECT_NE(probe.LocalPort(), other.LocalPort());

    std::vector<std::string> errors;
    for (QosProbe* each : {&probe, &other}) {
        // Subscribing after construction is early enough, as errors come in a later frame.
        each->OnError = [&](const std::string& text) { errors.push_back(text); };
        each->OnComplete = [] { FAIL(); };
    }
    RunFramesUntil([&] { return errors.size() == 2; });
    EXPECT_THAT(errors, testing::Each(Localizer::GetString("ID_LUMOX_ERROR_FAILED_DNS")));
    EXPECT_THAT(TakeErrors(), testing::Each(testing::HasSubstr("nowhere.example")));
}

}  // namespace
}  // namespace QZ::Lumox
