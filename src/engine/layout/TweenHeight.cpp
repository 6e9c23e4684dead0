/*
 * Lets a tween animate the height of the layout box on its object, with a new layout after each
 * change. Without a box it reads 0 and writes nothing.
 */
#include "engine/layout/TweenHeight.h"

#include "engine/base/Describe.h"
#include "engine/layout/LayoutBox.h"

#include <cmath>

namespace engine {

DESCRIBE_MEMBERS(TweenHeight, from, to)

float TweenHeight::GetValue() const {
    const auto* box = GetSceneObject().Get<LayoutBox>();
    return box ? static_cast<float>(box->height) : 0;
}

void TweenHeight::SetValue(float value) {
    auto* box = GetSceneObject().Get<LayoutBox>();
    if (!box) return;
    // Rounds to the nearest whole number: 19.6 becomes 20, where a plain cast would give 19.
    box->height = static_cast<int>(std::lround(value));
    box->LayOut();
}

}  // namespace engine
