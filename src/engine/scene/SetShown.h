#pragma once

#include "engine/scene/SceneObject.h"

#include <cstdint>
#include <vector>

namespace engine {

/// Shows or hides an object, which is given itself or by one of its components. Nothing happens for null.
template <class Part>
void SetShown(Part* part, bool isShown) {
    if (!part) return;
    if constexpr (std::same_as<Part, SceneObject>) part->SetActive(isShown);
    else part->GetSceneObject().SetActive(isShown);
}

template <class Part>
void SetShown(const Ref<Part>& part, bool isShown) {
    SetShown(part.Get(), isShown);
}

/// Shows the first `count` parts and hides the others, as for a row of stars.
template <class Part>
void ShowFirst(const std::vector<Ref<Part>>& parts, int64_t count) {
    for (int64_t i = 0; i < std::ssize(parts); ++i) SetShown(parts[i], i < count);
}

}  // namespace engine
