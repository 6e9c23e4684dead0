#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The buttons that lead out of a dungeon screen: back to the one before, or out of all of them.
class CloseButtonController : public Component {
    DESCRIBE(CloseButtonController, Component)
public:
    QZ::Action<> BackButtonClicked;
    /// Screens that the back key can't close must close themselves on this event.
    QZ::Action<> ExitButtonClicked;

    void OnBackButtonClick();
    void OnExitButtonClick();
};

}  // namespace game
