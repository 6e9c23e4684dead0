#pragma once

#include "scenes/flow/FlowControlAction.h"

namespace game {

/// The stage of a battle. When all is loaded it tells the battle's driver to begin.
class CombatViewAction : public ThemedViewAction {
    DESCRIBE(CombatViewAction, ThemedViewAction)
public:
    static constexpr char DEFAULT_COMBAT_NAME[] = "DezEvAdezov";
    static constexpr char CITYVIEW_COMBAT_NAME[] = "CityCombat";
    static constexpr char BOSS_COMBAT_NAME[] = "ChiYanJinNiCombat";

    /// The stage that the tables give to the pending kind of battle. The view itself shows the one that the server
    /// names.
    static std::string GetCombatSceneName();

    void OnEnter() override;
    void OnExit() override;

protected:
    void InitializeCamera() override;
    void SceneLoadFinished(SceneRootEntry& sceneRoot) override;
    Task InitializeScene(Ref<SceneRootEntry> theme) override;
};

}  // namespace game
