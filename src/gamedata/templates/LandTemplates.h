#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"

#include <cstdint>
#include <string>

namespace VQ::DataCache {
struct Mainland;
struct MainlandEncounter;
struct MainlandsGhost;
}  // namespace VQ::DataCache

namespace game {

/// A land that players walk around in.
struct MainLandTemplate {
    std::string mainland_name;
    std::string display_name;
    /// Where they start.
    std::string born_locator;
    /// The scene of its battles.
    std::string combat_map;
    /// "locator:dialogue,…"
    std::string trigger_dialogue;
    /// "locator:land:(x,y,z);…", see SceneTemplateManager::GetSceneTransferPoints.
    std::string transfer_points;
};

/// Somebody in a land.
struct MainLandEncounterTemplate {
    std::string mainland_name;
    std::string locator;
    std::string combat_layout_name;
    std::string display_name;
    /// The model.
    std::string encounter_prefab;
    std::string script;
    std::string role;
    int32_t encounter_appearing_way = 0;
    /// 0 hides them at first.
    int32_t is_appearing = 0;
    /// What they offer, see FuncTemplate; below 1 for nothing.
    int32_t func_id_1 = 0;
    int32_t func_id_2 = 0;
    int32_t func_id_3 = 0;
    std::string header_icon;
    int32_t dialogue_id = 0;
};

/// A monster that is in a land many times. The server adds a number to the locator of each.
struct MainlandsGhostTemplate {
    std::string mainland_name;
    /// It ends in "_".
    std::string locator;
    std::string combat_layout_name;
    std::string display_name;
    std::string encounter_prefab;
    std::string script;
    std::string role;
};

/// Something in a scene that happens when the player comes near.
struct TriggerEntry {
    std::string locator;
};

/// A portal.
struct TransferTriggerEntry : TriggerEntry {
    /// The land behind it, and where the player arrives there.
    std::string name;
    Vec3 pos;
};

MainLandTemplate ParseMainLand(const VQ::DataCache::Mainland& row);
MainLandEncounterTemplate ParseMainLandEncounter(const VQ::DataCache::MainlandEncounter& row);
MainlandsGhostTemplate ParseMainlandsGhost(const VQ::DataCache::MainlandsGhost& row);

}  // namespace game
