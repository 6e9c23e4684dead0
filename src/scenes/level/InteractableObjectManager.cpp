/*
 * Clones templates into the scene below one object, created on first use, and records the clones
 * so that they can be destroyed together. Both public loading methods go through Load, which
 * places the clone and adds it to the list. The list belongs to the component, so a new instance
 * starts with an empty one.
 */
#include "scenes/level/InteractableObjectManager.h"

#include "content/assets/Assets.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE_MEMBERS(InteractableObjectManager)

InteractableObjectManager& InteractableObjectManager::Instance() {
    static Global<Ref<InteractableObjectManager>> instance;
    // An object that is doomed but not yet gone counts as missing too; otherwise new clones would
    // be put below a parent that is about to disappear.
    if (!*instance || (*instance)->GetSceneObject().IsDoomed())
        *instance = &SceneObject::Create("InteractableObjectManager").Add<InteractableObjectManager>();
    return **instance;
}

void InteractableObjectManager::SetParent(SceneObject* parent) {
    GetSceneObject().SetParent(parent);
}

SceneObject* InteractableObjectManager::Load(const std::string& templatePath, const Vec3& position,
                                             const Quat& rotation) {
    const auto* prefab = QZ::Assets::Load<SceneObject>(templatePath);
    if (!prefab) {
        QZ::Debug::LogError("No interactable resource found [{0}]", templatePath);
        return nullptr;
    }
    SceneObject& object = Clone(*prefab, &GetSceneObject());
    object.SetPosition(position);
    object.SetRotation(rotation);
    m_InteractableObjects.push_back(&object);
    return &object;
}

void InteractableObjectManager::LoadInteractableObject(const std::string& templatePath, const Vec3& position,
                                                       const Quat& rotation) {
    Load(templatePath, position, rotation);
}

void InteractableObjectManager::LoadInteractableObject(const std::string& templatePath, const Vec3& position,
                                                       const Vec3& eulerAngles, const Vec3& scale) {
    // Load returns null for a missing template, so the scale is only set on a clone that exists.
    if (SceneObject* object = Load(templatePath, position, FromEuler(eulerAngles))) object->SetLocalScale(scale);
}

void InteractableObjectManager::ClearAllIneractableOjbects() {
    // The member is emptied before the loop starts, so the loop walks a list of its own.
    for (const Ref<SceneObject>& object : std::exchange(m_InteractableObjects, {})) Destroy(object.Get());
}

}  // namespace game
