/*
 * Makes an object breakable by giving it a body, stats, a selectable and a cut in the navmesh, and
 * placing it on the enemy layer. When its stats report death, it plays the sound of its material,
 * shows the optional death effect, is destroyed and tells its listeners who the killer was.
 */
#include "characters/interaction/DestructibleComponent.h"

#include "characters/interaction/InteractableComponent.h"
#include "characters/navigation/NavmeshCut.h"
#include "characters/stats/DestructibleStatsComponent.h"
#include "engine/base/Describe.h"
#include "engine/scene/Layers.h"
#include "engine/stage/contacts/Body.h"
#include "engine/stage/contacts/Collider.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/audio/SoundEvents.h"
#include "shell/pools/ObjectManager.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

DESCRIBE_MEMBERS(DestructibleComponent, materialType, _deathPrefab)

static eSoundEvent BreakingSound(eDestructibleMaterialType material) {
    if (material == eDestructibleMaterialType::wood) return eSoundEvent::SFX_Interact_PropDestroy_Wood;
    if (material == eDestructibleMaterialType::stone) return eSoundEvent::SFX_Interact_PropDestroy_Stone;
    // Every material other than wood and stone sounds like clay.
    return eSoundEvent::SFX_Interact_PropDestroy_Clay;
}

void DestructibleComponent::OnCreated() {
    SceneObject& object = GetSceneObject();
    if (_deathPrefab) ObjectManager::Pool(*_deathPrefab, 0);
    object.GetOrAdd<Body>();
    object.GetOrAdd<DestructibleStatsComponent>().onDeath.Add(this, &DestructibleComponent::OnDeath);
    object.GetOrAdd<Selectable>();

    const auto* collider = object.Get<Collider>();
    if (!collider) {
        LogError("This destructible does not have a have a collider!");
        // Without a collider there are no bounds to cut out of the navmesh, so the object is
        // switched off and setup ends here.
        return object.SetActive(false);
    }
    auto& cut = object.GetOrAdd<NavmeshCut>();
    cut.isActive = true;
    // The cut takes the collider's bounds as they are at creation.
    cut.Cover(collider->GetBounds());
    object.SetLayer(FindLayer("Enemy"));
}

void DestructibleComponent::OnDeath(SceneObject* dead, SceneObject* killer, bool) {
    CorvaneAudio::PostEvent(BreakingSound(materialType), true, dead);
    if (_deathPrefab) {
        auto* effect = GameUtils::InstantiateThroughObjectManager(*_deathPrefab, dead->GetPosition(), Quat(1, 0, 0, 0));
        ObjectManager::DestroyManagedObject(effect, 3);
    }
    // The short delay keeps the object alive while the listeners of onDestroy run.
    Destroy(dead, 0.05f);
    onDestroy(killer);
}

}  // namespace game
