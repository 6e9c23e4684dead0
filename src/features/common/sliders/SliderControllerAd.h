#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Expands and collapses a horizontal and a vertical row of buttons. Each button must have a PlayTween and a
/// SliderButton. No screen has it yet.
class SliderControllerAd : public Component {
    DESCRIBE(SliderControllerAd, Component)
public:
    /// True if the buttons are collapsed.
    bool state = true;
    Ref<SceneObject> m_Hfirst;
    Ref<SceneObject> m_Hlast;
    Ref<SceneObject> m_Vfirst;
    Ref<SceneObject> m_Vlast;

    void OnValueChange();
};

/// A button of a SliderControllerAd. When its tween has finished, it starts the tween of the next button.
class SliderButton : public Component {
    DESCRIBE(SliderButton, Component)
public:
    Ref<SliderControllerAd> m_controller;
    Ref<SceneObject> m_next;
    Ref<SceneObject> m_before;

    void OnTweenFinish();
    void Forward();
    void Reverse();
};

}  // namespace game
