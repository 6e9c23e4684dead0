/*
 * Turns rows of the land tables into templates that own copies of their texts. These parsers give
 * a template for every row, even one with empty columns; nothing is left out or logged here.
 */
#include "gamedata/templates/LandTemplates.h"

#include "gamedata/schema/Scene.h"
#include "gamedata/templates/Rows.h"

namespace game {

MainLandTemplate ParseMainLand(const VQ::DataCache::Mainland& row) {
    return {
        .mainland_name = GetString(row.MainlandName()),
        .display_name = GetString(row.DisplayName()),
        .born_locator = GetString(row.BornLocator()),
        .combat_map = GetString(row.CombatMap()),
        .trigger_dialogue = GetString(row.TriggerDialogue()),
        .transfer_points = GetString(row.TransferPoints()),
    };
}

// The two appearance columns are texts in the table, so they go through GetNumber: "1" becomes 1,
// while an absent or unreadable text becomes 0, which for is_appearing means hidden at first. The
// function ids and the dialogue are numbers already and are taken as they are.
MainLandEncounterTemplate ParseMainLandEncounter(const VQ::DataCache::MainlandEncounter& row) {
    return {
        .mainland_name = GetString(row.MainlandName()),
        .locator = GetString(row.Locator()),
        .combat_layout_name = GetString(row.CombatLayoutName()),
        .display_name = GetString(row.DisplayName()),
        .encounter_prefab = GetString(row.EncounterPrefab()),
        .script = GetString(row.Script()),
        .role = GetString(row.Role()),
        .encounter_appearing_way = GetNumber(row.EncounterAppearingWay()),
        .is_appearing = GetNumber(row.IsAppearing()),
        .func_id_1 = row.FuncId1(),
        .func_id_2 = row.FuncId2(),
        .func_id_3 = row.FuncId3(),
        .header_icon = GetString(row.HeadIcon()),
        .dialogue_id = row.DialogueId(),
    };
}

// The locator is copied as it stands, without the number that tells one monster from the next.
MainlandsGhostTemplate ParseMainlandsGhost(const VQ::DataCache::MainlandsGhost& row) {
    return {
        .mainland_name = GetString(row.MainlandName()),
        .locator = GetString(row.Locator()),
        .combat_layout_name = GetString(row.CombatLayoutName()),
        .display_name = GetString(row.DisplayName()),
        .encounter_prefab = GetString(row.EncounterPrefab()),
        .script = GetString(row.Script()),
        .role = GetString(row.Role()),
    };
}

}  // namespace game
