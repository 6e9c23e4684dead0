/*
 * Builds small graphs of nodes and links, runs them as sequences for some frames, and checks what
 * happened. Most graphs end in Note nodes, which record their text when they are called, so the
 * order of the recorded texts shows which triggers fired and when. The tests take the recorded
 * calls and errors in steps, and each expectation covers what has come since the last one. The
 * later tests cover shared variables, the editing of graphs and the names shown in an editor.
 */
#include "engine/base/Describe.h"
#include "scripting/sequences/Pins.h"
#include "scripting/sequences/VariableManager.h"
#include "scripting/sequences/nodes/Events.h"
#include "scripting/testing/SequenceTest.h"

namespace QZ::Sequence {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A node that makes the flow of control visible: Take runs at once inside the caller's trigger,
// while Wait puts the same work off to an update.
class Note : public Action {
    DESCRIBE(Note, Action)
public:
    std::string text;
    bool fails = false;
    std::vector<Trigger> Triggers;

    void Take() {
        // Recorded before the throw, so a failing node still shows that it was reached.
        Calls().push_back(text);
        if (fails) throw Exception(*this, "fails");
        // Loops over a copy, so the loop stays valid if a called node leads to a change of the
        // list.
        for (const Trigger& trigger : std::vector(Triggers)) trigger();
    }
    /// Takes in the next update.
    void Wait() { Activate(); }
    bool Update() override {
        Take();
        return false;
    }
};
DESCRIBE_MEMBERS(Note, text, fails, Triggers, Take, Wait)

TEST_F(SequenceTest, EventsReachAllSequencesByPriority) {
    // The node with the lower priority is added first, so the order of adding can't produce the
    // expected result by chance.
    const int32_t late = Add("SequenceEvent_GameEvent", {{"eventName", "Open"}, {"Priority", 1}});
    const int32_t early = Add("SequenceEvent_GameEvent", {{"eventName", "Open"}, {"Priority", 5}});
    Link(late, "Out", Add("Note", {{"text", "late"}}), "Take");
    Link(early, "Out", Add("Note", {{"text", "early"}}), "Take");
    Component& first = Start("first");
    Start("second");

    Component::Activate(nullptr, "open", SequenceEvent_GameEvent::StaticClass());
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), IsEmpty()) << "letter case counts";
    Component::Activate(nullptr, "Open", SequenceEvent_GameEvent::StaticClass());
    EXPECT_THAT(TakeCalls(), IsEmpty()) << "they run in the next frame";
    RunFrames(1);
    // Priority orders the nodes within one sequence, not across both; otherwise the two "early"
    // would come first.
    EXPECT_THAT(TakeCalls(), ElementsAre("early", "late", "early", "late"));

    // Changes the running node of the first sequence alone. Its event stops there, which keeps it
    // from the later node beside it and from the whole second sequence.
    dynamic_cast<Event&>(*first.GetNode(early)).AllowPropagation = false;
    Component::Activate(nullptr, "Open", SequenceEvent_GameEvent::StaticClass());
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("early")) << "the first node has kept it from all others";
}

TEST_F(SequenceTest, RunsUntilItIsKilled) {
    Link(Add("SequenceEvent_SequenceStarted"), "Out", Add("Note", {{"text", "started"}}), "Take");
    Link(Add("SequenceEvent_SequenceKilled"), "Out", Add("Note", {{"text", "killed"}}), "Take");
    Component& sequence = Make();
    // A Ref, so that the last check can see that killing the sequence has destroyed its object.
    const Ref<SceneObject> object = &sequence.GetSceneObject();
    RunFrames(1);
    EXPECT_FALSE(sequence.IsRunning()) << "somebody has to start it";

    // Sent twice before a frame runs, the message still gives a single "started".
    object->Send("StartSequence");
    object->Send("StartSequence");
    // The other sequence gets an empty graph, so any further "started" could only come from the
    // first one.
    graph = {};
    Start("another");
    RunFrames(2);
    EXPECT_THAT(TakeCalls(), ElementsAre("started")) << "the start of another sequence doesn't count";
    object->Send("StartSequence");
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("started")) << "a button can play it again";

    // The second call must not add another "killed".
    sequence.KillSequence();
    sequence.KillSequence();
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("killed"));
    EXPECT_FALSE(object);
}

TEST_F(SequenceTest, ANodeThatFailsLeavesTheOthersAtWork) {
    // The nodes get the ids 1, 2 and 3 in the order they are added; the 3 in the expected error is
    // the node without a class.
    const int32_t bad = Add("Note", {{"text", "bad"}, {"fails", true}});
    const int32_t good = Add("Note", {{"text", "good"}});
    const int32_t missing = Add("Missing");
    Link(bad, "Triggers", missing, "Take");
    // LinkEnd::Parse gives nothing for an index above 999. The link adds no error to the three
    // expected below.
    Link(bad, "Triggers[2000000000]", good, "Take");
    // "text" is a property and not a method, so no trigger can call it.
    Link(bad, "Triggers", good, "text");
    Component& sequence = Start();
    EXPECT_THAT(TakeErrors(),
                ElementsAre(HasSubstr("No type for class Missing"), HasSubstr("inNode is null 3 sequence"),
                            HasSubstr("function text on type Note")));
    Call(sequence, bad, "Wait");
    Call(sequence, good, "Wait");
    // The second frame shows that the node that threw isn't run again.
    RunFrames(2);
    EXPECT_THAT(TakeCalls(), ElementsAre("bad", "good"));
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("sequence (Note): fails")));
}

TEST_F(SequenceTest, AConditionWaitsUntilItCanBeDecided) {
    // "1" can be decided at once, but "A" becomes "2" with the input below, which is no truth
    // value. The first trigger has to wait for the second expression, or it would fire again in
    // each frame.
    const int32_t condition = Add("SequenceCondition_BooleanEvaluation", {{"Evaluations", List{"1", "A"}}});
    const int32_t input = FillNumber(condition, "Input[0]", 2);
    Note(condition, {"Triggers[0]", "Triggers[1]"});
    Component& sequence = Start();
    RunFrames(3);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("tried again"))) << "logged once";
    EXPECT_THAT(TakeCalls(), IsEmpty());
    // Now both expressions read "1". Each trigger fires once although two frames run, since the
    // condition is done after deciding.
    dynamic_cast<Variable&>(*sequence.GetNode(input)).SetValue(1);
    RunFrames(2);
    EXPECT_THAT(TakeCalls(), ElementsAre("Triggers[0]", "Triggers[1]"));
}

TEST_F(SequenceTest, ARepeatingTimerOutlastsAnErrorOfItsTrigger) {
    const int32_t timer = Add("SequenceAction_Timer");
    FillNumber(timer, "Interval", 1);
    Link(timer, "OnTimer", Add("Note", {{"text", "tick"}, {"fails", true}}), "Take");
    Call(Start(), timer, "Start");
    RunFrames(2, 1);
    // The second tick is the point: the exception from the first one hasn't stopped the timer.
    EXPECT_THAT(TakeCalls(), ElementsAre("tick", "tick"));
    EXPECT_EQ(TakeErrors().size(), 2u);
}

TEST_F(SequenceTest, StopsTriggersThatLeadInACircle) {
    const int32_t first = Add("Note");
    const int32_t second = Add("SequenceAction_SetValue");
    // Take fires Triggers, which calls Set, whose Finished calls Take again, all within one
    // update.
    Link(first, "Triggers", second, "Set");
    Link(second, "Finished", first, "Take");
    Component& sequence = Start();
    // The second round shows that breaking the circle leaves nothing behind that would block or
    // silence the next run.
    for (int i = 0; i < 2; ++i) {
        Call(sequence, first, "Wait");
        RunFrames(1);
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the triggers lead in a circle")));
        // The circle is cut only after many rounds, so long chains that do end have room to run.
        EXPECT_GT(TakeCalls().size(), 50u);
    }
}

TEST_F(SequenceTest, CanEndItselfInTheMiddleOfItsWork) {
    const int32_t first = Add("Note", {{"text", "first"}});
    const int32_t end = Add("SequenceAction_SendMessage", {{"functionName", "EndSequence"}});
    // The target is the sequence's own object, so the message ends the sequence while its trigger
    // is still being handled.
    FillObject(end, "target", "sequence");
    // The index 3 leaves the triggers 0 to 2 without links; calling those does nothing.
    Link(first, "Triggers[3]", end, "Fire");
    Link(end, "Finished", Add("Note", {{"text", "behind the end"}}), "Wait");
    Link(end, "Finished", Add("Note", {{"text", "also behind the end"}}), "Wait");
    Component& sequence = Start();
    Call(sequence, first, "Wait");
    RunFrames(3);
    EXPECT_FALSE(sequence.IsRunning());
    EXPECT_THAT(TakeCalls(), ElementsAre("first"));
    // An ended sequence can start again, unlike a killed one, whose object is gone.
    sequence.StartSequence();
    EXPECT_TRUE(sequence.IsRunning());
}

TEST_F(SequenceTest, GoesOnInTheNextLevelButNotForTheNextPlayer) {
    Add("Note");
    const Ref<SceneObject> kept = &Start("kept").GetSceneObject();
    Component& temporary = Make("temporary");
    // Set before the start; this sequence must not outlive the change of level.
    temporary.dontDestroyOnLoad = false;
    temporary.StartSequence();
    auto& level = SceneObject::Create("level");
    Component& local = Make("local");
    // As a child of an object of the level, this one goes with its parent.
    local.GetSceneObject().SetParent(&level);
    local.StartSequence();
    Component& placed = Make("placed by another");
    // Here the parent's name matters: the sequence survives although it isn't a root, and it has
    // become one by the time of the check.
    placed.GetSceneObject().SetParent(&SceneObject::Create(Component::kPlacedSequences));
    placed.StartSequence();
    const Ref<SceneObject> alsoKept = &placed.GetSceneObject();
    World::Get().Clear();
    EXPECT_THAT(World::Get().GetRoots(), ElementsAre(kept.Get(), alsoKept.Get()));
    ASSERT_TRUE(kept);
    EXPECT_TRUE(kept->Get<Component>()->IsRunning());

    // Stands for a change of player, which ends even the sequences that outlast a level.
    ResetAccountGlobals();
    RunFrames(1);
    EXPECT_FALSE(kept);
    EXPECT_FALSE(alsoKept);
}

TEST_F(SequenceTest, SharesNamedNumbersWithOtherSequences) {
    const int32_t keys = Add("SequenceVariable_Number", {{"Name", "keys"}, {"IntialValue", 2}});
    // The number 2 matches the text "2" and so the first trigger; 3 would match the second, and
    // anything else fires Default.
    const int32_t choice = Add("SequenceCondition_Switch", {{"TestValues", List{"2", "3"}}});
    Link(keys, "Value", choice, "Value");
    Note(choice, {"Triggers[0]", "Triggers[1]", "Default"});
    auto& manager = SceneObject::Create("variables").Add<VariableManager>();
    Component& first = Start();
    Component& second = Start();
    RunFrames(2);
    EXPECT_THAT(TakeCalls(), ElementsAre("Triggers[0]", "Triggers[0]"));

    // Only the first sequence counts up, yet both switches see 3, because the name "keys" leads to
    // one shared value.
    Call(first, keys, "Inc");
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("Triggers[1]", "Triggers[1]"));
    manager.SetVariable("keys", "2.5");
    EXPECT_EQ(Get(second, keys), Value(2.5f));
    // GetNumber can't parse "many", so it stores the default, here the initial value 2.
    manager.SetVariable("keys", "many");
    EXPECT_EQ(Get(second, keys), Value(2.0f)) << "what is no number gets the first value";

    auto& newer = SceneObject::Create("newer").Add<VariableManager>();
    // The older manager must not clear the current one as it goes, since the newer has taken its
    // place.
    DestroyNow(&manager);
    EXPECT_EQ(VariableManager::Instance(), &newer);
}

TEST_F(SequenceTest, EditsGraphs) {
    const NodeData timer = graph.AddNode(*GetTypeFromName("SequenceAction_Timer"));
    EXPECT_EQ(timer.id, 1);
    EXPECT_EQ(timer.properties, (Table{{"OneShot", false}})) << "neither its slots nor its triggers";
    const int32_t lerp = graph.AddNode(*GetTypeFromName("SequenceAction_Lerp")).id;
    const int32_t number = graph.AddNode(*GetTypeFromName("SequenceVariable_Number")).id;
    const int32_t random = graph.AddNode(*GetTypeFromName("SequenceAction_Random")).id;

    // The id 1 is the timer. An empty name means the same pin as "Value", and "Probabilities" is a
    // property, which is no pin and so can't be linked.
    const struct {
        LinkData link;
        ValidateLinkResult result;
    } cases[] = {
        {{1, "OnTimer", lerp, "Start"}, ValidateLinkResult::Ok},
        {{1, "OnTimer", lerp, "Duration"}, ValidateLinkResult::InvalidLink},
        {{number, "Value", 1, "Interval"}, ValidateLinkResult::Ok},
        {{number, "", lerp, "From"}, ValidateLinkResult::InvalidType},
        {{random, "Triggers[3]", number, "Inc"}, ValidateLinkResult::Ok},
        {{random, "Probabilities", number, "Inc"}, ValidateLinkResult::InvalidLink},
    };
    for (const auto& [link, result] : cases) {
        const NodeData& from = *graph.FindById(link.outId);
        const NodeData& to = *graph.FindById(link.inId);
        EXPECT_EQ(ValidateLink(from, link.outName, to, link.inName), result) << link.outName << " to " << link.inName;
        // AddLink has to apply the same rules as ValidateLink. Three of the six links get in.
        EXPECT_EQ(graph.AddLink(link), result == ValidateLinkResult::Ok);
    }
    EXPECT_FALSE(graph.AddLink(cases[0].link)) << "it is there already";

    NodeData& chances = *graph.FindById(random);
    EXPECT_TRUE(chances.ResizeArray("Probabilities", 3));
    EXPECT_EQ(chances.properties["Probabilities"], Value(List{0, 0, 0}));
    EXPECT_FALSE(chances.ResizeArray("Probabilities", 3));
    EXPECT_EQ(chances.GetPropertyCount(), 4u) << "the list and its items";
    const NodeData copy = chances.Clone();
    // Shrinking the original from 3 items to 1 must leave the clone with its 3.
    EXPECT_TRUE(chances.ResizeArray("Probabilities", 1));
    EXPECT_EQ(copy.properties["Probabilities"].As<List>()->Size(), 3u);
    // The class has no such property, so Update drops it.
    chances.properties.Set("gone", 1);
    chances.Update();
    EXPECT_FALSE(chances.properties.Contains("gone"));

    // Takes two of the three links along, one from the number and one to it; the timer's link to
    // the lerp node remains.
    graph.RemoveNode(number);
    ASSERT_EQ(graph.Links.size(), 1u);
    EXPECT_EQ(graph.Links[0].inId, lerp);
    graph.Clear();
    // Ids start at 1 again after Clear. With false the node is returned but not put into the
    // graph.
    EXPECT_EQ(graph.AddNode(*GetTypeFromName("SequenceAction_Print"), false).id, 1);
    EXPECT_TRUE(graph.Nodes.empty());
}

TEST_F(SequenceTest, NamesPinsForTheEditor) {
    const Class& equality = *GetTypeFromName("SequenceCondition_Equality");
    EXPECT_EQ(EditorName("Check2", equality), "A > B");
    EXPECT_EQ(EditorName("AutoCheck", equality), "Auto Check");
    EXPECT_EQ(NiceName("_onlyRotateAroundX"), "only Rotate Around X");
    for (const Class* type : Class::DerivedFrom(Node::StaticClass())) {
        // The prefix leaves out this file's Note, and the check of create leaves out classes that
        // can't be made into nodes.
        if (type->name.starts_with("Sequence") && type->create) EXPECT_TRUE(MenuItem::Find(*type)) << type->name;
    }
}

}  // namespace
}  // namespace QZ::Sequence
