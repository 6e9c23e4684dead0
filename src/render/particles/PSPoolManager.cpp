/*
 * Keeps a pool of particle copies for each effect name and passes Use, PlayAt and Recycle on to
 * the right one. Register fills the pools, at the start with one copy of each standard particle
 * prefab. Effect sets are prefabs that AddSet clones below the manager, with the latest clone kept
 * in sets by name. OnFrame recycles finished effects one call late, while Update does so at once,
 * and both then remove empty pools.
 */
#include "render/particles/PSPoolManager.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "shell/boot/StateStep.h"
#include "shell/pools/PoolSingleton.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(PSPoolManager)

constexpr char kDefaultParticlesPath[] = "Prefabs/StandardParticles";
constexpr char kGameplaySet[] = "Prefabs/StandardGameplayFX";
constexpr char kCombatSet[] = "Prefabs/StandardCombatFX";
constexpr char kCharacterSet[] = "Bundles/VFX/StandardCharacterFX";
constexpr char kCampaignSet[] = "Prefabs/StandardCampaignFX";
constexpr char kMainlandSet[] = "Prefabs/StandardMainlandFX";

static const StateStep startUp(eGameState::Start, "particle pools", [](const Action<bool>& done) {
    PSPoolManager::InitializeInstance();
    done(true);
});

PSPoolManager* PSPoolManager::Instance() {
    return GetPoolSingleton<PSPoolManager>();
}

void PSPoolManager::OnStarted() {
    for (const auto* prefab : LoadAssets<SceneObject>(kDefaultParticlesPath)) Register(*prefab, 1, Persistence::Always);
    LoadSet(kGameplaySet);
}

void PSPoolManager::Register(const SceneObject& prefab, int count, Persistence persistence) {
    if (!prefab.Get<ParticleSystem>()) {
        return Debug::LogError("PSPoolManager: {0} has no particle system and gets no pool", prefab.GetName());
    }
    // The prefab's name is the key, and the pool gives the same name to its copies, so that
    // Recycle can find the pool from a system's name.
    if (PSPool* pool = _pools.Add(prefab.GetName(), persistence)) pool->Fill(prefab, count, GetSceneObject());
}

ParticleSystem* PSPoolManager::Use(std::string_view name) {
    PSPool* pool = Find(name);
    return pool ? pool->Use() : nullptr;
}

void PSPoolManager::PlayAt(std::string_view name, const Vec3& position) {
    ParticleSystem* system = Use(name);
    if (!system) return;
    system->GetSceneObject().SetPosition(position);
    system->Play();
}

void PSPoolManager::Recycle(ParticleSystem& system) {
    if (PSPool* pool = Find(system.GetName())) pool->Recycle(system);
}

void PSPoolManager::Update() {
    _pools.ForEach(&PSPool::Update);
    RemoveEmptyPools();
}

void PSPoolManager::OnFrame() {
    _pools.ForEach(&PSPool::UpdateDelayed);
    RemoveEmptyPools();
}

void PSPoolManager::RemoveEmptyPools() {
    // A pool counts as empty only without copies and without a template, so one whose copies are
    // all in use stays.
    _pools.RemoveIf([](const std::string& name, const PSPool& pool) {
        if (pool.Empty()) Debug::LogWarning("PSPoolManager.Update: remove empty PSPool {0}", name);
        return pool.Empty();
    });
}

void PSPoolManager::LoadSet(std::string_view path) {
    if (Assets::Exists(path)) AddSet(Assets::Load<SceneObject>(path));
}

void PSPoolManager::AddSet(const SceneObject* prefab) {
    if (!prefab) return;
    // Only a new copy registers its templates again, and the old ones would pile up with every visit of a view.
    Ref<SceneObject>& copy = sets[prefab->GetName()];
    // On a first visit the entry has just been made and is null. A clone from an earlier visit
    // goes before its successor is made.
    Destroy(copy.Get());
    copy = &Clone(*prefab, &GetSceneObject());
}

static void UnloadSet(std::string_view path) {
    if (Assets::Exists(path)) Assets::Unload(path);
}

TaskHandle PSPoolManager::LoadStandardCombatFX() {
    LoadSet(kCombatSet);
    // Without the character set there is nothing to wait for, so the caller gets an empty handle.
    // Otherwise AddSet is the callback that receives the loaded prefab.
    if (!Assets::Exists(kCharacterSet)) return {};
    return Assets::LoadAsync<SceneObject>(kCharacterSet, {this, &PSPoolManager::AddSet});
}

void PSPoolManager::UnloadStandardCombatFX() {
    UnloadSet(kCombatSet);
    UnloadSet(kCharacterSet);
    // The character set comes from a bundle, which goes after the asset loaded from it.
    Assets::UnloadBundleFromResourcePath(kCharacterSet);
}

void PSPoolManager::LoadStandardCampaignFX() {
    LoadSet(kCampaignSet);
}

void PSPoolManager::UnloadStandardCampaignFX() {
    UnloadSet(kCampaignSet);
}

void PSPoolManager::LoadStandardMainlandFX() {
    LoadSet(kMainlandSet);
}

void PSPoolManager::UnloadStandardMainlandFX() {
    UnloadSet(kMainlandSet);
}

}  // namespace game
