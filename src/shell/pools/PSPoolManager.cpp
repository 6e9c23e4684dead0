/*
 * Lends copies of particle systems by the name of their template and makes another when none is
 * ready, so a pool grows with demand. Use() shows a copy but leaves it to the caller to play it.
 * Update() takes it back in two steps: one update notes that it has ended, and the next recycles
 * it if that still holds. Users may destroy what they were lent, so entries in the lists can
 * become null and are skipped or erased.
 */
#include "shell/pools/PSPoolManager.h"

#include "engine/base/Describe.h"
#include "engine/stage/ParticleSystem.h"
#include "shell/pools/PoolSingleton.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(PSPoolManager)

void PSPool::Fill(ParticleSystem& newPrefab, int count, SceneObject& newHome) {
    prefab = &newPrefab;
    home = &newHome;
    for (int i = 0; i < count; ++i) AddCopy();
}

void PSPool::AddCopy() {
    const SceneObject& original = prefab->GetSceneObject();
    SceneObject& copy = Clone(original, home.Get());
    copy.SetName(original.GetName());
    // The copy rests hidden until Use() shows it.
    copy.SetActive(false);
    // From now on only its users start it.
    for (auto* system : copy.GetAllBelow<ParticleSystem>(Search::All)) system->playsWhenShown = false;
    auto* system = copy.Get<ParticleSystem>();
    system->Stop();
    system->Clear();
    ready.push_back(system);
}

ParticleSystem* PSPool::Use() {
    // Some end with the objects that they were lent to.
    std::erase(ready, nullptr);
    std::erase(active, nullptr);
    // The null entries have to be gone by now, or ready would look filled and a dead copy would be
    // lent.
    if (ready.empty() && prefab) AddCopy();
    if (ready.empty()) return nullptr;
    active.push_back(ready.back());
    ready.pop_back();
    // This shows the object without starting the system, since AddCopy() has cleared
    // playsWhenShown. A system that is still stopped counts as ended, so a caller who doesn't play
    // it loses it after two updates.
    active.back()->GetSceneObject().SetActive(true);
    return active.back().Get();
}

void PSPool::Recycle(ParticleSystem& system) {
    SceneObject& object = system.GetSceneObject();
    // Erasing tells whether the system was in use. If it wasn't, as when it is given back twice,
    // it must not enter ready a second time. A doomed one leaves active too, but isn't kept for
    // reuse.
    if (!std::erase(active, &system) || object.IsDoomed()) return;
    system.Stop();
    system.Clear();
    object.SetActive(false);
    // Away from its user's object, the copy no longer shares that object's fate.
    object.SetParent(home.Get());
    ready.push_back(&system);
}

/// What rests with its screen goes on later.
static bool HasEnded(const ParticleSystem& system) {
    // A looping system ends only by being stopped; another one also when it has no particles left,
    // unless it is paused.
    return system.IsStopped() || (!system.loops && !system.IsPaused() && !system.IsAlive());
}

void PSPool::Update() {
    // Whoever has added something to an effect takes that away when he sees its end, and then gives it back himself.
    for (const auto& system : std::exchange(ended, {})) {
        // Asked again because the user may have restarted the system since the last update. If he
        // has given it back, Recycle() finds it missing from active and does nothing.
        if (system && HasEnded(*system)) Recycle(*system);
    }
    // Runs after the loop above, so that what was just recycled isn't noted again.
    std::ranges::copy_if(active, std::back_inserter(ended),
                         [](const auto& system) { return system && HasEnded(*system); });
}

void PSPool::Clean() {
    for (auto* systems : {&active, &ready}) {
        // Exchanging empties the member list before its objects are destroyed.
        for (const auto& system : std::exchange(*systems, {})) {
            if (system) Destroy(&system->GetSceneObject());
        }
    }
}

PSPoolManager* PSPoolManager::Instance() {
    return GetPoolSingleton<PSPoolManager>();
}

void PSPoolManager::Register(ParticleSystem& prefab, int count, Persistence persistence) {
    PSPool* pool = pools.Add(prefab.GetSceneObject().GetName(), persistence);
    if (pool) pool->Fill(prefab, count, GetSceneObject());
}

ParticleSystem* PSPoolManager::Use(std::string_view name) {
    PSPool* pool = pools.Find(name);
    return pool ? pool->Use() : nullptr;
}

void PSPoolManager::PlayAt(std::string_view name, const Vec3& position) {
    ParticleSystem* system = Use(name);
    if (!system) return;
    system->GetSceneObject().SetPosition(position);
    // The caller gets no pointer to the effect, so it is left to Update() to take it back.
    system->Play();
}

void PSPoolManager::Recycle(ParticleSystem& system) {
    if (PSPool* pool = pools.Find(system.GetSceneObject().GetName())) pool->Recycle(system);
}

void PSExtensionMethods::EnableEmission(ParticleSystem& system, bool enable) {
    // Only the switch for new particles changes; nothing is stopped or cleared.
    for (auto* each : system.GetSceneObject().GetAllBelow<ParticleSystem>(Search::All)) each->emits = enable;
}

}  // namespace game
