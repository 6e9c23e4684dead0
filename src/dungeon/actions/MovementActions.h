#pragma once

#include "engine/graph/GraphAction.h"

// Where characters go and look, and where the players are. Most of these work on the owner's EnemyController, and do
// nothing on an owner without one.

namespace game {

class EnemyController;
class LocomotionComponentAPP;

/// Base of the actions that read something on entry, and then in every frame if the graph wants that.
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
    /// Follows a destination that changes.
    GraphValue<bool> everyFrame;

    void OnEnter() override;
    void OnUpdate() override;
};

/// Keeps the owner within a distance of somebody.
class CORVANE_Follow : public GraphAction {
    DESCRIBE(CORVANE_Follow, GraphAction)
public:
    GraphValue<SceneObject*> followed;
    GraphValue<float> followDistance;

    void OnUpdate() override;
};

/// Leads somebody to a place, and waits when he stays behind.
class CORVANE_LeadTo : public GraphAction {
    DESCRIBE(CORVANE_LeadTo, GraphAction)
public:
    GraphValue<SceneObject*> led;
    GraphValue<float> followDistance;
    GraphValue<Vec3> destination;
    /// Graphs may name one, but the end of the way isn't reported.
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

/// Tells on entry whether the object has come to the end of its path.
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

/// The owner drops its target and stands still.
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

/// Away from all players.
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

/// A place from which the owner can shoot at the target.
class CORVANE_GetBestRangedPosition : public RepeatedAction {
    DESCRIBE(CORVANE_GetBestRangedPosition, RepeatedAction)
public:
    GraphValue<Vec3> targetPosition;
    /// Stays as it is when no place is found.
    GraphValue<Vec3> storePosition;
    GraphValue<bool> wasAssigned;

private:
    void Run() override;
};

/// Without players: none, at an infinite distance.
class CORVANE_GetClosestPlayer : public RepeatedAction {
    DESCRIBE(CORVANE_GetClosestPlayer, RepeatedAction)
public:
    GraphValue<SceneObject*> storeGameObject;
    GraphValue<float> storeDistanceSqr;

private:
    void Run() override;
};

/// Of the real-time session; 1 without one.
class CORVANE_GetNumberOfPlayers : public RepeatedAction {
    DESCRIBE(CORVANE_GetNumberOfPlayers, RepeatedAction)
public:
    GraphValue<int> storeResult;

private:
    void Run() override;
};

/// Only the first two change anything.
ENUM(eNPCCommand, SetToRun = 0, SetToWalk = 1, SisterIdle = 100, SisterIdleAlert, SisterAttackTorch, CaptainIdle = 200,
     CaptainIdleAlert)

class CORVANE_NPCCommand : public GraphAction {
    DESCRIBE(CORVANE_NPCCommand, GraphAction)
public:
    eNPCCommand command = eNPCCommand::SetToRun;

    void OnEnter() override;
};

}  // namespace game
