#pragma once

#include "characters/abilities/Ability.h"
#include "characters/abilities/InputHandlerAttribute.h"
#include "shell/events/TouchEvents.h"

namespace game {

/// Base of the handlers that let the local player control an ability. A handler whose ability was destroyed is removed.
class AbilityInputHandler : public IPlayerInputHandler {
public:
    bool ShouldBeRemoved() const override { return _finished || !_ability; }
    void Start(PlayerController& controller) override;
    bool HandleInputEvent(const InputEvent& event) final { return _ability && HandleInput(event); }
    void Update() override {}
    void End() override {}
    void OnAbilityEvent(eEffectEvent) override {}

protected:
    explicit AbilityInputHandler(Ability& ability) : _ability(&ability) {}

    /// Returns true to consume the event.
    virtual bool HandleInput(const InputEvent& event) = 0;

    const AbilityModel& Model() const { return _ability->Model(); }
    SceneObject& Player() const;
    Vec3 PlayerPosition() const { return Player().GetPosition(); }
    /// The start position of projectiles; the player's position if the rig has no bone "muzzle".
    Vec3 MuzzlePosition() const;
    SceneObject* AttackTarget() const;

    void FaceToward(const Vec3& position, bool instant) const;
    // Requests for this ability
    void Cast(SceneObject* target, const std::optional<Vec3>& position) const;
    void Apply(const Vec3& position) const;
    void EndAbility() const;

    /// For handlers that wait until the ability has ended, or was interrupted.
    void FinishAtEnd(eEffectEvent event);
    /// For handlers that wait for the ability's end event, which a refused cast never raises.
    void FinishIfRefused() { _finished = _finished || !_ability->IsActive(); }
    /// The event's finger if the event is of one of these classes, otherwise null. `ofTwo` selects the finger of
    /// two-finger events.
    template <class... Events>
    static const FingerEvent* FindFinger(const InputEvent& input, FingerEvent TwoFingerTouchEvent::* ofTwo) {
        for (const FingerEvent* finger : {FingerOf<Events>(input, ofTwo)...}) {
            if (finger) return finger;
        }
        return nullptr;
    }

    const Ref<Ability> _ability;
    Ref<PlayerController> _playerController;
    Ref<CharacterComponent> _characterComponent;
    Ref<CharacterTargetingComponent> _targetingComponent;
    bool _finished = false;

private:
    template <class Event>
    static const FingerEvent* FingerOf(const InputEvent& input, FingerEvent TwoFingerTouchEvent::* ofTwo) {
        const Event* event = input.As<Event>();
        if constexpr (std::derived_from<Event, TwoFingerTouchEvent>) return event ? &(event->*ofTwo) : nullptr;
        else return event;
    }

    Ref<SceneObject> _muzzle;
};

}  // namespace game
