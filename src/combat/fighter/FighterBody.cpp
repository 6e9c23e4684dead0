/*
 * Turns a pooled object into a fighter that stands under an anchor, and later takes it apart
 * again. Build has the variant create its character from the equipment, then needs a Combatant on
 * that character; GiveBack is the way out for finished fighters and half-built ones alike.
 */
#include "combat/fighter/FighterBody.h"

#include "characters/looks/CharacterVariant.h"
#include "combat/fighter/Combatant.h"
#include "core/runtime/Debug.h"
#include "shell/pools/ObjectManager.h"

namespace game {

FighterBody FighterBody::Build(SceneObject* pooled, const std::map<std::string, std::string>& equipments,
                               SceneObject& anchor) {
    auto* variant = pooled ? pooled->Get<CharacterVariant>() : nullptr;
    if (variant) {
        pooled->SetParent(&anchor);
        Table partitions;
        for (const auto& [partition, asset] : equipments) partitions.Set(partition, asset);
        // Set before the character is instantiated. The character is read right below, while
        // Combatant::Ready tells later when its equipment has loaded.
        variant->SyncLoad = false;
        variant->InstantiateCharacter(partitions);
    }
    SceneObject* character = variant ? variant->CharacterInstance() : nullptr;
    auto* fighter = character ? character->Get<Combatant>() : nullptr;
    if (!fighter) {
        QZ::Debug::LogError("Failed to create hero game object");
        // A temporary body without a fighter lets GiveBack recycle the variant.
        if (variant) FighterBody{variant}.GiveBack();
        else if (pooled) ObjectManager::DestroyManagedObject(pooled);
        return {};
    }

    // A pooled character comes as its last battle left it.
    character->SetParent(&anchor);
    character->SetLocalPosition(Vec3(0));
    character->SetLocalAngles(Vec3(0));
    character->SetLocalScale(Vec3(1));
    character->SetActive(true);
    return {variant, fighter};
}

void FighterBody::GiveBack() {
    // The fields are emptied first, so a second call finds null and does nothing.
    const Ref lent = std::exchange(variant, nullptr);
    fighter = nullptr;
    if (!lent) return;
    lent->Recycle();
    ObjectManager::DestroyManagedObject(&lent->GetSceneObject());
}

}  // namespace game
