/*
 * Fades a list of objects through the alpha of their first material, with one direction shared by
 * the whole list. Show and Hide set the direction, and Update moves the alpha by the elapsed
 * seconds, so a full fade takes one second. The caller has to pass the same objects to these
 * methods, as none are kept here.
 */
#include "combat/tree/StageIndicators.h"

#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

static Material* MaterialOf(const SceneObject& indicator) {
    const auto* renderer = indicator.Get<Renderer>();
    return renderer && !renderer->sharedMaterials.empty() ? renderer->sharedMaterials[0].Get() : nullptr;
}

static void SetAlpha(const SceneObject& indicator, float alpha) {
    Material* material = MaterialOf(indicator);
    if (!material) return;
    Colour colour = material->GetColour();
    colour.a = Clamp01(alpha);
    material->SetColour(colour);
}

void StageIndicators::Show(const Objects& indicators) {
    // A repeated call must not set the alpha back to 0 in the middle of the fade.
    if (direction > 0) return;
    direction = 1;
    for (const Ref<SceneObject>& indicator : indicators) {
        if (!indicator) continue;
        indicator->SetActive(true);
        SetAlpha(*indicator, 0);
    }
}

void StageIndicators::Hide(const Objects& indicators) {
    if (direction < 0) return;
    for (const Ref<SceneObject>& indicator : indicators) {
        if (!indicator || !indicator->IsActive()) continue;
        SetAlpha(*indicator, 1);
        // Set only if an active object was found, so hiding what is already hidden starts no fade.
        direction = -1;
    }
}

void StageIndicators::Update(const Objects& indicators, float seconds) {
    if (direction == 0) return;
    bool isFading = false;
    for (const Ref<SceneObject>& indicator : indicators) {
        if (!indicator || !indicator->IsActive()) continue;
        const Material* material = MaterialOf(*indicator);
        // The unclamped value decides whether the fade is done: 0.98 + 0.05 gives 1.03, which is
        // stored as 1 and counts as finished.
        const float alpha = (material ? material->GetColour().a : 0) + direction * seconds;
        SetAlpha(*indicator, alpha);
        if (alpha <= 0) indicator->SetActive(false);
        else isFading |= alpha < 1;
    }
    if (!isFading) direction = 0;
}

}  // namespace game
