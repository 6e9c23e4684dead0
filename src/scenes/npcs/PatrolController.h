#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

class EnemyController;

/// Walks the NPC beside it back and forth along some points, or after another object.
class PatrolController : public Component {
    DESCRIBE(PatrolController, Component)
public:
    /// In the world; the NPC starts on the first.
    std::vector<Vec3> m_PatrolPoints;
    float followDistance = 0.2f;

    /// With null it patrols again.
    void SetFolllowed(SceneObject* followed);
    void StartMove() { state = true; }
    void StopMove() { state = false; }
    void Disable();

    void OnFrame() override;

private:
    void MoveToNextPatrolPoint(EnemyController& npc);
    void Follow(EnemyController& npc) const;

    int32_t m_CurrentPoint = 0;
    int32_t m_Dir = 1;
    bool state = false;
    bool isfollow = false;
    Ref<SceneObject> m_followed;
};

}  // namespace game
