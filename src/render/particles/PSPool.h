#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class ParticleSystem;
}

namespace game {

/// The copies of one particle effect. It grows whenever all are in use.
class PSPool {
public:
    /// Makes copies in advance. Unused ones stay below `home`.
    void Fill(const SceneObject& prefab, int count, SceneObject& home);
    /// The copy that came back last, for the caller to play; null when there is nothing left to make one from.
    ParticleSystem* Use();
    void Recycle(ParticleSystem& system);
    /// Takes back everything, finished or not.
    void RecycleAll();
    void Retire() { RecycleAll(); }
    /// Takes back what has finished.
    void Update();
    /// Takes back what had finished by the last call already. That leaves users a frame to see the end of their effect
    /// and take away what they have added to it.
    void UpdateDelayed();
    /// Destroys the copies, also those in use.
    void Clean();
    bool Empty() const { return _ready.empty() && _active.empty() && !_template; }

private:
    void AddCopy(const SceneObject& source);
    void DropDestroyed();

    std::string _name;
    Ref<const SceneObject> _template;
    Ref<SceneObject> _home;
    std::vector<Ref<ParticleSystem>> _ready;
    std::vector<Ref<ParticleSystem>> _active;
    /// The effects in use that had finished by the last delayed update.
    std::vector<Ref<ParticleSystem>> _finished;
};

}  // namespace game
