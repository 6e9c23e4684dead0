#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// The five buttons at the bottom of the main menu. The pressed one grows and shows its caption; what it opens is the
/// menu's business.
class JQMainMenuDownButtonsController : public Component {
    DESCRIBE(JQMainMenuDownButtonsController, Component)
public:
    /// From the left to the right.
    std::vector<Ref<SceneObject>> m_DevideSprites;
    std::vector<Ref<SceneObject>> m_ButtonsObject;
    std::vector<Ref<SceneObject>> m_IconSprites;
    std::vector<Ref<SceneObject>> m_ButtonLabels;
    /// The highlight below the pressed button.
    Ref<SceneObject> m_PressButton;

    /// No button is pressed.
    void InitState() { OnButtonPress(-1); }
    void OnFriendButtonPress() { OnButtonPress(0); }
    void OnGeneralizeButtonPress() { OnButtonPress(1); }
    void OnMinnerButtonPress() { OnButtonPress(2); }
    void OnMarketButtonPress() { OnButtonPress(3); }
    /// The fifth button leads to the bets.
    void OnRechargeButtonPress() { OnButtonPress(4); }

private:
    void OnButtonPress(int pressed);
};

}  // namespace game
