/*
 * Runs story, HUD and tutorial actions in small state graphs written as JSON, and checks both
 * their effects and the state in which the machine ends up. A machine whose actions still wait is
 * in "Busy", one whose actions have finished without an event is in "Done", and the events YES and
 * NO lead to "Yes" and "No". Names with a dollar sign stand for the objects passed along with the
 * graph. Time only passes through the frames and waits that a test asks for, so each check depends
 * on the wait before it.
 */
#include "dungeon/actions/StoryActions.h"

#include "characters/cinematics/Cinematic.h"
#include "core/json/Dot.h"
#include "dungeon/actions/HudActions.h"
#include "dungeon/actions/TutorialActions.h"
#include "dungeon/actions/testing/GraphTest.h"
#include "dungeon/cinematics/Dialogue.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/hud/story/OpaqueScreenHUDLogic.h"
#include "dungeon/hud/story/ScrollingTextHUDLogic.h"
#include "dungeon/hud/tutorial/TutorialInstructionsUI.h"
#include "dungeon/levels/GameInfoLogic.h"
#include "engine/audio/Sounds.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/widgets/Label.h"
#include "practice/GameServer.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/hierarchy/ScreenStack.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {
namespace {

// Adds an object for the graphs to run on. It can be destroyed along with its graph while the hero
// and the rest of the scene stay.
class StoryActionsTest : public GraphTest {
protected:
    SceneObject& level = SceneObject::Create("Level");
};

// Pausing, searching and resuming mustn't end the wait; only the end of the cinematic may.
TEST_F(StoryActionsTest, ACinematicPlaysToItsEnd) {
    SceneObject& flight = SceneObject::Create("flight");
    auto& cinematic = flight.Add<Cinematic>();
    // The times add up to 6 s. Searching to 3 lands in the hold, between 1 and 5, so the end is
    // still ahead when the cinematic resumes.
    cinematic.cameraWayPoints = {{.lerpInTime = 1, .holdTime = 4, .lerpOutTime = 1}};
    RunFrame(kFrame);
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_StartCinematic", "cinematicGameObject": "$flight",
                                                "callOnEnd": "YES"})",
                                     {{"flight", &flight}});
    EXPECT_TRUE(cinematic.IsCinematicPlaying());
    RunState(hero, R"({"@class": "CORVANE_SearchCinematic", "doPauseAction": "pause", "searchTo": 3})");
    EXPECT_TRUE(cinematic.IsPaused());
    // An exact comparison works because the cinematic is paused and its time stands still.
    EXPECT_EQ(cinematic.GetCinematicCurrentTime(), 3);
    RunState(hero, R"({"@class": "CORVANE_SearchCinematic", "doPauseAction": "unPause"})");
    EXPECT_FALSE(cinematic.IsPaused());
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Yes"; });

    // Without a cinematicGameObject the action is refused: it finishes, but fires nothing, hence
    // "Done" and not "Yes".
    StateMachine& none = RunState(level, R"("CORVANE_StartCinematic")");
    RunFrame(kFrame);
    EXPECT_EQ(none.GetActiveStateName(), "Done");
}

TEST_F(StoryActionsTest, ADialogueEndsTheWait) {
    SceneObject& guard = SceneObject::Create("guard");
    guard.Add<Dialogue>();
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_StartDialogue", "dialogueGameObject": "$guard",
                                                "callOnEnd": "YES"})",
                                     {{"guard", &guard}});
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
    // Stopping the dialogue runs the end callback, which fires callOnEnd.
    Dialogue::Stop();
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Yes");

    // The hero exists but has no Dialogue component, so this takes the second refusal in OnEnter,
    // not the one for a missing object.
    StateMachine& mute =
        RunState(level, R"({"@class": "CORVANE_StartDialogue", "dialogueGameObject": "$hero"})", {{"hero", &hero}});
    RunFrame(kFrame);
    EXPECT_EQ(mute.GetActiveStateName(), "Done");
}

TEST_F(StoryActionsTest, ADialogueWithoutAScreenEndsTheWaitAtOnce) {
    // While the stack reports loading, no dialogue stays active after Play. OnEnter has to notice
    // this and call OnDialogueEnd itself, or the machine would remain in "Busy".
    GetScreenStackHooks().isLoading = [] { return true; };
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_StartDialogue", "callOnEnd": "YES",
                                                "dialogue": "Bundles/DataModels/Dialogues/AtTheGate"})");
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Yes");
}

TEST_F(StoryActionsTest, SoundsComeFromObjects) {
    // None of these actions may hold up the state. The last but one is the critical case: it names
    // an event to wait for, but its text doesn't start. If it waited, the machine would stay in
    // "Busy"; if it fired, it would go to "Yes".
    StateMachine& machine = RunState(level, R"(
        {"@class": "CORVANE_PostAudioEvent", "eventType": "SFX_UI_Pix_SparkleButton"},
        {"@class": "CORVANE_StopAudioEvent", "eventType": "SFX_UI_Pix_SparkleButton"},
        {"@class": "CORVANE_SetMusicLevel", "level": "High"},
        {"@class": "CORVANE_ShowChatBubble", "chatText": "Halt!", "target": "$hero"},
        {"@class": "CORVANE_StartTextScroll", "textKey": "no such text", "callOnEndPerCent": "YES"},
        {"@class": "CORVANE_EndTextScroll", "fadeOutTime": 1})",
                                     {{"hero", &hero}});
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
}

// The HUD

TEST_F(StoryActionsTest, WhatThePlayerMayTapIsRestrictedWhileTheStateIsActive) {
    // Kept from before the graph runs, as the restrictions must give back exactly these masks.
    const uint32_t characters = SelectionLogic::CharacterLayerMask();
    const uint32_t ground = SelectionLogic::GroundLayerMask();
    StateMachine& machine = Run(level, R"({"states": [
        {"name": "Restrict", "actions": [{"@class": "CORVANE_RestrictGameplayInteractions", "interactWithEnemies": true},
                                         "CORVANE_BlockUIInteraction"]},
        {"name": "Free", "actions": ["CORVANE_EnablePlayerSelectionControls", "CORVANE_ShowRegularHUD",
            {"@class": "CORVANE_CreateHudElement", "element": "QuestNotification"},
            {"@class": "CORVANE_FadeOpaqueScreen", "fadeAction": "fadeToTransparent"},
            {"@class": "CORVANE_ShowGeneralNotification", "notificationText": "Free"},
            {"@class": "CORVANE_DisplayDungeonNotification", "textToDisplay": "Free", "timeDisplayed": 1}]}],
        "on": {"FREE": "Free"}})");
    // Only interactWithEnemies is set, so the enemy layer is all that remains for characters, and
    // nothing for the ground.
    EXPECT_EQ(SelectionLogic::CharacterLayerMask(), GetLayerMask({"Enemy"}));
    EXPECT_EQ(SelectionLogic::GroundLayerMask(), 0u);
    EXPECT_TRUE(InputBlockerManager::Instance().isBlocking());
    // Leaves "Restrict" for "Free". Once that has happened, both masks and the input must be as
    // they were before.
    machine.SendEvent("FREE");
    EXPECT_EQ(SelectionLogic::CharacterLayerMask(), characters);
    EXPECT_EQ(SelectionLogic::GroundLayerMask(), ground);
    EXPECT_FALSE(InputBlockerManager::Instance().isBlocking());
}

TEST_F(StoryActionsTest, TheHudShowsWhatTheLevelTells) {
    // Brings in the HUD objects whose instances are used below without a null check.
    ui.LoadAndPlace("UI/UI_DungeonOverlays", eUIType::HUD_Static);
    // The dungeon notification is written to the label of the object with this name.
    SceneObject::Create("GameInfoLabel").Add<Label>();
    level.Add<GameInfoLogic>();
    RunFrame(kFrame);
    RunState(level, R"(
        {"@class": "CORVANE_ShowGeneralNotification", "notificationText": "The gate is open"},
        {"@class": "CORVANE_DisplayDungeonNotification", "textToDisplay": "Find the key", "timeDisplayed": 1},
        {"@class": "CORVANE_FadeOpaqueScreen", "fadeTimeSeconds": 0.5})");
    // Longer than the fade of 0.5 s, so the screen is fully opaque, but shorter than the 1 s for
    // which the dungeon notification is displayed.
    user.Wait(0.7f);
    const auto* banner = GeneralNotificationHUDLogic::Instance();
    EXPECT_EQ(banner->NotificationLabel->GetBelow<Label>()->GetText(), "The gate is open");
    EXPECT_EQ(SceneObject::FindInScene("GameInfoLabel")->Get<Label>()->GetText(), "Find the key");
    const auto* blocker = OpaqueScreenHUDLogic::Instance()->screenBlocker->Get<Widget>();
    EXPECT_EQ(blocker->GetAlpha(), 1);

    // Half of a 4 s scroll is reached after about 2 s. After the first second the action must
    // therefore still wait.
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_StartTextScroll", "textScrollTime": 4,
        "textKey": "RelicMachineDescription_Relics", "callOnEndPerCent": "YES", "endPerCent": 50})");
    user.Wait(1);
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
    user.WaitUntil([&] { return machine.GetActiveStateName() == "Yes"; });
    // The event fires in the first update above 50 per cent, so the value lies slightly past it.
    // The tolerance of 5 corresponds to 0.2 s of the 4 s.
    EXPECT_NEAR(ScrollingTextHUDLogic::Instance()->CalculateCompletionPerCent(), 50, 5);
}

TEST_F(StoryActionsTest, ADialogWaitsForTheAnswer) {
    const auto ask = [&]() -> StateMachine& {
        return RunState(level, R"({"@class": "CORVANE_ShowDialog", "buttons": 3, "textToDisplay": "Open the gate?",
                                   "onConfirm": "YES", "onDecline": "NO"})");
    };
    // Each answer needs a dialog of its own, since the first click closes the window; so the state
    // is run anew in each round.
    for (const auto& [button, state] : {std::pair("declineButton", "No"), {"acceptButton", "Yes"}}) {
        StateMachine& machine = ask();
        // Time for the window to appear. "Busy" afterwards shows that the action doesn't finish
        // without an answer.
        user.Wait(1);
        EXPECT_EQ(machine.GetActiveStateName(), "Busy");
        user.Click("UI_GeneralDialogue(Clone)/" + std::string(button));
        user.Wait(1);
        EXPECT_EQ(machine.GetActiveStateName(), state);
        EXPECT_EQ(SceneObject::FindInScene("UI_GeneralDialogue(Clone)"), nullptr);
    }
}

TEST_F(StoryActionsTest, ADialogClosesEvenIfItsLevelHasGone) {
    RunState(level, R"({"@class": "CORVANE_ShowDialog", "textToDisplay": "Open the gate?"})");
    user.Wait(1);
    // The graph goes with the level while the window stays open. The click then has no action left
    // to report to, but must still close the window.
    DestroyNow(&level);
    user.Click("UI_GeneralDialogue(Clone)/acceptButton");
    user.Wait(1);
    EXPECT_EQ(SceneObject::FindInScene("UI_GeneralDialogue(Clone)"), nullptr);
}

// Tutorials

TEST_F(StoryActionsTest, AHighlightedObjectIsTheOnlyOneToTouchUntilItIsTapped) {
    // The object has a collider for the touch ray to hit and no widget, so the step listens for
    // taps on it with the mesh listener instead of an EventTrigger. The graph finds it by its
    // name.
    SceneObject& chest = SceneObject::Create("OldChest");
    chest.Add<BoxCollider>();
    chest.SetPosition({-3, 0.5f, -3});
    StateMachine& machine = RunFile(level, "Graphs/FirstSteps");
    // The second round enters the same step again through AGAIN. It fails if the first has left
    // anything behind, such as a highlighted object, a listener, or the mark that the step was
    // cleared.
    for (int round = 0; round < 2; ++round) {
        EXPECT_TRUE(stack.IsLocked);
        EXPECT_THAT(CORVANE_UniversalTutorialHighlight::HighlightedMeshGameObjects(), testing::ElementsAre(&chest));
        // The first update only counts and the second builds the highlight, so three frames are
        // enough.
        RunFrames(3, kFrame);
        // Six units away from the chest along x: a tap that misses it mustn't complete the step.
        Click({3, 0, -3});
        EXPECT_EQ(machine.GetActiveStateName(), "Show");
        Click(chest.GetPosition());
        RunFrames(3, kFrame);
        EXPECT_EQ(machine.GetActiveStateName(), "Over");
        EXPECT_FALSE(CORVANE_UniversalTutorialHighlight::HasMeshHighlights());
        EXPECT_FALSE(stack.IsLocked);
        machine.SendEvent("AGAIN");
    }
}

TEST_F(StoryActionsTest, AHighlightedControlIsClickedThroughTheDark) {
    const SceneObject& bar = *ui.LoadAndPlace("UI/GlobalUI_Elements/UI_SkipButton", eUIType::NewPanel);
    // The step looks controls up by object name, so the button gets one that is unique here.
    SceneObject& button = bar.GetBelow<Button>()->GetSceneObject();
    button.SetName("Skip");
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_UniversalTutorialHighlight", "blockerAlpha": 0.6,
        "highlightedItems": [{"gameObjectName": "Skip", "attachArrow": true, "CompleteOnClick": true}]})");
    user.Wait(1.5f);
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");
    // The blocker covers the screen, so the click only arrives if the control has been put above
    // it.
    user.Click("Skip");
    RunFrames(2, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
    // The trigger was added by the step and must go with it. Destroy needs a frame to take effect,
    // hence the frames before this check.
    EXPECT_EQ(button.Get<EventTrigger>(), nullptr);
}

TEST_F(StoryActionsTest, AStepExplainsAControlUntilThePlayerDismissesIt) {
    const SceneObject& bar = *ui.LoadAndPlace("UI/GlobalUI_Elements/UI_SkipButton", eUIType::NewPanel);
    SceneObject& button = bar.GetBelow<Button>()->GetSceneObject();
    button.SetName("Skip");
    // The first item only marks where the travelling pointer starts. The second has neither tween
    // flag, so it gets a standing pointer of its own, and two pointers exist at once.
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_TutorialHighlight", "highlightedItems": [
        {"gameObjectName": "Skip", "attachArrow": true, "isTweenStart": true},
        {"gameObjectName": "Skip", "attachArrow": true, "animationType": "Jump"}],
        "tweenPointer": true, "textToDisplay": "Tap here to go on.", "canDismiss": true, "blockerAlpha": 0.6})");
    user.Wait(2);
    const SceneObject* pointer = SceneObject::FindInScene("UI_FTEHandPointer(Clone)");
    ASSERT_NE(pointer, nullptr);
    EXPECT_NEAR(glm::distance(pointer->GetPosition(), button.GetPosition()), 0, 1e-3);
    EXPECT_EQ(machine.GetActiveStateName(), "Busy");

    // Calls what the window calls when the player dismisses it; this leads to the step's Cleanup.
    TutorialInstructionsUI::Current()->onDismiss();
    RunFrames(2, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
    // No object with this name may be left, so both pointers must be gone.
    EXPECT_EQ(SceneObject::FindInScene("UI_FTEHandPointer(Clone)"), nullptr);
    // The control set only borrows the button, which must outlive it.
    EXPECT_TRUE(button.IsActiveInTree());
}

TEST_F(StoryActionsTest, TheNextExplanationLiesAboveTheDarkToo) {
    Run(level, R"({"states": [
        {"name": "First", "actions": [{"@class": "CORVANE_TutorialHighlight", "side": "Center",
                                       "textToDisplay": "This is the gate."}], "on": {"ON": "Second"}},
        {"name": "Second", "actions": [{"@class": "CORVANE_TutorialHighlight", "side": "Bottom",
                                        "textToDisplay": "It is locked."}]}]})");
    user.Wait(2);
    level.Get<StateMachine>()->SendEvent("ON");
    // The window appears after the one in the middle has disappeared.
    user.WaitUntil([] {
        // There may be no window at all between the two texts, so the pointer is tested first.
        const auto* text = TutorialInstructionsUI::Current();
        return text && text->instructionsLabel->GetText() == "It is locked.";
    });
    RunFrame(kFrame);
    // The last panel is the topmost. The window must come after the blocker, or the text would be
    // darkened too.
    EXPECT_EQ(&Panel::GetAll().back()->GetSceneObject(), &TutorialInstructionsUI::Current()->GetSceneObject());
}

// Two steps share the one window. When the second takes it over, the first must finish without
// hiding the text that has replaced its own.
TEST_F(StoryActionsTest, AStepThatTakesOverKeepsItsText) {
    const auto explain = [&](const char* text) -> StateMachine& {
        // The text is pasted into the JSON as it is, so it must not contain quotes or backslashes.
        StateMachine& machine =
            RunState(level, R"({"@class": "CORVANE_TutorialHighlight", "canDismiss": true, "textToDisplay": ")" +
                                std::string(text) + "\"}");
        user.Wait(2);
        return machine;
    };
    const StateMachine& first = explain("This is the gate.");
    const StateMachine& second = explain("Look out!");
    EXPECT_EQ(first.GetActiveStateName(), "Done");
    EXPECT_EQ(second.GetActiveStateName(), "Busy");
    // The first step unlocks the stack as it ends, which happens while the second is being set up.
    // The second has to lock it again.
    EXPECT_TRUE(stack.IsLocked);
    ASSERT_NE(TutorialInstructionsUI::Current(), nullptr);
    EXPECT_EQ(TutorialInstructionsUI::Current()->instructionsLabel->GetText(), "Look out!");
    TutorialInstructionsUI::Current()->onDismiss();
    RunFrames(2, kFrame);
    EXPECT_EQ(second.GetActiveStateName(), "Done");
}

TEST_F(StoryActionsTest, AFinishedStepIsReported) {
    practice::GameServer game;
    // Two triggers, of which the second has no id: both must finish, but only the first may be
    // reported.
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_BITrigger", "BiID": "chest"}, "CORVANE_BITrigger")");
    RunFrame(kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
    // Sends the collected events now, so that the request can be awaited below.
    CorvaneTelemetry::Flush();
    RunFramesUntil(practice::GameServer::IsIdle);
    const auto requests = game.TakeRequests();
    // Asserted rather than expected, as the next lines index into the list.
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(requests[0].path, "/telemetry");
    const List events = *requests[0].data["events"].As<List>();
    ASSERT_EQ(events.Size(), 1u) << "a step without an id isn't reported";
    // The event is an array: the path takes its element 4 and reads biID from the table there.
    EXPECT_EQ(QZ::Dot::String("4.biID", events[0], ""), "chest");
}

TEST_F(StoryActionsTest, AHighlightedControlLiesOnTheStackUntilAnotherScreenOpens) {
    // No object has this name, so there is neither a control nor an arrow. The control set is
    // created and stacked all the same.
    StateMachine& machine = RunState(level, R"({"@class": "CORVANE_TutorialHighlight", "highlightedItems": [
        {"gameObjectName": "Missing", "attachArrow": true}]})");
    RunFrames(3, kFrame);
    auto* controls = World::Get().GetAll<TutorialControlSet>().at(0);
    EXPECT_TRUE(stack.IsTop(*controls));
    // Stands for any other screen that opens. The step gives way to it: it takes its own set off
    // the stack, unlocks it and finishes.
    stack.EnStack(TutorialControlSet::Create(0, 0), false);
    EXPECT_FALSE(stack.IsStacked(*controls));
    EXPECT_FALSE(stack.IsLocked);
    RunFrames(3, kFrame);
    EXPECT_EQ(machine.GetActiveStateName(), "Done");
}

}  // namespace
}  // namespace game
