/*
 * Moves an object a little each frame inside a square around the position it had when the
 * component started. The offset is kept apart from that position and added anew each frame. On
 * reaching a side of the square the drift takes a new random direction that leads back inside.
 */
#include "ui/common/effects/FloatingItemController.h"

#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(FloatingItemController, floatingSpeed, floatingRadius, minRandomDirectionMagnitude)

void FloatingItemController::StartFloating(SceneObject* itemObj) {
    if (itemObj) itemObj->GetOrAdd<FloatingItemController>();
}

void FloatingItemController::StopFloating(SceneObject* itemObj, bool resetLocalPos) {
    auto* controller = itemObj ? itemObj->GetBelow<FloatingItemController>(Search::All) : nullptr;
    if (!controller) return;
    controller->SetEnabled(false);
    if (resetLocalPos) controller->GetSceneObject().SetLocalPosition(Vec3(0));
}

void FloatingItemController::OnStarted() {
    localPos = GetSceneObject().GetLocalPosition();
}

Vec2 FloatingItemController::RandomDirection() const {
    // With a share of 0.2 each component lies between -0.6 and 1, as 0.8 times -1 to 1 is shifted
    // by 0.2.
    return GetRandom().InsideUnitCircle() * (1 - minRandomDirectionMagnitude) + Vec2(minRandomDirectionMagnitude);
}

void FloatingItemController::OnFrame() {
    // Zero means that no direction has been chosen yet.
    if (floatingDir == Vec2(0)) floatingDir = RandomDirection();
    offset += floatingDir * floatingSpeed;
    for (const int axis : {0, 1}) {
        if (std::abs(offset[axis]) <= floatingRadius) continue;
        offset[axis] = std::copysign(floatingRadius, offset[axis]);
        floatingDir = RandomDirection();
        // At offset 7.1 and radius 7, x becomes 7, and a new x direction of 0.5 becomes -0.5.
        floatingDir[axis] = std::copysign(floatingDir[axis], -offset[axis]);
    }
    GetSceneObject().SetLocalPosition(localPos + Vec3(offset, 0));
}

}  // namespace game
