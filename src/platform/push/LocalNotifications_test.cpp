/*
 * Checks the times at which reminders reach the phone, and the fetching of messages that the
 * server has kept. The first part fixes the time zone and the clock, so that the expected times
 * are constant. The second goes through a whole round: a push message, the request that it causes
 * and the messages in the reply.
 */
#include "engine/device/Phone.h"
#include "platform/push/PushManager.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class NotificationTest : public SceneTest {
protected:
    NotificationTest() {
        SetLocalTimeZone("Asia/Shanghai");
        // The clock is in universal time and Shanghai is eight hours ahead.
        SetDeviceClock([] { return DateTime(2026, 1, 1, 2); });
    }

    /// Each as its universal time, with a "*" when it is repeated.
    static std::vector<std::string> Take() {
        std::vector<std::string> times;
        // Empties the phone's list, so each call returns only what was scheduled since the last
        // one.
        for (const auto& reminder : std::exchange(GetPhone().notifications.scheduled, {})) {
            times.push_back(DateTime::FromUnixSeconds(reminder.time).Format("dd HH:mm") +
                            (reminder.repeatsDaily ? "*" : ""));
        }
        return times;
    }
};

TEST_F(NotificationTest, RemindsInLocalTime) {
    // It is 10:00 there.
    PushManager::ScheduleOnceLocalNotification("Mine", "Full", DateTime(2026, 1, 2));
    // One second in the past, so it is refused and missing from the expected times.
    PushManager::ScheduleOnceLocalNotification("Mine", "Full", DateTime(2026, 1, 1, 9, 59, 59));
    PushManager::ScheduleLocalNotification("Full", 11, 0, false);
    // Midnight of the 2nd is 16:00 universal time on the 1st, and 11:00 is 03:00. They stand in
    // the order of scheduling, not of time.
    EXPECT_THAT(Take(), ElementsAre("01 16:00", "01 03:00"));
}

TEST_F(NotificationTest, RemindsEveryDayFromTheNextTimeOn) {
    // 09:30 is half an hour ago, so nothing is left for the 1st. Six single reminders follow, and
    // the one on the 8th repeats.
    PushManager::ScheduleLocalNotification("Full", 9, 30, true);
    EXPECT_THAT(Take(),
                ElementsAre("02 01:30", "03 01:30", "04 01:30", "05 01:30", "06 01:30", "07 01:30", "08 01:30*"));
}

using FetchPushMsgTest = PlatformTest;

TEST_F(FetchPushMsgTest, FetchesWhatTheServerHasKept) {
    std::vector<std::string> heard;
    // Listeners hear a message before its manager does, so this notes the kept ones whatever
    // UserManager makes of them.
    PushManager::Instance().OnHandleMessage.Add(
        [&](const std::string&, const std::string& message, const Value&) { heard.push_back(message); });
    const Table kept{{"component", "UserManager"}, {"message", "kept"}};
    game.Answer("/fetchpushmsg", [=](const practice::ApiRequest&) { return List{kept, kept}; });
    // The odd case shows that the name is compared without regard to it.
    game.Push("FetchPushMsgManager", "Fetch_Push_Msg", Table{{"data", Table{{"msgIndex", 7}}}});
    // Three, because the message that starts the fetching is heard as well.
    RunFramesUntil([&] { return heard.size() == 3; });
    EXPECT_THAT(heard, ElementsAre("Fetch_Push_Msg", "kept", "kept"));
    EXPECT_EQ(TakeRequests().at(0).data["msgIndex"].ToNumber(), 7);

    game.Fail("/fetchpushmsg", "^gone", {{"fatal", true}});
    game.Push("FetchPushMsgManager", "fetch_push_msg");
    // A fatal error ends the session, which shows in the idle hub.
    RunFramesUntil([&] { return hub.State() == HubState::Idle; });
    EXPECT_THAT(TakeErrors(), testing::Contains("Lumox Fatal Error: gone"));
}

}  // namespace
}  // namespace QZ::Lumox
