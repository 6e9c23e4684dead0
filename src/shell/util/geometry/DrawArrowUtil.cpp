/*
 * Draws an arrow as three lines, the shaft and two strokes back from its tip, through whatever
 * line drawer is set.
 */
#include "shell/util/geometry/DrawArrowUtil.h"

#include "core/util/GizmosHelper.h"

namespace game::DrawArrowUtil {

void ForDebug(const Vec3& pos, const Vec3& direction, float arrowHeadLength, float arrowHeadAngle) {
    const auto& drawLine = QZ::GizmosHelper::LineDrawer();
    const Vec3 tip = pos + direction;
    drawLine(pos, tip);
    // A turn of 180 degrees points back along the shaft; with an angle of 20 the strokes are at
    // 200 and 160, one on either side.
    for (const float angle : {180 + arrowHeadAngle, 180 - arrowHeadAngle}) {
        // Read from right to left: forward is first turned about the up axis, then the result is
        // swung into the arrow's direction. The stroke has length 1 whatever the length of the
        // direction.
        const Vec3 stroke = LookRotation(direction) * AngleAxis(angle, worldUp) * worldForward;
        drawLine(tip, tip + stroke * arrowHeadLength);
    }
}

void ForDebug(const Vec3& pos, const Vec3& direction, const Colour& colour, float arrowHeadLength,
              float arrowHeadAngle) {
    // The colour is shared by whoever draws lines, so the previous one is put back afterwards.
    const Colour before = std::exchange(QZ::GizmosHelper::LineColour(), colour);
    ForDebug(pos, direction, arrowHeadLength, arrowHeadAngle);
    QZ::GizmosHelper::LineColour() = before;
}

}  // namespace game::DrawArrowUtil
