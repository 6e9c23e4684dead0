/*
 * Prepares a new character for the local player: shows its body, aims the main camera at it, sets
 * up the audio and adds the selection of targets. A missing controller, body or camera component
 * is skipped and the other steps still run. The camera gets its target and both anchors before its
 * initial position is set.
 */
#include "dungeon/levels/LocalPlayer.h"

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/input/SelectionLogic.h"
#include "engine/stage/Camera.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/GameUtils.h"

namespace game {

void PresentLocalPlayer(SceneObject& player) {
    if (auto* controller = player.Get<PlayerController>()) {
        controller->SetInstantiatedParents();
        // The body is built hidden.
        if (SceneObject* body = controller->SkinnedRigPrefab()) body->SetActive(true);
    }
    const Camera* eye = GameUtils::GetMainCamera();
    if (auto* camera = eye ? eye->GetSceneObject().Get<PlayerCameraComponent>() : nullptr) {
        camera->SetTargetNormal(&player);
        camera->TargetLeft = player.FindPath("AnchorLeft");
        camera->TargetRight = player.FindPath("AnchorRight");
        camera->SetInitialCameraPosition();
    }
    CorvaneAudio::InitLocalPlayer();
    player.Add<SelectionLogic>();
}

}  // namespace game
