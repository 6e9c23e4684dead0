/*
 * Runs small state graphs, written as JSON, on scene objects and watches what their actions do.
 * Run builds the graph, attaches it to an object and plays the first frame; the tests then send
 * events, set variables or move objects. Effects are read from the posted sounds, the floating
 * texts, the graph's variables and its active state.
 */
#include "core/json/JSON.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/audio/Sounds.h"
#include "engine/graph/StateMachine.h"
#include "ui/testing/FloatingTexts.h"
#include "ui/testing/GameTest.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

/// Actions of levels and boxes, in graphs that are written as in their files.
class SceneGraphTest : public GameTest {
protected:
    static StateMachine& Run(SceneObject& owner, const char* text) {
        auto& graph = NewAsset<Graph>("test");
        TemplateBuilder builder("test", nullptr);
        builder.Fill(graph, *QZ::JSON::Parse(text).As<Table>());
        builder.Finish();
        auto& machine = owner.Add<StateMachine>();
        machine.graph = &graph;
        // The first frame enters the start state, so its actions have already begun when the
        // machine is returned.
        RunFrame(0.1f);
        return machine;
    }
};

TEST_F(SceneGraphTest, SoundsLastAsLongAsTheirState) {
    // Empties the list of sounds posted before, which would otherwise spoil the exact comparison
    // below.
    TakePostedSounds();
    StateMachine& machine = Run(SceneObject::Create("scene"), R"({"variables": {"music": ""}, "states": [
        {"name": "Storm", "on": {"CALM": "Calm"}, "actions": [
            {"@class": "SceneAudioAction", "_play": true, "_musicLoopEvent": "Music/Storm", "_musicLoopVariable": "$music",
             "_ambientLoopEvent": "Ambient/Rain"}]},
        {"name": "Calm"}]})");
    EXPECT_EQ(machine.GetVariable<std::string>("music").Get(), "Music/Storm");
    EXPECT_THAT(TakePostedSounds(), ElementsAre("Music/Storm", "Ambient/Rain"));
    machine.SendEvent("CALM");
    RunFrame(0.1f);
    // Leaving the state clears the variable as well as stopping both loops.
    EXPECT_EQ(machine.GetVariable<std::string>("music").Get(), "");
    EXPECT_THAT(TakePostedSounds(), ElementsAre("stop Music/Storm", "stop Ambient/Rain"));
}

TEST_F(SceneGraphTest, ABoxTellsItsRewardOnceSomebodyIsNear) {
    SceneObject& hero = SceneObject::Create("hero");
    hero.SetPosition({50, 0, 0});
    StateMachine& machine = Run(SceneObject::Create("box"), R"({"variables": {"visitor": null}, "states": [
        {"name": "Closed", "on": {"FINISHED": "Open"}, "actions": [{"@class": "YQ_ShowBoxReward", "target": "$visitor"}]},
        {"name": "Open"}]})");
    // The graph has started with a null visitor, so the action must pick up the target while it is
    // already running.
    machine.GetVariable<SceneObject*>("visitor").Set(&hero);
    RunFrames(3, 0.1f);
    EXPECT_THAT(TakeFloatingTexts(), IsEmpty());
    // From 50 units away to half a unit: only now may the reward appear and FINISHED open the box.
    hero.SetPosition({0.5f, 0, 0});
    RunFrames(3, 0.1f);
    EXPECT_THAT(TakeFloatingTexts(), ElementsAre(HasSubstr("1000 experience")));
    EXPECT_EQ(machine.GetActiveStateName(), "Open");
}

}  // namespace
}  // namespace game
