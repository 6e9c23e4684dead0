#include "engine/base/Gradient.h"

#include "engine/base/Maths.h"

#include <algorithm>

namespace engine {

namespace {

template <class Key, class Value>
Value Blend(const std::vector<Key>& keys, Value Key::* value, Value fallback, float time) {
    if (keys.empty()) return fallback;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    const Key& from = next[-1];
    return Lerp(from.*value, (*next).*value, InverseLerp(from.time, next->time, time));
}

}  // namespace

Colour Gradient::Evaluate(float time) const {
    Colour colour = Blend(colours, &ColourKey::colour, Colour::white, time);
    colour.a = Blend(alphas, &AlphaKey::alpha, 1.0f, time);
    return colour;
}

}  // namespace engine
