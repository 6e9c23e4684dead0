/*
 * Plays dialogues in a test world and checks what the player sees and which notifications arrive.
 * The fixture records events and callbacks as strings in one list, so that a test can compare
 * their order across both mechanisms. The tests cover the full screen with taps, chat bubbles with
 * timed lines, the camera, replacement of a running dialogue and signing out. A tour at the end
 * shows the same sample dialogue as the first test.
 */
#include "dungeon/cinematics/Dialogue.h"

#include "characters/cameras/GlobalCameraData.h"
#include "characters/locomotion/LocomotionComponentAPP.h"
#include "characters/testing/WorldTest.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "dungeon/hud/story/DialogueHUDLogic.h"
#include "dungeon/quests/Interaction.h"
#include "engine/audio/Sounds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "ui/testing/Tour.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;

// Spawns a guard as the speaker and logs each start and end of a dialogue. TakeEvents empties the
// log, so each expectation covers only what happened since the previous call.
struct DialogueTest : WorldTest {
    DialogueTest() {
        AddAssetFolder("src/dungeon/testdata");
        EventManager::AddListener<DialogueEvent>([this](const DialogueEvent& event) {
            events.push_back(event.type == DialogueEvent::eType::start ? "start event" : "stop event");
        });
        Dialogue::AddStartCallback([this](auto&) { events.push_back("started"); });
        const Dialogue::InteractionEndDelegate ended = [this] { events.push_back("ended"); };
        // The same delegate is added twice on purpose: the tests expect a single "ended" for each
        // dialogue, so a repeated registration must not call it twice.
        Dialogue::AddEndCallback(ended);
        Dialogue::AddEndCallback(ended);
    }

    static void Tap() {
        // Frames pass before the press, between press and release, and after it, so that the
        // screen sees each state of the mouse in a frame of its own.
        RunFrames(10, kFrame);
        GetInput().PressMouse({360, 300});
        RunFrames(2, kFrame);
        GetInput().Release(Input::kMouse);
        RunFrame(kFrame);
    }
    std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }
    /// The line that the dialogue screen shows.
    std::string ReadScreen() {
        const auto* screen = ui.GetSceneObject().GetBelow<DialogueHUDLogic>();
        const Label* line = screen ? screen->dialogueBody->Get<Label>() : nullptr;
        // A line counts only when it is fully opaque. Waiting for a text thus also waits for the
        // end of its fade-in, while an empty result can mean that a fade-out has merely begun.
        return line && line->GetSceneObject().IsActiveInTree() && line->GetFinalAlpha() == 1 ? line->GetText() : "";
    }

    SceneObject& guard = SpawnNpc("N001-Variant", {-3, 0, 0}).GetSceneObject();
    CharacterModel* guardModel = GameUtils::GetCharacterModel(&guard);
    std::vector<std::string> events;
};

TEST_F(DialogueTest, ShowsItsLinesOnAScreenUntilThePlayerHasTappedThroughThem) {
    const Dialogue::DialogueData data =
        LoadAsset<DialogueModel>("Bundles/DataModels/Dialogues/AtTheGate")->dialogueData;
    // The second round shows that a finished dialogue leaves nothing behind that disturbs the next
    // one.
    for (int i = 0; i < 2; ++i) {
        // Drops the sounds posted so far, so that the check below finds only those of this round.
        TakePostedSounds();
        Dialogue::Play(data);
        EXPECT_THAT(TakeEvents(), ElementsAre("start event", "started"));
        user.WaitUntil([&] { return ReadScreen() == "Halt! Who goes there?"; });
        EXPECT_TRUE(guard.Get<LocomotionComponentAPP>()->IsAlreadyBeingRotated()) << "he looks at the player";
        Tap();
        user.WaitUntil([&] { return ReadScreen() == "Oh, it's you."; });
        EXPECT_THAT(TakePostedSounds(), Contains("SFX/Combat/MeleeSwing at " + guard.GetName()));
        Tap();
        user.WaitUntil([&] { return !Dialogue::GetActiveDialogue(); });
        EXPECT_THAT(TakeEvents(), ElementsAre("ended", "stop event"));
        // The rotation lock must end with the dialogue, or the guard would stay turned to the
        // player.
        EXPECT_FALSE(guard.Get<LocomotionComponentAPP>()->IsAlreadyBeingRotated());
        user.WaitUntil([&] { return ReadScreen().empty(); });
    }
}

TEST_F(DialogueTest, KeepsItsTextOnTheScreen) {
    const float halfWidth = UIRoot::GetAll()[0]->GetScreenSize().x / 2;
    Dialogue::DialogueData data;
    data.dialoguePoints = {{.call = "I'm over here, behind the well.", .caller = guardModel}};
    // The guard stands far to the left, then far to the right, so that a bubble that simply
    // followed him could leave the screen on either side.
    for (const float x : {-9.f, 9.f}) {
        guard.SetPosition({x, 0, 0});
        Dialogue::Play(data);
        RunFrames(20, kFrame);
        const SceneObject& bubble = *ui.GetSceneObject().GetBelow<DialogueHUDLogic>()->bubbleContainer;
        const Bounds bounds = GetWidgetBounds(bubble, ui.GetSceneObject());
        // The bounds are relative to the UI's root, whose origin is taken as the middle of the
        // screen; hence the limits are minus and plus half the width.
        EXPECT_GT(bounds.Min().x, -halfWidth);
        EXPECT_LT(bounds.Max().x, halfWidth);
    }
}

TEST_F(DialogueTest, SpeaksInChatBubblesDuringTheGame) {
    Dialogue::DialogueData data{
        .isDuringGameplay = true, .progressionMethod = DialogueProgression::time, .progressionTime = 2};
    data.dialoguePoints = {{.call = "One.", .caller = guardModel}, {.call = "Two.", .caller = guardModel}};
    Dialogue::Play(data);
    EXPECT_TRUE(guard.Get<ShowChatBubble>()->IsShown());
    EXPECT_THAT(TakeEvents(), ElementsAre("start event", "started"));
    double ended = 0;
    const double start = GetClock().time;
    // The limit of 100 rounds lets the test fail instead of hanging if the dialogue never ends;
    // ended then stays 0.
    for (int i = 0; i < 100 && !ended; ++i) {
        Dialogue::Update();
        if (!Dialogue::GetActiveDialogue()) ended = GetClock().time - start;
        RunFrame(kFrame);
    }
    // Two lines of 2 seconds each make 4 seconds; the tolerance allows for the length of the
    // frames.
    EXPECT_NEAR(ended, 4, 0.3);
    EXPECT_THAT(TakeEvents(), ElementsAre("ended", "stop event"));

    data.dialoguePoints.clear();
    Dialogue::Play(data);
    // Without lines, Play ends the dialogue before it calls the start callbacks, so "started"
    // comes last.
    EXPECT_THAT(TakeEvents(), ElementsAre("start event", "ended", "stop event", "started")) << "it is over at once";
}

TEST_F(DialogueTest, TheScreenOfALevelTakesNoTapsUntilItOpens) {
    Dialogue::CreateDialogueHUD();
    RunFrames(3, kFrame);
    Click({0, 0, -4});
    // The screen exists already but shows nothing, so the click must reach the ground and move the
    // character.
    EXPECT_TRUE(character.IsMoving());
    user.WaitUntil([&] { return character.IsIdle(); });

    Dialogue::DialogueData data{.isDuringGameplay = true};
    data.dialoguePoints = {{.call = "Mind the steps.", .caller = guardModel}};
    Dialogue::Play(data);
    user.Wait(1);
    EXPECT_EQ(ReadScreen(), "") << "he has a chat bubble";
    // The same must hold while a line is shown in a chat bubble: the game still receives the
    // click.
    Click({0, 0, 0});
    EXPECT_TRUE(character.IsMoving());
}

TEST_F(DialogueTest, AnotherOneEndsItFirstAndTheCameraGoesBack) {
    auto& gameCamera = *eye.Get<PlayerCameraComponent>();
    const Vec3 usual = gameCamera.GetGameCameraTransform().position;
    Dialogue::DialogueData data{.isDuringGameplay = true};
    data.dialoguePoints = {
        {.caller = guardModel, .camera = GlobalCameraData::Instance()->FindGameCameraParamsByName("NpcDialogueData")}};
    Dialogue::Play(data);
    RunFrames(40, kFrame);
    // The first dialogue must move the camera clearly, or the return checked below would prove
    // nothing.
    EXPECT_GT(glm::distance(gameCamera.GetGameCameraTransform().position, usual), 3);
    TakeEvents();
    data.dialoguePoints = {{.caller = guardModel}};
    Dialogue::Play(data);
    // Play stops the running dialogue completely before it announces the new one.
    EXPECT_THAT(TakeEvents(), ElementsAre("ended", "stop event", "start event", "started"));
    RunFrames(40, kFrame);
    // The second dialogue names no camera, so the view must return to its usual place although a
    // dialogue is still active.
    EXPECT_LT(glm::distance(gameCamera.GetGameCameraTransform().position, usual), 0.1);
    Dialogue::Stop();
    // The second call finds no active dialogue and must not report another end.
    Dialogue::Stop();
    EXPECT_THAT(TakeEvents(), ElementsAre("ended", "stop event"));
}

TEST_F(DialogueTest, EndsWhenThePlayerSignsOut) {
    Dialogue::DialogueData data;
    data.dialoguePoints = {{.call = "Who are you?", .caller = guardModel}};
    for (int player = 0; player < 2; ++player) {
        Dialogue::Play(data);
        user.WaitUntil([&] { return ReadScreen() == "Who are you?"; });
        // The second player must not get an additional screen on top of the first one.
        EXPECT_EQ(ui.GetSceneObject().GetAllBelow<DialogueHUDLogic>().size(), 1u);
        // Resetting the account must end the dialogue at once, and the screen closes in the frames
        // after it.
        ResetAccountGlobals();
        EXPECT_FALSE(Dialogue::GetActiveDialogue());
        user.WaitUntil([&] { return ReadScreen().empty(); });
    }
}

}  // namespace

TOUR(DialogueHUDLogic) {
    AddAssetFolder("src/dungeon/testdata");
    // If there is no main camera yet, the tour creates one with the player's camera component,
    // tagged as the main camera.
    if (!Camera::GetMain()) {
        auto& eye = SceneObject::Create("eye");
        eye.SetTag("MainCamera");
        eye.Add<Camera>();
        eye.Add<PlayerCameraComponent>();
    }
    Dialogue::Play(LoadAsset<DialogueModel>("Bundles/DataModels/Dialogues/AtTheGate")->dialogueData);
}

}  // namespace game
