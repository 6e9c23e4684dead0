/*
 * Borrows an effect by name from the pool, hangs it below the component's object and hands it back
 * with its old sorting order. The base class sets the pace: its Play calls Take and adds a
 * SetSortingOrder, and its End calls GiveBack.
 */
#include "ui/framework/view3d/ParticleSystemComponent.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "render/particles/PSPoolManager.h"
#include "ui/framework/view3d/SetSortingOrder.h"

namespace game {

DESCRIBE_MEMBERS(ParticleSystemComponent, fxName)

ParticleSystem* ParticleSystemComponent::Take() {
    PSPoolManager* pools = PSPoolManager::Instance();
    ParticleSystem* effect = pools ? pools->Use(fxName) : nullptr;
    if (!effect) {
        QZ::Debug::LogError("ParticleSystemComponent.Play: fx not found, {0}", fxName);
        return nullptr;
    }
    SceneObject& object = effect->GetSceneObject();
    // Read now, because Play writes the panel's order over it as soon as Take returns.
    mOriginSortingOrder = object.Get<ParticleRenderer>()->sortingOrder;
    object.SetParent(&GetSceneObject());
    // The reset comes after SetParent, since these values are relative to the new parent.
    object.SetLocalPosition(Vec3(0));
    object.SetLocalAngles(Vec3(0));
    object.SetLocalScale(Vec3(1));
    PSExtensionMethods::EnableEmission(*effect, true);
    return effect;
}

void ParticleSystemComponent::GiveBack(ParticleSystem& effect) {
    SceneObject& object = effect.GetSceneObject();
    // Play adds one only when it has a panel.
    if (auto* order = object.Get<SetSortingOrder>()) {
        Destroy(order);
        // Restored here, since SetSortingOrder leaves out hidden renderers: the effect's next user would get this
        // panel's order.
        for (auto* renderer : object.GetAllBelow<ParticleRenderer>(Search::All))
            renderer->sortingOrder = mOriginSortingOrder;
    }
    if (PSPoolManager* pools = PSPoolManager::Instance()) pools->Recycle(effect);
}

void ParticleSystemComponent::OnFrame() {
    if (mFX && mFX->IsStopped()) End();
}

}  // namespace game
