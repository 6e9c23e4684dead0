/*
 * Runs a TalkWebSocket against a scripted peer and checks both the JSON on the wire and the order
 * of callbacks. Answers and messages are noted as text, which Take then waits for, while logged
 * errors are fetched through TakeErrors. The server's lambda runs once for each connection, so
 * tests that connect twice go through the same script again.
 */
#include "service/net/TalkWebSocket.h"

#include "engine/base/Json.h"
#include "service/net/testing/WebSocketPeer.h"
#include "service/net/testing/WebSocketTest.h"

#include <semaphore>

using testing::ElementsAre;
using testing::HasSubstr;
using Connection = engine::TcpServer::Connection;

namespace QZ::Net {
namespace {

class TalkWebSocketTest : public WebSocketTestOf<TalkWebSocket> {
protected:
    /// Notes the answer to a call by the call's name.
    void Call(const std::string& name, const List& arguments = {}) {
        // Copies the name, because the answer comes after Call has returned.
        socket.RPC(name, arguments, [=, this](const std::string& error, const Value& result) {
            Note(name + ": " + error + WriteJson(result).value());
        });
    }
};

TEST_F(TalkWebSocketTest, GivesEachCallItsOwnAnswer) {
    std::vector<std::string> asked;
    const Server server(this, [&](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        // A braced list is evaluated from left to right, so the first message on the wire is the
        // first entry.
        asked = {peer.Take()->payload, peer.Take()->payload};
        // Answers the second call first, then the first call twice. Only the ids can match them
        // up, and the second answer to id 1 has no call left.
        peer.Send(R"([1,2,"ID_FULL",null])");
        peer.Send(R"([1,1,null,{"members":3}])");
        peer.Send("[1,1,null,null]");
        connection.WaitForEnd();
    });
    Connect(server);
    Call("join", {"world_1"});
    Call("leave");
    EXPECT_THAT(Take(2), ElementsAre("leave: ID_FULLnull", R"(join: {"members":3})"));
    EXPECT_THAT(asked, ElementsAre(R"([0,1,"join",["world_1"]])", R"([0,2,"leave",[]])"));
    std::vector<std::string> errors;
    // The surplus answer makes no event that Take could wait for, so this waits for its log entry.
    // The first condition keeps errors that were already fetched from being overwritten.
    RunFramesUntil([&] { return !errors.empty() || !(errors = TakeErrors()).empty(); });
    EXPECT_THAT(errors, ElementsAre("Callback missing for id 1"));
}

TEST_F(TalkWebSocketTest, AnswersTheServerAndHearsItsMessages) {
    std::vector<std::string> answers;
    const Server server(this, [&](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        peer.Send(R"([0,7,"add",[1,2]])");
        answers.push_back(peer.Take()->payload);
        peer.Send("no JSON");
        peer.Send(R"({"a":1})");
        peer.Send(R"([2,0,"news",{"a":1}])");
        connection.WaitForEnd();
    });
    socket.OnAsync.Add(
        [this](const std::string& name, const Value& payload) { Note(name + WriteJson(payload).value()); });
    Connect(server);
    // The news is sent after the peer has stored the reply, so its arrival means that the first
    // entry of answers is there. The two texts before it, one no JSON and one no list, leave no
    // event.
    EXPECT_THAT(Take(1), ElementsAre(R"(news{"a":1})"));

    socket.OnRPC.Add([](const std::string& name, const List& arguments, const TalkWebSocket::Callback& reply) {
        // For "add" with [1,2] this gives "add2", as index 1 is the second argument.
        reply("", name + arguments[1].ToText());
    });
    Connect(server);
    Take(1);
    EXPECT_THAT(answers, ElementsAre(R"([1,7,"no handler for rpc",null])", R"([1,7,null,"add2"])"));
}

TEST_F(TalkWebSocketTest, FailsWaitingCallsOnceWhenTheConnectionEnds) {
    struct Case {
        std::string message;
        std::string error;
    };
    // The cases are a plain end, a list that is too short, an unknown type, a type given as text,
    // and an id that is too large for int32_t.
    for (const Case& c : std::vector<Case>{
             {"", "Lost connection"},
             {"[1,2,3]", "wstalk exception: Invalid message: 3 parts"},
             {"[3,1,null,null]", "wstalk exception: Unknown message type 3"},
             {R"(["1",1,null,null])", "wstalk exception: "},
             {"[1,1e99,null,null]", "wstalk exception: "},
         }) {
        SCOPED_TRACE(c.message);
        const Server server(this, [&](Connection& connection) {
            WebSocketPeer peer(connection);
            peer.Accept();
            // Two messages taken mean that both calls are registered, because RPC stores a call
            // before sending it.
            peer.Take();
            peer.Take();
            if (c.message.empty()) return;
            peer.Send(c.message);
            connection.WaitForEnd();
        });
        Connect(server);
        Call("a");
        Call("b");
        // The calls fail in the order of their ids, before the socket reports its own error.
        EXPECT_THAT(Take(3),
                    ElementsAre(HasSubstr("a: " + c.error), HasSubstr("b: " + c.error), HasSubstr("! " + c.error)));
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(c.error)));
    }
    // No connection is left here, so sending fails at once, and the call that was just stored
    // fails with the same error.
    Call("c");
    EXPECT_THAT(Take(2), ElementsAre("c: sending without connectingnull", "! sending without connecting"));
    EXPECT_THAT(TakeErrors(), ElementsAre("WebSocketError: sending without connecting"));
}

TEST_F(TalkWebSocketTest, AReplacedConnectionTakesOnlyItsOwnCallsAlong) {
    std::binary_semaphore hasOldFailed(0);
    const Server server(this, [&](Connection& connection) {
        WebSocketPeer peer(connection);
        peer.Accept();
        const auto call = peer.Take();
        // Both connections run this script, and only the one that receives "new" answers. It waits
        // until the old call has failed, which shows that the new call outlives that failure. Its
        // id is 2, since ids go on counting across connections.
        if (call && call->payload.find("new") != std::string::npos) {
            hasOldFailed.acquire();
            peer.Send("[1,2,null,true]");
        }
        connection.WaitForEnd();
    });
    Connect(server);
    Call("old");
    Connect(server);
    Call("new");
    EXPECT_THAT(Take(1), ElementsAre("old: Lost connectionnull"));
    hasOldFailed.release();
    EXPECT_THAT(Take(1), ElementsAre("new: true"));

    Call("dropped");
    // Dispose empties the callback of the waiting call, so even work that was already deferred
    // must leave no event behind.
    socket.Dispose();
    deferred.Dispatch();
    EXPECT_THAT(events, testing::IsEmpty());
}

}  // namespace
}  // namespace QZ::Net
