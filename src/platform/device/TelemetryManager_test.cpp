/*
 * Checks what reaches the server as telemetry and when: the filter and interval from the login, a
 * lost request, and events recorded without a session. Events are recorded through the Telemetry
 * functions, frames move the timer on, and the practice server's requests show the result.
 */
#include "platform/device/TelemetryManager.h"

#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class TelemetryTest : public PlatformTest {
protected:
    /// The names of the events in the next request.
    std::vector<std::string> TakeEvents() {
        std::vector<practice::ApiRequest> requests;
        RunFramesUntil([&] {
            // Requests to other paths are thrown away here.
            for (auto& request : TakeRequests()) {
                if (request.path == "/telemetry") requests.push_back(request);
            }
            return !requests.empty();
        });
        std::vector<std::string> names;
        for (const Value& event : *requests.at(0).data["events"].As<List>())
            names.push_back((*event.As<List>())[1].ToText());
        return names;
    }
};

TEST_F(TelemetryTest, SendsEventsAsOftenAsTheServerWants) {
    LogIn({{"tele", Table{{"interval", 10}, {"filter", List{"tut"}}}}});
    Telemetry::SetUserLevel(7);
    Telemetry::Event("Level Up!", 3, Table{{"hero", 1}});
    Telemetry::Event("tut/step1", 1);
    Telemetry::Event("quest", 1);
    // Clears the requests of the login, so that just the telemetry is counted below.
    TakeRequests();
    Telemetry::Flush();
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = TakeRequests();
    ASSERT_EQ(requests.size(), 1);
    const List sent = *requests[0].data["events"].As<List>();
    // "tut/step1" is missing because its name begins with the filtered "tut".
    ASSERT_EQ(sent.Size(), 2);
    const List first = *sent[0].As<List>();
    EXPECT_EQ(first[1], Value("levelup"));
    EXPECT_EQ(first[3].ToNumber(), 7);
    EXPECT_EQ(first[4], Value(Table{{"hero", 1.0}}));

    Telemetry::Event("quest", 2);
    // The flush has set the timer to 10. Nine seconds leave 1, and two more bring it to -1, below
    // zero, which sends the event.
    RunFrames(9, 1);
    EXPECT_THAT(TakePaths(), IsEmpty());
    RunFrames(2, 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("quest"));
}

TEST_F(TelemetryTest, ALostReportCostsNothingThatWaitsBehindIt) {
    game.Drop("/telemetry");
    Telemetry::Event("quest", 1);
    Telemetry::Flush();
    std::optional<bool> isGranted;
    EndPoint& server = hub.ApiEndPoint();
    server.Service(server.Post("/util/ping"), [&](Response& response) { isGranted = response.sucessful; });
    RunFramesUntil([&] { return isGranted.has_value(); });
    // The ping behind the dropped request must still succeed; the loss shows only as one error.
    EXPECT_TRUE(*isGranted);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("/telemetry")));
}

TEST_F(TelemetryTest, KeepsTheLastEventsForTheNextSession) {
    // Must come before the events, because disconnecting empties the buffer.
    hub.Disconnect(false);
    for (int i = 0; i < 300; ++i) Telemetry::Event("event" + std::to_string(i), i);
    LoginManager::Instance().Enumerate();
    RunFramesUntil([&] { return hub.State() == HubState::Connected; });
    // Two seconds are enough: with events waiting, Connect sets the timer to 0, not to the
    // interval.
    RunFrames(2, 1);
    const auto names = TakeEvents();
    EXPECT_EQ(names.size(), 255);
    // Of 300 events the last 255 are left, and 300 - 255 = 45.
    EXPECT_EQ(names.at(0), "event45");
}

}  // namespace
}  // namespace QZ::Lumox
