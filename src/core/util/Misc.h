#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Mesh;
}

namespace QZ::Misc {

/// True if the screen is dense enough to show high-resolution pictures.
bool HDAtlas();
inline bool IsRetina() {
    return HDAtlas();
}

// The game treats all devices alike, so none is of these classes.
inline constexpr bool IsPhone = false;
inline constexpr bool IsTablet = false;
inline constexpr bool IsLowMemoryRetina = false;
inline constexpr bool IsSlow = false;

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

/// An upright rectangle, with all of the texture on it.
Mesh& MakeQuadMesh(float xmin, float ymin, float xmax, float ymax);
/// A disc of as many triangles as it has segments. A radius of 0.5 takes in the texture from edge to edge.
Mesh& MakeCircleMesh(float radius, int segs);

}  // namespace QZ::Misc
