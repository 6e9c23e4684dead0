/*
 * Runs requests against a pretended server and checks what the player gets to see: the spinner,
 * error dialogs and the loading timeout. The spinner's count is shared by the whole program, so
 * its test brings each Show to an end with Hide or Destroy. Frames stand for time, and the errors
 * logged on the way are taken and compared.
 */
#include "engine/base/Describe.h"
#include "engine/device/NetworkKind.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/Widget.h"
#include "service/Hub.h"
#include "service/LumoxAPI.h"
#include "service/Request.h"
#include "service/Response.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/screens/LoadingSpinner.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using namespace QZ::Lumox;
using namespace eResponseCodeUIExtensions;
using testing::ElementsAre;

class MailAPI : public LumoxAPI {
public:
    void Receive() { Post("/mail/receive", {}); }
};

class RequestsTest : public GameTest {
protected:
    static SceneObject* FindSpinner() { return SceneObject::FindInScene("UI_LoadingSpinner(Clone)"); }
    // Only for a spinner that exists, since the result of FindSpinner isn't checked.
    static float GetSpinnerAlpha() { return FindSpinner()->GetBelow<Widget>()->GetAlpha(); }
    const std::optional<UICustomeDialogueOption>& GetDialog() { return stack.GetDialog().Option(); }

    MailAPI mail;
};

TEST_F(RequestsTest, PlayersSeeWhatWentWrongWithARequest) {
    game.Fail("/mail/receive", "2");
    mail.Receive();
    // The spinner's object is there at once, though still invisible.
    EXPECT_TRUE(FindSpinner());
    RunFramesUntil([&] { return GetDialog().has_value(); });
    EXPECT_EQ(GetDialog()->body, "You don't have enough gems. Go to the store to buy more!");
    EXPECT_FALSE(FindSpinner()) << "it was quick enough";
    EXPECT_THAT(TakeErrors(), testing::Each(testing::ContainsRegex("request .*/mail/receive.* failed")));
}

TEST_F(RequestsTest, TheSpinnerComesWhenTheServerTakesAWhile) {
    LoadingSpinner::Show();
    // Two users, so the first Hide below leaves the spinner in place.
    LoadingSpinner::Show();
    RunFrames(1);
    // One frame is less than the delay; the eight that follow cover both the delay and the fade.
    EXPECT_EQ(GetSpinnerAlpha(), 0);
    RunFrames(8);
    EXPECT_EQ(GetSpinnerAlpha(), 1);
    LoadingSpinner::Hide();
    EXPECT_TRUE(FindSpinner());
    LoadingSpinner::Hide();
    RunFrames(2);
    EXPECT_TRUE(FindSpinner()) << "it fades out first";
    RunFrames(5);
    EXPECT_FALSE(FindSpinner());

    // One Hide too many leaves the count at 0, so the next Show is a first user again and places a
    // new spinner.
    LoadingSpinner::Hide();
    LoadingSpinner::Show();
    EXPECT_TRUE(FindSpinner()) << "who hides too often doesn't hide it from others";
    LoadingSpinner::Destroy();
    // The delay hasn't passed, so the spinner goes without fading and a few frames are enough.
    RunFrames(3);
    EXPECT_FALSE(FindSpinner());

    stack.ShowLoadingScreen({}, false, false, false);
    LoadingSpinner::Show();
    // Behind the loading screen the spinner waits unseen in the queue. Hide then destroys it
    // directly instead of closing it through the stack.
    EXPECT_FALSE(FindSpinner()->Get<UILoadingSpinner>()->GetSceneObject().Get<Panel>()->GetAlpha());
    LoadingSpinner::Hide();
    RunFrames(1);
    EXPECT_FALSE(FindSpinner()) << "it never came on the stack";
}

TEST_F(RequestsTest, LoadingGivesASlowLoginTheTimeThatItNeeds) {
    // The timeout stands still only while the hub isn't connected and a request is under way. The
    // disconnect and the delayed answer bring about both.
    Hub::Instance().Disconnect(false);
    game.Delay("/mail/receive", std::chrono::minutes(1));
    mail.Receive();
    stack.ShowLoadingScreen({}, false, false, false);
    RunFrames(400);
    EXPECT_THAT(TakeErrors(), testing::IsEmpty());

    Hub::Instance().ApiEndPoint().DropRequests();
    // As many frames as before, now with no request to wait for, are enough for the timeout of 30
    // seconds. The quiet first run was therefore no matter of too little time.
    RunFrames(400);
    EXPECT_THAT(TakeErrors(), testing::Contains("LoadingLogic.Update: loading timedout"));
}

TEST_F(RequestsTest, TellsErrorsByTheirNumbers) {
    // A number without a message of its own, such as 3, gets the general one, and a text that is
    // no number comes back as it is.
    const std::pair<const char*, const char*> errors[] = {
        {"0", "Operation successful!"},
        {"15", "You don't have enough tickets for this purchase."},
        {"3", "An error occurred."},
        {"ID_MAIL_GONE", "ID_MAIL_GONE"},
    };
    for (const auto& [error, text] : errors) EXPECT_EQ(ErrorTranslateHandler(error), text);
    PretendNetwork(NetworkKind::None);
    // The same 3 now blames the network, so this has to follow the loop above.
    EXPECT_EQ(ErrorTranslateHandler("3"), "Could not connect to network.");

    EXPECT_TRUE(CheckAndShowModal(eResponseCode::Success));
    EXPECT_FALSE(GetDialog());
    EXPECT_FALSE(CheckAndShowModal(eResponseCode::InsufficientStamina));
    EXPECT_TRUE(GetDialog());
}

TEST_F(RequestsTest, AnswersRequestsThatWereGivenUp) {
    const auto request = std::make_shared<Request>("http://localhost/mail?token=secret", true);
    std::vector<bool> answers;
    // Stands in for the code that waits for the answer, and notes whether it got a success with an
    // empty table.
    request->userData = [&](Response& response) {
        answers.push_back(response.sucessful && response.result.As<Table>()->Size() == 0);
    };
    Response givenUp(request);
    SuspendHandler(givenUp);
    // One entry shows that the handler was called exactly once.
    EXPECT_THAT(answers, ElementsAre(true));
}

}  // namespace
}  // namespace game
