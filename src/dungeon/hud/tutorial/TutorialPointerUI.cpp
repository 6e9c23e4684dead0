/*
 * Places a pointer on the line from the world's origin to its target, and turns it towards the
 * target. SetTarget places it at once; OnFrame does so again only after a noticeable movement, but
 * updates the animator's state in every frame.
 */
#include "dungeon/hud/tutorial/TutorialPointerUI.h"

#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "engine/ui/widgets/WidgetBounds.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(TutorialPointerUI, upDownPointer, leftRightPointer)

void TutorialPointerUI::SetTarget(SceneObject* target, float distanceFromTarget) {
    _target = target;
    _distanceFromTarget = distanceFromTarget;
    if (!target) return;
    _previousPosition = target->GetPosition();
    UpdatePosition();
}

void TutorialPointerUI::OnFrame() {
    constexpr float kNoticedWaySquared = 0.1f;
    ChooseMotion();
    if (!_target) return;
    const Vec3 way = _target->GetPosition() - _previousPosition;
    // The limit is squared, so it is about 0.32 units. Smaller steps add up, because
    // _previousPosition only changes with an update.
    if (glm::dot(way, way) <= kNoticedWaySquared) return;
    UpdatePosition();
    _previousPosition = _target->GetPosition();
}

void TutorialPointerUI::ChooseMotion() const {
    auto* animator = GetSceneObject().Get<Animator>();
    // A motion of 0.4 gives state 2. Rounding keeps a quotient just below 2 from becoming 1.
    if (animator)
        animator->SetInteger("State", static_cast<int>(std::lround(animator->GetFloat(kMotion) / kMotionStep)));
}

void TutorialPointerUI::UpdatePosition() {
    if (!_target) return;
    const Vec2 centre(_target->ToWorld(GetWidgetBounds(*_target).centre));
    const float distance = glm::length(centre);
    // Without the sign of y, the angle lies between 0 and 180. For (-300, -100) it is 161.6:
    // sideways, mirrored, and turned by -161.6 below.
    const float angle = glm::degrees(std::atan2(std::abs(centre.y), centre.x));

    const bool isUpOrDown = angle > 45 && angle < 135;
    if (upDownPointer) upDownPointer->SetActive(isUpOrDown);
    if (leftRightPointer) leftRightPointer->SetActive(!isUpOrDown);

    SceneObject& pointer = GetSceneObject();
    // At these angles the picture would be upside down.
    Vec3 scale = pointer.GetLocalScale();
    scale.y = std::abs(scale.y) * (angle >= 135 ? -1.f : 1.f);
    pointer.SetLocalScale(scale);
    const Vec3 angles = pointer.GetLocalAngles();
    pointer.SetLocalAngles({angles.x, angles.y, centre.y < 0 ? -angle : angle});

    // A target at the origin has no direction, and must not cause a division by zero.
    const Vec2 direction = distance > 0 ? centre / distance : Vec2(0);
    pointer.SetPosition(Vec3(direction * (distance - _distanceFromTarget), pointer.GetLocalPosition().z));
}

}  // namespace game
