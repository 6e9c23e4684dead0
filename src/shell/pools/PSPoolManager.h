#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/pools/NamedPools.h"

namespace engine {
class ParticleSystem;
}

namespace game {

/// The copies of one particle effect. There are more as soon as all are in use.
class PSPool {
public:
    /// What isn't in use stays below the home.
    void Fill(ParticleSystem& newPrefab, int count, SceneObject& newHome);
    /// The copy that came back last, for the caller to play; null when a new one is needed and the template is gone.
    ParticleSystem* Use();
    void Recycle(ParticleSystem& system);
    /// Takes back what has ended.
    void Update();
    /// Destroys the copies, also those in use.
    void Clean();

private:
    void AddCopy();

    Ref<ParticleSystem> prefab;
    Ref<SceneObject> home;
    std::vector<Ref<ParticleSystem>> ready;
    std::vector<Ref<ParticleSystem>> active;
    /// Those in use that had ended by the last update.
    std::vector<Ref<ParticleSystem>> ended;
};

/// Lends particle effects by the names of their templates, which the copies keep:
///
///     PSPoolManager::Instance()->PlayAt("Sparks", hand.GetPosition());
///
/// An effect comes back by itself when it has ended, and one that its user doesn't play at once counts as ended.
class PSPoolManager : public Component {
    DESCRIBE(PSPoolManager, Component)
public:
    /// Null when the program ends.
    static PSPoolManager* Instance();

    /// Makes so many copies in advance, unless there is a pool of this name.
    void Register(ParticleSystem& prefab, int count, Persistence persistence);
    /// Null when there is no such effect.
    ParticleSystem* Use(std::string_view name);
    void PlayAt(std::string_view name, const Vec3& position);
    /// Takes an effect back before its end.
    void Recycle(ParticleSystem& system);
    /// Ends all pools of a kind, with what is in use.
    void Clean(Persistence persistence) { pools.Clean(persistence); }

    void OnFrame() override { pools.ForEach(&PSPool::Update); }

private:
    NamedPools<PSPool> pools;
};

/// What is done to a particle system and to all below it, hidden ones included.
namespace PSExtensionMethods {

void EnableEmission(ParticleSystem& system, bool enable);

}  // namespace PSExtensionMethods
}  // namespace game
