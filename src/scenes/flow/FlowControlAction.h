#pragma once

#include "core/Names.h"
#include "engine/frame/Task.h"
#include "engine/graph/GraphAction.h"
#include "scenes/streaming/SceneRootEntry.h"

#include <string>
#include <vector>

namespace game {

class ThemeLoadManager;

/// Base of the views of the game's flow. Entering one loads the levels and HUDs that the load configurations list under
/// its state's name, side by side. Loads that are still running when the state is left are dropped.
class FlowControlAction : public GraphAction {
    DESCRIBE(FlowControlAction, GraphAction)
public:
    using HudLoadCompleteExtend = Delegate<void(bool NoError)>;
    /// Runs once, when the next view's HUDs have loaded.
    static HudLoadCompleteExtend& onLoadComplete();

    void OnEnter() override;
    void OnExit() override;

protected:
    virtual void InitializeCamera() {}
    /// Shows and places the HUDs.
    virtual void HudLoadComplete(bool NoError, const std::vector<std::string>& Show);
    /// Shows the level and hides the loading screen.
    virtual void SceneLoadFinished(SceneRootEntry& sceneRoot);
    virtual void SceneLoadBegin() {}
    virtual void SceneLoadFailed();
    virtual void SceneLoadLoading(int32_t /*loaded*/, int32_t /*total*/) {}
    virtual void FatalError(const std::string& error);

    /// Ends the session if the HUDs have failed; for onLoadComplete.
    static void LoadCompleteExtend(bool NoError);
    /// These two apply the device's profile to the lights and cameras of a level.
    static void SetShadowQuality(const SceneRootEntry& sceneRoot);
    static void SetLayerMask(const SceneRootEntry& sceneRoot);
    static Task WaitForHuds();

    /// Starts a task that ends when the state is left.
    void RunInState(Task task);
    /// The owner for callbacks that must not run after the state was left.
    const Tracked* Visit() const { return visit.get(); }

private:
    Task StartInitialize();

    std::unique_ptr<Tracked> visit;
};

/// A view whose level loads a theme below itself: a land, a campaign scene or a battle stage.
class ThemedViewAction : public FlowControlAction {
    DESCRIBE(ThemedViewAction, FlowControlAction)
protected:
    /// Runs when the theme has loaded.
    virtual Task InitializeScene(Ref<SceneRootEntry> theme) = 0;

    /// Keeps the view's own level, and finds its theme loader.
    void TakeLevel(SceneRootEntry& sceneRoot);
    /// Fails the view if there is no loader or no name.
    void LoadTheme(const std::string& levelName);
    void InitializeSceneFailed();
    void DestroyTheme();
    /// Both run when a themed view is entered and, unless the next view needs the same, when it is left.
    static void ReloadAudio();
    static void ReleaseSharedEffects();

    Ref<SceneRootEntry> m_SceneRootEntry;
    Ref<ThemeLoadManager> m_ThemeLoadManager;
};

}  // namespace game
