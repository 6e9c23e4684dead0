#pragma once

#include "characters/abilities/AbilitySlot.h"
#include "characters/control/Controller.h"
#include "characters/effects/EffectModel.h"
#include "characters/stats/Stat.h"
#include "engine/graph/GraphAction.h"
#include "shell/events/CharacterEvents.h"

namespace game {

class Ability;

/// Casts an effect on behalf of the source.
class CORVANE_ApplyEffect : public GraphAction {
    DESCRIBE(CORVANE_ApplyEffect, GraphAction)
public:
    Ref<EffectModel> effectModel;
    /// The source.
    GraphValue<SceneObject*> owner;
    GraphValue<SceneObject*> target;

    void OnEnter() override;
};

/// Lets a character aim an ability, and fires an event when it can cast.
class CORVANE_PrepareAbility : public GraphAction {
    DESCRIBE(CORVANE_PrepareAbility, GraphAction)
public:
    GraphValue<SceneObject*> caster;
    GraphValue<SceneObject*> target;
    /// Used if there is no target.
    GraphValue<Vec3> targetPosition;
    GraphValue<std::string> abilityName;
    std::string callOnPrepared;

    void OnEnter() override;
    void OnUpdate() override;

private:
    Ref<Controller> _controller;
};

/// Checks whether a character can cast the ability now.
class CORVANE_IsAbilityAvailable : public GraphAction {
    DESCRIBE(CORVANE_IsAbilityAvailable, GraphAction)
public:
    GraphValue<SceneObject*> gameObject;
    GraphValue<std::string> abilityName;
    GraphValue<SceneObject*> target;
    /// Used if there is no target.
    GraphValue<Vec3> position;
    std::string callOnTrue;
    std::string callOnFalse;
    bool everyFrame = false;

    void OnEnter() override;
    void OnUpdate() override;

private:
    Ref<Controller> _controller;
    Ref<Ability> _ability;
};

/// Fires while the character is being attacked.
class CORVANE_IsInCombat : public GraphAction {
    DESCRIBE(CORVANE_IsInCombat, GraphAction)
public:
    GraphValue<SceneObject*> gameObject;
    std::string callEvent;
    bool everyFrame = false;

    void OnEnter() override { OnUpdate(); }
    void OnUpdate() override;
};

class CORVANE_GetResource : public GraphAction {
    DESCRIBE(CORVANE_GetResource, GraphAction)
public:
    GraphValue<SceneObject*> gameObject;
    eResourceType resourceType{};
    GraphValue<bool> percent;
    GraphValue<float> storeValue;
    GraphValue<bool> everyFrame;

    void OnEnter() override;
    void OnUpdate() override;

private:
    Ref<Controller> _controller;
};

class CORVANE_CompareClass : public GraphAction {
    DESCRIBE(CORVANE_CompareClass, GraphAction)
public:
    GraphValue<SceneObject*> GameObject;
    std::string callIfEquals;
    std::string callIfDifferent;
    std::string className;

    void OnEnter() override;
};

/// Counts the hits that the owner lands.
class CORVANE_CountAttacks : public GraphAction {
    DESCRIBE(CORVANE_CountAttacks, GraphAction)
public:
    /// Fires when this number is reached.
    GraphValue<int> eventThreshold;
    std::string callEvent;
    /// If off, continues with the count from the last time.
    GraphValue<bool> resetOnRestart;

    void OnEnter() override;
    void OnExit() override;

private:
    void OnDamage(const OnDamageEvent& event);

    int _attackCount = 0;
};

/// Shows the player how to cast the ability in a slot. Finishes when the window was closed.
class CORVANE_TeachAbility : public GraphAction {
    DESCRIBE(CORVANE_TeachAbility, GraphAction)
public:
    eSlotNumber slot{};

    void OnEnter() override;
};

}  // namespace game
