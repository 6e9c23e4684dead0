/*
 * Hands the effect templates of a scene to three pool managers as soon as the component starts. A
 * manager that doesn't exist is passed over together with its lists, and the other two still get
 * theirs. Null list entries are skipped.
 */
#include "characters/effects/FXLib.h"

#include "characters/moves/effects/ProjectileController.h"
#include "engine/base/Describe.h"
#include "render/particles/PSPoolManager.h"
#include "render/particles/ParticlePal.h"
#include "shell/pools/GenericPool.h"

namespace game {

DESCRIBE_MEMBERS(FXLib, temporary, destroy, fxParticleList, fxTrailList, fxLightList, projectilePrefabList,
                 fxTrailRegisterCount, fxLightRegisterCount, projectilePrefabRegisterCount, RegisterAll)

void FXLib::OnStarted() {
    RegisterAll();
    // Runs after the registration because it removes the whole scene object, with the lists on it.
    if (destroy) Destroy(&GetSceneObject());
}

void FXLib::RegisterAll() {
    const Persistence persistence = temporary ? Persistence::Temporary : Persistence::Always;
    if (auto* pools = PSPoolManager::Instance()) {
        for (const auto& prefab : fxParticleList) {
            // Particle templates are registered with 0 copies, and those that WillDelete reports
            // are kept out of the pool.
            if (prefab && !ParticlePal::WillDelete(*prefab)) pools->Register(*prefab, 0, persistence);
        }
    }
    if (auto* pools = ObjectPoolManager::Instance()) {
        for (const auto& prefab : projectilePrefabList) {
            if (prefab) pools->Register<ProjectilePoolItem>(*prefab, projectilePrefabRegisterCount, persistence);
        }
    }
    if (auto* pools = GenericPoolSingleton::Instance()) {
        for (const auto& prefab : fxTrailList) {
            if (prefab) pools->GetTrailPool().Register(*prefab, fxTrailRegisterCount, persistence);
        }
        for (const auto& prefab : fxLightList) {
            if (prefab) pools->GetLightPool().Register(*prefab, fxLightRegisterCount, persistence);
        }
    }
}

}  // namespace game
