/*
 * Runs a small stage for one model: places it in the world, connects its camera to a widget, and
 * turns or shrinks the model. Enabling moves the stage to its place and starts the picture;
 * disabling ends the picture but keeps the place. OnFrame fits a new model once, and the late
 * frame corrects the stage's scale. Drags and clicks arrive through the widget's listener.
 */
#include "characters/views/CharacterView.h"

#include "characters/moves/MoveController.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventListener.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(CharacterView, lobbyCamera, characterRegion, ScaleCharacter, smoothSpeed)

static constexpr float kSpacing = 100;
/// The view at each position along the x axis. Positions are reused, since floats are too imprecise for a close-up far
/// from the origin.
static Global<std::vector<Ref<CharacterView>>> places;

void CharacterView::OnCreated() {
    // The reference of a destroyed view reads as null, which frees its place. If views 0, 1 and 2
    // exist and 1 is destroyed, the next view gets offset 1 and stands at x = 100.
    auto free = std::ranges::find_if(*places, [](const auto& view) { return !view; });
    if (free == places->end()) free = places->emplace(free);
    *free = this;
    offset = static_cast<int>(free - places->begin());
}

void CharacterView::OnEnabled() {
    GetSceneObject().SetPosition({static_cast<float>(offset) * kSpacing, 0, 0});
    KeepWorldScale();
    Connect();
}

void CharacterView::KeepWorldScale() {
    const SceneObject* parent = GetSceneObject().GetParent();
    const Vec3 scale = parent ? parent->GetScale() : Vec3(1);
    // A scale of 0 has no inverse, so the last local scale stays. Otherwise a parent at 0.5 gives
    // this object 2, and the product is 1.
    if (scale.x <= 0 || scale.y <= 0 || scale.z <= 0) return;
    if (GetSceneObject().GetLocalScale() != 1.f / scale) GetSceneObject().SetLocalScale(1.f / scale);
}

void CharacterView::SetConnectorTexture(TextureWidget* widget) {
    // Disconnect finds the listener through the old widget, so it must run before the assignment.
    if (mConnectorTexture != widget) Disconnect();
    mConnectorTexture = widget;
    Connect();
}

void CharacterView::Connect() {
    if (!mConnectorTexture) return lobbyCamera->SetEnabled(false);
    picture.Connect(*lobbyCamera, *mConnectorTexture, GetPictureSize());
    // The picture is connected on every call because the size may differ, but the handlers are
    // added only on the first call after a Disconnect.
    if (std::exchange(mConnected, true)) return;
    EventListener& listener = EventListener::Get(mConnectorTexture->GetSceneObject());
    listener.onClick.Add(this, &CharacterView::OnWidgetClick);
    listener.onDrag.Add(this, &CharacterView::OnWidgetDrag);
}

void CharacterView::Disconnect() {
    picture.Disconnect();
    const bool wasConnected = std::exchange(mConnected, false);
    auto* listener =
        wasConnected && mConnectorTexture ? mConnectorTexture->GetSceneObject().Get<EventListener>() : nullptr;
    if (!listener) return;
    listener->onClick.Remove(this, &CharacterView::OnWidgetClick);
    listener->onDrag.Remove(this, &CharacterView::OnWidgetDrag);
}

void CharacterView::SetCharRotation(float x, float y, float z) {
    if (mCurrent) mCurrent->GetSceneObject().SetLocalAngles({x, y, z});
}

void CharacterView::SetCameraMode(float size, bool orthographic) {
    lobbyCamera->isOrthographic = orthographic;
    if (orthographic) {
        lobbyCamera->orthographicSize = size;
        return;
    }
    lobbyCamera->fieldOfView = size;
    lobbyCamera->nearPlane = 0.01f;
    lobbyCamera->farPlane = 5;
}

bool CharacterView::PlayMoveState(SceneObject* character, CombatantMoveState state) {
    auto* moves = character ? character->Get<MoveController>() : nullptr;
    if (!moves) return false;
    // A new model is about to begin its lobby idles, which would replace this state.
    UIBuddy3DModelCreater::SetNeedToTransitionToIdle(character, false);
    moves->Initialize();
    moves->TransitionTo(state);
    return true;
}

void CharacterView::OnWidgetDrag(SceneObject&, Vec2 delta) {
    SceneObject* character = CurrentCharacter();
    if (!character) return;
    // At a smoothSpeed of 15, a drag of 100 pixels in a frame of 0.02 s gives -15 * 100 * 0.02 =
    // -30 degrees.
    const float degrees = -smoothSpeed * delta.x * GetClock().delta;
    character->SetLocalRotation(character->GetLocalRotation() * AngleAxis(degrees, worldUp));
}

void CharacterView::OnFrame() {
    if (!ScaleCharacter || mScaled || !CurrentCharacter()) return;
    DoScaleCharacter();
    mScaled = true;
}

void CharacterView::DoScaleCharacter() {
    const auto* capsule = CurrentCharacter()->Get<CapsuleCollider>();
    if (!capsule) return;
    // A capsule along z lies flat, so its top, centre.y + radius, counts as its height. One along
    // x is compared with the region's width instead. A height of 3.2 against a limit of 2.5 gives
    // a scale of 0.78125; a model that fits gets 1.
    const float size = capsule->direction == Axis::Z ? capsule->centre.y + capsule->radius : capsule->height;
    const float limit = capsule->direction == Axis::X ? characterRegion.x : characterRegion.y;
    // Set, not multiplied: a slot that is shown again must not shrink further each time.
    mCurrent->m_CharacterContainer->SetLocalScale(Vec3(size > limit ? limit / size : 1));
}

}  // namespace game
