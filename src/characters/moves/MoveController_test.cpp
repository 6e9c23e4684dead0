/*
 * Tests the move controller together with its event dispatch, motion and animator on a bare hero.
 * A test adds moves, starts one, lets frames of a fixed length pass, and compares the texts that a
 * recorder has heard, or the hero's position, with what the elapsed time predicts. The last two
 * tests drive the same parts through an AnimationController and a CampaignMoveController.
 */
#include "characters/moves/Move.h"
#include "characters/moves/MoveMotion.h"
#include "characters/moves/animation/AnimationController.h"
#include "characters/moves/animation/CampaignMoveController.h"
#include "characters/testing/Characters.h"
#include "engine/base/Describe.h"

namespace game {
namespace {

using namespace MoveEditor;
using enum CombatantMoveState;
using testing::ElementsAre;
using testing::IsEmpty;

// Receives the events of the hero's moves. Each text is stored before onHeard runs, so a handler
// already finds it in the list.
class MoveEventRecorder : public Component {
    DESCRIBE(MoveEventRecorder, Component)
public:
    std::vector<std::string> heard;
    Delegate<void()> onHeard;

    void Hear(const MoveMessage& event) {
        heard.push_back(event->stringParameter);
        onHeard();
    }
};
// Events name their function as text, so Hear has to be described to be found under that name.
DESCRIBE_MEMBERS(MoveEventRecorder, Hear)

class MoveControllerTest : public SceneTest {
protected:
    MoveControllerTest() {
        // The idle move must exist before the first frame, in which the controller initializes
        // itself and enters kIdle.
        AddMove("Idle", kIdle);
        // The animator then shows its first state.
        RunFrame(0);
    }

    /// One second of 30 frames.
    Move& AddMove(const std::string& name, CombatantMoveState state, bool loops = false) {
        auto& move = SceneObject::Create(name, &hero).Add<Move>();
        move._moveState = state;
        move._animationClip = &NewAsset<AnimationClip>(name);
        move._animationClip->loops = loops;
        animator.clips.push_back(move._animationClip);
        moves.m_Moves.push_back(&move);
        return move;
    }
    // The reference holds only until the next event is added to the same move, since the vector
    // may then reallocate.
    static GenericEventInfo& AddEvent(Move& move, float frame, const std::string& text) {
        auto& event = move._genericEvents.emplace_back();
        event._frame = frame;
        event._functionName = "Hear";
        event._stringParameter = text;
        return event;
    }
    // The transition comes first, because it sets the state from which the hash is taken. The
    // start time is a fraction of the clip.
    void Play(CombatantMoveState state, float startTime = 0) {
        moves.TransitionTo(state);
        moves.CrossFade(moves.GetCurrentAnimHash(), 0, 0, startTime);
    }

    SceneObject& hero = SceneObject::Create("hero");
    Animator& animator = hero.Add<Animator>();
    MoveController& moves = hero.Add<MoveController>();
    MoveEventRecorder& recorder = hero.Add<MoveEventRecorder>();
};

TEST_F(MoveControllerTest, RefusesStatesThatItCannotEnter) {
    // No frame runs before the requests below, so this controller is still uninitialized; only the
    // one for kDeath logs an error.
    auto& fresh = SceneObject::Create("fresh").Add<MoveController>();
    fresh.TransitionTo(kIdle);
    fresh.TransitionTo(kDeath);
    moves.TransitionTo(kDeath);
    EXPECT_THAT(TakeErrors(),
                ElementsAre("TransitionTo: kDeath not initialized", "TransitionTo: move not found for state kDeath"));
    EXPECT_EQ(moves.CurrentState(), kIdle);
    // Letter case is ignored, and the unknown name falls back to the first entry, the fixture's
    // idle move.
    EXPECT_EQ(moves.GetMove("idle", false), moves.GetMove("unknown", true));
    EXPECT_EQ(moves.GetMove("unknown", false), nullptr);
}

TEST_F(MoveControllerTest, EventsFireInTheFrameBeforeTheyAreDueAtTheMovesSpeed) {
    Move& death = AddMove("Death", kDeath);
    death._animationSpeedEvent._floatParameter = 2;
    // Frame 15 of 30 lies 0.5 s into the clip, which speed 2 reaches after 0.25 s.
    AddEvent(death, 15, "thud");
    Play(kDeath);
    RunFrames(3, 0.1f);
    EXPECT_THAT(recorder.heard, IsEmpty());
    RunFrame(0.1f);
    EXPECT_THAT(recorder.heard, ElementsAre("thud"));
    RunFrames(30, 0.1f);
    EXPECT_THAT(recorder.heard, ElementsAre("thud"));
}

TEST_F(MoveControllerTest, LoopsRepeatAllButPlayOnceEvents) {
    Move& ready = AddMove("Ready", kReady, true);
    AddEvent(ready, 0.3f, "early");
    AddEvent(ready, 20, "once")._playOnce = true;
    Play(kReady);
    // About 2.5 s reach into a third pass. Frame 0.3 is only 0.01 s in, less than one step, yet
    // must be heard in each pass; frame 20 comes round twice but is heard once.
    RunFrames(36, 0.07f);
    EXPECT_THAT(recorder.heard, ElementsAre("early", "once", "early", "early"));
}

TEST_F(MoveControllerTest, StartingPartWayFiresOnlyTheRequiredEventsBefore) {
    Move& death = AddMove("Death", kDeath);
    AddEvent(death, 3, "skipped");
    AddEvent(death, 6, "required")._required = true;
    AddEvent(death, 25, "late");
    // Starts at frame 15, past the first two events. The required one is sent during this call,
    // before a frame runs.
    Play(kDeath, 0.5f);
    EXPECT_THAT(recorder.heard, ElementsAre("required"));
    RunFrames(10, 0.1f);
    EXPECT_THAT(recorder.heard, ElementsAre("required", "late"));
}

TEST_F(MoveControllerTest, AReceiverMayChangeTheMoveOrDestroyTheCharacter) {
    Move& ready = AddMove("Ready", kReady);
    AddEvent(ready, 10, "first");
    AddEvent(ready, 10, "cut off");
    Move& death = AddMove("Death", kDeath);
    AddEvent(death, 5, "next");
    AddEvent(death, 5, "too late");
    std::vector<std::string> heard;
    recorder.onHeard = [&] {
        heard = recorder.heard;
        // The first text switches to the death move, which must drop the event left on the same
        // frame. The second destroys the very move whose events are being sent.
        if (heard.size() == 1) return Play(kDeath);
        Destroy(moves.CurrentMove());
        moves.TransitionTo(kIdle);
    };
    Play(kReady);
    RunFrames(20, 0.1f);
    EXPECT_THAT(heard, ElementsAre("first", "next"));
}

TEST_F(MoveControllerTest, ShowingACharacterAgainRestartsItsChosenMove) {
    AddMove("HitReaction", kHitReaction);
    Move& back = AddMove("Back", kHitReaction);
    moves.TransitionTo(kHitReaction);
    // Back is the second move of its state, so entering the state again would leave HitReaction
    // current if the choice were not restored.
    moves.SetMove("Back");
    moves.m_reaction_hash = "Base Layer.Moves.Back";
    hero.SetActive(false);
    hero.SetActive(true);
    RunFrame(0.1f);
    EXPECT_EQ(moves.CurrentMove(), &back);
    EXPECT_EQ(animator.GetCurrentState().path.GetText(), "Base Layer.Moves.Back");
}

TEST_F(MoveControllerTest, RootMotionCarriesTheCharacterThroughLoopsAndAWalkFollowsItsCurve) {
    AddMove("Forward", kForward, true)._animationClip->rootMotion.z = Curve::Linear(0, 0, 1, 2);
    hero.SetAngles({0, 90, 0});
    Play(kForward);
    RunFrames(6, 0.3f);
    // The turn points the local z axis along x. The first frame adds no time, so five steps of 0.3
    // s at 2 units a second give 3, across the loop at 1 s.
    EXPECT_NEAR(hero.GetPosition().x, 3, 0.001);

    AddMove("Backward", kBackward);
    Play(kBackward);
    hero.Get<MoveMotion>()->WalkTo({-2, 0, 0}, Curve::Linear(0, 5, 30, 0), 1);
    RunFrames(2, 0.4f);
    // The curve gives the distance left at each frame: 0.4 s is frame 12, where 3 of the 5 units
    // to -2 remain, hence 1.
    EXPECT_NEAR(hero.GetPosition().x, 1, 0.001);
    RunFrames(3, 0.4f);
    EXPECT_NEAR(hero.GetPosition().x, -2, 0.001);
}

TEST_F(MoveControllerTest, AnimationControllerReportsTheSignalsOfAClip) {
    AddMove("Attack", kAttackTarget)._animationClip->curves = {
        {.property = "hit_e", .curve = {{0.1f, 0}, {0.2f, 1}, {0.3f, 1}, {0.4f, 0}}}};
    auto& controller = hero.Add<AnimationController>();
    controller.Initialize(&animator);
    controller._monitoredAnimationEvents = {eAnimationEvent::Hit};
    std::string signals;
    controller.onAnimationEventBegin = [&](eAnimationEvent) { signals += "begin "; };
    controller.onAnimationEventSustain = [&](eAnimationEvent) { signals += "sustain "; };
    controller.onAnimationEventEnd = [&](eAnimationEvent) { signals += "end"; };
    controller.CrossFade(eCharacterAnimationState::Attack, 0);
    controller.SetFloat(eCharacterAnimationParameter::Speed, 3, 0.05f);
    // The curve is up at 0.2 and 0.3 s and down again at 0.4 s, so steps of 0.1 s meet one begin,
    // one sustain and one end. The rest of the time lets the clip finish.
    RunFrames(12, 0.1f);
    EXPECT_EQ(signals, "begin sustain end");
    EXPECT_TRUE(controller.IsInCharacterState({eCharacterAnimationState::Idle, eCharacterAnimationState::Attack}));
    EXPECT_TRUE(controller.HasAnimationFinished());
    EXPECT_EQ(animator.GetFloat("Speed"), 3);
}

TEST_F(MoveControllerTest, AStandInShowsEveryMoveState) {
    SceneObject& figure = SpawnCharacter("P001-Variant");
    auto& campaign = figure.Add<CampaignMoveController>();
    campaign.Initialize(figure.Get<Animator>());
    // Goes through the enum's own members, so a newly added state is tested without a change here.
    for (const auto& member : NamesOf(kIdle).Members()) {
        const auto state = static_cast<CombatantMoveState>(member.value);
        campaign.SetDesiredState(state);
        RunFrames(5, 0.1f);
        EXPECT_TRUE(campaign.IsDesiredState(state)) << member.name;
        EXPECT_TRUE(figure.Get<MoveController>()->IsShowingCurrentState()) << member.name;
        EXPECT_EQ(campaign.GetPrimaryAnimationClip(), figure.Get<MoveController>()->CurrentMove()->_animationClip.Get())
            << member.name;
    }
}

}  // namespace
}  // namespace game
