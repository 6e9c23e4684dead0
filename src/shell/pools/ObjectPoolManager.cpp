/*
 * Lends out a fixed number of copies per template. Use() moves an item from ready to active and
 * starts it; Recycle() moves it back and stops it, and each frame Update() does the same for items
 * whose IsActive() has turned false. An item can outlive its object: GiveObject() then makes a new
 * copy for it. Pools are found by name, so a copy has to keep the name of its template.
 */
#include "shell/pools/ObjectPoolManager.h"

#include "engine/base/Describe.h"
#include "engine/stage/looks/ParticleSystem.h"
#include "shell/pools/PoolSingleton.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(ObjectPoolManager)

/// Free items are children of the manager, so that they aren't destroyed with their last user.
static void PutAway(SceneObject& object) {
    // Without a manager the object simply stays where it is.
    if (auto* manager = ObjectPoolManager::Instance()) object.SetParent(&manager->GetSceneObject());
}

void GOPoolItem::Activate() {
    if (object) object->SetActive(true);
}

void GOPoolItem::Deactivate() {
    if (!object) return;
    object->SetActive(false);
    PutAway(*object);
}

void PSPoolItem::Init(SceneObject& copy) {
    particles = copy.Get<ParticleSystem>();
}

void PSPoolItem::Activate() {
    if (!particles) return;
    particles->Simulate(0.001f);
    particles->Play();
}

void PSPoolItem::Deactivate() {
    if (!particles) return;
    // This comes before the check below because an item that Update() brings back is no longer
    // alive, yet must still leave its user's object.
    PutAway(particles->GetSceneObject());
    if (!particles->IsAlive()) return;
    particles->Clear();
    particles->Stop();
}

bool PSPoolItem::IsActive() const {
    return particles && particles->IsAlive();
}

SceneObject* PSPoolItem::GetObject() const {
    return particles ? &particles->GetSceneObject() : nullptr;
}

bool ObjectPool::GiveObject(IPoolItem& item) const {
    SceneObject* present = item.GetObject();
    if (present && !present->IsDoomed()) return true;
    SceneObject* copy = makeCopy();
    if (copy) item.Init(*copy);
    return copy != nullptr;
}

void ObjectPool::Register(std::unique_ptr<IPoolItem> item) {
    // If no copy can be made, the item still takes its place in the pool, and Use() tries again
    // later.
    if (GiveObject(*item)) item->Deactivate();
    ready.push_back(std::move(item));
}

IPoolItem* ObjectPool::Use() {
    // The recycled item becomes the only one in ready, so it is the one handed out below.
    if (ready.empty() && !active.empty()) Recycle(*active.front());
    if (ready.empty()) return nullptr;
    active.push_back(std::move(ready.front()));
    ready.pop_front();
    IPoolItem& item = *active.back();
    // The item stays in active without an object. IsActive() is then false, so the next Update()
    // puts it back.
    if (!GiveObject(item)) return nullptr;
    item.Activate();
    return &item;
}

void ObjectPool::Recycle(IPoolItem& item) {
    const auto place = std::ranges::find(active, &item, &std::unique_ptr<IPoolItem>::get);
    if (place == active.end()) return;
    // Only the pointer moves, so the reference to the item stays valid for Deactivate() after the
    // erasure.
    ready.push_back(std::move(*place));
    active.erase(place);
    item.Deactivate();
}

void ObjectPool::RecycleAll() {
    while (!active.empty()) Recycle(*active.back());
}

void ObjectPool::Update() {
    // Recycle() erases the entry at i, so the loop goes backwards: the entries still to be visited
    // keep their index.
    for (size_t i = active.size(); i-- > 0;) {
        if (!active[i]->IsActive()) Recycle(*active[i]);
    }
}

void ObjectPool::Clean() {
    // Brings the items in use into ready, so that the loop below reaches them too.
    RecycleAll();
    for (auto& item : ready) {
        if (SceneObject* object = item->GetObject()) Destroy(object);
    }
    ready.clear();
}

ObjectPoolManager* ObjectPoolManager::Instance() {
    return GetPoolSingleton<ObjectPoolManager>();
}

SceneObject& ObjectPoolManager::MakeCopy(const SceneObject& prefab) {
    SceneObject& copy = Clone(prefab);
    // Recycle() finds the pool of an item by this name.
    copy.SetName(prefab.GetName());
    return copy;
}

void ObjectPoolManager::Recycle(IPoolItem& item) {
    SceneObject* object = item.GetObject();
    if (ObjectPool* pool = object ? FindPool(object->GetName()) : nullptr) pool->Recycle(item);
}

}  // namespace game
