#pragma once

#include "gamedata/BattleType.h"
#include "gamedata/ShowItemData.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game {

/// Where the button of an activity leads.
ENUM(eActivityNavType, None, NpcFind, FunctionId)

/// An activity that players can take part in at certain hours.
struct SpecialActivityTemplate {
    int32_t id = 0;
    std::string display_name;
    /// The days as digits, "0,6"; 0 is Sunday.
    std::string open_time;
    int32_t type = 0;
    eBattleType battle_type = eBattleType::None;
    /// How often a day; 0 for any number.
    int32_t times = 0;
    int32_t liveness = 0;
    std::string desc;
    /// [{"t": 0, "s": "12:00", "e": "13:30"}], as in NormalActivityInstanceTemplate.
    std::string start_end_time;
    int32_t level = 0;
    bool need_alliance = false;
    std::string icon;
    eActivityNavType nav_type = eActivityNavType::None;
    /// "scene;locator" for NpcFind, the function's id for FunctionId.
    std::string nav_parameter;
    std::string notification_title;
    std::string notification_content;
    std::string open_tip;
};

struct SpecialActivityLevelTemplate {
    int32_t id = 0;
    int32_t activity_id = 0;
    std::string icon;
    /// The scene of the battle.
    std::string map;
    std::string layout;
    std::string parameter;
    int32_t level = 0;
    int32_t difficulty = 0;
    int32_t gold = 0;
    /// The items that it may give: "1001,1002".
    std::string reward_desc;
    std::vector<int32_t> recommend_partners_id;
};

/// Hours at which an activity is open, as "20:30".
struct NormalActivityInstanceTemplate {
    int32_t id = 0;
    int32_t activity_id = 0;
    /// 0 if the hours lie within one day; otherwise they go on past midnight.
    int32_t t = 0;
    std::string s;
    std::string e;
};

struct TimeLimitActivityTemplate {
    int32_t id = 0;
    std::string name;
    std::string title;
    /// The page that shows it, which also knows what the parameters mean.
    std::string ui_model;
    std::string parameter1;
    std::string parameter2;
    eActivityNavType nav_type = eActivityNavType::None;
    std::string nav_parameter;
    std::string icon;
    std::string notice_content;
    std::vector<ShowItemData> awards;
    /// No column fills it.
    int32_t type = 0;
};

struct ItemStruct {
    std::string id;
    std::string type;
    int32_t quantity = 0;
};

/// A step on the way to the rewards of an activity, or of a level, a day of signing in and the like.
struct TimeLimitActivityStageTemplate {
    int32_t id = 0;
    int32_t activity_id = 0;
    /// The value that the player must reach.
    int32_t stage = 0;
    /// How often the reward can be had.
    int32_t num = 0;
    int32_t sort = 0;
    std::vector<ItemStruct> reward_items;
};

struct LadderSeasonAwardTemplate {
    int32_t min_rank = 0;
    /// -1 for all that follow.
    int32_t max_rank = 0;
    int32_t gold = 0;
    int32_t diamond = 0;
    int32_t ladder_gold = 0;
};

struct ArenaAwardTemplate {
    int32_t rank_top = 0;
    /// -1 for all that follow.
    int32_t rank_down = 0;
    int32_t hc = 0;
    int32_t gold = 0;
    int32_t arena_gold = 0;
};

struct ClashOfHeroesRewardTemplate {
    /// The number of victories.
    int32_t id = 0;
    std::string item_type1;
    std::string item_id1;
    int32_t item_num1 = 0;
    std::string item_type2;
    std::string item_id2;
    int32_t item_num2 = 0;
    std::string item_type3;
    std::string item_id3;
    int32_t item_num3 = 0;
    std::string item_type4;
    std::string item_id4;
    int32_t item_num4 = 0;
};

}  // namespace game
