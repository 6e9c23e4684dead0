/*
 * Keeps the ground markers for walking, created once by Create and then shown, moved and hidden in
 * place. Walk requests go through ShowMoveTarget or ShowMoveFailed, which note the time; Update
 * compares these times with the clock to play the landing effect and to end the failure marker. A
 * marker that is null is skipped, so calls before Create or after Hide do no harm.
 */
#include "characters/control/PlayerReticles.h"

#include "characters/props/MoveReticleComponent.h"
#include "characters/props/SelfSelectReticleComponent.h"
#include "engine/frame/Clock.h"
#include "shell/pools/FXPoolable.h"
#include "shell/pools/ObjectManager.h"

namespace game {

namespace {

/// The delay of the walk marker's landing effect, in seconds.
constexpr double kLandingDelay = 0.05;

bool IsShown(const Ref<SceneObject>& marker) {
    return marker && marker->IsActive();
}

/// Starts or ends the marker's effect, too.
void SetMarkerShown(const Ref<SceneObject>& marker, bool shown) {
    // A marker already in the wanted state is left alone, so moving a visible marker doesn't
    // restart its effect.
    if (!marker || marker->IsActive() == shown) return;
    auto* effect = marker->Get<FXPoolable>();
    // The effect is ended while the marker is still active, and started only once it is active
    // again.
    if (effect && !shown) effect->OnPoolDeactivate();
    marker->SetActive(shown);
    if (effect && shown) effect->OnPoolActivate();
}

void ShowAt(const Ref<SceneObject>& marker, const Vec3& position) {
    marker->SetPosition(position);
    SetMarkerShown(marker, true);
}

/// Creates a hidden marker, which is a child of the player until the scene gives it another parent.
SceneObject* MakeMarker(const std::string& name, SceneObject& player) {
    const SceneObject* prefab = ObjectManager::SafeLoadPrefab("Bundles/VFX/ReticleFX/" + name);
    if (!prefab) return nullptr;
    SceneObject& marker = Clone(*prefab, &player);
    marker.SetActive(false);
    return &marker;
}

}  // namespace

void PlayerReticles::Create(SceneObject& player, bool withDirection) {
    _moveReticle = MakeMarker("Reticle_TargetLocation", player);
    _moveDrop = MakeMarker("Reticle_TargetLocation_Drop_New", player);
    if (withDirection) _moveDirection = MakeMarker("Reticle_TargetDirection", player);
    _selfSelectReticle = MakeMarker("Reticle_TargetPlayer", player);
    // The self-selection marker is the only one that is active from the start.
    if (_selfSelectReticle) ShowAt(_selfSelectReticle, player.GetPosition());
    _moveFailedReticle = MakeMarker("Reticle_MoveFailed", player);
}

void PlayerReticles::SetParents(SceneObject& player) {
    for (const auto& marker : {_moveReticle, _moveDrop, _selfSelectReticle, _moveFailedReticle}) {
        if (marker) marker->SetParent(player.GetParent());
    }
    if (!_moveDirection) return;
    _moveDirection->SetParent(&player);
    // The arrow is moved onto the player's origin, wherever it was under its former parent.
    _moveDirection->SetLocalPosition(Vec3(0));
}

void PlayerReticles::Hide() {
    // Pointers to the members, because each reference is also cleared; a list of copies would
    // leave the members set.
    for (auto* marker : {&_moveReticle, &_moveDrop, &_selfSelectReticle, &_moveFailedReticle}) {
        SetMarkerShown(*marker, false);
        *marker = nullptr;
    }
}

void PlayerReticles::ShowMoveTarget(const std::optional<Vec3>& target) {
    if (!_moveReticle) return;
    if (target) {
        // Each new target restarts the landing delay: after a target at 10.00 s, the landing
        // effect waits until the clock is past 10.05 s.
        _lastMoveUpdate = GetClock().time;
        ShowAt(_moveReticle, *target);
    } else {
        SetMarkerShown(_moveReticle, false);
        SetMarkerShown(_moveDrop, false);
    }
}

void PlayerReticles::SetMoveScale(float scale) {
    if (auto* reticle = _moveReticle ? _moveReticle->Get<MoveReticleComponent>() : nullptr)
        reticle->CreatureScale = scale;
}

void PlayerReticles::ShowMoveFailed() {
    if (!_moveFailedReticle || !_moveReticle) return;
    ShowMoveTarget(std::nullopt);
    _lastMoveFailedUpdate = GetClock().time;
    // The walk marker is hidden by now, but still holds the position of the refused target.
    ShowAt(_moveFailedReticle, _moveReticle->GetPosition());
}

void PlayerReticles::ShowSelf(SceneObject& player) {
    if (!_selfSelectReticle) return;
    _selfSelectReticle->SetPosition(player.GetPosition());
    // As a child, the marker moves along with the player.
    _selfSelectReticle->SetParent(&player);
    if (auto* reticle = _selfSelectReticle->Get<SelfSelectReticleComponent>()) reticle->Show();
}

void PlayerReticles::HideSelf() {
    if (auto* reticle = _selfSelectReticle ? _selfSelectReticle->Get<SelfSelectReticleComponent>() : nullptr)
        reticle->Hide();
}

void PlayerReticles::ShowDirection() {
    if (_moveDirection) _moveDirection->SetActive(true);
}

void PlayerReticles::Update(bool hasMoveTarget) {
    const double now = GetClock().time;
    // This also proves that _moveReticle isn't null, which the branch below relies on.
    const bool hasSettled = IsShown(_moveReticle) && _lastMoveUpdate + kLandingDelay < now;
    if (!hasMoveTarget) ShowMoveTarget(std::nullopt);
    else if (_moveDrop && hasSettled && !IsShown(_moveFailedReticle)) ShowAt(_moveDrop, _moveReticle->GetPosition());

    if (now - _lastMoveFailedUpdate > MOVE_RETICLE_LINGER_TIME) SetMarkerShown(_moveFailedReticle, false);
}

}  // namespace game
