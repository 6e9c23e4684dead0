/*
 * Draws digits as line segments through a replaceable callback. DrawString places the characters,
 * DrawChar looks up the strokes of a digit and turns their point numbers into coordinates, and the
 * other DrawChar scales each stroke, moves it to its position and passes it to the callback.
 */
#include "core/util/GizmosHelper.h"

#include "engine/base/Global.h"

#include <vector>

namespace QZ::GizmosHelper {

static Global<Action<Vec3, Vec3>> drawer;

Action<Vec3, Vec3>& LineDrawer() {
    return *drawer;
}

Colour& LineColour() {
    // Wrapped in a type of its own so that the global colour starts out white.
    struct Pen {
        Colour colour = Colour::white;
    };
    static Global<Pen> pen;
    return pen->colour;
}

/// The strokes of each digit, as pairs of these points:
///
///     0 1
///     2 3
///     4 5
static constexpr std::string_view digits[] = {"01155440",       "2115",        "0113322445",   "01152345",
                                              "322115",         "0102323545",  "010232354542", "0115",
                                              "01234502132435", "012345021335"};

// Even numbers lie on the left and odd ones on the right, and each pair is a row: '3' gives x = 5
// and y = 5 - 1 * 5 = 0. The division must stay one of integers.
static Vec3 PointAt(char number) {
    const int index = number - '0';
    return {index % 2 == 0 ? -5 : 5, 5 - index / 2 * 5, 0};
}

void DrawChar(const Vec3& position, std::span<const Stroke> strokes, const Vec3& scale) {
    // A glyph is 10 units wide, and 10 * 0.025 gives a quarter of the scale.
    constexpr float kUnit = 0.025f;
    for (const auto& [from, to] : strokes) (*drawer)(position + from * scale * kUnit, position + to * scale * kUnit);
}

void DrawChar(const Vec3& position, char digit, const Vec3& scale) {
    // Also keeps the index into the table within its ten entries.
    if (digit < '0' || digit > '9') return;
    const std::string_view points = digits[digit - '0'];
    std::vector<Stroke> strokes;
    // Takes two characters at a time, so each text in the table needs an even length: "2115" for 1
    // gives the strokes 2 to 1 and 1 to 5.
    for (size_t i = 0; i < points.size(); i += 2) strokes.push_back({PointAt(points[i]), PointAt(points[i + 1])});
    DrawChar(position, strokes, scale);
}

void DrawString(const Vec3& position, const Vec3& scale, std::string_view val) {
    Vec3 place = position;
    for (const char c : val) {
        DrawChar(place, c, scale);
        // A step of 0.3 after a glyph 0.25 wide leaves a gap of 0.05, all times the scale.
        // Characters that aren't drawn advance as well.
        place.x += 0.3f * scale.x;
    }
}

}  // namespace QZ::GizmosHelper
