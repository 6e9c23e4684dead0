#pragma once

#include "characters/state/CharacterState.h"
#include "dungeon/abilities/AbilityHandlers.h"
#include "dungeon/actions/EventListenerAction.h"
#include "shell/events/CharacterEvents.h"

/// The actions of the behaviour graphs of enemies. Such a graph has an object variable "AITarget", which these actions
/// update to the target that the enemy's controller has chosen.
namespace game {

class AbilityComponent;
class EnemyController;

/// An action that describes what it is doing, for debugging a graph.
class IAIDebug {
public:
    virtual void GetDescriptionString(std::string& text) const = 0;

protected:
    ~IAIDebug() = default;
};

/// Base of the behaviour actions. On an owner without an EnemyController they finish at once.
class CORVANE_AIAction : public CORVANE_EventListener<TargetChangedEvent>, public IAIDebug {
    DESCRIBE(CORVANE_AIAction, EventListenerAction)
public:
    static constexpr std::string_view AITargetVariableName = "AITarget";

    void OnInit() override;
    void OnEnter() override;
    void OnExit() override;
    void GetDescriptionString(std::string& text) const override;

protected:
    CORVANE_AIAction() = default;

    /// Null without a target, or if the graph has no such variable.
    SceneObject* GetTarget() const { return _aiTarget.Get(); }
    /// Null until the first entry.
    EnemyController* GetEnemy() const { return _controller.Get(); }
    AbilityHandlerContext GetHandlerContext() const;
    virtual void OnTargetChanged() {}

private:
    void OnEventReceived(const TargetChangedEvent& evt) override;

    GraphValue<SceneObject*> _aiTarget;
    Ref<EnemyController> _controller;
};

/// Stands until there is a target.
class CORVANE_Idle : public CORVANE_AIAction {
    DESCRIBE(CORVANE_Idle, CORVANE_AIAction)
public:
    std::string hasTargetEvent;

    void OnEnter() override;
    void OnUpdate() override { OnTargetChanged(); }

private:
    void OnTargetChanged() override;
};

/// Walks about around a place until there is a target.
class CORVANE_Wander : public CORVANE_Idle {
    DESCRIBE(CORVANE_Wander, CORVANE_Idle)
public:
    float minTimeBetweenEachMove = 3;
    float maxTimeBetweenEachMove = 5;
    float minWanderRadius = 0;
    float maxWanderRadius = 5;
    GraphValue<Vec3> idleCenterPosition;

    void OnEnter() override;
    void OnUpdate() override;
    void OnExit() override;
    void GetDescriptionString(std::string& text) const override;

private:
    void DrawTimeToWait();

    float _timeToWait = 0;
    Vec3 _latestDestination{0};
};

/// Attacks the target, and sometimes moves to another position while other attackers are in the way.
class CORVANE_Attack : public CORVANE_AIAction {
    DESCRIBE(CORVANE_Attack, CORVANE_AIAction)
public:
    std::string newTargetEvent;
    std::string droppedTargetEvent;
    float minSlotWanderTime = 3;
    float maxSlotWanderTime = 5;
    /// The owner's position at the end.
    GraphValue<Vec3> storeLastPosition;

    bool HasAttackSlot() const { return _hasAttackSlot; }

    void OnEnter() override;
    void OnUpdate() override;
    void OnExit() override;
    void GetDescriptionString(std::string& text) const override;

private:
    void OnTargetChanged() override;
    void OnSlotLayerChanged(const SlotLayerChangedEvent& evt);
    void DrawTimeToWait();

    bool _hasAttackSlot = false;
    float _timeToWait = 0;
};

/// Fires when the owner can and should use one of its abilities. The handlers and their counters are kept as long as
/// the state machine exists.
class CORVANE_CheckAbility : public CORVANE_AIAction, public AbilityCheckSettings {
    DESCRIBE(CORVANE_CheckAbility, CORVANE_AIAction)
public:
    std::vector<Ref<AbilityModel>> abilityModels;
    eAbilitySelectionHandlers selectionHandlerType = eAbilitySelectionHandlers::None;
    /// All of these must agree.
    eAbilityAvailabilityHandlers availabilityHandlerType{};
    /// Fired when an ability can be cast: the enemy's SelectedAbility.
    std::string onAbilityReady;

    const std::vector<Ref<Ability>>& Abilities() const { return _abilities; }

    void OnEnter() override;
    void OnUpdate() override;

private:
    void FindAbilities();
    void CreateHandlers();

    bool _isSetUp = false;
    std::vector<Ref<Ability>> _abilities;
    std::unique_ptr<AbilitySelectionHandler> _selectionHandler;
    std::vector<std::unique_ptr<AbilityAvailabilityHandler>> _activeAvailabilityHandlers;
};

/// Moves the owner to a position from which it can cast, and finishes there.
class CORVANE_PrepareToCastAbility : public CORVANE_AIAction {
    DESCRIBE(CORVANE_PrepareToCastAbility, CORVANE_AIAction)
public:
    eAbilityPreparationHandlers handlerType = eAbilityPreparationHandlers::Position;
    eAbilityTargetHandlers targetHandlerType = eAbilityTargetHandlers::None;

    void OnEnter() override;
    void OnUpdate() override;

private:
    void OnPreparationOver();

    std::unique_ptr<AbilityPreparationHandler> _prepHandler;
};

class CORVANE_SetCharacterState : public CORVANE_AIAction {
    DESCRIBE(CORVANE_SetCharacterState, CORVANE_AIAction)
public:
    eCampaignCharacterState state = eCampaignCharacterState::Idle;
    /// Finishes a frame later.
    bool waitUntilEnd = false;

    void OnEnter() override;
    void OnUpdate() override { Finish(); }
    void GetDescriptionString(std::string& text) const override;
};

/// Fires when a variable gets or loses its object.
class CORVANE_HandleSlot : public GraphAction {
    DESCRIBE(CORVANE_HandleSlot, GraphAction)
public:
    GraphValue<SceneObject*> target;
    std::string onDroppedSlot;
    std::string onGotSlot;

    void OnEnter() override;
    void OnUpdate() override;

private:
    /// True if there was an object in the last frame, even if it was destroyed since.
    bool _hadTarget = false;
};

/// Writes into the drawing of the graph what the state's behaviour actions are doing.
class CORVANE_AIDebug : public GraphAction {
    DESCRIBE(CORVANE_AIDebug, GraphAction)
public:
    static constexpr float BigStateWidth = 200;

    void OnEnter() override;
    void OnUpdate() override;
    void OnExit() override;

private:
    /// Set while the state is active.
    std::optional<Rect> _originalBox;
};

}  // namespace game
