#pragma once

#include "gamedata/BattleType.h"
#include "scenes/flow/FlowControlAction.h"

#include <vector>

namespace game {

class EnemyController;
class SceneLogic;

/// Base of the main land and the campaign scenes, in which the hero walks, and meeting an enemy requests a battle.
class WalkingViewAction : public ThemedViewAction {
    DESCRIBE(WalkingViewAction, ThemedViewAction)
public:
    /// Requests a battle against this one, if the scene is running.
    void AttackEnemyImediatly(EnemyController& enemy, eBattleType battletype);

    void OnLateUpdate() override;

protected:
    virtual SceneLogic& GetLogic() const = 0;
    virtual SceneLogic& GetLogicFor(eBattleType) const { return GetLogic(); }
    /// False if no battle was requested.
    virtual bool OnEnemyInRange(EnemyController& enemy) = 0;

    void InitializeCamera() override;

private:
    EnemyController* FindNewEnemyInRange() const;
    void ReportMovement();

    /// The enemies in range that a battle was requested against.
    std::vector<Ref<EnemyController>> met;
    Vec3 _PlayerPos{0};
    /// In seconds of real time.
    double _nextHeartbeat = 0;
};

}  // namespace game
