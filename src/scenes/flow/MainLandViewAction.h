#pragma once

#include "scenes/flow/WalkingViewAction.h"

namespace game {

/// The open main land. A game that starts in a battle, before its first battle or in a challenge campaign passes
/// through here, too.
class MainLandViewAction : public WalkingViewAction {
    DESCRIBE(MainLandViewAction, WalkingViewAction)
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void SceneLoadFinished(SceneRootEntry& sceneRoot) override;
    void HudLoadComplete(bool NoError, const std::vector<std::string>& Show) override;
    Task InitializeScene(Ref<SceneRootEntry> theme) override;
    SceneLogic& GetLogic() const override;
    bool OnEnemyInRange(EnemyController& enemy) override;

private:
    Task LoadSharedEnvironment();
    void OnComplete();
    void ResumeCombat();

    Ref<SceneObject> Env;
    std::string playState;
    bool hudLoaded = false;
    bool sceneLoaded = false;
};

}  // namespace game
