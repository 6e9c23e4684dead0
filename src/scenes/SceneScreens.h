#pragma once

#include "core/runtime/Action.h"

/// The loading screen of scene changes.
namespace game::SceneScreens {

/// Covers the game and blocks input; calls back once the loading screen is seen.
void ShowLoading(const QZ::Action<>& onReady = {});
void HideLoading();
/// After a refused change: hides the loading screen, and shows the scene and its HUD again.
void ReturnToScene();

/// For a level that can't be shown: ends the session with a message.
void FailSceneLoad();

}  // namespace game::SceneScreens
