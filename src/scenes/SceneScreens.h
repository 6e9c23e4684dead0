#pragma once

#include "core/runtime/Action.h"

#include <string>

namespace QZ::Lumox {
class Response;
}

/// The loading screen and error messages of scene changes.
namespace game::SceneScreens {

/// Covers the game and blocks input; calls back once the loading screen is seen.
void ShowLoading(const QZ::Action<>& onReady = {});
void HideLoading();
/// After a refused change: hides the loading screen, and shows the scene and its HUD again.
void ReturnToScene();

/// The message box with one button.
void ShowError(const std::string& text, const QZ::Action<>& onClose = {});
/// A fatal failure ends the session; any other is shown in the message box.
void ShowFailure(const QZ::Lumox::Response& failure, const QZ::Action<>& onClose = {});
/// For a level that can't be shown: ends the session with a message.
void FailSceneLoad();

}  // namespace game::SceneScreens
