/*
 * Tests the camera and sounds of the opening and closing sequences, and the chat balloons with
 * their pool. One fixture puts the sequence on a camera with a local hero and can enter a stage
 * directly; the other places speakers before a main camera and reads the lines from the widgets.
 * Time passes only through RunFrames, given as a number of frames and the seconds of each, so the
 * expected values follow from the sums of these steps.
 */
#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/CurrentCharacter.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "dungeon/cinematics/OpeningAndClosingSequence.h"
#include "dungeon/cinematics/ShowChatBubble.h"
#include "engine/audio/Sounds.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "shell/events/EventManager.h"
#include "ui/testing/ScreenTest.h"

namespace game {

using testing::ElementsAre;
using testing::IsEmpty;

// The objects are members with initialisers, so they exist before the constructor's body connects
// the hero to the sequence. Their order matters: the camera and the sequence are added to the eye,
// and the player is made from the hero.
class OpeningAndClosingSequenceTest : public SceneTest {
protected:
    OpeningAndClosingSequenceTest() {
        AddAssetFolder(GetFolders().packaged);
        sequence.player = &hero;
    }

    // Sets the stage by hand, since the zoom does nothing unless a close-up came before it.
    void BeginOpening() {
        sequence.openingStage = eOpeningSequenceStage::cutToCloseUp;
        sequence.PlayOpeningSequenceAutoPinchOut();
    }
    // Puts the sequence in the middle of its course, with the zoom starting now from the given
    // distance.
    void BeginClosing(float zoom) {
        sequence.closingStage = eClosingSequenceStage::autoPinch;
        sequence.autoPinchStartZoom = zoom;
        sequence.autoPinchStartTime = GetClock().time;
    }

    SceneObject& eye = SceneObject::Create("eye");
    PlayerCameraComponent& camera = eye.Add<PlayerCameraComponent>();
    OpeningAndClosingSequence& sequence = eye.Add<OpeningAndClosingSequence>();
    SceneObject& hero = SceneObject::Create("hero");
    PlayerController& player = MakeLocalPlayer(hero);
};

TEST_F(OpeningAndClosingSequenceTest, ZoomsOutAndHandsOver) {
    int completed = 0;
    EventManager::AddListener<IntroCompleteEvent>([&](auto&) { ++completed; });
    // Without a stage to start from, neither the opening nor the closing may begin, and no event
    // may be raised.
    sequence.PlayOpeningSequenceAutoPinchOut();
    RunFrames(1, 2);
    EXPECT_EQ(completed, 0) << "there is no close-up to begin from";
    EXPECT_FALSE(sequence.PlayClosingSequence());

    BeginOpening();
    // After 0.625 s the zoom is at 0.5. Two more frames make 1.875 s, by which it must have
    // stopped at exactly 1 and raised the event once, not once for each further frame.
    RunFrames(1, 0.625f);
    EXPECT_NEAR(camera.GetZoomDistance(), 0.5, 1e-5);
    RunFrames(2, 0.625f);
    EXPECT_EQ(camera.GetZoomDistance(), 1);
    EXPECT_EQ(completed, 1);
    // The hand-over also gives the hero a place to walk to.
    EXPECT_EQ(hero.Get<CharacterTargetingComponent>()->MovementTarget(), Vec3(2, 0, 0));
}

TEST_F(OpeningAndClosingSequenceTest, ZoomsInAndTellsWhenAllIsOver) {
    int ended = 0;
    const OpeningAndClosingSequence::ClosingSequenceEndDelegate callback = [&] { ++ended; };
    sequence.AddClosingSequenceEndCallback(callback);
    // The same callback is added twice on purpose: the final count of 1 shows that it is kept
    // once.
    sequence.AddClosingSequenceEndCallback(callback);
    BeginClosing(0.8f);
    // Half a second takes the distance from 0.8 to 0.4, and 1.5 s in all to 0. The end is not
    // reported as soon as the zoom is done, but within the next 1.5 s.
    RunFrames(1, 0.5f);
    EXPECT_NEAR(camera.GetZoomDistance(), 0.4, 1e-5);
    RunFrames(2, 0.5f);
    EXPECT_EQ(camera.GetZoomDistance(), 0);
    EXPECT_EQ(ended, 0);
    RunFrames(3, 0.5f);
    EXPECT_EQ(ended, 1);
}

TEST_F(OpeningAndClosingSequenceTest, HeroesShoutAtTheStartAndTheEnd) {
    struct Record : Tracked, ICharacterRecord {
        eClass characterClass{};
        eGender gender{};
        eClass GetCharacterClass() const override { return characterClass; }
        eGender GetGender() const override { return gender; }
        int32_t GetLevel() const override { return 1; }
        int32_t GetXP() const override { return 0; }
        int32_t GetKillCount() const override { return 0; }
        void SetKillCount(int32_t) override {}
    } record;
    // No record has been set by the test yet, and the call must cope with that.
    sequence.PlayStartOrEndAnimationSound(true);
    CurrentCharacterRecord() = &record;
    // The last case has a class with the value zero, for which no sound is expected.
    const struct {
        eClass characterClass;
        eGender gender;
        bool isStart;
        std::vector<std::string> sounds;
    } cases[] = {{eClass::Sorcerer, eGender::Female, true, {"SFX/Sorcerer/Female/Dungeon/Start at hero"}},
                 {eClass::Sorcerer, eGender::Male, false, {"SFX/Sorcerer/Male/Dungeon/End at hero"}},
                 {eClass::Barbarian, eGender::Female, false, {"SFX/Barbarian/Female/Dungeon/End at hero"}},
                 {eClass::Barbarian, eGender::Male, true, {"SFX/Barbarian/Male/Dungeon/Start at hero"}},
                 {eClass{}, eGender::Male, true, {}}};
    // Discards what was posted so far, so that the first case sees only its own sound.
    TakePostedSounds();
    for (const auto& [characterClass, gender, isStart, sounds] : cases) {
        record.characterClass = characterClass;
        record.gender = gender;
        sequence.PlayStartOrEndAnimationSound(isStart);
        EXPECT_EQ(TakePostedSounds(), sounds);
    }
}

namespace {

struct ChatBubbleTest : ScreenTest {
    ChatBubbleTest() {
        auto& eye = SceneObject::Create("eye");
        eye.SetTag("MainCamera");
        eye.SetPosition({0, 0, -10});
        eye.Add<Camera>();
    }

    // The anchor is a child of the speaker, so moving the speaker moves the point for its balloon
    // as well.
    static ShowChatBubble& AddSpeaker(const Vec3& head) {
        auto& speaker = SceneObject::Create("speaker");
        SceneObject::Create("HUDAnchor", &speaker).SetPosition(head);
        return speaker.Add<ShowChatBubble>();
    }

    /// The lines that are shown now, in the order of the balloons.
    std::vector<std::string> Read() {
        std::vector<std::string> lines;
        for (const auto* panel : ui.GetSceneObject().GetAllBelow<Panel>()) {
            const SceneObject* label =
                panel->GetName() == "ChatBubblePanel" ? panel->GetSceneObject().FindPath("Label") : nullptr;
            // Only fully opaque panels count, so a balloon that is still fading in or out is not
            // read.
            if (label && panel->GetFinalAlpha() == 1) lines.push_back(label->Get<Label>()->GetText());
        }
        return lines;
    }
};

TEST_F(ChatBubbleTest, StandAboveTheirSpeakersForFourSeconds) {
    ShowChatBubble& left = AddSpeaker({0, 2, 0});
    ShowChatBubble& right = AddSpeaker({0, 2, 0});
    right.bubbleTypeRequired = ChatBubbleType::right;
    left.Show("Hello!");
    right.Show("Hi!");
    RunFrames(2, 1);
    EXPECT_THAT(Read(), testing::UnorderedElementsAre("Hello!", "Hi!"));
    left.Show("Who are you?");
    // Three seconds after the second line of the left speaker, the right one's line is five
    // seconds old and gone, while the left one's is still within its four. Two more seconds end
    // that one too.
    RunFrames(30, 0.1f);
    EXPECT_THAT(Read(), ElementsAre("Who are you?")) << "a new line has four seconds of its own";
    RunFrames(20, 0.1f);
    EXPECT_THAT(Read(), IsEmpty());
}

TEST_F(ChatBubbleTest, CanBeReadWhileTheirSpeakersAreSeen) {
    const float halfWidth = UIRoot::GetAll()[0]->GetScreenSize().x / 2;
    const struct {
        float x;
        bool isRead;
    } cases[] = {{-2, true}, {-9, false}};
    for (const auto& [x, isRead] : cases) {
        ShowChatBubble& speaker = AddSpeaker(Vec3(0));
        speaker.GetSceneObject().SetPosition({x, 0, 0});
        speaker.Show("Halt! Who goes there?");
        RunFrames(5, 0.1f);
        const SceneObject* balloon = ui.GetSceneObject().FindName("ChatBubblePanel");
        const float left = GetWidgetBounds(*balloon, ui.GetSceneObject()).Min().x;
        // The middle of the screen is zero here, so its left edge is at minus half the width; one
        // unit is allowed for rounding.
        EXPECT_EQ(left >= -halfWidth - 1, isRead) << "at " << x;
        speaker.Hide();
        RunFrames(5, 0.1f);
    }
}

TEST_F(ChatBubbleTest, BalloonsAreLentAgainOnceTheyAreHidden) {
    auto& pool = ChatBubbleContainer::Instance();
    pool.EnsureMinimumAmountOfChatBubblesExist();
    // Three speakers use up the two prepared left balloons and make a third. The right ones are
    // never lent for them, so their count stays at two.
    ShowChatBubble* speakers[] = {&AddSpeaker(Vec3(0)), &AddSpeaker(Vec3(0)), &AddSpeaker(Vec3(0)),
                                  &AddSpeaker(Vec3(0))};
    for (int i = 0; i < 3; ++i) speakers[i]->Show("…");
    EXPECT_EQ(pool.CalculateNumChatBubblesOfType(ChatBubbleType::left), 3);
    EXPECT_EQ(pool.CalculateNumChatBubblesOfType(ChatBubbleType::right), 2);
    RunFrames(2, 0.3f);

    // A balloon that is fading is still in use, so the fourth speaker gets a new one. After three
    // frames of 0.3 s it is free, and the next request leaves the count at four.
    speakers[0]->Hide();
    speakers[3]->Show("…");
    EXPECT_EQ(pool.CalculateNumChatBubblesOfType(ChatBubbleType::left), 4) << "the first one is still fading";
    RunFrames(3, 0.3f);
    speakers[0]->Show("…");
    EXPECT_EQ(pool.CalculateNumChatBubblesOfType(ChatBubbleType::left), 4);

    speakers[1]->Show("not seen yet");
    // The type is changed while a balloon is shown, then hiding must still work. The next Show
    // asks for a type that the pool rejects, so it gets an entry without a balloon, one error is
    // logged and nothing is shown.
    speakers[1]->bubbleTypeRequired = ChatBubbleType(2);
    speakers[1]->Hide();
    speakers[1]->Show("…");
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("Unsupported chat bubble type")));
    EXPECT_FALSE(speakers[1]->IsShown());
}

}  // namespace
}  // namespace game
