/*
 * Runs both transports against servers on the local machine and compares frames byte by byte in
 * both directions. Listen turns the callbacks of the network under test into isConnected and
 * received, which the expectations read. In the ENet tests the fixture is the server, so RunUntil
 * has to pump both ends; the WebSocket test answers from a TcpServer callback. In the frames used
 * here, a first byte with 40 set is followed by a four-byte player id, while one with 80 set marks
 * a broadcast without an id.
 */
#include "practice/GameServer.h"
#include "realtime/testing/SessionTest.h"
#include "realtime/transport/NetworkENet.h"
#include "realtime/transport/NetworkWS.h"
#include "service/net/testing/WebSocketPeer.h"

namespace QZ::Lumox {
namespace {

using game::FromHex;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;

class TransportTest : public SceneTest {
protected:
    void Listen(Network& network) {
        network.OnConnect = [this] { isConnected = true; };
        network.OnDisconnect = [this](const std::string&) { isConnected = false; };
        network.OnReceive = [this](uint32_t senderId, const Packet& packet) {
            received.emplace_back(senderId, packet.Channel, packet.Utf8Data());
        };
    }

    bool isConnected = false;
    // Sender, channel and payload, in order of arrival.
    std::vector<std::tuple<uint32_t, Channel, std::string>> received;
};

/// The test is the server, with the bare library.
class NetworkENetTest : public TransportTest {
protected:
    void Connect(const std::string& query) {
        ENet::Plugin::Initialize();
        // Port 0 lets the system choose a free port, which BindPort then supplies for the URL. The
        // host takes one client on four channels.
        server = ENet::Plugin::CreateHost({ENET_HOST_TO_NET_32(INADDR_LOOPBACK), 0}, 1, 4, 0, 0);
        // Both ends must agree on compression. The test looks only at the start of the query, so
        // "compressed" has to come first in it.
        if (query.starts_with("compressed")) ENet::Plugin::Compress(server.get());
        Listen(network);
        network.Connect("udp://127.0.0.1:" + std::to_string(server->BindPort()) + "/?" + query, 42);
        RunUntil([&] { return isConnected && client; });
    }
    // Gives both ends a turn in each frame before it tests the condition. The server is polled
    // with a timeout of 0, because waiting there would keep the client from its next Update.
    void RunUntil(auto condition) {
        RunFramesUntil([&] {
            network.Update();
            ENet::Event event;
            while (ENet::Plugin::SerivceHost(server.get(), event, 0) > 0) {
                if (event.type == ENET_EVENT_TYPE_CONNECT) client = std::make_unique<ENet::Peer>(event.peer);
                // Connect and disconnect events bring a number instead of a packet: the connection
                // id first, and later the reason for leaving.
                if (event.type != ENET_EVENT_TYPE_RECEIVE) eventData.push_back(event.data);
                else frames.emplace_back(event.channelID, event.packet.Flags(), event.packet.Data());
            }
            return condition();
        });
    }
    // Sends on ENet channel 2, so the client takes the frame for Game_Reliable. It arrives only
    // while RunUntil is pumping.
    void Deliver(const std::string& frame) {
        ENet::Packet packet = ENet::Plugin::CreatePacket(frame, ENET_PACKET_FLAG_RELIABLE);
        ENet::Plugin::Send(client.get(), 2, packet);
    }

    practice::GameServer game;
    // Declared before the client, so that it is destroyed after the peer that belongs to it.
    std::unique_ptr<ENet::Host> server;
    std::unique_ptr<ENet::Peer> client;
    NetworkENet network;
    std::vector<std::tuple<int, uint32_t, std::string>> frames;
    std::vector<uint32_t> eventData;
};

TEST_F(NetworkENetTest, FramesHaveTheirExactBytes) {
    Connect("");
    const std::string payload = FromHex("AA BB");
    network.SendTo(5, {Channel::Game_Reliable, payload});
    network.SendTo(0, {Channel::Manager_Unreliable, payload});
    network.Broadcast({Channel::Game_UnReliable, payload});
    // Only the first and last are received: an empty frame has no header, and 40 09 00 ends within
    // the four bytes of its id. The last one names no sender, which is reported as 0.
    for (const char* frame : {"40 09 00 00 00 61", "", "40 09 00", "80 62"}) Deliver(FromHex(frame));
    RunUntil([&] { return frames.size() == 3 && received.size() == 2; });
    // Player 5 needs the id bytes 05 00 00 00, while the host's frame has just a 00 before the
    // payload. Only Game_UnReliable goes out without the reliable flag. The order is left open
    // because separate channels may overtake each other.
    EXPECT_THAT(frames, testing::UnorderedElementsAre(FieldsAre(2, 1, FromHex("40 05 00 00 00 AA BB")),
                                                      FieldsAre(1, 1, FromHex("00 AA BB")),
                                                      FieldsAre(3, 0, FromHex("80 AA BB"))));
    EXPECT_THAT(received, ElementsAre(FieldsAre(9, Channel::Game_Reliable, "a"), FieldsAre(0, testing::_, "b")));

    // Tracker publishes a rate only once its window is longer than one second.
    RunFrame(1.1f);
    network.Update();
    EXPECT_GT(network.Stats().bandwidthOut, 0);

    network.Disconnect(false);
    network.Broadcast({Channel::Game_Reliable, payload});
    RunUntil([&] { return !isConnected && eventData.size() == 2; });
    EXPECT_THAT(eventData, ElementsAre(42, 1));
}

TEST_F(NetworkENetTest, SignedFramesThatWereAlteredAreDropped) {
    Connect("compressed=1&signed=yes");
    // The HMAC follows the frame and covers the header byte as well as the payload.
    const auto sign = [](const std::string& frame) { return frame + Hmac::MD5("practice42").Hash(frame); };
    const std::string text(300, 'a');
    network.Broadcast({Channel::Game_Reliable, text});

    std::string altered = sign("\x80no");
    // Turns the "n" into an "o" after signing, so the HMAC no longer fits. The next frame,
    // "\x80short", has 6 bytes and can't even hold the 16 of an MD5 digest.
    altered[1] ^= 1;
    for (const std::string& frame : {altered, std::string("\x80short"), sign("\x80yes")}) Deliver(frame);
    RunUntil([&] { return !frames.empty() && !received.empty(); });
    EXPECT_THAT(frames, ElementsAre(FieldsAre(2, 1, sign("\x80" + text))));
    EXPECT_THAT(received, ElementsAre(FieldsAre(0, Channel::Game_Reliable, "yes")));
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to verify packet!!!!!", "Failed to verify packet!!!!!"));
}

TEST_F(TransportTest, LeavingAUdpConnectionThatIsStillBeingMadeIsReported) {
    NetworkENet network;
    Listen(network);
    // Set by hand, since no connection is made here. It can only become false if Disconnect raises
    // OnDisconnect itself, as Update isn't called.
    isConnected = true;
    network.Connect("udp://127.0.0.1:9", 1);
    network.Disconnect(false);
    EXPECT_FALSE(isConnected);
}

TEST_F(TransportTest, WebSocketFramesCarryTheirChannel) {
    std::string request;
    std::vector<std::string> frames;
    {
        // The callback fills request and frames, so they are compared only after the block has
        // ended the server.
        const TcpServer server([&](TcpServer::Connection& connection) {
            Net::WebSocketPeer peer(connection);
            request = peer.Accept();
            for (int i = 0; i < 2; ++i) frames.push_back(peer.Take().value_or(Net::WebSocketFrame()).payload);
            // The first frame is too short for its id and must not be received. In the second, 41
            // is the id flag 40 plus channel 1, followed by sender 9 and "c".
            for (const char* frame : {"42 09", "41 09 00 00 00 63"})
                peer.Send(FromHex(frame), Net::WebSocketOpCode::Binary);
            connection.WaitForEnd();
        });
        NetworkWS network;
        Listen(network);
        network.Connect("ws://127.0.0.1:" + std::to_string(server.GetPort()), 1);
        network.SendTo(7, {Channel::Game_Reliable, "a"});
        network.Broadcast({Channel::Game_UnReliable, "b"});
        RunFramesUntil([&] {
            network.Update();
            return !received.empty();
        });
        EXPECT_TRUE(isConnected);
        network.Disconnect(false);
        EXPECT_FALSE(isConnected);
    }
    // AQAAAA== is Base64 for 01 00 00 00, the connection id 1.
    EXPECT_THAT(request, testing::AllOf(HasSubstr("Key: AQAAAA=="), HasSubstr("Protocol: io.lumox.game")));
    EXPECT_THAT(frames, ElementsAre(FromHex("42 07 00 00 00 61"), FromHex("83 62")));
    EXPECT_THAT(received, ElementsAre(FieldsAre(9, Channel::Manager_Unreliable, "c")));
}

}  // namespace
}  // namespace QZ::Lumox
