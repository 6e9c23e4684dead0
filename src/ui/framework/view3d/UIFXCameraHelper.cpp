/*
 * Listens to the UI stack and gives a camera other settings when a screen of a certain class
 * opens, then puts the old ones back on closing. The old settings wait in _previousParams, which
 * is filled by OnEnstack and emptied by OnBackstack. The UIStack must exist when OnCreated runs,
 * or the helper never subscribes.
 */
#include "ui/framework/view3d/UIFXCameraHelper.h"

#include "engine/base/Describe.h"
#include "engine/stage/cameras/Camera.h"
#include "ui/framework/stack/UIStack.h"

#include <typeinfo>

namespace game {

DESCRIBE_MEMBERS(UICameraParams, size, localPosition, localRotation, localScale)
DESCRIBE_MEMBERS(UIFXCameraHelper, relicRevealCameraParams)

UICameraParams UIFXCameraHelper::GetCameraParams(const Camera& camera) {
    const SceneObject& object = camera.GetSceneObject();
    return {.size = camera.orthographicSize,
            .localPosition = object.GetLocalPosition(),
            .localRotation = object.GetLocalAngles(),
            .localScale = object.GetLocalScale()};
}

void UIFXCameraHelper::SetCameraParams(Camera& camera, const UICameraParams& params) {
    SceneObject& object = camera.GetSceneObject();
    camera.orthographicSize = params.size;
    object.SetLocalPosition(params.localPosition);
    object.SetLocalAngles(params.localRotation);
    object.SetLocalScale(params.localScale);
}

void UIFXCameraHelper::OnCreated() {
    UIStack* stack = UIStack::Instance();
    if (!stack) return;
    stack->onEnstack.Add(this, &UIFXCameraHelper::OnEnstack);
    stack->onBackstack.Add(this, &UIFXCameraHelper::OnBackstack);
}

Camera* UIFXCameraHelper::FindCamera(const IStackableUI& screen) const {
    const auto* own = GetSceneObject().Get<IStackableUI>();
    // The exact runtime types are compared, so a screen of a derived class doesn't count.
    return own && typeid(*own) == typeid(screen) ? GetSceneObject().Get<Camera>() : nullptr;
}

void UIFXCameraHelper::OnEnstack(IStackableUI& screen) {
    Camera* camera = FindCamera(screen);
    if (!camera) return;
    // With a second screen of the class, the camera has already been moved.
    if (!_previousParams) _previousParams = GetCameraParams(*camera);
    // The settings have been remembered even if this moves nothing; closing then writes them back
    // all the same.
    if (relicRevealCameraParams.size > 0) SetCameraParams(*camera, relicRevealCameraParams);
}

void UIFXCameraHelper::OnBackstack(IStackableUI& screen) {
    Camera* camera = FindCamera(screen);
    if (!camera || !_previousParams) return;
    SetCameraParams(*camera, *_previousParams);
    // Emptied so that the next opening remembers the camera as it is then.
    _previousParams.reset();
}

}  // namespace game
