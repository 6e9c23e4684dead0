/*
 * Drives an HttpEndPoint against a local HttpServer and checks which requests reach the server,
 * how often, and in which order their callbacks are answered. Tests queue scripted replies; once
 * the queue is empty the server answers with an empty JSON object. Requests go in through Send,
 * which notes names in a list, or through Await, which hands back the response. Counters fed from
 * log lines tell when a request went out and when a reply was read, and the tests run frames until
 * a counter or list reaches the wanted state.
 */
#include "service/HttpEndPoint.h"

#include "core/bytes/Encoding.h"
#include "core/bytes/QueryString.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Time.h"
#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"
#include "service/testing/NetworkErrors.h"

#include <deque>

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

HttpServer::Reply Json(const std::string& body) {
    return {.body = body, .headers = {"Content-Type: application/json"}};
}
/// Half of the reply comes, then the connection ends.
HttpServer::Reply CutOff() {
    // Apart from the break this is the good reply that Json makes, so a failure can only come from
    // the transfer.
    HttpServer::Reply reply = Json("{}");
    reply.halfway = [] { return false; };
    return reply;
}

class HttpEndPointTest : public SceneTest {
protected:
    HttpEndPointTest() {
        // The counters depend on the wording of the log: "Post: " or "Get: " counts as sent,
        // "Result: " as read. Changing those texts leaves the tests that wait for the counters
        // without a signal.
        LogListeners().Add([this](LogLevel, std::string_view line) {
            if (line.find("Post: ") != line.npos || line.find("Get: ") != line.npos) ++sent;
            if (line.find("Result: ") != line.npos) ++read;
        });
    }

    /// Sends a request, whose name is noted when it is answered.
    int Send(const std::string& name, eSuspendMethod suspendMethod = eSuspendMethod::Retry, int retries = 0) {
        // The name is also the path, so the answered list can be compared with TakePaths.
        auto request = endPoint.Post("/" + name);
        request->suspendMethod = suspendMethod;
        request->numRetries = retries;
        return endPoint.Service(request, [this, name](Response& response) {
            // A success is noted by the bare name. The dropped flag is looked at only when the
            // response wasn't successful, so the three outcomes read "a", "a dropped" and "a
            // failed".
            answered.push_back(name + (response.sucessful ? "" : response.dropped ? " dropped" : " failed"));
        });
    }

    /// Sends a request and lets time pass quickly until it is answered.
    Response Await(const std::shared_ptr<Request>& request) {
        std::optional<Response> answer;
        endPoint.Service(request, [&](Response& response) { answer = response; });
        RunFramesUntil([&] { return answer.has_value(); }, 1);
        // Without an answer the caller gets a fresh Response for its request, so the expectations
        // that follow can still run.
        return answer.value_or(Response(request));
    }

    /// The paths of the requests that reached the server, without their queries.
    std::vector<std::string> TakePaths() {
        std::vector<std::string> paths;
        // Taking the requests empties the server's list, so each call returns only what has come
        // since the last one. For a path without a '?', find returns npos and substr keeps the
        // whole path.
        for (auto& request : server.TakeRequests()) paths.push_back(request.path.substr(0, request.path.find('?')));
        return paths;
    }

    /// The server gives these first, each once.
    std::deque<HttpServer::Reply> replies;
    std::mutex lock;
    // Declared after the replies and the lock, because members are built in this order and
    // destroyed in reverse: both exist before the handler can first run and outlast the server.
    HttpServer server{[this](const HttpServer::Request&) {
        const std::lock_guard guard(lock);
        if (replies.empty()) return Json("{}");
        const auto reply = replies.front();
        replies.pop_front();
        return reply;
    }};

    std::vector<std::string> lostSessions;
    // Built after the server, whose address it needs. The interval of 45 seconds is the number
    // that the keep-alive tests count against.
    HttpEndPoint endPoint{server.GetAddress(),
                          {.Key = "secret",
                           .KeepAlive = true,
                           .KeepAliveUrl = "/util/ping",
                           .KeepAliveInterval = 45,
                           .OnSessionLost = [this](const std::string& error) { lostSessions.push_back(error); }}};
    std::vector<std::string> answered;
    int sent = 0;
    int read = 0;
};

// Each row gives a reply, the number of requests it should lead to, a part of the expected error
// and whether the failure is fatal. For example, a 404 ends after one attempt, while a 500 uses up
// all three.
TEST_F(HttpEndPointTest, RetriesWhatMaySucceedLater) {
    // Wraps the flags as the result of a failed reply: {"retry": false} becomes {"err": "no",
    // "result": {"retry": false}}.
    const auto error = [](const std::string& result) { return Json(R"({"err": "no", "result": )" + result + "}"); };
    const struct {
        HttpServer::Reply reply;
        int attempts;
        // Empty means that the request must succeed.
        std::string error;
        bool fatal;
    } cases[] = {
        {Json("{}"), 1, "", false},
        {Json(R"({"result": 5})"), 1, "", false},
        // A confirmation needn't be JSON, but a page comes from a hotspot and not from the server.
        {{.body = "OK", .headers = {"Content-Type: text/plain"}}, 1, "", false},
        {{.body = "<html>", .headers = {"Content-Type: Text/HTML; charset=utf-8"}}, 3, "ID_LUMOX_NETWORK_ERROR", true},
        {{.status = 404}, 1, "ID_LUMOX_NETWORK_ERROR", true},
        {{.status = 500}, 3, "ID_LUMOX_NETWORK_ERROR", true},
        {CutOff(), 3, "ID_LUMOX_NETWORK_ERROR", true},
        {Json(""), 3, "unknown", true},
        {Json(R"({"err": "no"})"), 3, "no", true},
        {error(R"({"fatal": false})"), 3, "no", false},
        {error(R"({"retry": false})"), 1, "no", true},
        {Json("nonsense"), 3, "Failed to decode json: nonsense", true},
        {Json("[1]"), 3, "Obj is ", true},
    };
    for (const auto& [reply, attempts, error, fatal] : cases) {
        // Makes three copies of the reply, one for each attempt that two retries allow, so the
        // default reply can't turn a late attempt into a success.
        replies = {3, reply};
        const auto request = endPoint.Post("/path");
        request->numRetries = 2;
        const Response response = Await(request);
        EXPECT_EQ(server.TakeRequests().size(), attempts) << reply.body;
        EXPECT_EQ(response.sucessful, error.empty()) << reply.body;
        // An empty text is part of every string, so for the successful rows this checks nothing
        // and the line before it decides.
        EXPECT_THAT(response.error.ToText(), HasSubstr(error));
        EXPECT_EQ(response.fatal, fatal) << reply.body;
        replies.clear();
    }
    // Each also accepts an empty list: this demands no error, only that no other kind was logged.
    EXPECT_THAT(TakeErrors(), testing::Each(IsNetworkError()));
}

// With retriesErrors off, an error stated by the server is final after one attempt, but a reply
// that breaks off still uses both retries and makes three.
TEST_F(HttpEndPointTest, RepeatsAPingOnlyAfterALostReply) {
    for (const auto& [reply, attempts] : {std::pair{Json(R"({"err": "no"})"), 1}, {CutOff(), 3}}) {
        replies = {3, reply};
        const auto ping = endPoint.Post("/ping");
        ping->numRetries = 2;
        ping->retriesErrors = false;
        Await(ping);
        EXPECT_EQ(server.TakeRequests().size(), attempts);
        replies.clear();
    }
    EXPECT_THAT(TakeErrors(), testing::Each(IsNetworkError()));
}

// The pause is about two seconds before the second attempt and four before the third. Nothing is
// sent after 1.9 seconds but it is by 2.1, and then nothing after 3.9 but it is by 4.1.
TEST_F(HttpEndPointTest, WaitsLongerBeforeEachFurtherAttempt) {
    replies = {3, Json(R"({"err": "busy"})")};
    Send("a", eSuspendMethod::Retry, 2);
    // The pause begins once the reply has been read, so time is moved on only from here.
    RunFramesUntil([&] { return read == 1; });
    RunFrame(1.9f);
    EXPECT_EQ(sent, 1);
    RunFrame(0.2f);
    EXPECT_EQ(sent, 2);
    RunFramesUntil([&] { return read == 2; });
    RunFrame(3.9f);
    EXPECT_EQ(sent, 2);
    // A game that stands still mustn't keep the answer away.
    Time::timeScale() = 0;
    RunFrame(0.2f);
    EXPECT_EQ(sent, 3);
    RunFramesUntil([&] { return answered.size() == 1; });

    std::vector<std::string> nonces, retries;
    for (const auto& request : server.TakeRequests()) {
        nonces.push_back(Dot::String("nonce", JSON::Parse(request.body), ""));
        retries.push_back(QueryString::Parse(request.path)["retry"].ToText());
    }
    // The first attempt carries no retry parameter, which reads as empty text. The nonce stays the
    // same through all three, which marks them as one request.
    EXPECT_THAT(retries, ElementsAre("", "1", "2"));
    EXPECT_THAT(nonces, testing::Each(nonces[0]));
}

// The signed text is the method, the host without a port, the path and the content, each ended by
// a line break. It is hashed with HMAC-SHA1 under the key and written as Base64. The content is
// the body for a POST and the sorted query for a GET.
TEST_F(HttpEndPointTest, SignsWhatTheServerChecks) {
    const auto expected = [&](const std::string& method, const std::string& content) {
        const std::string text = method + "\n127.0.0.1\n/path\n" + content + "\n";
        return Encoding::ToBase64String(Hmac::Sha1("secret").Hash(text));
    };
    endPoint.AddData("nostats", 1);
    const auto post = endPoint.Post("/path");
    post->AddData("name", "张 & Söhne");
    Await(post);
    const auto get = endPoint.Get("/path?z=1");
    get->AddData("a", "b c");
    Await(get);

    const auto requests = server.TakeRequests();
    ASSERT_EQ(requests.size(), 2);
    Table query = QueryString::Parse(requests[0].path);
    EXPECT_EQ(query["sig"].ToText(), expected("POST", requests[0].body));
    // Data added to the endpoint travels in the query even for a POST, and the number 1 comes back
    // as text.
    EXPECT_EQ(query["nostats"], Value("1"));
    EXPECT_FALSE(query.Contains("ts"));
    EXPECT_EQ(Dot::String("name", JSON::Parse(requests[0].body), ""), "张 & Söhne");

    // The first reply has told the time.
    query = QueryString::Parse(requests[1].path);
    EXPECT_TRUE(query.Contains("ts"));
    const std::string signature = query["sig"].ToText();
    // The signature can't cover itself, so it is taken out before the rest is sorted and hashed
    // again.
    query.Remove("sig");
    EXPECT_EQ(signature, expected("GET", QueryString::StringifySorted(query)));
    // A space must be written as %20 and not as a plus sign, or the text that was signed would
    // differ.
    EXPECT_THAT(QueryString::StringifySorted(query), HasSubstr("a=b%20c&logid="));
}

TEST_F(HttpEndPointTest, TakesTheTimeTheCookieAndMessagesFromReplies) {
    HttpServer::Reply reply = Json(R"({"ts": 1700000000, "result": [1], "async": {"message": "hi"}})");
    reply.headers.push_back("Set-Cookie: session=7");
    replies = {reply};
    Value messages;
    int time = 0;
    endPoint.PostHandler.Add([&](Response& response) {
        // Takes the messages out of the response and leaves null there. The time is read in the
        // same handler, which shows that the reply's "ts" has set the clock before PostHandler
        // runs.
        messages = std::exchange(response.async, nullptr);
        time = Time::Now();
    });
    const Response response = Await(endPoint.Post("/a"));
    EXPECT_EQ(time, 1700000000);
    EXPECT_EQ(response.arrayList(), Value(List{1.0}));
    EXPECT_EQ(Dot::String("message", messages, ""), "hi");
    Await(endPoint.Get("/b"));
    // The server keeps header names in lower case.
    EXPECT_EQ(server.TakeRequests().at(1).headers["cookie"], "session=7");
}

// Only the first request goes out at once; the others wait their turn. A callback that throws is
// logged and doesn't stop the queue, and the request it sent first goes behind "c", which was
// already waiting.
TEST_F(HttpEndPointTest, SendsOneRequestAfterTheOther) {
    const int first = Send("a");
    EXPECT_EQ(Send("b"), first + 1);
    endPoint.Service(endPoint.Post("/throws"), [this](Response&) {
        Send("d");
        throw std::runtime_error("oops");
    });
    const int last = Send("c");
    EXPECT_EQ(sent, 1);
    EXPECT_FALSE(endPoint.IsDone(first));
    const TaskHandle wait = endPoint.Wait(last);
    RunFramesUntil([&] { return answered.size() == 4; });
    EXPECT_THAT(answered, ElementsAre("a", "b", "c", "d"));
    EXPECT_THAT(TakePaths(), ElementsAre("/a", "/b", "/throws", "/c", "/d"));
    EXPECT_TRUE(endPoint.IsDone(last));
    // The waiting task gets one more frame, without any time passing, to notice that its request
    // is done.
    RunFrame(0);
    EXPECT_FALSE(wait.IsRunning());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("oops")));
}

// A scene object can't be written as JSON, so this request fails before it reaches the server. The
// flag shows that the callback comes after Service has returned and not from within it, so callers
// needn't expect to be called back early.
TEST_F(HttpEndPointTest, AnswersWhatItCannotSend) {
    auto request = endPoint.Post("/a");
    request->AddData("object", &SceneObject::Create("thing"));
    bool isInsideService = true;
    endPoint.Service(request, [&](Response& response) {
        EXPECT_FALSE(isInsideService);
        EXPECT_THAT(response.error.ToText(), HasSubstr("can't be written"));
        // Sent from within a callback while there is no network, this request has to be answered
        // as well, and it fails without reaching the server.
        Send("b");
    });
    PretendNetwork(NetworkKind::None);
    isInsideService = false;
    RunFramesUntil([&] { return !answered.empty(); });
    EXPECT_THAT(answered, ElementsAre("b failed"));
    EXPECT_THAT(TakePaths(), IsEmpty());
    EXPECT_THAT(TakeErrors(),
                ElementsAre("Failed to serialize type: SceneObject", HasSubstr("can't be written as JSON")));
}

// When a request fails, those queued behind it are answered as dropped, in their order and without
// being sent, whatever their suspend method.
TEST_F(HttpEndPointTest, TellsThoseWhoWaitThatTheSessionIsOver) {
    replies = {Json(R"({"err": "no"})")};
    Send("a");
    Send("b", eSuspendMethod::Break);
    const int last = Send("c");
    RunFramesUntil([&] { return answered.size() == 3; });
    EXPECT_THAT(answered, ElementsAre("a failed", "b dropped", "c dropped"));
    EXPECT_TRUE(endPoint.IsDone(last));
    EXPECT_FALSE(endPoint.ServiceActive());
    EXPECT_THAT(TakePaths(), ElementsAre("/a"));

    // Requests that the failure's callback sends aren't dropped with those before it.
    replies = {Json(R"({"err": "no"})")};
    endPoint.Service(endPoint.Post("/a"), [this](Response&) {
        Send("again");
        Send("and again");
    });
    Send("f");
    // The list still holds the three names from before, and the failing callback notes nothing
    // itself: 3 plus "f", "again" and "and again" makes 6.
    RunFramesUntil([&] { return answered.size() == 6; });
    EXPECT_THAT(std::exchange(answered, {}),
                ElementsAre("a failed", "b dropped", "c dropped", "f dropped", "again", "and again"));

    // Without a callback nobody learns of the failure, so the waiting requests aren't dropped.
    replies = {Json(R"({"err": "no"})")};
    endPoint.Service(endPoint.Post("/d"), {});
    Send("e");
    RunFramesUntil([&] { return !answered.empty(); });
    EXPECT_THAT(answered, ElementsAre("e"));
}

// Follows each suspend method through a suspension. "finish" is answered at once through the
// SuspendHandler, "break" vanishes without an answer, and "b" and "c" are put aside until the
// keep-alive starts. "a", already in flight, is sent again after its reply breaks off.
TEST_F(HttpEndPointTest, GoesOnAfterASuspensionWhereItWas) {
    std::vector<std::string> finished;
    endPoint.SuspendHandler.Add([&](Response& response) {
        finished.push_back(response.request->uri().Path());
        response.sucessful = true;
        // The handler calls the request's own callback itself, after marking the response as
        // successful; that is how "finish" gets into the list.
        response.request->userData(response);
    });
    replies = {CutOff()};
    Send("a");
    Send("finish", eSuspendMethod::Finish);
    Send("b");
    Send("break", eSuspendMethod::Break);
    Send("c");
    endPoint.StopKeepAlive();
    EXPECT_THAT(finished, ElementsAre("/finish"));
    EXPECT_THAT(answered, ElementsAre("finish"));

    // The failure doesn't count, though the request has no retries.
    RunFramesUntil([&] { return answered.size() == 2; }, 1);
    EXPECT_THAT(TakePaths(), ElementsAre("/a", "/a"));
    Send("resume");
    Send("d");
    endPoint.StartKeepAlive();
    RunFramesUntil([&] { return answered.size() == 6; });
    // "resume" comes before the requests that were put aside, while "d", sent just after it, comes
    // behind them.
    EXPECT_THAT(answered, ElementsAre("finish", "a", "resume", "b", "c", "d"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Read Failed")));
}

// "a" is put aside by the suspension, so neither the end of the failed request nor the ping that
// is answered meanwhile may send or drop it. It goes out only after StartKeepAlive.
TEST_F(HttpEndPointTest, SendsNothingThatWasPutAsideDuringTheSuspension) {
    replies = {Json(R"({"err": "no"})")};
    endPoint.Service(endPoint.Post("/handled"), [this](Response& response) {
        response.fatal = false;
        answered.push_back("handled");
    });
    Send("a");
    endPoint.StopKeepAlive();
    RunFramesUntil([&] { return answered.size() == 1; });
    Send("ping");
    RunFramesUntil([&] { return answered.size() == 2; });
    EXPECT_THAT(TakePaths(), ElementsAre("/handled", "/ping"));
    endPoint.StartKeepAlive();
    RunFramesUntil([&] { return answered.size() == 3; });
    EXPECT_THAT(answered, ElementsAre("handled", "ping", "a"));
}

TEST_F(HttpEndPointTest, GivesUpTheRequestUnderWayWhenItIsSuspended) {
    Send("break", eSuspendMethod::Break);
    // The request in flight is given up without an answer, so the list checked at the end has no
    // entry for "break".
    endPoint.StopKeepAlive();
    EXPECT_FALSE(endPoint.ServiceActive());
    // Without a SuspendHandler, the endpoint answers itself.
    Send("finish", eSuspendMethod::Finish);
    endPoint.StopKeepAlive();
    Send("a");
    endPoint.DropRequests();
    Send("b");
    RunFramesUntil([&] { return answered.size() == 3; });
    EXPECT_THAT(answered, ElementsAre("finish dropped", "a dropped", "b"));
}

// A response ends the request in flight only if it belongs to it. Then the SuspendHandler hears of
// it instead of the request's own callback, so "a" is never noted, and the next request goes out.
TEST_F(HttpEndPointTest, EndsTheRequestInFlightAsSuspended) {
    auto request = endPoint.Post("/a");
    endPoint.Service(request, [this](Response&) { answered.push_back("a"); });
    Response other(endPoint.Post("/other"));
    endPoint.SuspendCallback(other);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Something went seriously wrong in the service queue")));
    EXPECT_FALSE(endPoint.IsDone(request->id)) << "nobody else's response ends it";

    endPoint.SuspendHandler.Add([this](Response&) { answered.push_back("suspended"); });
    Send("b");
    Response response(request);
    endPoint.SuspendCallback(response);
    EXPECT_TRUE(endPoint.IsDone(request->id));
    RunFramesUntil([&] { return answered.size() == 2; });
    EXPECT_THAT(answered, ElementsAre("suspended", "b"));
}

TEST_F(HttpEndPointTest, WaitsForTheNetworkAfterASuspension) {
    // Starting and stopping the keep-alive puts the endpoint into the suspended state.
    endPoint.StartKeepAlive();
    endPoint.StopKeepAlive();
    PretendNetwork(NetworkKind::None);
    Send("ping");
    // Nine frames of one second without a network mustn't fail the ping. Below, once the ping has
    // been answered, "a" must have failed after twelve.
    RunFrames(9, 1);
    EXPECT_THAT(answered, IsEmpty());
    PretendNetwork(NetworkKind::Local);
    RunFramesUntil([&] { return answered.size() == 1; });
    PretendNetwork(NetworkKind::None);
    Send("a");
    RunFrames(12, 1);
    EXPECT_THAT(std::exchange(answered, {}), ElementsAre("ping", "a failed"));

    // In the middle of the game the player hears of it at once.
    endPoint.StartKeepAlive();
    Send("b");
    RunFrames(2);
    EXPECT_THAT(answered, ElementsAre("b failed"));
}

TEST_F(HttpEndPointTest, DoesNotWaitForARequestThatWasGivenUp) {
    HttpServer::Reply never = Json("{}");
    // Holds the connection until the client ends it and then sends nothing. Two such replies are
    // queued, one for each request that is given up.
    never.before = [](TcpServer::Connection& connection) {
        connection.WaitForEnd();
        return false;
    };
    replies = {never, never};
    Send("logout");
    // The request has to be at the server before it is dropped, otherwise the test wouldn't cover
    // one that is waiting for its reply.
    RunFramesUntil([&] { return !TakePaths().empty(); });
    endPoint.DropRequests();
    Send("break", eSuspendMethod::Break);
    RunFramesUntil([&] { return !TakePaths().empty(); });
    endPoint.StopKeepAlive();
    Send("ping");
    RunFramesUntil([&] { return answered.size() == 2; });
    EXPECT_THAT(answered, ElementsAre("logout dropped", "ping"));
}

TEST_F(HttpEndPointTest, TakesNewConnectionsInANewNetwork) {
    int cleaned = 0;
    // Counts the log lines that tell of cleared connections. Two requests in the same network must
    // leave this at zero, and the change of network must bring it to one.
    LogListeners().Add([&](LogLevel, std::string_view line) { cleaned += line.find("Clear conn") != line.npos; });
    Await(endPoint.Post("/a"));
    Await(endPoint.Post("/b"));
    EXPECT_EQ(cleaned, 0);
    PretendNetwork(NetworkKind::Carrier);
    Await(endPoint.Post("/c"));
    EXPECT_EQ(cleaned, 1);
}

// After 45 quiet seconds there is no ping yet; after 57 there is one. Without a network, or while
// the keep-alive is stopped, none is sent at all.
TEST_F(HttpEndPointTest, KeepsTheSessionAliveWhileNothingHappens) {
    endPoint.StartKeepAlive();
    Send("a");
    RunFramesUntil([&] { return answered.size() == 1; });
    const auto letPass = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) RunFrame(1);
    };
    letPass(45);
    EXPECT_EQ(sent, 1);
    letPass(12);
    EXPECT_EQ(sent, 2);
    RunFramesUntil([&] { return read == 2; });
    EXPECT_THAT(TakePaths(), ElementsAre("/a", "/util/ping"));

    // A tunnel ends no session.
    PretendNetwork(NetworkKind::None);
    letPass(100);
    EXPECT_EQ(sent, 2);
    PretendNetwork(NetworkKind::Local);

    // "b" uses up the first of the four replies, which leaves three for pinging after the restart.
    // The leading caret isn't part of the error that OnSessionLost receives.
    replies = {4, Json(R"({"err": "^Who are you?"})")};
    endPoint.StopKeepAlive();
    Send("b");
    RunFramesUntil([&] { return answered.size() == 2; });
    letPass(60);
    EXPECT_EQ(sent, 3);
    endPoint.StartKeepAlive();
    RunFramesUntil([&] { return !lostSessions.empty(); }, 1);
    EXPECT_THAT(lostSessions, ElementsAre("Who are you?"));
}

// The slow reply takes 300 seconds, enough for six intervals of 45, yet only one ping may queue up
// behind it.
TEST_F(HttpEndPointTest, LetsOnlyOnePingWaitForASlowReply) {
    endPoint.StartKeepAlive();
    Await(endPoint.Post("/a"));
    std::atomic<bool> isReady = false;
    HttpServer::Reply slow = Json("{}");
    slow.before = [&](TcpServer::Connection&) {
        // Blocks the reply for as long as the flag is false. The test must therefore change the
        // flag before it notifies, since a wake-up alone doesn't end the wait.
        isReady.wait(false);
        return true;
    };
    replies = {slow};
    Send("slow");
    RunFrames(300, 1);
    isReady = true;
    isReady.notify_all();
    RunFramesUntil([&] { return !endPoint.ServiceActive(); });
    EXPECT_THAT(TakePaths(), ElementsAre("/a", "/slow", "/util/ping"));
}

// The same word is put into a reply's body, a reply's header, the endpoint's data and a request's
// data, so one search of the log covers them all.
TEST_F(HttpEndPointTest, LogsNoSecrets) {
    std::string log;
    LogListeners().Add([&](LogLevel, std::string_view line) { log += line; });
    replies = {Json(R"({"result": {"stoken": "hush"}})"), {.status = 500, .headers = {"Set-Cookie: hush"}}};
    endPoint.AddData("stoken", "hush");
    auto request = endPoint.Post("/a");
    request->AddData("password", "hush");
    Await(request);
    Await(endPoint.Get("/b"));
    endPoint.Post("/c");
    endPoint.StopKeepAlive();
    // The key's name must appear, which proves that the data was logged and that the next check
    // isn't passed by an empty log.
    EXPECT_THAT(log, HasSubstr("stoken"));
    EXPECT_THAT(log, testing::Not(HasSubstr("hush")));
    EXPECT_THAT(TakeErrors(), testing::Each(IsNetworkError()));
}

}  // namespace

}  // namespace QZ::Lumox
