#pragma once

#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"
#include "shell/pools/NamedPools.h"

#include <deque>
#include <memory>

namespace engine {
class ParticleSystem;
}

namespace game {

/// How an ObjectPool handles a copy of its template. Items that need parameters to start have a method for it, which
/// the caller of Use() calls.
class IPoolItem {
public:
    virtual ~IPoolItem() = default;
    virtual void Init(SceneObject& copy) = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    /// When this becomes false, the item returns to its pool.
    virtual bool IsActive() const = 0;
    virtual SceneObject* GetObject() const = 0;
};

/// A plain object: in use while it is active.
class GOPoolItem : public IPoolItem {
public:
    void Init(SceneObject& copy) override { object = &copy; }
    void Activate() override;
    void Deactivate() override;
    bool IsActive() const override { return object && object->IsActiveInTree(); }
    SceneObject* GetObject() const override { return object.Get(); }

private:
    Ref<SceneObject> object;
};

/// A particle system: in use until its last particle has gone.
class PSPoolItem : public IPoolItem {
public:
    void Init(SceneObject& copy) override;
    void Activate() override;
    void Deactivate() override;
    bool IsActive() const override;
    SceneObject* GetObject() const override;

private:
    Ref<ParticleSystem> particles;
};

/// A fixed number of items. When all are in use, the one that was handed out first is taken from its user.
class ObjectPool {
public:
    /// Creates the object of an item, also when a user has destroyed the previous one. Returns null if the template is
    /// gone.
    Delegate<SceneObject*()> makeCopy;

    void Register(std::unique_ptr<IPoolItem> item);
    /// Null only if the pool is empty or its template is gone.
    IPoolItem* Use();
    void Recycle(IPoolItem& item);
    void RecycleAll();
    /// Takes back the items that have ended.
    void Update();
    void Clean();

private:
    /// Creates a copy if the item has none. False if that fails.
    bool GiveObject(IPoolItem& item) const;

    std::deque<std::unique_ptr<IPoolItem>> ready;
    /// Ordered by when they were handed out, the oldest first.
    std::deque<std::unique_ptr<IPoolItem>> active;
};

/// Pools of projectiles and effects whose number must never exceed a fixed maximum.
class ObjectPoolManager : public Component {
    DESCRIBE(ObjectPoolManager, Component)
public:
    /// Null when the program ends.
    static ObjectPoolManager* Instance();

    /// Creates a pool with this many copies, unless one exists for the template's name.
    template <std::derived_from<IPoolItem> Item>
    void Register(const SceneObject& prefab, int count, Persistence persistence) {
        ObjectPool* pool = pools.Add(prefab.GetName(), persistence);
        if (!pool) return;
        pool->makeCopy = {&prefab, [&prefab] { return &MakeCopy(prefab); }};
        for (int i = 0; i < count; ++i) pool->Register(std::make_unique<Item>());
    }
    /// Null when there is no such pool, or its items are of another kind.
    template <std::derived_from<IPoolItem> Item>
    Item* Use(std::string_view name) {
        ObjectPool* pool = FindPool(name);
        return pool ? dynamic_cast<Item*>(pool->Use()) : nullptr;
    }
    void Recycle(IPoolItem& item);
    void RecycleAll() { pools.ForEach(&ObjectPool::RecycleAll); }
    void RecycleAll(Persistence persistence) { pools.ForEach(persistence, &ObjectPool::RecycleAll); }
    void Clean(Persistence persistence) { pools.Clean(persistence); }
    void CleanAll() { pools.CleanAll(); }
    ObjectPool* FindPool(std::string_view name) { return pools.Find(name); }

    void OnFrame() override { pools.ForEach(&ObjectPool::Update); }

private:
    static SceneObject& MakeCopy(const SceneObject& prefab);

    NamedPools<ObjectPool> pools;
};

}  // namespace game
