/*
 * Tests the event bus with small events of its own. Ear records what listeners get, commands add
 * to a global counter, and state machines show by their active state which script event reached
 * them. The last test replaces the replication hooks to play first the host and then a guest.
 */
#include "shell/events/EventManager.h"

#include "core/bytes/BitStream.h"
#include "engine/base/Describe.h"
#include "engine/graph/StateMachine.h"
#include "engine/testing/SceneTest.h"
#include "shell/events/ReplicatedEvent.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct PlayerMoved : GameEvent {
    int steps = 0;
};
struct PlayerRan : PlayerMoved {};

struct BellRang : GameEvent, VisibleAtDesignLevel<BellRang> {};
// Inherits visibility that names BellRang, not itself, so scripts must not hear it.
struct BellBroke : BellRang {};
struct DoorOpened : GameEvent, VisibleAtDesignLevel<DoorOpened> {
    Ref<SceneObject> door;
    float width = 0;

    // The null entry checks that sending to state machines skips missing objects.
    std::vector<Ref<SceneObject>> GetRelevantGameObjects() const { return {door, nullptr}; }
    void UpdateFsmEventData(GraphEventData& data) const { data.number = width; }
};

struct HeroFell : Replicated<HeroFell> {
    using Replicated::Replicated;
    int32_t depth = 0;

    void Serialize(QZ::BitStream& stream) override {
        // The base's data comes first, and the same method also reads it back, so the order holds
        // for both directions.
        ReplicatedEvent::Serialize(stream);
        stream.Serialize(depth);
    }
};

/// Records the events that it gets.
class Ear : public Component {
    DESCRIBE(Ear, Component)
public:
    std::vector<int> heard;

    void OnMoved(const PlayerMoved& event) { heard.push_back(event.steps); }
    void OnFell(const HeroFell& event) { heard.push_back(event.depth); }
};
DESCRIBE_MEMBERS(Ear)

class EventManagerTest : public engine::SceneTest {
protected:
    Ear& ear = SceneObject::Create("ear").Add<Ear>();
};

// The second AddListener is ignored, so 3 is heard once and one RemoveListener is enough. A
// PlayerRan that wrongly arrived would show up as a 0.
TEST_F(EventManagerTest, TellsEachListenerOnceAndOnlyOfItsOwnClass) {
    EventManager::AddListener(&ear, &Ear::OnMoved);
    EventManager::AddListener(&ear, &Ear::OnMoved);

    EventManager::Raise(PlayerMoved{.steps = 3});
    EventManager::Raise(PlayerRan());
    EXPECT_THAT(ear.heard, ElementsAre(3));

    EventManager::RemoveListener(&ear, &Ear::OnMoved);
    EventManager::Raise(PlayerMoved{.steps = 4});
    EXPECT_THAT(ear.heard, ElementsAre(3));
}

// Nothing removes the listener here: Raise has to notice that its object is gone and skip it.
TEST_F(EventManagerTest, ForgetsDestroyedListeners) {
    EventManager::AddListener(&ear, &Ear::OnMoved);
    DestroyNow(&ear);
    EventManager::Raise(PlayerMoved());
}

// Raise works on a snapshot of the list. Step 1 removes the ear, which still hears that event.
// Step 2 adds it again, too late for that event. Step 3 finds it already there, so it hears 1 and
// 3.
TEST_F(EventManagerTest, ChangesOfListenersCountFromTheNextRaiseOn) {
    EventManager::AddListener<PlayerMoved>([&](const PlayerMoved& event) {
        if (event.steps == 1) EventManager::RemoveListener(&ear, &Ear::OnMoved);
        else EventManager::AddListener(&ear, &Ear::OnMoved);
    });
    EventManager::AddListener(&ear, &Ear::OnMoved);

    for (int steps : {1, 2, 3}) EventManager::Raise(PlayerMoved{.steps = steps});

    EXPECT_THAT(ear.heard, ElementsAre(1, 3));
}

// Global because every event makes a new command object, which can't keep a count itself.
int executed = 0;
struct CountCommand {
    void Execute(const PlayerMoved& event) { executed += event.steps; }
};
struct BrokenCommand {
    void Execute(const PlayerMoved&) { throw std::runtime_error("no legs"); }
};

TEST_F(EventManagerTest, AListenerThatThrowsDoesNotSilenceTheOthers) {
    int steps = 0;
    EventManager::AddListener<PlayerMoved>([](auto&) { throw std::runtime_error("first"); });
    EventManager::AddListener<PlayerMoved>([](auto&) { throw std::logic_error("second"); });
    EventManager::AddListener<PlayerMoved>([&](auto& event) { steps = event.steps; });

    // The first error is thrown only after the third listener has stored 5. The second error can't
    // be thrown as well, so it is logged.
    EXPECT_THROW(EventManager::Raise(PlayerMoved{.steps = 5}), std::runtime_error);

    EXPECT_EQ(steps, 5);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("second")));
}

// The repeated registration is ignored, hence 5 and not 10. The listener was added last but still
// finds the counter at 0, since commands run after all listeners. Unlike a listener's error, a
// command's error is only logged and doesn't reach the raiser.
TEST_F(EventManagerTest, RunsCommandsBehindListenersAndOutlivesTheirErrors) {
    executed = 0;
    EventManager::RegisterCommand<PlayerMoved, CountCommand>();
    EventManager::RegisterCommand<PlayerMoved, CountCommand>();
    EventManager::RegisterCommand<PlayerMoved, BrokenCommand>();
    EventManager::AddListener<PlayerMoved>([](auto&) { EXPECT_EQ(executed, 0); });

    EventManager::Raise(PlayerMoved{.steps = 5});

    EXPECT_EQ(executed, 5);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr("no legs")));
}

/// The scripts of a level, which go on when a bell rings or a door opens.
class EventsForScriptsTest : public EventManagerTest {
protected:
    static StateMachine& AddScript(SceneObject& object) {
        auto& graph = engine::NewAsset<engine::Graph>("script");
        graph.states = {{.name = "Wait"}, {.name = "Rang"}, {.name = "Opened"}, {.name = "Broke"}};
        graph.on = {{"CORVANE_BellRang", "Rang"}, {"CORVANE_DoorOpened", "Opened"}, {"CORVANE_BellBroke", "Broke"}};
        auto& machine = object.Add<StateMachine>();
        machine.graph = &graph;
        return machine;
    }
    // Must stay above doorScript, whose initialiser uses it as the parent of "hinge".
    SceneObject& door = SceneObject::Create("door");
    StateMachine& doorScript = AddScript(SceneObject::Create("hinge", &door));
    StateMachine& levelScript = AddScript(SceneObject::Create("level"));
};

TEST_F(EventsForScriptsTest, AllHearAnEventThatNamesNoObjects) {
    RunFrames(1);
    // The graph has a transition for this name, so an event sent by mistake would change the state
    // to "Broke".
    EventManager::Raise(BellBroke());
    EXPECT_EQ(levelScript.GetActiveStateName(), "Wait");

    EventManager::Raise(BellRang());
    EXPECT_EQ(levelScript.GetActiveStateName(), "Rang");
    EXPECT_EQ(doorScript.GetActiveStateName(), "Rang");
}

// The hinge lies below the door and hears the event; the level's object doesn't. The width is
// written to the shared graph data before the machines are told.
TEST_F(EventsForScriptsTest, OnlyThoseBelowTheEventsObjectsHearItAndItsData) {
    RunFrames(1);
    EventManager::Raise(DoorOpened{.door = &door, .width = 1.5f});
    EXPECT_EQ(doorScript.GetActiveStateName(), "Opened");
    EXPECT_EQ(levelScript.GetActiveStateName(), "Wait");
    EXPECT_EQ(GetGraphEventData().number, 1.5f);
}

TEST_F(EventManagerTest, TheHostHearsAReplicatedEventAndSendsIt) {
    EventManager::AddListener(&ear, &Ear::OnFell);
    std::string sent;
    GetReplicationHooks().sendToOthers = [&](ReplicatedEvent& event) {
        // Sending comes after the host's own listeners, so the ear has already heard 12.
        EXPECT_THAT(ear.heard, ElementsAre(12));
        QZ::BitStream stream(64);
        event.Serialize(stream);
        sent = stream.Slice().ToArraySegment();
    };

    HeroFell event;
    event.depth = 12;
    EventManager::Raise(event);
    // One zero byte from the base, then 12 as four bytes, lowest first. The length is given
    // because the text would otherwise end at its first zero.
    EXPECT_EQ(sent, std::string("\0\x0c\0\0\0", 5));

    HeroFell received;
    QZ::BitStream stream(sent);
    received.Serialize(stream);
    // As a guest, Raise does nothing. The second 12 therefore comes from the received event alone.
    GetReplicationHooks().isGuest = [] { return true; };
    EventManager::Raise(event);
    EventManager::OnReplicatedEventRPC(received);
    EXPECT_THAT(ear.heard, ElementsAre(12, 12));
}

}  // namespace
}  // namespace game
