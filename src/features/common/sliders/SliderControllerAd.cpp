/*
 * Unfolds two rows of buttons as chains: the controller starts only the button at one end of each
 * row, and each finished tween has its SliderButton start the neighbour. The direction comes from
 * the controller's state.
 */
#include "features/common/sliders/SliderControllerAd.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/PlayTween.h"

namespace game {

DESCRIBE_MEMBERS(SliderControllerAd, state, m_Hfirst, m_Hlast, m_Vfirst, m_Vlast, OnValueChange)
DESCRIBE_MEMBERS(SliderButton, m_controller, m_next, m_before, OnTweenFinish)

static void Slide(const Ref<SceneObject>& button, PlayDirection direction) {
    if (!button) return;
    auto& tweens = button->GetOrAdd<PlayTween>();
    tweens.direction = direction;
    button->SetActive(true);
    tweens.Play(true);
}

void SliderControllerAd::OnValueChange() {
    const PlayDirection direction = state ? PlayDirection::Forward : PlayDirection::Reverse;
    Slide(state ? m_Hfirst : m_Hlast, direction);
    Slide(state ? m_Vfirst : m_Vlast, direction);
    // Flipped here, before the tweens finish: OnTweenFinish then reads false while unfolding and
    // true while folding.
    state = !state;
}

void SliderButton::OnTweenFinish() {
    if (m_controller->state) Reverse();
    else Forward();
}

void SliderButton::Forward() {
    Slide(m_next, PlayDirection::Forward);
}

void SliderButton::Reverse() {
    // The first button has no predecessor, so Slide returns and the button just hides itself.
    Slide(m_before, PlayDirection::Reverse);
    GetSceneObject().SetActive(false);
}

}  // namespace game
