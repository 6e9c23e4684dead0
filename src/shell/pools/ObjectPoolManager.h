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

/// How an ObjectPool handles a copy of its template. Kinds with more to say when they start have a function for it,
/// which the caller uses on what Use() gave.
class IPoolItem {
public:
    virtual ~IPoolItem() = default;
    virtual void Init(SceneObject& copy) = 0;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;
    /// Once false, it goes back to its pool.
    virtual bool IsActive() const = 0;
    virtual SceneObject* GetObject() const = 0;
};

/// An object that is active while it is used.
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

/// Particles that are used until the last one has gone.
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

/// A fixed number of items. When all are in use, the one that was lent first is taken from its user.
class ObjectPool {
public:
    /// Gives each item its object, and another one when a user has destroyed that. Null when the template is gone.
    Delegate<SceneObject*()> makeCopy;

    void Register(std::unique_ptr<IPoolItem> item);
    /// Null only when there is nothing to lend.
    IPoolItem* Use();
    void Recycle(IPoolItem& item);
    void RecycleAll();
    /// Takes back what has ended.
    void Update();
    void Clean();

private:
    /// Makes a copy for an item that has none. False when that can't be.
    bool GiveObject(IPoolItem& item) const;

    std::deque<std::unique_ptr<IPoolItem>> ready;
    /// The one that was lent first in front.
    std::deque<std::unique_ptr<IPoolItem>> active;
};

/// Projectiles and effects that must never be more than a number that was set in advance.
class ObjectPoolManager : public Component {
    DESCRIBE(ObjectPoolManager, Component)
public:
    /// Null when the program ends.
    static ObjectPoolManager* Instance();

    /// Makes the copies, unless there is a pool of the template's name.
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
