#pragma once

#include "core/runtime/Action.h"
#include "engine/scene/SceneObject.h"

#include <string_view>
#include <vector>

namespace engine {
class Material;
}

/// Searches in trees of scene objects, and changes to whole trees. Objects may be null: then nothing is found or done.
/// Inactive objects count like all others.
namespace QZ::Util {

/// The first object whose name contains this text, or equals it: the object itself or one below it, depth first. An
/// empty name finds none.
SceneObject* GetObject(SceneObject* obj, std::string_view name, bool exactMatch = false);
/// The same, breadth first.
SceneObject* GetObjectBreadthFirst(SceneObject* obj, std::string_view name, bool exactMatch);
/// By exact name, breadth first, or by a path: "List/Icon" finds an Icon at any depth below List. A path may begin with
/// the object itself.
SceneObject* GetObjectExactMatch(SceneObject* obj, std::string_view name);
/// All matching objects of the tree. Every name contains the empty text.
std::vector<SceneObject*> GetObjects(SceneObject* obj, std::string_view name);
std::vector<SceneObject*> GetObjectsExactMatch(SceneObject* obj, std::string_view name);
/// The children "Slot1", "Slot2", "Slot10" in the order of their numbers; without a number it is 0.
std::vector<SceneObject*> GetSortedChildren(SceneObject* container, std::string_view prefix);
/// The nearest object of this name above the child.
SceneObject* Ascend(std::string_view ancestorName, SceneObject* child);

/// The first component of type T on the object or below it.
template <class T>
T* FindComponent(SceneObject* obj) {
    return obj ? obj->GetBelow<T>(Search::All) : nullptr;
}
template <class T>
T* FindComponent(SceneObject* obj, std::string_view name) {
    return FindComponent<T>(GetObject(obj, name));
}
template <class T>
T* FindComponentUnder(SceneObject* obj, std::string_view containerName) {
    return FindComponent<T>(GetObjectExactMatch(obj, containerName));
}
template <class T>
T* FindComponentUpwards(SceneObject* obj) {
    return obj ? obj->GetInParents<T>() : nullptr;
}
template <class T>
std::vector<T*> FindAllComponents(SceneObject* obj) {
    return obj ? obj->GetAllBelow<T>(Search::All) : std::vector<T*>();
}
/// The outermost components of type T below the object, the nearest first. The search doesn't go below a component that
/// it has found.
template <class T>
std::vector<T*> FindNestedComponents(SceneObject* start) {
    std::vector<T*> found;
    std::vector<SceneObject*> objects{start};
    for (size_t i = 0; start && i < objects.size(); ++i) {
        for (SceneObject* child : objects[i]->GetChildren()) {
            if (T* component = child->Get<T>()) found.push_back(component);
            else objects.push_back(child);
        }
    }
    return found;
}

/// The materials of the renderers on the object and below it, or those with this text in their names. Each renderer
/// gets its own, so that a change shows nowhere else.
std::vector<Material*> GatherMaterials(SceneObject* obj, std::string_view name = "");

/// Calls the function for the object and all below it. Where it returns false, it isn't called further down.
void RecursiveOp(SceneObject* obj, const Function<bool, SceneObject&>& fnObj);
void SetActiveRecursive(SceneObject* obj, bool active);
void SetActiveRecursive(SceneObject* obj, std::string_view exactName, bool active);
void SetLayerRecursive(SceneObject* obj, int layer);
void SetLayerRecursive(SceneObject* obj, std::string_view name, int layer);
/// Leaves those on other layers alone, with all below them.
void SetLayerRecursive(SceneObject* obj, int layer, int checkLayer);
/// Do nothing when the object itself is on the layer already.
void SetLayerRecursiveCheckRoot(SceneObject* root, int layer);
void SetLayerRecursiveCheckRoot(SceneObject* obj, std::string_view name, int layer);

/// Moves the child below the parent, or below what the name finds there. It keeps its place relative to its parent.
void Parent(SceneObject* parent, SceneObject* child);
void Parent(SceneObject* parent, std::string_view name, SceneObject* child);

/// Calls the method of this name on every component that has one, on all active objects of the scene.
void BroadcastMessage(std::string_view message, const Value& value = {});

}  // namespace QZ::Util

namespace QZ::Misc {

/// Depth first, like Util::GetObject, but an empty name is contained in every name.
SceneObject* GetObject(SceneObject* obj, std::string_view name, bool exactMatch = false);
inline SceneObject* GetObjectExactMatch(SceneObject* obj, std::string_view name) {
    return GetObject(obj, name, true);
}
std::vector<SceneObject*> GetObjects(SceneObject* obj, std::string_view name);

template <class T>
T& FindOrAdd(SceneObject& root) {
    return root.GetOrAdd<T>();
}
/// The first component on an active object of the tree, or else a new one on its root.
template <class T>
T& FindInTreeOrAdd(SceneObject& root) {
    T* found = root.GetBelow<T>();
    return found ? *found : root.Add<T>();
}

}  // namespace QZ::Misc
