#pragma once

#include "core/Names.h"
#include "engine/stage/cameras/Projector.h"

namespace game {

/// A pulsing arrow on the ground that points to the campaign's nearest enemy.
class TargetDirectionComponent : public Component {
    DESCRIBE(TargetDirectionComponent, Component)
public:
    Ref<Projector> projector;
    /// The arrow is shown while the enemy's squared distance is greater than this.
    float m_MinVisbleDistance = 10;
    /// Opacity per second.
    float Speed = 1;

    /// The horizontal rotation that looks in the direction.
    static Quat RotateTowards(const Vec3& dir) { return LookRotation({dir.x, 0, dir.z}); }

    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;

private:
    void UpdateDirection();
    void UpdateAlpha();

    float alpha = 0;
    float m_CurrentSpeed = 1;
};

}  // namespace game
