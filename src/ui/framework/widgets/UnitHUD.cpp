#include "ui/framework/widgets/UnitHUD.h"

#include "engine/base/Describe.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widget.h"

#include <utility>

namespace game {

DESCRIBE_MEMBERS(UnitHUD, target)

void UnitHUD::OnStarted() {
    if (!target) Destroy(&GetSceneObject());
}

void UnitHUD::OnLateFrame() {
    if (!target) return Destroy(&GetSceneObject());
    const Camera* eye = Camera::GetMain();
    const Camera* screen = EventCamera::ForLayer(GetSceneObject().GetLayer());
    if (!eye || !screen) return;
    const Vec3 point = eye->WorldToViewport(target->GetPosition());
    const auto isInside = [](float part) { return part > 0 && part < 1; };
    Show(point.z > 0 && isInside(point.x) && isInside(point.y));
    if (!isVisible) return;
    const Vec3 place = screen->ViewportToWorld(point);
    GetSceneObject().SetPosition({place.x, place.y, 0});
}

void UnitHUD::Show(bool visible) {
    if (std::exchange(isVisible, visible) == visible) return;
    for (Widget* widget : GetSceneObject().GetAllBelow<Widget>()) widget->SetEnabled(visible);
}

}  // namespace game
