/*
 * Finds a zone's numbered objects and works out its bounds. The first lookup by number searches
 * the whole tree below the zone and keeps the result for later ones.
 */
#include "dungeon/levels/ZoneDescriptor.h"

#include "characters/navigation/authoring/GlobalNavHelper.h"
#include "engine/base/Describe.h"
#include "shell/settings/GameVars.h"

#include <deque>
#include <stdexcept>

namespace game {

DESCRIBE_MEMBERS(IndexedZoneComponent, _index)
DESCRIBE_MEMBERS(ZoneDescriptor, zoneExits, useParentEnvironmentType, environmentType)

std::map<int32_t, Ref<SceneObject>> IndexedZoneComponent::FindIndexedComponents(SceneObject& root) {
    std::map<int32_t, Ref<SceneObject>> found;
    std::deque<SceneObject*> queue{&root};
    for (; !queue.empty(); queue.pop_front()) {
        SceneObject& object = *queue.front();
        for (SceneObject* child : object.GetChildren()) queue.push_back(child);
        const auto* indexed = object.Get<IndexedZoneComponent>();
        // The insertion fails if the number is already taken. The default number 0 counts too, so
        // two objects that were never numbered also collide.
        if (indexed && !found.try_emplace(indexed->Index(), &object).second)
            throw std::invalid_argument("The zone " + root.GetName() + " has two objects with the index " +
                                        std::to_string(indexed->Index()));
    }
    return found;
}

SceneObject* ZoneDescriptor::FindIndexedObject(int32_t index) {
    // If the search throws, nothing is kept, and the next lookup searches and throws again.
    if (!_indexedComponents) _indexedComponents = IndexedZoneComponent::FindIndexedComponents(GetSceneObject());
    const auto found = _indexedComponents->find(index);
    return found == _indexedComponents->end() ? nullptr : found->second.Get();
}

ZoneDescriptor::Bounds ZoneDescriptor::CalculateZoneMinAndMax(const SceneObject& zone) {
    const auto* range = zone.Get<GlobalNavHelper>();
    const Vec3 extent = range ? range->m_Range : Vec3(EditorVars::GridSize);
    // Only y is shifted by half the extent. A zone at (64, 0, 0) with an extent of 64 reaches from
    // (64, -32, 0) to (128, 32, 64).
    const Vec3 min = zone.GetPosition() - Vec3(0, extent.y / 2, 0);
    return {min, min + extent};
}

}  // namespace game
