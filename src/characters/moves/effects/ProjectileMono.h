#pragma once

#include "characters/moves/events/CombatEvents.h"
#include "engine/base/Delegate.h"
#include "engine/stage/looks/ParticleSystem.h"

namespace game {

/// A projectile of a battle: flies one effect to each of the shooter's targets in a fixed time, lets them fade and
/// destroys itself. Clone the event's template, then call Spawn and Init.
class ProjectileMono : public Component {
    DESCRIBE(ProjectileMono, Component)
public:
    using BodyPart = MoveEditor::BodyPart;
    using ProjectileCallback = Delegate<void()>;

    /// Over the flight from 0 to 1. A dip of 0.1 lifts the effects by one unit.
    Curve motionCurve{{0, 0}, {1, 0}};
    Ref<SceneObject> effectPrefab;
    /// Flies to the targets. If off, or if there are none, flies straight ahead.
    bool isTarget = false;
    /// Flies to the first target only.
    bool isOnly = false;
    bool isLookAtTarget = false;
    /// Called once, at the arrival and at the end.
    ProjectileCallback hitCallBack;
    ProjectileCallback finishCallBack;

    void Spawn(SceneObject& characterTran, const Vec3& attachOffset, BodyPart bodyPart,
               const std::string& spawnCustomPath, BodyPart targetBodyPart, const std::string& targetCustomPath,
               float velocity, float flyTime, float fadeOutTime);
    /// The same with the values of a move's event.
    void Spawn(SceneObject& characterTran, const MoveEditor::ProjectileEventProperties& properties);
    /// Moves the projectile to the shooter, sets the end points and starts the flight.
    void Init();
    void Reset();
    /// Destroys the effects and the projectile.
    void Stop();
    void OnFinish();

    void OnFrame() override;
    void OnDestroyed() override { DestroyEffects(); }

private:
    struct Flight {
        Ref<SceneObject> effect;
        Ref<ParticleSystem> particles;
        Vec3 endPoint{0};
    };

    std::vector<Vec3> FindEndPoints() const;
    void DestroyEffects();

    Ref<SceneObject> shooter;
    MoveEditor::ProjectileEventProperties launch;
    std::vector<Flight> flights;
    float _time = 0;
    bool isFlying = false;
    bool _isFadeOut = false;
};

}  // namespace game
