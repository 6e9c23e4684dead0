/*
 * Runs a guide through three states. StartGuide goes from Idle to Waiting and switches the object
 * on, OnFrame counts down and enters Playing, and ClearGuide returns to Idle from either. An
 * ordinary guide ends through listeners on its buttons, while a forced one takes the click itself
 * in OnClick.
 */
#include "combat/hud/DelayClickGuide.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "ui/framework/view3d/ParticleSystemUIComponent.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(DelayClickGuide, guideFX, uiPanel, background)

void DelayClickGuide::StartGuide(std::vector<Ref<Button>> ctrls, int highlight, float delay, bool force) {
    if (state != eState::Idle) return Debug::LogWarning("StartGuide: current state is not Idle");
    // Nulls go first, so that the check for an empty list also covers a list of nulls and the
    // clamp below has a valid range.
    std::erase(ctrls, nullptr);
    if (ctrls.empty()) return Debug::LogWarning("StartGuide: ctrls is empty");
    state = eState::Waiting;
    buttons = std::move(ctrls);
    // An index out of range picks the nearest end: 9 with two buttons gives the second.
    target = buttons[std::clamp(highlight, 0, int(buttons.size()) - 1)];
    secondsLeft = delay;
    isForced = force;
    GetSceneObject().SetActive(true);
    // The cover stays off during the countdown, and Play switches it on for a forced guide.
    SetCovering(false);
    if (isForced) return CoverTarget();
    for (const Ref<Button>& button : buttons) button->onClick.Add(this, &DelayClickGuide::ClearGuide);
}

void DelayClickGuide::CoverTarget() {
    const SceneObject& button = target->GetSceneObject();
    const Bounds bounds = GetWidgetBounds(button);
    // The bounds are local to the button, so their centre is converted to world space. The centred
    // pivot below then makes the area match the button.
    GetSceneObject().SetPosition(button.ToWorld(bounds.centre));
    auto* area = GetSceneObject().Get<Widget>();
    if (!area) return;
    area->SetPivot(Pivot::Center);
    area->SetSize(int(bounds.Size().x), int(bounds.Size().y));
    area->ResizeCollider();
}

void DelayClickGuide::OnFrame() {
    if (state != eState::Waiting || Paused) return;
    secondsLeft -= GetClock().delta;
    if (secondsLeft > 0) return;
    // The target can disappear during the countdown, and then there is nothing to point at.
    if (!target) return ClearGuide();
    state = eState::Playing;
    Play();
}

void DelayClickGuide::Play() {
    if (pointer) return Debug::LogWarning("Play: current is Playing");
    SetCovering(isForced);
    pointer =
        &SceneObject::Create(target->GetName() + "GuideFX", &target->GetSceneObject()).Add<ParticleSystemUIComponent>();
    pointer->fx = guideFX;
    if (uiPanel) pointer->panel = uiPanel;
    pointer->destroyOnStop = true;
    pointer->Play();
}

void DelayClickGuide::Stop() {
    // The member is emptied before the effect stops, so a second call does nothing.
    if (const Ref playing = std::exchange(pointer, nullptr)) playing->Stop();
}

void DelayClickGuide::OnClick() {
    // The click is passed on first, because ClearGuide drops the target.
    if (target) target->OnClick();
    else Debug::LogError("DelayClickGuide.OnClick: mCtrl is null");
    ClearGuide();
}

void DelayClickGuide::ClearGuide() {
    Stop();
    // Undoes the move made by CoverTarget, which only a forced guide makes.
    if (std::exchange(isForced, false)) GetSceneObject().SetLocalPosition(Vec3(0));
    for (const Ref<Button>& button : std::exchange(buttons, {})) {
        if (button) button->onClick.Remove(this, &DelayClickGuide::ClearGuide);
    }
    // Set before the object is switched off, so that OnDisabled finds the guide idle and doesn't
    // clear it again.
    state = eState::Idle;
    target = nullptr;
    SetCovering(false);
    GetSceneObject().SetActive(false);
}

void DelayClickGuide::OnDisabled() {
    if (state != eState::Idle) ClearGuide();
}

void DelayClickGuide::SetCovering(bool covering) {
    if (background) background->SetActive(covering);
    if (auto* area = GetSceneObject().Get<BoxCollider>()) area->SetEnabled(covering);
}

}  // namespace game
