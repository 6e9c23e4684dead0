/*
 * Lifts chosen controls above a darkened screen for as long as the set is on the screen stack.
 * Create and AddControls only record what is wanted; OnAddToStack raises the controls through a
 * UITemporaryPanel, so that a control added afterwards stays where it is. OnRemoveFromStack undoes
 * this with PutBack and then destroys the set.
 */
#include "dungeon/hud/tutorial/TutorialControlSet.h"

#include "dungeon/hud/tutorial/TutorialInstructionsUI.h"
#include "dungeon/hud/tutorial/TutorialPointerUI.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Widget.h"
#include "shell/hierarchy/UIHierarchyHelper.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(TutorialControlSet)

TutorialControlSet& TutorialControlSet::Create(float blockerAlpha, float fadeInTime) {
    auto& controls = SceneObject::Create("TutorialControlSet").Add<TutorialControlSet>();
    controls._desiredBlockerAlpha = blockerAlpha;
    controls._fadeInTime = fadeInTime;
    return controls;
}

void TutorialControlSet::AddControls(const std::vector<SceneObject*>& objects) {
    std::ranges::copy_if(objects, std::back_inserter(_controls), [](const SceneObject* object) { return object; });
}

bool TutorialControlSet::CanAutoBackstack() const {
    return !GetInput().WentDown(Key::Escape);
}

static void Darken(const SceneObject& blocker, float alpha) {
    // The template fades in by itself, to an opacity of its own.
    for (auto* fade : blocker.GetAllBelow<TweenAlpha>(Search::All)) fade->SetEnabled(false);
    if (auto* shade = blocker.GetBelow<Widget>(Search::All)) shade->SetAlpha(alpha);
}

/// Only instructions and pointers fade in; the controls of other screens are already visible.
static std::vector<Ref<Rectangle>> FindWhatFadesIn(const std::vector<Ref<SceneObject>>& controls) {
    std::vector<Ref<Rectangle>> found;
    for (const Ref<SceneObject>& control : controls) {
        // Only the listed object itself is examined, but if it qualifies, all rectangles below it
        // fade.
        if (!control || (!control->Get<TutorialInstructionsUI>() && !control->Get<TutorialPointerUI>())) continue;
        for (Rectangle* part : control->GetAllBelow<Rectangle>(Search::All)) found.emplace_back(part);
    }
    return found;
}

static void SetAlphas(const std::vector<Ref<Rectangle>>& parts, float alpha) {
    for (const Ref<Rectangle>& part : parts) {
        // The fade spans many frames, in which a part may be destroyed.
        if (part) part->SetAlpha(alpha);
    }
}

Task TutorialControlSet::OnAddToStack() {
    auto* ui = UIHierarchyHelper::Instance();
    const auto* stack = UIStack::Instance();
    _tempPanel = UITemporaryPanel::CreateTemporaryPanel();
    // The panel is null exactly when there is no UIHierarchyHelper, so this also guards the use of
    // `ui` below.
    if (!_tempPanel) co_return;

    if (stack && stack->inputBlockerTemplate)
        _inputBlocker = ui->LoadAndPlace(*stack->inputBlockerTemplate, eUIType::None, ScreenSide::Center);
    if (_inputBlocker) Darken(*_inputBlocker, _desiredBlockerAlpha);
    // The blocker goes first, because each child lies above the previous one: it gets depth 101,
    // the controls 102, 103 and so on.
    _tempPanel->AddChild(_inputBlocker.Get());
    for (const Ref<SceneObject>& control : _controls) _tempPanel->AddChild(control.Get());

    const std::vector<Ref<Rectangle>> fading = FindWhatFadesIn(_controls);
    if (fading.empty()) co_return;
    // With a fade of 1 second and frames of 0.05, the alphas are 0, 0.05, 0.1 and so on. A fade of
    // 0 skips the loop, and with it the division.
    for (float passed = 0; passed < _fadeInTime; passed += GetClock().delta) {
        SetAlphas(fading, passed / _fadeInTime);
        co_await NextFrame();
    }
    // The loop ends before it reaches full opacity.
    SetAlphas(fading, 1);
}

void TutorialControlSet::PutBack() {
    // This can run twice, on leaving the stack and on destruction; Dispose ignores the second
    // call.
    if (_tempPanel) _tempPanel->Dispose();
    if (_inputBlocker) Destroy(_inputBlocker.Get());
}

Task TutorialControlSet::OnRemoveFromStack() {
    PutBack();
    Destroy(&GetSceneObject());
    co_return;
}

}  // namespace game
