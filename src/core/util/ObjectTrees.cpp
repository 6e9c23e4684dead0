/*
 * Searches trees of scene objects by name and applies changes to whole trees. The single searches
 * walk by themselves and stop at the first match, while the searches for all matches and the
 * setters go through RecursiveOp, which visits a parent before its children. A search that fails
 * gives null, and the functions here accept null, so a lookup can be passed straight into a
 * change.
 */
#include "core/util/ObjectTrees.h"

#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/World.h"
#include "engine/stage/looks/Material.h"
#include "engine/stage/looks/Renderer.h"

#include <algorithm>

namespace QZ::Util {

// An empty name that needn't be exact matches every object. GetObjects relies on this to list a
// whole tree; the single searches refuse empty names before they get here.
static bool Matches(const SceneObject& object, std::string_view name, bool exactMatch) {
    return exactMatch ? object.GetName() == name : object.GetName().find(name) != std::string::npos;
}

SceneObject* GetObject(SceneObject* obj, std::string_view name, bool exactMatch) {
    if (!obj || name.empty()) return nullptr;
    if (Matches(*obj, name, exactMatch)) return obj;
    for (SceneObject* child : obj->GetChildren()) {
        if (SceneObject* found = GetObject(child, name, exactMatch)) return found;
    }
    return nullptr;
}

SceneObject* GetObjectBreadthFirst(SceneObject* obj, std::string_view name, bool exactMatch) {
    if (!obj || name.empty()) return nullptr;
    std::vector<SceneObject*> objects{obj};
    // The list is both queue and record: children go to its end, so a level is finished before the
    // next begins. It is walked by index because the insertion may move its memory.
    for (size_t i = 0; i < objects.size(); ++i) {
        if (Matches(*objects[i], name, exactMatch)) return objects[i];
        const auto children = objects[i]->GetChildren();
        objects.insert(objects.end(), children.begin(), children.end());
    }
    return nullptr;
}

SceneObject* GetObjectExactMatch(SceneObject* obj, std::string_view name) {
    if (name.find('/') == std::string_view::npos) return GetObjectBreadthFirst(obj, name, true);
    // Each part is searched depth first from the object found before, that object included, so
    // "A/A" can stay on one A. A missing or empty part gives null, which the remaining parts pass
    // on; "/B" therefore finds nothing.
    for (const std::string& part : Split(name, '/')) obj = GetObject(obj, part, true);
    return obj;
}

static std::vector<SceneObject*> FindAll(SceneObject* obj, std::string_view name, bool exactMatch) {
    std::vector<SceneObject*> found;
    RecursiveOp(obj, [&](SceneObject& object) {
        if (Matches(object, name, exactMatch)) found.push_back(&object);
        return true;
    });
    return found;
}

std::vector<SceneObject*> GetObjects(SceneObject* obj, std::string_view name) {
    return FindAll(obj, name, false);
}

std::vector<SceneObject*> GetObjectsExactMatch(SceneObject* obj, std::string_view name) {
    return FindAll(obj, name, true);
}

std::vector<SceneObject*> GetSortedChildren(SceneObject* container, std::string_view prefix) {
    std::vector<SceneObject*> found;
    if (!container) return found;
    std::ranges::copy_if(container->GetChildren(), std::back_inserter(found),
                         [&](SceneObject* child) { return child->GetName().starts_with(prefix); });
    // With the prefix "Item", the names Item10, Item2 and Itemx get the keys 10, 2 and 0 and end
    // up as Itemx, Item2, Item10. The sort is stable, so children with equal numbers keep their
    // order in the container.
    std::ranges::stable_sort(found, {}, [&](SceneObject* child) {
        return ParseInt32(std::string_view(child->GetName()).substr(prefix.size())).value_or(0);
    });
    return found;
}

SceneObject* Ascend(std::string_view ancestorName, SceneObject* child) {
    while (child) {
        // Goes up before comparing, so the child itself never counts as its own ancestor. Above
        // the root the parent is null, which ends the loop and becomes the result.
        child = child->GetParent();
        if (child && child->GetName() == ancestorName) break;
    }
    return child;
}

std::vector<Material*> GatherMaterials(SceneObject* obj, std::string_view name) {
    std::vector<Material*> found;
    for (Renderer* renderer : FindAllComponents<Renderer>(obj)) {
        std::ranges::copy_if(renderer->GetMaterials(), std::back_inserter(found), [&](Material* material) {
            // Empty material slots are skipped. The text need only be contained, so "Skin" also
            // finds an instance named "Skin (Instance)".
            return material && material->GetName().find(name) != std::string::npos;
        });
    }
    return found;
}

void RecursiveOp(SceneObject* obj, const Function<bool, SceneObject&>& fnObj) {
    // A false from the function ends only this branch; the siblings of the object are still
    // visited.
    if (!obj || !fnObj(*obj)) return;
    for (SceneObject* child : obj->GetChildren()) RecursiveOp(child, fnObj);
}

void SetActiveRecursive(SceneObject* obj, bool active) {
    RecursiveOp(obj, [active](SceneObject& object) {
        // Sets each object's own state, not just the root's, so a single object that was off
        // before is switched on too.
        object.SetActive(active);
        return true;
    });
}

void SetActiveRecursive(SceneObject* obj, std::string_view exactName, bool active) {
    SetActiveRecursive(GetObject(obj, exactName, true), active);
}

void SetLayerRecursive(SceneObject* obj, int layer) {
    RecursiveOp(obj, [layer](SceneObject& object) {
        object.SetLayer(layer);
        return true;
    });
}

void SetLayerRecursive(SceneObject* obj, std::string_view name, int layer) {
    // A part of the name is enough here, unlike in the SetActiveRecursive that takes a name.
    SetLayerRecursive(GetObject(obj, name), layer);
}

void SetLayerRecursive(SceneObject* obj, int layer, int checkLayer) {
    RecursiveOp(obj, [=](SceneObject& object) {
        // Remembered before SetLayer, which would change the answer. An object on another layer
        // returns false and so shields everything below it, even objects that are on checkLayer.
        const bool isMeant = object.GetLayer() == checkLayer;
        if (isMeant) object.SetLayer(layer);
        return isMeant;
    });
}

void SetLayerRecursiveCheckRoot(SceneObject* root, int layer) {
    if (root && root->GetLayer() != layer) SetLayerRecursive(root, layer);
}

void SetLayerRecursiveCheckRoot(SceneObject* obj, std::string_view name, int layer) {
    // The layer tested is that of obj, not of the object the name finds. If obj is on the layer
    // already, a named object on another layer stays as it is.
    if (obj && obj->GetLayer() != layer) SetLayerRecursive(obj, name, layer);
}

void Parent(SceneObject* parent, SceneObject* child) {
    if (parent && child) child->SetParent(parent, false);
}

void Parent(SceneObject* parent, std::string_view name, SceneObject* child) {
    // A name that isn't found gives null, and the child then stays where it was.
    Parent(GetObjectExactMatch(parent, name), child);
}

void BroadcastMessage(std::string_view message, const Value& value) {
    World::Get().Broadcast(message, value);
}

}  // namespace QZ::Util

namespace QZ::Misc {

SceneObject* GetObject(SceneObject* obj, std::string_view name, bool exactMatch) {
    // With an empty name the first match is the start object itself. An exact search for an empty
    // name still finds nothing.
    return name.empty() && !exactMatch ? obj : Util::GetObject(obj, name, exactMatch);
}

std::vector<SceneObject*> GetObjects(SceneObject* obj, std::string_view name) {
    return Util::GetObjects(obj, name);
}

}  // namespace QZ::Misc
