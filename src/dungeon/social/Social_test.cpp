/*
 * Drives the social managers against a practice server that replies with prepared answers, and
 * checks what they send and what they report. Most fixtures collect callbacks as text in one
 * shared list, so a single comparison covers content, number and order of the notices. Answers
 * have to be prepared before the call that asks for them, and frames have to run before replies
 * arrive; pushed messages are handed straight to a manager's Async and need no frames. Requests
 * are taken out of the record as they are read, so a test first discards those left over from its
 * setup.
 */
#include "core/json/JSON.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/social/ChatData.h"
#include "dungeon/social/DynamicEvents.h"
#include "dungeon/social/FriendsListHandler.h"
#include "dungeon/social/OverworldManager.h"
#include "dungeon/social/PartyManager.h"
#include "dungeon/social/PrizeManager.h"
#include "dungeon/social/SocialManager.h"
#include "engine/ui/widgets/Panel.h"
#include "platform/push/PushManager.h"
#include "platform/testing/PlatformTest.h"
#include "shell/events/EventManager.h"
#include "ui/testing/GameTest.h"

namespace QZ::Lumox {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

/// A player who has just logged in, with the older layer's services.
class SocialTest : public PlatformTest {
protected:
    // The cast relies on the hub returning an instance of the very class it was asked for.
    // Fixtures call this in member initializers, so the managers exist before a constructor body
    // runs.
    template <class T>
    T& Add() {
        return static_cast<T&>(hub.AddManager(T::StaticClass()));
    }

    /// The requests since the last call, as "/path {fields}".
    std::vector<std::string> TakeAsked() {
        std::vector<std::string> asked;
        // Takes each request by value because the nonce is removed from it. Without the removal,
        // every expected text would have to include it, and a request with no other field would
        // not be shown as its path alone.
        for (practice::ApiRequest request : TakeRequests()) {
            request.data.Remove("nonce");
            asked.push_back(request.path + (request.data.Empty() ? "" : " " + JSON::Stringify(request.data).value()));
        }
        return asked;
    }
    void AwaitReplies() { RunFramesUntil(practice::GameServer::IsIdle); }
    void AwaitPush() {
        RunFramesUntil([&] { return PushManager::Instance().IsConnected(); });
    }

    // Every test of this fixture has this manager, even those that don't use it. It is added
    // before the managers of derived fixtures, since base members are initialized first.
    SocialManager& portraits = Add<SocialManager>();
    std::vector<std::string> heard;
};

TEST(ChatDataTest, ReadsLines) {
    const struct {
        const char* line;
        int64_t sender;
        const char* name;
        // The first two bars separate the fields, and later ones belong to the message, as in
        // "hi|there". A line with fewer than three parts fills nothing, not even the sender that
        // could be read. A sender that isn't a number becomes 0, but the name and message are
        // kept.
        const char* message;
    } cases[] = {
        {"12|Bo|hi|there", 12, "Bo", "hi|there"}, {"12|Bo", 0, "", ""}, {"", 0, "", ""}, {"x|Bo|hi", 0, "Bo", "hi"}};
    for (const auto& [line, sender, name, message] : cases) {
        const GlobalChatData chat(line);
        EXPECT_EQ(chat.FromUserid, Id(sender)) << line;
        EXPECT_EQ(chat.FromName, name) << line;
        EXPECT_EQ(chat.Message, message) << line;
    }
    // A private line has the recipient as an additional third part, so "12|Bo|hi", enough for the
    // global chat, is too short here and leaves the sender null.
    const PrivateChatData letter("12|Bo|34|hi|there");
    EXPECT_EQ(letter.ToUserId, Id(34));
    EXPECT_EQ(letter.Message, "hi|there");
    EXPECT_EQ(PrivateChatData("12|Bo|hi").FromUserid, Id::Null);
}

TEST(DynamicEventsTest, KeepWhatATemplateCanShow) {
    // The third event has no template and is dropped, which leaves two of three. The level is
    // given as text to show that GetDataInt converts it, and the dotted path reaches into the
    // nested table.
    const DynamicEventData events(JSON::Parse(R"({"cdn": "http://cdn/", "events": [
        {"template": "Boss", "type": "dungeon", "data": {"boss": {"level": "7"}}},
        {"template": "Sale", "type": "Dungeon", "isInMotd": true},
        {"type": "dungeon"}]})"));
    ASSERT_EQ(events.Count(), 2);
    EXPECT_EQ(events.Entries[0].GetDataInt("boss.level", 1), 7);
    EXPECT_EQ(events.Entries[0].GetDataString("boss.name", "?"), "?");
    EXPECT_EQ(events.Entries[1].Type, eEventType::News) << "letter case counts";
    // Would be 2 if "Dungeon" were matched without regard to case; the second event counts as news
    // instead.
    EXPECT_EQ(events.GetAllEntriesOfType(eEventType::Dungeon).size(), 1);

    // Takes over the entries marked with isInMotd, here the second alone. Each carries the address
    // of the whole list, so it can be used without that list.
    const MOTDData news(events);
    ASSERT_EQ(news.Count(), 1);
    EXPECT_EQ(news.Entries[0].TemplateName, "Sale");
    EXPECT_EQ(news.Entries[0].Cdn, "http://cdn/");
    EXPECT_EQ(MOTDData(Value()).Count(), 0);
    EXPECT_EQ(DynamicEventStatusData(JSON::Parse(R"({"count": 4, "motdCount": 2})")).ToString(), "Events:4 Motds:2");
}

TEST_F(SocialTest, TheOverworldIsToldOverThePushChannel) {
    auto& overworld = Add<OverworldManager>();
    AwaitPush();
    // Discards what the login and the connection have sent; otherwise those requests would be
    // counted among the six calls below.
    game.TakeRequests();
    overworld.GetRandomPeers({10, 5, -3}, {42}, 8);
    overworld.GetStoredPlayerAttributes();
    overworld.Enter(3);
    // 2 to the power of 40 doesn't fit into 32 bits, so a shortened id would show up as a
    // different number in the expected text.
    overworld.RequestPlayerAttributes(Id(int64_t{1} << 40));
    overworld.UpdatePlayerAttributesVip(Table{{"hp", 5}}, {7});
    overworld.Leave({});

    std::vector<std::string> calls;
    // The calls may reach the server over several frames, so they are gathered until six are
    // there. Comparing after the first frame could miss the later ones.
    RunFramesUntil([&] {
        for (const auto& request : game.TakeRequests()) {
            calls.push_back(request.path + " " + JSON::Stringify(request.data["arguments"]).value());
        }
        return calls.size() >= 6;
    });
    // The number in the path tells which call it is, and the order is that of the calls above. Of
    // the position {10, 5, -3}, x and z are sent and the middle value is left out. Calls without
    // arguments send null.
    EXPECT_THAT(calls,
                ElementsAre(R"(/push/1 {"x":10,"z":-3,"k":[42],"l":8})", "/push/2 null", R"(/push/4 {"c":3})",
                            R"(/push/6 {"u":1099511627776})", R"(/push/7 {"a":{"hp":5},"v":[7]})", "/push/5 null"));
}

TEST_F(SocialTest, TheOverworldTellsOfOthers) {
    auto& overworld = Add<OverworldManager>();
    overworld.OnPlayerLeft.Add([&](Id id) { heard.push_back("left " + id.ToString()); });
    overworld.OnRandomPeersUpdate.Add([&](const std::vector<Id>& peers) {
        // One message can name several peers, and each gets its own entry, so the first message
        // below accounts for three.
        for (const Id id : peers) heard.push_back("peer " + id.ToString());
    });
    overworld.OnPlayerAttributesUpdate.Add(
        [&](Id id, const Value& data) { heard.push_back(id.ToString() + (data ? " has some" : " has none")); });
    overworld.OnStoredCharacterAttributes.Add([&](const StoredCharacterAttributesData& stored) {
        heard.push_back(stored.Region + (stored.IsNew ? " new" : " old") + ToText(stored.Position.z));
    });
    // The payloads mix good and malformed data. An id may be text or a number, and "x" is reported
    // as id 0 instead of being skipped. Three messages name player 4 before the stored attributes
    // arrive, but they lead to two notices. Stored attributes without a region or position are
    // reported with an empty region and 0.
    const std::pair<const char*, const char*> messages[] = {
        {"3", R"({"p": ["17", 18, "x"]})"},
        {"5", R"({"u": 4})"},
        {"4", R"({"u": 4})"},
        {"1", R"({"u": 4, "a": 5})"},
        {"7", R"({"n": "1", "r": "Docks", "z": 2.5})"},
        {"7", R"({"n": 2})"},
        {"7", "[1]"},
        {"8", R"({"u": 4})"},
    };
    for (const auto& [message, payload] : messages) overworld.Async(message, JSON::Parse(payload));
    EXPECT_THAT(heard, ElementsAre("peer 17", "peer 18", "peer 0", "left 4", "4 has none", "Docks new2.5", " old0"));
}

class PartyTest : public SocialTest {
protected:
    // The party member is declared further down but is initialized before this body runs, so the
    // listeners can be added here. A null info means that there is no party and is noted as
    // "none".
    PartyTest() {
        party.OnPartyInfoUpdate.Add([this](const std::shared_ptr<const PartyInfoData>& info) {
            heard.push_back(info ? info->PartyId + " of " + ToText(info->MemberCount()) : "none");
        });
        party.OnStartGame.Add([this](const PartyGameData& data) {
            // The host name is appended for a local game too, so that a name wrongly taken from
            // the message would spoil the expected "local".
            heard.push_back(data.LocalGame ? "local" + data.MasterServerHostname
                                           : data.MasterServerHostname + ":" + ToText(data.MasterServerPort));
        });
    }

    PartyManager& party = Add<PartyManager>();
    const Table two =
        *JSON::Parse(R"({"_id": "p1", "leader": 1, "member": [{"uid": 1, "name": "Mira"}, {"uid": 2}]})").As<Table>();
};

TEST_F(PartyTest, RepliesAndPushesTellOfTheParty) {
    // One prepared answer serves both invitations, which is why the party is reported twice.
    game.Answer("/party/addInvitation", two);
    // The id is 8589934592, beyond 32 bits. An invitation by id and one by name use the same path
    // but different fields, "invitee" and "inviteeName".
    party.AddInvitationByUid(Id(int64_t{1} << 33), "k");
    party.AddInvitationByName("Bo", "k");
    AwaitReplies();
    EXPECT_THAT(TakeAsked(), ElementsAre(R"(/party/addInvitation {"invitee":8589934592,"gameKey":"k"})",
                                         R"(/party/addInvitation {"inviteeName":"Bo","gameKey":"k"})"));
    // Empties the list while comparing it, so that the check at the end sees the pushed messages
    // alone.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("p1 of 2", "p1 of 2"));

    // A party without a member list is accepted and counts 0 members.
    party.Async("partyInfo", Table{{"_id", "p2"}});
    party.Async("startGame", JSON::Parse(R"({"masterHostname": "host", "masterPort": 9000, "privateKey": "k"})"));
    // The host is given but must not be used, as the game is local. The unknown message after it
    // adds no notice.
    party.Async("startGame", JSON::Parse(R"({"localGame": true, "masterHostname": "host"})"));
    party.Async("other", {});
    EXPECT_THAT(heard, ElementsAre("p2 of 0", "host:9000", "local"));
}

TEST_F(PartyTest, AfterAFailedRequestThePlayerIsStillInTheParty) {
    game.Fail("/party/leave", "ID_BUSY");
    game.Answer("/party/getInfo", two);
    party.Leave();
    // Waits for the notice, not for an idle server: the party information is requested as a
    // consequence of the failure, so it comes with a second reply.
    RunFramesUntil([&] { return !heard.empty(); });
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("p1 of 2"));

    game.Answer("/party/leave", Table());
    party.Leave();
    AwaitReplies();
    EXPECT_THAT(heard, ElementsAre("none"));

    // No frame runs between this call and the disconnection, so the request is still unanswered
    // when the player goes. Its end must not make the manager ask for party information, as the
    // failure above did, because by then someone else is logged in.
    party.Leave();
    hub.Disconnect(true);
    LogIn({});
    AwaitReplies();
    EXPECT_THAT(TakePaths(), testing::Not(testing::Contains("/party/getInfo"))) << "the next player hasn't left any";
}

TEST_F(PartyTest, InvitationsAreListed) {
    party.OnInvitationListUpdate.Add([&](const std::vector<PartyInvitationData>& invitations) {
        for (const auto& invitation : invitations) heard.push_back(invitation.Inviter);
    });
    // A prepared answer is a table, so a reply that consists of a bare list is put under
    // "@result".
    game.Answer("/party/findInvitation", {{"@result", JSON::Parse(R"([{"inviter": "Bo"}, {"inviter": "Li"}])")}});
    party.FindInvitation();
    AwaitReplies();
    EXPECT_THAT(heard, ElementsAre("Bo", "Li"));
}

TEST_F(SocialTest, PrizesAreClaimedByTheirIds) {
    auto& prizes = Add<PrizeManager>();
    const auto note = [&](eResponseCode code) { heard.push_back(ToText(code)); };
    game.Answer("/prize/claim/p7", Table());
    game.Fail("/prize/claim/p8", 43);
    // A failure code that isn't a known number becomes Unknown, while 43 is translated to
    // PrizeNotFound.
    game.Fail("/prize/claim/p9", "gone");
    for (const char* id : {"p7", "p8", "p9"}) prizes.Claim(id, note);
    // The callback is optional. This claim is answered as well but adds no entry, so four claims
    // lead to three notices.
    prizes.Claim("p7");
    AwaitReplies();
    EXPECT_THAT(heard, ElementsAre("Success", "PrizeNotFound", "Unknown"));
}

class PortraitTest : public SocialTest {
protected:
    // The answer is prepared first because the login itself makes the manager ask for the friends'
    // portraits. Waiting for Bo's address ensures that this reply has been processed, so later
    // counts don't include it. The list also holds a negative id and a friend without a portrait.
    void LogInWithPortraits() {
        game.Answer(
            "/social/getFriendsPortraitInfo",
            *JSON::Parse(R"({"portraitInfo": [{"u": 5, "p": "bo"}, {"u": -5, "p": "x"}, {"u": 6}]})").As<Table>());
        LogIn({{"portraitId", "abc"},
               {"social", Table{{"endpoint", game.GetAddress()}, {"imageBase", "http://images/"}}}});
        RunFramesUntil([&] { return portraits.GetPlayerImageUrl(5) == "http://images/5/bo.png"; });
    }
    // Reading the paths uses them up, so each call counts the requests since the previous reading.
    int CountFriendsRequests() {
        return static_cast<int>(std::ranges::count(TakePaths(), "/social/getFriendsPortraitInfo"));
    }
};

TEST_F(PortraitTest, HaveAnAddressAfterTheLogin) {
    LogInWithPortraits();
    EXPECT_TRUE(portraits.IsPlayerPortraitSet());
    EXPECT_EQ(portraits.GetPlayerImageUrl(1), "http://images/1/abc.png");
    EXPECT_EQ(portraits.GetPlayerImageUrl(6), "http://images/6.png?t=262026111100") << "1 January 2026, midnight";

    hub.Disconnect(true);
    EXPECT_FALSE(portraits.IsPlayerPortraitSet());
    EXPECT_EQ(portraits.GetPlayerImageUrl(5), "") << "nothing is left for the next player";
}

TEST_F(PortraitTest, WithoutAServerThereAreNone) {
    LogIn({{"portraitId", "abc"}});
    // The player's portrait id comes with the login and is known without a server; an address also
    // needs the "social" settings.
    EXPECT_TRUE(portraits.IsPlayerPortraitSet());
    EXPECT_EQ(portraits.GetPlayerImageUrl(1), "");
    EXPECT_EQ(CountFriendsRequests(), 0);
    LogIn({{"social", Table{{"endpoint", "nowhere"}}}});
    EXPECT_EQ(portraits.GetPlayerImageUrl(1), "");

    // The callback is checked without running a frame: with no usable server, the upload has to
    // fail inside the call itself.
    portraits.UploadPortrait(1, "picture", [&](eResponseCode code) { heard.push_back(ToText(code)); });
    EXPECT_THAT(heard, ElementsAre("Unknown"));
}

TEST_F(PortraitTest, FriendsAreAskedForAtMostEveryTenSeconds) {
    LogInWithPortraits();
    TakeRequests();
    // The login has just asked for the list, so this request has to wait. After 5 seconds nothing
    // has been sent; after 5 + 8 = 13 seconds the ten-second pause is over and exactly one request
    // goes out.
    portraits.GetFriendsPortraitInfo();
    RunFrames(5, 1);
    EXPECT_EQ(CountFriendsRequests(), 0);
    RunFrames(8, 1);
    AwaitReplies();
    EXPECT_EQ(CountFriendsRequests(), 1);

    // Pending requests of one player aren't sent for the next.
    portraits.GetFriendsPortraitInfo([&](eResponseCode code) { heard.push_back(ToText(code)); });
    hub.Disconnect(true);
    TakeRequests();
    RunFrames(15, 1);
    EXPECT_EQ(CountFriendsRequests(), 0);
    // A request that is dropped still calls back, so its caller isn't left waiting.
    EXPECT_THAT(heard, ElementsAre("Unknown"));
}

TEST_F(PortraitTest, AreFetchedAgainWhenThePushChannelComesBack) {
    LogInWithPortraits();
    AwaitPush();
    // Gets past the ten-second pause since the login's request, which would otherwise hold back
    // the one expected below.
    RunFrames(15, 1);
    TakeRequests();
    // Two losses in a row before the connection returns must lead to one new request, not two.
    for (int loss = 0; loss < 2; ++loss) PushManager::Instance().OnDisconnected();
    PushManager::Instance().OnConnected();
    AwaitReplies();
    EXPECT_EQ(CountFriendsRequests(), 1);
}

TEST_F(PortraitTest, AnUploadedOneIsThePlayers) {
    LogInWithPortraits();
    TakeRequests();
    game.Answer("/social/uploadPortrait", {{"portraitId", "new"}});
    portraits.UploadPortrait(3, "cGlj", [&](eResponseCode code) { heard.push_back(ToText(code)); });
    RunFramesUntil([&] { return !heard.empty(); });
    EXPECT_THAT(TakeAsked(), ElementsAre(R"(/social/uploadPortrait {"characterId":3,"portrait":"cGlj"})"));
    // The address uses the id from the server's answer and belongs to user 1; the 3 in the upload
    // is a character.
    EXPECT_EQ(portraits.GetPlayerImageUrl(1), "http://images/1/new.png");
}

/// Bo (5) is a friend and Li (6) asks to be one.
class FriendsTest : public SocialTest {
protected:
    // The order matters: the answers are prepared before the handler is first used, since that
    // fetches the three lists. The listeners are added after the replies have arrived and the
    // requests were discarded, so the tests see later changes alone. The list of sent requests is
    // left empty.
    FriendsTest() {
        game.Answer("/friends", [](const practice::ApiRequest& request) -> Table {
            const std::string status = request.query["status"].ToText();
            if (status == "mutual") return {{"friends", List{Table{{"uid", 5}, {"name", "Bo"}}}}};
            if (status == "received") return {{"friends", List{Table{{"uid", 6}, {"name", "Li"}}}}};
            return {};
        });
        friends = &game::FriendsListHandler::Instance();
        AwaitReplies();
        TakeRequests();
        Listen<game::FriendStatusChangedEvent>(
            [this](auto& event) { heard.push_back(event.playerId.ToString() + " " + ToText(event.status)); });
        // The event is noted without a direction, because it is raised both when a friend comes
        // online and when the friend goes offline.
        Listen<game::FriendOnlineEvent>(
            [this](auto& event) { heard.push_back(event.playerId.ToString() + " online?"); });
        Listen<game::FriendsChangedEvent>([this](auto&) { heard.push_back("list"); });
    }

    template <class Event>
    static void Listen(const Action<const Event&>& listener) {
        game::EventManager::AddListener<Event>(listener);
    }
    static std::vector<int64_t> IdsOf(const FriendMap& list) {
        std::vector<int64_t> ids;
        for (const auto& [id, record] : list) ids.push_back(id.Value());
        return ids;
    }
    void ExpectLists(const std::vector<int64_t>& mutual, const std::vector<int64_t>& sent,
                     const std::vector<int64_t>& received) const {
        EXPECT_EQ(IdsOf(friends->MutualFriends()), mutual);
        EXPECT_EQ(IdsOf(friends->SentRequests()), sent);
        EXPECT_EQ(IdsOf(friends->ReceivedRequests()), received);
    }

    FriendsManager& service = Add<FriendsManager>();
    game::FriendsListHandler* friends = nullptr;
};

TEST_F(FriendsTest, TheListsFollowThePlayer) {
    ExpectLists({5}, {}, {6});
    for (const char* path : {"request", "cancel", "accept", "remove"}) {
        game.Answer("/friends/" + std::string(path), [](const practice::ApiRequest& request) -> Table {
            // Echoes the first field as the uid, whatever it is called, so one answer suits
            // "inviteeUid" and "inviterUid". It depends on the id being the first field of the
            // request.
            return {{"uid", request.data.begin()->value}, {"name", "?"}};
        });
    }
    friends->SendFriendRequest(7);
    AwaitReplies();
    ExpectLists({5}, {7}, {6});
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("7 RequestSent", "7 RequestReceived"));

    // Asking someone who has already been asked withdraws the old request and sends a new one, so
    // 7 stays in the list. The requests were not taken after the first call, hence three paths
    // below.
    friends->SendFriendRequest(7);
    AwaitReplies();
    EXPECT_THAT(TakeAsked(), ElementsAre(R"(/friends/request {"inviteeUid":7})", R"(/friends/cancel {"inviteeUid":7})",
                                         R"(/friends/request {"inviteeUid":7})"));
    heard.clear();

    // Accepting moves 6 from the received requests to the friends once the server has replied.
    friends->OnInvitedResult(true, 6);
    AwaitReplies();
    ExpectLists({5, 6}, {7}, {});
    heard.clear();
    friends->OnRemoveFriend(5);
    AwaitReplies();
    ExpectLists({6}, {7}, {});
    EXPECT_THAT(heard, ElementsAre("5 NotAFriend", "list", "5 online?", "5 NotAFriend"));
}

TEST_F(FriendsTest, TheListsFollowOthers) {
    // Pushed messages change the lists within the call, so no frames are needed. The one for 8 is
    // received and then withdrawn, 5 ends the friendship, and the unknown message leaves 6 where
    // it was.
    service.Async("receivedFriendRequest", JSON::Parse(R"({"uid": 8, "name": "Yu", "p": "yu"})"));
    ExpectLists({5}, {}, {6, 8});
    service.Async("cancelledFriendRequest", Table{{"uid", 8}});
    service.Async("removedFriend", Table{{"uid", 5}});
    service.Async("unknown", Table{{"uid", 6}});
    ExpectLists({}, {}, {6});
}

TEST_F(FriendsTest, AFailedRequestIsReported) {
    service.OnError.Add([&](const std::string& error) { heard.push_back("failed: " + error); });
    game.Fail("/friends/request", "33");
    game.Fail("/friends/accept", "33");
    service.RequestFriend("Bo");
    friends->OnAcceptRequest(6);
    AwaitReplies();
    EXPECT_THAT(TakeAsked(),
                ElementsAre(R"(/friends/request {"inviteeName":"Bo"})", R"(/friends/accept {"inviterUid":6})"));
    // The status of 6 is announced although the server refuses, so that event is no proof of
    // success. The lists are unchanged: 6 is still a received request.
    EXPECT_THAT(heard, ElementsAre("6 Friend", "failed: 33", "failed: 33"));
    ExpectLists({5}, {}, {6});
    EXPECT_THROW(FriendsAPI().RequestFriend({}, {}, {}), std::invalid_argument);
}

TEST_F(FriendsTest, AreOfflineTwentySecondsAfterTheLastReport) {
    friends->OnPlayerStatusUpdate(5);
    // 99 is not a friend, so the report is ignored and the count stays at 1.
    friends->OnPlayerStatusUpdate(99);
    EXPECT_EQ(friends->OnlineFriendsCount(), 1);
    // Thirty seconds pass in total, but no gap between reports exceeds ten, so the friend stays
    // online. Repeated reports raise no further event. The 28 seconds afterwards are longer than
    // the limit and raise the second one.
    for (int i = 0; i < 3; ++i) {
        RunFrames(10, 1);
        friends->OnPlayerStatusUpdate(5);
    }
    EXPECT_TRUE(friends->IsOnline(5));
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("5 online?"));
    RunFrames(28, 1);
    EXPECT_FALSE(friends->IsOnline(5));
    EXPECT_THAT(heard, ElementsAre("5 online?"));
}

TEST_F(FriendsTest, AreFetchedAgainAfterALossAndForgottenAtTheEnd) {
    // A connection without a loss before it fetches nothing. After a loss, the first connection
    // fetches the three lists and a repeated one adds nothing, hence 3 requests and not 6.
    PushManager::Instance().OnConnected();
    AwaitReplies();
    EXPECT_THAT(TakePaths(), IsEmpty());
    PushManager::Instance().OnDisconnected();
    PushManager::Instance().OnConnected();
    PushManager::Instance().OnConnected();
    AwaitReplies();
    EXPECT_EQ(TakePaths().size(), 3);

    ResetAccountGlobals();
    // Uses the static accessor because the pointer in the fixture was obtained before the reset.
    EXPECT_THAT(IdsOf(game::FriendsListHandler::MutualFriends()), IsEmpty());
}

/// The same with screens.
class FriendInvitationTest : public game::GameTest {
protected:
    FriendInvitationTest() : GameTest({"SocialManager", "FriendsManager"}) {
        game.Answer("/friends", [](const practice::ApiRequest& request) -> Table {
            if (request.query["status"].ToText() != "received") return {};
            return {{"friends", List{Table{{"uid", 6}, {"name", "Li[b]"}}, Table{{"uid", 7}, {"name", "Yu"}}}}};
        });
        game::FriendsListHandler::Initialize();
        // Both requests must have arrived before a test shows them, or fewer windows would appear.
        RunFramesUntil([] { return game::FriendsListHandler::ReceivedRequests().size() == 2; });
        game.TakeRequests();
    }
};

TEST_F(FriendInvitationTest, PendingRequestsAreAskedAboutOneAfterTheOther) {
    auto& friends = game::FriendsListHandler::Instance();
    // While the stack is locked, nothing is shown. The requests aren't used up by that, as the
    // second call below still finds both.
    stack.IsLocked = true;
    friends.ShowPendingInvitations();
    stack.IsLocked = false;
    EXPECT_EQ(SceneObject::FindInScene("UI_GeneralDialogueToast(Clone)"), nullptr) << "a tutorial has the screen";

    auto& bag = SceneObject::Create("Bag").Add<game::CorvaneScreenUI>();
    stack.EnStack(bag, false);
    user.Wait(1);
    friends.ShowPendingInvitations();
    const auto windows = World::Get().GetAll<game::UIModalWindow>();
    ASSERT_EQ(windows.size(), 2u);
    stack.BackStack();
    for (const auto& [window, button] : {std::pair(windows[0], "acceptButton"), {windows[1], "declineButton"}}) {
        // Both windows are created with the same name. Renaming the one whose turn it is gives the
        // click a path of its own.
        window->GetSceneObject().SetName("Question");
        user.Wait(1);
        // The window has to be fully visible before it is clicked. The wait after the click gives
        // it time to close and the next one time to appear.
        EXPECT_EQ(window->GetSceneObject().Get<Panel>()->GetAlpha(), 1);
        user.Click("Question/" + std::string(button));
        user.Wait(1);
    }
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(game.TakePaths(), ElementsAre("/friends/accept", "/friends/reject"));
    EXPECT_EQ(SceneObject::FindInScene("UI_GeneralDialogueToast(Clone)"), nullptr);
}

}  // namespace
}  // namespace QZ::Lumox
