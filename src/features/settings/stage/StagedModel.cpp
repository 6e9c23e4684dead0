/*
 * Puts a variant in its place on the stage, then has its character created and brought to idle.
 * The variant is placed first and stays there even when null is returned.
 */
#include "features/settings/stage/StagedModel.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "characters/views/CharacterSlot.h"
#include "characters/views/PooledCharacter.h"
#include "shell/boot/GameEngine.h"

namespace game {

MoveController* StageModel(SceneObject& variant, SceneObject& stage, float x, float yaw) {
    stage.SetLocalPosition(kCreationStage);
    // The parent is set first, because the local values below are relative to it.
    variant.SetParent(&stage);
    variant.SetLocalScale(Vec3(1));
    variant.SetLocalPosition({x, 0, 0});
    variant.SetLocalAngles({0, yaw, 0});

    auto* recipe = variant.Get<CharacterVariant>();
    SceneObject* character =
        recipe ? PlaceCharacter(*recipe, variant, {.angles = {0, 180, 0}, .scale = Vec3(3)}) : nullptr;
    // Null if the variant has no CharacterVariant, or if no character came of it.
    if (!character) return nullptr;
    CharacterSlot::SetObjLayer(character, GameEngine::defaultLayer());
    auto* moves = character->Get<MoveController>();
    if (!moves) return nullptr;
    moves->Initialize();
    moves->TransitionTo(CombatantMoveState::kIdle);
    return moves;
}

}  // namespace game
