#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "scripting/sequences/BooleanEvaluator.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"

namespace QZ::Sequence {

/// Decides expressions such as "A && !B", whose letters stand for the inputs in their order, and fires the trigger of
/// each that is true. Words must be written in lower case.
class SequenceCondition_BooleanEvaluation : public Condition {
    DESCRIBE(SequenceCondition_BooleanEvaluation, Condition)
public:
    /// For the editor: how many there are.
    int32_t Inputs = 0;
    std::vector<std::string> Evaluations;
    std::vector<NumberSlot> Input;
    std::vector<Trigger> Triggers;

    void Init() override {
        Super::Init();
        Triggers.resize(Evaluations.size());
    }

    bool Update() override {
        // Checked before any trigger fires: those before an undecidable expression would fire again in each frame.
        if (!CanDecide()) return true;
        for (size_t i = 0; i < Evaluations.size(); ++i) {
            if (!Evaluations[i].empty() && Evaluate(Evaluations[i])) Triggers[i]();
        }
        return false;
    }

private:
    /// False while an expression is wrong, such as before its inputs have values.
    bool CanDecide() {
        try {
            for (const std::string& expression : Evaluations) {
                if (!expression.empty()) BooleanEvaluator::Evaluate(FillIn(expression));
            }
            isErrorLogged = false;
            return true;
        } catch (const std::invalid_argument& error) {
            if (!std::exchange(isErrorLogged, true))
                Debug::LogError("{0}: {1}; it is tried again in each frame", GetLogName(), error.what());
            return false;
        }
    }

    /// Replaces the letters by the inputs that have values.
    std::string FillIn(std::string expression) const {
        constexpr size_t kLetters = 26;
        for (size_t i = 0; i < std::min(Input.size(), kLetters); ++i) {
            const Value value = Input[i].GetValue();
            if (value) expression = Replace(expression, std::string(1, char('A' + i)), value.ToText());
        }
        return expression;
    }

    bool Evaluate(const std::string& evaluation) const {
        const std::string expression = FillIn(evaluation);
        const bool isTrue = BooleanEvaluator::Evaluate(expression);
        Debug::Log("SequenceCondition_BooleanEvaluation Result:{0}", isTrue);
        Debug::Log("SequenceCondition_BooleanEvaluation Evaluation:{0}", expression);
        return isTrue;
    }

    bool isErrorLogged = false;
};

/// Compares two numbers, and fires each trigger that applies.
class SequenceCondition_Equality : public Condition {
    DESCRIBE(SequenceCondition_Equality, Condition)
public:
    NumberSlot A;
    NumberSlot B;
    Trigger Check1;
    Trigger Check2;
    Trigger Check3;
    Trigger Check4;
    Trigger Check5;
    Trigger Check6;

    bool Update() override {
        if (!A.GetValue() || !B.GetValue()) {
            Debug::Log("Equality test failed, item A or B is null - Parent:{0}", GetName());
            return false;
        }
        const float a = A.Get(), b = B.Get();
        if (a == b) Check1();
        if (a > b) Check2();
        if (a < b) Check3();
        if (a >= b) Check4();
        if (a <= b) Check5();
        if (a != b) Check6();
        return false;
    }
};

/// True if two slots hold the same object.
class SequenceCondition_GameObjectEquality : public Condition {
    DESCRIBE(SequenceCondition_GameObjectEquality, Condition)
public:
    ObjectSlot A;
    ObjectSlot B;
    Trigger Check1;
    Trigger Check2;

    bool Update() override {
        const SceneObject* a = A.Get();
        const SceneObject* b = B.Get();
        if (!a || !b) Debug::Log("Equality test failed, game object A or B is null - Parent:{0}", GetName());
        else if (a == b) Check1();
        else Check2();
        return false;
    }
};

/// True if two objects are near each other.
class SequenceCondition_InRange : public Condition {
    DESCRIBE(SequenceCondition_InRange, Condition)
public:
    float Distance = 0;
    /// Heights don't count.
    bool OnlyXZ = true;
    ObjectSlot A;
    ObjectSlot B;
    Trigger InRange;
    Trigger OutOfRange;

    bool Update() override {
        const SceneObject* a = A.Get();
        const SceneObject* b = B.Get();
        if (!a || !b) {
            Debug::LogError("SequenceCondition_Distance: {0} is null", a ? "B" : "A");
            return false;
        }
        Vec3 way = a->GetPosition() - b->GetPosition();
        if (OnlyXZ) way.y = 0;
        if (glm::length(way) <= Distance) InRange();
        else OutOfRange();
        return false;
    }
};

/// Fires the trigger of the first text that the value is equal to.
class SequenceCondition_Switch : public Condition {
    DESCRIBE(SequenceCondition_Switch, Condition)
public:
    AnySlot Value;
    std::vector<std::string> TestValues;
    std::vector<Trigger> Triggers;
    Trigger Default;

    void Init() override {
        Super::Init();
        Triggers.resize(TestValues.size());
    }

    bool Update() override {
        const auto found = std::ranges::find(TestValues, Value.GetValue().ToText());
        if (found == TestValues.end()) Default();
        else Triggers[found - TestValues.begin()]();
        return false;
    }
};

DESCRIBE_MEMBERS(SequenceCondition_BooleanEvaluation, Inputs, Evaluations, Input, Triggers)
DESCRIBE_MEMBERS(SequenceCondition_Equality, A, B, Check1, Check2, Check3, Check4, Check5, Check6)
DESCRIBE_MEMBERS(SequenceCondition_GameObjectEquality, A, B, Check1, Check2)
DESCRIBE_MEMBERS(SequenceCondition_InRange, Distance, OnlyXZ, A, B, InRange, OutOfRange)
DESCRIBE_MEMBERS(SequenceCondition_Switch, Value, TestValues, Triggers, Default)

static const MenuItem items[] = {
    {SequenceCondition_BooleanEvaluation::StaticClass(), "Conditions/Boolean Evaluation"},
    {SequenceCondition_Equality::StaticClass(),
     "Conditions/Equality",
     {{"Check1", "A == B"},
      {"Check2", "A > B"},
      {"Check3", "A < B"},
      {"Check4", "A >= B"},
      {"Check5", "A <= B"},
      {"Check6", "A != B"}}},
    {SequenceCondition_GameObjectEquality::StaticClass(),
     "Conditions/Game Object Equality",
     {{"Check1", "A == B"}, {"Check2", "A != B"}}},
    {SequenceCondition_InRange::StaticClass(), "Conditions/In Range"},
    {SequenceCondition_Switch::StaticClass(), "Conditions/Switch"},
};

}  // namespace QZ::Sequence
