/*
 * Places the dungeon HUD's prefabs on a test screen and drives them with simulated frames, made-up
 * figures and direct calls. The tests cover fades, scrolling text, notifications, health displays,
 * damage numbers, cast feedback, the objective ticker and tooltips, as well as the lookup of
 * scenes and of the HUD container. Most of them check a state in the middle of a movement, so the
 * frame lengths and waiting times belong to the expected values.
 */
#include "characters/abilities/Ability.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "content/texts/Localizer.h"
#include "dungeon/hud/fight/DamageFlashLogic.h"
#include "dungeon/hud/fight/DamageTextHUDLogic.h"
#include "dungeon/hud/fight/GestureFeedbackHUDLogic.h"
#include "dungeon/hud/fight/HUDContainer.h"
#include "dungeon/hud/fight/HealthBar.h"
#include "dungeon/hud/fight/HealthBarLogic.h"
#include "dungeon/hud/fight/TooltipController.h"
#include "dungeon/hud/story/GeneralNotificationHUDLogic.h"
#include "dungeon/hud/story/ObjectiveTickerHUDLogic.h"
#include "dungeon/hud/story/OpaqueScreenHUDLogic.h"
#include "dungeon/hud/story/ScrollingTextHUDLogic.h"
#include "dungeon/hud/tutorial/GlobalUIData.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/TextureWidget.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "shell/events/LevelEvents.h"
#include "ui/testing/ScreenTest.h"

namespace game {
namespace {

using testing::ElementsAre;

class HudTest : public ScreenTest {
protected:
    // Some tests compare displayed English text, so the texts are loaded before a prefab is
    // placed.
    HudTest() { QZ::Localizer::LoadAllFromResources(QZ::Language::English, true); }

    SceneObject& Place(const std::string& path) { return *ui.LoadAndPlace(path, eUIType::None); }
    // Runs 20 frames for each second, so 0.6 becomes 12 frames. Rounding keeps a product such as
    // 2.2 * 20 from losing a frame to float error.
    static void Wait(float seconds) { RunFrames(static_cast<int>(std::lround(seconds * 20)), 0.05f); }

    /// A figure with 100 hit points.
    static StatsComponent& AddFigure(const char* name, SceneObject* parent = nullptr) {
        auto& stats = SceneObject::Create(name, parent).Add<StatsComponent>();
        stats.LocalOnly = true;
        stats.Initialize(NewAsset<CharacterModel>("figure"));
        stats.MaxHitPoints.SetBaseValue(100);
        // Comes after the maximum is set, so that the figure starts with all of its 100 points.
        stats.ResetHealth();
        RunFrame(0.05f);
        return stats;
    }
    // Sets the value and then raises the change event by hand, so the displays that listen to it
    // react without a real hit.
    static void SetHealth(StatsComponent& stats, float health) {
        stats.GetHealthResource()->ForceSetValue(health);
        stats.onHitPointsChange(health, false);
    }
};

TEST_F(HudTest, AFaderTurnsRoundWithoutAJump) {
    auto& sprite = SceneObject::Create("sprite", &ui.GetSceneObject()).Add<TextureWidget>();
    SpriteFader fader(&sprite);
    const auto pass = [&](float seconds) {
        // Spreads the time over eight frames and updates the fader after each, as the fader
        // doesn't run by itself.
        for (int i = 0; i < 8; ++i) RunFrame(seconds / 8), fader.Update();
    };
    EXPECT_FALSE(sprite.GetSceneObject().IsActive());
    fader.FadeToOpaque(2);
    pass(0.5f);
    // A quarter of the two seconds has passed, which gives an alpha of 0.25.
    EXPECT_NEAR(sprite.GetAlpha(), 0.25f, 0.01f);
    fader.FadeToTransparent(1);
    // A full fade would take 1 second, but just 0.25 of the alpha is left to remove, so 0.25
    // seconds remain. The 0.3 that follow are enough to finish.
    EXPECT_NEAR(fader.CalculateFadeTimeRemaining(), 0.25f, 0.01f);
    pass(0.3f);
    EXPECT_FALSE(fader.IsActive());

    fader.FadeToOpaque(2);
    pass(1);
    // Half is done when the duration changes from 2 to 4 seconds, so the other half takes 0.5 * 4
    // = 2 seconds.
    fader.FadeToOpaque(4);
    fader.Update();
    EXPECT_NEAR(sprite.GetAlpha(), 0.5f, 0.01f) << "the part that is done stays done";
    EXPECT_NEAR(fader.CalculateFadeTimeRemaining(), 2, 0.01f);
    fader.FadeToTransparent(0);
    EXPECT_EQ(fader.CalculateFadeTimeRemaining(), 0);
    // A duration of 0 takes effect within the call: no frame and no Update come before the check.
    fader.FadeToOpaque(0);
    EXPECT_EQ(sprite.GetAlpha(), 1);
}

TEST_F(HudTest, TheOpaqueScreenTakesTheHudAlong) {
    Place("UI/UI_DungeonOverlays");
    RunFrame(0.05f);
    auto& screen = *OpaqueScreenHUDLogic::Instance();
    EXPECT_FALSE(screen.screenBlocker->IsActive());
    screen.FadeToOpaque(0.5f, true);
    // The HUD is gone as soon as the fade begins, not when the screen has become opaque.
    EXPECT_FALSE(ui.WasShown(eContainers::HUD_Static));
    Wait(0.6f);
    EXPECT_EQ(screen.screenBlocker->Get<Widget>()->GetAlpha(), 1);
    screen.FadeToTransparent(0, true);
    EXPECT_TRUE(ui.WasShown(eContainers::HUD_Static));
    EXPECT_FALSE(screen.screenBlocker->IsActive());
}

TEST_F(HudTest, AStoryScrollsInItsTimeAndTellsHowFarItGot) {
    Place("UI/UI_DungeonOverlays");
    RunFrame(0.05f);
    auto& story = *ScrollingTextHUDLogic::Instance();
    std::vector<float> ends;
    const auto listener = [&](float completion) { ends.push_back(completion); };
    // A text that doesn't exist starts nothing and doesn't call the listener either; the single
    // entry expected further down depends on that.
    EXPECT_FALSE(story.StartScroll("no such text", 10, listener));
    ASSERT_TRUE(story.StartScroll("UI_Modal_NotEnoughStamina_Dungeon", 10, listener));
    Wait(5);
    EXPECT_NEAR(story.CalculateCompletionPerCent(), 50, 1);
    Wait(5.5f);
    EXPECT_FALSE(story.IsActive());
    ASSERT_EQ(ends.size(), 1u);
    // The listener gets a fraction, where 1 is the whole text, while CalculateCompletionPerCent
    // counts to 100.
    EXPECT_GE(ends[0], 1);

    story.StartScroll("UI_Modal_NotEnoughStamina_Dungeon", 10, listener);
    Wait(1);
    story.StartScroll("UI_Modal_SpiritsFull_Dungeon", 10, listener);
    ASSERT_EQ(ends.size(), 2u) << "the former text has ended";
    // One of the ten seconds had passed when the second text replaced the first.
    EXPECT_NEAR(ends[1], 0.1f, 0.01f);
    Wait(3);
    story.EndScroll(2);
    Wait(2.2f);
    ASSERT_EQ(ends.size(), 3u);
    // Three seconds of scrolling and two of fading make 5 of 10 seconds.
    EXPECT_NEAR(ends[2], 0.5f, 0.02f) << "the text rises on while it fades";
    story.StartScroll("UI_Modal_SpiritsFull_Dungeon", 10, listener);
    // Ending without a fade still reports to the listener, within the next frames.
    story.EndScroll(0);
    Wait(0.1f);
    EXPECT_EQ(ends.size(), 4u);
}

TEST_F(HudTest, ANewNotificationRestartsTheTime) {
    Place("UI/UI_DungeonOverlays");
    RunFrame(0.05f);
    auto& banner = *GeneralNotificationHUDLogic::Instance();
    banner.Show("One", 4);
    Wait(3);
    banner.Show("Two", 4);
    // Now 6.5 seconds have passed since the first text but 3.5 since the second. The banner would
    // be gone if the first one's 4 seconds still counted; one more second passes the second one's
    // limit.
    Wait(3.5f);
    EXPECT_TRUE(banner.IsCurrentlyOnScreen());
    EXPECT_EQ(banner.NotificationLabel->Get<Label>()->GetText(), "Two");
    Wait(1);
    EXPECT_FALSE(banner.IsCurrentlyOnScreen());
}

TEST_F(HudTest, TheGaugeFollowsTheLocalPlayersHealth) {
    StatsComponent& stats = AddFigure("player");
    MakeLocalPlayer(stats.GetSceneObject());
    auto& gauge = *Place("UI/UI_DungeonHUD").GetBelow<HealthBarLogic>();
    EventManager::Raise(LevelStartEvent{});
    RunFrame(0.05f);
    EXPECT_EQ(gauge._uiLabel->GetText(), "100 / 100");
    SetHealth(stats, 40);
    // The main slider jumps to 40 / 100 at once, while the other one still shows the former health
    // and glides down after it.
    EXPECT_FLOAT_EQ(gauge.mainUISlider->GetValue(), 0.4f);
    EXPECT_EQ(gauge.previousUISlider->GetValue(), 1);
    Wait(0.2f);
    EXPECT_GT(gauge.previousUISlider->GetValue(), 0.4f);
    EXPECT_LT(gauge.previousUISlider->GetValue(), 1);
    SetHealth(stats, 0);
    EXPECT_EQ(gauge._uiLabel->GetText(), "R.I.P");
    SetHealth(stats, 100);
    RunFrame(0.05f);
    // After a heal the second slider doesn't glide: one frame later it is up with the main one.
    EXPECT_EQ(gauge.previousUISlider->GetValue(), 1);
}

TEST_F(HudTest, OnlyAWoundedCharacterHasABar) {
    Place("UI/UI_DungeonHUD");
    StatsComponent& stats = AddFigure("imp");
    SceneObject& holder = SceneObject::Create("bar holder", &stats.GetSceneObject());
    // Kept inactive while it is built, so that the health bar has its `ui` before it is enabled.
    holder.SetActive(false);
    SceneObject& bar = SceneObject::Create("bar", &holder);
    bar.Add<ProgressBar>();
    holder.Add<HealthBar>().ui = &bar;
    holder.SetActive(true);
    struct Case {
        float health;
        bool isAlwaysShown, isShown;
    };
    // Full health hides the bar unless it is to be shown at all times, a loss of one point is
    // enough to show it, and at 0 it is hidden even with that setting.
    for (const Case& item : {Case{100, false, false}, {99, false, true}, {100, true, true}, {0, true, false}}) {
        SetHealth(stats, item.health);
        stats.ShowLocalHealthBar = item.isAlwaysShown;
        RunFrames(2, 0.05f);
        EXPECT_EQ(bar.IsActive(), item.isShown) << item.health;
        // A visible bar hangs below the HUD container instead of its character, which is why the
        // checks below matter: neither switching the character off nor destroying it reaches the
        // bar through the tree.
        EXPECT_EQ(bar.GetParent() == HUDContainer::instance(), item.isShown) << item.health;
    }
    SetHealth(stats, 50);
    for (const bool isThere : {true, false, true}) {
        stats.GetSceneObject().SetActive(isThere);
        RunFrame(0.05f);
        EXPECT_EQ(bar.IsActiveInTree(), isThere) << "also for one that went back to its pool";
    }
    // The reference turns null when the bar is destroyed; the plain `bar` couldn't be asked any
    // more.
    const Ref<SceneObject> shown = &bar;
    Destroy(&stats.GetSceneObject());
    RunFrame(0.05f);
    EXPECT_FALSE(shown) << "the bar goes with its character";
}

TEST_F(HudTest, TheScreenFlashesWithEachHit) {
    StatsComponent& stats = AddFigure("player");
    MakeLocalPlayer(stats.GetSceneObject());
    auto& flash = *Place("UI/UI_DungeonHUD").GetBelow<DamageFlashLogic>();
    RunFrame(0.01f);
    const auto alpha = [&] { return flash.GetSceneObject().GetBelow<TextureWidget>()->GetAlpha(); };
    EXPECT_EQ(alpha(), 0);
    SetHealth(stats, 98);
    float highest = 0;
    // Samples 0.4 seconds in steps of 0.01 and keeps the peak, since the flash rises and falls
    // within that time.
    for (int i = 0; i < 40; ++i) RunFrame(0.01f), highest = std::max(highest, alpha());
    // The constant tint of 0.01 lies on top of the flash, so both are added.
    EXPECT_NEAR(highest, 0.52f + 0.01f, 0.04f);
    EXPECT_NEAR(alpha(), 0.01f, 0.001f) << "only the constant tint is left";
    SetHealth(stats, 100);
    RunFrames(5, 0.01f);
    // At full health the constant tint is gone too, so the alpha is exactly 0.
    EXPECT_EQ(alpha(), 0) << "a heal doesn't flash";

    SetHealth(stats, 0);
    RunFrame(0.01f);
    EXPECT_GT(alpha(), 0);
    // The hero is removed in the middle of a flash, so whatever the display remembers of him must
    // not carry over to the next one.
    DestroyNow(&stats.GetSceneObject());
    MakeLocalPlayer(AddFigure("next player").GetSceneObject());
    RunFrames(2, 0.01f);
    EXPECT_EQ(alpha(), 0) << "the next hero is unhurt";
}

TEST_F(HudTest, DamageNumbersAreShownForThePlayersFightsOnly) {
    SceneObject& hud = Place("UI/UI_DungeonHUD");
    StatsComponent& imp = AddFigure("imp");
    auto& numbers = SceneObject::Create("numbers", &imp.GetSceneObject()).Add<DamageTextHUDLogic>();
    RunFrame(0.05f);
    // Searched anew for each check, because the number comes and goes during the test.
    const auto shown = [&] { return hud.FindName("UI_DamageNumber"); };
    // A default hit on a figure that isn't the local player must not show a number.
    numbers.OnTakeDamage(DamageComputation());
    EXPECT_EQ(shown(), nullptr);

    // Both weak and strong are set on purpose: the weak label gets the number and the strong one
    // is off.
    numbers.ShowDamage(12, false, false, false, true, true, eDamageType::Fire);
    ASSERT_TRUE(shown());
    EXPECT_EQ(shown()->FindPath("FloatTransform/Damage_Weak")->Get<Label>()->GetText(), "12");
    EXPECT_FALSE(shown()->FindPath("FloatTransform/Damage_Strong")->IsActive());
    Wait(2);
    EXPECT_EQ(shown(), nullptr) << "it goes back to its pool";
}

TEST_F(HudTest, ARefusedCastIsExplainedWhereThePlayerHasTouched) {
    Place("UI/UI_DungeonHUD");
    const Ref<SceneObject> feedback = GestureFeedbackHUDLogic::CreateGestureFeedback();
    RunFrame(0.05f);
    auto& logic = *feedback->Get<GestureFeedbackHUDLogic>();
    const TapEvent tap(Vec3(0), nullptr, {1, 0, 2});
    // Emptied so that the next check can tell whether Show has written anything.
    logic.labelObject->Get<Label>()->SetText("");
    logic.Show(eCastResult::TargetInvalid, tap);
    EXPECT_EQ(logic.labelObject->Get<Label>()->GetText(), "");
    logic.Show(eCastResult::OnCooldown, tap);
    EXPECT_EQ(logic.labelObject->Get<Label>()->GetText(), "Not\nReady");
    logic.Show(eCastResult::ResourcesWrong, TouchStartEvent(Vec3(0)));
    EXPECT_EQ(logic.labelObject->Get<Label>()->GetText(), "Not\nReady") << "this event casts nothing";
    // The cast position is the third argument of the tap, not the zero vector in the first one.
    EXPECT_EQ(GestureFeedbackHUDLogic::GetCastPosition(tap), Vec3(1, 0, 2));
}

TEST_F(HudTest, TheTickerOpensClosesAndReopens) {
    auto& ticker = *Place("UI/UI_DungeonHUD").GetBelow<ObjectiveTickerHUDLogic>();
    RunFrame(0.05f);
    EXPECT_EQ(ticker.GetState(), TickerState::closed);
    ticker.DoOpen();
    ticker.OnQuestButtonClick();
    EXPECT_EQ(ticker.GetState(), TickerState::opening) << "it can't be closed while it opens";
    Wait(0.5f);
    EXPECT_EQ(ticker.GetState(), TickerState::open);
    ticker.OnQuestButtonClick();
    EXPECT_EQ(ticker.GetState(), TickerState::closing);
    // A request to open during the closing isn't lost. The ticker finishes closing and then opens
    // by itself.
    ticker.DoOpen();
    EXPECT_EQ(ticker.GetState(), TickerState::closingThenReopen);
    // Long enough to finish the closing, yet too short for the opening that follows, so the state
    // in between can be seen.
    Wait(0.4f);
    EXPECT_EQ(ticker.GetState(), TickerState::opening);
    Wait(0.5f);
    ticker.OnQuestButtonClick();
    Wait(0.5f);
    EXPECT_EQ(ticker.GetState(), TickerState::closed);
}

TEST_F(HudTest, ATooltipStandsWhereThereIsRoom) {
    struct Case {
        Vec3 item;
        float x, contentMove;
        bool isFlipped;
    };
    // The tooltip stands 0.8 beside its item: 0.5 - 0.8 = -0.3 to the left, or -0.5 + 0.8 = 0.3 to
    // the right, where the arrow is mirrored. The content moves up or down for items near the
    // edge: the moves of -0.2 at 0.5 and 0.1 at -0.4 both bring the height to 0.3 from the middle,
    // and -0.1 needs none.
    for (const Case& item : {Case{{0.5f, 0.5f, 0}, -0.3f, -0.2f, false},
                             {{-0.5f, -0.1f, 0}, 0.3f, 0, true},
                             {{0.1f, -0.4f, 0}, -0.7f, 0.1f, false}}) {
        auto& tooltip = SceneObject::Create("tooltip").Add<TooltipController>();
        tooltip._tooltipContentObj = &SceneObject::Create("content", &tooltip.GetSceneObject());
        tooltip._tooltipArrow = &SceneObject::Create("arrow", &tooltip.GetSceneObject());
        // Starts on the positive side, so a negative x afterwards proves that the arrow was
        // flipped.
        tooltip._tooltipArrow->SetLocalPosition({0.2f, 0, 0});
        SceneObject& target = SceneObject::Create("item");
        target.SetPosition(item.item);
        tooltip.FixTooltipPosition(target);
        EXPECT_NEAR(tooltip.GetSceneObject().GetPosition().x, item.x, 0.001f);
        EXPECT_NEAR(tooltip._tooltipContentObj->GetLocalPosition().y, item.contentMove, 0.001f);
        EXPECT_EQ(tooltip._tooltipArrow->GetLocalPosition().x < 0, item.isFlipped);
    }
}

TEST_F(HudTest, PartsOfTheUiBelongToScenes) {
    using enum eUISceneType;
    // The scene types are bit flags, so one value can stand for several scenes.
    const auto both = static_cast<eUISceneType>(int(Overworld) | int(Dungeon));
    EXPECT_TRUE(GlobalUIData::IsCurrentScene(Town)) << "there is no game state yet";
    std::optional<eGameState> state;
    GetGameStateHooks().getState = [&] { return state; };
    // A part belongs if the flag of the current state is among its scenes. LoadGame matches
    // neither of the two flags, so the part doesn't belong there.
    for (const auto& [current, scenes, belongs] : {std::tuple{eGameState::Overworld, both, true},
                                                   {eGameState::Dungeon, both, true},
                                                   {eGameState::Dungeon, Overworld, false},
                                                   {eGameState::LoadGame, both, false},
                                                   {eGameState::Dungeon, Town, false}}) {
        state = current;
        EXPECT_EQ(GlobalUIData::IsCurrentScene(scenes), belongs) << ToText(current);
    }
    EXPECT_EQ(GlobalUIData::Instance().GetGestureData(eSlotNumber::None), nullptr);
    // Compares addresses: the result must be the stored entry with index 3, not a copy of it.
    EXPECT_EQ(GlobalUIData::Instance().GetGestureData(eSlotNumber::Ultimate), &GlobalUIData::Instance().gestureData[3]);
}

TEST_F(HudTest, CallbacksRunWhenTheContainerAppears) {
    std::vector<int> calls;
    HUDContainer::SaftGetHUDContainer([&] { calls.push_back(1); });
    HUDContainer::SaftGetHUDContainer([&] { calls.push_back(2); });
    EXPECT_TRUE(calls.empty());
    Place("UI/UI_DungeonHUD");
    // The waiting callbacks run while the HUD is being placed, in the order in which they were
    // added, without a frame in between.
    EXPECT_THAT(calls, ElementsAre(1, 2));
    HUDContainer::SaftGetHUDContainer([&] { calls.push_back(3); });
    // With a container present, the callback runs within the call, and the first two aren't called
    // again.
    EXPECT_THAT(calls, ElementsAre(1, 2, 3));
}

}  // namespace
}  // namespace game
