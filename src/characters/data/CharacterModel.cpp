/*
 * Builds prefab paths for characters and preloads what a character needs. The gendered variants
 * load the player's prefab first and then run the common Preload.
 */
#include "characters/data/CharacterModel.h"

#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "engine/graph/Graph.h"
#include "shell/events/GameStateEvents.h"
#include "shell/pools/ObjectManager.h"

namespace game {

DESCRIBE_MEMBERS(CharacterModel, name, displayName, characterClass, autoAttack, portraitName, resourceDirectory,
                 prefabName, elementalType, audioName, isNPC, isPlayer, team, dialogueTextColor, speed, rvoRadius,
                 heightOffset, slotSize, slotPriority, difficultyRating, detectionArea, chaseDistance, aiTriggerRef)

Graph* CharacterModel::AITrigger() const {
    return aiTriggerRef.Value<Graph>();
}

std::string CharacterModel::ResourcePrefabName() const {
    // The directory "A" and the prefab "B_{Gender}" give "Bundles/A/Variants/B_{Gender}"; the
    // placeholder is still in the path.
    return Format("Bundles/{0}/Variants/{1}", resourceDirectory, prefabName);
}

std::string CharacterModel::PrefabNameFromGender(eGender gender) const {
    // For that example, Male gives a path ending in "B_M"; every other value gives "B_F".
    return Replace(ResourcePrefabName(), "{Gender}", gender == eGender::Male ? "M" : "F");
}

void CharacterModel::Preload() {
    if (characterClass) characterClass->Preload();
    // Attacks are prepared only in the dungeon state, so preloading in another state leaves them
    // out.
    if (autoAttack && GetGameState() == eGameState::Dungeon) autoAttack->Preload();
    // A graph is shared, not pooled: loading it is all there is to prepare.
    AITrigger();
}

void CharacterModel::PreloadWithGender(eGender gender) {
    // For other characters the prefab isn't preloaded here.
    if (isPlayer) ObjectManager::Preload(PrefabNameFromGender(gender));
    Preload();
}

void CharacterModel::PreloadWithGenderMain(eGender gender) {
    if (isPlayer) ObjectManager::Preload(PrefabNameFromGenderMain(gender));
    Preload();
}

}  // namespace game
