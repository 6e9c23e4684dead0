#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"

namespace engine {
class SceneObject;
}

namespace game {

/// The interface of components that walk their character to a destination. State handlers and controllers only use
/// this.
class ILocomotionComponent {
public:
    virtual float MaxSpeed() const = 0;
    virtual void SetMaxSpeed(float speed) = 0;
    virtual float CurrentSpeed() const = 0;
    virtual float AngularSpeed() const = 0;
    virtual void SetAngularSpeed(float speed) = 0;
    /// True if the character doesn't turn in the direction of its walk.
    virtual bool ShouldIgnoreRotation() const = 0;
    virtual void SetShouldIgnoreRotation(bool ignore) = 0;
    /// True after setting a destination, until the path was calculated.
    virtual bool PathPending() const = 0;
    virtual bool Enabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    virtual Vec3 Velocity() const = 0;
    virtual float RemainingDistance() const = 0;
    /// The distance from the destination at which the character has arrived.
    virtual float ArrivalThreshold() const = 0;
    /// True if a walk is so short that move commands ignore it. The threshold isn't squared here.
    bool IsTooShort(const Vec3& way) const { return glm::dot(way, way) < ArrivalThreshold(); }
    virtual Vec3 Destination() const = 0;
    /// Starts walking.
    virtual void SetDestination(const Vec3& point) = 0;

    /// Called once by the character component, before anything else.
    virtual void Initialize() = 0;
    virtual void Stop() = 0;
    /// `ignore` is the object at the end of the line, if any.
    virtual bool HasLineOfSight(const Vec3& to, const SceneObject* ignore) const = 0;

    /// The phases of the touch that moves the local player.
    virtual void TouchTap() = 0;
    virtual void TouchStarted() = 0;
    virtual void TouchEnded() = 0;
    /// False if the latest destination was refused because the path would be too long a detour.
    virtual bool WasMostRecentDestinationRequestAccepted() const = 0;

protected:
    ~ILocomotionComponent() = default;
};

}  // namespace game
