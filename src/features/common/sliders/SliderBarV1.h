#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// Implemented by the slide bar's menus whose buttons depend on the player's level or on the tutorial.
class ISliderMenu {
public:
    virtual void InitBtns() = 0;
    /// Looks for the current tutorial step's button in this menu.
    virtual void ExcuteGuideSpecial() = 0;

protected:
    ~ISliderMenu() = default;
};

/// The bar with the main screen's function menus, which can be collapsed.
class SliderBarV1 : public Component {
    DESCRIBE(SliderBarV1, Component)
public:
    /// True if the bar is collapsed.
    bool state = true;
    /// The menus. Each has a PlayTween.
    std::vector<Ref<SceneObject>> m_H;
    /// Called before the player expands or collapses the bar, with the old state.
    QZ::Action<bool> PressEvent;

    void Open();
    void Close();
    /// Plays the menus' tweens without changing the state.
    void Play(bool dir);
    void OnValueChange();
    /// Expands or collapses the bar, and rotates the button between a plus and a cross.
    void OnSwitchBtnClick(SceneObject* switchBtn);
    /// Collapses the bar if a tutorial is running.
    void RecoverStateForGuide();
    void ExcuteGuideSpecial();

    void OnStarted() override;
};

}  // namespace game
