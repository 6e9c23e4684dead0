/*
 * Keeps an object together with its scene path, so that Get can look it up again once the held
 * reference is empty.
 */
#include "shell/util/objects/SceneReference.h"

#include "engine/base/Describe.h"
#include "shell/hierarchy/HierarchyHelper.h"

namespace game {

DESCRIBE_MEMBERS(SceneReference, scenePath)

SceneObject* SceneReference::Get() {
    // A miss isn't remembered: the next call searches again.
    if (!found && !scenePath.empty()) found = SceneObject::FindInScene(scenePath);
    return found.Get();
}

void SceneReference::Set(SceneObject* value) {
    found = value;
    scenePath = value ? GetTransformPath(*value) : "";
}

}  // namespace game
