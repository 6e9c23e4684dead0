#include "ui/common/util/Copies.h"

#include <utility>

namespace game {

SceneObject& AddCopy(const SceneObject& original, SceneObject& parent, std::string name) {
    SceneObject& copy = Clone(original, &parent);
    copy.SetName(std::move(name));
    copy.SetActive(true);
    return copy;
}

SceneObject& AddCopyAt(const SceneObject& original, SceneObject& parent, std::string name, const Vec2& position) {
    SceneObject& copy = AddCopy(original, parent, std::move(name));
    copy.SetLocalPosition(Vec3(position, 0));
    return copy;
}

void DestroyAll(std::vector<Ref<SceneObject>>& objects) {
    for (const Ref<SceneObject>& object : std::exchange(objects, {})) {
        if (!object) continue;
        // The object exists until the end of the frame, and must not be found instead of a new one with the same name.
        object->SetActive(false);
        object->SetName("");
        Destroy(object.Get());
    }
}

}  // namespace game
