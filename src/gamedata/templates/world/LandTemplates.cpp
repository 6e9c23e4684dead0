/*
 * Copies a row of the land table into a template, leaving the trigger dialogues and transfer
 * points as raw text; SceneTemplateManager splits the transfer points when they are asked for.
 */
#include "gamedata/templates/world/LandTemplates.h"

#include "gamedata/schema/Scene.h"
#include "gamedata/templates/tables/Rows.h"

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

}  // namespace game
