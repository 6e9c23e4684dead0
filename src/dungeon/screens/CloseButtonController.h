#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

namespace game {

/// The buttons that lead out of a dungeon screen: back to the one before, or out of all of them.
class CloseButtonController : public Component {
    DESCRIBE(CloseButtonController, Component)
public:
    QZ::Action<> BackButtonClicked;
    /// A screen that the back key may not close closes itself when it hears this.
    QZ::Action<> ExitButtonClicked;

    void OnBackButtonClick();
    void OnExitButtonClick();
};

}  // namespace game
