/*
 * Turns the arrow to the nearest enemy and then pulses its opacity, each frame and also upon
 * enabling. Without an enemy, the last direction and visibility stay.
 */
#include "characters/props/TargetDirectionComponent.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Material.h"
#include "shell/hooks/SceneHooks.h"

namespace game {

DESCRIBE_MEMBERS(TargetDirectionComponent, projector, m_MinVisbleDistance, Speed)

void TargetDirectionComponent::OnFrame() {
    UpdateDirection();
    UpdateAlpha();
}

void TargetDirectionComponent::UpdateDirection() {
    const auto enemy = GetSceneHooks().getNearestEnemy();
    if (!enemy) return;
    GetSceneObject().SetRotation(RotateTowards(enemy->direction));
    // Both sides are squared: 10 means a distance of about 3.16.
    if (projector) projector->SetEnabled(enemy->squaredDistance > m_MinVisbleDistance);
}

void TargetDirectionComponent::UpdateAlpha() {
    if (!projector || !projector->material) return;
    // The direction flips once alpha has passed a limit, so it can briefly lie slightly outside of
    // 0 to 1.
    if (alpha > 1) m_CurrentSpeed = -Speed;
    if (alpha < 0) m_CurrentSpeed = Speed;
    alpha += m_CurrentSpeed * GetClock().delta;

    Colour colour = projector->material->GetColour();
    colour.a = alpha;
    projector->material->SetColour(colour);
}

}  // namespace game
