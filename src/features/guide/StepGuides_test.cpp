/*
 * Runs the steps of the forced and the open guide on a small made-up screen and checks what each
 * one marks, blocks and cleans up. A test loads a chain with SetChain, activates the forced guide
 * and calls ExcuteEx, as a screen would; it then clicks through the hole or raises the event the
 * step waits for. The buttons A and B append their names to clicks, which shows where the touches
 * arrived. The battle lessons find their fight in SmallBattle, which registers itself as the
 * current one.
 */
#include "characters/looks/CharacterColorScale.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "features/guide/MengBanController.h"
#include "features/guide/OpenGuideManager.h"
#include "features/guide/battle/BattleLessons.h"
#include "features/guide/battle/DoubleHitGuideHelp.h"
#include "features/guide/steps/ScreenSteps.h"
#include "features/story/DialoguePlayUtil.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "shell/events/EventManager.h"
#include "shell/events/TouchEvents.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

class StepGuides : public GameTest {
protected:
    StepGuides() : GameTest(AllManagers()) {
        // The buttons lie 400 units apart, so a hole over one leaves the other covered by the
        // mask.
        for (const auto& [name, y] : {std::pair("A", 200), std::pair("B", -200)}) {
            SceneObject& button = SceneObject::Create(name, &screen);
            button.SetLocalPosition({0, y, 0});
            button.Add<Widget>();
            FitCollider(button);
            button.Add<Button>().onClick.Add([this, name] { clicks += name; });
        }
    }

    /// Loads rows, which are numbered and linked in this order, and dialogue 7. Common fields are filled in.
    static void SetChain(const std::vector<std::string>& rows) {
        std::string table;
        for (size_t i = 0; i < rows.size(); ++i) {
            // For two rows this gives guide_id 1 with fore_id 0 and next_id 2, then guide_id 2
            // with fore_id 1 and next_id 0. A 0 marks the end of the chain on either side.
            table += Format(R"({0}{{"guide_id": {1}, "fore_id": {2}, "next_id": {3}, "view": "Camp", {4}}})",
                            i ? "," : "", i + 1, i, i + 1 < rows.size() ? i + 2 : 0, rows[i]);
        }
        DeliverTables("Guide",
                      R"({"dialogue": [{"dialogue_id": 7, "step_id": 1, "step_num": 1}], "guide": [)" + table + "]}");
    }
    // Returns the fields without braces, so that a test can append more of them, such as a task_id
    // or a parameter. Type 1 is a forced row and 0 an open one.
    static std::string Row(int type, const std::string& target, const std::string& trigger,
                           const std::string& step = "default", int rollback = 0) {
        return Format(
            R"("type": {0}, "level": 30, "target_path": "{1}", "trigger_type": "{2}", "excute_type": "{3}", "rollback_id": {4})",
            type, target, trigger, step, rollback);
    }
    /// Runs a single forced step. Some need a moment to begin.
    void BeginStep(const std::string& target, const std::string& step) {
        // The row is the whole chain, so GuideState() turning false shows that the step has
        // finished.
        SetChain({Row(1, target, "now", step)});
        forced.Activate(1);
        forced.ExcuteEx(screen);
        user.Wait(1);
    }
    void Click(std::string_view path) {
        // Outlasts the tenth of a second for which OpenGuideManager blocks input when a screen
        // asks for a step.
        user.Wait(0.5f);
        user.Click(path);
    }

    // These members are initialized before the body of the constructor runs, which already needs
    // the screen as the parent of its buttons.
    SceneObject& screen = SceneObject::Create("CampView", ui.hudStaticContainer.Get());
    GuideManager& forced = GuideManager::Instance();
    OpenGuideManager& open = OpenGuideManager::Instance();
    std::string clicks;
};

TEST_F(StepGuides, ForcedStepsLeadIntoOpenOnesWhichRollBack) {
    // Rows 1 to 3 are forced, 4 and 5 open. Row 4 is the save point of both open ones.
    SetChain({Row(1, "A", "now"), Row(1, "", "now", "ComboSkillStateGuideStep"), Row(1, "B", "late_2"),
              Row(0, "A", "now", "default", 4), Row(0, "B", "now", "default", 4)});
    // The chain is loaded, but nothing may start before Activate.
    EXPECT_FALSE(forced.ExcuteEx(screen));
    forced.Activate(1);
    ASSERT_TRUE(forced.ExcuteEx(screen));
    EXPECT_THROW(Click("CampView/B"), std::runtime_error);
    Click("Hole");
    // Row 2 has no target and ends by itself within this time. Row 3 is late_2, so input is
    // blocked until the screen asks again.
    user.Wait(5);
    EXPECT_TRUE(InputBlockerManager::Instance().isBlocking());
    ASSERT_TRUE(forced.ExcuteEx(screen));
    Click("Hole");
    // Each forced button was pressed once, through its hole. Row 4 is an open one, so the forced
    // guide ends here.
    EXPECT_EQ(clicks, "AB");
    EXPECT_FALSE(forced.GuideState());

    // The forced guide has ended, so the same call now starts the open one. It only highlights A,
    // which can therefore be clicked directly.
    forced.ExcuteEx(screen);
    Click("CampView/A");
    // Row 5 has the trigger "now" and has marked B without another call from the screen.
    EXPECT_NE(screen.FindPath("B/GuidFx"), nullptr);
    // A different screen asks while row 5 is unfinished, so its highlight goes and the guide
    // returns to its save point, row 4.
    forced.ExcuteEx(SceneObject::Create("Elsewhere"));
    EXPECT_EQ(screen.FindPath("B/GuidFx"), nullptr);
    EXPECT_EQ(open.StepCurrentId(), 4);
}

TEST_F(StepGuides, OutgrowingTheGuideLiftsItsBlock) {
    SetChain({Row(1, "A", "now"), Row(1, "B", "late_2")});
    forced.Activate(1);
    forced.ExcuteEx(screen);
    // Finishing row 1 leaves input blocked, since row 2 is late_2 and waits for the screen.
    Click("Hole");
    // The rows are for level 30. At 31 the guide has nothing more to offer and must lift the block
    // it has left, or B couldn't be clicked below.
    DataLookupsCache::Instance().CacheData("level", 31);
    EXPECT_FALSE(forced.ExcuteEx(screen));
    Click("CampView/B");
    EXPECT_EQ(clicks, "AB");
}

TEST_F(StepGuides, ALostCampaignLeadsBackToTheStepBeforeIt) {
    // Both rows are their own save points, so an ordinary roll-back from 2 would stay at 2. The
    // appended task_id makes row 2 depend on the state of task 1003.
    SetChain({Row(1, "A", "now", "default", 1), Row(1, "B", "now", "default", 2) + R"(, "task_id": "1003=0")"});
    forced.Activate(1);
    forced.ExcuteEx(screen);
    Click("Hole");
    EXPECT_EQ(forced.StepCurrentId(), 2);
    DataLookupsCache::Instance().CacheData("tasks.1003.state", "abandon");
    forced.FixCampaginDefeatGuide();
    EXPECT_EQ(forced.StepCurrentId(), 1);
    ASSERT_TRUE(forced.ExcuteEx(screen));
    Click("Hole");
    // The second A shows that the hole was over the earlier button again; B was never pressed.
    EXPECT_EQ(clicks, "AA");
}

TEST_F(StepGuides, ADragStepWaitsForItsEvent) {
    SetChain({Row(1, "A", "now", "SwepPartnerGuideStep")});
    forced.Activate(1);
    forced.ExcuteEx(screen);
    // The click only brings up the drag hint. The step goes on until the event reports the swap.
    Click("Hole");
    EXPECT_TRUE(MengBanController::Instance().m_DragFx->IsActiveInTree());
    EventManager::Raise(SwepPartnerGuideOverEvent());
    EXPECT_FALSE(forced.GuideState());
    // Asks for the object's own flag: within a closed mask, IsActiveInTree would be false even if
    // the hint had been left on.
    EXPECT_FALSE(MengBanController::Instance().m_DragFx->IsActive());
}

TEST_F(StepGuides, EachStepMarksItsOwnPartOfTheTargetAndFreesItAfterwards) {
    SceneObject& row = SceneObject::Create("Row", &screen);
    for (const std::string name : {"0", "1", "2", "Btn"}) {
        SceneObject& part = SceneObject::Create(name, &row);
        part.Add<Widget>();
        part.Add<Button>();
        // The parts report the press, unlike A and B, which report the click of their Button.
        part.Add<EventTrigger>().onPress.Add([this, name] { clicks += name; });
    }
    const Button& neighbour = *row.FindPath("Btn")->Get<Button>();
    // The chapter steps get the whole row and mark its child 0, 1 or 2. The last step gets the
    // part itself, and disables the button beside it while it runs.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"ChapterGuideStep", "Row", "0"},
        {"ChapterGuideStep2", "Row", "1"},
        {"ChapterGuideStep3", "Row", "2"},
        {"SmallPartnerCallGuideStep", "Row/1", "1"},
    };
    for (const auto& [step, target, marked] : cases) {
        clicks.clear();
        SetChain({Row(1, target, "now", step)});
        forced.Activate(1);
        ASSERT_TRUE(forced.ExcuteEx(screen)) << step;
        EXPECT_EQ(neighbour.IsEnabled(), std::string_view(step) != "SmallPartnerCallGuideStep") << step;
        Click("Hole");
        EXPECT_EQ(clicks, marked) << step;
        EXPECT_FALSE(forced.GuideState()) << step;
        // The cases share one row, so a button left disabled would also spoil the next round.
        EXPECT_TRUE(neighbour.IsEnabled()) << step;
    }
}

TEST_F(StepGuides, APinchStepEndsWithAnyTouchAndLeavesNoBlock) {
    BeginStep("", "PinchGuideStep");
    EXPECT_TRUE(InputBlockerManager::Instance().isBlocking());
    // Raised directly, because the step blocks input and has no hole to click.
    EventManager::Raise(TwoFingerTouchStartEvent(Vec3(0), Vec3(90, 0, 0)));
    user.Wait(1);
    EXPECT_FALSE(forced.GuideState());
    EXPECT_FALSE(InputBlockerManager::Instance().isBlocking());
}

TEST_F(StepGuides, ConditionsWantExactCounts) {
    // The player owns exactly two pieces of item 77, which the item conditions below refer to.
    GetPlayerData().Set("inventory", Table{{"1", Table{{"economy_id", "77"}, {"num", 2}}}});
    // An open row ignores the level that stops a forced one. A task the player doesn't have counts
    // as state 0, and a task_id without "=" is never met. Among the items, an empty entry beside a
    // fulfilled one does no harm, but an unknown type, a type that isn't text, or a BuddyWork with
    // only an empty entry fails.
    const std::pair<GuideStepData, bool> cases[] = {
        {{.type = 1, .level = 29}, false},
        {{.type = 0, .level = 29}, true},
        {{.level = -1, .task_id = "1003=0"}, true},
        {{.level = -1, .task_id = "1003=1"}, false},
        {{.level = -1, .task_id = "1003"}, false},
        {{.items = R"([{"type": "HaveEconomy", "items": [{"id": "77", "num": 2}, {}]}])"}, true},
        {{.items = R"([{"type": "Luck"}, {"type": 1, "items": [{"id": "77"}]}])"}, false},
        {{.items = R"([{"type": "EquipLoad", "items": [{"id": "77"}]}])"}, false},
        {{.items = R"([{"type": "BuddyWork", "items": [{}]}])"}, false},
    };
    for (const auto& [row, isMet] : cases) EXPECT_EQ(row.EnoughCondition(), isMet) << row.task_id << row.items;
}

/// Two fighters against one, paused before the first one attacks the enemy.
struct SmallBattle final : Tracked, GuidedBattle {
    SmallBattle() {
        // The order fixes the indexes used in the tests: 0 and 1 are the two fighters of team 0,
        // and 2 is the enemy.
        for (const Place place : {Place{0, 0}, Place{0, 1}, Place{1, 0}}) {
            fighters.push_back({place, &SceneObject::Create("Fighter"), Vec3(place.team, 0, place.slot)});
            fighters.back().body->Add<CharacterColorScale>();
        }
        // The steps look the battle up here, so it must exist before a test begins the step.
        Current() = this;
    }
    bool IsDimmed(size_t index) const { return fighters[index].body->Get<CharacterColorScale>()->IsIrrelevance; }

    int32_t GetDefenderWave() const override { return 1; }
    int32_t GetTurn() const override { return 1; }
    std::vector<Fighter> GetFighters() const override { return fighters; }
    // The attack of fighter 0 on the enemy lies two levels below the stopped event, and the combo
    // of fighter 1 below its parent. The involved places decide who stays bright: the attack
    // lesson dims fighter 1, the combo lesson fighter 0.
    std::optional<Stop> GetStop() const override {
        const Event attack{.isSkill = true, .target = {1, 0}, .involved = {{0, 0}, {1, 0}}};
        const Event combo{.isSkill = true, .isAutomatic = false, .involved = {{0, 1}, {1, 0}}};
        return Stop{.event = {.children = {Event{.children = {attack}}}}, .parent = {.children = {combo}}};
    }
    Skill GetSkill(const SceneObject&) const override { return {}; }
    // One answer for whichever fighter is asked about; a test sets it to make the choice.
    bool HasChosen(const SceneObject&) const override { return hasChosen; }
    SceneObject* GetLastSkillTip() const override { return skillTip; }
    Countdown GetCountdown() const override { return countdown; }
    void SetWaitingEndTime(double time) override { countdown.waitingEndTime = time; }
    void RestartCountdown(int32_t seconds) override { countdown.totalSeconds = seconds; }
    void ClearSkillGuide() override {}
    void PauseCombat() override { isPaused = true; }
    void ResumeCombat() override { isPaused = false; }

    std::vector<Fighter> fighters;
    SceneObject* skillTip = nullptr;
    // Neither value is 0, so a test can tell a held countdown, whose waitingEndTime is 0, from a
    // restored one.
    Countdown countdown{.totalSeconds = 30, .waitingEndTime = 9};
    bool hasChosen = false;
    bool isPaused = false;
};

TEST_F(StepGuides, TheAttackLessonDimsBystandersUntilATouch) {
    const SmallBattle battle;
    // The helper sits on the object that the row names as its target, which is where the step gets
    // its ring from.
    SceneObject::Create("Lesson", &screen).Add<NormalAttackHelper>().TargetTipPrefab =
        &SceneObject::CreateTemplate("Ring");
    BeginStep("Lesson", "NormalAttackGuideStep");
    // The test has no stage, so these render settings are missing.
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("FadeRenderSettings")));
    // Fighter 0 and the enemy take part in the attack and stay bright. Only the enemy, as its
    // target, gets the ring.
    EXPECT_FALSE(battle.IsDimmed(0));
    EXPECT_TRUE(battle.IsDimmed(1));
    EXPECT_NE(battle.fighters[2].body->FindPath("Ring"), nullptr);

    // A touch beside the fighters is enough. It must end the step, brighten the bystander and
    // remove the ring.
    Click("CampView/A");
    EXPECT_FALSE(forced.GuideState());
    EXPECT_FALSE(battle.IsDimmed(1));
    EXPECT_EQ(battle.fighters[2].body->FindPath("Ring"), nullptr);
}

TEST_F(StepGuides, TheComboLessonFramesTheSkillsName) {
    SmallBattle battle;
    // Button B takes the place of the label with the skill's name.
    battle.skillTip = screen.FindPath("B");
    SceneObject::Create("Lesson", &screen).Add<ComboSkillHelper>();
    // The enemy is already dim before the lesson, which may only undo its own dimming.
    battle.fighters[2].body->Get<CharacterColorScale>()->SetIrrelevance(true);
    BeginStep("Lesson", "ComboSkillHudGuideStep");
    const auto& mask = MengBanController::Instance();
    EXPECT_TRUE(battle.IsDimmed(0));
    EXPECT_FALSE(battle.IsDimmed(1));
    // The frame of the hole must lie on the label, wherever that is on the screen.
    EXPECT_EQ(mask.m_Middle->GetSceneObject().GetPosition(), battle.skillTip->GetPosition());

    user.Click("CampView/B");
    user.Wait(0.2f);
    EXPECT_FALSE(forced.GuideState());
    EXPECT_FALSE(battle.IsDimmed(0));
    EXPECT_TRUE(battle.IsDimmed(2)) << "something else has dimmed this one";
    EXPECT_FALSE(mask.IsOpen());
    // The object that the step has put under the label must be gone too.
    EXPECT_EQ(battle.skillTip->FindPath("Wrapper"), nullptr);
}

TEST_F(StepGuides, TheTargetLessonHoldsTheTurnUntilTheChoice) {
    SmallBattle battle;
    // For this step, the target path is also the fighter's slot.
    SceneObject::Create("0", &screen).Add<SelectTargetHelper>().ButtonController = &screen;
    BeginStep("0", "TargetSelectGuideStep");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("FadeRenderSettings")));
    EXPECT_TRUE(battle.IsDimmed(0));
    EXPECT_FALSE(battle.IsDimmed(2));
    // The turn is held by setting the end of the waiting time to 0, and the step is still running
    // a second after its start.
    EXPECT_EQ(battle.countdown.waitingEndTime, 0);
    EXPECT_TRUE(forced.GuideState());

    // No event reports the choice. The step has to notice the changed answer of HasChosen, hence
    // the short wait.
    battle.hasChosen = true;
    user.Wait(0.2f);
    EXPECT_FALSE(forced.GuideState());
    EXPECT_FALSE(battle.IsDimmed(0));
}

TEST_F(StepGuides, TheBattleWaitsWhileAThreatIsPointedOut) {
    SmallBattle battle;
    // The step has no target path; it finds the enemy to point out by this flag.
    battle.fighters[2].isThreatening = true;
    BeginStep("", "HighThretenGuideStep");
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("FadeRenderSettings")));
    EXPECT_TRUE(battle.isPaused);
    EXPECT_TRUE(battle.IsDimmed(1));

    // A click on the tip must end the step, resume the fight and brighten the bystander together.
    user.Click("ThreatTip");
    EXPECT_FALSE(forced.GuideState());
    EXPECT_FALSE(battle.isPaused);
    EXPECT_FALSE(battle.IsDimmed(1));
}

TEST_F(StepGuides, ADialogueInBattleFreezesTheCountdown) {
    SmallBattle battle;
    // The first row takes its dialogue from this component, the second from its own parameter.
    // Both play dialogue 7.
    screen.FindPath("A")->Add<ConversationGuideHelper>().ConversationId = 7;
    SetChain({Row(1, "A", "now", "CombatConversationGuideStep"),
              Row(1, "B", "now", "ConversationGuideStep") + R"(, "parameter": "7")"});
    forced.Activate(1);
    forced.ExcuteEx(screen);
    EXPECT_TRUE(DialoguePlayUtil::State());
    EXPECT_EQ(battle.countdown.waitingEndTime, 0);
    DialoguePlayUtil::FinishDialogue();
    // The second dialogue is already running here, so this also shows that a plain
    // ConversationGuideStep leaves the countdown alone.
    EXPECT_EQ(battle.countdown.waitingEndTime, 9);
    EXPECT_EQ(battle.countdown.totalSeconds, 30);

    // Row 2 has the trigger "now" and starts within FinishDialogue, without a frame in between.
    EXPECT_TRUE(DialoguePlayUtil::State());
    DialoguePlayUtil::FinishDialogue();
    EXPECT_FALSE(forced.GuideState());

    forced.Activate(1);
    forced.ExcuteEx(screen);
    EXPECT_EQ(battle.countdown.waitingEndTime, 0);
    // Jumping away leaves the first step with its dialogue unfinished. The countdown must be
    // restored on this way out as well.
    forced.JumpTo(2);
    EXPECT_EQ(battle.countdown.waitingEndTime, 9);
}

TEST_F(StepGuides, ThePartnerSwapEndsTheDoubleHitLessonOnlyWithoutHits) {
    auto& helper = screen.FindPath("A")->Add<DoubleHitGuideHelp>();
    // The lesson disables these colliders while it runs, so B can't be pressed during it.
    helper.mColliders = {screen.FindPath("B")->Get<BoxCollider>()};
    for (const std::string hits : {"0", "1"}) {
        // The parameter holds the number of hits and the step to jump to, here "0,7" and "1,7".
        // Step 7 isn't part of the chain; only the value read from the text is checked.
        SetChain({Row(1, "A", "now", "DoubleHitGuideStep") + R"(, "parameter": ")" + hits + R"(,7")"});
        forced.Activate(1);
        forced.ExcuteEx(screen);
        EXPECT_EQ(DoubleHitGuideHelp::JumpToGuideId(), 7);
        EXPECT_FALSE(helper.mColliders[0]->IsEnabled());
        EventManager::Raise(SwepPartnerGuideOverEvent());
        // With "0" the swap ends the lesson and the collider works again. With "1" a hit is still
        // awaited, so the lesson runs on and keeps it disabled. That round comes last because it
        // leaves the lesson running.
        EXPECT_EQ(DoubleHitGuideHelp::Running(), hits == "1");
        EXPECT_EQ(helper.mColliders[0]->IsEnabled(), hits == "0");
    }
}

}  // namespace
}  // namespace game
