#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"

namespace engine {
class SceneObject;
}

namespace game {

/// A component that walks its character to a destination. State handlers and controllers know it by this alone.
class ILocomotionComponent {
public:
    virtual float MaxSpeed() const = 0;
    virtual void SetMaxSpeed(float speed) = 0;
    virtual float CurrentSpeed() const = 0;
    virtual float AngularSpeed() const = 0;
    virtual void SetAngularSpeed(float speed) = 0;
    /// True if the character doesn't turn to where it walks.
    virtual bool ShouldIgnoreRotation() const = 0;
    virtual void SetShouldIgnoreRotation(bool ignore) = 0;
    /// True from setting a destination until its path is there.
    virtual bool PathPending() const = 0;
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    virtual Vec3 Velocity() const = 0;
    virtual float RemainingDistance() const = 0;
    /// Within this distance of the destination the character has arrived.
    virtual float ArrivalThreshold() const = 0;
    virtual Vec3 Destination() const = 0;
    /// Starts walking.
    virtual void SetDestination(const Vec3& point) = 0;

    /// Called once by the character component, before anything else.
    virtual void Initialize() = 0;
    virtual void Stop() = 0;
    /// `ignore` is the object that is looked at, if any.
    virtual bool HasLineOfSight(const Vec3& to, const SceneObject* ignore) const = 0;

    /// The phases of the touch that steers the local player.
    virtual void TouchTap() = 0;
    virtual void TouchStarted() = 0;
    virtual void TouchEnded() = 0;
    /// False if the latest destination was refused as too long a detour.
    virtual bool WasMostRecentDestinationRequestAccepted() const = 0;

protected:
    ~ILocomotionComponent() = default;
};

}  // namespace game
