/*
 * Runs endpoints against a local websocket server to see when they connect. The server's handler
 * counts the connections, and Call collects each answer as text. The first test lets the server
 * hang up after two calls, the second breaks the first connection at once.
 */
#include "core/json/JSON.h"
#include "engine/testing/SceneTest.h"
#include "service/EndPoint.h"
#include "service/net/testing/WebSocketPeer.h"

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;

class WebSocketEndPointTest : public SceneTest {
protected:
    std::unique_ptr<EndPoint> Connect(const TcpServer& server, bool keepAlive) {
        const std::string url = "ws://127.0.0.1:" + ToText(server.GetPort()) + "/games";
        return EndPoint::Create(url, {.Protocol = "io.lumox.master-client", .KeepAlive = keepAlive});
    }

    /// Answers every call with its own name, and hangs up after so many.
    std::function<void(TcpServer::Connection&)> Answer(int calls) {
        return [this, calls](TcpServer::Connection& connection) {
            ++connections;
            Net::WebSocketPeer peer(connection);
            peer.Accept();
            for (int i = 0; i < calls; ++i) {
                const auto frame = peer.Take();
                // No frame means that the client has gone.
                if (!frame) return;
                const Value call = JSON::Parse(frame->payload);
                const List& parts = *call.As<List>();
                // Sends back the call's second part, null in the error's place, and the name as
                // the result: a call with 7 and "list" gets [1,7,null,"list"].
                peer.Send("[1," + parts[1].ToText() + ",null,\"" + parts[2].ToText() + "\"]");
            }
        };
    }

    void Call(EndPoint& endPoint, const std::string& name) {
        endPoint.RPC(name, {}, [this](const std::string& error, const Value& result) {
            // A call that succeeds adds just its name, since its error is empty.
            answers.push_back(error + result.ToText());
        });
    }

    // Atomic, since the server's handler changes it while the test reads it.
    std::atomic<int> connections = 0;
    std::vector<std::string> answers;
};

TEST_F(WebSocketEndPointTest, ConnectsWhenSomebodyCalls) {
    const TcpServer server(Answer(2));
    const auto endPoint = Connect(server, false);
    EXPECT_EQ(endPoint->Post("/a")->url(), "http://127.0.0.1:" + ToText(server.GetPort()) + "/games/a?");
    // Frames alone mustn't open the websocket without keep-alive.
    RunFrames(3);
    EXPECT_EQ(connections, 0);
    Call(*endPoint, "list");
    Call(*endPoint, "find");
    RunFramesUntil([&] { return answers.size() == 2; });
    EXPECT_EQ(connections, 1);

    // Also empties the list for the loop below.
    EXPECT_THAT(std::exchange(answers, {}), ElementsAre("list", "find"));

    // The server hangs up now. A call on the dying connection fails, the next one opens another.
    while (answers.empty() || answers.back() != "join") {
        Call(*endPoint, "join");
        // The count is taken before the wait, so it ends with the next answer, be it an error or
        // "join".
        RunFramesUntil([&, count = answers.size()] { return answers.size() > count; });
    }
    EXPECT_EQ(connections, 2);
    // Holds for any number of failed calls, even none.
    EXPECT_THAT(TakeErrors(), testing::Each(testing::StartsWith("WebSocketError: ")));
}

TEST_F(WebSocketEndPointTest, StaysConnectedWithKeepAlive) {
    // Only the first connection breaks.
    const TcpServer server([this](TcpServer::Connection& connection) {
        // For the first connection the handler returns right after the handshake, which ends it.
        Net::WebSocketPeer(connection).Accept();
        if (++connections > 1) connection.WaitForEnd();
    });
    const auto endPoint = Connect(server, true);
    RunFramesUntil([&] { return connections == 2; });
    // Exactly one error: the second connection stays open.
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: Lost connection"));
}

}  // namespace

}  // namespace QZ::Lumox
