#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/pools/NamedPools.h"

namespace game {

/// Base of the effects that are made in advance and borrowed, such as trails and lights.
class GenericPoolType : public Component {
    DESCRIBE(GenericPoolType, Component)
public:
    /// Called once, when the pool is filled.
    virtual void Init() {}
    virtual void Play() {}
    virtual void Stop() {}
    /// Stops following its target.
    virtual void Detach() {}
    /// When this becomes false, the effect returns to its pool.
    virtual bool IsPlaying() const { return false; }
};

/// A fixed number of copies of one effect.
class GenericPool {
public:
    /// Creates the copies. Free ones are children of home.
    void Fill(const SceneObject& prefab, int count, SceneObject& home);
    /// The effect that came back last, for the caller to play; null when all are in use.
    SceneObject* Use();
    void Recycle(SceneObject& object);
    /// Takes back the effects that have ended.
    void Update();
    /// Stops all effects and takes them back.
    void Retire();
    void Clean();

    std::vector<Ref<SceneObject>> ready;

private:
    void TakeBack(SceneObject& object);

    std::vector<Ref<SceneObject>> active;
    Ref<SceneObject> home;
};

/// The pools of one kind of effect. An effect is found by its template's name, which its copies keep.
class GenericPoolManager {
public:
    explicit GenericPoolManager(SceneObject& home) : home(&home) {}

    /// Creates a pool with this many copies, unless one exists for the template's name.
    void Register(const SceneObject& prefab, int count, Persistence persistence);
    SceneObject* Use(std::string_view name);
    /// The idle copies; empty when there is no such pool.
    std::vector<Ref<SceneObject>> GetAllInReady(std::string_view name);
    void PlayAt(std::string_view name, const Vec3& position);
    void Recycle(SceneObject& object);
    GenericPool* Find(std::string_view name) { return pools.Find(name); }

    void Update() { pools.ForEach(&GenericPool::Update); }
    void Retire() { pools.ForEach(&GenericPool::Retire); }
    void Clean(Persistence persistence) { pools.Clean(persistence); }
    void CleanAll() { pools.CleanAll(); }

private:
    Ref<SceneObject> home;
    NamedPools<GenericPool> pools;
};

/// The trails and lights that fights borrow.
class GenericPoolSingleton : public Component {
    DESCRIBE(GenericPoolSingleton, Component)
public:
    /// Null when the program ends.
    static GenericPoolSingleton* Instance();
    /// Unlike Instance(), never creates the component.
    static bool IsInitialized();

    GenericPoolManager& GetTrailPool() { return *trailPool; }
    GenericPoolManager& GetLightPool() { return *lightPool; }

    void OnCreated() override;
    void OnFrame() override;

private:
    std::unique_ptr<GenericPoolManager> trailPool;
    std::unique_ptr<GenericPoolManager> lightPool;
};

}  // namespace game
