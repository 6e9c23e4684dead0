/*
 * Reads gradients from data and evaluates them. Colour and opacity each go through the same key
 * search, so their keys may lie at different times; both lists must be sorted by time.
 */
#include "engine/base/maths/Gradient.h"

#include "engine/base/Convert.h"
#include "engine/base/maths/Maths.h"

#include <algorithm>

namespace engine {

namespace {

template <class Key, class Value>
Value Blend(const std::vector<Key>& keys, Value Key::* value, Value fallback, float time) {
    if (keys.empty()) return fallback;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    // Before the first or from the last key on, there is no pair to blend, so the end key's value
    // holds.
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    const Key& from = next[-1];
    return Lerp(from.*value, (*next).*value, InverseLerp(from.time, next->time, time));
}

}  // namespace

std::optional<Gradient> Gradient::FromValue(const Value& value) {
    auto* list = value.As<List>();
    if (!list) return std::nullopt;
    // Empty lists replace the white default keys, so that only keys from the data remain.
    Gradient gradient{{}, {}};
    for (const Value& item : *list) {
        Colour colour;
        // The keys read so far give the index: three colours lie at 0, 0.5 and 1. A single one
        // gets 0, which avoids dividing by zero.
        float time = list->Size() > 1 ? static_cast<float>(gradient.colours.size()) / (list->Size() - 1) : 0;
        auto* key = item.As<List>();
        // A list of two items is taken as [time, colour]; its time then replaces the even one.
        const bool isTimed = key && key->Size() == 2;
        if (isTimed && !Convert<float>::FromValue((*key)[0], time)) return std::nullopt;
        if (!Convert<Colour>::FromValue(isTimed ? (*key)[1] : item, colour)) return std::nullopt;
        gradient.colours.push_back({colour, time});
        gradient.alphas.push_back({colour.a, time});
    }
    std::ranges::stable_sort(gradient.colours, {}, &ColourKey::time);
    std::ranges::stable_sort(gradient.alphas, {}, &AlphaKey::time);
    return gradient;
}

Colour Gradient::Evaluate(float time) const {
    Colour colour = Blend(colours, &ColourKey::colour, Colour::white, time);
    // Replaces the opacity blended from the colour keys, which doesn't count.
    colour.a = Blend(alphas, &AlphaKey::alpha, 1.0f, time);
    return colour;
}

}  // namespace engine
