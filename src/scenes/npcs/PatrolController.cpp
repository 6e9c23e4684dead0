/*
 * Gives walking orders to the EnemyController on the same object, frame by frame while switched
 * on. Following another object takes precedence; otherwise the next patrol point is ordered as
 * soon as the character is no longer in its Move state.
 */
#include "scenes/npcs/PatrolController.h"

#include "characters/control/CharacterComponent.h"
#include "characters/control/EnemyController.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(PatrolController, m_PatrolPoints, followDistance)

void PatrolController::SetFolllowed(SceneObject* followed) {
    m_followed = followed;
    // Kept apart from the reference: if that turns null later, the NPC gets no orders instead of
    // going back to its patrol.
    isfollow = followed != nullptr;
}

void PatrolController::Disable() {
    state = false;
    m_PatrolPoints.clear();
    m_CurrentPoint = 0;
}

void PatrolController::OnFrame() {
    auto* npc = state ? GetSceneObject().Get<EnemyController>() : nullptr;
    if (!npc) return;
    if (isfollow) Follow(*npc);
    else if (npc->Character()->State() != eCampaignCharacterState::Move) MoveToNextPatrolPoint(*npc);
}

void PatrolController::MoveToNextPatrolPoint(EnemyController& npc) {
    const auto last = int32_t(m_PatrolPoints.size()) - 1;
    // A patrol needs at least two points.
    if (last < 1) return;
    // The list is public and may have become shorter since the last step.
    m_CurrentPoint = std::min(m_CurrentPoint, last);
    // The direction flips at both ends: with three points the targets are 1, 2, 1, 0, 1 and so on.
    if (m_CurrentPoint == 0) m_Dir = 1;
    if (m_CurrentPoint == last) m_Dir = -1;
    m_CurrentPoint += m_Dir;
    npc.MoveToPosition(m_PatrolPoints[m_CurrentPoint]);
}

void PatrolController::Follow(EnemyController& npc) const {
    if (!m_followed) return;
    const float distance = glm::distance(m_followed->GetPosition(), GetSceneObject().GetPosition());
    if (distance > followDistance) npc.MoveToPosition(m_followed->GetPosition());
    else if (distance < followDistance) npc.Stop();
}

}  // namespace game
