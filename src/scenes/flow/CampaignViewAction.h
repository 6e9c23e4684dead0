/*
 * Adapts the walking scene to the campaign: which logic serves it, how its level and theme are set
 * up and taken down, and how meeting an enemy turns into a battle.
 */
#pragma once

#include "scenes/flow/WalkingViewAction.h"

namespace game {

/// A campaign scene, whose level the session names.
class CampaignViewAction : public WalkingViewAction {
    DESCRIBE(CampaignViewAction, WalkingViewAction)
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void SceneLoadFinished(SceneRootEntry& sceneRoot) override;
    Task InitializeScene(Ref<SceneRootEntry> theme) override;
    SceneLogic& GetLogic() const override;
    SceneLogic& GetLogicFor(eBattleType battletype) const override;
    bool OnEnemyInRange(EnemyController& enemy) override;
};

}  // namespace game
