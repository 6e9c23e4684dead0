/*
 * Checks the frame format on plain bytes, then the whole websocket against local servers that run
 * a small script per connection. The fixture notes events as text in the order they come, so a
 * test states the expected sequence; errors appear there with "! " in front and are also checked
 * in the log. Scripts run beside the test, so results pass through promises, atomics or a message
 * that is sent after them. Timeouts are shortened per test to keep the waiting brief.
 */
#include "service/net/WebSocket.h"

#include "engine/testing/TestCertificate.h"
#include "service/net/NetworkFailure.h"
#include "service/net/Reader.h"
#include "service/net/TcpClientFactory.h"
#include "service/net/testing/WebSocketPeer.h"
#include "service/net/testing/WebSocketTest.h"

#include <future>

using testing::ElementsAre;
using testing::HasSubstr;
using Connection = engine::TcpServer::Connection;
using namespace std::literals;

namespace QZ::Net {
namespace {

// Covers both sides of each change of the length form: 125 is the last in one byte (0x80 | 0x7D =
// 0xFD), 126 the first in two, 32766 the last in two and 32767 the first in eight.
TEST(WebSocketFrame, IsWrittenWithItsLengthAndMask) {
    struct Case {
        size_t size;
        std::string head;
    };
    for (const Case& c : std::vector<Case>{
             {0, "8280"},
             {125, "82FD"},
             {126, "82FE007E"},
             {32766, "82FE7FFE"},
             {32767, "82FF0000000000007FFF"},
         }) {
        SCOPED_TRACE(c.head);
        const std::string bytes =
            ToBytes({.opcode = WebSocketOpCode::Binary, .payload = std::string(c.size, '\0')}, 0x01020304);
        // The payload is all zeros, and zero XOR the mask is the mask, so the expected bytes are
        // 1, 2, 3, 4 repeated and cut to size.
        std::string masked;
        while (masked.size() < c.size) masked += "\1\2\3\4";
        masked.resize(c.size);
        EXPECT_TRUE(bytes == Encoding::FromHexString(c.head + "01020304") + masked);
    }
}

// The fourth head announces 0x10000 = 65536 bytes. The last one has the mask bit set with a mask
// of FFFFFFFF, yet the payload must come out unchanged, since the mask is skipped and not applied.
TEST(WebSocketFrame, IsReadInEveryLength) {
    struct Case {
        std::string head;
        size_t size;
    };
    for (const Case& c : std::vector<Case>{
             {"8100", 0},
             {"817D", 125},
             {"817E0005", 5},
             {"817F0000000000010000", 65536},
             {"8185FFFFFFFF", 5},
         }) {
        SCOPED_TRACE(c.head);
        const std::string bytes = Encoding::FromHexString(c.head) + std::string(c.size, 'a');
        Reader reader(bytes);
        EXPECT_TRUE(ReadFrame(reader).payload == std::string(c.size, 'a'));
        // Nothing may be left over, or the next frame would start at the wrong byte.
        EXPECT_EQ(reader.ReadSome(), "");
    }
}

// In order: no bytes, half a head, a missing payload, half a length, a ping with an extended
// length, and lengths of 2^63 and 2^31 bytes.
TEST(WebSocketFrame, IsRefusedWhenItMakesNoSense) {
    for (const std::string head :
         {"", "81", "8105", "817E00", "897E0000", "817F8000000000000000", "817F0000000080000000"}) {
        SCOPED_TRACE(head);
        const std::string bytes = Encoding::FromHexString(head);
        Reader reader(bytes);
        EXPECT_THROW(ReadFrame(reader), NetworkError);
    }
}

class WebSocketTest : public WebSocketTestOf<WebSocket> {
protected:
    WebSocketTest() {
        socket.OnConnect.Add([this] { Note("open"); });
        socket.OnMessage.Add([this](const std::string& text) { Note(text); });
        // Noted as hex, so that binary messages differ from texts and zero bytes can be seen.
        socket.OnData.Add([this](const std::string& bytes) { Note(Encoding::ToHexString(bytes)); });
    }
};

/// Sends back what it gets.
void Echo(Connection& connection) {
    WebSocketPeer peer(connection);
    peer.Accept();
    while (const auto frame = peer.Take()) {
        // Keeps the opcode, so text returns as text and binary as binary. The length is written as
        // a single byte, which works for payloads of up to 125 bytes.
        connection.Send(char(0x80 | int(frame->opcode)) + (char(frame->payload.size()) + frame->payload));
    }
}

TEST_F(WebSocketTest, CarriesMessagesBothWays) {
    const TestCertificate certificate({.name = "game"});
    TcpClientFactory::AddCertificate(certificate.GetDer());
    for (const std::string scheme : {"ws", "wss"}) {
        const Server server(this, Echo, scheme == "wss" ? certificate.MakeTlsContext() : nullptr);
        Connect(server, scheme);
        // Connecting or already open, depending on how fast the thread is.
        EXPECT_NE(socket.State(), WebSocketState::None);
        // Sent without waiting for the open event. The frame stays in the queue until MainLoop
        // runs, so "open" still comes first.
        socket.SendUTF8("Zoë");
        EXPECT_THAT(Take(2), ElementsAre("open", "Zoë")) << "what was sent early waits";
        EXPECT_EQ(socket.State(), WebSocketState::Open);
        // The suffix keeps the zero byte; a plain literal would end there and send nothing.
        socket.SendBinary("\0\xFF"sv);
        EXPECT_THAT(Take(1), ElementsAre("00FF"));
        // Unlike Dispose, this keeps the handlers, which the second round with wss still needs.
        socket.DisposeImpl();
        // True at once, even if the old thread is still running, because the current pointer is
        // already empty.
        EXPECT_EQ(socket.State(), WebSocketState::None);
    }
}

TEST_F(WebSocketTest, AsksForTheUpgrade) {
    // Carries the request from the server's thread to the test, which waits for it below.
    std::promise<std::string> request;
    const Server server(this, [&](Connection& connection) {
        request.set_value(WebSocketPeer(connection).Accept());
        connection.WaitForEnd();
    });
    const std::string host = "127.0.0.1:" + std::to_string(server.GetPort());
    socket.ConnectAsync(Uri("ws://" + host + "/push?id=7"), "io.lumox.push", "token");
    // The key "token" appears as its Base64 form dG9rZW4=, and the path keeps its query.
    EXPECT_EQ(request.get_future().get(),
              "GET /push?id=7 HTTP/1.1\r\nUpgrade: WebSocket\r\nConnection: Upgrade\r\nHost: " + host +
                  "\r\nOrigin: http://" + host +
                  "\r\nSec-WebSocket-Key: dG9rZW4=\r\nSec-WebSocket-Protocol: io.lumox.push\r\n"
                  "Sec-WebSocket-Version: 13\r\n\r\n");
    socket.Dispose();
}

// The client reaches only the proxy, so game.test needs no real address. The script plays both
// roles: it answers CONNECT as the proxy, then starts TLS with the certificate of the game server.
// The client was given only the authority that issued it.
TEST_F(WebSocketTest, GoesThroughAProxy) {
    const TestCertificate authority({.name = "authority", .isAuthority = true});
    TcpClientFactory::AddCertificate(authority.GetDer());
    const TestCertificate game({.name = "game", .host = "DNS:game.test", .issuer = &authority});
    const Server proxy(this, [&](Connection& connection) {
        // The address has no port, so 443 comes from the wss scheme.
        if (connection.TakeUntil("\r\n\r\n").starts_with("CONNECT game.test:443 ")) {
            connection.Send("HTTP/1.1 200 Connection Established\r\n\r\n");
            connection.StartTls(game.MakeTlsContext({&authority}));
            Echo(connection);
        }
    });
    // Has to be set before ConnectAsync, because the connection copies the proxy when it is
    // created.
    WebSocket::Proxy() = Uri("http://127.0.0.1:" + std::to_string(proxy.GetPort()));
    socket.ConnectAsync(Uri("wss://game.test/"));
    socket.SendUTF8("hello");
    EXPECT_THAT(Take(2), ElementsAre("open", "hello"));
}

TEST_F(WebSocketTest, JoinsThePartsOfAMessageAndAnswersPings) {
    std::optional<WebSocketFrame> answer;
    const Server server(this, [&](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        // A continuation that belongs to nothing, which is dropped; the first part of a text; a
        // ping and later a close frame between the parts; and the final part. The two control
        // frames must not disturb the joined message.
        connection.Send(
            "\x80\x01?"s
            "\x01\x03one"s
            "\x89\x02hi"s
            "\x00\x03two"s
            "\x88\x00"s
            "\x80\x05three"s);
        answer = peer.Take();
        // Sent after the answer was stored, so the test may read the answer once "end" has
        // arrived. It also shows that the close frame alone didn't end the connection.
        peer.Send("end");
        connection.WaitForEnd();
    });
    Connect(server);
    EXPECT_THAT(Take(3), ElementsAre("open", "onetwothree", "end"));
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->opcode, WebSocketOpCode::Pong);
    EXPECT_EQ(answer->payload, "");
}

// Each answer gets stuck at a different point of the handshake: nothing at all, headers without
// the closing empty line, a wrong status, a missing or wrong header, a wrong proof and a line that
// is no header.
TEST_F(WebSocketTest, SaysWhatFailed) {
    const std::string start = "HTTP/1.1 101 Switching Protocols\r\n";
    const std::string upgrade = "Connection: Upgrade\r\nUpgrade: websocket\r\n";
    struct Case {
        std::string answer;
        std::string error;
    };
    for (const Case& c : std::vector<Case>{
             {"", "Read Failed"},
             {start + upgrade, "Read Failed"},
             {"HTTP/1.1 403 Forbidden\r\n\r\n", "Invalid handshake response: HTTP/1.1 403 Forbidden"},
             {start + "\r\n", "Unknow connection header: "},
             {start + "Connection: Upgrade\r\nUpgrade: h2c\r\n\r\n", "Unknow upgrade header: h2c"},
             {start + upgrade + "Sec-WebSocket-Accept: abc\r\n\r\n", "Unknow connection accpet key abc"},
             {start + "what\r\n\r\n", "Failed to parse header: what"},
         }) {
        SCOPED_TRACE(c.answer);
        const Server server(this, [&](Connection& connection) {
            connection.TakeUntil("\r\n\r\n");
            connection.Send(c.answer);
        });
        Connect(server);
        // These errors are thrown, so Run puts "exception " in front. The failed connect further
        // down calls Fail directly and has no such prefix.
        EXPECT_THAT(Take(1), ElementsAre(testing::AllOf(testing::StartsWith("! exception "), HasSubstr(c.error))));
        EXPECT_EQ(socket.State(), WebSocketState::None);
        EXPECT_THAT(TakeErrors(), ElementsAre(testing::AllOf(HasSubstr(c.error), testing::Not(HasSubstr("secret")))));
    }

    // Counts on nothing listening on port 1.
    socket.ConnectAsync(Uri("ws://127.0.0.1:1/"));
    EXPECT_THAT(Take(1), ElementsAre("! failed to connect"));
    // Error has already retired the failed connection when its handlers run, so this finds none
    // and fails at once instead of waiting in a queue.
    socket.SendUTF8("hello");
    EXPECT_THAT(Take(1), ElementsAre("! sending without connecting"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to connect to 127.0.0.1:1", "WebSocketError: failed to connect",
                                          "WebSocketError: sending without connecting"));
}

TEST_F(WebSocketTest, NoticesTheEndOfTheConnection) {
    const Server server(this, [](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        // The script returns after this, which ends the connection without a close frame. The
        // message must still arrive before the error.
        peer.Send("bye");
    });
    Connect(server);
    EXPECT_THAT(Take(3), ElementsAre("open", "bye", "! Lost connection"));
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: Lost connection"));
}

TEST_F(WebSocketTest, PingsASilentServer) {
    const Server server(this, [](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        EXPECT_EQ(peer.Take()->opcode, WebSocketOpCode::Ping);
        connection.Send("\x8A\x00"s);
        peer.Send("here");
        connection.WaitForEnd();
    });
    // Half of it is 1500, so the ping comes after about 1.5 seconds of silence, with as much time
    // again for the answer.
    socket.PingTimeout = 3000;
    Connect(server);
    EXPECT_THAT(Take(2), ElementsAre("open", "here"));
    // MainLoop reads the limit anew in each pass, so this affects the open connection. The server
    // stays silent from now on and is given up after about 50 milliseconds.
    socket.PingTimeout = 50;
    EXPECT_THAT(Take(1), ElementsAre(HasSubstr("connection timed out")));
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: exception connection timed out"));
}

TEST_F(WebSocketTest, TimesOutInTheMiddleOfAMessage) {
    const Server server(this, [](Connection& connection) {
        WebSocketPeer(connection).Accept();
        // Half of a head: data is available, so the client starts to read a frame and then waits
        // for the second byte. Here the client's ReadTimeout has to end the wait, since MainLoop
        // can't check anything meanwhile.
        connection.Send("\x81");
        connection.WaitForEnd();
    });
    socket.PingTimeout = 100;
    const auto start = std::chrono::steady_clock::now();
    Connect(server);
    EXPECT_THAT(Take(2), ElementsAre("open", HasSubstr("Read Timed out")));
    EXPECT_LT(std::chrono::steady_clock::now() - start, 4s);
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: exception Read Timed out"));
}

// The pings arrive every 20 milliseconds and renew lastRead, but neither they nor the pongs renew
// lastActivity. After about 100 milliseconds the connection therefore counts as idle.
TEST_F(WebSocketTest, ClosesWhenOnlyPingsArrive) {
    std::atomic<bool> hasEnded = false;
    const Server server(this, [&](Connection& connection) {
        WebSocketPeer(connection).Accept();
        while (connection.Send("\x89\x00"s)) std::this_thread::sleep_for(20ms);
        // Sending fails only once the client has closed its end, so this shows that the connection
        // is really gone.
        hasEnded = true;
    });
    socket.ActivityTimeout = 100;
    Connect(server);
    // Waits for both ends, so that the message below can't slip into a connection that is just
    // closing.
    RunFramesUntil([&] { return hasEnded && socket.State() == WebSocketState::None; });
    EXPECT_THAT(Take(1), ElementsAre("open")) << "that is no error";
    socket.SendUTF8("hello");
    EXPECT_THAT(Take(1), ElementsAre("! sending without connecting"));
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: sending without connecting"));
}

TEST_F(WebSocketTest, ReplacesItsConnection) {
    const Server server(this, Echo);
    Connect(server);
    EXPECT_THAT(Take(1), ElementsAre("open"));
    // Also from an event, where the old connection's own thread asks for it.
    socket.OnMessage.Add([&](const std::string& text) {
        // The fixture's handler was added first, so "again" is noted before the new connection can
        // note "open".
        if (text == "again") Connect(server);
    });
    // Each round talks to the connection that the previous one has made, so a connection that
    // replaced another is replaced in turn.
    for (int i = 0; i < 3; ++i) {
        socket.SendUTF8("again");
        EXPECT_THAT(Take(2), ElementsAre("again", "open"));
    }
    socket.Dispose();
    EXPECT_EQ(socket.State(), WebSocketState::None);
}

// The server reads once and never answers, so the client with wss hangs in its TLS handshake and
// the one named other waits for the response to its upgrade. Destroying a websocket waits for its
// thread, so the stop has to interrupt such a wait.
TEST_F(WebSocketTest, EndsItsThreadsAtOnce) {
    std::atomic<int> reached = 0;
    const Server silent(this, [&](Connection& connection) {
        connection.Receive();
        ++reached;
        connection.WaitForEnd();
    });
    const std::string address = "://127.0.0.1:" + std::to_string(silent.GetPort());
    const auto start = std::chrono::steady_clock::now();
    WebSocket handshaking;
    handshaking.ConnectAsync(Uri("wss" + address));
    {
        WebSocket other;
        other.ConnectAsync(Uri("ws" + address));
        Connect(silent);
        // By then the server has received something from all three, so they are past connecting
        // and waiting for an answer.
        RunFramesUntil([&] { return reached == 3; });
    }
    // The fixture's own socket must be closed after this too, as the last check shows.
    ResetGlobals();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 4s);
    EXPECT_EQ(socket.State(), WebSocketState::None);
}

}  // namespace
}  // namespace QZ::Net
