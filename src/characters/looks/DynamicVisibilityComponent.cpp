/*
 * Fades a renderer by swapping its materials for transparent copies, made once at creation, and
 * scaling their opacity. A single fade time moves down in FadeOut and up in FadeIn, so a fade can
 * turn back halfway. The originals return once the fade time is full again.
 */
#include "characters/looks/DynamicVisibilityComponent.h"

#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"

namespace game {

DESCRIBE_MEMBERS(DynamicVisibilityComponent)

void DynamicVisibilityComponent::OnCreated() {
    renderer = GetSceneObject().Get<Renderer>();
    if (!renderer) return;
    _sharedMaterialsOriginal = renderer->sharedMaterials;
    for (const Ref<Material>& original : _sharedMaterialsOriginal) {
        Material* copy = original ? &original->Copy(original->GetName()) : nullptr;
        if (copy) copy->shaderName = "Corvane/Unlit/VertexColorLM_Alpha";
        // A missing material still gets an entry, because ShowOpacity uses one index for both
        // lists.
        _sharedMaterialsTransparent.push_back(copy);
    }
}

void DynamicVisibilityComponent::OnDestroyed() {
    for (const Ref<Material>& copy : _sharedMaterialsTransparent) {
        if (copy) Destroy(copy.Get());
    }
}

void DynamicVisibilityComponent::FadeOut() {
    // Recorded even when there is nothing left to fade.
    _fadeOutFrameCount = GetClock().frame;
    if (!renderer || _sharedMaterialsOriginal.empty() || _currentFadeTime == 0) return;
    renderer->sharedMaterials = _sharedMaterialsTransparent;
    _currentFadeTime = MoveTowards(_currentFadeTime, 0, GetClock().delta);
    ShowOpacity();
}

bool DynamicVisibilityComponent::FadeIn() {
    if (!renderer || _currentFadeTime == _fadeTime) return false;
    _currentFadeTime = MoveTowards(_currentFadeTime, _fadeTime, GetClock().delta);
    if (_currentFadeTime < _fadeTime) {
        ShowOpacity();
        return false;
    }
    renderer->sharedMaterials = _sharedMaterialsOriginal;
    return true;
}

void DynamicVisibilityComponent::ShowOpacity() {
    // Halfway, at 0.15 of 0.3 seconds, the factor is 0.7, so an original alpha of 0.8 shows as
    // 0.56.
    const float factor = Lerp(_minAlpha, 1, _currentFadeTime / _fadeTime);
    for (size_t i = 0; i < _sharedMaterialsOriginal.size(); ++i) {
        if (!_sharedMaterialsOriginal[i]) continue;
        Colour colour = _sharedMaterialsOriginal[i]->GetColour();
        colour.a *= factor;
        _sharedMaterialsTransparent[i]->SetColour(colour);
    }
}

}  // namespace game
