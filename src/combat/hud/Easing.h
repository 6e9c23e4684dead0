#pragma once

#include "core/Names.h"
#include "engine/ui/motion/Tween.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace game {

/// The easing of the combat screen's bars: slow at first, and `to` when t reaches 1.
inline float EaseIn(float from, float to, float t) {
    return t >= 1 ? to : from + (to - from) * (1 - std::cos(t * std::numbers::pi_v<float> / 2));
}

inline int32_t EaseIn(int32_t from, int32_t to, float t) {
    return static_cast<int32_t>(from + (double(to) - from) * EaseIn(0.f, 1.f, t));
}

/// The seconds until the last of the tweens on and below an object has ended.
inline float GetTweenTime(const SceneObject& object) {
    float longest = 0;
    for (const Tween* tween : object.GetAllBelow<Tween>()) longest = std::max(longest, tween->delay + tween->duration);
    return longest;
}

}  // namespace game
