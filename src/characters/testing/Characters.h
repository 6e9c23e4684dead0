#pragma once

#include "characters/looks/AvatarComponent.h"
#include "characters/looks/CharacterVariant.h"
#include "characters/moves/MoveController.h"
#include "engine/testing/SceneTest.h"
#include "shell/pools/ObjectManager.h"

namespace game {

/// A dressed character with initialised moves, loaded by its model's name as the game does.
inline SceneObject& SpawnCharacter(const std::string& model, const Vec3& position = Vec3(0)) {
    auto& variant = *ObjectManager::GetNext(CharacterVariant::PathOf(model), position)->Get<CharacterVariant>();
    variant.InstantiateCharacter();
    SceneObject& character = *variant.CharacterInstance();
    character.Get<MoveController>()->Initialize();
    for (int frames = 0; frames < 100 && !character.Get<AvatarComponent>()->Ready(); ++frames) RunFrame(0);
    return character;
}

}  // namespace game
