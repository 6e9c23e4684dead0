#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Maths.h"

#include <string_view>

/// Numbers in the scene, drawn where they belong, to see them while debugging.
namespace QZ::GizmosHelper {

/// Who draws the lines, from one point to another. As long as it is none, nothing is seen.
Action<Vec3, Vec3>& LineDrawer();

/// The digits stand side by side, each a quarter of the scale wide and high; other characters leave a gap.
void DrawString(const Vec3& position, const Vec3& scale, std::string_view val);
inline void DrawString(const Vec3& position, std::string_view val) {
    DrawString(position, Vec3(1), val);
}

}  // namespace QZ::GizmosHelper
