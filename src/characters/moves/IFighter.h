#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// The interface through which the effects and projectiles of a move use a fighter. Implemented by a component of the
/// character.
class IFighter {
public:
    virtual ~IFighter() = default;

    SceneObject& GetFighterObject() const { return dynamic_cast<const Component&>(*this).GetSceneObject(); }

    /// The battle's current turn; 0 outside of a battle.
    virtual int GetTurn() const = 0;
    /// The fighter's slot in the formation.
    virtual Vec3 OriginPosition() const = 0;
    /// The point at which attacks hit this fighter.
    virtual Vec3 HitPoint() const = 0;

    // The running skill. Without one, these return false, 0, null or empty lists.

    virtual bool IsCurrentAttackCritical() const = 0;
    virtual Vec3 GetTargetPosition() const = 0;
    virtual float GetTargetRadius() const = 0;
    virtual IFighter* GetAttackTarget() const = 0;
    /// The objects of the skill's targets, or of those that it has hit so far.
    virtual std::vector<SceneObject*> GetCurrentTargetObjects() const = 0;
    /// The objects of the targets that the server named for the last skill.
    virtual std::vector<SceneObject*> GetZVTargetObjects() const = 0;
};

}  // namespace game
