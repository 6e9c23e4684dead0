#pragma once

#include "engine/scene/SceneObject.h"
#include "shell/pools/NamedPools.h"

namespace game {

/// Base of the effects that are made in advance and borrowed, such as trails and lights.
class GenericPoolType : public Component {
    DESCRIBE(GenericPoolType, Component)
public:
    /// Once, when its pool is made.
    virtual void Init() {}
    virtual void Play() {}
    virtual void Stop() {}
    /// Leaves whatever it follows.
    virtual void Detach() {}
    /// Once false, it goes back to its pool.
    virtual bool IsPlaying() const { return false; }
};

/// A fixed number of copies of one effect.
class GenericPool {
public:
    /// What isn't in use stays below the home.
    void Fill(const SceneObject& prefab, int count, SceneObject& home);
    /// The effect that came back last, for the caller to play; null when all are in use.
    SceneObject* Use();
    void Recycle(SceneObject& object);
    /// Takes back what has ended.
    void Update();
    /// Stops everything and takes it back.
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

    /// Makes the copies, unless there is a pool of this name.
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
    /// Unlike Instance, this makes none.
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
