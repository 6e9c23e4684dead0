#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"

#include <optional>

namespace engine {
class SceneObject;
}

/// What controllers need of abilities.
namespace game {

class ChargeAttackInputHandler;
class PlayerController;
struct GameEvent;
enum class eEffectEvent : int32_t;

/// An ability of a character. It must be Tracked.
class IAbility {
public:
    /// True if the ability is available for this target and position.
    virtual bool IsReadyToCast(SceneObject* target, const std::optional<Vec3>& position) = 0;

protected:
    ~IAbility() = default;
};

/// Steers one use of an ability by the player's gestures.
class IPlayerInputHandler {
public:
    virtual ~IPlayerInputHandler() = default;
    /// Once true, the owner calls End and drops the handler.
    virtual bool ShouldBeRemoved() const = 0;
    virtual void Start(PlayerController& controller) = 0;
    /// Sees every gesture first; true consumes it.
    virtual bool HandleInputEvent(const GameEvent& event) = 0;
    virtual void Update() = 0;
    virtual void End() = 0;
    virtual void OnAbilityEvent(eEffectEvent eventType) = 0;
};

}  // namespace game
