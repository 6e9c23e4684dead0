/*
 * Plays canned battles frame by frame through the driver and its HUD, and checks what the player,
 * the server and the stage get to see. Most battle tests lead up to the first choice, remove the
 * simulator and feed the driver event lists as JSON, with a practice server that answers, refuses
 * and records the requests. The parsing tests need no stage: they append lists to a turn and
 * compare its tree, printed as text. Last come a test of fading markers and tours that bring the
 * HUD to its choice and its two challenges.
 */
#include "combat/events/CombatGameEvents.h"
#include "combat/events/TurnEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/testing/CannedBattle.h"
#include "combat/tree/CombatEventSimulator.h"
#include "combat/tree/ResultScreenLinks.h"
#include "combat/tree/TurnLists.h"
#include "core/json/Dot.h"
#include "engine/frame/Clock.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"
#include "gamedata/templates/heroes/SkillTemplateManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/StoryHooks.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
namespace Dot = QZ::Dot;

// Twenty frames make a second of frame time, so RunFrames(50, kFrame) lets 2.5 seconds pass.
constexpr float kFrame = 0.05f;

class TreeBattle : public GameTest {
protected:
    TreeBattle() : GameTest({"CombatEventManager"}) {}

    // Gives up after 4000 frames, 200 seconds of frame time, so a battle that hangs fails here
    // instead of blocking the run. The condition is evaluated again for the expectation and so
    // must not change anything.
    template <class Condition>
    static void PlayUntil(Condition condition) {
        for (int frames = 0; frames < 4000 && !condition(); ++frames) RunFrame(kFrame);
        EXPECT_TRUE(condition());
    }
    /// From here on the practice server answers, and the test plays what it likes.
    void BeginWithoutSimulator() {
        // The simulator still has to lead the battle to its first choice; only then can it go. It
        // is destroyed at once, so that it can't answer any event or request of the test.
        battle.Begin(ui.GetSceneObject());
        WaitForChoice();
        DestroyNow(battle.Driver().GetSceneObject().Get<CombatEventSimulator>());
        // Play waits until the driver has sent its message about the last event, so that request
        // needs an answer in each of these tests.
        game.Answer("/combat/lastEventPlayed", Table{});
    }
    // Takes the JSON of one event, or of several joined by commas, as the action list of a
    // message, and returns when the turn has been played. An event that waits for something the
    // test must do first can't be played this way.
    void Play(const std::string& event) {
        battle.Driver().OnCombatEventListReceived(QZ::JSON::Parse(R"({"combat": {"action_list": [)" + event + "]}}"));
        PlayUntil([&] { return battle.Driver().LastEventMsgSent(); });
    }
    // The HUD counts a request as sent while no choice is open, so a false value means that it's
    // the player's turn. Ten more frames, half a second, let the HUD settle before a test clicks.
    void WaitForChoice() {
        PlayUntil([&] { return !battle.Hud().IsRequestSend(); });
        RunFrames(10, kFrame);
    }
    // Yields -1 where nobody stands, which differs from the 0 of a fallen fighter who is still
    // there.
    int32_t Hp(int team, int slot) const {
        const Combatant* fighter = battle.Driver().GetCombatant({team, slot});
        return fighter ? fighter->GetHP() : -1;
    }

    CannedBattle battle;
};

// Follows one simulated battle from start to exit: the choice with its challenge, both waves, a
// pause in the middle, the slowed end and the clean-up. Each step waits for the state that the one
// before leads to, so their order can't be changed.
TEST_F(TreeBattle, IsPlayedFromTheEntranceToTheEnd) {
    bool hasLeft = false;
    GetResultScreenLinks().leave = [&] { hasLeft = true; };
    const Table challenge{{"skillType", "Circle"}, {"qte_a", "50"}, {"qte_b", "30"}};
    // The list goes by skill index, with an empty entry at 0, so the challenge belongs to skill 1,
    // the one the player button uses.
    DataLookupsCache::Instance().CacheData("combat.skillBar", List{Table(), challenge});
    std::vector<int> waves;
    EventManager::AddListener<CombatBatchNumberEvent>({&ui, [&](auto& event) {
                                                           // Other teams announce their batches with the same
                                                           // event; without the filter they would mix into the
                                                           // list.
                                                           if (event.Index.Team == 1)
                                                               waves.push_back(event.Index.Batch);
                                                       }});

    battle.Begin(ui.GetSceneObject());
    WaitForChoice();
    EXPECT_EQ(battle.Driver().GetCombatants().size(), 4u);
    EXPECT_EQ(Hp(1, 0), 80);
    EXPECT_EQ(Hp(0, 1), 340);

    EXPECT_EQ(battle.Hud().SkillGuide->State(), DelayClickGuide::eState::Waiting);
    EXPECT_TRUE(battle.Hud().SkillButtons[1]->Disabled()) << "this skill hasn't recovered";
    user.Click("PlayerSkillButton/ButtonCollider");
    // The challenge takes two clicks: the choice is still open after the first, and the second one
    // sends it.
    user.Click("QuickTime/Circle");
    EXPECT_FALSE(battle.Hud().IsRequestSend());
    user.Click("QuickTime/Circle");
    EXPECT_TRUE(battle.Hud().IsRequestSend());

    // All three must hold in the same frame: both opponents at 0 and the ally healed by 25, from
    // 340 to 365.
    PlayUntil([&] { return Hp(1, 0) == 0 && Hp(1, 1) == 0 && Hp(0, 1) == 365; });
    PlayUntil([&] { return battle.Driver().GetCombatants().size() == 3; });
    EXPECT_THAT(waves, ElementsAre(0, 1));

    PlayUntil([&] { return Hp(1, 0) == 50; });
    // The answer must be there before ResumeCombat, which asks the server for leave to go on.
    game.Answer("/combat/resume", Table{});
    battle.Driver().PauseCombat();
    // Five seconds would be enough for further blows, so an unchanged 50 shows that the pause
    // holds.
    RunFrames(100, kFrame);
    EXPECT_EQ(Hp(1, 0), 50);
    // Drops the requests made so far, so that the list below holds just what resuming sends.
    game.TakeRequests();
    battle.Driver().ResumeCombat();
    RunFramesUntil([&] { return !CombatLogic::Instance().Paused; });
    EXPECT_THAT(game.TakePaths(), ElementsAre("/combat/resume"));

    // The blur comes with slow motion. The clock has to be back at 1 afterwards, or whatever
    // follows the battle would run slowly too.
    PlayUntil([&] { return battle.Driver().IsRadialBlurEffect(); });
    EXPECT_LT(GetClock().scale, 1);
    PlayUntil([&] { return hasLeft; });
    PlayUntil([&] { return GetClock().scale == 1; });
    EXPECT_TRUE(battle.Driver().IsBattleOver());
    EXPECT_EQ(battle.Driver().WonTeam(), 0);
    EXPECT_EQ(Hp(1, 0), 0);
    battle.Driver().ExitCombat();
    RunFrames(3, kFrame);
    EXPECT_TRUE(battle.Driver().GetCombatants().empty());
}

// Each case has an event with a part that can't be played. The turn must still come to its end,
// which Play waits for, with an error in the log. A strike without a sender or without skill data
// still deals its 5 damage, while the other cases leave the health alone.
TEST_F(TreeBattle, WhatCannotBePlayedIsLoggedAndTheBattleGoesOn) {
    BeginWithoutSimulator();
    // The tail of a skill event: it closes the event's brace, so a case adds only the head with
    // skill and sender.
    const std::string strike =
        R"("target": {"team": 1, "combatant": 0}, "targets": [{"team": 1, "combatant": 0}], "effects": [
        {"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 0}, "damage": 5, "action": "hit"}]})";
    // Ends in the middle of the target, so that a case can add the number and the closing braces.
    const std::string at = R"("target": {"team": 1, "combatant": )";
    const std::tuple<std::string, const char*, int> cases[] = {
        {R"({"type": "skill", "skill_id": 11101, "sender": {"team": 0, "combatant": 7}, )" + strike,
         "no sender on the stage", 5},
        {R"({"type": "skill", "skill_id": 999, "sender": {"team": 0, "combatant": 0}, )" + strike,
         "skill data not found", 5},
        {R"({"type": "sync", "effects": [{"type": "heal", "heal": 9, "show": 9, )" + at + "8}}]}", "nobody has come",
         0},
        {R"({"type": "sync", "effects": [{"type": "exile", )" + at + "0}}]}", "hasn't ended in turn", 0},
        {R"({"type": "dance"})", "CreateEventInstance failed", 0}};
    for (const auto& [event, complaint, damage] : cases) {
        const int32_t before = Hp(1, 0);
        Play(event);
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr(complaint)));
        // Compares with the health just before the event, because the damage of earlier cases
        // stays.
        EXPECT_EQ(before - Hp(1, 0), damage) << event;
    }
}

// Plays two skills in one list, the second as a combo set off by the first one's hit on the same
// target. For each timing the senders must come in the order 0, 1, and both strikes must count: 5
// + 5 = 10 damage.
TEST_F(TreeBattle, ACombatantFollowsUpOnTheBlowOfAnother) {
    BeginWithoutSimulator();
    const auto combo = SkillTemplateManager::Instance().GetTemplate(11103);
    // Only a combo may hang on another skill's reaction. The shared template is changed in place,
    // before any list that uses it is parsed.
    std::const_pointer_cast<SkillTemplate>(combo)->Type = eSkillType::COMBO;
    const std::string strike =
        R"("targets": [{"team": 1, "combatant": 0}], "target": {"team": 1, "combatant": 0}, "effects": [
        {"type": "reaction", "timing": "hit_queue", "target": {"team": 1, "combatant": 0}, "damage": 5, "action": "hit"}]})";
    std::vector<int32_t> senders;
    EventManager::AddListener<CombatSkillActionEvent>(
        {&ui, [&](auto& event) { senders.push_back(event.Sender->Index().IndexOnTeam); }});
    // With on_combo the second skill hangs under the skill that triggers it; the other timings
    // take the parent from the event's offset. Here both ways lead to the first skill.
    for (const std::string timing : {"on_combo", "on_end", "on_hit_end"}) {
        senders.clear();
        const int32_t before = Hp(1, 0);
        Play(
            R"({"type": "skill", "skill_id": 11101, "sender": {"team": 0, "combatant": 0}, )" + strike +
            R"(, {"type": "skill", "skill_id": 11103, "trigger": {"team": 1, "combatant": 0}, "sender": {"team": 0, "combatant": 1}, "timing": ")" +
            timing + "\", " + strike);
        EXPECT_THAT(senders, ElementsAre(0, 1)) << timing;
        EXPECT_EQ(before - Hp(1, 0), 10) << timing;
    }
}

// The click ends the choice that is already open, and the next turn ends by itself, which makes
// two requests. Neither names a skill, and both tell the server that auto mode is on.
TEST_F(TreeBattle, AutoModeEndsEachTurnAtOnceAndIsKept) {
    BeginWithoutSimulator();
    game.Answer("/combat/setSkill", Table{});
    // Clears the record, since the count below must cover only the two turns in auto mode.
    game.TakeRequests();
    user.Click("AutoButton");
    battle.Driver().ShowSkillUI(
        QZ::JSON::Parse(R"({"combat": {"current_turn": 3, "turnon": true, "waitingEndTime": 9}})"));
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 2u);
    for (const auto& request : requests) {
        EXPECT_TRUE(request.data["skills"].IsNone());
        EXPECT_EQ(request.data["auto"], Value(true));
    }
    // The click has stored the mode under the local team, where a later battle finds it. Speed
    // mode has a key of its own and must not be touched.
    EXPECT_TRUE(battle.Hud().LoadAutoMode("mine"));
    EXPECT_FALSE(battle.Hud().LoadSpeedMode("mine"));
}

// Auto mode is set in the battle's data here, not by a click, and the toggle takes it over when
// the choice opens. Switching it off must write that data too, or the next update of the HUD would
// switch the toggle on again.
TEST_F(TreeBattle, AutoModeOfTheServerCanBeSwitchedOff) {
    BeginWithoutSimulator();
    CombatLogic::Instance().Auto = true;
    battle.Driver().ShowSkillUI(
        QZ::JSON::Parse(R"({"combat": {"current_turn": 3, "turnon": true, "waitingEndTime": 60}})"));
    ASSERT_TRUE(battle.Hud().AutoMode());
    user.Click("AutoButton");
    // Longer than a turn without choices lasts.
    RunFrames(60, kFrame);
    EXPECT_FALSE(battle.Hud().AutoMode());
    EXPECT_FALSE(battle.Hud().IsRequestSend());
}

// The pause flag and the connection state belong to singletons that outlive the level. If ending
// the battle left them as they were, the next battle would begin paused.
TEST_F(TreeBattle, NothingOfAPauseIsLeftWhenTheLevelGoes) {
    BeginWithoutSimulator();
    battle.Driver().PauseCombat();
    ASSERT_TRUE(CombatLogic::Instance().Paused);
    battle.End();
    EXPECT_FALSE(CombatLogic::Instance().Paused);
    EXPECT_EQ(CombatEventManager::Instance().State, QZ::Lumox::SubSystemState::Connected);
}

// A server that is waiting for the next message refuses to resume, but the battle still exists, so
// the driver just waits for events. Any other refusal, such as the one tried here, ends the battle
// and leads to the main view.
TEST_F(TreeBattle, ARefusedResumeLeadsHomeUnlessTheServerIsOnlyWaiting) {
    BeginWithoutSimulator();
    std::string destination;
    EventManager::AddListener<CombatViewTransitionEvent>({&ui, [&](auto& event) { destination = event.Destination; }});
    // The order matters: the second case ends the battle, and the destination isn't cleared
    // between them, so the case that expects none must come first.
    const std::tuple<std::string, BattleState, const char*> cases[] = {
        {"ID_ERROR_WAITING_NEXT_MESSAGE", BattleState::WaitingOnEvents, ""},
        {"no such battle", BattleState::BattleOver, "MainLandView"}};
    for (const auto& [error, state, view] : cases) {
        game.Fail("/combat/resume", error);
        battle.Driver().PauseCombat();
        battle.Driver().ResumeCombat();
        RunFramesUntil([&] { return !CombatLogic::Instance().Paused; });
        EXPECT_EQ(battle.Driver().State(), state);
        EXPECT_EQ(destination, view);
    }
}

// When the server refuses the choice, the HUD doesn't open it again. The battle pauses and resumes
// by itself instead, to get back in step with the server.
TEST_F(TreeBattle, ARefusedChoiceIsMadeUpForByAResume) {
    BeginWithoutSimulator();
    game.Fail("/combat/setSkill", "busy");
    game.Answer("/combat/resume", Table{});
    user.Click("PlayerSkillButton/ButtonCollider");
    RunFramesUntil([&] { return battle.Hud().IsRequestSend() && practice::GameServer::IsIdle(); });
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("/combat/setSkill failed")));
    // Nothing in the test calls PauseCombat: the pause must follow from the refusal alone.
    PlayUntil([] { return CombatLogic::Instance().Paused; });
    RunFramesUntil([] { return !CombatLogic::Instance().Paused; });
    // The refused choice is in the list as well, so only the resume is counted. A second one would
    // mean that the recovery runs twice.
    EXPECT_THAT(game.TakePaths(), Contains("/combat/resume").Times(1));
}

// The refusal comes first, because the battle has to go on after it for the second try, which ends
// it.
TEST_F(TreeBattle, IsLeftOnlyIfTheServerAgrees) {
    BeginWithoutSimulator();
    for (const bool isRefused : {true, false}) {
        if (isRefused) game.Fail("/combat/exit", "^Try later");
        else game.Answer("/combat/exit", Table{});
        user.Click("ExitButton");
        // Gives the question time to appear before its button is clicked.
        user.Wait(0.6f);
        user.Click("OK");
        RunFramesUntil(practice::GameServer::IsIdle);
        RunFrames(2, kFrame);
        EXPECT_EQ(battle.Driver().IsBattleOver(), !isRefused);
        // The caret in front of the server's message isn't shown to the player.
        if (isRefused) EXPECT_THAT(TakeFloatingTexts(), testing::ElementsAre("Try later"));
    }
    EXPECT_THAT(TakeErrors(), testing::Each(HasSubstr("/combat/exit")));
}

// A fighter can join only where the stage has a position: place 2 of team 1 has none, so the
// fighter is refused with an error. Place 1 has one, and once its fighter has been removed, a new
// one can take it with the health from the event, 30 of 40.
TEST_F(TreeBattle, FightersJoinAndLeave) {
    BeginWithoutSimulator();
    Play(R"({"type": "sync", "effects": [{"type": "add_combatant", "target": {"team": 1, "combatant": 2},
        "data": {"index": {"team": 1, "combatant": 2}, "name": "Cub", "model": "M001-Variant"}, "status": {"hp": 30, "maxHP": 40}}]})");
    EXPECT_EQ(Hp(1, 2), -1);
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Failed to find position")));

    Play(
        R"({"type": "sync", "effects": [{"type": "remove_combatant", "target": {"team": 1, "combatant": 1}, "removeIndex": {"team": 1, "combatant": 1}}]})");
    EXPECT_EQ(Hp(1, 1), -1);
    Play(R"({"type": "sync", "effects": [{"type": "add_combatant", "target": {"team": 1, "combatant": 1},
        "data": {"index": {"team": 1, "combatant": 1}, "name": "Cub", "model": "M001-Variant"}, "status": {"hp": 30, "maxHP": 40}}]})");
    EXPECT_EQ(Hp(1, 1), 30);
}

// Goes through a choice in three steps: the skill, a target picked on the stage, then the swipes.
// Only after the last does a single request leave, and it must name the picked target.
TEST_F(TreeBattle, ManualSkillsWantATargetAndSwipesADirection) {
    const Table challenge{{"skillType", "Swipe"}, {"qte_a", "left"}, {"qte_b", "50"}, {"qte_c", "10"}};
    DataLookupsCache::Instance().CacheData("combat.skillBar", List{Table(), challenge});
    BeginWithoutSimulator();
    // The tables have no column for this yet.
    const auto skill = SkillTemplateManager::Instance().GetTemplate(11111);
    std::const_pointer_cast<SkillTemplate>(skill)->SelectType = eSkillSelectType::MANUAL_ENEMY;
    user.Click("PlayerSkillButton/ButtonCollider");
    RunFrames(5, kFrame);
    // The click alone doesn't select the skill, since its target is still missing.
    EXPECT_FALSE(battle.Hud().HasSelected(1));

    const Combatant& fox = *battle.Driver().GetCombatant({1, 1});
    // Aims 0.9 above the fighter's origin, at the body instead of the ground at its feet.
    const Vec2 place = Camera::GetMain()->WorldToScreen(fox.OriginPosition() + Vec3(0, 0.9f, 0));
    // The press is held for some frames and then released, as a real tap would be; afterwards the
    // challenge appears.
    GetInput().PressMouse(place);
    RunFrames(5, kFrame);
    GetInput().Release(Input::kMouse);
    RunFrames(2, kFrame);
    ASSERT_TRUE(battle.Hud().QuickTime->IsQteShow());

    game.Answer("/combat/setSkill", Table{});
    game.TakeRequests();
    // The choice must still be open before each of the four drags. So the drag to the right, the
    // short one and the first long one to the left don't complete the challenge, and the last one
    // does.
    for (const float distance : {150.f, -60.f, -150.f, -150.f}) {
        EXPECT_FALSE(battle.Hud().IsRequestSend());
        user.Drag("QuickTime/Swipe", {distance, 0});
    }
    RunFramesUntil([&] { return battle.Hud().IsRequestSend() && practice::GameServer::IsIdle(); });
    const auto requests = game.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);
    // The default of -1 makes a missing path fail, as it matches no index.
    EXPECT_EQ(Dot::Integer("skills[0].targetList[0].combatant", requests[0].data, -1), 1);
    EXPECT_EQ(Dot::Integer("skills[0].skillIndex", requests[0].data, -1), 1);
}

// Takes one battle through events that stop the turn until someone outside calls back. The hooks
// catch that callback in `finish`, and the test decides when to call it. It then covers two
// conversations at once, a battle stopped during one, a guide step that isn't due and an event
// that quits.
TEST_F(TreeBattle, ConversationsAndGuideStepsHoldTheBattle) {
    BeginWithoutSimulator();
    CombatEventReceiver& driver = battle.Driver();
    Delegate<void()> finish;
    GuideHooks& hooks = GetGuideHooks();
    GetStoryHooks().playDialogue = [&](int32_t, const Delegate<void()>& onFinish) { finish = onFinish; };
    // A guide event holds the battle only if it names the current step, so 7 is due and 8, further
    // down, isn't.
    hooks.getCurrentStepId = [] { return 7; };
    hooks.executeControllers = [&](SceneObject&, const Delegate<void()>& onFinish) {
        finish = onFinish;
        return true;
    };

    // Begins with a comma, as it always follows another event. It is what the stopped battle has
    // next.
    const std::string strike = R"(, {"type": "skill", "skill_id": 11101, "sender": {"team": 0, "combatant": 0},
        "target": {"team": 1, "combatant": 0}, "targets": [{"team": 1, "combatant": 0}], "effects": []})";
    const std::pair<std::string, BattleState> cases[] = {
        {R"({"type": "conversation", "conversationGroupId": 3, "pauseAnimation": true})", BattleState::Conversation},
        {R"({"type": "guide", "guide": 7, "waitingGuideFinish": true})", BattleState::Guide}};
    for (const auto& [event, state] : cases) {
        // Play can't be used here, as it waits for the end of the turn, which can't come before
        // `finish` is called.
        driver.OnCombatEventListReceived(QZ::JSON::Parse(R"({"combat": {"action_list": [)" + event + strike + "]}}"));
        PlayUntil([&] { return driver.State() == state; });
        // For 2.5 seconds nothing may move the driver on, since the callback hasn't been called.
        RunFrames(50, kFrame);
        EXPECT_EQ(driver.State(), state);
        const auto stop = GuidedBattle::Current()->GetStop();
        ASSERT_TRUE(stop);
        // The strike has no timing of its own, so it is the next link of the chain and thus the
        // first child of the held event.
        EXPECT_TRUE(stop->event.children.at(0).isSkill);
        EXPECT_EQ(stop->event.children[0].target, (GuidedBattle::Place{1, 0}));
        // Empties `finish` before calling the old value, so that a later check sees only a
        // callback stored since then.
        std::exchange(finish, {})();
        PlayUntil([&] { return driver.LastEventMsgSent(); });
    }
    const auto& animator = driver.GetCombatant({0, 0})->GetAnimator();
    // Two conversations at once: the turn ends with the later end.
    const std::string second = R"(, {"type": "conversation", "conversationGroupId": 4, "timing": "on_start"})";
    driver.OnCombatEventListReceived(
        QZ::JSON::Parse(R"({"combat": {"action_list": [)" + cases[0].first + second + "]}}"));
    PlayUntil([&] { return bool(finish); });
    // Keeps the first callback, as the second conversation stores its own in the same variable.
    // The second is then ended first, and the turn must still wait for the first.
    const auto finishFirst = std::exchange(finish, {});
    PlayUntil([&] { return bool(finish); });
    std::exchange(finish, {})();
    RunFrames(50, kFrame);
    EXPECT_FALSE(driver.LastEventMsgSent());
    finishFirst();
    RunFrames(50, kFrame);
    EXPECT_TRUE(driver.LastEventMsgSent());
    EXPECT_GT(animator.speed, 0);

    // The end of a battle unfreezes the fighters of a conversation, whose own end comes too late.
    driver.OnCombatEventListReceived(
        QZ::JSON::Parse(R"({"combat": {"action_list": [)" + cases[0].first + strike + "]}}"));
    PlayUntil([&] { return driver.State() == BattleState::Conversation; });
    EXPECT_EQ(animator.speed, 0);
    driver.StopCombat();
    EXPECT_GT(animator.speed, 0);
    // Must do nothing: a late callback that still had an effect could take the driver out of
    // BattleOver.
    std::exchange(finish, {})();
    EXPECT_EQ(driver.State(), BattleState::BattleOver);
    // Makes the stopped driver ready for the events below.
    driver.InitCombat();

    // This step isn't due.
    Play(R"({"type": "guide", "guide": 8, "waitingGuideFinish": true})");
    // Play has come to its end and no callback was stored, so the guide's controllers weren't even
    // asked.
    EXPECT_FALSE(finish);

    std::string destination;
    EventManager::AddListener<CombatViewTransitionEvent>({&ui, [&](auto& event) { destination = event.Destination; }});
    driver.OnCombatEventListReceived(
        QZ::JSON::Parse(R"({"combat": {"action_list": [{"type": "quit"})" + strike + "]}}"));
    PlayUntil([&] { return !destination.empty(); });
    // Gives the strike behind the quit event a second in which it could wrongly start; the state
    // must stay BattleOver.
    RunFrames(20, kFrame);
    EXPECT_EQ(destination, "MainLandView");
    EXPECT_EQ(driver.State(), BattleState::BattleOver);
}

// Pauses with two of the four fighters on the stage. Resuming must bring the other two at once,
// without a frame in between, and the HUD must still become ready.
TEST_F(TreeBattle, APauseDuringTheEntranceEndsIt) {
    battle.Begin(ui.GetSceneObject());
    PlayUntil([&] { return battle.Driver().GetCombatants().size() == 2; });
    game.Answer("/combat/resume", Table{});
    battle.Driver().PauseCombat();
    battle.Driver().ResumeCombat();
    EXPECT_EQ(battle.Driver().GetCombatants().size(), 4u);
    PlayUntil([&] { return battle.Hud().Ready(); });
    RunFramesUntil([&] { return !CombatLogic::Instance().Paused; });
    // Each fighter must stand at its own place, less than 1 away from its parent's origin, and not
    // somewhere on the way in.
    for (const Combatant* fighter : battle.Driver().GetCombatants())
        EXPECT_LT(glm::length(fighter->GetSceneObject().GetLocalPosition()), 1);
}

using StageMarkers = SceneTest;

// Showing a marker again must not restart its fade: after 0.6 it stays at an opacity of 0.6. It is
// switched off only when it has faded out, so the first 0.6 after Hide leaves it active and the
// second doesn't.
TEST_F(StageMarkers, FadeInAndOut) {
    auto& material = NewAsset<Material>("Marker");
    SceneObject& marker = SceneObject::Create("Marker");
    marker.Add<MeshRenderer>().sharedMaterials = {&material};
    marker.SetActive(false);
    // A marker may be missing; the null one must be passed over.
    const StageIndicators::Objects markers{&marker, nullptr};
    StageIndicators fading;
    fading.Show(markers);
    fading.Update(markers, 0.6f);
    fading.Show(markers);
    EXPECT_NEAR(material.GetColour().a, 0.6f, 0.01f);
    fading.Update(markers, 0.6f);
    fading.Hide(markers);
    fading.Update(markers, 0.6f);
    EXPECT_TRUE(marker.IsActive());
    fading.Update(markers, 0.6f);
    EXPECT_FALSE(marker.IsActive());
}

class TurnListParsing : public SceneTest {
protected:
    /// Each event by its number, with its parent's: the conversations' ids and the skills'. 0 stands for sync events.
    static std::string Show(const CombatEventTree& node) {
        // Goes depth first, with the children in the order they were added, and puts a space after
        // each entry. A root with one conversation 1 below it prints as "1<0 ".
        std::string text;
        for (const auto& child : node.GetChildren()) text += NameOf(*child) + "<" + NameOf(node) + " " + Show(*child);
        return text;
    }
    static std::string NameOf(const CombatEventTree& node) {
        if (const auto* talk = dynamic_cast<const CombatConversationEvent*>(node.Event.get()))
            return ToText(talk->ConversationGroupId);
        // Anything that isn't a conversation ends up here.
        return "0";
    }
    // What is given as `more` goes inside the braces and so must begin with its own comma.
    static std::string Talk(int id, const std::string& more = "") {
        return R"({"type": "conversation", "conversationGroupId": )" + std::to_string(id) + more + "}";
    }
    // Fills only the action list. The other two are missing, so they add nothing but their closing
    // sync events.
    void Append(const std::string& actions) {
        TurnLists::Append(turn, QZ::JSON::Parse(R"({"combat": {"action_list": [)" + actions + "]}}"));
    }

    // The root of the turn. Null makes the next Append start a new one, so a test with several
    // cases resets it first.
    CombatEventTree::Node turn;
};

// In the second case, event 2 hangs on 1 by its offset of -1. Event 3 counts from 2: -3 goes up
// two steps, past 1, to the sync event. Both have a timing of their own, so the closing sync event
// still follows 1. In the third case, 2 is part of the chain but goes one step above 1.
TEST_F(TurnListParsing, OffsetsCountFromTheEventBefore) {
    const std::string timed = R"(, "timing": "on_end", "parent": )";
    const std::pair<std::string, const char*> cases[] = {
        {Talk(1) + "," + Talk(2), "0<0 1<0 2<1 0<2 0<0 "},
        {Talk(1) + "," + Talk(2, timed + "-1") + "," + Talk(3, timed + "-3"), "0<0 1<0 2<1 0<1 0<0 3<0 "},
        {Talk(1) + "," + Talk(2, R"(, "parent": -2)"), "0<0 1<0 2<0 0<2 0<0 "},
    };
    for (const auto& [actions, tree] : cases) {
        turn = nullptr;
        Append(actions);
        EXPECT_EQ(Show(*turn), tree);
    }
}

// Both inputs are just over the limit of 1000: a list of 1002 events and a single event with 1001
// effects. Each is refused as a whole, which leaves the root and the sync event of the empty list
// before.
TEST_F(TurnListParsing, EndlessListsAreRefused) {
    std::string talks = Talk(0), effects;
    for (int i = 0; i <= 1000; ++i) {
        talks += "," + Talk(i);
        effects += (i > 0 ? "," : "") + (R"({"type": "heal", "timing": "on_end", "parent": )" + std::to_string(i - 1)) +
                   R"(, "heal": 1, "show": 1, "target": {"team": 0, "combatant": 0}})";
    }
    for (const std::string& actions : {talks, R"({"type": "sync", "effects": [)" + effects + "]}"}) {
        turn = nullptr;
        Append(actions);
        EXPECT_EQ(Show(*turn), "0<0 ");
        EXPECT_THAT(TakeErrors(), Contains(HasSubstr("are too many")));
    }
}

// The second message goes on from the end of the chain while the turn isn't done. Its broken
// second event stops the parsing: 2 stays, 3 is never read, and no sync event closes the list.
// Once the root is done, the next message gets a new root.
TEST_F(TurnListParsing, LaterListsFollowATurnThatStillPlays) {
    Append(Talk(1));
    const auto first = turn;
    Append(Talk(2) + R"(, {"type": "conversation"}, )" + Talk(3));
    EXPECT_EQ(turn, first);
    EXPECT_EQ(Show(*turn), "0<0 1<0 0<1 0<0 0<0 2<0 ");
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("parse action list failed")));
    turn->TreeState = CombatEventTreeState::DONE;
    Append(Talk(4));
    EXPECT_NE(turn, first);
}

}  // namespace

/// Plays up to the player's first choice. With a type, the first skill has that challenge.
static void LeadToChoice(SceneObject& uiRoot, const std::string& quickTimeType = "") {
    // One battle serves all tours and outlives each of them, so the former one is ended before the
    // next begins.
    static Global<CannedBattle> battle;
    const Table challenge{{"skillType", quickTimeType},
                          {"qte_a", quickTimeType == "Swipe" ? "up" : "20"},
                          {"qte_b", "50"},
                          {"qte_c", "0"}};
    DataLookupsCache::Instance().CacheData("combat",
                                           Table{{"skillBar", List{Table(), challenge}}, {"qteExpireyDur", 1000}});
    battle->End();
    battle->Begin(uiRoot);
    // Stops after 600 frames, 30 seconds, even if no choice has opened by then.
    for (int frames = 0; frames < 600 && battle->Hud().IsRequestSend(); ++frames) RunFrame(kFrame);
}

TOUR(CombatTreeHud) {
    Spare("ChatButton"), LeadToChoice(ui.GetSceneObject());
}
TOUR(CombatTreeHud, Swipe) {
    // The press opens the challenge of the skill, which stays on the screen because nobody swipes.
    Spare("ChatButton"), LeadToChoice(ui.GetSceneObject(), "Swipe"), Press("PlayerSkillButton/ButtonCollider");
}
TOUR(CombatTreeHud, Circle) {
    Spare("ChatButton"), LeadToChoice(ui.GetSceneObject(), "Circle"), Press("PlayerSkillButton/ButtonCollider");
}

}  // namespace game
