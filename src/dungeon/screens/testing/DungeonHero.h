#pragma once

#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/LocalPlayer.h"
#include "core/json/JSON.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/items/ItemModel.h"
#include "dungeon/items/SpiritModel.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/assets/Assets.h"

namespace game {

/// Opens a dungeon hero as the overworld does, with one item and one spirit of each kind, and puts his figure into the
/// scene as the local player. A hero who is there already stays.
inline CharacterRecord& PlayDungeonHero() {
    CharacterManager& characters = CharacterManager::Instance();
    if (PlayerManager::LocalPlayerGameObject()) return *characters.CurrentCharacter();
    AddAssetFolder("src/dungeon/testdata");
    AddAssetFolder("src/dungeon/screens/testdata");

    characters.SetCurrentCharacter(std::make_shared<CharacterRecord>(std::make_shared<QZ::Lumox::CharacterData>(QZ::JSON::Parse(
        R"({"characterId": 1, "stats": {"gold": 250, "stamina": {"max": 10, "current": 6},
            "spirits": {}, "equipment": {}, "general": {"name": "Bram", "class": 1, "level": 4}}})"))));
    CharacterRecord& record = *characters.CurrentCharacter();
    for (const auto& model : ItemCatalog::Instance().GetAllModels())
        record.EquipmentRecord.items.push_back(std::make_shared<ItemInstance>(model->GetId(), 1, model->rarity));
    for (const auto& model : SpiritCatalog::Instance().GetAllModels())
        record.SpiritsRecord.spirits.push_back(std::make_shared<SpiritInstance>(*model));

    SceneObject& figure = SceneObject::Create("hero");
    figure.Add<StatsComponent>().LocalOnly = true;
    figure.Add<CombatController>();
    figure.Add<AbilityComponent>();
    auto& inventory = figure.Add<InventoryComponent>();
    MakeLocalPlayer(figure);
    inventory.Initialize(true, &record, {});
    return record;
}

}  // namespace game
