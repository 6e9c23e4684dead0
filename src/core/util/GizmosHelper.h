#pragma once

#include "core/runtime/Action.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"

#include <span>
#include <string_view>

/// Numbers in the scene, drawn where they belong, to see them while debugging.
namespace QZ::GizmosHelper {

/// Draws a line between two points. While nobody has set it, nothing is drawn.
Action<Vec3, Vec3>& LineDrawer();
/// The colour in which it should draw the next lines.
Colour& LineColour();

struct Stroke {
    Vec3 from;
    Vec3 to;
};
/// Draws a glyph whose points lie between -5 and 5, a quarter of the scale wide and high.
void DrawChar(const Vec3& position, std::span<const Stroke> strokes, const Vec3& scale);
/// Draws one of the digits '0' to '9'; nothing for any other character.
void DrawChar(const Vec3& position, char digit, const Vec3& scale);

/// The digits stand side by side, each a quarter of the scale wide and high; other characters leave a gap.
void DrawString(const Vec3& position, const Vec3& scale, std::string_view val);
inline void DrawString(const Vec3& position, std::string_view val) {
    DrawString(position, Vec3(1), val);
}

}  // namespace QZ::GizmosHelper
