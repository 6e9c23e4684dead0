#pragma once

#include "gamedata/templates/economy/Redeem.h"

#include <cstdint>
#include <string>
#include <vector>

namespace VQ::DataCache {
struct AllianceCampaignEncounters;
struct Encounter;
struct MainlandEncounter;
struct MainlandsGhost;
}  // namespace VQ::DataCache

namespace game {

/// Base of all figures and objects that players meet in a scene.
struct SceneFigureTemplate {
    /// The name of its position in the scene.
    std::string locator;
    std::string combat_layout_name;
    /// "/n" is a line break.
    std::string display_name;
    /// Its model.
    std::string encounter_prefab;
    std::string script;
    std::string role;
    /// 0 hides it at first.
    int32_t is_appearing = 1;
    int32_t encounter_appearing_way = 1;
};

/// A monster or a box of a stage.
struct EncounterTemplate : SceneFigureTemplate {
    std::string encounter_name;
    std::string campaign_name;
    /// Below 1 for none.
    int32_t victory_dialogue = 0;
    std::vector<Redeem> drop;
    /// For a box: the seconds that opening takes, and the chance in percent that it starts a battle instead.
    std::string param1;
    std::string param2;
};
/// The encounters of an alliance's dungeon, which drop nothing.
using AllianceEncounterTemplate = EncounterTemplate;

/// An NPC in a land.
struct MainLandEncounterTemplate : SceneFigureTemplate {
    std::string mainland_name;
    /// The functions that the NPC offers, see FuncTemplate; below 1 for none.
    int32_t func_id_1 = 0;
    int32_t func_id_2 = 0;
    int32_t func_id_3 = 0;
    std::string header_icon;
    int32_t dialogue_id = 0;
};

/// A monster that is in a land many times. Its locator ends in "_", and the server adds a number for each.
struct MainlandsGhostTemplate : SceneFigureTemplate {
    std::string mainland_name;
};

EncounterTemplate ParseEncounter(const VQ::DataCache::Encounter& row);
AllianceEncounterTemplate ParseAllianceEncounter(const VQ::DataCache::AllianceCampaignEncounters& row);
MainLandEncounterTemplate ParseMainLandEncounter(const VQ::DataCache::MainlandEncounter& row);
MainlandsGhostTemplate ParseMainlandsGhost(const VQ::DataCache::MainlandsGhost& row);

}  // namespace game
