#include "shell/pools/ObjectManager.h"

#include "content/assets/Assets.h"
#include "content/assets/Bundles.h"
#include "core/runtime/Coroutines.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"
#include "engine/frame/Clock.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>

namespace game {

namespace Assets = QZ::Assets;

namespace {

/// Seconds before an unused copy is destroyed.
constexpr float kGrace = 5;

struct ManagedInstance {
    Ref<SceneObject> object;
    enum { Free, Lent, Returning } state = Free;
    /// Seconds until it is taken back; 0 for as long as its user wants it.
    float returnsIn = 0;
    float graceLeft = kGrace;
};

/// The pool of one template.
struct ResourceInfo {
    /// The name of all copies, by which they are assigned to their pool.
    std::string name;
    /// Empty when the template was made at run time.
    std::string path;
    Ref<SceneObject> prefab;
    /// Made under ePolicy::SaveMemory.
    bool savesMemory = false;
    std::vector<ManagedInstance> instances;
};

std::string_view NameOf(std::string_view path) {
    return path.substr(path.rfind('/') + 1);
}

void Recycle(SceneObject& object);

/// Sits on the object above all copies that are in use.
class ObjectPools : public Component {
    DESCRIBE(ObjectPools, Component)
public:
    /// By their names in lower case.
    std::map<std::string, ResourceInfo, std::less<>> pools;
    /// The inactive parent of the free copies.
    Ref<SceneObject> inactiveRoot;

    ResourceInfo* Find(std::string_view path) {
        const auto found = pools.find(ToLower(NameOf(path)));
        return found == pools.end() ? nullptr : &found->second;
    }

    int CountFrom(const std::string& bundle) const {
        int count = 0;
        for (const auto& [name, pool] : pools) {
            if (!pool.path.empty() && Assets::BundleName(pool.path) == bundle) ++count;
        }
        return count;
    }

    void OnCreated() override {
        inactiveRoot = &SceneObject::Create("InactiveGameObjects", &GetSceneObject());
        inactiveRoot->SetActive(false);
    }

    void OnFrame() override {
        // Recycling may change the pools, so it waits until the loop is over.
        std::vector<Ref<SceneObject>> returned;
        for (auto& [name, pool] : pools) {
            for (auto& instance : pool.instances) {
                if (HasTimeCome(instance.returnsIn)) returned.push_back(instance.object);
            }
            if (pool.savesMemory) std::erase_if(pool.instances, DestroyWhenUnused);
        }
        for (auto& object : returned) {
            if (object) Recycle(*object);
        }
    }

    void OnDestroyed() override {
        for (const auto& [name, pool] : std::exchange(pools, {})) GiveUp(pool);
    }

    void Remove(ResourceInfo& pool) { GiveUp(pools.extract(ToLower(pool.name)).mapped()); }

private:
    /// Unloads the template, and its bundle if no other template comes from it.
    void GiveUp(const ResourceInfo& removed) {
        if (removed.path.empty()) return;
        Assets::Unload(removed.path);
        const std::string bundle = Assets::BundleName(removed.path);
        if (CountFrom(bundle) == 0) Assets::UnloadBundle(bundle);
    }

    static bool HasTimeCome(float& seconds) {
        if (seconds <= 0) return false;
        seconds -= GetClock().delta;
        return seconds <= 0;
    }
    static bool DestroyWhenUnused(ManagedInstance& instance) {
        if (instance.state != ManagedInstance::Free || !HasTimeCome(instance.graceLeft)) return false;
        Destroy(instance.object.Get());
        return true;
    }
};
DESCRIBE_MEMBERS(ObjectPools)

struct Manager {
    ObjectManager::ePolicy policy = ObjectManager::ePolicy::ImprovePerformance;
    Ref<ObjectPools> pools;
};
Global<Manager> manager;

/// Null when the program ends, since nothing new may come into the scene then.
ObjectPools* GetPools() {
    if (!manager->pools && !World::Get().IsQuitting())
        manager->pools = &SceneObject::Create("ObjectManager").Add<ObjectPools>();
    return manager->pools.Get();
}

ManagedInstance& AddInstance(ObjectPools& pools, ResourceInfo& pool) {
    SceneObject& copy = Clone(*pool.prefab, pools.inactiveRoot.Get());
    copy.SetName(pool.name);
    return pool.instances.emplace_back(&copy);
}

void AddInstances(ObjectPools& pools, ResourceInfo& pool, int count) {
    for (int i = 0; i < count; ++i) AddInstance(pools, pool);
}

/// A new pool. Null when the template can't be pooled.
ResourceInfo* AddPool(ObjectPools& pools, std::string_view name, SceneObject& prefab) {
    if (!ObjectManager::IsPoolable(&prefab)) {
        LogWarning("ObjectManager::Register for GameObject " + prefab.GetName() + " must support IPoolable interface");
        return nullptr;
    }
    ResourceInfo& pool = pools.pools[ToLower(name)];
    pool.name = name;
    pool.prefab = &prefab;
    pool.savesMemory = manager->policy == ObjectManager::ePolicy::SaveMemory;
    return &pool;
}

/// Adds the pool for a loaded template. Null if that is null or can't be pooled.
ResourceInfo* AddLoaded(const std::string& path, SceneObject* prefab) {
    if (!prefab) return nullptr;
    ObjectPools* pools = GetPools();
    // Another request may have added the pool while this template was loading.
    ResourceInfo* present = pools ? pools->Find(path) : nullptr;
    ResourceInfo* pool = pools && !present ? AddPool(*pools, NameOf(path), *prefab) : nullptr;
    if (pool) pool->path = path;
    else Assets::Unload(path);
    return pool ? pool : present;
}

/// The pool of the template at a path.
ResourceInfo* FindOrLoad(const std::string& path) {
    ObjectPools* pools = GetPools();
    if (!pools) return nullptr;
    if (ResourceInfo* present = pools->Find(path)) return present;
    return AddLoaded(path, ObjectManager::SafeLoadPrefab(path));
}

Task PreloadLater(std::string path) {
    if (ObjectManager::IsPooled(path)) co_return;
    Answer<Ref<SceneObject>> loaded;
    ObjectManager::SafeLoadPrefabAsync(path, loaded.Callback());
    const Ref prefab = co_await loaded;
    AddLoaded(path, prefab.Get());
}

/// One that is free, or null.
ManagedInstance* Choose(ResourceInfo& pool, const ObjectManager::Chooser& choose) {
    std::erase_if(pool.instances, [](auto& instance) { return !instance.object; });
    if (!choose) {
        const auto first = std::ranges::find(pool.instances, ManagedInstance::Free, &ManagedInstance::state);
        return first == pool.instances.end() ? nullptr : &*first;
    }
    std::vector<SceneObject*> free;
    for (auto& instance : pool.instances) {
        if (instance.state == ManagedInstance::Free) free.push_back(instance.object.Get());
    }
    SceneObject* chosen = choose(free);
    const auto found = std::ranges::find_if(pool.instances, [&](auto& instance) {
        return instance.state == ManagedInstance::Free && instance.object == chosen;
    });
    return found == pool.instances.end() ? nullptr : &*found;
}

/// The pools' data of an object; null if the object isn't pooled.
ManagedInstance* FindInstance(const SceneObject& object) {
    ResourceInfo* pool = manager->pools ? manager->pools->Find(object.GetName()) : nullptr;
    if (!pool) return nullptr;
    const auto found = std::ranges::find_if(pool->instances, [&](auto& other) { return other.object == &object; });
    return found == pool->instances.end() ? nullptr : &*found;
}

void Recycle(SceneObject& object) {
    ManagedInstance* instance = FindInstance(object);
    if (!instance || instance->state != ManagedInstance::Lent) return;
    // OnPoolDeactivate may request an object, and must not get this one.
    instance->state = ManagedInstance::Returning;
    Guarded(object.GetLogName(), [&] {
        if (auto* poolable = object.Get<IPoolable>()) poolable->OnPoolDeactivate();
    });
    object.SetParent(manager->pools->inactiveRoot.Get());
    // A copy that is being destroyed with its user's object can't be reused.
    instance = FindInstance(object);
    if (instance && !object.IsDoomed()) *instance = {.object = &object};
}

}  // namespace

ObjectManager::ePolicy ObjectManager::GetPolicy() {
    return manager->policy;
}
void ObjectManager::SetPolicy(ePolicy policy) {
    manager->policy = policy;
}

bool ObjectManager::IsPoolable(const SceneObject* object) {
    if (!object) LogError("ObjectManager::IsPoolable source GameObject was null");
    return object && object->Get<IPoolable>();
}

bool ObjectManager::IsPooled(std::string_view name) {
    return manager->pools && manager->pools->Find(name);
}

bool ObjectManager::Pool(const std::string& path, int count) {
    ResourceInfo* pool = FindOrLoad(path);
    if (pool) AddInstances(*manager->pools, *pool, count);
    return pool != nullptr;
}

bool ObjectManager::Pool(SceneObject& prefab, int count) {
    ObjectPools* pools = GetPools();
    if (!pools) return false;
    ResourceInfo* pool = pools->Find(prefab.GetName());
    if (!pool) pool = AddPool(*pools, prefab.GetName(), prefab);
    if (pool) AddInstances(*pools, *pool, count);
    return pool != nullptr;
}

TaskHandle ObjectManager::PreloadAsync(std::string path, QZ::Action<bool> callback) {
    return PoolAsync(std::move(path), 0, std::move(callback));
}

TaskHandle ObjectManager::PoolAsync(std::string path, int count, QZ::Action<bool> callback) {
    return QZ::Coroutines::Run([=]() -> Task {
        co_await PreloadLater(path);
        callback(IsPooled(path) && Pool(path, count));
    });
}

SceneObject* ObjectManager::SafeLoadPrefab(const std::string& path) {
    if (IsPooled(path)) return manager->pools->Find(path)->prefab.Get();
    Assets::LoadBundleFromResourcePath(path);
    auto* prefab = Assets::Load<SceneObject>(path);
    if (!prefab) LogWarning("ObjectManager::Register returned null: " + path);
    return prefab;
}

TaskHandle ObjectManager::SafeLoadPrefabAsync(std::string path, QZ::Action<SceneObject*> callback) {
    return QZ::Coroutines::Run([=]() -> Task {
        if (IsPooled(path)) co_return callback(SafeLoadPrefab(path));
        Answer<Ref<SceneObject>> loaded;
        Assets::LoadAsync<SceneObject>(path, loaded.Callback());
        const Ref prefab = co_await loaded;
        if (!prefab) LogError("ObjectManager::Register returned null: " + path);
        callback(prefab.Get());
    });
}

int ObjectManager::GetBundleAssetCount(const std::string& bundle) {
    return manager->pools ? manager->pools->CountFrom(bundle) : 0;
}

bool ObjectManager::Register(SceneObject& object, int count) {
    if (IsPooled(object.GetName())) return true;
    if (!Pool(object, count)) return false;
    object.SetParent(manager->pools->inactiveRoot.Get());
    return true;
}

SceneObject* ObjectManager::GetNext(const std::string& path, const Vec3& position, const Quat& rotation) {
    return GetNext(path, position, rotation, {});
}

SceneObject* ObjectManager::GetNext(SceneObject& prefab, const Vec3& position, const Quat& rotation) {
    return Pool(prefab, 0) ? GetNext(prefab.GetName(), position, rotation) : nullptr;
}

SceneObject* ObjectManager::GetNext(const std::string& path, const Vec3& position, const Quat& rotation,
                                    const Chooser& choose) {
    ResourceInfo* pool = FindOrLoad(path);
    if (!pool) return nullptr;
    ManagedInstance* chosen = Choose(*pool, choose);
    ManagedInstance& instance = chosen ? *chosen : AddInstance(*manager->pools, *pool);
    instance.state = ManagedInstance::Lent;

    SceneObject& object = *instance.object;
    object.SetPosition(position);
    object.SetRotation(rotation);
    object.SetParent(&manager->pools->GetSceneObject());
    if (auto* poolable = object.Get<IPoolable>()) poolable->OnPoolActivate();
    return &object;
}

TaskHandle ObjectManager::GetNextAsync(std::string path, Vec3 position, Quat rotation,
                                       QZ::Action<SceneObject*> callback) {
    return QZ::Coroutines::Run([=]() -> Task {
        co_await PreloadLater(path);
        // If the callback's owner is gone, nobody would return the object.
        if (callback) callback(IsPooled(path) ? GetNext(path, position, rotation) : nullptr);
    });
}

void ObjectManager::DestroyManagedObject(SceneObject* object, float delay) {
    if (!object) return LogError("DestroyObject::GameObject is null!");
    ManagedInstance* instance = FindInstance(*object);
    if (!instance) return delay > 0 ? Destroy(object, delay) : Destroy(object);
    if (delay <= 0) return Recycle(*object);
    if (instance->state != ManagedInstance::Lent || (instance->returnsIn > 0 && instance->returnsIn < delay)) return;
    instance->returnsIn = delay;
}

void ObjectManager::RemoveResource(const std::string& path, bool force) {
    ResourceInfo* pool = manager->pools ? manager->pools->Find(path) : nullptr;
    if (!pool) return;
    for (auto& instance : std::vector(pool->instances)) {
        if (force && instance.object) Recycle(*instance.object);
    }
    std::erase_if(pool->instances, [](auto& instance) {
        const bool isFree = instance.state == ManagedInstance::Free;
        if (isFree && instance.object) Destroy(instance.object.Get());
        return isFree || !instance.object;
    });
    if (pool->instances.empty()) manager->pools->Remove(*pool);
}

void ObjectManager::ResetGameState(SceneObject& levelRoot) {
    if (ObjectPools* pools = GetPools()) pools->GetSceneObject().SetParent(&levelRoot);
}

}  // namespace game
