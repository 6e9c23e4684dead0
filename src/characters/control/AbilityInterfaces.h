#pragma once

#include "core/Names.h"
#include "engine/base/Tracked.h"
#include "engine/base/maths/Maths.h"
#include "shell/events/GameEvent.h"

#include <concepts>
#include <optional>
#include <string_view>
#include <typeinfo>

namespace engine {
class SceneObject;
}

/// The interfaces through which controllers use abilities.
namespace game {

class Ability;
class ChargeAttackInputHandler;
class PlayerController;
enum class eCastResult : int32_t;
enum class eEffectEvent : int32_t;

/// An ability of a character. It must be Tracked.
class IAbility {
public:
    /// True if the ability is available for this target and position.
    virtual bool IsReadyToCast(SceneObject* target, const std::optional<Vec3>& position) = 0;

protected:
    ~IAbility() = default;
};

/// The component that holds a character's abilities. A controller passes its requests on to the one on its object. The
/// scenes of the running game have none, so nothing happens there. Invalid indexes are refused.
class IAbilityCaster {
public:
    virtual Ability* FindAbility(std::string_view abilityName) const = 0;
    virtual eCastResult CastAbility(int index, SceneObject* target, const std::optional<Vec3>& position) = 0;
    /// Casts the hit effects once more, as channelled abilities do.
    virtual void ApplyAbility(int index, SceneObject* target, const std::optional<Vec3>& position) = 0;
    virtual void FinishAbility(int index, float actualDuration) = 0;
    virtual void EndAbility(int index) = 0;
    virtual void InterruptAbility() = 0;
    /// Continues an animation that is paused until the player releases it.
    virtual void FinishAbilityAnimation() = 0;
    virtual void StartPreparingToCast(int index) = 0;
    virtual void UpdatePreparingAbility(const Vec3& position) = 0;
    virtual bool IsAbilityPreparationOver() const = 0;

protected:
    ~IAbilityCaster() = default;
};

/// A reference to a gesture or button event of any class. Only valid during the call.
class InputEvent {
public:
    template <std::derived_from<GameEvent> Event>
    InputEvent(const Event& event) : event(&event), type(&typeid(Event)) {}

    /// The event if it is of exactly this class, otherwise null.
    template <std::derived_from<GameEvent> Event>
    const Event* As() const {
        return *type == typeid(Event) ? static_cast<const Event*>(event) : nullptr;
    }

private:
    const GameEvent* event;
    const std::type_info* type;
};

/// Controls one use of an ability by the player's gestures.
class IPlayerInputHandler : public Tracked {
public:
    /// When this becomes true, the owner calls End and releases the handler.
    virtual bool ShouldBeRemoved() const = 0;
    virtual void Start(PlayerController& controller) = 0;
    /// Gets every gesture first. Returns true to consume it.
    virtual bool HandleInputEvent(const InputEvent& event) = 0;
    virtual void Update() = 0;
    virtual void End() = 0;
    virtual void OnAbilityEvent(eEffectEvent eventType) = 0;
};

}  // namespace game
