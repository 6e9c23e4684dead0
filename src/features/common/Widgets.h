#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// Shows or hides an object. The reference can be to the object itself or to one of its components.
template <class Part>
void SetShown(const Ref<Part>& part, bool isShown) {
    if (!part) return;
    if constexpr (std::same_as<Part, SceneObject>) part->SetActive(isShown);
    else part->GetSceneObject().SetActive(isShown);
}

/// Shows the first `count` parts and hides the others, as for a row of stars.
template <class Part>
void ShowFirst(const std::vector<Ref<Part>>& parts, int64_t count) {
    for (int64_t i = 0; i < std::ssize(parts); ++i) SetShown(parts[i], i < count);
}

/// The value of a progress bar, from 0 to 1; 0 if `whole` isn't positive.
inline float GetShare(double part, double whole) {
    return whole > 0 ? static_cast<float>(std::clamp(part / whole, 0.0, 1.0)) : 0;
}

}  // namespace game
