/*
 * Keeps one global reference to the HUD's parent object, set by OnCreated or by a search in the
 * scene, and the callbacks that wait for it.
 */
#include "dungeon/hud/fight/HUDContainer.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/widgets/UIRoot.h"
#include "shell/util/development/DebugSystem.h"

namespace game {

DESCRIBE_MEMBERS(HUDContainer)

namespace {

struct Container {
    Ref<SceneObject> object;
    HUDContainer::SafeInit waiting;
};
Global<Container> container;

}  // namespace

SceneObject* HUDContainer::instance() {
    // A found object is kept; while there is none, each call searches again.
    if (!container->object) container->object = SceneObject::FindInScene("HUDContainer");
    if (!container->object) DebugSystem::Log("There is no Gmae Object call HUDContainer, please add one under UI");
    return container->object.Get();
}

void HUDContainer::SaftGetHUDContainer(const SafeInit& callback) {
    if (container->object) callback();
    else container->waiting += callback;
}

void HUDContainer::OnCreated() {
    container->object = &GetSceneObject();
    // The list is emptied before the callbacks run, so none of them is called a second time.
    std::exchange(container->waiting, {})();
}

void HUDContainer::PlaceOver(SceneObject& hud, const Vec3& worldPoint) {
    const Camera* world = Camera::GetMain();
    if (!world || UIRoot::GetAll().empty()) return;
    // The screen point links the two spaces: the main camera projects into it, and the UI root
    // converts it back.
    hud.SetPosition(UIRoot::ToWorld(Vec2(world->WorldToScreen(worldPoint))));
}

}  // namespace game
