/*
 * Runs an Animator, and in one test a ClipPlayer, frame by frame on a small scene object and
 * checks states, events, parameters and logged errors. The fixture gives the object a Listener
 * that records what clips call, and two clips: Walk, which loops, and Slash, which ends after 2
 * seconds. Requests to the Animator show their effect only after RunFrame, and the frame that
 * enters a state shows its starting time, so most tests need one frame more than the time they
 * play.
 */
#include "engine/stage/animation/Animator.h"

#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/ClipPlayer.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Hears the events of clips, and has a number that they drive.
class Listener : public Component {
    DESCRIBE(Listener, Component)
public:
    std::vector<std::string> heard;
    float glow = 0;

    void OnStep(const std::string& foot) { heard.push_back(foot); }
    void Hide() { GetSceneObject().SetActive(false); }
    // Empties the list, so each check sees only what was heard since the last one.
    std::vector<std::string> Take() { return std::exchange(heard, {}); }
};
// Clips find fields and methods by these names. OnJump, which Walk also asks for, is missing on
// purpose of the list: the object simply doesn't hear it.
DESCRIBE_MEMBERS(Listener, glow, OnStep, Hide)

class AnimatorTest : public SceneTest {
protected:
    AnimatorTest() {
        walk.loops = true;
        // Not in the order of time, though the tests expect to hear them in that order.
        walk.events = {{0.75f, "OnStep", "right"}, {0, "OnStep", "left"}, {0.5f, "OnJump"}};
        // The first curve has no component and drives the Animator's parameter "step", from 0 to
        // 10 in a second; the second one drives the field of the Listener.
        walk.curves = {{.property = "step", .curve = Curve::Linear(0, 0, 1, 10)},
                       {.property = "glow", .component = "Listener", .curve = Curve::Linear(0, 5, 1, 6)}};
        slash.length = 2;
        slash.events = {{1.5f, "OnStep", "hit"}};
    }

    /// "Idle 0.5" or, in a transition, "Idle 0.5 -> Ready 0.25".
    std::string Describe() {
        const auto text = [](const AnimatorState& state) {
            const std::string& path = state.path.GetText();
            // Cuts off the layer's name only: "Base Layer.Moves.Slash" becomes "Moves.Slash". A
            // path without a dot stays whole.
            return path.substr(path.find('.') + 1) + " " + Value(state.normalizedTime).ToText();
        };
        const std::string current = text(animator.GetCurrentState());
        return animator.IsInTransition() ? current + " -> " + text(animator.GetNextState()) : current;
    }

    // The components need the object, so it is declared first. All of these exist before the
    // constructor's body fills the clips.
    SceneObject& object = SceneObject::Create("hero");
    Listener& listener = object.Add<Listener>();
    Animator& animator = object.Add<Animator>();
    AnimationClip& walk = NewAsset<AnimationClip>("Walk");
    AnimationClip& slash = NewAsset<AnimationClip>("Slash");
};

TEST_F(AnimatorTest, EntersAnyStateThatIsAskedFor) {
    // Kept as a bare number, yet Describe can print "Ready", because the text is remembered for
    // the hash.
    const int32_t ready = AnimatorHash("Base Layer.Ready");
    // No state here has a clip, so each is 1 second long and a frame of 0.25 adds 0.25. The
    // cross-fade of 0.5 lasts half a second: the first frame enters Ready, the second and the
    // third count the blend down, and Ready takes over at 0.5.
    const struct {
        const char* rule;
        std::function<void()> request;
        std::vector<std::string> frames;
    } cases[] = {
        {"begins in the idle state", [] {}, {"Idle 0", "Idle 0.25"}},
        {"plays from a time on",
         [&] { animator.Play(ready, 0, 0.5f); },
         {"Ready 0.5", "Ready 0.75", "Ready 1", "Ready 1.25"}},
        {"a cross-fade takes a part of the current state's length",
         [&] { animator.CrossFade(ready, 0.5f); },
         {"Idle 0 -> Ready 0", "Idle 0.25 -> Ready 0.25", "Ready 0.5", "Ready 0.75"}},
        {"a cross-fade without blending takes over at once", [&] { animator.CrossFade(ready, 0); }, {"Ready 0"}},
        {"the last request counts",
         [&] {
             // Replaced by the next line before any frame runs, so Dead is never entered.
             animator.CrossFade("Base Layer.Dead", 0.5f);
             animator.Play(ready);
         },
         {"Ready 0"}},
        {"speed counts", [&] { animator.speed = 2; }, {"Idle 0", "Idle 0.5", "Idle 1"}},
        {"a frozen one changes its state all the same",
         [&] {
             // Requests are taken up whatever the speed is; only the time stands still.
             animator.speed = 0;
             animator.Play(ready);
         },
         {"Ready 0", "Ready 0"}},
    };
    for (auto& [rule, request, frames] : cases) {
        // The cases share one Animator. Rebind doesn't touch the speed, so it is set back by hand.
        animator.speed = 1;
        animator.Rebind();
        request();
        EXPECT_EQ(Describe(), "Idle 0") << rule << ": not before the animation phase";
        for (const std::string& expected : frames) {
            RunFrame(0.25f);
            EXPECT_EQ(Describe(), expected) << rule;
        }
    }
}

TEST_F(AnimatorTest, TellsTheEventsOfItsClipsToItsCharacterToo) {
    auto& character = SceneObject::Create("character").Add<Listener>();
    animator.eventListener = &character.GetSceneObject();
    animator.clips = {&walk};
    animator.Play("Base Layer.Walk");
    // The first frame enters Walk without events, the second goes from 0 to 0.25 and passes the
    // event at 0.
    RunFrames(2, 0.25f);
    EXPECT_THAT(character.Take(), ElementsAre("left"));
    EXPECT_THAT(listener.Take(), ElementsAre("left"));
}

TEST_F(AnimatorTest, CallsEventsAndDrivesNumbers) {
    animator.clips = {&walk, &slash};
    animator.Play("Base Layer.Moves.Walk");
    RunFrame(0.25f);
    // Even the event at 0 waits until the clip moves.
    EXPECT_THAT(listener.Take(), IsEmpty());
    EXPECT_TRUE(animator.GetCurrentState().loops);
    EXPECT_EQ(animator.GetCurrentClip(), &walk);
    RunFrame(0.25f);
    EXPECT_THAT(listener.Take(), ElementsAre("left"));
    // A quarter of the way from 0 to 10; the glow below is a quarter of the way from 5 to 6.
    EXPECT_EQ(animator.GetFloat("step"), 2.5f);
    EXPECT_EQ(listener.glow, 5.25f);
    // From 0.25 to 2.25 it passes 0.75, 1, 1.75 and 2, where the events at 1 and 2 are those at
    // the start of a new round.
    RunFrame(2);
    EXPECT_THAT(listener.Take(), ElementsAre("right", "left", "right", "left"));
    EXPECT_EQ(animator.GetCurrentState().normalizedTime, 2.25f);

    // Half of 2 seconds, so the clip starts at 1 second and the event at 1.5 is still ahead.
    animator.Play("Base Layer.Moves.Slash", 0, 0.5f);
    RunFrame(0.25f);
    EXPECT_EQ(animator.GetFloat("step"), 0) << "no clip drives it any more";
    EXPECT_EQ(animator.GetCurrentState().length, 2);
    RunFrame(1);
    EXPECT_THAT(listener.Take(), ElementsAre("hit"));
    // Slash doesn't loop: beyond its end there is nothing left to pass.
    RunFrame(5);
    EXPECT_THAT(listener.Take(), IsEmpty());
}

TEST_F(AnimatorTest, AGraphNamesStatesAndFollowsTheStateNumber) {
    auto& graph = NewAsset<AnimatorGraph>("fighter");
    // Ready has the clip Walk, speed 2, number 9 and a blend of 0.5. Moves.Slash has no clip or
    // number and finds Slash among the Animator's clips.
    graph.layers = {{"Base Layer", 1, {{"Idle", nullptr, 1, 0}, {"Ready", &walk, 2, 9, 0.5f}, {"Moves.Slash"}}},
                    {"Attack Layer", 0.5f, {{"None"}}}};
    graph.parameters = {{"State", 0}, {"Speed", 1.5f}};
    animator.graph = &graph;
    animator.clips = {&slash};
    animator.Rebind();
    EXPECT_EQ(animator.GetLayerCount(), 2);
    EXPECT_EQ(animator.GetLayerName(1), "Attack Layer");
    EXPECT_EQ(animator.GetLayerWeight(1), 0.5f);
    EXPECT_EQ(animator.GetFloat("Speed"), 1.5f);

    animator.SetInteger("State", 9);
    RunFrame(0.25f);
    EXPECT_EQ(animator.GetTransitionName(), "Base Layer.Idle -> Base Layer.Ready");
    // Half a second ends the blend of 0.5, since Idle is 1 second long. Ready has moved by twice
    // that, to 1.
    RunFrames(2, 0.25f);
    EXPECT_EQ(Describe(), "Ready 1") << "twice as fast";

    // No state has the number 2, so only the cross-fade asks for something.
    animator.SetInteger("State", 2);
    animator.CrossFade("Base Layer.Moves.Slash", 0);
    RunFrame(0.25f);
    // The same number again changes nothing, and Slash goes on: 0.25 of 2 seconds is 0.125.
    animator.SetInteger("State", 2);
    RunFrame(0.25f);
    EXPECT_EQ(Describe(), "Moves.Slash 0.125");
    animator.SetInteger("State", 9);
    // Replaces the request for Ready that the line before has made, and enters Slash anew at 0.
    animator.CrossFade("Base Layer.Moves.Slash", 0);
    RunFrame(0.25f);
    EXPECT_EQ(Describe(), "Moves.Slash 0") << "the explicit request comes last";

    // Hiding the object rebinds the Animator, which brings back the first state and the graph's
    // first value of "State".
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(Describe(), "Idle 0");
    EXPECT_EQ(animator.GetInteger("State"), 0);
}

TEST_F(AnimatorTest, AHiddenCharacterHearsNothingMore) {
    walk.events = {{0.1f, "Hide"}, {0.2f, "OnStep", "left"}};
    animator.clips = {&walk};
    animator.Play("Walk");
    // The second frame passes both events. Hide comes first, so the step at 0.2 must no longer be
    // heard.
    RunFrames(2, 0.5f);
    EXPECT_FALSE(object.IsActive());
    EXPECT_THAT(listener.Take(), IsEmpty());
}

TEST_F(AnimatorTest, NamesTheMistakesOfItsFiles) {
    AddAssetFolder(TESTDATA);
    // Files with mistakes still load; each mistake is a logged error, and their order counts here.
    EXPECT_TRUE(LoadAsset<AnimationClip>("Faulty/Clip"));
    EXPECT_THAT(
        TakeErrors(),
        ElementsAre("Faulty/Clip.data.json: curves/3/curve: expected a curve like [[0, 1], [0.5, 2]], not [0,1]",
                    "Faulty/Clip.data.json: events/0/time: the clip ends at 0.5",
                    R"(Faulty/Clip.data.json: events/1/method: no component has a method "OnStpe")",
                    R"(Faulty/Clip.data.json: curves/1/property: Listener has no field "glwo")",
                    R"(Faulty/Clip.data.json: curves/2/component: there is no component class "Lisener")"));
    EXPECT_TRUE(LoadAsset<AnimatorGraph>("Faulty/Fighter"));
    EXPECT_THAT(TakeErrors(), ElementsAre("Faulty/Fighter.data.json: Base Layer: Idle and Ready have the same number",
                                          R"(Faulty/Fighter.data.json: Base Layer: there are two states "Fall")"));
}

TEST_F(AnimatorTest, DampedNumbersArrive) {
    animator.SetFloat("Speed", 1, 0.1f, 0.1f);
    EXPECT_NEAR(animator.GetFloat("Speed"), 0.632f, 0.001f);
    // After eleven steps e^-11 would be left, less than 0.0001, so the value is exactly 1.
    for (int i = 0; i < 10; ++i) animator.SetFloat("Speed", 1, 0.1f, 0.1f);
    EXPECT_EQ(animator.GetFloat("Speed"), 1);
}

TEST_F(AnimatorTest, AClipPlayerPlaysClipsByName) {
    auto& player = object.Add<ClipPlayer>();
    player.clips = {&slash, &walk};
    EXPECT_FALSE(player.Play("Jump"));
    ASSERT_TRUE(player.Play("Walk"));
    EXPECT_TRUE(player.IsPlaying("Walk"));
    // Play shows the clip's start at once, without a frame.
    EXPECT_EQ(listener.glow, 5);
    // Unlike an Animator, the player moves in the very first frame after Play.
    RunFrame(0.25f);
    EXPECT_THAT(listener.Take(), ElementsAre("left"));
    // Slash isn't playing, so neither call touches Walk or its time.
    player.Rewind("Slash");
    player.Stop("Slash");
    EXPECT_EQ(player.GetTime(), 0.25f);
    player.Rewind();
    EXPECT_EQ(player.GetTime(), 0);

    player.Play("Slash");
    RunFrame(1.75f);
    EXPECT_THAT(listener.Take(), ElementsAre("hit"));
    EXPECT_TRUE(player.IsPlaying());
    // Reaches the 2 seconds exactly, which is enough to stop a clip that doesn't loop.
    RunFrame(0.25f);
    EXPECT_FALSE(player.IsPlaying());

    // Frames may end exactly where a clip does.
    slash.events = {{0, "OnStep", "first"}, {2, "OnStep", "last"}};
    player.Play("Slash");
    RunFrames(4, 0.5f);
    EXPECT_THAT(listener.Take(), ElementsAre("first", "last"));
    slash.loops = true;
    player.Play("Slash");
    // Two rounds of 2 seconds. The start of a third, at 4, would belong to the next frame.
    RunFrames(4, 1);
    EXPECT_THAT(listener.Take(), ElementsAre("first", "last", "first", "last"));

    // A camera holds a clip at a time of its choice.
    player.Play("Walk");
    player.speed = 0;
    player.SetTime(0.5f);
    RunFrame(1);
    EXPECT_EQ(listener.glow, 5.5f);
}

}  // namespace
}  // namespace engine
