#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// The five buttons at the bottom of the main menu, which opens their screens. The selected one has a larger caption.
/// The others keep theirs, since newcomers can't tell them apart by their icons.
class JQMainMenuDownButtonsController : public Component {
    DESCRIBE(JQMainMenuDownButtonsController, Component)
public:
    /// From left to right.
    std::vector<Ref<SceneObject>> m_DevideSprites;
    std::vector<Ref<SceneObject>> m_ButtonsObject;
    std::vector<Ref<SceneObject>> m_IconSprites;
    std::vector<Ref<SceneObject>> m_ButtonLabels;
    /// The highlight behind the selected button.
    Ref<SceneObject> m_PressButton;

    /// Selects no button.
    void InitState() { OnButtonPress(-1); }
    void OnFriendButtonPress() { OnButtonPress(0); }
    void OnGeneralizeButtonPress() { OnButtonPress(1); }
    void OnMinnerButtonPress() { OnButtonPress(2); }
    void OnMarketButtonPress() { OnButtonPress(3); }
    /// The fifth button opens the bets.
    void OnRechargeButtonPress() { OnButtonPress(4); }

private:
    void OnButtonPress(int pressed);
};

}  // namespace game
