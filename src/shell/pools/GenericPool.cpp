#include "shell/pools/GenericPool.h"

#include "engine/base/Describe.h"
#include "shell/pools/PoolSingleton.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(GenericPoolType)
DESCRIBE_MEMBERS(GenericPoolSingleton)

void GenericPool::Fill(const SceneObject& prefab, int count, SceneObject& newHome) {
    home = &newHome;
    for (int i = 0; i < count; ++i) {
        SceneObject& copy = Clone(prefab, &newHome);
        copy.SetName(prefab.GetName());
        ready.push_back(&copy);
        if (auto* effect = copy.Get<GenericPoolType>()) effect->Init();
    }
}

SceneObject* GenericPool::Use() {
    std::erase(ready, nullptr);
    if (ready.empty()) return nullptr;
    active.push_back(ready.back());
    ready.pop_back();
    return active.back().Get();
}

void GenericPool::TakeBack(SceneObject& object) {
    if (auto* effect = object.Get<GenericPoolType>()) effect->Detach();
    object.SetParent(home.Get());
    // A copy that is being destroyed with its user's object can't be reused.
    if (!object.IsDoomed()) ready.push_back(&object);
}

void GenericPool::Recycle(SceneObject& object) {
    if (std::erase(active, &object)) TakeBack(object);
}

void GenericPool::Update() {
    for (auto& object : std::vector(active)) {
        auto* effect = object ? object->Get<GenericPoolType>() : nullptr;
        if (effect && !effect->IsPlaying()) Recycle(*object);
    }
}

void GenericPool::Retire() {
    for (auto& object : std::exchange(active, {})) {
        if (!object) continue;
        if (auto* effect = object->Get<GenericPoolType>()) effect->Stop();
        TakeBack(*object);
    }
}

void GenericPool::Clean() {
    Retire();
    for (auto& object : std::exchange(ready, {})) {
        if (object) Destroy(object.Get());
    }
}

void GenericPoolManager::Register(const SceneObject& prefab, int count, Persistence persistence) {
    if (GenericPool* pool = pools.Add(prefab.GetName(), persistence)) pool->Fill(prefab, count, *home);
}

SceneObject* GenericPoolManager::Use(std::string_view name) {
    GenericPool* pool = Find(name);
    return pool ? pool->Use() : nullptr;
}

void GenericPoolManager::PlayAt(std::string_view name, const Vec3& position) {
    SceneObject* object = Use(name);
    auto* effect = object ? object->Get<GenericPoolType>() : nullptr;
    if (!effect) return;
    object->SetPosition(position);
    effect->Play();
}

void GenericPoolManager::Recycle(SceneObject& object) {
    if (GenericPool* pool = Find(object.GetName())) pool->Recycle(object);
}

GenericPoolSingleton* GenericPoolSingleton::Instance() {
    return GetPoolSingleton<GenericPoolSingleton>();
}

void GenericPoolSingleton::OnCreated() {
    trailPool = std::make_unique<GenericPoolManager>(GetSceneObject());
    lightPool = std::make_unique<GenericPoolManager>(GetSceneObject());
}

void GenericPoolSingleton::OnFrame() {
    trailPool->Update();
    lightPool->Update();
}

std::vector<Ref<SceneObject>> GenericPoolManager::GetAllInReady(std::string_view name) {
    const GenericPool* pool = Find(name);
    return pool ? pool->ready : std::vector<Ref<SceneObject>>();
}

bool GenericPoolSingleton::IsInitialized() {
    return SceneObject::FindInScene(StaticClass().name) != nullptr;
}

}  // namespace game
