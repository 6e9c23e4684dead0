#pragma once

#include "engine/frame/Task.h"
#include "render/particles/PSExtensionMethods.h"
#include "render/particles/PSPool.h"
#include "shell/pools/NamedPools.h"

namespace game {

/// Lends particle effects by the names of their templates, which the copies keep:
///
///     PSPoolManager::Instance()->PlayAt("Sparks", hand.GetPosition());
///
/// An effect comes back by itself when it has finished, and one that its user doesn't play at once counts as finished.
class PSPoolManager : public Component {
    DESCRIBE(PSPoolManager, Component)
public:
    /// Null when the program ends.
    static PSPoolManager* Instance();
    static void InitializeInstance() { Instance(); }

    /// Makes so many copies in advance, unless there is a pool of this name. The root must carry a particle system.
    void Register(const SceneObject& prefab, int count, Persistence persistence);
    /// Null when there is no such effect.
    ParticleSystem* Use(std::string_view name);
    void PlayAt(std::string_view name, const Vec3& position);
    PSPool* Find(std::string_view name) { return _pools.Find(name); }

    /// Takes an effect back before its end.
    void Recycle(ParticleSystem& system);
    void RecycleAll() { _pools.ForEach(&PSPool::RecycleAll); }
    void Retire() { _pools.ForEach(&PSPool::Retire); }
    /// Takes back what has finished, now. Call it after stopping the effects of an object that is about to be
    /// destroyed.
    void Update();
    /// Ends all pools of a kind, with what is in use.
    void Clean(Persistence persistence) { _pools.Clean(persistence); }
    void CleanAll() { _pools.CleanAll(); }

    // Each set is an object whose effect libraries register their templates when they start.
    TaskHandle LoadStandardCombatFX();
    void UnloadStandardCombatFX();
    void LoadStandardCampaignFX();
    void UnloadStandardCampaignFX();
    void LoadStandardMainlandFX();
    void UnloadStandardMainlandFX();

    void OnStarted() override;
    void OnFrame() override;

private:
    void LoadSet(std::string_view path);
    void AddSet(const SceneObject* prefab);
    void RemoveEmptyPools();

    NamedPools<PSPool> _pools;
    /// The copy of each set, by the name of its template.
    std::map<std::string, Ref<SceneObject>> sets;
};

}  // namespace game
