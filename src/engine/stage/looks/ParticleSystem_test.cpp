/*
 * Checks how long effects live, and how they pause, restart and are cloned. The fixture has smoke
 * with sparks below it, both short and without loops, and most tests count frames of 0.125 seconds
 * until neither is alive. The constructor leaves both playing, so tests that need a clean start
 * call Stop and Clear first.
 */
#include "engine/stage/looks/ParticleSystem.h"

#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

class ParticleSystemTest : public SceneTest {
protected:
    ParticleSystemTest() {
        // The systems began to play when they were added, with playsWhenShown still true. Being
        // hidden and shown again restarts them with the values set here, although playsWhenShown
        // is false by then.
        object.SetActive(false);
        smoke.startLifetime = 1;
        smoke.duration = 0.5f;
        smoke.loops = sparks.loops = false;
        smoke.playsWhenShown = sparks.playsWhenShown = false;
        sparks.startLifetime = sparks.duration = 0.25f;
        object.SetActive(true);
    }

    int FramesToLive() {
        int frames = 0;
        // Asks for the systems below too. The limit of 100 stands for an effect that doesn't end.
        for (; smoke.IsAlive() && frames < 100; ++frames) RunFrame(0.125f);
        return frames;
    }

    // Members are made in this order, and both systems need the object.
    SceneObject& object = SceneObject::Create("hit");
    ParticleSystem& smoke = object.Add<ParticleSystem>();
    ParticleSystem& sparks = SceneObject::Create("sparks", &object).Add<ParticleSystem>();
};

// The frames follow from the last particle. Smoke gives off its last at 0.5 seconds, which lives
// for 1: 1.5 seconds are 12 frames. With a lifetime of 2, the last of sparks starts at 0.225 and
// dies at 2.225, in frame 18. A loop stopped after one frame has its last particle from 0.1, which
// dies at 1.1: 8 frames more.
TEST_F(ParticleSystemTest, AnEffectEndsWithItsLastParticle) {
    const struct {
        const char* rule;
        std::function<void()> change;
        int frames;
    } cases[] = {
        {"produces for half a second, and the last particle lives a second", [] {}, 12},
        {"waits for the systems below it", [&] { sparks.startLifetime = 2; }, 18},
        {"has a delay",
         [&] {
             smoke.Stop();
             smoke.startDelay = 0.5f;
             smoke.Play();
         },
         16},
        {"gives off nothing", [&] { smoke.emits = false; }, 4},
        {"was stopped", [&] { smoke.Stop(); }, 0},
        {"was simulated and goes on", [&] { smoke.Simulate(1), smoke.Play(); }, 4},
        {"is hidden", [&] { object.SetActive(false); }, 0},
        {"loops", [&] { smoke.loops = true; }, 100},
        {"loops, but was stopped",
         [&] {
             smoke.loops = true;
             RunFrame(0.125f);
             smoke.Stop();
         },
         8},
        {"was stopped and cleared",
         [&] {
             RunFrame(0.125f);
             smoke.Stop();
             smoke.Clear();
         },
         0},
        {"fades out",
         [&] {
             RunFrame(0.125f);
             smoke.Stop();
             for (Particle& particle : smoke.EditParticles()) particle.remainingLifetime = 0.25f;
         },
         2},
    };
    // Each case starts from the same settings. They come before Play, which reads the delay, and
    // Stop comes before it too, since Play leaves a system alone that still produces.
    for (auto& [rule, change, frames] : cases) {
        object.SetActive(true);
        smoke.loops = false;
        smoke.emits = true;
        smoke.startDelay = 0;
        sparks.startLifetime = 0.25f;
        smoke.Stop();
        smoke.Clear();
        smoke.Play();
        change();
        EXPECT_EQ(FramesToLive(), frames) << rule;
        // One more frame, as smoke may have been checked before the last of sparks died in the
        // same frame.
        RunFrame(0.125f);
        // A hidden effect isn't stopped: it was still producing and waits to be shown again.
        EXPECT_EQ(smoke.IsStopped(), object.IsActive() && frames < 100) << rule;
    }
}

TEST_F(ParticleSystemTest, ParticlesComeAtTheirRateAndMove) {
    smoke.startColour = {1, 0, 0, 1};
    smoke.startSpeed = 4;
    smoke.Simulate(0.25f, false);
    EXPECT_TRUE(smoke.IsPaused());
    // 1 from the burst and 0.25 * 10 = 2.5 make 3.5, so three are there and half a one is due.
    ASSERT_EQ(smoke.GetParticles().size(), 3) << "one at once, then ten a second";
    // Must change nothing, since Simulate leaves the system paused.
    RunFrame(1);
    const Particle& oldest = smoke.GetParticles()[0];
    EXPECT_EQ(oldest.colour, smoke.startColour);
    // The first particle starts at the end of the first step of 0.05, so it is 0.2 seconds old and
    // has moved 4 * 0.2.
    EXPECT_NEAR(oldest.position.z, 0.8f, 1e-5f);
    EXPECT_NEAR(oldest.startLifetime - oldest.remainingLifetime, 0.2f, 1e-5f);

    smoke.maxParticles = 2;
    // Without the limit there would be 1 + 0.4 * 10 = 5.
    smoke.Simulate(0.4f, false);
    EXPECT_EQ(smoke.GetParticles().size(), 2);
}

TEST_F(ParticleSystemTest, APausedEffectPlaysOnWhenItIsShownAgain) {
    smoke.Play();
    RunFrame(0.125f);
    smoke.Pause();
    object.SetActive(false);
    object.SetActive(true);
    // Far longer than the effect lasts, so any time that got through the pause would show.
    RunFrame(10);
    EXPECT_TRUE(smoke.IsPaused());
    EXPECT_EQ(smoke.GetTime(), 0.125f);
    smoke.Play();
    RunFrame(0.125f);
    EXPECT_EQ(smoke.GetTime(), 0.25f);
}

TEST_F(ParticleSystemTest, APlayingEffectBeginsAnewWhenItIsShownAgain) {
    RunFrames(3, 0.125f);
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(smoke.GetTime(), 0);
    EXPECT_EQ(FramesToLive(), 12);
}

TEST_F(ParticleSystemTest, ALongFrameTakesNothingFromAnEffectThatBeginsInIt) {
    smoke.Stop();
    smoke.Clear();
    // Play has to run within the long frame, since Advance compares frame numbers. Called before
    // RunFrame, it would count for the frame before.
    StartTask([this]() -> Task {
        co_await NextFrame();
        smoke.Play();
    });
    RunFrame(10);
    EXPECT_EQ(smoke.GetTime(), 0);
    EXPECT_EQ(FramesToLive(), 12);
}

TEST_F(ParticleSystemTest, ACopyKeepsHowItsParticlesAreShown) {
    object.Get<ParticleRenderer>()->sortingOrder = 40;
    const auto renderers = Clone(object).GetAll<ParticleRenderer>();
    // A second one would mean that the clone got a new renderer beside the copied one.
    ASSERT_EQ(renderers.size(), 1u);
    EXPECT_EQ(renderers[0]->sortingOrder, 40);
}

}  // namespace
}  // namespace engine
