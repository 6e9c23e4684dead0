/*
 * Tutorial steps that darken the screen, lift chosen controls above the dark, point at them and
 * explain them, and a trigger that reports progress to telemetry. A step locks the UI stack on
 * entering, waits one update, then builds a control set from controls, pointers and the text
 * window and puts it on the stack. Cleanup takes all this back and finishes the step. The
 * universal step adds marked meshes and listeners that finish it on a tap. All steps share one
 * text window, and the one that used it last is kept in a global.
 */
#include "dungeon/actions/TutorialActions.h"

#include "characters/input/SelectionLogic.h"
#include "dungeon/hud/tutorial/TutorialInstructionsUI.h"
#include "dungeon/hud/tutorial/TutorialPointerUI.h"
#include "engine/base/Describe.h"
#include "engine/stage/animation/Animator.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/stage/contacts/Cast.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/events/Input.h"
#include "engine/ui/motion/TweenKinds.h"
#include "engine/ui/widgets/Widget.h"
#include "engine/ui/widgets/WidgetBounds.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/events/CorvaneTelemetry.h"
#include "shell/util/text/StringUtils.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ScreenItem, screenType, elementType, slot, modelID)
DESCRIBE_MEMBERS(HighlightListItem, type, hudElement, screenItem, gameObjectName, attachArrow, isTweenStart, isTweenEnd,
                 animationType, CompleteOnClick)
DESCRIBE_MEMBERS(CORVANE_TutorialHighlight, highlightedItems, textToDisplay, canDismiss, side, offset, narrow,
                 blockerAlpha, fadeInTime, tweenPointer, tweenDuration, tweenDelay, tweenMethod, tweenStyle)
DESCRIBE_MEMBERS(CORVANE_UniversalTutorialHighlight, HighlightTemplate)
DESCRIBE_MEMBERS(UniversalTutotialHighlightMeshClickListener)
DESCRIBE_MEMBERS(CORVANE_BITrigger, BiID)

/// The step whose text is shown: there is one window for all.
static Global<Ref<CORVANE_TutorialHighlight>> explaining;

void CORVANE_TutorialHighlight::OnEnter() {
    // The same action object is used when the state is entered again; without the reset, Cleanup
    // would return at once and leave the stack locked.
    _wasCleared = false;
    _numberOfFrames = 0;
    if (auto* stack = UIStack::Instance()) {
        stack->InterruptExitStack();
        stack->IsLocked = true;
    }
}

void CORVANE_TutorialHighlight::OnUpdate() {
    // A new screen's objects exist from its second frame on.
    if (_numberOfFrames++ == 0) return;
    if (!_tutorialSet) Highlight();
}

void CORVANE_TutorialHighlight::Highlight() {
    auto* stack = UIStack::Instance();
    if (!stack) return;
    // The arrows remain if the player has closed the controls with the back key.
    for (const auto& arrow : _arrows) Destroy(arrow.Get());
    _arrows.clear();

    // Kept apart so that pointers and text are added after all the controls and lie above them.
    std::vector<SceneObject*> controls;
    std::vector<SceneObject*> onTop;
    // Without an item marked as start or end, the travelling pointer uses the origin for it.
    Vec3 start{0};
    Vec3 end{0};
    for (const HighlightListItem& item : highlightedItems) {
        if (item.type == eHighlightType::HUD) {
            stack->ExitStack(false);
        } else if (item.type == eHighlightType::GameObjectString) {
            if (auto* control = SceneObject::FindInScene(item.gameObjectName)) controls.push_back(control);
        }
        // An arrow belongs to the latest control found so far. As long as there is none, there is
        // nothing to point at.
        if (!item.attachArrow || controls.empty()) continue;
        const SceneObject& latest = *controls.back();
        // Items marked as start or end only lend their position and get no pointer of their own.
        // If both are set, start wins.
        if (item.isTweenStart) start = latest.GetPosition();
        else if (item.isTweenEnd) end = latest.GetPosition();
        else onTop.push_back(AddPointerAt(latest, item.animationType));
    }
    if (tweenPointer) onTop.push_back(AddTravellingPointer(start, end));
    if (!textToDisplay.empty()) ShowText();
    // Otherwise the darkened area would cover it.
    if (auto* text = TutorialInstructionsUI::Current()) onTop.push_back(&text->GetSceneObject());

    _tutorialSet = &TutorialControlSet::Create(blockerAlpha, fadeInTime);
    _tutorialSet->AddControls(controls);
    _tutorialSet->AddControls(onTop);
    // The step's own set must not count as another screen, which would end the step. So it stops
    // listening while it stacks the set, and starts again afterwards.
    stack->onEnstack.Remove(this, &CORVANE_TutorialHighlight::OnEnstack);
    stack->EnStack(*_tutorialSet, false);
    // Showing the instructions has ended the previous step, which has unlocked the stack.
    stack->IsLocked = true;
    stack->onEnstack.Add(this, &CORVANE_TutorialHighlight::OnEnstack);
}

SceneObject* CORVANE_TutorialHighlight::AddPointer() {
    auto* ui = UIHierarchyHelper::Instance();
    SceneObject* pointer = ui ? ui->LoadAndPlace("UI/GlobalUI_Elements/UI_FTEHandPointer", eUIType::NewPanel) : nullptr;
    // Remembered so that Cleanup, or a second Highlight, can destroy it.
    if (pointer) _arrows.emplace_back(pointer);
    return pointer;
}

SceneObject* CORVANE_TutorialHighlight::AddPointerAt(const SceneObject& control, eHighlightAnimation motion) {
    CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Pix_SparkleButton);
    SceneObject* pointer = AddPointer();
    if (!pointer) return nullptr;
    // The animator picks the motion by a number: the enum value times the step, so 0 gives 0 and 2
    // gives twice kMotionStep.
    if (auto* animator = pointer->GetBelow<Animator>(Search::All))
        animator->SetFloat(TutorialPointerUI::kMotion, static_cast<float>(motion) * TutorialPointerUI::kMotionStep);
    // The centre is in the control's own space and must be converted. The control's position alone
    // wouldn't do, as its pivot needn't be in the middle.
    pointer->SetPosition(control.ToWorld(GetWidgetBounds(control).centre));
    return pointer;
}

SceneObject* CORVANE_TutorialHighlight::AddTravellingPointer(const Vec3& start, const Vec3& end) {
    SceneObject* pointer = AddPointer();
    if (!pointer) return nullptr;
    auto& trip = pointer->Add<TweenPosition>();
    // Start and end were read as world positions, and the pointer has a different parent from the
    // controls.
    trip.inWorld = true;
    trip.from = start;
    trip.to = end;
    trip.duration = tweenDuration;
    trip.delay = tweenDelay;
    trip.ease = tweenMethod;
    trip.replay = tweenStyle;
    trip.ResetToBeginning();
    trip.PlayForward();
    return pointer;
}

void CORVANE_TutorialHighlight::ShowText() {
    *explaining = this;
    // If another step's text is showing, this call runs that step's Cleanup. The global already
    // names this step by then, so the other one doesn't hide the window it has just lost.
    TutorialInstructionsUI::ShowInstructions(StringUtils::ReplaceTokens(textToDisplay), side, offset, narrow,
                                             canDismiss, {this, [this] { Cleanup(); }});
}

void CORVANE_TutorialHighlight::Cleanup() {
    // Several ways lead here, such as a dismissal or another step's text. The exchange returns the
    // old value: false on the first call, which goes on, and true on later ones, which would
    // otherwise unlock a stack that another step has locked.
    if (std::exchange(_wasCleared, true)) return;
    if (auto* stack = UIStack::Instance()) {
        stack->IsLocked = false;
        stack->onEnstack.Remove(this, &CORVANE_TutorialHighlight::OnEnstack);
        // Another screen may lie over it by now.
        if (_tutorialSet && stack->IsStacked(*_tutorialSet)) stack->Destack(*_tutorialSet);
    }
    // Ends the sound that AddPointerAt has started.
    if (!_arrows.empty()) CorvaneAudio::PostEvent(eSoundEvent::SFX_UI_Pix_SparkleButton, false);
    for (const auto& arrow : _arrows) Destroy(arrow.Get());
    _arrows.clear();
    _tutorialSet = nullptr;
    constexpr float kFadeOutTime = 10;
    if (*explaining == this) TutorialInstructionsUI::HideInstructions(kFadeOutTime);
    Finish();
}

// This is SelectionLogic's own list, not a copy: what is added or cleared here directly changes
// what the player can tap.
std::vector<Ref<SceneObject>>& CORVANE_UniversalTutorialHighlight::HighlightedMeshGameObjects() {
    return SelectionLogic::HighlightedObjects();
}

void CORVANE_UniversalTutorialHighlight::OnEnter() {
    CORVANE_TutorialHighlight::OnEnter();
    for (const HighlightListItem& item : highlightedItems) {
        SceneObject* target = SceneObject::FindInScene(item.gameObjectName);
        if (!target) continue;
        // Comes before the check of the type, so controls can complete the step too, not only
        // meshes.
        if (item.CompleteOnClick) CreateClickListener(*target);
        if (item.type != eHighlightType::MeshGameObjectString) continue;
        HighlightedMeshGameObjects().emplace_back(target);
        // The target is already in the list: without a template it lacks a marker, but can still
        // be tapped.
        if (!HighlightTemplate) continue;
        SceneObject& marker = Clone(*HighlightTemplate);
        marker.SetPosition(target->GetPosition());
        // No rotation: the marker keeps upright however its target is turned.
        marker.SetRotation(Quat(1, 0, 0, 0));
        highlights.emplace_back(&marker);
    }
}

void CORVANE_UniversalTutorialHighlight::CreateClickListener(SceneObject& target) {
    const auto listen = [&](Component& listener, Delegate<void()>& onClick) {
        clickListeners.emplace_back(&listener);
        // The listener is held by a Ref, and destroyed before Finish, so that one tap completes
        // the step once.
        onClick.Add(this, [this, listener = Ref(&listener)] {
            Destroy(listener.Get());
            Finish();
        });
    };
    // A widget on the object or below it means a control of the UI, which gets its clicks as
    // events. Anything else is a mesh, for which touches have to be tested with a ray.
    if (target.GetBelow<Widget>(Search::All)) {
        auto& trigger = target.Add<EventTrigger>();
        listen(trigger, trigger.onClick);
    } else {
        auto& listener = target.Add<UniversalTutotialHighlightMeshClickListener>();
        listen(listener, listener.OnMeshClick);
    }
}

void CORVANE_UniversalTutorialHighlight::OnExit() {
    CORVANE_TutorialHighlight::OnExit();
    ClearMeshHighlights();
}

void CORVANE_UniversalTutorialHighlight::ClearMeshHighlights() {
    HighlightedMeshGameObjects().clear();
    for (const auto& marker : highlights) Destroy(marker.Get());
    highlights.clear();
    // One tap finishes the step, so the listeners of the other items are still there and have to
    // be removed.
    for (const auto& listener : clickListeners) Destroy(listener.Get());
    clickListeners.clear();
}

// A click needs the same finger to go down and come up on the object. If finger 1 starts on it,
// slides off and is lifted elsewhere, the press is forgotten without a click; so is a cancelled
// touch. Other fingers don't disturb the press unless they go down on the object too, as the
// latest one counts.
void UniversalTutotialHighlightMeshClickListener::OnFrame() {
    for (const Touch& touch : GetInput().GetTouches()) {
        if (touch.phase == TouchPhase::Began && IsTouched(touch.position)) _pressingFinger = touch.finger;
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Canceled) continue;
        if (_pressingFinger != touch.finger) continue;
        _pressingFinger.reset();
        if (touch.phase == TouchPhase::Ended && IsTouched(touch.position)) OnMeshClick();
    }
}

bool UniversalTutotialHighlightMeshClickListener::IsTouched(const Vec2& screenPosition) const {
    const Camera* camera = Camera::GetMain();
    if (!camera) return false;
    const Ray ray = camera->GetScreenRay(screenPosition);
    return std::ranges::any_of(GetSceneObject().GetAllBelow<Collider>(), [&](Collider* collider) {
        // The cast sees this collider only, so objects in front of it don't block the tap.
        return Cast{.ray = ray, .only = collider}.FindFirst().has_value();
    });
}

void CORVANE_BITrigger::SendBiID(const std::string& biID) {
    // A trigger without an id is allowed and reports nothing.
    if (biID.empty()) return;
    CorvaneTelemetry::PostEvent(CorvaneTelemetry::eTelemetryEvents::TUTORIAL, 1, Table{{"biID", biID}});
}

}  // namespace game
