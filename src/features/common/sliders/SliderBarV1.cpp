/*
 * Expands and collapses a group of menus by playing their tweens forward or backward. Open and
 * Close change the state and play only if it really changes; OnValueChange picks one of them and
 * tells listeners first. While the bar is collapsed, a tutorial step goes to the hooks instead of
 * the menus.
 */
#include "features/common/sliders/SliderBarV1.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/PlayTween.h"
#include "ui/framework/stack/GuideHooks.h"

#include <ranges>

namespace game {

DESCRIBE_MEMBERS(SliderBarV1, state, m_H, OnValueChange, OnSwitchBtnClick)

void SliderBarV1::OnStarted() {
    for (const auto& group : m_H) {
        if (auto* menu = group->Get<ISliderMenu>()) menu->InitBtns();
    }
}

void SliderBarV1::Play(bool dir) {
    if (!dir) {
        // Collapsing goes from the last menu to the first, and leaves them active.
        for (const auto& group : std::views::reverse(m_H)) group->GetOrAdd<PlayTween>().Play(false);
        return;
    }
    for (const auto& group : m_H) {
        auto& tweens = group->GetOrAdd<PlayTween>();
        tweens.direction = PlayDirection::Forward;
        group->SetActive(true);
        tweens.Play(true);
    }
}

void SliderBarV1::Open() {
    // The exchange makes a second call do nothing, so the tweens don't start again.
    if (std::exchange(state, false)) Play(true);
}

void SliderBarV1::Close() {
    if (!std::exchange(state, true)) Play(false);
}

void SliderBarV1::OnValueChange() {
    PressEvent(state);
    if (state) Open();
    else Close();
}

void SliderBarV1::OnSwitchBtnClick(SceneObject* switchBtn) {
    // Must come before OnValueChange, which flips the state: -45 degrees on expanding and +45 on
    // collapsing add up to 0.
    switchBtn->SetLocalAngles(switchBtn->GetLocalAngles() + Vec3(0, 0, state ? -45 : 45));
    OnValueChange();
}

void SliderBarV1::RecoverStateForGuide() {
    if (GetGuideHooks().isRunning()) Close();
}

void SliderBarV1::ExcuteGuideSpecial() {
    if (state) return GetGuideHooks().executeSpecialStep(GetSceneObject());
    for (const auto& group : m_H) {
        if (auto* menu = group->Get<ISliderMenu>()) menu->ExcuteGuideSpecial();
    }
}

}  // namespace game
