#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <vector>

namespace game {

/// What a menu of the slide bar implements if its entries depend on the player's level or the guide.
class ISliderMenu {
public:
    virtual void InitBtns() = 0;
    /// Lets the guide look for its step among the entries.
    virtual void ExcuteGuideSpecial() = 0;

protected:
    ~ISliderMenu() = default;
};

/// The main screen's bar of function menus, which folds away.
class SliderBarV1 : public Component {
    DESCRIBE(SliderBarV1, Component)
public:
    /// True while it is folded.
    bool state = true;
    /// The menus; each has a PlayTween.
    std::vector<Ref<SceneObject>> m_H;
    /// Gets the state before the player changes it.
    QZ::Action<bool> PressEvent;

    void Open();
    void Close();
    /// Plays the menus' tweens, and leaves the state as it is.
    void Play(bool dir);
    void OnValueChange();
    /// Also turns the button between a plus and a cross.
    void OnSwitchBtnClick(SceneObject* switchBtn);
    /// Folds the bar while a guide runs.
    void RecoverStateForGuide();
    void ExcuteGuideSpecial();

    void OnStarted() override;
};

}  // namespace game
