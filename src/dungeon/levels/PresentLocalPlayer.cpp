/*
 * Turns a new character into the local player's hero. The body is set up and shown first, then
 * BecomeHero fills the inventory and the abilities from the current character's record, and at the
 * end the camera, the audio and the selection are connected. Parts that the character or the scene
 * lacks are skipped without an error.
 */
#include "dungeon/levels/PresentLocalPlayer.h"

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/PlayerController.h"
#include "characters/input/SelectionLogic.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/stage/cameras/Camera.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/util/objects/GameUtils.h"

namespace game {

/// Gives the character the current hero's inventory and abilities.
static void BecomeHero(SceneObject& player) {
    CharacterRecord* hero = CharacterManager::Instance().CurrentCharacter();
    // Without a current hero the character is still presented, but its inventory and abilities
    // aren't initialised here.
    if (!hero) return;
    if (auto* inventory = player.Get<InventoryComponent>()) inventory->Initialize(true, hero, {});
    auto* abilities = player.Get<AbilityComponent>();
    CharacterModel* model = hero->GeneralRecord.CharacterModel();
    // The inventory needs only the record, so it is already filled when a missing model ends the
    // method here.
    if (!abilities || !model) return;
    abilities->Initialize(*model);
    abilities->LoadAndCreateAbilities();
}

void PresentLocalPlayer(SceneObject& player) {
    if (auto* controller = player.Get<PlayerController>()) {
        controller->SetInstantiatedParents();
        // The body is built hidden.
        if (SceneObject* body = controller->SkinnedRigPrefab()) body->SetActive(true);
    }
    BecomeHero(player);
    const Camera* eye = GameUtils::GetMainCamera();
    if (auto* camera = eye ? eye->GetSceneObject().Get<PlayerCameraComponent>() : nullptr) {
        camera->SetTargetNormal(&player);
        camera->TargetLeft = player.FindPath("AnchorLeft");
        camera->TargetRight = player.FindPath("AnchorRight");
        // This comes after the target and both anchors have been set.
        camera->SetInitialCameraPosition();
    }
    CorvaneAudio::InitLocalPlayer();
    player.Add<SelectionLogic>();
}

}  // namespace game
