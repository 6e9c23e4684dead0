#pragma once

#include "engine/graph/GraphAction.h"

// Actions that move and turn characters, and find players. Most use the owner's EnemyController, and do nothing if
// there is none.

namespace game {

class EnemyController;
class LocomotionComponentAPP;

/// Base of the actions that update a variable on entry and, if the graph sets everyFrame, in every frame.
class RepeatedAction : public GraphAction {
    DESCRIBE(RepeatedAction, GraphAction)
public:
    GraphValue<bool> everyFrame;

    void OnEnter() override { OnUpdate(); }
    void OnUpdate() override {
        Run();
        if (!everyFrame.Get()) Finish();
    }

protected:
    RepeatedAction() = default;
    virtual void Run() = 0;
};

/// Sends the owner somewhere. It doesn't finish by itself.
class CORVANE_MoveTo : public GraphAction {
    DESCRIBE(CORVANE_MoveTo, GraphAction)
public:
    GraphValue<Vec3> destination;
    std::string onTargetReachedEvent;
    /// Updates the destination every frame, in case it changes.
    GraphValue<bool> everyFrame;

    void OnEnter() override;
    void OnUpdate() override;
};

/// Keeps the owner within a distance of another object.
class CORVANE_Follow : public GraphAction {
    DESCRIBE(CORVANE_Follow, GraphAction)
public:
    GraphValue<SceneObject*> followed;
    GraphValue<float> followDistance;

    void OnUpdate() override;
};

/// Leads another character to a place, and waits if that character stays behind.
class CORVANE_LeadTo : public GraphAction {
    DESCRIBE(CORVANE_LeadTo, GraphAction)
public:
    GraphValue<SceneObject*> led;
    GraphValue<float> followDistance;
    GraphValue<Vec3> destination;
    /// Never fired. It exists because stored graphs set it.
    std::string onTargetReached;

    void OnUpdate() override;

private:
    bool stopped = true;
};

/// Turns the owner to an object, or else to a position.
class CORVANE_RotateTowards : public GraphAction {
    DESCRIBE(CORVANE_RotateTowards, GraphAction)
public:
    GraphValue<SceneObject*> target;
    GraphValue<Vec3> position;
    GraphValue<bool> everyFrame;

    void OnEnter() override { OnUpdate(); }
    void OnUpdate() override;
};

/// Checks on entry whether the object has reached the end of its path.
class CORVANE_IsPathing : public GraphAction {
    DESCRIBE(CORVANE_IsPathing, GraphAction)
public:
    GraphValue<SceneObject*> gameObject;
    GraphValue<bool> storeBool;
    std::string sendEventOnTrue;
    std::string sendEventOnFalse;

    void OnEnter() override;
};

class CORVANE_CanMove : public RepeatedAction {
    DESCRIBE(CORVANE_CanMove, RepeatedAction)
public:
    GraphValue<bool> storeResult;
    std::string callOnTrue;
    std::string callOnFalse;

private:
    void Run() override;
};

/// Clears the owner's target and stops it.
class CORVANE_StopAttack : public GraphAction {
    DESCRIBE(CORVANE_StopAttack, GraphAction)
public:
    void OnEnter() override;
};

class CORVANE_AttackTarget : public GraphAction {
    DESCRIBE(CORVANE_AttackTarget, GraphAction)
public:
    GraphValue<SceneObject*> target;

    void OnEnter() override;
};

/// Finds a position away from all players.
class CORVANE_GetBestEscapePosition : public RepeatedAction {
    DESCRIBE(CORVANE_GetBestEscapePosition, RepeatedAction)
public:
    GraphValue<Vec3> storePosition;

private:
    void Run() override;
};

class CORVANE_GetBestPatrolPosition : public GraphAction {
    DESCRIBE(CORVANE_GetBestPatrolPosition, GraphAction)
public:
    GraphValue<Vec3> targetPosition;
    GraphValue<Vec3> storeResult;

    void OnEnter() override;
};

/// Finds a position from which the owner can shoot at the target.
class CORVANE_GetBestRangedPosition : public RepeatedAction {
    DESCRIBE(CORVANE_GetBestRangedPosition, RepeatedAction)
public:
    GraphValue<Vec3> targetPosition;
    /// Unchanged if there is no such position.
    GraphValue<Vec3> storePosition;
    GraphValue<bool> wasAssigned;

private:
    void Run() override;
};

/// Without players, stores null and an infinite distance.
class CORVANE_GetClosestPlayer : public RepeatedAction {
    DESCRIBE(CORVANE_GetClosestPlayer, RepeatedAction)
public:
    GraphValue<SceneObject*> storeGameObject;
    GraphValue<float> storeDistanceSqr;

private:
    void Run() override;
};

/// The number of players in the real-time session; 1 without a session.
class CORVANE_GetNumberOfPlayers : public RepeatedAction {
    DESCRIBE(CORVANE_GetNumberOfPlayers, RepeatedAction)
public:
    GraphValue<int> storeResult;

private:
    void Run() override;
};

/// Only the first two have an effect.
ENUM(eNPCCommand, SetToRun = 0, SetToWalk = 1, SisterIdle = 100, SisterIdleAlert, SisterAttackTorch, CaptainIdle = 200,
     CaptainIdleAlert)

class CORVANE_NPCCommand : public GraphAction {
    DESCRIBE(CORVANE_NPCCommand, GraphAction)
public:
    eNPCCommand command = eNPCCommand::SetToRun;

    void OnEnter() override;
};

}  // namespace game
