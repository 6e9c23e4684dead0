/*
 * Tests the overworld's presence, party and session code from both ends of the connection. Server
 * messages are injected through the managers' Async, and the requests that the game sends in
 * return are read back with Await. The fixtures build on each other: OverworldTest provides a
 * character and a connection, and PresenceTest adds a level and the messages about other players.
 * PartySession instead replays packets under chosen sender ids, to check whose word counts.
 */
#include "characters/navigation/testing/TestLevel.h"
#include "core/json/JSON.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/overworld/GameStateOverworld.h"
#include "dungeon/overworld/HeroBar.h"
#include "dungeon/overworld/MultiplayerSession.h"
#include "dungeon/overworld/OverworldEnterLevel.h"
#include "dungeon/overworld/OverworldInfoHandler.h"
#include "dungeon/overworld/PartyHandler.h"
#include "dungeon/overworld/PlayerProxyController.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/services/SocketData.h"
#include "dungeon/social/FriendsListHandler.h"
#include "engine/ui/text/SymbolText.h"
#include "engine/ui/widgets/Label.h"
#include "platform/push/PushManager.h"
#include "realtime/testing/SessionTest.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/TouchEvents.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/testing/GameTest.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using namespace testing;
using QZ::JSON::Parse;
using QZ::Lumox::LoginManager;
using QZ::Lumox::OverworldManager;
using QZ::Lumox::PartyManager;
using QZ::Lumox::PushManager;

// The hook reads the state member at each call, so a test can move the player from the dungeon to
// the overworld halfway through. The requests made while connecting are thrown away, so that tests
// count only their own.
class OverworldTest : public GameTest {
protected:
    OverworldTest() : GameTest(AllManagers()) {
        GetGameStateHooks().getState = [this] { return std::optional(state); };
        auto character = std::make_shared<CharacterRecord>();
        character->Id = 7;
        character->GeneralRecord.name = "Mira";
        character->GeneralRecord.characterClass = eClass::Sorcerer;
        CharacterManager::Instance().SetCurrentCharacter(character);
        RunFramesUntil([] { return PushManager::Instance().IsConnected(); });
        game.TakeRequests();
    }

    /// Waits for this many messages to the server, and returns them: "/push/4 {"c":7}".
    std::vector<std::string> Await(size_t count) {
        // Kept across frames, since the messages may arrive in several batches. The last batch is
        // taken whole, so the result can be longer than the count, which ElementsAre then reports.
        std::vector<std::string> heard;
        RunFramesUntil([&] {
            for (auto& request : game.TakeRequests()) {
                // Removed so that the remaining text can be compared literally.
                request.data.Remove("nonce");
                const engine::Value* arguments = request.data.Find("arguments");
                heard.push_back(request.path + " " +
                                QZ::JSON::Stringify(arguments ? *arguments : engine::Value(request.data)).value());
            }
            return heard.size() >= count;
        });
        return heard;
    }

    eGameState state = eGameState::Overworld;
};

// The local user leads a party of three with one invitee, then invites somebody and leaves. The
// order of the requests matters: the leadership has to be assigned while the user is still in the
// party.
TEST_F(OverworldTest, ALeaderHandsThePartyOverBeforeLeavingIt) {
    const int64_t self = LoginManager::Instance().LocalUserId().Value();
    PartyHandler& party = PartyHandler::Instance();
    std::vector<std::string> heard;
    // Joins the leader's id and the two counts into one text, so three members and one invitee end
    // in "31".
    party.PartyInfoUpdatedEvent.Add([&](auto leader, const auto& members, const auto& invitees) {
        heard.push_back(leader.ToString() + ToText(members.size()) + ToText(invitees.size()));
    });
    EXPECT_FALSE(party.IsConnected());
    const Table info{{"_id", "p1"},
                     {"leader", self},
                     {"member", List{Table{{"uid", self}}, Table{{"uid", 5}}, Table{{"uid", 6}}}},
                     {"invitation", List{Table{{"uid", 9}}}}};
    PartyManager::Instance().Async("partyInfo", info);
    EXPECT_TRUE(party.IsConnected() && PartyHandler::IsInParty());
    // Places count from 0 in the order of the member list: self, 5, 6. User 9 is merely invited
    // and has no place.
    EXPECT_EQ(party.FindPlaceInParty(6), 2);
    EXPECT_EQ(party.FindPlaceInParty(9), -1);
    EXPECT_EQ(heard.back(), ToText(self) + "31");

    party.SendInvitation("Bo");
    party.LeaveParty();
    // The new leader is 5, the first member in the list who isn't the local user.
    EXPECT_THAT(Await(3), ElementsAre(R"(/party/addInvitation {"inviteeName":"Bo","gameKey":"p1"})",
                                      R"(/party/assignLeader {"newLeaderId":5})", "/party/leave {}"));
    // Leaving ends in an update without a party: the null id is written as "0", followed by two
    // empty lists.
    RunFramesUntil([&] { return heard.back() == "000"; });
}

TEST_F(OverworldTest, OnlyAMemberWhoAgreesLeavesTheParty) {
    OverworldEnterLevel::OnConfirmResult(false, false);
    OverworldEnterLevel::OnConfirmResult(true, true);
    // A request could still be under way, so the server has to come to rest before its absence
    // means anything.
    RunFramesUntil(practice::GameServer::IsIdle);
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    OverworldEnterLevel::OnConfirmResult(true, false);
    EXPECT_THAT(Await(1), ElementsAre("/party/leave {}"));
}

TEST_F(OverworldTest, InvitationsAreAskedInTheOverworldAndRefusedElsewhere) {
    // Creating the handler connects it to the party manager; before that, the invitation would
    // have no listener here.
    PartyHandler::Instance();
    const engine::Value invitation = Parse(R"({"partyId": "p2", "inviter": "[b]Bo"})");
    state = eGameState::Dungeon;
    PartyManager::Instance().Async("invitation", invitation);
    // The new party info is requested only from the callback of the refusal, hence the second
    // message.
    EXPECT_THAT(Await(2), ElementsAre(R"(/party/rejectInvitation {"partyId":"p2"})", "/party/getInfo {}"));

    state = eGameState::Overworld;
    PartyManager::Instance().Async("invitation", invitation);
    const auto questions = World::Get().GetAll<UIModalWindow>();
    ASSERT_EQ(questions.size(), 1u);
    // The inviter's name contains markup, which must appear as plain text in the question.
    EXPECT_EQ(questions[0]->body->GetText(), SymbolText::Escape("[b]Bo") + " invites you to a party.");
    // Gives a premature answer time to show up: nothing may be sent until the player has decided.
    user.Wait(1);
    EXPECT_THAT(game.TakePaths(), IsEmpty());
    questions[0]->OnConfirm();
    // The present party is left before the new one is accepted; the other way round, the leave
    // request could end the new membership.
    EXPECT_THAT(Await(3),
                ElementsAre("/party/leave {}", R"(/party/acceptInvitation {"partyId":"p2"})", "/party/getInfo {}"));
}

/// The handler with the messages that the presence server sends.
class PresenceTest : public OverworldTest {
protected:
    PresenceTest() { AddAssetFolder("src/dungeon/testdata"); }

    // Hands the payload to the manager as if the server had pushed it under this message name.
    void Tell(const std::string& message, const std::string& payload) {
        OverworldManager::Instance().Async(message, Parse(payload));
    }
    // Reports a player with a full set of attributes. The extra text goes inside the attribute
    // object, so it has to begin with a comma.
    void Enter(int id, const std::string& more = "") {
        Tell("1", R"({"u": )" + ToText(id) + R"(, "a": {"initialData": true, "name": "Bo", "class": 2, "gender": 0)" +
                      more + "}}");
    }
    // Counts the players that have a figure, which can be fewer than those in the list.
    size_t CountShown() const {
        return std::ranges::count_if(handler.GetOverworldPlayerList(),
                                     [](const auto& player) { return player.second.ProxyObject() != nullptr; });
    }

    // Members are initialised in the order of declaration, so the level exists before the handler
    // is fetched.
    LevelNavigation& level = AddTestLevel();
    OverworldInfoHandler& handler = OverworldInfoHandler::Instance();
};

// Entering announces the character's id, 7 from the fixture. The attributes follow only when
// message "2" names a player who needs them, and "v" addresses the answer to that player, 5.
// Leaving twice must produce a single message.
TEST_F(PresenceTest, TellsOthersOfTheCharacter) {
    handler.OnEnter();
    EXPECT_THAT(Await(1), ElementsAre(R"(/push/4 {"c":7})"));
    Tell("2", R"({"r": [5]})");
    const std::string name = LoginManager::Instance().LocalUser()->Name;
    EXPECT_THAT(Await(1), ElementsAre(R"(/push/7 {"a":{"initialData":true,"name":"Mira","playerName":")" + name +
                                      R"(","class":4,"gender":0},"v":[5]})"));
    handler.OnExit();
    handler.OnExit();
    EXPECT_THAT(Await(1), ElementsAre("/push/5 null"));
}

TEST_F(PresenceTest, ShowsSomeOfThePlayersAndFillsTheirPlaces) {
    handler.OnEnter();
    // This set lacks "initialData", so it counts as a change and can't add a player.
    Tell("1", R"({"u": 50, "a": {"name": "late"}})");
    EXPECT_THAT(handler.GetOverworldPlayerList(), IsEmpty()) << "a change of somebody unknown";
    // One more than the list holds: 20 of the 21 are stored, and 15 of those get figures.
    for (int id = 1; id <= 21; ++id) Enter(id);
    EXPECT_EQ(handler.GetOverworldPlayerList().size(), 20u);
    EXPECT_EQ(CountShown(), 15u);

    // The lookups work in both directions, from id to figure and from figure or controller back to
    // the player.
    const SceneObject* first = handler.GetOverworldPlayerInfo(1)->ProxyObject();
    EXPECT_EQ(handler.GetOverworldPlayerInfo(first)->Name(), "Bo");
    EXPECT_EQ(handler.GetIDOfProxyPlayer(first->Get<PlayerProxyController>()), QZ::Lumox::Id(1));
    Tell("5", R"({"u": 1})");
    // With player 1 gone, 19 remain in the list, and one of those without a figure takes the free
    // place.
    EXPECT_EQ(CountShown(), 15u);
    EXPECT_EQ(handler.GetOverworldPlayerInfo(1), nullptr);

    handler.OnExit();
    EXPECT_EQ(CountShown(), 0u);
}

TEST_F(PresenceTest, AFigureWalksWhereItsPlayerDoes) {
    handler.OnEnter();
    Enter(3, R"(, "positionX": 1, "positionY": 0, "positionZ": 2)");
    // Both references are kept through the updates below, which must change the same entry and
    // move the same figure, not replace them.
    const OverworldPlayerInfo& player = *handler.GetOverworldPlayerInfo(3);
    const SceneObject& figure = *player.ProxyObject();
    EXPECT_EQ(figure.GetPosition(), Vec3(1, 0, 2));
    // Enter sends the name, class and gender, which together let the figure be initialised.
    EXPECT_NE(player.ProxyController()->SkinnedRigPrefab(), nullptr);
    Tell("1", R"({"u": 3, "a": {"positionX": 4, "positionY": 0}})");
    EXPECT_EQ(figure.GetPosition(), Vec3(1, 0, 2)) << "not a whole point";
    // The point has all three numbers, but 1e300 doesn't fit into a float, so the figure stays at
    // (1, 0, 2).
    Tell("1", R"({"u": 3, "a": {"positionX": 1e300, "positionY": 0, "positionZ": 0}})");
    EXPECT_EQ(figure.GetPosition(), Vec3(1, 0, 2));
    Tell("1", R"({"u": 3, "a": {"positionX": 4, "positionY": 0, "positionZ": 4}})");
    EXPECT_EQ(figure.GetPosition(), Vec3(4, 0, 4));
}

TEST_F(PresenceTest, ATouchOpensTheBarOfAPlayerUntilTheNextOneElsewhere) {
    handler.OnEnter();
    Enter(3);
    Await(1);
    SceneObject* figure = handler.GetOverworldPlayerInfo(3)->ProxyObject();
    const auto bars = [] { return World::Get().GetAll<HeroBar>().size(); };
    EventManager::Raise(TapEvent(Vec3(0), figure, Vec3(0)));
    // A second tap on the same figure must not open another bar.
    EventManager::Raise(TapEvent(Vec3(0), figure, Vec3(0)));
    ASSERT_EQ(bars(), 1u);
    EXPECT_EQ(World::Get().GetAll<HeroBar>()[0]->playerName->GetText(), "Bo");
    user.Wait(0.5f);
    // Drops earlier requests, so that the click's own is the only one compared.
    game.TakeRequests();
    user.Click(GetTransformPath(World::Get().GetAll<HeroBar>()[0]->GetSceneObject()) + "/inviteButton");
    EXPECT_THAT(Await(1), ElementsAre(R"(/party/addInvitation {"invitee":3})"));
    // A tap that hits no object closes the bar.
    EventManager::Raise(TapEvent(Vec3(0), nullptr, Vec3(0)));
    EXPECT_EQ(bars(), 0u);

    figure->SetActive(false);
    figure->SetActive(true);
    EventManager::Raise(TapEvent(Vec3(0), figure, Vec3(0)));
    EXPECT_EQ(bars(), 0u) << "a figure that was hidden isn't selected any more";
}

TEST_F(OverworldTest, ARefusedInvitationFromTheHeroBarIsToldToThePlayer) {
    HeroBar& bar = *ui.LoadAndPlace(HeroBar::TemplatePath, eUIType::HUD_Static, ScreenSide::Bottom)->Get<HeroBar>();
    bar.Show(3, "Bo");
    // Makes the server turn down the next invitation; the test then waits until a dialog appears.
    game.Fail("/party/addInvitation", "1");
    bar.OnInviteClick();
    RunFramesUntil([&] { return stack.GetDialog().Option().has_value(); });
}

// Places a bar with a fixed name to look at; it checks nothing.
TOUR(HeroBar) {
    auto* bar =
        UIHierarchyHelper::Instance()->LoadAndPlace(HeroBar::TemplatePath, eUIType::HUD_Static, ScreenSide::Bottom);
    bar->Get<HeroBar>()->Show(9005, "Mira");
}

TEST_F(PresenceTest, AFriendTakesTheLastPlaceFromAStranger) {
    // The index operator creates the entry for 98. It has to exist before the player enters,
    // because the friend flag is set once, when the player is first reported.
    FriendsListHandler::MutualFriends()[98];
    handler.OnEnter();
    for (int id = 1; id <= 20; ++id) Enter(id);
    // The list is full with 20 strangers, so another stranger is turned away, while friend 98
    // replaces player 1 and the size stays 20.
    Enter(99);
    EXPECT_EQ(handler.GetOverworldPlayerInfo(99), nullptr);
    Enter(98);
    EXPECT_TRUE(handler.GetOverworldPlayerInfo(98)->IsFriend());
    EXPECT_EQ(handler.GetOverworldPlayerList().size(), 20u);
    EXPECT_EQ(handler.GetOverworldPlayerInfo(1), nullptr);
}

TEST_F(OverworldTest, APartyHearsOfTheDungeonAndOfWhoIsReady) {
    using namespace MultiplayerSession;
    AddAssetFolder("src/dungeon/testdata");
    std::vector<std::string> heard;
    DungeonChanged().Add([&](DungeonModel* dungeon) { heard.push_back(dungeon ? dungeon->GetName() : "none"); });
    PlayerReadyStateUpdatedEvent().Add([&] { heard.push_back("ready"); });
    EXPECT_TRUE(AllPlayersReady()) << "nobody else is there";

    InitRPCs();
    const auto tell = [](const char* name, auto... arguments) { Replication::RPC(name, RPCMode::All, arguments...); };
    tell("cvn.SetDungeonRPC", 1, 2);
    tell("cvn.SetDungeonRPC", -1, -1);
    tell("cvn.SetDungeonRPC", 77, 5);
    // Comes before InitPlayerReadyStates and must leave no trace: "heard" ends with two "ready",
    // one from the repeated call and one from the own update.
    tell("cvn.SetPlayerReadyState", int64_t{5}, 2);
    EXPECT_EQ(GetPlayerReadyState(5), eReadyState::NotConnected) << "nobody has asked for it yet";
    InitPlayerReadyStates();
    tell("cvn.SetPlayerReadyState", int64_t{5}, 2);
    EXPECT_EQ(GetPlayerReadyState(5), eReadyState::Ready);
    UpdatePlayerReadyState(eReadyState::NotReady);
    EXPECT_EQ(GetPlayerReadyState(), eReadyState::NotReady);
    // Dungeon 1, 2 is "Cellar" in the test data; both -1, -1 and the unknown 77, 5 are reported as
    // no dungeon.
    EXPECT_THAT(heard, ElementsAre("Cellar", "none", "none", "ready", "ready"));

    Table attributes;
    GatherPlayerAttributes(attributes);
    std::vector<std::string> names;
    for (const auto& [name, value] : attributes) names.push_back(name);
    EXPECT_THAT(names, ElementsAre("PlayerName", "Class", "Gender", "Level", "CharacterId"));
}

class PartySession : public SessionTest {};

// The local user claims readiness for both players, and only the claim about itself counts. Both
// packets are then received again from a sender outside the roster, and each is refused, even the
// one that was valid locally.
TEST_F(PartySession, PlayersAreReadyOnlyByTheirOwnWord) {
    Join();
    MultiplayerSession::InitRPCs();
    MultiplayerSession::InitPlayerReadyStates();
    const int64_t self = Replication::LocalPlayer()->UserId.Value();
    const int64_t other = Replication::GetPlayer(7)->UserId.Value();
    for (const int64_t user : {self, other})
        Replication::RPC("cvn.SetPlayerReadyState", RPCMode::All, user, eReadyState::Ready);
    EXPECT_EQ(MultiplayerSession::GetPlayerReadyState(self), eReadyState::Ready);
    EXPECT_EQ(MultiplayerSession::GetPlayerReadyState(other), eReadyState::NotConnected);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(" can't speak for ")));

    // Of a sender who isn't in the roster.
    constexpr uint32_t kStranger = 0;
    for (const std::string& packet : TakePackets()) Receive(kStranger, packet);
    EXPECT_EQ(MultiplayerSession::GetPlayerReadyState(other), eReadyState::NotConnected);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Player 0 can't speak"), HasSubstr("Player 0 can't speak")));
}

// The same packets are received from two senders, so only the sender can make the difference: 9 is
// refused with an error, and 7, first in the new roster, is accepted as the host.
TEST_F(PartySession, TheLevelsContentsComeFromTheHost) {
    Join();
    MultiplayerSession::InitRPCs();
    const auto send = [] {
        Replication::RPC("cvn.SetSocketDataRPC", RPCMode::All, "Cellar", 1, QZ::Lumox::SocketDataSet());
    };
    send();
    EXPECT_FALSE(QZ::Lumox::LumoxSocketData()) << "the host has its own from the server";
    const std::vector<std::string> packets = TakePackets();
    Network().SayRoster({7, kLocalId, 9});
    for (const std::string& packet : packets) Receive(9, packet);
    EXPECT_FALSE(QZ::Lumox::LumoxSocketData());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("only the host")));
    for (const std::string& packet : packets) Receive(7, packet);
    EXPECT_TRUE(QZ::Lumox::LumoxSocketData());
}

}  // namespace
}  // namespace game
