/*
 * Builds a row of loot icons by cloning a template for each item or spirit. Both public methods
 * pick the sprite names and leave the cloning to Add. They append to what is there, so repeated
 * calls add up.
 */
#include "dungeon/hud/modal/DungeonLootList.h"

#include "dungeon/items/EquipmentModel.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DungeonLootIcon, frame, icon, newMark)
DESCRIBE_MEMBERS(DungeonLootList, lootTemplate)

void DungeonLootList::Add(const std::string& frame, const std::string& icon, bool isNew) {
    SceneObject& object = Clone(lootTemplate->GetSceneObject(), &GetSceneObject());
    // The clone is switched on explicitly, so the template itself can stay hidden.
    object.SetActive(true);
    const auto& found = *object.Get<DungeonLootIcon>();
    // Spirits pass no frame and keep the template's own.
    if (!frame.empty()) found.frame->SetSpriteName(frame);
    found.icon->SetSpriteName(icon);
    found.newMark->SetActive(isNew);
}

void DungeonLootList::AddItems(const ItemList& items) {
    const eGender gender = CharacterManager::Instance().GetCurrentGender();
    for (const auto& item : items) {
        const ItemModel* kind = item ? item->Model() : nullptr;
        // Entries without a model or art are skipped, since there would be no icon to show.
        if (!kind || !kind->itemArt) continue;
        Add(std::string(item->RarityFrameName()), kind->itemArt->GetIconNameForGender(gender), false);
    }
}

void DungeonLootList::AddSpirits(const SpiritList& spirits, const std::optional<std::vector<int32_t>>& seenBefore) {
    for (const auto& spirit : spirits) {
        const SpiritModel* kind = spirit ? spirit->Model() : nullptr;
        if (!kind) continue;
        // With 3 and 5 seen before, a spirit with id 7 is new and one with id 5 isn't. An empty
        // list makes all new, a missing one none.
        const bool isNew = seenBefore && std::ranges::count(*seenBefore, kind->GetId()) == 0;
        Add("", kind->IconPath(), isNew);
    }
}

}  // namespace game
