#include "shell/pools/ObjectManager.h"

#include "engine/assets/Assets.h"
#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/frame/Clock.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>

namespace game {

namespace {

/// Seconds for which a copy is kept that nobody may need again.
constexpr float kGrace = 5;

struct ManagedInstance {
    Ref<SceneObject> object;
    bool isAvailable = true;
    /// How often it was lent.
    int lendings = 0;
    float graceLeft = kGrace;
};

/// The pool of one template.
struct ResourceInfo {
    Ref<SceneObject> prefab;
    /// None when the template was made at run time.
    Ref<ObjectTemplate> asset;
    /// Made under ePolicy::SaveMemory.
    bool savesMemory = false;
    std::vector<ManagedInstance> instances;
};

std::string KeyOf(std::string_view path) {
    return ToLower(path.substr(path.rfind('/') + 1));
}

/// Sits on the object above all copies that are in use.
class ObjectPools : public Component {
    DESCRIBE(ObjectPools, Component)
public:
    std::map<std::string, ResourceInfo, std::less<>> pools;
    /// Above those that aren't: it is inactive, and so are they.
    Ref<SceneObject> inactiveRoot;

    ResourceInfo* Find(std::string_view path) {
        const auto found = pools.find(KeyOf(path));
        return found == pools.end() ? nullptr : &found->second;
    }

    void OnCreated() override {
        inactiveRoot = &SceneObject::Create("InactiveGameObjects", &GetSceneObject());
        inactiveRoot->SetActive(false);
    }

    void OnFrame() override {
        for (auto& [name, pool] : pools) {
            if (pool.savesMemory) std::erase_if(pool.instances, DestroyWhenUnused);
        }
    }

    void OnDestroyed() override {
        for (auto& [name, pool] : pools) GiveUp(pool);
    }

    static void GiveUp(const ResourceInfo& pool) {
        if (pool.asset) pool.asset->GiveUp();
    }

private:
    static bool DestroyWhenUnused(ManagedInstance& instance) {
        if (!instance.isAvailable) return false;
        instance.graceLeft -= GetClock().delta;
        if (instance.graceLeft > 0) return false;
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
    copy.SetName(pool.prefab->GetName());
    return pool.instances.emplace_back(&copy);
}

/// The pool of a template, a new one if need be.
ResourceInfo& AddPool(ObjectPools& pools, SceneObject& prefab, ObjectTemplate* asset) {
    auto [place, isNew] = pools.pools.try_emplace(KeyOf(prefab.GetName()));
    if (isNew) {
        const bool savesMemory = manager->policy == ObjectManager::ePolicy::SaveMemory;
        place->second = {.prefab = &prefab, .asset = asset, .savesMemory = savesMemory};
        if (asset) asset->Keep();
    }
    return place->second;
}

void AddInstances(ObjectPools& pools, ResourceInfo& pool, int count) {
    for (int i = 0; i < count; ++i) AddInstance(pools, pool);
}

ResourceInfo* AddPoolable(SceneObject& prefab, ObjectTemplate* asset, int count) {
    ObjectPools* pools = GetPools();
    if (!pools) return nullptr;
    if (!ObjectManager::IsPoolable(&prefab)) {
        LogWarning("ObjectManager::Register for GameObject " + prefab.GetName() + " must support IPoolable interface");
        return nullptr;
    }
    ResourceInfo& pool = AddPool(*pools, prefab, asset);
    AddInstances(*pools, pool, count);
    return &pool;
}

/// The pool of the template at a path, with so many more copies.
ResourceInfo* Load(const std::string& path, int count) {
    ObjectPools* pools = GetPools();
    if (!pools) return nullptr;
    if (ResourceInfo* present = pools->Find(path)) return AddInstances(*pools, *present, count), present;
    auto* asset = LoadAsset<ObjectTemplate>(path);
    if (asset) return AddPoolable(asset->GetRoot(), asset, count);
    LogError("ObjectManager::Register returned null: " + path);
    return nullptr;
}

/// One that is free, or null.
ManagedInstance* Choose(ResourceInfo& pool, const ObjectManager::Chooser& choose) {
    std::erase_if(pool.instances, [](auto& instance) { return !instance.object; });
    if (!choose) {
        const auto first = std::ranges::find(pool.instances, true, &ManagedInstance::isAvailable);
        return first == pool.instances.end() ? nullptr : &*first;
    }
    std::vector<SceneObject*> free;
    for (auto& instance : pool.instances) {
        if (instance.isAvailable) free.push_back(instance.object.Get());
    }
    SceneObject* chosen = choose(free);
    const auto found = std::ranges::find_if(
        pool.instances, [&](auto& instance) { return instance.isAvailable && instance.object == chosen; });
    return found == pool.instances.end() ? nullptr : &*found;
}

/// What the pools know of an object; null when it is none of theirs.
ManagedInstance* FindInstance(const SceneObject& object) {
    ResourceInfo* pool = manager->pools ? manager->pools->Find(object.GetName()) : nullptr;
    if (!pool) return nullptr;
    const auto found = std::ranges::find_if(pool->instances, [&](auto& other) { return other.object == &object; });
    return found == pool->instances.end() ? nullptr : &*found;
}

void Recycle(SceneObject& object) {
    ManagedInstance* instance = FindInstance(object);
    if (!instance || instance->isAvailable) return;
    instance->isAvailable = true;
    instance->graceLeft = kGrace;
    if (auto* poolable = object.Get<IPoolable>()) poolable->OnPoolDeactivate();
    object.SetParent(manager->pools->inactiveRoot.Get());
}

/// Unless it was taken back before that, and may belong to somebody else by now.
Task RecycleLater(Ref<SceneObject> object, int lending, float delay) {
    co_await Seconds(delay);
    const ManagedInstance* instance = object ? FindInstance(*object) : nullptr;
    if (instance && instance->lendings == lending) Recycle(*object);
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
    return Load(path, count) != nullptr;
}

bool ObjectManager::Pool(SceneObject& prefab, int count) {
    return AddPoolable(prefab, nullptr, count) != nullptr;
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

SceneObject* ObjectManager::GetNext(const std::string& path, const Vec3& position, const Quat& rotation,
                                    const Chooser& choose) {
    ResourceInfo* pool = Load(path, 0);
    if (!pool) return nullptr;
    ManagedInstance* chosen = Choose(*pool, choose);
    ManagedInstance& instance = chosen ? *chosen : AddInstance(*manager->pools, *pool);
    instance.isAvailable = false;
    ++instance.lendings;

    SceneObject& object = *instance.object;
    object.SetPosition(position);
    object.SetRotation(rotation);
    object.SetParent(&manager->pools->GetSceneObject());
    if (auto* poolable = object.Get<IPoolable>()) poolable->OnPoolActivate();
    return &object;
}

void ObjectManager::DestroyManagedObject(SceneObject* object, float delay) {
    if (!object) return LogError("DestroyObject::GameObject is null!");
    const ManagedInstance* instance = FindInstance(*object);
    if (!instance) return delay > 0 ? Destroy(object, delay) : Destroy(object);
    if (delay > 0) manager->pools->StartTask(RecycleLater(object, instance->lendings, delay));
    else Recycle(*object);
}

void ObjectManager::RemoveResource(const std::string& path, bool force) {
    ResourceInfo* pool = manager->pools ? manager->pools->Find(path) : nullptr;
    if (!pool) return;
    for (auto& instance : std::vector(pool->instances)) {
        if (force && instance.object) Recycle(*instance.object);
    }
    std::erase_if(pool->instances, [](auto& instance) {
        if (instance.isAvailable && instance.object) Destroy(instance.object.Get());
        return instance.isAvailable || !instance.object;
    });
    if (!pool->instances.empty()) return;
    ObjectPools::GiveUp(*pool);
    manager->pools->pools.erase(KeyOf(path));
}

void ObjectManager::ResetGameState(SceneObject& levelRoot) {
    if (manager->pools) manager->pools->GetSceneObject().SetParent(&levelRoot);
}

}  // namespace game
