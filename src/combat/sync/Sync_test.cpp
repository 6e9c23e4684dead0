/*
 * Drives the combat managers with hand-written messages and checks the state, requests and errors
 * that result. Most tests send events through CombatManager's "set" push and then read
 * CombatSyncData; the transport tests use CombatEventManager with a recorder as its listener. The
 * managers and stores are singletons, so the fixture starts battle 7 anew for each test, with team
 * 0 as the local one. TakeErrors and TakeRequests are read right after the step that they belong
 * to.
 */
#include "combat/sync/CombatEventManager.h"
#include "combat/sync/CombatInfoData.h"
#include "combat/sync/CombatManager.h"
#include "combat/sync/CombatSyncData.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "service/Hub.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using QZ::JSON::Parse;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Serves both as the listener for pushes and as the simulator that answers requests. Both write to
// one list, so a test can check their order.
class CombatPushRecorder : public Component, public QZ::Lumox::SimulatorListener {
    DESCRIBE(CombatPushRecorder, Component)
public:
    std::vector<std::string> heard;

    void SetWinningTeam(const Value& payload) { heard.push_back("won " + payload.ToText()); }
    void PauseCombat() { heard.push_back("pause"); }
    void NetworkError(const Value&) { heard.push_back("error"); }
    void HandleRequest(QZ::Lumox::Response& response) override {
        heard.push_back("request");
        response.sucessful = true;
    }
    void HandleRPC(QZ::Lumox::SimulatedRPCData&) override {}
};
// The transport calls PauseCombat and NetworkError by these names, so a renamed method would no
// longer be reached.
DESCRIBE_MEMBERS(CombatPushRecorder, SetWinningTeam, PauseCombat, NetworkError)

class CombatSyncTest : public GameTest {
protected:
    CombatSyncTest() : GameTest({"CombatManager"}) { Begin(R"("myTeamIndex": 0)"); }

    // The fields are pasted into the JSON object as they are, so they need their quotes and must
    // not end with a comma.
    static void Begin(const std::string& fields) {
        CombatLogic::Instance().SetCombatDataFromCampaign(Parse(R"({"combat": {"combatId": 7, )" + fields + "}}"));
    }
    /// Each message also sets the turn to its number.
    static void Receive(int eid, const std::string& events = "", bool reset = false) {
        // As the turn equals the message's number, store.Turn tells which message was applied
        // last.
        const Table combat{{"eid", eid}, {"turnId", eid}, {"reset", reset}, {"events", Parse("[" + events + "]")}};
        CombatManager::Instance().Async("set", Table{{"combat", combat}});
    }
    // The extra fields come directly after the id, so they have to begin with a comma.
    static std::string Fighter(int team, int id, const std::string& more = "") {
        return Format(R"({{"type": "cd", "charid": 15011, "team": {0}, "ingameid": {1} {2}}})", team, id, more);
    }
    static void Settle() { RunFramesUntil(practice::GameServer::IsIdle); }

    CombatLogic& combat = CombatLogic::Instance();
    CombatSyncData& store = CombatSyncData::Instance();
};

// Numbers and flags may arrive as strings. With team 1 as the local one, the sides swap. Team 2
// doesn't take part, so the client only observes, even though the message asks for another HUD
// mode.
TEST_F(CombatSyncTest, TheLocalTeamStandsOnThePlayersSide) {
    Begin(R"("myTeamIndex": "1", "hudMode": "autoInteract", "autoMode": "true")");
    EXPECT_THAT(combat.Sides, ElementsAre(FormationSide::Opponent, FormationSide::PlayerOrChallenger));
    EXPECT_EQ(combat.DefaultHudMode, eCombatHudMode::AutoInteract);
    EXPECT_TRUE(combat.Auto);
    EXPECT_TRUE(combat.IsOpponentSide(99));

    Begin(R"("myTeamIndex": 2, "hudMode": "autoInteract")");
    EXPECT_THAT(combat.Sides, ElementsAre(FormationSide::PlayerOrChallenger, FormationSide::Opponent));
    EXPECT_EQ(combat.DefaultHudMode, eCombatHudMode::Observe);
    EXPECT_FALSE(combat.IsLocalPlayerInBattle());

    combat.ExitCombat();
    combat.SetCombatDataFromCampaign(Parse(R"({"combat": {"combatId": 0}})"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("combatId not found")));
    EXPECT_FALSE(combat.Ready());
}

TEST_F(CombatSyncTest, MessagesWaitForTheBattleAndForEachOther) {
    combat.ExitCombat();
    // Message 3 is early and has to wait for 2. Its second copy is reported at once, although no
    // battle has begun.
    Receive(3), Receive(1), Receive(3);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("eid 3 repetition")));
    RunFrames(3, 0.25f);
    EXPECT_EQ(store.EId, 0);

    Begin(R"("myTeamIndex": 0)");
    // Message 1 is applied once there is a battle, while 3 still waits for 2. The complaint about
    // the gap isn't due within these 51 frames, but comes in the next ten.
    RunFrames(51, 0.25f);
    EXPECT_EQ(store.Turn, 1);
    EXPECT_THAT(TakeErrors(), IsEmpty());
    RunFrames(10, 0.25f);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Wait Combat eid times = 51")));

    // Closes the gap, so 2 and the waiting 3 are both applied without another frame.
    Receive(2);
    EXPECT_EQ(store.Turn, 3);
}

TEST_F(CombatSyncTest, AResetCountsOnceAfterAResume) {
    Receive(1);
    // Lets the next reset jump from 1 to 40. The reset with 50 finds this permission used up, so
    // the number stays 40.
    store.PrepareResume();
    Receive(40, "", true);
    Receive(50, "", true);
    EXPECT_EQ(store.EId, 40);
}

TEST_F(CombatSyncTest, FightersGetTheirSlotsByIdAndSurviveMissingKeys) {
    // Fighter 7 is listed before 3, but slots follow the ids, so 3 gets slot 0 and 7 gets slot 1.
    // The odd HP values check the conversion: 2.5 is cut to 2, -3.4 becomes 0, and 1e30 must not
    // turn negative.
    Receive(1, Fighter(1, 7, R"(, "HP": 2.5, "skills": [{"id": 11002, "cd": 2}])") + "," +
                   Fighter(1, 3, R"(, "HP": -3.4, "skills": [{"id": 11003}])") + "," +
                   Fighter(0, 5, R"(, "HP": 1e30, "skills": [{"id": 11001}],
                       "buffs": [{"id": 3001, "leftturn": [2, -1, 5]}, {"id": 3002, "leftturn": [2, 5, 1]}])"));
    const auto caster = store.GetCharacterData(7), fallen = store.GetCharacterData(3), own = store.GetCharacterData(5);
    EXPECT_EQ(caster->Index, CombatantIndex(1, 1));
    EXPECT_EQ(fallen->Index, CombatantIndex(1, 0));
    EXPECT_EQ(caster->Hp, 2);
    EXPECT_EQ(fallen->Hp, 0);
    EXPECT_GT(own->Hp, 0);
    EXPECT_TRUE(caster->IsHaveSpecialSkill);
    EXPECT_FALSE(fallen->IsHaveSpecialSkill);
    // One endless stack (-1) makes the whole buff endless, so its text is empty even beside 2 and
    // 5 turns. The other buff shows its longest stack, 5.
    EXPECT_EQ(own->BuffDatas.at(0).GetMaxTurnStr(), "");
    EXPECT_EQ(own->BuffDatas.at(1).GetMaxTurnStr(), "5");
    EXPECT_EQ(store.GetCurrentBuffState(*own), eSpecialBuffState::Frozen);
    // The first message introduces the fighters, which queues no updates.
    EXPECT_THAT(store.EventQueue, IsEmpty());

    // This update has neither skills nor buffs: the skill is kept, but the buffs are cleared. The
    // bare 5 is no event and is reported, while its two neighbours are still queued.
    Receive(2, Fighter(0, 5, R"(, "HP": 9)") + R"(, 5, {"type": "sync", "state": "WaitAction", "actor": 5})");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("ParseEventType err"), HasSubstr("parse eventType fail")));
    // The pointer was fetched before the second message, so this also shows that the record is
    // updated in place.
    EXPECT_EQ(own->CommondSkill.ID, 11001);
    EXPECT_THAT(own->BuffDatas, IsEmpty());
    EXPECT_EQ(store.EventQueue.size(), 2u);
}

TEST_F(CombatSyncTest, HitsTakeTheirDamageNewestFirstAndArePadded) {
    const CombatantIndex attacker(0, 0), a(1, 0), b(1, 1);
    for (const int amount : {1, 2, 3, 4, 5}) {
        CombatDamageSyncData& damage = store.DamageDatas.emplace_back();
        damage.Damage = amount;
        damage.SourceIndex = attacker;
        // Odd amounts hit a and even ones hit b, so a gets 1, 3 and 5, and b gets 2 and 4.
        damage.TargetIndex = amount % 2 ? a : b;
    }
    const auto take = [&](int hits, const CombatantIndex& target) {
        std::vector<int> amounts;
        for (const auto& hit : store.GetDamageDataList(hits, attacker, target, 0)) amounts.push_back(hit.Damage);
        return amounts;
    };
    // The number of hits is a minimum: two hits on a still take all three amounts. Three hits on b
    // find only 4 and 2 and are padded with 0. Taken amounts are gone, so the last call gets
    // nothing but padding.
    EXPECT_THAT(take(2, a), ElementsAre(5, 3, 1));
    EXPECT_THAT(take(3, b), ElementsAre(4, 2, 0));
    EXPECT_THAT(take(1, a), ElementsAre(0));
}

TEST_F(CombatSyncTest, OneChoiceIsSentPerWait) {
    game.Answer("/combat/setSkill", Table{});
    store.NeedSetSkill = true;
    // The server waited once, so only the first choice, target 4, may be sent.
    for (const int target : {4, 6}) CombatManager::Instance().SetSkill(15011, 11002, 7, 1, 3, 1, target);
    Settle();
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    for (const auto& [name, value] : Table{{"combatId", 7}, {"team", 0}, {"actor", 3}, {"action", 1}, {"target", 4}})
        EXPECT_EQ(requests[0].data[name].ToText(), value.ToText()) << name;

    // Cleaning up must also end a wait that nobody has answered.
    store.NeedSetSkill = true;
    store.CleanUp();
    EXPECT_FALSE(store.NeedSetSkill);
}

TEST_F(CombatSyncTest, ABattleThatIsOverIsLeftAndOtherRefusalsReachTheListener) {
    auto& recorder = SceneObject::Create("Listener").Add<CombatPushRecorder>();
    CombatEventManager& manager = CombatEventManager::Instance();
    // "combatOver" makes the manager request the exit by itself, which is the third path below.
    // That exit is refused as well, and this is the failure that the listener hears of.
    game.Fail("/combat/clientCombatReady", "combatOver");
    game.Answer("/combat/registerCombatant", Table{});
    game.Fail("/combat/exit", "refused");
    manager.RegisterListener(recorder.GetSceneObject(), false, 7);
    manager.ClientCombatReady(7);
    RunFramesUntil([&] { return !recorder.heard.empty(); });
    EXPECT_THAT(game.TakePaths(),
                ElementsAre("/combat/registerCombatant", "/combat/clientCombatReady", "/combat/exit"));
    EXPECT_THAT(TakeErrors(),
                testing::Contains(HasSubstr("CombatEventManager.RequestExitCombat - /combat/exit failed: refused")));
}

TEST_F(CombatSyncTest, ASimulatorShutsTheServersPushesOut) {
    auto& recorder = SceneObject::Create("Listener").Add<CombatPushRecorder>();
    CombatEventManager& manager = CombatEventManager::Instance();
    // Comes before RegisterListener, so that the registration goes to the recorder and is heard as
    // "request".
    manager.RegisterSimulatorEndpointListener(recorder);
    manager.RegisterListener(recorder.GetSceneObject(), false, 7);
    // Push 1 lacks the prefix and is ignored, while 2 arrives. The first pause falls into the
    // simulation and isn't passed on; the second comes after its end and is. Push 3 comes after
    // Disconnect, so it is ignored.
    manager.Async("battleover", 1);
    manager.Async("sim.BattleOver.x", 2);
    manager.OnEnteredBackground();
    manager.UnRegisterSimulatorEndpoint();
    manager.OnEnteredBackground();
    manager.Disconnect(false);
    manager.Async("battleover", 3);
    EXPECT_THAT(recorder.heard, ElementsAre("request", "won 2", "pause"));
}

TEST_F(CombatSyncTest, TheDevelopersLogRecordsOnlyWhileActive) {
    CombatInfoData& log = CombatInfoData::GetInstance();
    Receive(1, Fighter(0, 1) + "," + Fighter(1, 2));
    EXPECT_THAT(log.combatLog, IsEmpty());
    log.isActive = true;
    // Only this message comes after the log was switched on. Its turn 2 is shown as round 3, and
    // the damage both rounded and exact.
    Receive(2, R"({"type": "dmg", "source": 1, "target": 2, "damage": 120.4, "absorb": 30})");
    EXPECT_THAT(
        log.combatLog,
        ElementsAre(" ", HasSubstr("第3回合"),
                    HasSubstr("造成<color=#ff00ffff>120<color=#ffffff88>(120.4)</color></color>伤害(30伤害被吸收)")));
}

}  // namespace
}  // namespace game
