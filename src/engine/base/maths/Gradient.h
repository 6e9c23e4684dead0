#pragma once

#include "engine/base/maths/Colour.h"

#include <optional>
#include <vector>

namespace engine {

class Value;

/// A colour over time. Colours and opacity have keys of their own, each list in the order of time.
struct Gradient {
    struct ColourKey {
        Colour colour;
        float time = 0;

        friend bool operator==(const ColourKey&, const ColourKey&) = default;
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;

        friend bool operator==(const AlphaKey&, const AlphaKey&) = default;
    };

    std::vector<ColourKey> colours{{Colour::white, 0}, {Colour::white, 1}};
    std::vector<AlphaKey> alphas{{1, 0}, {1, 1}};

    /// From data: a list of colours at even distances, or of [time, colour].
    static std::optional<Gradient> FromValue(const Value& value);

    /// Keeps the first key's colour before it and the last one's after it. White where there are no keys.
    Colour Evaluate(float time) const;

    friend bool operator==(const Gradient&, const Gradient&) = default;
};

}  // namespace engine
