/*
 * Converts screen pixels and stage points into local positions under a widget's parent, so the
 * widget must have one, and limits such positions to the screen.
 */
#include "ui/common/util/ScreenPlacement.h"

#include "engine/base/Describe.h"
#include "engine/device/ScreenSize.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace game::ScreenPlacement {

DESCRIBE_MEMBERS(Margins, Left, Right, Top, Bottom)

Vec3 FromPixels(const SceneObject& widget, const Vec2& pixels) {
    return {Vec2(widget.GetParent()->ToLocal(UIRoot::ToWorld(pixels))), 0};
}

std::optional<Vec3> FromWorld(const SceneObject& widget, const Vec3& point, const Vec2& pixelOffset) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return std::nullopt;
    const Vec3 onScreen = camera->WorldToScreen(point);
    if (onScreen.z <= 0) return std::nullopt;
    return FromPixels(widget, Vec2(onScreen) + pixelOffset);
}

// With a screen from -400 to 400, bounds from -50 to 50 and a left margin of 10, x stays between
// -340 and 350. The lower limit is applied last, so a widget too large for the screen keeps to the
// left and bottom margins.
Vec3 KeepOnScreen(const SceneObject& widget, const Vec3& place, const Margins& margins) {
    const Bounds bounds = GetWidgetBounds(widget);
    const Vec2 corner(GetScreenSize().width, GetScreenSize().height);
    const Vec3 lowest = FromPixels(widget, Vec2(0)) + Vec3(margins.Left, margins.Bottom, 0) - bounds.Min();
    const Vec3 highest = FromPixels(widget, corner) - Vec3(margins.Right, margins.Top, 0) - bounds.Max();
    return {Vec2(glm::max(lowest, glm::min(place, highest))), 0};
}

}  // namespace game::ScreenPlacement
