/*
 * Clones a UI template below the screen stack's object, gives it the template's name and leaves it
 * inactive, so that the caller decides when it is shown.
 */
#include "features/guide/LoadOverlay.h"

#include "engine/assets/Resources.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

SceneObject& LoadOverlay(const std::string& name) {
    const SceneObject* original = LoadAsset<SceneObject>("UI/" + name);
    if (!UIStack::Instance() || !original) throw std::logic_error(name + " didnt Init: it needs its template and a UI");
    SceneObject& overlay = Clone(*original, &UIStack::Instance()->GetSceneObject());
    overlay.SetName(name);
    overlay.SetActive(false);
    return overlay;
}

}  // namespace game
