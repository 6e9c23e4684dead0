/*
 * Checks how a reply from a test server becomes handler calls and a result for the caller. The
 * fixture adds recording handlers to the shared busy, result and error actions, so the list of
 * events shows which were called and in which order. Some tests send real requests and run frames
 * until a callback has come; others pass a hand-made Response to ProcessResponse or give up a
 * request before its answer.
 */
#include "service/LumoxAPI.h"

#include "engine/testing/HttpServer.h"
#include "engine/testing/SceneTest.h"

namespace QZ::Lumox {

namespace {

using testing::ElementsAre;

class MailAPI : public LumoxAPI {
public:
    using LumoxAPI::BlockService;
    using LumoxAPI::LumoxAPI;
    void ReceiveGift(int64_t mailId, const DataHandler& done, const ErrorFilter& filter = {}) {
        Post("/mailbox/receiveGift", {{"mailId", mailId}}, done, filter);
    }
};

class LumoxAPITest : public SceneTest {
protected:
    LumoxAPITest() {
        LumoxAPI::BusyHandler().Add([this](bool busy) { events.push_back(busy ? "busy" : "idle"); });
        LumoxAPI::GlobalResultHandler().Add([this](Response&) { events.push_back("result"); });
        LumoxAPI::GlobalErrorHandler().Add([this](Response&, eResponseCode code) {
            // Returning false leaves the error unhandled, so the recording doesn't change the
            // outcome.
            events.push_back("error " + ToText(code));
            return false;
        });
    }

    std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }

    // Declared before the server, whose handler reads it for each request.
    std::string reply = "{}";
    HttpServer server{[this](const HttpServer::Request&) {
        return HttpServer::Reply{.body = reply, .headers = {"Content-Type: application/json"}};
    }};
    std::unique_ptr<EndPoint> endPoint = EndPoint::Create(server.GetAddress());
    MailAPI api{*endPoint};
    std::vector<std::string> events;
};

TEST_F(LumoxAPITest, GivesTheCallerATableAfterASuccess) {
    const struct {
        std::string reply;
        std::vector<std::string> events;
        Value result;
    } cases[] = {
        {R"({"result": {"gold": 5}})", {"busy", "idle", "result"}, Table{{"gold", 5.0}}},
        // A confirmation without a table is a success, or the player would pay again.
        {"{}", {"busy", "idle", "result"}, Table()},
        {R"({"result": 5})", {"busy", "idle", "result"}, Table()},
        {R"({"err": 46})", {"busy", "idle", "error MailNotFound"}, {}},
        {R"({"err": "full", "result": {"fatal": false}})", {"busy", "idle", "error Unknown"}, {}},
        // The number 0 stands for no error.
        {R"({"err": "0", "result": {"fatal": false, "a": 1}})",
         {"busy", "idle", "result"},
         Table{{"fatal", false}, {"a", 1.0}}},
    };
    // Each reply is traced to its events and result. The number 46 becomes MailNotFound, while
    // "full" isn't a number, becomes -1 and is recorded as Unknown. The text "0" becomes 0, so the
    // reply is a success and its table is passed on.
    for (const auto& [json, expected, result] : cases) {
        reply = json;
        // Tells a callback that hasn't come yet from one that came with an empty Value.
        std::optional<Value> given;
        api.ReceiveGift(7, [&](const Value& data) { given = data; });
        RunFramesUntil([&] { return given.has_value(); });
        EXPECT_EQ(TakeEvents(), expected) << json;
        EXPECT_EQ(given, result) << json;
    }
    // Compares only the beginning, because more fields follow the mail's id.
    EXPECT_EQ(server.TakeRequests()[0].body.substr(0, 12), R"({"mailId":7,)");
    EXPECT_THAT(TakeErrors(), testing::Each(testing::StartsWith("LumoxAPI.Process")));
}

TEST_F(LumoxAPITest, GivesNoTableAfterAHandledError) {
    // With this handler ProcessResponse returns true, but CheckError still gives -1 for "full", so
    // Finish reports a failure.
    api.ErrorHandler.Add([](Response&, eResponseCode) { return true; });
    reply = R"({"err": "full", "result": {"fatal": false}})";
    std::optional<Value> given;
    api.ReceiveGift(7, [&](const Value& data) { given = data; });
    RunFramesUntil([&] { return given.has_value(); });
    EXPECT_EQ(given, Value());
}

TEST_F(LumoxAPITest, SendsWhatWaitsBehindAHandledError) {
    reply = R"({"err": "full"})";
    int handled = 0;
    // Returns true at each call, since the count is at least 1 after the increment. The reply
    // doesn't say that the error isn't fatal, so it is the filter's answer that must keep the
    // session going for the second request.
    const auto filter = [&](const std::string&) { return ++handled > 0; };
    api.ReceiveGift(7, {}, filter);
    api.ReceiveGift(8, {}, filter);
    RunFramesUntil([&] { return handled == 2; });
    EXPECT_EQ(server.TakeRequests().size(), 2);
}

TEST_F(LumoxAPITest, AsksItsErrorHandlersInTurn) {
    const auto handler = [this](const std::string& name, bool answer) {
        return [this, name, answer](Response&, eResponseCode) {
            events.push_back(name);
            return answer;
        };
    };
    api.ErrorHandler.Add(handler("first", false));
    api.ErrorHandler.Add(handler("second", true));
    api.ErrorHandler.Add(handler("third", true));
    Response response(endPoint->Post("/a"));
    response.error = "full";
    EXPECT_TRUE(api.ProcessResponse(response));
    // "third" is missing because "second" has dealt with the error. The shared handler isn't asked
    // either, or "error Unknown" would be in the list.
    EXPECT_THAT(TakeEvents(), ElementsAre("first", "second", "result"));
    response.fatal = true;
    EXPECT_FALSE(api.ProcessResponse(response));
    // The same handlers are asked, but a fatal error never reaches the result handlers.
    EXPECT_THAT(TakeEvents(), ElementsAre("first", "second"));
    // Dropped with its session: the player has already seen why.
    response.dropped = true;
    EXPECT_FALSE(api.ProcessResponse(response));
    EXPECT_THAT(TakeEvents(), ElementsAre());
    // Only the fatal response logs an error: a handled one is merely logged as a success, and a
    // dropped one returns before any logging.
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("error full occur when request")));
}

TEST_F(LumoxAPITest, IsNotBusyWithWhatWasGivenUp) {
    auto request = endPoint->Post("/a");
    // With this setting StopKeepAlive gives the request up. No frame runs in this test, so "idle"
    // has to come from that and not from an answer.
    request->suspendMethod = eSuspendMethod::Break;
    api.BlockService(std::move(request));
    endPoint->StopKeepAlive();
    EXPECT_THAT(TakeEvents(), ElementsAre("busy", "idle"));
}

TEST_F(LumoxAPITest, EndsWhereAFilterKnowsTheError) {
    // One error is a JSON text and the other a number; the filter gets both as text.
    for (const auto& [json, error] : {std::pair{R"("full")", "full"}, {"46", "46"}}) {
        reply = std::string(R"({"result": {"fatal": false}, "err": )") + json + "}";
        std::string filtered;
        const auto filter = [&](const std::string& text) {
            filtered = text;
            return true;
        };
        // The caller's callback must not run once the filter has handled the error. The events
        // below show that the shared handlers aren't asked either.
        api.ReceiveGift(7, [](const Value&) { FAIL(); }, filter);
        RunFramesUntil([&] { return !filtered.empty(); });
        EXPECT_EQ(filtered, error);
        EXPECT_THAT(TakeEvents(), ElementsAre("busy", "idle"));
    }
}

}  // namespace

}  // namespace QZ::Lumox
