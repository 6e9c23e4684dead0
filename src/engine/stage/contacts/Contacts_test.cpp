/*
 * Moves a hero with a body among boxes and checks which hooks come, to whom and in what order. A
 * feeler on an object writes each hook as a sentence into a shared list, which the tests take and
 * compare after one or more fixed steps. Objects without a feeler take part in contacts but write
 * nothing.
 */
#include "engine/base/Describe.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/testing/Calls.h"
#include "engine/testing/SceneTest.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Writes down what its object meets.
class Feeler : public Component {
    DESCRIBE(Feeler, Component)
public:
    void OnTriggerEnter(Collider& other) override { Note("enters", other); }
    void OnTriggerStay(Collider& other) override { Note("stays in", other); }
    void OnTriggerExit(Collider& other) override { Note("leaves", other); }
    void OnCollisionEnter(Collider& other) override { Note("hits", other); }
    void OnCollisionStay(Collider& other) override { Note("rubs", other); }
    void OnCollisionExit(Collider& other) override { Note("parts from", other); }

private:
    void Note(const std::string& event, const Collider& other) {
        Calls().push_back(GetName() + " " + event + " " + other.GetName());
    }
};
DESCRIBE_MEMBERS(Feeler)

class ContactsTest : public SceneTest {
protected:
    // The hero already exists here, as its member is initialised before this body runs. Its
    // collider is enabled before those of the tests, so it has the lowest number and is told
    // first. With the default sizes the capsule is a ball of radius 0.5.
    ContactsTest() {
        hero.Add<Body>();
        hero.Add<CapsuleCollider>();
        hero.Add<Feeler>();
    }

    static SceneObject& AddBox(const char* name, float x, bool isTrigger) {
        auto& object = SceneObject::Create(name);
        object.SetPosition({x, 0, 0});
        object.Add<BoxCollider>().isTrigger = isTrigger;
        return object;
    }

    void MoveTo(float x) {
        hero.SetPosition({x, 0, 0});
        Step();
    }
    // A frame as long as one fixed step, so that contacts are looked up once.
    static void Step() { RunFrame(GetClock().fixedStep); }

    SceneObject& hero = SceneObject::Create("hero");
};

TEST_F(ContactsTest, ABodyEntersStaysAndLeaves) {
    AddBox("gate", 10, true).Add<Feeler>();
    AddBox("wall", 20, false);
    Step();
    EXPECT_THAT(TakeCalls(), IsEmpty());
    // The gate begins at x = 9.5. From 9.1 the hero reaches 9.6 and touches it; from 8.9 it
    // reaches 9.4 and doesn't.
    MoveTo(9.1f);
    EXPECT_THAT(TakeCalls(), ElementsAre("hero enters gate", "gate enters hero"));
    // One frame with two fixed steps, so each hook comes twice.
    RunFrame(GetClock().fixedStep * 2);
    EXPECT_THAT(TakeCalls(),
                ElementsAre("hero stays in gate", "gate stays in hero", "hero stays in gate", "gate stays in hero"));
    MoveTo(8.9f);
    EXPECT_THAT(TakeCalls(), ElementsAre("hero leaves gate", "gate leaves hero"));
    MoveTo(20);
    MoveTo(20);
    // Straight from the wall into the gate within one step: the exit must come before the enter.
    MoveTo(10);
    EXPECT_THAT(TakeCalls(), ElementsAre("hero hits wall", "hero rubs wall", "hero parts from wall", "hero enters gate",
                                         "gate enters hero"));
}

TEST_F(ContactsTest, AColliderThatAppearsAroundABodyIsEntered) {
    auto& gate = AddBox("gate", 0, true);
    gate.Get<BoxCollider>()->SetEnabled(false);
    Step();
    EXPECT_THAT(TakeCalls(), IsEmpty());
    gate.Get<BoxCollider>()->SetEnabled(true);
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero enters gate"));
    gate.SetActive(false);
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero leaves gate"));
    gate.SetActive(true);
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero enters gate"));
    // The first step still finds the gate, which goes only afterwards. In the second its reference
    // is empty, so no exit is told.
    Destroy(&gate);
    Step();
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero stays in gate"));
}

TEST_F(ContactsTest, OnlyBodiesNoticeOthers) {
    // These two overlap, but neither has a body, so they don't notice each other.
    AddBox("floor", 20, false).Add<Feeler>();
    AddBox("gate", 20, true).Add<Feeler>();
    // What belongs to one body doesn't meet itself.
    auto& sensor = SceneObject::Create("sensor", &hero);
    sensor.Add<SphereCollider>().isTrigger = true;
    sensor.Add<Feeler>();
    Step();
    EXPECT_THAT(TakeCalls(), IsEmpty());

    AddBox("coin", 0, true);
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero enters coin", "sensor enters coin"));
    // The first step still sees the body. Once it is gone no pairs are left, and since the
    // colliders remain, they do get their exits.
    Destroy(hero.Get<Body>());
    Step();
    Step();
    EXPECT_THAT(TakeCalls(),
                ElementsAre("hero stays in coin", "sensor stays in coin", "hero leaves coin", "sensor leaves coin"));
}

/// Leaves nothing of what it meets, itself included.
class Bomb : public Component {
    DESCRIBE(Bomb, Component)
public:
    void OnTriggerEnter(Collider& other) override {
        DestroyNow(&other.GetSceneObject());
        // Comes last, because the bomb itself is gone after it.
        DestroyNow(&GetSceneObject());
    }
};
DESCRIBE_MEMBERS(Bomb)

TEST_F(ContactsTest, HandlersMayDestroyWhatTouches) {
    AddBox("bomb", 0, true).Add<Bomb>();
    // Enabled after the bomb, so its contact with the hero comes second. By then the hero is
    // destroyed and the gate's feeler hears nothing.
    AddBox("gate", 0, true).Add<Feeler>();
    Step();
    Step();
    EXPECT_THAT(TakeCalls(), ElementsAre("hero enters bomb"));
}

}  // namespace
}  // namespace engine
