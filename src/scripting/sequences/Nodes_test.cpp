/*
 * Tests boolean expressions and the stock nodes on small graphs. A test adds nodes, fills their
 * slots and notes the triggers to record, all before Start, which creates the live nodes from the
 * graph. It then calls entries or raises events, runs frames, and compares the recorded triggers
 * and the variables. TakeCalls also empties the record, so each check covers what has fired since
 * the one before.
 */
#include "engine/assets/Resources.h"
#include "engine/scene/Layers.h"
#include "scripting/sequences/BooleanEvaluator.h"
#include "scripting/sequences/nodes/Events.h"
#include "scripting/testing/SequenceTest.h"

namespace QZ::Sequence {
namespace {

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(BooleanEvaluatorTest, DecidesExpressions) {
    // "0&&0||1" must be read as (0&&0)||1, which is true; 0&&(0||1) would be false.
    const struct {
        const char* expression;
        bool isTrue;
    } cases[] = {{"true AND false", false},
                 {"TRUE or false", true},
                 {"!(1||0)", false},
                 {"(1||0)&&0", false},
                 {"1&&1&&1", true},
                 {"1", true},
                 {"!(0)", true},
                 {"0&&0||1", true},
                 {"((1&&!0))", true}};
    for (const auto& [expression, isTrue] : cases)
        EXPECT_EQ(BooleanEvaluator::Evaluate(expression), isTrue) << expression;
    // Refused are an empty text, a doubled "!", an unknown word, other numbers, a missing right
    // side, an open bracket and a tab.
    for (const char* expression : {"", "!!1", "A", "2", "0.5", "1&&", "(1", "1\t||0"})
        EXPECT_THROW(BooleanEvaluator::Evaluate(expression), std::invalid_argument) << expression;
}

using NodesTest = SequenceTest;

TEST_F(NodesTest, ConditionsFireWhatApplies) {
    // With b at the origin, the distance is 1 without the height and about 3.16 with it. The limit
    // of 1.5 lies between them, so OnlyXZ decides which trigger fires.
    SceneObject::Create("a").SetPosition({1, 3, 0});
    SceneObject::Create("b");
    const struct {
        std::string type;
        Table properties;
        std::vector<std::string> triggers;
        std::vector<std::string> fired;
    } cases[] = {
        {"SequenceCondition_Equality",
         {},
         {"Check1", "Check2", "Check3", "Check4", "Check5", "Check6"},
         {"Check3", "Check5", "Check6"}},
        {"SequenceCondition_GameObjectEquality", {}, {"Check1", "Check2"}, {"Check2"}},
        {"SequenceCondition_InRange", {{"Distance", 1.5}}, {"InRange", "OutOfRange"}, {"InRange"}},
        {"SequenceCondition_InRange",
         {{"Distance", 1.5}, {"OnlyXZ", false}},
         {"InRange", "OutOfRange"},
         {"OutOfRange"}},
        {"SequenceCondition_BooleanEvaluation",
         {{"Evaluations", List{"B && !A", "", "A and B", "(A or B)"}}},
         {"Triggers[0]", "Triggers[1]", "Triggers[2]", "Triggers[3]"},
         {"Triggers[0]", "Triggers[3]"}},
    };
    for (const auto& [type, properties, triggers, fired] : cases) {
        // Each case starts with an empty graph, so that it doesn't create the nodes of the case
        // before.
        graph = {};
        const int32_t condition = Add(type, properties);
        if (type == "SequenceCondition_Equality") {
            FillNumber(condition, "A", 2);
            FillNumber(condition, "B", 3);
        } else if (type == "SequenceCondition_BooleanEvaluation") {
            // Input[0] is A and Input[1] is B. So "B && !A" is 1&&!0 and fires, "A and B" is 1&&0
            // in some order and doesn't, and "(A or B)" fires. The empty expression fires nothing,
            // yet keeps its place: the last one still belongs to Triggers[3].
            FillNumber(condition, "Input[0]", 0);
            FillNumber(condition, "Input[1]", 1);
        } else {
            FillObject(condition, "A", "a");
            FillObject(condition, "B", "b");
        }
        Note(condition, triggers);
        Start();
        // No entry is called, since conditions check themselves at the start. The second frame
        // shows that a trigger doesn't fire again while its inputs stay the same.
        RunFrames(2);
        EXPECT_EQ(TakeCalls(), fired) << type;
    }
}

TEST_F(NodesTest, TimersCountGameTime) {
    const int32_t timer = Add("SequenceAction_Timer");
    FillNumber(timer, "Interval", 2);
    const int32_t remaining = FillNumber(timer, "RemainingTime", 0);
    Note(timer, {"OnTimer"});
    Component& sequence = Start();
    Call(sequence, timer, "Start");
    // Three frames of 0.5 s use up 1.5 of the 2 seconds, which leaves 0.5.
    RunFrames(3, 0.5f);
    EXPECT_EQ(Get(sequence, remaining), Value(0.5f));
    Call(sequence, timer, "Pause");
    // The pause lasts 1.5 s, longer than the 0.5 s that remain, so a timer that ran on would fire
    // here.
    RunFrames(3, 0.5f);
    EXPECT_THAT(TakeCalls(), IsEmpty());
    Call(sequence, timer, "Continue");
    // The first frame uses up the remaining 0.5 s and fires. The other four make 2 s, a whole
    // interval, and fire again.
    RunFrames(5, 0.5f);
    EXPECT_THAT(TakeCalls(), ElementsAre("OnTimer", "OnTimer")) << "it begins anew by itself";
    Call(sequence, timer, "Stop");
    // 2.5 s are more than an interval, so a timer that wasn't stopped would show up.
    RunFrames(5, 0.5f);
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(NodesTest, ActionsMoveObjects) {
    auto& from = SceneObject::Create("from");
    auto& to = SceneObject::Create("to");
    auto& box = SceneObject::Create("box");
    from.SetPosition({0, 0, 0});
    to.SetPosition({4, 2, 0});
    const int32_t lerp = Add("SequenceAction_Lerp", {{"Duration", 2}, {"useScale", true}, {"scaleTarget", 3}});
    FillObject(lerp, "From", "from");
    FillObject(lerp, "To", "to");
    FillObject(lerp, "Target", "box");
    Note(lerp, {"Finished"});
    const int32_t lock =
        Add("SequenceAction_LockPositionRotation", {{"_lockHeight", true}, {"_onlyRotateAroundY", true}});
    FillObject(lock, "Target", "box");
    const int32_t rotate = Add("SequenceAction_Rotate", {{"X", 30}, {"Y", 90}});
    FillObject(rotate, "Target", "box");
    Component& sequence = Start();

    Call(sequence, lerp, "Start");
    // After 1 of 2 seconds the box is halfway: (2, 1, 0) between (0, 0, 0) and (4, 2, 0), and
    // scale 2 between 1 and 3.
    RunFrames(2, 0.5f);
    EXPECT_TRUE(Approximately(box.GetPosition(), Vec3(2, 1, 0)));
    EXPECT_TRUE(Approximately(box.GetLocalScale(), Vec3(2)));
    EXPECT_THAT(TakeCalls(), IsEmpty());
    // This makes 2.5 s in all, beyond the duration. The box must stop exactly at the target, hence
    // the comparison without tolerance, and Finished must come just once.
    RunFrames(3, 0.5f);
    EXPECT_EQ(box.GetPosition(), to.GetPosition());
    EXPECT_THAT(TakeCalls(), ElementsAre("Finished"));

    Call(sequence, lock, "Start");
    // The lock began at height 2, where the lerp had left the box. Moving the box to height 7
    // afterwards must be undone for the height alone, so x and z stay 1.
    box.SetPosition({1, 7, 1});
    Call(sequence, rotate, "Rotate");
    RunFrames(1);
    EXPECT_TRUE(Approximately(box.GetPosition(), Vec3(1, 2, 1)));
    // Of the turn by 30 and 90 degrees, the lock leaves the part around Y.
    EXPECT_TRUE(Approximately(box.GetAngles(), Vec3(0, 90, 0)));
}

TEST_F(NodesTest, ActionsChooseByChance) {
    const int32_t other = Add("SequenceAction_NewRandom", {{"PossibleOutcomes", List{7, 8, 9}}});
    // The variable receives the index of the outcome, 0 to 2, and not the outcome 7, 8 or 9
    // itself. It starts at 1, a valid index, so the first pick already has something to avoid.
    const int32_t number = FillNumber(other, "Number", 1);
    const int32_t single = Add("SequenceAction_NewRandom", {{"PossibleOutcomes", List{7}}});
    const int32_t only = FillNumber(single, "Number", 0);
    const int32_t dice = Add("SequenceAction_Random", {{"Probabilities", List{1, 0, 3}}});
    Note(dice, {"Triggers[0]", "Triggers[1]", "Triggers[2]"});
    const int32_t blank = Add("SequenceAction_Random", {{"Probabilities", List{0, 0}}});
    Note(blank, {"Triggers[0]"});
    Component& sequence = Start();

    // Twenty rounds, because a pick that could repeat itself might pass a single one by luck.
    for (int i = 0; i < 20; ++i) {
        const Value before = Get(sequence, number);
        Call(sequence, other, "PickANewOne");
        EXPECT_NE(Get(sequence, number), before);
        EXPECT_THAT(Get(sequence, number).ToNumber(), AnyOf(0, 1, 2));
    }
    Call(sequence, single, "PickANewOne");
    // With a single outcome the index has to stay 0, although a new one was asked for.
    EXPECT_EQ(Get(sequence, only), Value(0.0f)) << "there is no other one";

    for (int i = 0; i < 400; ++i) {
        Call(sequence, dice, "RollTheDice");
        RunFrames(1);
    }
    const auto fired = TakeCalls();
    EXPECT_EQ(std::ranges::count(fired, "Triggers[1]"), 0);
    // The weights 1, 0 and 3 add up to 4, so the last trigger is expected in 3 of 4 rolls, 300 of
    // 400. The standard deviation is about 8.7, so a margin of 40 makes a chance failure very
    // unlikely.
    EXPECT_NEAR(double(std::ranges::count(fired, "Triggers[2]")), 300, 40);
    // If all weights are 0, there is nothing to choose, and no trigger may fire.
    Call(sequence, blank, "RollTheDice");
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(NodesTest, ActionsChangeNumbers) {
    const struct {
        std::string type;
        Table properties;
        std::string slot;
        std::string entry;
        float result;
    } cases[] = {
        {"SequenceAction_ModifyValue", {{"IncDecVal", 2}}, "Value", "Increment", 7},
        {"SequenceAction_ModifyValue", {{"IncDecVal", -2}}, "Value", "Decrement", 3},
        {"SequenceAction_ModifyValue", {}, "Value", "Zero", 0},
        {"SequenceAction_SetValue", {{"value", 9}}, "Target", "Set", 9},
        {"SequenceAction_SetValueToNumber",
         {{"clamp", true}, {"minValue", 6}, {"maxValue", 8}},
         "SetThisNumber",
         "Set",
         6},
        {"SequenceAction_GetGachaTokenCount", {}, "Count", "Sync", 0},
    };
    for (const auto& [type, properties, slot, entry, result] : cases) {
        graph = {};
        const int32_t action = Add(type, properties);
        // The number starts at 5, which is none of the expected results, so an entry that does
        // nothing fails the test. Increment by 2 gives 7. Decrement with -2 gives 3, not 7, so the
        // two minus signs don't cancel out. The clamp to 6..8 ends at its lower bound.
        const int32_t number = FillNumber(action, slot, 5);
        Component& sequence = Start();
        // No frame runs before the check: these entries have to act at once.
        Call(sequence, action, entry);
        EXPECT_EQ(Get(sequence, number), Value(result)) << type << " " << entry;
    }
}

TEST_F(NodesTest, ActionsPlaceFindAndDestroyObjects) {
    AddAssetFolder(TESTDATA);
    SceneObject::Create("place").SetPosition({1, 2, 3});
    const int32_t spawn = Add("SequenceAction_Spawn", {{"Prefab", "Torch"}});
    FillObject(spawn, "Where", "place");
    const int32_t torch = Add("SequenceVariable_GameObject");
    const int32_t all = Add("SequenceVariable_Group");
    // A link leads from the variable to the slot even where the node writes to it. Spawn fills
    // this variable, and the nodes for finding and destroying read it, so Spawn has to be called
    // first.
    Link(torch, "Value", spawn, "Spawned");
    const int32_t find = Add("SequenceAction_FindChildByName", {{"Name", "Flame"}});
    const int32_t flame = Add("SequenceVariable_GameObject");
    Link(torch, "Value", find, "Parent");
    Link(flame, "Value", find, "Child");
    const int32_t layer = Add("SequenceAction_SetLayer", {{"Layer", "Ground"}});
    Link(all, "Value", layer, "Target");
    const int32_t destroy = Add("SequenceAction_DestroyGameObject");
    Link(torch, "Value", destroy, "Target");
    const int32_t wrong = Add("SequenceAction_DestroyGameObject");
    Link(all, "Value", wrong, "Target");
    Component& sequence = Start();

    Call(sequence, spawn, "Spawn");
    Call(sequence, find, "In");
    const auto placed = Get(sequence, torch).AsRef<SceneObject>();
    const auto found = Get(sequence, flame).AsRef<SceneObject>();
    ASSERT_TRUE(placed && found);
    EXPECT_EQ(placed->GetPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(found->GetParent(), placed.Get());

    Set(sequence, all, placed);
    // One object lies in a list within the list; both must get the layer.
    Set(sequence, all, List{found, List{placed}});
    Call(sequence, layer, "SetLayer");
    EXPECT_EQ(found->GetLayer(), FindLayer("Ground"));
    EXPECT_EQ(placed->GetLayer(), FindLayer("Ground"));

    // The entry is called directly here, so the exception of the slot reaches the test.
    EXPECT_THROW(Call(sequence, wrong, "Destroy"), std::invalid_argument) << "a group is no object";
    Call(sequence, destroy, "Destroy");
    RunFrames(1);
    // The reference turns false once its object is destroyed.
    EXPECT_FALSE(placed);
    // The variable's object is gone by now; a second call must pass without an exception.
    Call(sequence, destroy, "Destroy");
}

TEST_F(NodesTest, RunsAnotherSequenceAndWaitsForItsEnd) {
    AddAssetFolder(TESTDATA);
    const int32_t run = Add("SequenceAction_RunSequence", {{"sequenceName", "Idle"}});
    const int32_t other = Add("SequenceVariable_Sequence");
    Link(other, "Value", run, "Sequence");
    Note(run, {"Started", "Finished"});
    const int32_t missing = Add("SequenceAction_RunSequence", {{"sequenceName", "Gone"}});
    Note(missing, {"Started", "Finished"});
    Component& sequence = Start();
    Call(sequence, run, "RunSequence");
    RunFrames(2);
    // Finished has to wait as long as the other sequence exists.
    EXPECT_THAT(TakeCalls(), ElementsAre("Started"));
    SceneObject* placed = SceneObject::FindInScene("Sequences/Idle");
    ASSERT_TRUE(placed);
    EXPECT_EQ(Get(sequence, other), Value(placed));
    // Destroying the object counts as the end of its sequence, which the waiting node notices in
    // the next frame.
    DestroyNow(placed);
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("Finished"));

    // A name that can't be found is logged, and neither Started nor Finished may fire.
    Call(sequence, missing, "RunSequence");
    RunFrames(1);
    EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Unable to find sequence Gone in Prefab_Sequences")));
    EXPECT_THAT(TakeCalls(), IsEmpty());
}

TEST_F(NodesTest, EnterAndLeaveAreFilteredByTheirSlots) {
    auto& hero = SceneObject::Create("hero");
    auto& gate = SceneObject::Create("gate");
    auto& wall = SceneObject::Create("wall");
    const int32_t enter = Add("SequenceEvent_Enter");
    // Only the target is restricted. The slot is linked, so it refuses other objects and also a
    // missing one.
    FillObject(enter, "Target", "gate");
    const int32_t who = Add("SequenceVariable_GameObject");
    Link(who, "Value", enter, "SourceOut");
    Note(enter, {"Out"});
    Component& sequence = Start();

    const Class& entered = SequenceEvent_Enter::StaticClass();
    // None of these three may fire: the first has the wrong target, the second has none, and the
    // third has the right target but another event class.
    Component::Activate(&hero, &wall, entered);
    Component::Activate(&hero, nullptr, entered);
    Component::Activate(&hero, &gate, SequenceEvent_Leave::StaticClass());
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), IsEmpty());
    Component::Activate(&hero, &gate, entered);
    // Activate just queues the accepting node; Out fires in the frame.
    RunFrames(1);
    EXPECT_THAT(TakeCalls(), ElementsAre("Out"));
    // Accepting the event also wrote the hero, who raised it, to the variable behind SourceOut.
    EXPECT_EQ(Get(sequence, who), Value(&hero));
}

}  // namespace
}  // namespace QZ::Sequence
