/*
 * Builds the hero that the dungeon tours play with. PlayDungeonHero first loads the shared game
 * data, then makes a character record from inline JSON, and last puts together a figure whose
 * abilities and inventory are initialized from that record. Later calls find the figure through
 * PlayerManager and return the current record unchanged.
 */
#pragma once

#include "characters/control/CombatController.h"
#include "characters/control/PlayerManager.h"
#include "characters/data/Catalogs.h"
#include "characters/data/GlobalBalanceData.h"
#include "characters/stats/StatsComponent.h"
#include "characters/testing/MakeLocalPlayer.h"
#include "core/json/JSON.h"
#include "dungeon/abilities/AbilityComponent.h"
#include "dungeon/inventory/InventoryComponent.h"
#include "dungeon/inventory/testing/Rig.h"
#include "dungeon/items/ItemCatalogs.h"
#include "dungeon/records/CharacterManager.h"
#include "engine/assets/Resources.h"
#include "engine/stage/looks/Texture.h"
#include "shell/util/text/GlobalStringData.h"

namespace game {

/// Dyes need a gradient texture.
inline const engine::AssetRule dyeGradients("Dyes/*",
                                            [](const std::string&) { return std::make_unique<Texture>(1, 1); });

/// Opens the practice server's dungeon hero, with items and spirits, and adds the hero's figure to the scene. Keeps a
/// hero that already exists.
inline CharacterRecord& PlayDungeonHero() {
    CharacterManager& characters = CharacterManager::Instance();
    // The figure in the scene decides, not the record. A local player made elsewhere must
    // therefore come with a current character, while a record without a figure is replaced below.
    if (PlayerManager::LocalPlayerGameObject()) return *characters.CurrentCharacter();
    // Loads the texts and numbers of the game, instead of those in the test data.
    GlobalStringData::Instance();
    GlobalBalanceData::Instance();
    AddAssetFolder("src/dungeon/testdata");
    AddAssetFolder("src/dungeon/screens/testdata");

    // The numbers in "sets" match the uids of the spirits, not their spiritIds: 82 and 81 are
    // spirits 802 and 801, 0 matches none in the list, and spirit 803 is owned without being in
    // the set.
    characters.SetCurrentCharacter(
        std::make_shared<CharacterRecord>(std::make_shared<QZ::Lumox::CharacterData>(QZ::JSON::Parse(R"({
        "characterId": 7, "stats": {
            "gold": 250, "stamina": {"max": 10, "current": 6},
            "general": {"name": "Bram", "class": 2, "level": 4},
            "equipment": {"maxItems": 10, "items": [
                {"itemId": 401, "uid": 501, "level": 5, "rarity": 2}, {"itemId": 402, "uid": 502, "level": 3, "rarity": 1}]},
            "spirits": {"sets": [[82, 0, 81]], "spirits": [
                {"spiritId": 801, "uid": 81, "level": 4}, {"spiritId": 802, "uid": 82}, {"spiritId": 803, "uid": 83}]}
        }})"))));
    CharacterRecord& record = *characters.CurrentCharacter();

    SceneObject& figure = SceneObject::Create("hero");
    auto& stats = figure.Add<StatsComponent>();
    stats.LocalOnly = true;
    stats.MaxHitPoints.SetBaseValue(100);
    stats.Affinity.SetBaseValue(100);
    // Follows the maximum of 100 set above, so that health is reset against that value.
    stats.ResetHealth();
    figure.Add<CombatController>().SetAutoAttack(LoadAsset<AutoAttackSetModel>("Bundles/DataModels/AutoAttacks/Axe"),
                                                 nullptr);
    auto& abilities = figure.Add<AbilityComponent>();
    auto& inventory = figure.Add<InventoryComponent>();
    AddRig(figure);
    // From here on the check at the top finds a player, so further calls return early.
    MakeLocalPlayer(figure);
    // Without a character model the abilities stay uninitialized, but the inventory is still set
    // up.
    if (CharacterModel* model = record.GeneralRecord.CharacterModel()) abilities.Initialize(*model);
    inventory.Initialize(true, &record, {});
    return record;
}

}  // namespace game
