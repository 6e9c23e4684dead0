/*
 * Checks the mailbox from the server's replies up to the screens, with a game whose answers can be
 * set, delayed or made to fail. The tours just open the mail screens. The tests click or call the
 * managers, wait for the replies, and then compare the mails, the player's gold, the floating
 * texts and the requests. They rely on the prepared mails "11", "13" and "14", and drop earlier
 * requests where the order of the new ones matters.
 */
#include "core/json/Dot.h"
#include "features/mail/MailBoxManager.h"
#include "features/mail/MessageManager.h"
#include "features/mail/screens/MailController.h"
#include "features/mail/screens/ShowMailContent.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using testing::Each, testing::ElementsAre, testing::HasSubstr, testing::Not;

// Searches the list at each call, so a test sees the current object even after a fetch has rebuilt
// the rows. Null if the mail is gone.
static MailPtr FindMail(const char* id) {
    return MailBoxManager::Instance().MailList->Find(id);
}

TOUR(MailView) {
    Open("MailView");
}
TOUR(MailView, Feedback) {
    Open("MailView");
    ui.GetSceneObject().GetBelow<MailController>()->OnOpenSendVQClick();
}
TOUR(JQShowMailInforUI) {
    Open("JQShowMailInforUI", Value::Of(FindMail("11")));
}
// Mail "14" is a conversation with the customer service.
TOUR(MailContentView) {
    Open("MailContentView", Value::Of(FindMail("14")));
}

class Mail : public GameTest {
protected:
    Mail() : GameTest(AllManagers()) { AwaitReplies(); }

    static int32_t Gold() { return Dot::Integer("res.gold.v", GetPlayerData(), 0); }
    // Waits before the click so that the screen has its data, and after it so that the effects can
    // be checked at once.
    void Press(const std::string& path) {
        AwaitReplies();
        user.Click(path);
        AwaitReplies();
    }
};

TEST_F(Mail, UnreadMailsComeFirstAndTheCapacityCutsTheList) {
    const auto mail = [](int64_t time, bool isRead) { return Table{{"createTime", time}, {"hasRead", isRead}}; };
    const Table mails{{"1", mail(100, true)}, {"2", mail(300, false)}, {"3", mail(200, true)}, {"4", mail(50, false)}};
    // The limit comes as text here and still has to count as 3.
    game.Answer("/mailbox/receiveMail", {{"mailbox", Table{{"mailLimit", "3"}, {"mails", mails}}}});
    auto& screen = Open<MailController>("MailView");
    AwaitReplies();
    std::vector<int64_t> times;
    for (const MailPtr& row : screen.Scroll->GetDataItems()) times.push_back(row->Time);
    // The unread mails 300 and 50 come first, then the read ones 200 and 100, with the newest
    // first in each group. The limit of 3 drops 100, so the oldest mail stays because it is
    // unread.
    EXPECT_THAT(times, ElementsAre(300, 50, 200));
}

TEST_F(Mail, AMergeChangesOnlyWhatItNames) {
    // Mail "11" gets one field and must keep its three rewards. The empty value for "13" must
    // remove that mail.
    MailBoxManager::Instance().MailList->OnMerge(Table{{"11", Table{{"hasRead", true}}}, {"13", Value()}});
    EXPECT_EQ(FindMail("11")->ItemCount(), 3);
    EXPECT_FALSE(FindMail("13"));
    // Mail "11" is read now but still counts, because its gift hasn't been claimed.
    EXPECT_EQ(MailBoxManager::Instance().GetUnReveivedNum(), 2);
}

TEST_F(Mail, ThePlayerReadsAMailAndTakesItsGift) {
    const int32_t before = Gold();
    Open<MailController>("MailView");
    Press("Mails/0");
    // Drops the requests made so far, so that the claim is at index 0 below.
    game.TakeRequests();
    Press("Receive");
    EXPECT_EQ(game.TakeRequests().at(0).data["mailId"].ToText(), "11");
    EXPECT_EQ(Gold(), before + 2000);
    // One text for each of the three rewards of mail "11".
    EXPECT_EQ(TakeFloatingTexts().size(), 3);
    EXPECT_TRUE(FindMail("11")->HasRead && FindMail("11")->HasReceived);
}

TEST_F(Mail, ARefusedGiftCanBeAskedForAgain) {
    game.Fail("/mailbox/receiveGift", "^Your bag is full");
    auto& screen = Open<ShowMailContent>("MailContentView", Value::Of(FindMail("11")));
    Press("Receive");
    EXPECT_FALSE(FindMail("11")->HasReceived);
    // The button has to stay, or the player couldn't try again.
    EXPECT_TRUE(screen.Receive->IsActive());
    // Each also accepts an empty list, so this only demands that no text reports a received gift.
    EXPECT_THAT(TakeFloatingTexts(), Each(Not(HasSubstr("Received"))));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("receiveGift")));
}

TEST_F(Mail, AGiftTakenBeforeTheMailWasReopenedIsMarkedAsReceived) {
    game.Delay("/mailbox/receiveGift", std::chrono::milliseconds(300));
    Open<ShowMailContent>("MailContentView", Value::Of(FindMail("11")));
    user.Click("Receive");
    GlobalMenuManager::Instance()->CloseMenu("MailContentView");
    // Five frames of 0.1 s make 0.5 s, which covers the reply's delay of 0.3 s while the screen is
    // closed.
    RunFrames(5, 0.1f);
    auto& screen = Open<ShowMailContent>("MailContentView", Value::Of(FindMail("11")));
    // Both outcomes are accepted here: the button is already hidden, or a second claim has to lead
    // to the same final state.
    if (screen.Receive->IsActive()) user.Click("Receive");
    AwaitReplies();
    EXPECT_FALSE(screen.Receive->IsActive());
    EXPECT_TRUE(screen.HasReceived->IsActive());
}

TEST_F(Mail, OneKeyTakesAllGiftsOnce) {
    const int32_t before = Gold();
    Open<MailController>("MailView");
    Press("OneKeyReceive");
    // The total of all mails, of which mail "11" brings 2000.
    EXPECT_EQ(Gold(), before + 2500);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("You have taken all gifts."));
    // Lets 2.5 s pass, 25 frames of 0.1 s, so that the next press isn't a quick repeat of the
    // first.
    RunFrames(25, 0.1f);
    Press("OneKeyReceive");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("No gifts are waiting."));
}

TEST_F(Mail, AReplyJoinsTheConversationWithTheService) {
    Open<ShowMailContent>("MailContentView", Value::Of(FindMail("14")));
    // Two spaces are trimmed to nothing, so the conversation must keep its two messages.
    MailBoxManager::Instance().WriteToService("14", "  ", {});
    AwaitReplies();
    EXPECT_EQ(FindMail("14")->Histories.size(), 2) << "an empty letter";
    user.Type("SendPannel/Input", "Thanks");
    user.Strike(Key::Return);
    AwaitReplies();
    // Index 2 is the third message, after the two that were there before. It arrives with the
    // fetch that follows the letter.
    EXPECT_EQ(FindMail("14")->Histories.at(2).message, "Thanks");
    EXPECT_FALSE(ShowMailContent::_IsOpen());
}

TEST_F(Mail, ASecondTapSendsTheServiceNoSecondLetter) {
    // The empty id starts a new conversation and "14" replies to one. They use different requests,
    // and both need the guard.
    for (const char* mailId : {"", "14"}) {
        game.TakeRequests();
        MailBoxManager::Instance().WriteToService(mailId, "Where is my miner?", {});
        MailBoxManager::Instance().WriteToService(mailId, "Where is my miner?", {});
        AwaitReplies();
        // Two calls give one letter, and then the one fetch that its reply handler starts.
        EXPECT_THAT(game.TakePaths(), ElementsAre(HasSubstr("/csmail/"), "/mailbox/receiveMail")) << mailId;
    }
}

TEST_F(Mail, TheInboxFetchesTheMailboxAndReadsItsOwnMessages) {
    auto& inbox = Lumox::MessageManager::Instance();
    game.Answer("/messages/read/m1", {{"prizes", List{Table{{"item", Table{{"t", "sc"}, {"q", 5}}}}}}});
    game.TakeRequests();
    inbox.Async("update", {});
    std::vector<Lumox::PrizeData> prizes;
    // The message exists only during the callback, so the prizes are copied out of it.
    inbox.Read("m1", true, false, [&](auto, const Lumox::MessageData* message) { prizes = message->Prizes; });
    AwaitReplies();
    const auto requests = game.TakeRequests();
    // The "update" has sent the first request, with MailAPI::kAllMails as its number. The second
    // is the read, whose flag true arrives as 1.
    EXPECT_EQ(Dot::Integer("num", requests.at(0).data, 0), -1);
    EXPECT_EQ(Dot::Integer("isMassMessage", requests.at(1).query, 0), 1);
    EXPECT_EQ(prizes.at(0).Type, Lumox::PrizeData::PrizeType::SocialCurrency);
}

}  // namespace game
