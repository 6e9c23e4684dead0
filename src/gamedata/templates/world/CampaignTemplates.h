#pragma once

#include "gamedata/ShowItemData.h"
#include "gamedata/templates/tables/ResourceContainer.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace VQ::DataCache {
struct AllianceCampaigns;
struct Campaign;
struct Chapter;
struct LayoutInfo;
}  // namespace VQ::DataCache

namespace game {

/// A stage of a chapter.
struct CampaignTemplate {
    /// Also the name of its scene.
    std::string campaign_name;
    /// Its number in the chapter, from 1 on.
    int32_t locator = 0;
    std::string icon;
    /// The chapter's name.
    int32_t chapter = 0;
    std::string display_name;
    /// Where the player starts.
    std::string born_locator;
    /// Names of the scene's objects with commas between them.
    std::string obstacle;
    /// The scene of its battles.
    std::string combat_map;
    std::string trigger_dialogue;
    /// 0 for none.
    int32_t end_dialogue = 0;
    std::string map_desc;
    int32_t campaign_type = 0;
    /// Attempts a day; 0 for no limit.
    int32_t challenge_num = 0;
    /// How often the player can buy new attempts (below 1 for no limit), and the price in diamonds.
    int32_t buy_times = 0;
    int32_t buy_price = 0;
    int32_t cost_vigor = 0;
    int32_t level_limit = 0;
    /// Items that may drop, with commas between them.
    std::string award_icon;
    /// No column fills it.
    int32_t recommend_fight = 0;
};

/// A dungeon that an alliance unlocks.
struct AllianceCampaignTemplate {
    std::string campaign_name;
    int32_t locator = 0;
    std::string display_name;
    std::string born_locator;
    std::string combat_map;
    /// "locator:dialogue,…"
    std::string trigger_dialogue;
    int32_t end_dialogue = 0;
    int32_t alli_level_limit = 0;
    int32_t unlock_alli_balance = 0;
    /// The boss's model.
    std::string show_monster;
    std::string boss_desc;
    std::string boss_factor;
    std::string boss_icon;
    int32_t award_alli_gold = 0;
    std::vector<ShowItemData> award_items;
};

/// A wave of a battle: who stands in the three places in front, in the middle and behind.
struct LayoutTemplate {
    std::string combat_layout_name;
    int32_t wave = 0;
    std::string f1, f2, f3;
    std::string m1, m2, m3;
    std::string b1, b2, b3;
};

struct InteractTemplate {
    std::string interact_Name;
};

struct ChapterTemplate {
    /// The id that campaigns and the player's data refer to.
    int32_t name = 0;
    /// Its number among the chapters.
    int32_t number = 0;
    std::string display_name;
    /// 2 for those of heroes.
    int32_t type = 0;
    // The reward for all stars of the chapter.
    int32_t hc = 0;
    ResourceContainer chapter_awards;
    std::string hero_shard;
    int32_t shard_count = 0;
};

/// A scene for battles that have none of their own.
struct CombatMapTemplate {
    std::string name;
};

CampaignTemplate ParseCampaign(const VQ::DataCache::Campaign& row);
AllianceCampaignTemplate ParseAllianceCampaign(const VQ::DataCache::AllianceCampaigns& row);
LayoutTemplate ParseLayout(const VQ::DataCache::LayoutInfo& row);
std::optional<ChapterTemplate> ParseChapter(const VQ::DataCache::Chapter& row);

}  // namespace game
