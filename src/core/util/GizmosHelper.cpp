#include "core/util/GizmosHelper.h"

#include "engine/base/Global.h"

namespace QZ::GizmosHelper {

static Global<Action<Vec3, Vec3>> drawer;

Action<Vec3, Vec3>& LineDrawer() {
    return *drawer;
}

/// The strokes of each digit, as pairs of these points:
///
///     0 1
///     2 3
///     4 5
static constexpr std::string_view digits[] = {"01155440",       "2115",        "0113322445",   "01152345",
                                              "322115",         "0102323545",  "010232354542", "0115",
                                              "01234502132435", "012345021335"};

static Vec3 PointAt(char number) {
    const int index = number - '0';
    return {index % 2 == 0 ? -0.125f : 0.125f, 0.125f - index / 2 * 0.125f, 0};
}

void DrawString(const Vec3& position, const Vec3& scale, std::string_view val) {
    Vec3 place = position;
    for (const char c : val) {
        const std::string_view strokes = c >= '0' && c <= '9' ? digits[c - '0'] : "";
        for (size_t i = 0; i < strokes.size(); i += 2) {
            (*drawer)(place + PointAt(strokes[i]) * scale, place + PointAt(strokes[i + 1]) * scale);
        }
        place.x += 0.3f * scale.x;
    }
}

}  // namespace QZ::GizmosHelper
