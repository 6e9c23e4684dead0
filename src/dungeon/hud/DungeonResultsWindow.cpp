/*
 * Fills the results window with one icon for each item and spirit of a successful run, cloned from
 * a template below the loot object. SetModel lets the base class handle the model first, then
 * picks the pictures and passes them to AddLoot.
 */
#include "dungeon/hud/DungeonResultsWindow.h"

#include "dungeon/items/EquipmentModel.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/base/Describe.h"
#include "engine/ui/Sprite.h"

#include <algorithm>

namespace game {

DESCRIBE_MEMBERS(DungeonLootIcon, frame, icon, newMark)
DESCRIBE_MEMBERS(DungeonResultsWindow, loot, lootTemplate)

void DungeonResultsWindow::AddLoot(const std::string& frame, const std::string& icon, bool isNew) {
    SceneObject& object = Clone(lootTemplate->GetSceneObject(), loot.Get());
    object.SetActive(true);
    const auto& found = *object.Get<DungeonLootIcon>();
    // An empty name, as passed for spirits, keeps the frame of the template.
    if (!frame.empty()) found.frame->SetSpriteName(frame);
    found.icon->SetSpriteName(icon);
    found.newMark->SetActive(isNew);
}

void DungeonResultsWindow::SetModel(const UIModalModel& model) {
    Super::SetModel(model);
    const auto* run = dynamic_cast<const UIModalDungeonSuccessModel*>(&model);
    // Other kinds of model are left to the base class and show no loot.
    if (!run || !loot || !lootTemplate) return;
    const eGender gender = CharacterManager::Instance().GetCurrentGender();
    for (const auto& item : run->items) {
        const ItemModel* kind = item ? item->Model() : nullptr;
        if (kind && kind->itemArt)
            AddLoot(std::string(item->RarityFrameName()), kind->itemArt->GetIconNameForGender(gender), false);
    }
    for (const auto& spirit : run->spirits) {
        const SpiritModel* kind = spirit ? spirit->Model() : nullptr;
        if (!kind) continue;
        // Without a list of seen spirits, nothing is marked as new. The list isn't extended here,
        // so two finds of the same unseen spirit both get the mark.
        const bool isNew = run->spiritsSeen && std::ranges::count(*run->spiritsSeen, kind->GetId()) == 0;
        AddLoot("", kind->IconPath(), isNew);
    }
}

}  // namespace game
