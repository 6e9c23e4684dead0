#pragma once

#include <initializer_list>
#include <optional>
#include <vector>

namespace engine {

class Value;

/// A value over time: smooth between keys, each of which has an incoming and an outgoing slope.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float inTangent = 0;
        float outTangent = 0;

        friend bool operator==(const Key&, const Key&) = default;
    };

    /// How the curve goes on before its first and after its last key.
    enum class Wrap { Clamp, Loop, PingPong };

    Curve() = default;
    Curve(std::initializer_list<Key> keys) : Curve(std::vector(keys)) {}
    explicit Curve(std::vector<Key> keys);

    static Curve Linear(float startTime, float startValue, float endTime, float endValue);

    /// From data: a list of [time, value], joined by straight lines, or of [time, value, inTangent, outTangent].
    static std::optional<Curve> FromValue(const Value& value);

    /// In the order of time.
    const std::vector<Key>& Keys() const { return keys; }

    /// 0 when there are no keys. An endless slope makes a step: the value jumps at the later key.
    float Evaluate(float time) const;

    Wrap before = Wrap::Clamp;
    Wrap after = Wrap::Clamp;

    friend bool operator==(const Curve&, const Curve&) = default;

private:
    std::vector<Key> keys;
};

}  // namespace engine
