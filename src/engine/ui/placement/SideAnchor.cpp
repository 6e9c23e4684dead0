/*
 * Each frame turns a point of the UIRoot's screen into the parent's coordinates and moves the
 * object there.
 */
#include "engine/ui/placement/SideAnchor.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/UIRoot.h"
#include "engine/ui/widgets/WidgetBounds.h"

namespace engine {

DESCRIBE_MEMBERS(SideAnchor, side)

void SideAnchor::OnFrame() {
    // Indexed by ScreenSide, so both orders must match; {1, 1} for TopRight gives half the
    // screen's size right and up.
    constexpr Vec2 directions[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {0, 0}};
    SceneObject& object = GetSceneObject();
    const UIRoot* root = object.GetInParents<UIRoot>();
    if (!root || !object.GetParent()) return;
    const Vec2 place = directions[int(side)] * root->GetScreenSize() * 0.5f;
    const Vec3 target(GetMatrixBetween(root->GetSceneObject(), object.GetParent()) * Vec4(place, 0, 1));
    if (object.GetLocalPosition() != target) object.SetLocalPosition(target);
}

}  // namespace engine
