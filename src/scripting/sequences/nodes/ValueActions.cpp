// Actions for numbers and random choices.

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "platform/store/GachaManager.h"
#include "scripting/sequences/Component.h"
#include "scripting/sequences/Pins.h"

#include <numeric>

namespace QZ::Sequence {

/// Asks the server how many tokens of a kind the player has.
class SequenceAction_GetGachaTokenCount : public Action {
    DESCRIBE(SequenceAction_GetGachaTokenCount, Action)
public:
    NumberSlot Count;
    std::string tokenName;
    Trigger Out;

    void Sync() {
        // Without a name there is nothing to ask for: the count is 0, and no request is made.
        if (tokenName.empty()) return Finish(0);
        // Out fires from the callback and not from here. The callback uses this node, and reads
        // tokenName only when the counts have come.
        Lumox::GachaManager::Instance().Sync({this, [this](const Lumox::GachaManager::TokenCounts& counts) {
                                                  // A kind that isn't among the counts is one the
                                                  // player has none of, so it gives 0 and not an
                                                  // error.
                                                  const auto found = counts.find(tokenName);
                                                  Finish(found == counts.end() ? 0 : float(found->second));
                                              }});
    }

private:
    // Both ways out of Sync end here, and the count is written first so that nodes behind Out read
    // the new one.
    void Finish(float count) {
        Count.Set(count);
        Out();
    }
};

// Changes the number at once but fires Finished from Update, for which each of the methods
// activates the node.
class SequenceAction_ModifyValue : public Action {
    DESCRIBE(SequenceAction_ModifyValue, Action)
public:
    NumberSlot Value;
    float IncDecVal = 1;
    Trigger Finished;

    void Increment() {
        // Read once, so that the sum and both messages use the same number. With a Value of 5 and
        // an IncDecVal of -1, the result is 4, through Decrement as well.
        const float value = Value.Get();
        Debug::Log("Original Value:{0}", value);
        Value.Set(value + IncDecVal);
        Debug::Log("Modified Value:{0}", value + IncDecVal);
        Activate();
    }
    /// Adds as well: graphs count down with a negative IncDecVal.
    void Decrement() { Increment(); }
    void Zero() {
        Value.Set(0);
        Activate();
    }

    bool Update() override {
        // Fires once for an activation, since the result ends the action.
        Finished();
        return false;
    }
};

/// Chooses a random index that differs from the current one.
class SequenceAction_NewRandom : public Action {
    DESCRIBE(SequenceAction_NewRandom, Action)
public:
    /// Only their count matters.
    std::vector<int32_t> PossibleOutcomes;
    NumberSlot Number;
    Trigger Finished;

    void PickANewOne() {
        const int count = int(PossibleOutcomes.size());
        // The fraction is dropped, so 2.7 counts as index 2 and can be compared with the whole
        // numbers drawn.
        const float present = std::trunc(Number.Get());
        const bool isOutcome = present >= 0 && present < float(count);
        // Some other index must exist, or the loop below would never end. With one outcome and a
        // present 0, Number stays as it is. With one outcome and a present 5, which is no index, 0
        // is drawn. Without outcomes nothing is drawn.
        if (count > (isOutcome ? 1 : 0)) {
            int drawn;
            // Draws again until the index is a new one: with three outcomes and a present 1, the
            // result is 0 or 2, both equally likely.
            do drawn = GetRandom().Range(0, count);
            while (float(drawn) == present);
            Number.Set(float(drawn));
        }
        Finished();
    }
};

/// Fires one of its triggers, each as often as its weight says.
class SequenceAction_Random : public Action {
    DESCRIBE(SequenceAction_Random, Action)
public:
    std::vector<int32_t> Probabilities;
    std::vector<Trigger> Triggers;

    void Init() override {
        // Summed as a float, so that the division below isn't one of integers.
        const float total = std::accumulate(Probabilities.begin(), Probabilities.end(), 0.0f);
        float sum = 0;
        // Turns weights into running ends: 1 and 3 have a total of 4 and give 0.25 and 1. A weight
        // of 0 after another repeats the end before it, and so is never chosen.
        for (const int32_t weight : Probabilities) ranges.push_back(sum += float(weight) / total);
        // Gives each weight a trigger, so that an index into ranges is valid in Triggers too.
        Triggers.resize(Probabilities.size());
    }

    // Only activates the node: the draw happens in Update, which ends after one.
    void RollTheDice() { Activate(); }

    bool Update() override {
        const float drawn = GetRandom().Range(0.0f, 1.0f);
        // The ends never fall, so the first one that reaches the drawn number marks its range.
        // With 0.25 and 1, a draw of 0.1 fires the first trigger and 0.6 the second.
        const auto range = std::ranges::find_if(ranges, [&](float end) { return drawn <= end; });
        if (range != ranges.end()) Triggers[range - ranges.begin()]();
        return false;
    }

private:
    /// The end of each trigger's range, from 0 to 1. If all weights are 0, they are NaN, and no trigger fires.
    std::vector<float> ranges;
};

// Writes a constant, which can only be a whole number as the field is an integer.
class SequenceAction_SetValue : public Action {
    DESCRIBE(SequenceAction_SetValue, Action)
public:
    int32_t value = 0;
    NumberSlot Target;
    Trigger Finished;

    void Set() {
        Target.Set(float(value));
        Finished();
    }
};

// Copies one number to another, within bounds if asked. The source isn't changed.
class SequenceAction_SetValueToNumber : public Action {
    DESCRIBE(SequenceAction_SetValueToNumber, Action)
public:
    NumberSlot SetThisNumber;
    NumberSlot ToThisNumber;
    bool clamp = false;
    float minValue = 0;
    float maxValue = 0;
    Trigger Finished;

    void Set() {
        float value = ToThisNumber.Get();
        // With bounds of 0 and 10, -3 becomes 0 and 12 becomes 10. The lower bound is tested
        // first, and a value raised to it isn't compared with the upper one.
        if (clamp && value < minValue) value = minValue;
        else if (clamp && value > maxValue) value = maxValue;
        SetThisNumber.Set(value);
        Finished();
    }
};

// The ends that SequenceAction_Random computes aren't described: Init derives them from
// Probabilities.
DESCRIBE_MEMBERS(SequenceAction_GetGachaTokenCount, Count, tokenName, Out, Sync)
DESCRIBE_MEMBERS(SequenceAction_ModifyValue, Value, IncDecVal, Finished, Increment, Decrement, Zero)
DESCRIBE_MEMBERS(SequenceAction_NewRandom, PossibleOutcomes, Number, Finished, PickANewOne)
DESCRIBE_MEMBERS(SequenceAction_Random, Probabilities, Triggers, RollTheDice)
DESCRIBE_MEMBERS(SequenceAction_SetValue, value, Target, Finished, Set)
DESCRIBE_MEMBERS(SequenceAction_SetValueToNumber, SetThisNumber, ToThisNumber, clamp, minValue, maxValue, Finished, Set)

static const MenuItem items[] = {
    {SequenceAction_GetGachaTokenCount::StaticClass(), "Actions/Get Gacha Token Count"},
    {SequenceAction_ModifyValue::StaticClass(), "Actions/Modify Value"},
    {SequenceAction_NewRandom::StaticClass(), "Actions/New Random"},
    {SequenceAction_Random::StaticClass(), "Actions/Random"},
    {SequenceAction_SetValue::StaticClass(), "Actions/Set Value"},
    {SequenceAction_SetValueToNumber::StaticClass(), "Actions/Set Value to Number"},
};

}  // namespace QZ::Sequence
