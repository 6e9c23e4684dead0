#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace game {

/// Unfolds and folds a horizontal and a vertical chain of buttons. Each button has a PlayTween and a SliderButton.
class SliderControllerAd : public Component {
    DESCRIBE(SliderControllerAd, Component)
public:
    /// True while it is folded.
    bool state = true;
    Ref<SceneObject> m_Hfirst;
    Ref<SceneObject> m_Hlast;
    Ref<SceneObject> m_Vfirst;
    Ref<SceneObject> m_Vlast;

    void OnValueChange();
};

/// A link of such a chain: when its tween has ended, it starts its neighbour.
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
