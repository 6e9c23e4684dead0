/*
 * Show and Hide merely set flags; OnFrame moves the opacity towards the wanted value and writes it
 * to the material. Show also cancels a pending Hide.
 */
#include "characters/props/SelfSelectReticleComponent.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/stage/looks/Material.h"

namespace game {

DESCRIBE_MEMBERS(SelfSelectReticleComponent, projector, speed, Show, Hide)

void SelfSelectReticleComponent::OnCreated() {
    if (!projector || !projector->material) return;
    // A copy of its own keeps the fade from altering other users of the material; OnDestroyed
    // removes it.
    _projectorMaterialInstance = &projector->material->Copy(projector->material->GetName());
    projector->material = _projectorMaterialInstance;
}

void SelfSelectReticleComponent::OnDestroyed() {
    Destroy(_projectorMaterialInstance.Get());
}

void SelfSelectReticleComponent::Show() {
    GetSceneObject().SetActive(true);
    _shouldShow = true;
    _shouldHide = false;
}

void SelfSelectReticleComponent::OnFrame() {
    _alpha = MoveTowards(_alpha, _shouldShow ? 1.f : 0.f, GetClock().delta * speed);
    if (!_shouldShow && _alpha == 0) GetSceneObject().SetActive(false);
    // Clearing both flags here makes the next frame start the fade out.
    if (_shouldHide && _alpha >= 1) _shouldShow = _shouldHide = false;
    if (_projectorMaterialInstance) _projectorMaterialInstance->SetColour({1, 1, 1, _alpha});
}

}  // namespace game
