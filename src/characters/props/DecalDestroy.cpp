/*
 * Starts two independent countdowns on creation: the object's destruction after lifeTime seconds,
 * and a fade that lowers the material's opacity once per frame.
 */
#include "characters/props/DecalDestroy.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

namespace game {

DESCRIBE_MEMBERS(DecalDestroy, lifeTime)

constexpr float kFadeFrames = 400;

void DecalDestroy::OnCreated() {
    Destroy(&GetSceneObject(), lifeTime);
    StartTask(FadeOut(kFadeFrames));
}

Task DecalDestroy::FadeOut(float time) {
    for (float alpha = 1; alpha >= 0;) {
        // With 400 frames each step takes 0.0025; a time of zero or less makes the decal invisible
        // at once.
        alpha -= time > 0 ? 1 / time : 1;
        auto* renderer = GetSceneObject().Get<Renderer>();
        if (Material* material = renderer ? renderer->GetMaterial() : nullptr) {
            Colour colour = material->GetColour();
            colour.a = std::max(alpha, 0.f);
            material->SetColour(colour);
        }
        co_await NextFrame();
    }
}

}  // namespace game
