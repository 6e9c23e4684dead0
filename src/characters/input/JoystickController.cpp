/*
 * Runs the on-screen joystick: a drag brings the base under the finger, then each frame the knob
 * follows the finger within a radius and its offset goes to the local player, and the end of the
 * drag puts both parts back. _IsPress ties these steps together, as OnFrame does nothing until
 * StartDrag has found a player. A shared instance lets other code ask whether the last touch
 * belongs to the joystick.
 */
#include "characters/input/JoystickController.h"

#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/input/TouchController.h"
#include "engine/base/Describe.h"
#include "engine/ui/events/UIEvents.h"
#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/UIRoot.h"

namespace game {

DESCRIBE_MEMBERS(JoystickController, MoveNavObject, EntiretyObject, BGSprites, DirectionNavSprites, RadiusSize,
                 OffsetLength)

static Global<Ref<JoystickController>> instance;

JoystickController* JoystickController::Instance() {
    return instance->Get();
}

bool JoystickController::IsTouchEnable() {
    const JoystickController* joystick = Instance();
    if (!joystick) return false;
    const auto* hud = dynamic_cast<Component*>(joystick->GetSceneObject().GetInParents<IMainMenuHud>());
    if (!hud) {
        LogError("mainMenu is null");
        return false;
    }
    const auto* panel = hud->GetSceneObject().GetInParents<Panel>();
    if (!joystick->IsActiveAndEnabled() || (panel && panel->GetAlpha() <= 0)) return false;
    // A button or a screen above the area keeps the touch for itself.
    return joystick->InTouched() && UIEvents::LastHit() == &joystick->GetSceneObject();
}

bool JoystickController::InTouched() const {
    const auto* area = GetSceneObject().Get<BoxCollider>();
    if (!area) return false;
    const Bounds bounds = area->GetBounds();
    // The area's own depth replaces that of the touch, so x and y alone decide.
    return bounds.Contains({Vec2(UIEvents::LastWorldPosition()), bounds.centre.z});
}

void JoystickController::OnCreated() {
    // The first joystick stays the shared one; a later one takes over if that is gone or about to
    // be destroyed.
    if (!Instance() || Instance()->GetSceneObject().IsDoomed()) *instance = this;
    _OriginalPos = Vec2(EntiretyObject->GetLocalPosition());
    ShowSprites(false);
}

void JoystickController::OnDragStart() {
    auto* touches = TouchController::Instance();
    if (!touches || touches->ActiveTouches().empty()) return;
    const TouchWrapper& touch = touches->ActiveTouches().front();
    StartDrag(touch.position, touch.deltaPosition);
}

void JoystickController::StartDrag(const Vec2& screenPosition, const Vec2& deltaPosition) {
    if (!_PlayerCtrl) _PlayerCtrl = PlayerManager::LocalPlayerController();
    if (!_PlayerCtrl) return LogError("joyControllerLogic playerCtrl = null");
    ShowSprites(true);
    EntiretyObject->SetPosition(UIRoot::ToWorld(screenPosition));
    // With a finger moving right and an OffsetLength of 3, the base lands 3 to the left of the
    // finger, so the knob leans right from the start.
    const Vec3 setBack(Normalize(deltaPosition) * OffsetLength, 0);
    EntiretyObject->SetLocalPosition(EntiretyObject->GetLocalPosition() - setBack);
    // Has to follow the moves of the base, since OnFrame measures the finger's offset from this
    // centre.
    _CenterPos = UIRoot::ToPixels(MoveNavObject->GetPosition());
    _IsPress = true;
}

void JoystickController::OnFrame() {
    if (!_IsPress) return;
    if (!_PlayerCtrl) return EndDrag();
    Vec2 offset = UIEvents::LastPosition() - _CenterPos;
    // Cuts the length but keeps the direction: (300, 400) is 500 long and becomes (156, 208) at a
    // radius of 260. The player gets this offset as it is, not scaled to 1.
    if (glm::length(offset) >= float(RadiusSize)) offset = Normalize(offset) * float(RadiusSize);
    MoveNavObject->SetLocalPosition({offset, 0});
    _PlayerCtrl->OnJoystickAxis({.XAxis = offset.x, .YAxis = offset.y});
}

void JoystickController::EndDrag() {
    // Forgotten so that the next drag looks up the local player anew.
    _PlayerCtrl = nullptr;
    _IsPress = false;
    if (EntiretyObject) EntiretyObject->SetLocalPosition({_OriginalPos, 0});
    if (MoveNavObject) MoveNavObject->SetLocalPosition(Vec3(0));
    ShowSprites(false);
}

void JoystickController::ShowSprites(bool shown) const {
    for (const Ref<Widget>& sprite : BGSprites) {
        if (sprite) sprite->SetAlpha(shown ? 0.9f : 0);
    }
    for (const Ref<Widget>& sprite : DirectionNavSprites) {
        if (sprite) sprite->SetAlpha(shown ? 1 : 0);
    }
}

}  // namespace game
