#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace game {

/// The parent of the chests that a scene's placements load. It is destroyed with the level.
class InteractableObjectManager : public Component {
    DESCRIBE(InteractableObjectManager, Component)
public:
    /// Creates the component if there is none.
    static InteractableObjectManager& Instance();

    void SetParent(SceneObject* parent);
    void LoadInteractableObject(const std::string& templatePath, const Vec3& position, const Quat& rotation);
    void LoadInteractableObject(const std::string& templatePath, const Vec3& position, const Vec3& eulerAngles,
                                const Vec3& scale);
    void ClearAllIneractableOjbects();

private:
    SceneObject* Load(const std::string& templatePath, const Vec3& position, const Quat& rotation);

    std::vector<Ref<SceneObject>> m_InteractableObjects;
};

}  // namespace game
