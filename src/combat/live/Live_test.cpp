/*
 * Plays whole battles against the practice server and checks the screen, the stored state and the
 * requests. LiveBattleTest starts a battle, steps time in fixed frames, feeds messages through
 * Play and reads the player's choices from the requests that were sent. BadConnectionTest runs a
 * practice::Battle of its own and passes its messages on late, twice or not at all. Requests and
 * errors pile up until they are taken, so tests take them first where only later ones should
 * count.
 */
#include "characters/cameras/GlobalCameraData.h"
#include "combat/camera/CombatCamera.h"
#include "combat/camera/MyFollowCamera.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/CombatPreferences.h"
#include "combat/hud/bars/HealthBar2D.h"
#include "combat/hud/bars/HealthBarHUD.h"
#include "combat/hud/bars/TeamInfoController.h"
#include "combat/hud/overlays/CombatDamagesHUD.h"
#include "combat/hud/overlays/CombatTipsHUD.h"
#include "combat/hud/overlays/DoubleHitCountController.h"
#include "combat/hud/overlays/SkillTipHUDController.h"
#include "combat/sync/CombatManager.h"
#include "combat/testing/PracticeStage.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/device/Settings.h"
#include "engine/frame/Clock.h"
#include "practice/Battle.h"
#include "service/login/LoginManager.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

#include <random>

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr float kFrame = 0.05f;

class LiveBattleTest : public GameTest {
protected:
    LiveBattleTest() : GameTest({"CombatManager"}) {
        // A battle that begins without it would ask for what it has missed.
        RunFramesUntil([] { return CombatManager::IsServerInReach(); });
    }

    // The condition is checked before and after the frame, so it can be called twice in one round.
    // That matters for conditions that do work, as in BadConnectionTest.
    template <class Condition>
    static void PlayUntil(Condition condition) {
        RunFramesUntil([&] { return condition() || (RunFrame(kFrame), condition()); });
    }
    void Begin(int32_t combatId = PracticeStage::kShortWin) {
        stage.Begin(combatId, ui.GetSceneObject());
        WaitForChoice();
        game.TakeRequests();
    }
    void WaitForChoice() {
        PlayUntil([&] { return store.NeedSetSkill; });
        // The extra frame lets the screen react to NeedSetSkill before the test goes on.
        RunFrame(kFrame);
    }
    /// Plays a message that the practice server didn't send.
    void Play(const std::string& events) {
        // The message takes the number after the last one in the store, as the next in order. The
        // brackets turn several events separated by commas into one array.
        const Table combat{{"eid", store.EId + 1}, {"events", QZ::JSON::Parse("[" + events + "]")}};
        CombatManager::Instance().Async("set", Table{{"combat", combat}});
        PlayUntil([&] { return store.EventQueue.empty() && !stage.Driver().IsPlaying(); });
    }
    Combatant& Fighter(int32_t id) { return *Ref(stage.Driver().GetCombatant(store.GetCombatantIndex(id).value())); }
    HealthBarHUD& Bar(int32_t id) { return *Fighter(id).HealthBar->HealthBar(); }
    Vec2 PlaceOf(int32_t id) {
        return Camera::GetMain()->WorldToScreen(Fighter(id).OriginPosition() + Vec3(0, 0.9f, 0));
    }
    // Frames run between press, move and release, so each is seen as a step of its own. With the
    // same point twice this is a tap.
    void Slide(const Vec2& from, const Vec2& to) {
        GetInput().PressMouse(from);
        RunFrames(2, kFrame);
        GetInput().Move(Input::kMouse, to);
        RunFrames(3, kFrame);
        GetInput().Release(Input::kMouse);
        RunFrames(2, kFrame);
    }
    /// The choice that was sent, as "actor action target".
    std::string TakeChoice() {
        std::string choice;
        // TakeRequests empties the list each time, so the choice is kept outside the condition.
        // Only the first one counts if several arrive together.
        PlayUntil([&] {
            for (const practice::ApiRequest& request : game.TakeRequests()) {
                if (request.path == "/combat/setSkill" && choice.empty())
                    choice =
                        Format("{0} {1} {2}", request.data["actor"], request.data["action"], request.data["target"]);
            }
            return !choice.empty();
        });
        return choice;
    }
    template <class T>
    std::vector<T*> Shown() {
        return ui.GetSceneObject().GetAllBelow<T>();
    }
    SceneObject& AddToHud(const std::string& layout) {
        return Clone(*LoadAsset<SceneObject>(layout), &stage.Hud().GetSceneObject());
    }

    PracticeStage stage;
    CombatSyncData& store = CombatSyncData::Instance();
};

// Choosing

TEST_F(LiveBattleTest, TheChoiceFallsWhereTheFingerIsLifted) {
    Begin();
    // Lifted 250 pixels away from fighter 2, the finger chooses nothing, and neither does a tap on
    // fighter 3, who belongs to the player's side.
    Slide(PlaceOf(2), PlaceOf(2) + Vec2(0, -250));
    Slide(PlaceOf(3), PlaceOf(3));
    EXPECT_TRUE(store.NeedSetSkill);

    user.Click("SpecialSkillObj");
    Slide(PlaceOf(2), PlaceOf(4));
    // The words are actor, action and target: fighter 1 uses action 1, the special skill, on 4,
    // where the finger was lifted, not on 2, where it was pressed.
    EXPECT_EQ(TakeChoice(), "1 1 4");
    EXPECT_FALSE(Bar(2).restrainFlag->GetSceneObject().IsActive());

    WaitForChoice();
    user.Click("SpecialSkillObj");
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre("Not enough runes for this skill!"));
    Slide(PlaceOf(2), PlaceOf(2));
    EXPECT_EQ(TakeChoice(), "3 0 2");
}

// Fighter 1 strikes 4 before anything is touched. A tap on 6 then makes it the next target, and
// its mark has to survive the hiding and showing of its bar. Fighter 3 falls back to action 0
// while its special skill recovers.
TEST_F(LiveBattleTest, AutoModeStrikesTheWeakestUntilAnotherIsTouched) {
    Begin(PracticeStage::kSixAgainstSix);
    CombatPreferences::SetUsesSpecialSkill(0, true);
    CombatPreferences::SetUsesSpecialSkill(1, true);
    user.Click("AutoButton");
    EXPECT_EQ(TakeChoice(), "1 1 4");
    const auto isMarked = [&] { return Fighter(1).GetFXHelper().IsPlaying(Fighter(1).GetSenderFXName()); };
    EXPECT_TRUE(isMarked());
    PlayUntil([&] { return stage.Driver().IsPlaying(); });
    EXPECT_FALSE(isMarked()) << "the mark would lie where the fighter stood";
    Slide(PlaceOf(6), PlaceOf(6));
    // The bars are hidden while the camera moves.
    Bar(6).Show(false);
    Bar(6).Show(true);
    EXPECT_TRUE(Bar(6).convergeFlag->IsActive());
    EXPECT_EQ(TakeChoice(), "3 0 6") << "this special skill hasn't recovered";

    const auto isOffered = [&] { return Fighter(6).GetFXHelper().IsPlaying(Combatant::defaultTargetSelectTargetPS); };
    EXPECT_TRUE(isOffered());
    user.Click("AutoButton");
    EXPECT_FALSE(isOffered()) << "no choice is due";
}

// A stored speed of 0 is no known one: it is logged and the clock runs at 1. In the arena the
// first choice comes without a touch, and the auto mode forced there must not be saved as the
// player's setting.
TEST_F(LiveBattleTest, OnlyKnownSpeedsAreTakenAndArenaBattlesFightByThemselves) {
    const std::string user = QZ::Lumox::LoginManager::Instance().LocalUserId().ToString();
    GetSettings().SetInt(user + "CombatSpeed", 0);
    GetSceneHooks().getBattleType = [] { return eBattleType::ArenaBattle; };
    stage.Begin(PracticeStage::kShortWin, ui.GetSceneObject());
    EXPECT_EQ(TakeChoice(), "1 0 4");
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("The Combat Speed isn't what I expected")));
    EXPECT_EQ(GetClock().scale, 1);
    EXPECT_FALSE(stage.Hud().AutoButton->IsClickable());
    EXPECT_FALSE(GetSettings().Has(user + "CombatAuto"));

    stage.Hud().onSpeedButtonClick();
    EXPECT_EQ(GetClock().scale, 2);
    EXPECT_EQ(GetSettings().GetInt(user + "CombatSpeed"), 2);
    stage.End();
    EXPECT_EQ(GetClock().scale, 1);
}

// Messages come from outside

TEST_F(LiveBattleTest, NonsenseIsLoggedAndTheBattleGoesOn) {
    Begin();
    // Each pair holds the events of one message and a part of the error it must cause. The cases
    // share one battle, so each also shows that the one before did no lasting harm.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"type": "sd", "skillid": 11101, "source": 77, "target": 2})", "the fighter is unknown"},
        {R"({"type": "sd", "skillid": 5, "source": 1, "target": 2})", "the skill is unknown"},
        {R"({"type": "dmg", "source": 1, "target": 77, "damage": 5}, {"type": "sd", "skillid": 11101, "source": 1})",
         "Targets.Count <= 0"},
        {R"({"type": "sd", "skillid": 11121, "source": 3})", "moveState != "},
        {R"({"type": "cd", "team": 9, "ingameid": 50}, {"type": "cd", "team": 9, "ingameid": 50})", "combatant = null"},
        {R"({"type": "sync", "state": "WaitAction", "actor": 77})", "cur_actor=null"},
        {R"({"type": "cd", "charid": 15011, "ingameid": 50, "HP": 9}, {"type": "sync", "state": "WaitAction", "actor": 50})",
         "skillTpl is null"},
        {R"({"type": "cd", "team": 1, "ingameid": 2, "HP": 7, "buffs": [{"id": 5, "leftturn": [1]}]})",
         "sync hp error local=420,server=7"},
        {R"({"type": "td", "spoint": -2147483648}, {"type": "err"})", "ParseEventType err"},
    };
    for (const auto& [events, error] : cases) {
        Play(events);
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr(error))) << events;
    }
    // The eighth case gave fighter 2 a health of 7 while 420 was held locally; the server's figure
    // wins.
    EXPECT_EQ(Bar(2).Hp(), 7);
}

// Fighter 1 has a charid without hero data, and fighters 2 to 8 are seven for the six slots of
// team 1. Each problem is logged once and the battle still starts. The fighter without hero data
// keeps its slot, so team 0 counts 1.
TEST_F(LiveBattleTest, FightersWithoutModelOrSlotDontHoldUpTheStart) {
    List events;
    for (int id = 1; id <= 8; ++id)
        events.Add(Table{{"type", "cd"},
                         {"charid", id == 1 ? 5 : 15011},
                         {"team", id == 1 ? 0 : 1},
                         {"ingameid", id},
                         {"HP", 9},
                         {"MaxHP", 9}});
    // The empty answer keeps the practice server from sending its own fighters; the message below
    // brings them instead.
    game.Answer("/combat/clientCombatReady", Table{});
    stage.Begin(PracticeStage::kShortWin, ui.GetSceneObject());
    PlayUntil([&] { return stage.Driver().IsCombatInit(); });
    CombatManager::Instance().Async("set", Table{{"combat", Table{{"eid", 1}, {"events", events}}}});
    PlayUntil([&] { return stage.Driver().BattleStartFXPlayed; });
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("GetHeroInfo is null"), HasSubstr("no slot")));
    EXPECT_EQ(stage.Driver().Stage().GetTeamCount(0), 1);
    EXPECT_EQ(stage.Driver().Stage().GetTeamCount(1), 6);
}

TEST_F(LiveBattleTest, AFighterThatJoinsARunningBattleIsReadyAndHasAHealthBar) {
    Begin();
    CombatLogic& combat = CombatLogic::Instance();
    // FindPlaceToJoin takes the formation from the layout of the team's current wave, so both are
    // set here. It would also refuse the record if its slot were taken.
    combat.CurrentTeamIndex = {{0, 0}, {1, 0}};
    combat.TeamDatas[{1, 0}].Layout = "3";
    const auto record = std::make_shared<CombatCharacterSyncData>();
    record->TeamId = 1;
    record->Index = {1, 2};
    CombatantAttributes attributes;
    attributes.SetIntAttr(CombatantAttributes::MaxHp, 50);
    attributes.SetIntAttr(CombatantAttributes::Hp, 40);

    const TaskHandle joining = stage.Driver().Stage().AddCombatantAsync(record, attributes);
    PlayUntil([&] { return !joining.IsRunning(); });
    const Combatant* fighter = stage.Driver().GetCombatant(record->Index);
    ASSERT_TRUE(fighter && fighter->ActionState);
    EXPECT_TRUE(fighter->IsIdle());
    EXPECT_TRUE(fighter->HealthBar->HealthBar()->container->IsActive());
    EXPECT_EQ(fighter->HealthBar->HealthBar()->Hp(), 40);
}

// First the server refuses the choice, which must lead to exactly one resume and a new turn to
// choose. Then the client counts as disconnected while the choice is made, and the messages that
// follow go missing. After Connect the health that differs is logged and taken from the server,
// and the turn has moved on.
TEST_F(LiveBattleTest, ALostChoiceAndLostMessagesAreMadeUpForByAResume) {
    Begin();
    game.Fail("/combat/setSkill", "busy");
    Slide(PlaceOf(2), PlaceOf(2));
    WaitForChoice();
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("/combat/setSkill failed")));
    EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(1));

    game.Answer("/combat/setSkill", nullptr);
    CombatManager::Instance().State = QZ::Lumox::SubSystemState::Disconnected;
    Slide(PlaceOf(2), PlaceOf(2));
    RunFramesUntil(practice::GameServer::IsIdle);
    RunFrames(5, kFrame);
    CombatManager::Instance().Connect();
    WaitForChoice();
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("sync hp error")));
    EXPECT_EQ(Fighter(2).GetHP(), store.GetCharacterData(2)->Hp);
    EXPECT_EQ(stage.Hud().WaitCharacterData->ActionId, 3);
}

// A minute without a choice asks the server nothing, since it is the player who is awaited. Once a
// choice is sent and both paths answer with nothing, three resumes are tried before the session
// ends.
TEST_F(LiveBattleTest, ThePlayerMayThinkForEverButASilentServerEndsTheSession) {
    Begin();
    RunFrames(60, 1);
    EXPECT_THAT(game.TakePaths(), Not(Contains("/combat/resume")));

    game.Answer("/combat/setSkill", Table{});
    game.Answer("/combat/resume", Table{});
    Slide(PlaceOf(2), PlaceOf(2));
    PlayUntil([] { return QZ::Lumox::Hub::Instance().State() != QZ::Lumox::HubState::Connected; });
    EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(3));
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("The battle has stopped answering")));
}

// With both answers empty no fighters arrive, as if the opponent were still loading: the sign is
// shown and the session stays open. In the second part fighter 2 is to act, and a minute of
// silence causes no resume.
TEST_F(LiveBattleTest, AnotherPlayerMayLoadAndThinkForEver) {
    game.Answer("/combat/clientCombatReady", Table{});
    game.Answer("/combat/resume", Table{});
    stage.Begin(PracticeStage::kShortWin, ui.GetSceneObject());
    RunFrames(100, 1);
    EXPECT_EQ(QZ::Lumox::Hub::Instance().State(), QZ::Lumox::HubState::Connected);
    EXPECT_TRUE(stage.Hud().WaitingSign->IsActive());

    game.Answer("/combat/resume", nullptr);
    WaitForChoice();
    EXPECT_FALSE(stage.Hud().WaitingSign->IsActive());
    TakeErrors();
    store.NeedSetSkill = false;
    Play(R"({"type": "sync", "state": "WaitAction", "actor": 2}, {"type": "td", "spoint": 4})");
    game.TakeRequests();
    RunFrames(60, 1);
    EXPECT_THAT(game.TakePaths(), Not(Contains("/combat/resume")));
}

TEST_F(LiveBattleTest, AnOpponentsTurnThatWasLostWithTheConnectionIsAskedFor) {
    Begin();
    // WaitForChoice below would not wait for a new turn if the flag from Begin were still set.
    store.NeedSetSkill = false;
    Play(R"({"type": "sync", "state": "WaitAction", "actor": 2})");
    game.Stop();
    RunFramesUntil([] { return !CombatManager::IsServerInReach(); });
    game.Start();
    WaitForChoice();
    // The test itself asks for nothing, so the new turn can only come from the one resume that the
    // client sends after reconnecting.
    EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(1));
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("Lost connection")));
}

TEST_F(LiveBattleTest, ASkillThatHangsLeavesTheNextOneItsDamage) {
    Begin();
    const std::string blow =
        R"({"type": "dmg", "source": 1, "target": 4, "damage": 10}, {"type": "sd", "skillid": 11101, "source": 1, "target": 4})";
    const int32_t hp = Fighter(4).GetHP();
    // Fighter 1 is frozen as soon as it attacks, so its skill can't reach its end and has to be
    // given up with an error, without its damage.
    const TaskHandle freezing = StartTask([this]() -> Task {
        while (!Fighter(1).IsAttacking()) co_await NextFrame();
        Fighter(1).PauseAnimation(0);
    });
    Play(blow);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("A skill hasn't ended")));
    EXPECT_EQ(Fighter(4).GetHP(), hp);
    Fighter(1).PauseAnimation(-1);
    Play(blow);
    // Only the second blow counts. If the damage of the hung skill were still waiting, the loss
    // would be 20.
    EXPECT_EQ(Fighter(4).GetHP(), hp - 10);
}

TEST_F(LiveBattleTest, NothingIsAskedOnceTheSessionHasEnded) {
    Begin();
    game.Answer("/combat/setSkill", Table{});
    Slide(PlaceOf(2), PlaceOf(2));
    QZ::Lumox::Hub::Instance().Disconnect(false);
    game.TakeRequests();
    RunFrames(60, 1);
    EXPECT_THAT(game.TakePaths(), Not(Contains("/combat/resume")));
}

/// A battle whose messages arrive late, twice, out of order or not at all.
class BadConnectionTest : public LiveBattleTest {
protected:
    static Value Read(const std::string& file) {
        return QZ::JsonParts::Read(practice::Server::GetFolder("answers") / "combat" / file);
    }
    // Does the practice server's work by hand: a choice is passed to the battle, while ready and
    // resume make it introduce itself again. The resulting messages go through Send, not straight
    // to the client.
    void AnswerRequests() {
        for (const practice::ApiRequest& request : game.TakeRequests()) {
            const auto field = [&](const char* name) { return QZ::Dot::Integer(name, request.data, 0); };
            if (request.path == "/combat/setSkill") server.Choose(0, field("actor"), field("action"), field("target"));
            if (request.path == "/combat/clientCombatReady" || request.path == "/combat/resume") server.Introduce(0);
            Send(server.TakeMessages(0));
        }
    }
    /// Of ten messages one gets lost, three come late and one comes twice.
    void Send(const List& messages) {
        for (const Value& message : messages) {
            // 0 loses the message, 1 to 3 delay it by 0 to 59 frames, 4 delivers it now and once
            // more later, and 5 to 9 deliver it once without delay. As the delays differ, a later
            // message can overtake an earlier one.
            const auto fate = chance() % 10;
            const int someFrames = int(chance() % 60);
            if (fate > 0) underway.emplace(frame + (fate <= 3 ? someFrames : 0), message);
            if (fate == 4) underway.emplace(frame + someFrames, message);
        }
    }
    // Hands over all that is due, in order of arrival; messages with the same key keep the order
    // in which they were sent. The count goes up with each call, not with each drawn frame, so
    // delays are measured in calls.
    void Deliver() {
        for (; !underway.empty() && underway.begin()->first <= frame; underway.erase(underway.begin()))
            CombatManager::Instance().Async("set", underway.begin()->second);
        ++frame;
    }

    practice::Battle server{QZ::Dot::Object("", Read("battles/SixAgainstSix.json")),
                            QZ::Dot::Object("", Read("skills.json"))};
    // Without a seed of its own it draws the same numbers in every run, which helps to repeat a
    // failure.
    std::minstd_rand chance;
    /// Keyed by the frame in which they arrive.
    std::multimap<int, Value> underway;
    int frame = 0;
};

TEST_F(BadConnectionTest, TheBattleEndsWithTheServersHealth) {
    for (const char* path :
         {"/combat/clientCombatReady", "/combat/setSkill", "/combat/resume", "/combat/lastEventPlayed"})
        game.Answer(path, Table{});
    stage.Begin(PracticeStage::kSixAgainstSix, ui.GetSceneObject());
    PlayUntil([&] {
        AnswerRequests();
        Deliver();
        return stage.Driver().BattleStartFXPlayed;
    });
    stage.Hud().SetSpeedMode(2, true);
    stage.Hud().SetAutoMode(true);
    // Each round waits only for the next change of eid. HasFailure ends the loop when something
    // has gone wrong, since a stuck battle would not play its last event.
    while (!stage.Driver().HasPlayedLastEvent() && !HasFailure()) {
        const int32_t message = store.EId;
        PlayUntil([&] {
            AnswerRequests();
            Deliver();
            return store.EId != message || stage.Driver().HasPlayedLastEvent();
        });
    }
    // Introducing the battle once more yields the server's final health of the fighters in cd
    // events, to compare with the client's.
    server.Introduce(0);
    for (const Value& event : QZ::Dot::Array("combat.events", server.TakeMessages(0)[0])) {
        if (QZ::Dot::String("type", event, "") != "cd") continue;
        const int32_t id = QZ::Dot::Integer("ingameid", event, 0);
        EXPECT_EQ(Fighter(id).GetHP(), QZ::Dot::Integer("HP", event, -1)) << id;
    }
    EXPECT_THAT(TakeErrors(), testing::Each(testing::AnyOf(HasSubstr("Wait Combat eid times"), HasSubstr("repetition"),
                                                           HasSubstr("sync hp error"))));
}

// What the player sees

TEST_F(LiveBattleTest, BlowsAndHealingShowTheirNumbersAndARevivalTakesItsOwnHealth) {
    Begin();
    std::vector<std::string> numbers;
    const auto read = [&](auto&) {
        numbers.push_back(
            Shown<CombatDamagesHUD>().empty() ? "" : Shown<CombatDamagesHUD>().back()->DamagesLabel->GetText());
    };
    EventManager::AddListener<CombatHitDamageEvent>({&ui, read});
    EventManager::AddListener<CombatHealEvent>({&ui, read});
    // Fighter 1 falls to 0, is revived by its own skill with 600 and then healed by 50, which
    // arrives as damage of -50. The revival adds no number, so only 1200 and 50 are expected, and
    // the bar ends at 650 of 1200.
    Play(
        R"({"type": "dmg", "source": 2, "target": 1, "damage": 1200}, {"type": "sd", "skillid": 11101, "source": 2, "target": 1},
            {"type": "cd", "ingameid": 1, "HP": 0},
            {"type": "sd", "skillid": 11121, "source": 1}, {"type": "cd", "ingameid": 1, "HP": 600},
            {"type": "dmg", "source": 3, "target": 1, "damage": -50}, {"type": "sd", "skillid": 11113, "source": 3, "target": 1},
            {"type": "cd", "ingameid": 1, "HP": 650})");
    EXPECT_THAT(numbers, ElementsAre("1200", "50"));
    user.Wait(2);
    EXPECT_THAT(Shown<CombatDamagesHUD>(), IsEmpty());
    EXPECT_TRUE(Fighter(1).IsIdle());
    EXPECT_NEAR(Bar(1).healthProgressBarRenderer->GetValue(), 650.f / 1200, 0.001f);
}

TEST_F(LiveBattleTest, RunesAndTheTurnOrderFollowTheServer) {
    Begin();
    ZVCombatHudController& hud = stage.Hud();
    // Four points make a rune, and the ring shows the progress to the next one: 3 points give 0
    // runes and 0.75, 5 give 1 and 0.25. At 4 and 8 the ring is full, not empty as at 0.
    for (const auto& [points, runes, fill] :
         {std::tuple(0, "0", 0.f), {3, "0", 0.75f}, {4, "1", 1.f}, {5, "1", 0.25f}, {8, "2", 1.f}}) {
        Play(Format(R"({{"type": "td", "spoint": {0}}})", points));
        user.Wait(1.2f);
        EXPECT_EQ(hud.SpecialRuneNumLabel->GetText(), runes);
        EXPECT_EQ(hud.SPointRadialOutlineBorder->GetFillAmount(), fill);
    }
    Fighter(2).SetHP(0);
    hud.Action(store.GetCharacterData(1));
    hud.Action(store.GetCharacterData(3));
    EXPECT_EQ(hud.ActionOrder->CurrentActionPortrait->TextureName(), "Icon_Toran");
    user.Wait(1);
    EXPECT_EQ(hud.ActionOrder->CurrentActionPortrait->TextureName(), "Icon_MudImp");
    hud.ActionOrder->BeginWith(store.GetCharacterData(3));
    user.Wait(1);
    EXPECT_EQ(hud.ActionOrder->CurrentActionPortrait->TextureName(), "Icon_Toran");
}

TEST_F(LiveBattleTest, ABarPagesItsBuffsCountsEnergyAndForgetsBothForItsNextFighter) {
    Begin();
    HealthBarHUD& bar = Bar(2);
    const auto turns = [&] {
        std::string shown;
        for (const BuffIconItem& item : bar.BuffIconItems)
            shown += item.RootNode().IsActive() ? item.LeftTurnLabel->GetText() : "";
        return shown;
    };
    const auto lit = [&] { return bar.EnergyBarTemplate->GetParent()->GetAllBelow<Sprite>().size(); };
    std::vector<HealthBarHUD::BuffData> buffs;
    // The buffs are given with rising turns but shown with the longest first, four to a page:
    // 5432, and 1 after the page has turned.
    for (int turn = 1; turn <= 5; ++turn) buffs.push_back({.Id = 3001, .MaxTurn = turn});
    bar.UpdateBuff(buffs);
    EXPECT_EQ(turns(), "5432");
    user.Wait(3.2f);
    EXPECT_EQ(turns(), "1");

    bar.InitEnergyBar(2, 5);
    EXPECT_EQ(lit(), 3u);
    bar.Show(false), bar.Show(true);
    EXPECT_EQ(lit(), 3u);
    bar.SetRestrainFlag(bar.Attr());
    EXPECT_EQ(bar.restrainFlag->GetSpriteName(), "Combat_Arrow_4");

    Fighter(2).HealthBar->DestroyHealthBar();
    Fighter(2).HealthBar->InitHealthBar();
    // The new bar must be the very object given up before; on a fresh one, the empty buffs and
    // energy below would prove nothing.
    ASSERT_EQ(&Bar(2), &bar);
    bar.InitEnergyBar(0, 0);
    EXPECT_EQ(turns(), "");
    EXPECT_EQ(lit(), 0u);
}

TEST_F(LiveBattleTest, BannersStackAndLeaveAndTipsTakeTurns) {
    Begin();
    const auto skill = std::make_shared<SkillTemplate>();
    skill->Type = eSkillType::MANUAL;
    for (int i = 0; i < 4; ++i) EventManager::Raise(CombatSkillActionEvent{.Sender = &Fighter(1), .SkillData = skill});
    EXPECT_EQ(SkillTipHUDController::Instance()->Last()->Sn, 4);

    // One event with two changes gives two tips in turn: the rise in attack is seen after 0.6
    // seconds and the fall in defence after 1.5.
    CombatAttributesEvent change{.Combatant = &Fighter(1)};
    change.Delta.SetIntAttr(CombatantAttributes::PhysicAttack, 50);
    change.Delta.SetIntAttr(CombatantAttributes::PhysicDefend, -20);
    change.Changed = change.Delta;
    EventManager::Raise(change);
    user.Wait(0.6f);
    ASSERT_EQ(Shown<CombatTipsHUD>().size(), 1u);
    EXPECT_EQ(Shown<CombatTipsHUD>()[0]->label->GetText(), "Attack↑");
    user.Wait(0.9f);
    EXPECT_EQ(Shown<CombatTipsHUD>().at(0)->label->GetText(), "Defence↓");
    std::set<float> heights;
    for (const SkillTipHUD* banner : Shown<SkillTipHUD>())
        heights.insert(banner->GetSceneObject().GetLocalPosition().y);
    // The set sorts the heights and merges equal ones: the banners stand in three places, 134
    // apart, although four were raised.
    EXPECT_THAT(heights, ElementsAre(0, 134, 268));
    user.Wait(5);
    EXPECT_THAT(Shown<SkillTipHUD>(), IsEmpty());
}

TEST_F(LiveBattleTest, TheTeamPanelSumsItsSideAndTheCounterSplitsDoubleHits) {
    Begin();
    auto& panel = *AddToHud("TeamInfo").Get<TeamInfoController>();
    auto& counter = *AddToHud("HitCounters").Get<DoubleHitCountController>();
    // The panel was added after the fighters had joined, so the events that announce them are
    // raised again for it.
    for (Combatant* fighter : stage.Driver().GetCombatants())
        EventManager::Raise(CombatAddCombatantEvent{.Combatant = fighter});
    EventManager::Raise(CombatHealEvent{.Target = &Fighter(1).GetSceneObject(), .Heal = 500});
    EventManager::Raise(CombatDamageEvent{.Target = &Fighter(3).GetSceneObject(), .Damage = 300});
    user.Wait(0.7f);
    // 2500 is the full 2800 less the damage of 300. The healing of 500 before it must not lift the
    // sum above its maximum.
    EXPECT_EQ(panel.healthLabel->GetText(), "2500/2800");

    CombatSenderHitEvent hit{.Sender = &Fighter(1), .SkillEvent = std::make_shared<CombatSkillEvent>()};
    hit.SkillEvent->SetDoubleHitCount(5);
    EventManager::Raise(hit);
    EventManager::Raise(hit);
    EXPECT_EQ(counter.defenderCountWidget->realityLabel->GetText(), "5 hits");
    user.Wait(2);
    EXPECT_FALSE(counter.defenderSide->IsActive());
}

// Cameras

TEST_F(LiveBattleTest, ASwipeOrbitsWithinThePitchLimitsUnlessItBeginsOnAButton) {
    Begin();
    const SceneObject& camera = Camera::GetMain()->GetSceneObject();
    const float yaw = camera.GetAngles().y;
    const Vec2 button = UIRoot::ToPixels(stage.Hud().AutoButton->GetSceneObject().GetPosition());
    Slide(button, button + Vec2(200, 0));
    EXPECT_NEAR(camera.GetAngles().y, yaw, 0.1f);

    Slide({100, 600}, {220, 300});
    user.Wait(0.5f);
    // 120 pixels to the side turn the camera by 30 degrees, a quarter of a degree per pixel. The
    // 300 pixels along the other axis go beyond the limit, so the pitch stops at maxX.
    EXPECT_NEAR(DeltaAngle(yaw, camera.GetAngles().y), 30, 0.1f);
    EXPECT_NEAR(camera.GetAngles().x, MyFollowCamera::Instance()->maxX, 0.1f);
    user.Click("OnResetCameraClick");
    EXPECT_LT(glm::distance(camera.GetPosition(), CombatCamera::GetMain()->OriginalPosition()), 0.01f);
}

TEST_F(LiveBattleTest, BarsHideDuringAMotionAndTheVictoryLeavesTheEntranceAlone) {
    Begin();
    CombatCamera& camera = *CombatCamera::GetMain();
    CameraLerp& lerp = CameraLerp::Create();
    camera.PlayMotion({&Fighter(2).GetSceneObject()}, &GameCameraParams::Create(), &lerp);
    user.Wait(0.5f);
    EXPECT_FALSE(Bar(1).Visible());
    user.Wait(lerp.dialogueCameraLerpTime + 0.5f);
    EXPECT_EQ(camera.State(), CombatCamera::MotionState::Freedom);
    EXPECT_TRUE(Bar(1).Visible());

    const CameraLerp& entrance =
        *GlobalCameraMotionData::Instance()->GetCameraMotion("TeamsSpawnCamera")->cameraLerpOverride;
    // The entrance's motion data belongs to a shared instance, so a hold time changed for the
    // victory would last into later entrances.
    const float hold = entrance.hangonTime;
    MyFollowCamera::SetActive(false);
    SceneObject& other = SceneObject::Create("other");
    MoveTo(other, {9, 0, 0}, {.seconds = 1});
    EventManager::Raise(CombatTeamsVictoryEvent());
    // A minute is far more than the second that the other object needs. Its arrival at 9 shows
    // that the victory doesn't stop movements that aren't its own.
    RunFrames(60, 1);
    EXPECT_EQ(other.GetPosition().x, 9);
    EXPECT_EQ(camera.State(), CombatCamera::MotionState::Lerping);
    EXPECT_EQ(entrance.hangonTime, hold);
}

TEST_F(LiveBattleTest, ThePlayersFightersEnterAfterABoss) {
    // The model names decide the course: M025 makes fighter 2 a boss. They must be delivered
    // before Begin, which loads the fighters.
    DeliverTables(
        "Character",
        R"({"hero_infos": [{"id": "15011", "model_name": "P001"}, {"id": "15012", "model_name": "P002"}, {"id": "15101", "model_name": "M025"}]})");
    std::vector<float> places;
    // The place is read inside the event, because the player's fighters are moved in soon after
    // it. A single entry of 1000 means that they were off stage and that the event came once.
    EventManager::AddListener<CombatTeamsSpawnEvent>({&ui, [&](auto& event) {
                                                          if (event.Spawned)
                                                              places.push_back(
                                                                  Fighter(1).GetSceneObject().GetLocalPosition().x);
                                                      }});
    Begin();
    EXPECT_THAT(places, ElementsAre(1000));
    EXPECT_EQ(Fighter(1).GetSceneObject().GetLocalPosition().x, 0);
    EXPECT_EQ(Fighter(2).GetSceneObject().GetParent()->GetName(), "Boss");
    PlayUntil([] { return CombatCamera::GetMain()->IsIdle(); });
}

}  // namespace

TOUR(CombatHud) {
    // The battle goes on after this function has returned, so the stage must outlive it.
    static Global<PracticeStage> stage;
    Spare("LeftUpBtnsAnchor/OnChatBtnClick"), Spare("LeftUpBtnsAnchor/OnFriendBtnClick");
    CombatPreferences::Reset();
    stage->Begin(PracticeStage::kSixAgainstSix, ui.GetSceneObject());
    // Gives up after 20 rounds, so a battle that doesn't ask for a choice can't hold up the tour.
    for (int i = 0; i < 20 && !CombatSyncData::Instance().NeedSetSkill; ++i) Settle();
}

}  // namespace game
