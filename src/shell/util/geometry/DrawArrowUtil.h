#pragma once

#include "core/Names.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

namespace game::DrawArrowUtil {

/// Draws a direction as an arrow, with the debug lines of QZ::GizmosHelper. The angle is between the shaft and each
/// line of the head.
void ForDebug(const Vec3& pos, const Vec3& direction, float arrowHeadLength = 0.25f, float arrowHeadAngle = 20);
void ForDebug(const Vec3& pos, const Vec3& direction, const Colour& colour, float arrowHeadLength = 0.25f,
              float arrowHeadAngle = 20);

}  // namespace game::DrawArrowUtil
