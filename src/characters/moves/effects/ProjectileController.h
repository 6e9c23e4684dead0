#pragma once

#include "characters/moves/IFighter.h"
#include "characters/moves/events/CameraEvents.h"
#include "characters/moves/events/CombatEvents.h"
#include "shell/pools/FXPoolable.h"
#include "shell/pools/ObjectPoolManager.h"

#include <optional>

namespace game {

/// A pooled projectile: flies from a body part of its owner to the owner's target, plays its hit effects there and ends
/// or, as a boomerang, flies back first. The FXHelper on the same object plays its effects.
class ProjectileController : public Component, public IProjectile {
    DESCRIBE(ProjectileController, Component)
public:
    enum class ProjectileState { kInactive, kActive, kReturn, kSpwaned };
    using OnProjectileDeactivated = Delegate<void()>;

    struct ProjectileEvent {
        DESCRIBE_RECORD(ProjectileEvent)
        std::vector<MoveEditor::ParticleEventInfo> _particles;
        std::vector<MoveEditor::TrailRendererEventInfo> _trails;
        std::vector<MoveEditor::DynamicLightEventInfo> _dynamicLights;
        std::vector<MoveEditor::CameraShakeEventInfo> _cameraShakes;
    };

    ProjectileEvent _onSpawnEvents;
    ProjectileEvent _onHitEvents;
    /// The height that each frame adds, over the flight from 0 to 1.
    Curve _motionCurve{{0, 0}, {1, 0}};

    /// Calls back once, when the projectile has ended.
    void Activate(IFighter* owner, const MoveEditor::ProjectileEventInfo& projectileEventInfo,
                  const OnProjectileDeactivated& callback);
    /// Launches the projectile from any character. Without an owner it flies to the right until it is deactivated.
    void Activate(SceneObject& character, const MoveEditor::ProjectileEventInfo& projectileEventInfo,
                  const OnProjectileDeactivated& callback, bool flipped);
    void Deactivate();

    ProjectileState GetState() const { return _state; }
    /// True if its speed is chosen so that it arrives at the next hit of the owner's move.
    bool IsAutoVelocity() const { return impactTime.has_value(); }
    Vec3 GetCenter() const;
    /// Moves and turns an object towards another by at most a step, in their parents' spaces.
    static void LerpTransformLocal(SceneObject& current, const SceneObject& target, float speed, float angularSpeed);

    void OnFrame() override;

private:
    float GetDistanceToTarget() const { return glm::distance(GetCenter(), _owner->GetTargetPosition()); }
    void CalculateAutoVelocity();
    void DefaultUpdate();
    void AutoVelocityUpdate();
    void FlyBy(Vec3 step);
    void OnHit();
    /// Returns true when the projectile is back.
    bool UpdateReturn();
    void PlayEffects(const ProjectileEvent& event);
    void StopEffects();

    MoveEditor::ProjectileEventInfo _projectileEventInfo;
    Ref<IFighter> _owner;
    ProjectileState _state = ProjectileState::kInactive;
    float _speed = 0;
    OnProjectileDeactivated _deactivateCallback;
    /// In real time.
    double _startTime = 0;
    float _duration = 1;
    /// In game time.
    std::optional<double> impactTime;
};

/// A projectile of the ObjectPoolManager.
class ProjectilePoolItem : public GOPoolItem {
public:
    using GOPoolItem::Activate;
    void Init(SceneObject& copy) override;
    void Activate(IFighter* owner, const MoveEditor::ProjectileEventInfo& projectileEventInfo,
                  const ProjectileController::OnProjectileDeactivated& callback);

private:
    Ref<ProjectileController> _controller;
};

}  // namespace game
