#pragma once

#include "scenes/flow/FlowControlAction.h"

// The small states of the game's flow.

namespace game {

class CityViewAction : public FlowControlAction {
    DESCRIBE(CityViewAction, FlowControlAction)
public:
    void OnExit() override;

protected:
    void InitializeCamera() override;
    void SceneLoadFinished(SceneRootEntry& sceneRoot) override;

private:
    Task InitializeScene();
};

class MapViewAction : public FlowControlAction {
    DESCRIBE(MapViewAction, FlowControlAction)
protected:
    void InitializeCamera() override;
};

/// The state "InventoryView", which nothing enters: the bag is a screen of its own.
class InventoryViewAction : public FlowControlAction {
    DESCRIBE(InventoryViewAction, FlowControlAction)
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    void SceneLoadFinished(SceneRootEntry& sceneRoot) override;

private:
    void DownloadResult(const std::string& name, SceneObject* container);

    Ref<SceneObject> ToolTipContainer;
};

/// Between two battles in a row. It loads nothing: the last battle's stage stays.
class QuickCombatViewAction : public FlowControlAction {
    DESCRIBE(QuickCombatViewAction, FlowControlAction)
public:
    void OnEnter() override { RunInState(StartNextBattle()); }

private:
    Task StartNextBattle();
};

/// Plays music and ambience while its state is active. No state has it yet, since there is no music.
class SceneAudioAction : public GraphAction {
    DESCRIBE(SceneAudioAction, GraphAction)
public:
    /// Empty for none. The variables hold these names meanwhile.
    std::string _musicLoopEvent;
    GraphValue<std::string> _musicLoopVariable;
    std::string _ambientLoopEvent;
    GraphValue<std::string> _ambientLoopVariable;
    bool _play = false;

    void OnEnter() override { Switch(true); }
    void OnExit() override { Switch(false); }

private:
    void Switch(bool on);
};

/// Marks the root of a view's level.
class SceneViewAction : public Component {
    DESCRIBE(SceneViewAction, Component)
};

}  // namespace game
