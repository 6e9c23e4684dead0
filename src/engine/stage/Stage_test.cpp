/*
 * Plays a short fight through the state machine, animator, colliders, particles, camera and sounds
 * together, and compares what happened with an expected order. The helper components and graph
 * actions write into one shared list, which the fixture empties before each test. The hero's step
 * into the ring sets the script off: PlayMove picks the animator's state, a hit starts the
 * effects, and WaitForEffects holds its state until Fighter has put the sparks away.
 */
#include "engine/assets/Resources.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/cameras/CameraShake.h"
#include "engine/stage/cameras/RenderTexture.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> story;

/// Takes one picture whenever it is switched on.
class Photographer : public Component, public ImageEffect {
    DESCRIBE(Photographer, Component)
public:
    void OnImage(RenderTexture& source, RenderTexture& destination) override {
        // The picture has to be passed on, as an effect gets its source and destination apart.
        destination.Draw(source);
        story.push_back("picture");
        // Switches itself off, so one hit gives one picture.
        SetEnabled(false);
    }
};
DESCRIBE_MEMBERS(Photographer)

/// Takes sparks out of its pool for each hit, and takes them back when they are dead.
class Fighter : public Component {
    DESCRIBE(Fighter, Component)
public:
    Ref<ParticleSystem> sparks;
    Ref<CameraShake> camera;

    void OnEvent(const std::string& event) { story.push_back(event); }
    void OnHit() {
        story.push_back("hit");
        // The sparks' object is inactive between hits, so it is switched on before they play.
        sparks->GetSceneObject().SetActive(true);
        sparks->Play();
        camera->Start({});
        camera->GetSceneObject().Get<Photographer>()->SetEnabled(true);
        PostSound("SFX/Hit", SoundAction::Play, &GetSceneObject());
    }
    void OnTriggerExit(Collider& ring) override { story.push_back("leaves " + ring.GetName()); }
    void OnFrame() override {
        // Inactive sparks are already back in the pool, and living ones are still to be seen. Both
        // references must be set before the first frame.
        if (!sparks->GetSceneObject().IsActive() || sparks->IsAlive()) return;
        sparks->GetSceneObject().SetActive(false);
        story.push_back("effect is back");
    }
};
DESCRIBE_MEMBERS(Fighter, sparks, camera, OnEvent, OnHit)

/// Enters the animator's state of a number, and waits until it was played once.
class PlayMove : public GraphAction {
    DESCRIBE(PlayMove, GraphAction)
public:
    int number = 0;

    void OnEnter() override {
        story.push_back(GetState().name);
        GetOwner().Get<Animator>()->SetInteger("State", number);
    }
    void OnUpdate() override {
        auto& animator = *GetOwner().Get<Animator>();
        // Looks at the time only after the transition, so that a move isn't taken as played while
        // the animator still changes states. A normalized time of 1 is one full round.
        if (!animator.IsInTransition() && animator.GetCurrentState().normalizedTime >= 1) Finish();
    }
};
DESCRIBE_MEMBERS(PlayMove, number)

class WaitForEffects : public GraphAction {
    DESCRIBE(WaitForEffects, GraphAction)
public:
    void OnUpdate() override {
        if (!GetOwner().Get<Fighter>()->sparks->GetSceneObject().IsActive()) Finish();
    }
};
DESCRIBE_MEMBERS(WaitForEffects)

class StageTest : public SceneTest {
protected:
    StageTest() {
        story.clear();
        AddAssetFolder(TESTDATA);
    }
};

TEST_F(StageTest, AFightGoesByItsScript) {
    SceneObject& hero = SceneObject::Create("hero");
    auto& fighter = hero.Add<Fighter>();
    hero.Add<Body>();
    hero.Add<CapsuleCollider>();
    SceneObject& effect = SceneObject::Create("sparks");
    // Begins inactive, as in the pool; otherwise the first frames could already report that the
    // effect is back.
    effect.SetActive(false);
    fighter.sparks = &effect.Add<ParticleSystem>();
    fighter.sparks->loops = false;
    // Sparks start for 0.2 seconds and live for 1, so they are gone after about 1.2 seconds, or 24
    // frames of 0.05.
    fighter.sparks->duration = 0.2f;
    fighter.sparks->startLifetime = 1;
    SceneObject& camera = SceneObject::Create("camera");
    camera.Add<Camera>();
    camera.Add<Photographer>().SetEnabled(false);
    fighter.camera = &camera.Add<CameraShake>();
    hero.Add<Animator>().graph = LoadAsset<AnimatorGraph>("Arena/Fighter");
    auto& machine = hero.Add<StateMachine>();
    machine.graph = LoadAsset<Graph>("Arena/Fight");
    SceneObject& ring = SceneObject::Create("ring");
    // Away from the hero at first, so the script has to stay in "Wait" for the ten frames below.
    ring.SetPosition({10, 0, 0});
    ring.Add<BoxCollider>().isTrigger = true;

    RunFrames(10, 0.05f);
    EXPECT_EQ(machine.GetActiveStateName(), "Wait");
    hero.SetPosition(ring.GetPosition());
    RunFrame(0.05f);
    EXPECT_EQ(machine.GetActiveStateName(), "Strike");
    // At most 100 frames, or 5 seconds, so a script that gets stuck fails the test instead of
    // hanging it.
    for (int i = 0; i < 100 && machine.GetActiveStateName() != "Wait"; ++i) RunFrame(0.05f);
    EXPECT_EQ(machine.GetActiveStateName(), "Wait");
    // Leaving the ring comes after the fight, which puts "leaves ring" last in the story.
    hero.SetPosition({0, 0, 0});
    RunFrame(0.05f);
    EXPECT_THAT(
        story, ElementsAre("Strike", "swing", "hit", "picture", "recover", "Recover", "effect is back", "leaves ring"));
    EXPECT_THAT(TakePostedSounds(), ElementsAre("SFX/Hit at hero"));
}

}  // namespace
}  // namespace engine
