/*
 * Raises and lowers the menu entries, keeping m_State in step with what is shown. Up shows an
 * entry at once, while UpNotShow makes room for it without showing its button, so that a later Up
 * can reveal it. Slider entries also move by a position tween, whose group decides if the bar
 * plays it; right-hand entries switch their whole object on and off.
 */
#include "features/tasks/functions/FuncEnterButtonController.h"

#include "engine/base/Describe.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/placement/TableLayout.h"
#include "features/common/sliders/SliderBarV1.h"
#include "features/guide/GuideManager.h"

namespace game {

DESCRIBE_MEMBERS(FuncEnterButtonController, m_Btn, m_SpriteName)
DESCRIBE_MEMBERS(SliderButtonController, m_SliderBarV1, OnSliderEnd)
DESCRIBE_MEMBERS(RightButtonController, m_Table)
DESCRIBE_MEMBERS(RightButtonList)

/// The slide bar only plays the tweens of group 1.
static constexpr int kRaisedGroup = 1;
static constexpr int kLoweredGroup = 2;

void FuncEnterButtonController::Up() {
    m_State = true;
    m_Btn->SetActive(true);
}

void FuncEnterButtonController::Down() {
    m_State = false;
    m_Btn->SetActive(false);
}

void SliderButtonController::Up() {
    OnlyUp();
    Show();
    Slider();
}

// Leaves m_Btn as it is; the Show in a later Up reveals it.
void SliderButtonController::UpNotShow() {
    const bool isFolded = m_SliderBarV1 && m_SliderBarV1->state;
    if (isFolded) {
        m_SliderBarV1->Play(true);
        m_SliderBarV1->state = false;
    }
    OnlyUp();
    Slider();
}

void SliderButtonController::Down() {
    Super::Down();
    SetTweenGroup(kLoweredGroup);
    // Puts the entry back at once, without playing the tween.
    GetSceneObject().SetLocalPosition(Vec3(0));
}

void SliderButtonController::OnlyUp() {
    SetTweenGroup(kRaisedGroup);
    m_State = true;
}

void SliderButtonController::Slider() {
    if (auto* slide = GetSceneObject().Get<TweenPosition>()) slide->PlayForward();
}

void SliderButtonController::SetTweenGroup(int group) {
    if (auto* slide = GetSceneObject().Get<TweenPosition>()) slide->group = group;
}

void SliderButtonController::OnSliderEnd() {
    GuideManager& guide = GuideManager::Instance();
    if (guide.GuideState()) guide.ExcuteExSpecial(GetSceneObject());
}

void RightButtonController::Up() {
    Super::Up();
    GetSceneObject().SetActive(true);
}

void RightButtonController::UpNotShow() {
    Super::UpNotShow();
    m_Btn->SetActive(false);
    GetSceneObject().SetActive(true);
    // Comes after SetActive, so that the entry is already active when the table is laid out.
    if (m_Table) m_Table->Reposition();
}

void RightButtonController::Down() {
    Super::Down();
    GetSceneObject().SetActive(false);
}

}  // namespace game
