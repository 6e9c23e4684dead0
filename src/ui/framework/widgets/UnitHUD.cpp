/*
 * Each late frame the target's place is projected through the main camera. The HUD is moved there
 * if it is in view, or has its widgets switched off if not.
 */
#include "ui/framework/widgets/UnitHUD.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/Widget.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UnitHUD, target)

void UnitHUD::OnStarted() {
    if (!target) Destroy(&GetSceneObject());
}

void UnitHUD::OnLateFrame() {
    if (!target) return Destroy(&GetSceneObject());
    const Camera* eye = Camera::GetMain();
    // Without a main camera the HUD stays as it was.
    if (!eye) return;
    const Vec3 point = eye->WorldToViewport(target->GetPosition());
    const auto isInside = [](float part) { return part > 0 && part < 1; };
    // A point behind the camera can also land between 0 and 1, so the depth is checked too.
    Show(point.z > 0 && isInside(point.x) && isInside(point.y));
    if (isVisible) GetSceneObject().SetPosition(UIRoot::ToWorld(Vec2(point) * eye->GetPixelSize()));
}

void UnitHUD::Show(bool visible) {
    // Widgets are touched only when the visibility changes, not at each frame.
    if (std::exchange(isVisible, visible) == visible) return;
    for (Widget* widget : GetSceneObject().GetAllBelow<Widget>()) widget->SetEnabled(visible);
}

}  // namespace game
