/*
 * Drives a Game from both ends: the test calls it as the local player would, and plays its server
 * through a ScriptedNetwork. Text commands said by the server go into the game, which answers with
 * callbacks and outgoing packets. The callbacks gather as short strings in one list, and the
 * packets are taken from the network as raw text. Both lists are emptied when read, so an
 * expectation covers what happened since the previous read, in order.
 */
#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "practice/FieldDamage.h"
#include "realtime/testing/SessionTest.h"

namespace QZ::Lumox {
namespace {

using game::ScriptedNetwork;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// The fixture is the game's listener itself. The local player has connection id 3, so a roster
// with 3 in it makes the game count as joined.
class RealtimeGameTest : public SceneTest, public GameListener {
protected:
    RealtimeGameTest() {
        // Comes before the game is made, because most tests talk to its network without calling
        // Connect.
        NetworkFactory::Register<ScriptedNetwork>("scripted");
        game = std::make_unique<Game>(GameParams{.ConnId = 3, .Url = "scripted://x", .Listener = this});
        // Closing is reported through this callback and not through the listener, but goes into
        // the same list so that its order is checked too.
        game->OnClosed = [this](const std::string& reason) { heard.push_back("closed " + reason); };
    }

    void OnJoinedGame(Game&) override { heard.push_back("joined"); }
    void OnPlayerJoined(Game&, Player& player) override { heard.push_back("+" + std::to_string(player.PlayerId)); }
    void OnPlayerLeft(Game&, Player& player) override { heard.push_back("-" + std::to_string(player.PlayerId)); }
    void OnAttributesUpdated(Game&) override { heard.push_back("attributes"); }
    void OnGameStarted(Game&) override { heard.push_back("started"); }
    void OnGameEnded(Game&) override { heard.push_back("ended"); }

    // The cast holds because the game's URL has the scheme registered above.
    ScriptedNetwork& Server() { return static_cast<ScriptedNetwork&>(game->Network()); }
    std::vector<std::string> TakeHeard() { return std::exchange(heard, {}); }

    std::unique_ptr<Game> game;
    std::vector<std::string> heard;
};

TEST_F(RealtimeGameTest, RostersTellWhoComesGoesAndHosts) {
    game->Connect();
    // ScriptedNetwork raises OnConnect inside Connect, so the greeting is already there.
    EXPECT_THAT(Server().TakeBytes(), ElementsAre("hello"));
    Server().Say(R"(attributes:{"map":1})");
    // The first roster is heard as "joined" alone: player 7, who was there before, isn't
    // announced, nor are the attributes that came earlier. 7 stands first and therefore hosts.
    Server().Say(R"(roster:[{"id":7,"uid":"70"},{"id":3,"attributes":{"hat":1}}])");
    EXPECT_THAT(TakeHeard(), ElementsAre("joined"));
    EXPECT_EQ(game->HostPlayer(), game->GetPlayer(Id(70)));
    EXPECT_FALSE(game->IsHost());
    EXPECT_EQ(game->Attributes()["map"].ToNumber(), 1);

    // Compared with 7, 3 the new roster lacks 7 and adds 9, and the leaving is told first. Player
    // 3 moves up to index 0 and becomes host. Its record has no attributes now, so the hat from
    // before must stay.
    Server().SayRoster({3, 9});
    EXPECT_THAT(TakeHeard(), ElementsAre("-7", "+9"));
    EXPECT_TRUE(game->IsHost());
    EXPECT_EQ(game->LocalPlayer()->Attributes["hat"].ToNumber(), 1);

    // Kept to show that a player who stays in the roster remains the same object when the order
    // changes.
    const Player* other = game->GetPlayer(9u);
    // A mere change of order makes 9 the host without any callback.
    Server().SayRoster({9, 3});
    // Malformed commands must neither be heard nor disturb the roster, which the checks below
    // still find as 9, 3.
    for (const char* nonsense : {"roster", "roster:5", "roster:[1e", "attributes:[]", ":x", ""}) Server().Say(nonsense);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    EXPECT_EQ(game->HostPlayer(), other);
    EXPECT_EQ(game->LocalPlayer()->Index, 1);
}

// Feeds the game each kind of damage that FindAll derives from a sound reply, without expecting
// anything of the single steps. What counts is that the game gets through them and still follows a
// sound roster afterwards.
TEST_F(RealtimeGameTest, ASessionOutlivesAHostThatSendsDamagedData) {
    // Parses anew at each call, so that one damage doesn't add to the previous one.
    const auto readCommands = [] {
        return Table{{"result", JSON::Parse(R"({"attributes": {"map": 1, "hats": [1]},
            "roster": [{"id": 3, "uid": "70", "attributes": {"hat": 1}}, {"id": 7, "uid": 71}]})")}};
    };
    Server().SayRoster({3, 7});
    for (const practice::FieldDamage& damage : practice::FieldDamage::FindAll(readCommands())) {
        const Table commands = readCommands();
        damage.Apply(commands);
        for (const auto& [name, payload] : Dot::Object("result", commands))
            Server().Say(TextCommand{name, payload}.ToString());
        // Acts on whatever state the damaged commands have left, since that may fail later than
        // the parsing.
        game->UpdatePlayerAttributes({{"hat", 2}});
        game->Start();
    }
    // Discards what the damaged commands caused, as it isn't specified here.
    TakeHeard();
    Server().SayRoster({3, 9});
    EXPECT_TRUE(game->GetPlayer(9u));
    EXPECT_TRUE(game->IsHost());
}

TEST_F(RealtimeGameTest, OnlyTheHostCommandsAndStartsOrEndsOnce) {
    // End comes first, when no game is running, and Start comes twice, so even a host should send
    // neither "end" nor a second "start".
    const auto tryEverything = [&] {
        game->End();
        game->Start();
        game->Start();
        game->SetAttributes({{"map", 2}});
        game->KickPlayer(7);
        game->UpdatePlayerAttributes({{"hat", 1}});
        return Server().TakeBytes();
    };
    // 7 is first and hosts, so of the six calls the local player's own attributes alone reach the
    // server.
    Server().SayRoster({7, 3});
    EXPECT_THAT(tryEverything(), ElementsAre(R"(playerattributes:{"hat":1})"));
    // The change shows at once, without an echo from the server.
    EXPECT_EQ(game->LocalPlayer()->Attributes["hat"], Value(1));
    Server().SayRoster({3, 7});
    // The six calls give four packets. The last is the player's attributes, already checked above.
    EXPECT_THAT(tryEverything(), ElementsAre("start", R"(attributes:{"map":2})", "kick:7", testing::_));

    // The server's "start" makes the game a running one, so the first End is sent and the second
    // isn't. After the server's "end" a Start goes out again.
    Server().Say("start");
    game->End();
    game->End();
    Server().Say("end");
    game->Start();
    EXPECT_THAT(Server().TakeBytes(), ElementsAre("end", "start"));
    // The starts sent by this client aren't heard; "started" and "ended" follow the server's
    // commands.
    EXPECT_THAT(TakeHeard(), ElementsAre("joined", "started", "ended"));
}

TEST_F(RealtimeGameTest, AGuestCannotKickButTheServerCan) {
    Server().SayRoster({3, 7});
    // The sender is player 7 here, whereas Say otherwise speaks as the server, id 0.
    Server().Say("kick", 7);
    EXPECT_THAT(TakeHeard(), ElementsAre("joined"));
    // A transport that gives no reason is reported as a lost connection.
    Server().OnDisconnect("");
    Server().Say("kick:3");
    EXPECT_THAT(TakeHeard(), ElementsAre("closed " + Localizer::GetString("ID_LUMOX_ERROR_GAME_LOST_CONNECTION"),
                                         "closed " + Localizer::GetString("ID_LUMOX_ERROR_GAME_KICKED")));
}

TEST_F(RealtimeGameTest, ThePrivateKeyIsNotLogged) {
    const auto log = std::make_shared<std::string>();
    // The listener shares ownership of the text, so it doesn't depend on this test's locals.
    LogListeners().Add([log](LogLevel, std::string_view line) { *log += line; });
    Server().Say(R"(private:"sesame")");
    EXPECT_EQ(game->PrivateKey(), "sesame");
    // The first half proves that the command was logged at all, without which the second would
    // mean nothing.
    EXPECT_THAT(*log, testing::AllOf(HasSubstr("Got game command private"), Not(HasSubstr("sesame"))));
}

}  // namespace
}  // namespace QZ::Lumox
