#include "features/settings/stage/StagedModel.h"

#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "engine/stage/looks/Renderer.h"
#include "shell/boot/GameEngine.h"

namespace game {

void SetObjLayer(SceneObject& object, int layer) {
    object.SetLayer(layer);
    for (Renderer* renderer : object.GetAllBelow<Renderer>(Search::All)) renderer->GetSceneObject().SetLayer(layer);
}

static void Place(SceneObject& object, SceneObject& parent, float x, float yaw, float scale) {
    object.SetParent(&parent);
    object.SetLocalScale(Vec3(scale));
    object.SetLocalPosition({x, 0, 0});
    object.SetLocalAngles({0, yaw, 0});
}

MoveController* StageModel(SceneObject& variant, SceneObject& stage, float x, float yaw) {
    stage.SetLocalPosition(kCreationStage);
    Place(variant, stage, x, yaw, 1);
    auto* recipe = variant.Get<CharacterVariant>();
    if (recipe) recipe->InstantiateCharacter();
    SceneObject* character = recipe ? recipe->CharacterInstance() : nullptr;
    if (!character) return nullptr;
    Place(*character, variant, 0, 180, 3);
    SetObjLayer(*character, GameEngine::defaultLayer());
    auto* moves = character->Get<MoveController>();
    if (!moves) return nullptr;
    moves->Initialize();
    moves->TransitionTo(CombatantMoveState::kIdle);
    return moves;
}

}  // namespace game
