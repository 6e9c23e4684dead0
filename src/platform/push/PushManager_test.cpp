/*
 * Checks the way of push messages from the server to their managers, and the life of the websocket
 * that carries them. EchoManager stands at the receiving end and notes what reaches it; the
 * fixture's listener writes into the same list, so its order shows who heard what first. Messages
 * arrive by socket, in replies and by direct calls. The later tests stop and start the game server
 * to see when the manager connects again and when it must not.
 */
#include "platform/push/PushManager.h"

#include "engine/base/Describe.h"
#include "platform/testing/PlatformTest.h"
#include "service/net/testing/WebSocketPeer.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Notes what it is told.
class EchoManager : public Manager {
    MANAGER(EchoManager, Manager)
public:
    void Async(const std::string& message, const Value& payload) override {
        // Thrown before anything is noted, so "fail" leaves only the listener's entry.
        if (message == "fail") throw std::runtime_error("no echo");
        // A null payload has an empty text: a message "sense" without one is noted as "sense=".
        heard.push_back(message + "=" + payload.ToText());
    }
    std::vector<std::string> heard;
};
DESCRIBE_MEMBERS(EchoManager)

class EchoAPI : public LumoxAPI {
public:
    void Shout(const DataHandler& done) { PostQuietly("/echo", {}, done); }
};

// A message that arrives normally leaves two entries in echo.heard: "EchoManager.sync" from the
// listener, then "sync=0" from the manager.
class PushManagerTest : public PlatformTest {
protected:
    PushManagerTest() {
        push.OnHandleMessage.Add([this](const std::string& component, const std::string& message, const Value&) {
            echo.heard.push_back(component + "." + message);
        });
    }

    std::vector<std::string> Take(size_t count) {
        // Waits for at least this many, then takes all, so surplus entries fail the caller's
        // comparison.
        RunFramesUntil([&] { return echo.heard.size() >= count; });
        return std::exchange(echo.heard, {});
    }
    void AwaitConnection() {
        RunFramesUntil([&] { return push.IsConnected(); });
    }

    static Value Say(const std::string& message, const Value& payload) {
        return Table{{"component", "EchoManager"}, {"message", message}, {"payload", payload}};
    }

    PushManager& push = PushManager::Instance();
    // The hub finds it by its class name, which the messages give as their component.
    EchoManager& echo = static_cast<EchoManager&>(hub.AddManager(EchoManager::StaticClass()));
};

TEST_F(PushManagerTest, BringsMessagesToTheirManagersInOrder) {
    for (int i = 0; i < 3; ++i) game.Push("EchoManager", "sync", i);
    EXPECT_THAT(Take(6),
                ElementsAre("EchoManager.sync", "sync=0", "EchoManager.sync", "sync=1", "EchoManager.sync", "sync=2"));
    game.Push("EchoManager", "fail");
    game.Push("NoManager", "sync");
    game.Push("EchoManager", "", {});
    // Four entries: one for "fail", which throws, one for the manager that doesn't exist, and two
    // for the message with an empty name.
    EXPECT_THAT(Take(4), ElementsAre("EchoManager.fail", "NoManager.sync", "EchoManager.", "="));
    EXPECT_THAT(TakeErrors(), ElementsAre("A message of the server: std::runtime_error: no echo",
                                          "Failed to find manager: NoManager"));
}

TEST_F(PushManagerTest, GoesOnAfterNonsense) {
    // Plays the push channel. The first two texts are no messages, and the third has to arrive
    // over the same connection in spite of them.
    const TcpServer server([](TcpServer::Connection& connection) {
        Net::WebSocketPeer peer(connection);
        peer.Accept();
        peer.Send("nonsense");
        peer.Send("1-2");
        peer.Send(R"({"component": "EchoManager", "message": "sense"})");
        connection.WaitForEnd();
    });
    // The login data name this server as the push channel, so the manager connects here and not to
    // the game server.
    LogIn({{"push", Table{{"websocket", "ws://127.0.0.1:" + std::to_string(server.GetPort())}}}});
    EXPECT_THAT(Take(2), ElementsAre("EchoManager.sense", "sense="));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Failed to parse async notification")));
    // Closes the connection for whose end the server is waiting, before the server itself goes.
    hub.Disconnect(false);
}

TEST_F(PushManagerTest, HandlesMessagesOfAReplyOnceAndAfterItsResult) {
    EchoAPI api;
    api.ResultHandler.Add([this](Response&) { echo.heard.push_back("result"); });
    game.Answer("/echo", {{"@async", List{Say("fail", {}), Say("a", 1), Say("b", 2)}}});
    api.Shout([this](const Value&) { echo.heard.push_back("done"); });
    // The result and "done" make two, "fail" one, and "a" and "b" two each, which is seven. The
    // failing message comes first to show that the others still arrive.
    EXPECT_THAT(Take(7),
                ElementsAre("result", "EchoManager.fail", "EchoManager.a", "a=1", "EchoManager.b", "b=2", "done"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no echo")));

    // A single message, and a request that does without the handlers.
    game.Answer("/echo", {{"@async", Say("a", 1)}});
    // Without a request class only the end point's PostHandler is left, and that runs after the
    // request's own callback. Hence "done" comes first here, but last above.
    hub.ApiEndPoint().Service(hub.ApiEndPoint().Post("/echo"), [this](Response&) { echo.heard.push_back("done"); });
    EXPECT_THAT(Take(3), ElementsAre("done", "EchoManager.a", "a=1"));
}

TEST_F(PushManagerTest, KeepsWhatIsLeftOfAnEndedSessionFromTheNextPlayer) {
    // The logout ends the session in the middle of the list. "late" mustn't reach even the
    // listeners, as the session is checked before each message is handled.
    push.HandleResult(List{Table{{"component", "LoginManager"}, {"message", "logout"}}, Say("late", 1)});
    EXPECT_EQ(hub.State(), HubState::Idle);
    EXPECT_THAT(echo.heard, ElementsAre("LoginManager.logout"));
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("forced logout")));
}

TEST_F(PushManagerTest, ConnectsAnewUntilTheSessionEnds) {
    AwaitConnection();
    int losses = 0;
    push.OnDisconnected.Add([&] { ++losses; });
    // A listener that throws mustn't keep the manager from trying again.
    push.OnDisconnected.Add([] { throw std::runtime_error("a listener fails"); });
    // Game time stands still, as in a paused game, and connecting anew has to work all the same.
    GetClock().scale = 0;
    game.Stop();
    // The first loss is that of the open connection. The second comes while the server is stopped,
    // from an attempt that failed.
    RunFramesUntil([&] { return losses >= 2; }, 0.1f);
    EXPECT_FALSE(push.IsConnected());
    game.Start();
    RunFramesUntil([&] { return push.IsConnected(); }, 0.1f);

    hub.Disconnect(false);
    // Two seconds of frames, in which a further attempt would show. The server is running, so it
    // would succeed.
    RunFrames(20, 0.1f);
    EXPECT_FALSE(push.IsConnected());
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("a listener fails")));
}

TEST_F(PushManagerTest, RestsInTheBackground) {
    AwaitConnection();
    int reminders = 0;
    push.OnScheduleLocalNotification.Add([&] { ++reminders; });
    // A loss of which the game hears at the last moment.
    game.Stop();
    while (push.IsConnected()) std::this_thread::yield();
    // No frame has run since the loss, so the game goes to the background before it has dealt with
    // it. The server is back already: if the manager tried to connect now, it would succeed and
    // the check below would fail.
    game.Start();
    hub.OnPause(true);
    EXPECT_EQ(reminders, 1);
    // Three seconds in game time. The short sleeps give other threads real time to make a
    // connection, if one were attempted.
    for (int i = 0; i < 30; ++i) {
        RunFrame(0.1f);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_FALSE(push.IsConnected());
    hub.OnPause(false);
    AwaitConnection();
    std::vector<std::string> asked;
    // TakePaths empties the server's list, so the first result that isn't empty has to be kept for
    // the check.
    RunFramesUntil([&] { return !(asked = TakePaths()).empty(); });
    // No /push/token among them: the manager connects with the address it had before.
    EXPECT_THAT(asked, ElementsAre("/util/ping")) << "the address is known";
    EXPECT_THAT(TakeErrors(), testing::Contains("WebSocketError: Lost connection"));
}

TEST_F(PushManagerTest, SendsCallsOnlyWhileItIsConnected) {
    hub.Disconnect(false);
    // Must be dropped, not kept for later. Otherwise it would arrive ahead of "first" and spoil
    // the comparison at the end.
    push.SimpleRPC("too early");
    LogIn({});
    AwaitConnection();
    // Discards the requests of the login, so that only the calls are counted.
    game.TakeRequests();
    push.SimpleRPC("first");
    push.SimpleRPC("second", Table{{"x", 5}});
    std::vector<std::string> told;
    // The calls may arrive in different frames, so they are gathered until both are there.
    RunFramesUntil([&] {
        for (const auto& request : game.TakeRequests()) told.push_back(request.path + Value(request.data).ToText());
        return told.size() == 2;
    });
    EXPECT_THAT(told, ElementsAre(HasSubstr("/push/first"), HasSubstr("/push/second")));
}

TEST_F(PushManagerTest, RegistersTheDevice) {
    LogIn({});
    game.TakeRequests();
    push.SetApplePushToken("a1b2");
    // The token is posted in the background, so the requests are read only when the server has
    // nothing left to do.
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = game.TakeRequests();
    const auto sent = std::ranges::find(requests, "/push/apple", &practice::ApiRequest::path);
    ASSERT_NE(sent, requests.end());
    EXPECT_EQ(sent->data["token"].ToText(), "a1b2");
}

TEST_F(PushManagerTest, AsksForItsAddressWhenTheLoginDoesntTell) {
    // The login has an entry for push, but no address in it, so the manager asks /push/token and
    // connects with the answer.
    LogIn({{"push", {}}});
    EXPECT_THAT(TakePaths(), testing::Contains("/push/token"));
    AwaitConnection();

    game.Fail("/push/token", "ID_NO_PUSH");
    // With no address from either source the login fails, unlike one without news or web pages.
    EXPECT_THAT(FailToLogIn({{"push", {}}}), testing::Contains(HasSubstr("no address for \"push\"")));
}

}  // namespace
}  // namespace QZ::Lumox
