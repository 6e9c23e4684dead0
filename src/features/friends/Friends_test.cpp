/*
 * Drives the friend, gift and duel features through taps and direct calls, then checks the
 * requests sent, the texts shown and the managers' state. The tours merely bring screens up, while
 * the tests share a fixture that lets outstanding replies arrive first. Replies are set up per
 * path with game.Answer, Fail or Drop before the action that needs them. The Take functions hand
 * over what has collected so far, so several tests call one early to discard older entries and
 * count only their own.
 */
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/TextWidget.h"
#include "features/friends/FriendHudController.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendUtil.h"
#include "features/friends/SocialIntactManager.h"
#include "features/friends/duels/UIInvitesController.h"
#include "features/friends/screens/PlayerIntactUI.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "playerdata/typed/GameDataLumoxManager.h"
#include "scenes/SceneLogicManager.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/settings/UserData.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {

using namespace QZ;
using Lumox::SocialIntactManager;
using testing::Contains, testing::Each, testing::ElementsAre, testing::Eq, testing::HasSubstr, testing::IsEmpty,
    testing::StartsWith;

// The tests count on Odo and Wren being friends and Grubb being blocked from the start, and on
// Corvin being second in the recent list. Tamsin is the player who gets added.
constexpr int64_t kOdo = 201, kWren = 202, kCorvin = 205, kGrubb = 206, kTamsin = 207;

TOUR(FriendSearchView) {
    Open("FriendSearchView");
}
TOUR(FriendApplyUI) {
    Open("FriendApplyUI", Table{{"uid", kTamsin}, {"addWay", 1}});
}
TOUR(FriendBlacklistRemoveUI) {
    Open("FriendBlacklistRemoveUI", Table{{"uid", kGrubb}});
}
TOUR(PkSendRequestUI) {
    Open("PkSendRequestUI", "Odo");
}
TOUR(SocialHud) {
    DataLookupsCache::Instance().CacheData("mainlands.pl.201", Table{{"un", "Odo"}, {"level", 32}, {"tid", "10012"}});
    // SetUid needs an instance, so the HUD is opened only if there isn't one yet.
    if (!PlayerIntactUI::Instance()) Open("SocialHud");
    PlayerIntactUI::Instance()->SetUid(kOdo);
}

class Friends : public GameTest {
protected:
    // Waits here so that replies to requests made during startup can't arrive in the middle of a
    // test.
    Friends() : GameTest(AllManagers()) { AwaitReplies(); }

    static FriendManager& Manager() { return FriendManager::Instance(); }
    // The wait before the click lets replies fill the rows that the path refers to. The wait after
    // it lets callbacks finish before the test checks their results.
    void Press(const std::string& path) {
        AwaitReplies();
        user.Click(path);
        AwaitReplies();
    }
    // Delivers an invite message as if the server had pushed it. By default it is addressed to
    // player 1, the local one. To simulate an answer to the local player's own invite, pass 1 as
    // the sender and the answering player as other. The invite expires after 10 seconds.
    static void Notify(const char* message, const char* catalog, int64_t sender, int64_t other = 1) {
        const Table invite{{"_id", "i1"},           {"c", catalog},
                           {"s_uid", sender},       {"s_name", "Odo"},
                           {"o_id", other},         {"e", Time::Now() + 10},
                           {"t_uids", List{other}}, {"t_infos", Table{{ToText(other), Table{{"name", "Tamsin"}}}}}};
        Lumox::Hub::Instance()
            .GetManager("InvitesManager")
            ->Async(message, Table{{"intact", Table{{"invite", invite}}}});
    }
};

TEST_F(Friends, ListsReuseRowsAndDropNullEntries) {
    // Kept from before the merge, so that the checks on it prove that the same row object was
    // changed rather than replaced.
    const FriendPtr odo = Manager().MyFriends->Find(kOdo);
    // One merge covers three cases: 201 changes a field of an existing row, the null value removes
    // 202, and an unknown uid adds a row. That uid is above the 32-bit range, so it also shows
    // that keys aren't cut short.
    Manager().MyFriends->OnMerge(
        Table{{"201", Table{{"level", 33}}}, {"202", Value()}, {"5000000011", Table{{"type", "recently"}}}});
    EXPECT_EQ(odo->Level, 33);
    EXPECT_EQ(odo->Name, "Odo");
    EXPECT_FALSE(Manager().MyFriends->Find(kWren));
    EXPECT_EQ(Manager().MyFriends->Find(5'000'000'011)->Type, eFriendType::Recently);

    // Unlike the merge, an update states the whole list: 5000000011 isn't named and goes, while
    // 201 keeps its row even though its table is empty.
    Manager().MyFriends->OnUpdate(Table{{"201", Table()}});
    EXPECT_THAT(Manager().MyFriends->List, ElementsAre(odo));
    EXPECT_EQ(Manager().Info->MyFriendNum, 1);
}

TEST_F(Friends, MoveToFirstWorksInEachList) {
    const std::pair<eFriendType, FriendList<FriendData>*> lists[] = {
        {eFriendType::My, Manager().MyFriends.get()},
        {eFriendType::Blacklist, Manager().BlackLists.get()},
        {eFriendType::Recently, Manager().Recentlys.get()},
        {eFriendType::Team, Manager().Teams.get()}};
    for (const auto& [type, list] : lists) {
        // Gives each list the same three known rows, whatever it held before.
        list->OnUpdate(Table{{"7", Table()}, {"8", Table()}, {"9", Table()}});
        FriendHudController::MoveToFirst(type, 9);
        // Uid 10 is in none of the lists, so this call must leave both the order and the size
        // alone.
        FriendHudController::MoveToFirst(type, 10);
        EXPECT_EQ(list->List.front()->Uid, 9) << ToText(type);
        EXPECT_EQ(list->List.size(), 3);
    }
}

TEST_F(Friends, OfflineMessagesAreFetchedOnceAndMarkTheirSenders) {
    FriendInfo::SetLastMessageTs(1000);
    // Makes the first GetInfo ask for the history. The second must not, although the first reply
    // is still outstanding.
    Manager().Info->IsHaveReqHistory = false;
    const auto line = [](int64_t ts, int64_t uid) {
        return Table{{"id", ToText(ts)}, {"ts", ts}, {"uid", uid}, {"channel", "private_1"}};
    };
    constexpr int64_t kDeletedContact = 7;
    // Each message takes a different way. Wren's, at 1002, isn't newer than the lastTime of 1002
    // that was sent, so it ends as an error and marks nobody. Odo's, at 1003, marks him as unread.
    // The one at 1004 comes from someone in no list, so it marks nobody but still moves the last
    // timestamp to 1004.
    const List history{line(1002, kWren), line(1003, kOdo), line(1004, kDeletedContact)};
    game.Answer("/friend/getInfo", {{"friendsInfo", Table{{"history", history}}}});
    game.TakeRequests();
    Manager().GetInfo();
    Manager().GetInfo();
    AwaitReplies();
    const auto sent = TakeFields("/friend/getInfo");
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(Dot::Long("lastTime", sent[0], 0), 1002);
    // The default passed to Dot::Bool is the opposite of the expected value, so a field missing
    // from the request fails the check too.
    EXPECT_TRUE(Dot::Bool("isReqHistory", sent[0], false));
    EXPECT_FALSE(Dot::Bool("isReqHistory", sent[1], true));
    EXPECT_THAT(Manager().Info->UnreadMessageUIds, ElementsAre(kOdo));
    EXPECT_EQ(FriendInfo::LastMessageTs(), 1004);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("msg.ts=1002")));
}

TEST_F(Friends, AStaleListIsFetchedOnlyOnceSomebodyListens) {
    game.TakeRequests();
    // Tells the local player that Tamsin has blocked them. The Add that follows must then stay off
    // the network, which is why no path at all is expected before the listener is registered.
    Manager().Async("blacklist", Table{{"friend", Table{{"invite", Table{{"s_uid", kTamsin}}}}}});
    Manager().Add(kTamsin, "Hi");
    AwaitReplies();
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    // The list has been out of date since the message above, but only a listener gives a reason to
    // fetch it.
    GameDataLumoxManager::Instance().RegisterListener(FriendManager::MyFriendListId, [](auto&, auto&) {});
    AwaitReplies();
    EXPECT_THAT(game.TakePaths(), ElementsAre("/friend/getInfo"));
}

TEST_F(Friends, ThePlayerFindsAndAddsAnother) {
    Open<FriendHudController>("FriendHud");
    Press("SearchTab");
    // "#1" searches for the local player's own uid, which is answered with a text instead of a
    // result.
    user.Type("FriendSearch/Input", "#1");
    Press("FriendSearch/SearchBtn");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("That is you."));
    user.Type("FriendSearch/Input", "tam");
    Press("FriendSearch/SearchBtn");
    Press("Players/0/Add");
    Press("SureBtn");
    const auto sent = TakeFields("/friend/add");
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(Dot::Long("uid", sent[0], 0), kTamsin);
    EXPECT_EQ(sent[0]["verifyInfo"].ToText(), "Hello, I am Mira!");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Your request is on its way."));
    EXPECT_TRUE(Manager().MyFriends->Find(kTamsin));
}

TEST_F(Friends, ARejectionBlocksAnotherApplicationForAWhile) {
    // The sender is the local player and the other one is Tamsin, so this is her refusal of an
    // earlier application.
    Notify("reject", "friend_operate", 1, kTamsin);
    GlobalMenuManager::Instance()->Open("FriendApplyUI", Table{{"uid", kTamsin}});
    Press("SureBtn");
    EXPECT_THAT(TakeFields("/friend/add"), IsEmpty());
    EXPECT_THAT(TakeFloatingTexts(), Contains(StartsWith("You were declined")));
}

TEST_F(Friends, TheApplicationLimitConcernsOnlyItsOwnRequest) {
    game.Fail("/friend/add", "send Invite too much");
    std::vector<std::string> answers;
    Manager().Like(kOdo, [&](bool succeeded) { answers.push_back(succeeded ? "liked" : "failed"); });
    // The refusal belongs to this request alone: its callback is never called, while the like sent
    // just before it still reports success. The player learns of the limit from the floating text.
    Manager().Add(kTamsin, "Hi", [&](bool) { answers.push_back("added"); });
    AwaitReplies();
    EXPECT_THAT(answers, ElementsAre("liked"));
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("too many requests")));
}

TEST_F(Friends, ARefusalTakesItsMarksBackAndAnnouncesNothing) {
    // The caret is not shown to the player: "^No" appears as "No".
    for (const char* path : {"/friend/like", "/friend/sendVigor", "/friend/addFromBlacklist"}) game.Fail(path, "^No");
    // Applying to a blocked player goes to /friend/addFromBlacklist, and a refusal there has to
    // leave Grubb blocked.
    GlobalMenuManager::Instance()->Open("FriendApplyUI", Table{{"uid", kGrubb}, {"addWay", 2}});
    Press("SureBtn");
    const FriendPtr wren = Manager().MyFriends->Find(kWren);
    FriendUtil::Like(wren);
    FriendUtil::SendVigor(wren);
    AwaitReplies();
    EXPECT_EQ(wren->LikeState, eLikeState::None);
    EXPECT_FALSE(wren->IsHaveSendVigor);
    EXPECT_TRUE(Manager().CheckBlacklist(kGrubb));
    // Each accepts any number of matches, including none. What it rules out is a success message
    // among the texts.
    EXPECT_THAT(TakeFloatingTexts(), Each(Eq("No")));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("/friend/")));
}

TEST_F(Friends, ARecommendedPlayerLeavesTheListWhateverTheServerAnswers) {
    Open<UIController>("FriendSearchView");
    AwaitReplies();
    // A reference, so that size() below gives the current length after each press and not that of
    // a copy.
    const auto& recommended = Manager().Recommends->List;
    for (const bool isRefused : {false, true}) {
        const size_t before = recommended.size();
        // Without a row left, "Players/0/Add" would have nothing to press, so the test stops here
        // instead.
        ASSERT_GT(before, 0u);
        if (isRefused) game.Fail("/friend/add", "^Not now");
        Press("Players/0/Add");
        Press("SureBtn");
        EXPECT_EQ(recommended.size(), before - 1) << isRefused;
    }
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("Not now")));
}

TEST_F(Friends, ASecondTapSendsNothingWhileTheFirstWaits) {
    // Each action is called twice with no wait between, so the second call comes while the first
    // request is unanswered. The cases run in one session, in this order.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"/friend/add", [] { Manager().Add(kTamsin, "Hi"); }},
        {"/friend/agree", [] { Manager().Agree(kTamsin); }},
        {"/friend/removeBlacklist", [] { Manager().RemoveBlacklist(kGrubb); }},
        {"/friend/delete", [] { Manager().Delete(kWren, eFriendType::My); }},
        {"/social/requestPVP", [] { SocialIntactManager::Instance().InvitePVP(kOdo, {}); }},
    };
    for (const auto& [path, ask] : cases) {
        ask();
        ask();
        AwaitReplies();
        EXPECT_EQ(TakeFields(path).size(), 1) << path;
    }
}

TEST_F(Friends, ADoubleTapAnswersOnlyOneApplicant) {
    Open<FriendHudController>("FriendHud");
    Press("ApplyTab");
    // Taken once, before the first tap, so that the second tap lands on the same spot whatever the
    // list shows there by then.
    const Vec2 place = UIRoot::ToPixels(TestUser::Find("Applications/0/Agree").GetPosition());
    for (int tap = 0; tap < 2; ++tap) {
        // Uses raw touches because Press waits for replies, which would let the first answer
        // finish before the second tap.
        GetInput().PressFinger(0, place);
        RunFrame(0.05f);
        GetInput().Release(0);
        RunFrame(0.05f);
    }
    AwaitReplies();
    EXPECT_EQ(TakeFields("/friend/agree").size(), 1);
}

TEST_F(Friends, TheVigorButtonReceivesAndThenSends) {
    Open<FriendHudController>("FriendHud");
    // The same button does both jobs: while a gift from Odo is waiting it receives, and after that
    // it sends.
    Press("Rows/0/Vigor");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Odo gave you 5 vigor."));
    EXPECT_EQ(Dot::Integer("res.vigor.v", GetPlayerData(), 0), 89);
    // The recent list has its own row for Odo, which must change together with the one that was
    // tapped.
    EXPECT_FALSE(Manager().Recentlys->Find(kOdo)->IsCanReceiveVigor);
    Press("Rows/0/Vigor");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("You gave Odo 5 vigor."));
    // Exactly 1 in both counters: a gift counted by the reply must not be counted again by the
    // callback.
    EXPECT_EQ(Manager().Info->HaveVigorReceiveNum, 1);
    EXPECT_EQ(Manager().Info->HaveVigorSendNum, 1);
}

TEST_F(Friends, ContactsAreAcceptedRemovedAndUnblocked) {
    Open<FriendHudController>("FriendHud");
    Press("ApplyTab");
    Press("Applications/0/Agree");
    EXPECT_EQ(Manager().Info->MyFriendNum, 5);
    EXPECT_EQ(Manager().Info->ApplyCount, 1);

    Press("RecentTab");
    Press("Rows/1");
    Press("Actions/Delete");
    // Deleting a recent contact uses /friend/remove, whereas deleting a friend in
    // ASecondTapSendsNothingWhileTheFirstWaits uses /friend/delete.
    const auto sent = TakeFields("/friend/remove");
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(Dot::Long("uid", sent[0], 0), kCorvin);
    EXPECT_EQ(Dot::Integer("type", sent[0], 0), 3);

    Press("BlacklistTab");
    Press("Rows/0/Unblock");
    Press("RemoveBtn");
    EXPECT_FALSE(Manager().CheckBlacklist(kGrubb));
    EXPECT_EQ(Manager().Info->BlacklistNum, 0);
}

TEST_F(Friends, APlayerIsBlockedFromTheCardOnlyIfTheServerAgrees) {
    const auto block = [&] {
        GlobalMenuManager::Instance()->Open("OtherPlayerInfoView", Table{{"uid", kWren}, {"name", "Wren"}});
        Press("OnBlacklistClick");
        Press("OK");
    };
    game.Fail("/friend/blacklist", "^No");
    block();
    EXPECT_FALSE(Manager().CheckBlacklist(kWren));
    EXPECT_THAT(TakeErrors(), Each(HasSubstr("/friend/blacklist")));
    Press("Accept");

    game.Answer("/friend/blacklist", Table());
    // Discards the refused request, so that exactly one remains to be counted below.
    game.TakeRequests();
    block();
    const auto sent = TakeFields("/friend/blacklist");
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(Dot::Long("uid", sent[0], 0), kWren);
    EXPECT_TRUE(Manager().CheckBlacklist(kWren));
    // Grubb, who was blocked from the start, and now Wren.
    EXPECT_EQ(Manager().Info->BlacklistNum, 2);
}

TEST_F(Friends, ASixthChallengeWaitsForTheWindowToClose) {
    auto& social = SocialIntactManager::Instance();
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(social.InvitePVP(kOdo, {}));
        // Each challenge is answered before the next one, so the sixth is refused by the limit and
        // not because an earlier one is pending.
        AwaitReplies();
    }
    EXPECT_FALSE(social.InvitePVP(kOdo, {}));
    AwaitReplies();
    EXPECT_EQ(TakeFields("/social/requestPVP").size(), 5);
    // 310 frames of 0.1 seconds make 31 seconds, enough for the window to pass and the count to
    // start again.
    RunFrames(310, 0.1f);
    EXPECT_TRUE(social.InvitePVP(kOdo, {}));
}

TEST_F(Friends, OnlyAnUnansweredChallengeTimesOut) {
    GlobalMenuManager::Instance()->Open("SocialHud");
    RunFramesUntil([] { return UIInvitesController::Instance() != nullptr; });
    // "nothing" is no known answer, so that round stands for a challenge nobody reacts to.
    for (const std::string answer : {"accept", "reject", "nothing"}) {
        SocialIntactManager::Instance().StartChallengeTimeout();
        Notify(answer.c_str(), "social_pvp", 1, kOdo);
        // 10.5 seconds, just short of the 11 that the timeout takes. Texts about the answer itself
        // are discarded after this, and the next 0.8 seconds cross the limit, so only the
        // timeout's message can be counted.
        RunFrames(105, 0.1f);
        TakeFloatingTexts();
        RunFrames(8, 0.1f);
        EXPECT_EQ(TakeFloatingTexts().size(), answer == "nothing" ? 1 : 0) << answer;
    }
    SocialIntactManager::Instance().StartChallengeTimeout();
    // The task keeps running without a connection, but must stay silent when it ends after 11
    // seconds.
    Lumox::Hub::Instance().Disconnect(true);
    RunFrames(113, 0.1f);
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
}

TEST_F(Friends, AChallengeIsAnsweredOnTheMainLand) {
    GlobalMenuManager::Instance()->Open("SocialHud");
    RunFramesUntil([] { return UIInvitesController::Instance() != nullptr; });
    Notify("inv", "social_pvp", kOdo);
    // A question that has just opened ignores taps for a moment, so an immediate press would be
    // lost.
    user.Wait(0.6f);
    Press("OnRejectClick");
    const auto sent = TakeFields("/invites/reject");
    ASSERT_EQ(sent.size(), 1);
    EXPECT_EQ(Dot::String("invite_id.0", sent[0], ""), "i1");
}

TEST_F(Friends, ATapAnswersNoChallengeThatHasJustOpenedAndHitsNothingBehindAWithdrawnOne) {
    GlobalMenuManager::Instance()->Open("SocialHud");
    RunFramesUntil([] { return UIInvitesController::Instance() != nullptr; });
    const auto isOpen = [] {
        const UIController* question = GlobalMenuManager::Instance()->GetMenu("PkReceiveRequestUI");
        return question && question->IsOpen();
    };
    const auto ignoresTaps = [] {
        return InputBlockerManager::Instance().IsBlockedFor(InputBlockReason::CORVANE_BLOCK_UI_INTERACTION);
    };
    Notify("inv", "social_pvp", kOdo);
    RunFramesUntil(isOpen);
    EXPECT_TRUE(ignoresTaps());
    // Waits until the opening block is over. Otherwise the last check could pass because of that
    // block instead of the one set by the withdrawal.
    RunFramesUntil([&] { return !ignoresTaps(); });

    // A cancellation names its invite, and one for another invite must leave this question open.
    EventManager::Raise(PKCancelEvent{.InviteId = "another"});
    EXPECT_TRUE(isOpen());
    EventManager::Raise(PKCancelEvent{.InviteId = "i1"});
    EXPECT_FALSE(isOpen());
    // The block is back after the question closes, so a tap meant for its buttons doesn't reach
    // what is behind it.
    EXPECT_TRUE(ignoresTaps());
}

TEST_F(Friends, AChallengeWaitsForTheReturnToTheMainLandUnlessItExpires) {
    GlobalMenuManager::Instance()->Open("SocialHud");
    RunFramesUntil([] { return UIInvitesController::Instance() != nullptr; });
    SceneObject& hud = UIInvitesController::Instance()->GetSceneObject();
    // Changes the play state, shows the HUD only on the main land, and runs a few frames so that
    // the controllers notice.
    const auto travel = [&](const char* playState) {
        DataLookupsCache::Instance().CacheData("playstate.state", playState);
        hud.SetActive(SceneLogicManager::isMainlands());
        RunFrames(3, 0.1f);
    };
    for (const int secondsAway : {5, 15}) {
        travel("Campaign");
        Notify("inv", "social_pvp", kOdo);
        // Moves the clock instead of running frames. The invite lasts 10 seconds, so it is still
        // open to an answer after 5 and has expired after 15.
        Time::SetNow(Time::Now() + secondsAway);
        travel("MainLand");
        const UIController* question = GlobalMenuManager::Instance()->GetMenu("PkReceiveRequestUI");
        EXPECT_EQ(question && question->IsOpen(), secondsAway < 10);
        // Closes the question from the first round, so that the second can't mistake it for a new
        // one.
        GlobalMenuManager::Instance()->CloseMenu("PkReceiveRequestUI");
        AwaitReplies();
    }
}

TEST_F(Friends, TheDuelSettingReachesTheServer) {
    // Nothing is sent by the test itself: the setter reaches the server through the savePkRequest
    // hook that SocialIntactManager installs.
    UserData::Instance().SetPkRequestEnabled(false);
    AwaitReplies();
    const auto sent = TakeFields("/social/saveReceivePkRequest");
    ASSERT_EQ(sent.size(), 1);
    EXPECT_FALSE(Dot::Bool("isReceive", sent[0], true));
}

TEST_F(Friends, ARefusedDuelSettingSaysWhyAndGoesBack) {
    game.Fail("/social/saveReceivePkRequest", "^Not now");
    UserData::Instance().SetPkRequestEnabled(false);
    AwaitReplies();
    // The refused value was already stored when the reply came, so this proves that it was put
    // back.
    EXPECT_TRUE(UserData::Instance().PkRequestEnabled());
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Not now"));

    // A lost reply is different from a refusal: the hub leaves the connected state and reports a
    // fatal error.
    game.Drop("/social/saveReceivePkRequest");
    UserData::Instance().SetPkRequestEnabled(false);
    AwaitReplies();
    EXPECT_NE(Lumox::Hub::Instance().State(), Lumox::HubState::Connected);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Lumox Fatal Error")));
}

}  // namespace game
