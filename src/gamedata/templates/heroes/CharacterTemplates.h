#pragma once

#include "engine/base/Enum.h"
#include "gamedata/templates/tables/OrderedMap.h"

#include <cstdint>
#include <string>

namespace game {

/// The element of a character.
ENUM(eRoleAttr, None = -1, Feng = 1, Shui, Huo)

/// The combat values of heroes and monsters, before any bonuses.
struct CombatStats {
    float base_MaxHP = 0;
    float base_ATK = 0;
    float base_DEF = 0;
    float ChainAtk = 0;
    float CritP = 0;
    float CritV = 0;
    float SpExtra = 0;
    float SpRes = 0;
};

/// A hero that players can own. Its shards are the items with the same id.
struct HeroStatTemplate : CombatStats {
    int32_t id = 0;
    /// The id of its HeroInfoTemplate.
    int32_t character_id = 0;
    std::string name;
    std::string tips;
    int32_t attribute_rating = 0;
    int32_t active_skill = 0;
    int32_t common_skill = 0;
    int32_t passive_skill = 0;
};

/// The name and the looks of a hero or a monster.
struct HeroInfoTemplate {
    int32_t id = 0;
    std::string name;
    std::string title;
    std::string memo;
    eRoleAttr char_type = eRoleAttr::None;
    int32_t tendency = 0;
    int32_t race = 0;
    int32_t lifetime_turns = 0;
    std::string enter_effect;
    std::string leave_effect;
    int32_t MaxHP_bar_type = 0;
    int32_t hide_MaxHP_bar = 0;
    int32_t MaxHP_bar_size = 0;
    std::string portrait;
    std::string icon;
    std::string model_name;
    std::string model_id;
    std::string chat;
    int32_t force = 0;
    int32_t gender = 0;
    int32_t summon_shard = 0;
    int32_t init_star = 0;
    int32_t exp_type = 0;
    std::string drop_Chick_Id_1;
    std::string drop_Chick_Id_2;
    std::string drop_Chick_Id_3;
    std::string role_profile_text;
    std::string role_bg_info;
    /// 1 N, 2 R, 3 SR, 4 SSR.
    int32_t role_grade = 0;
    std::string role_profile;
};

struct MonsterInfoTemplate : CombatStats {
    int32_t id = 0;
    /// The id of a HeroInfoTemplate.
    std::string character_id;
    std::string name;
    int32_t tips = 0;
    float inc_MaxHP = 0;
    float inc_ATK = 0;
    float inc_DEF = 0;
    int32_t active_skill_1 = 0;
    int32_t active_skill_2 = 0;
    int32_t active_skill_3 = 0;
    int32_t common_skill = 0;
    int32_t passive_skill_1 = 0;
    int32_t passive_skill_2 = 0;
    int32_t passive_skill_3 = 0;
};

/// The bonuses of one step of a partner's upgrade.
struct UpGradeInfoTemplate {
    std::string id;
    std::string name;
    std::string upGradeId;
    float inc_maxhp = 0;
    float inc_atk = 0;
    float inc_def = 0;
    /// No column fills it.
    int32_t levelLimit = 0;
};

/// A hole that a partner's shards light.
struct StarInfoTemplate {
    std::string id;
    int32_t star_level = 0;
    int32_t hole_position = 0;
    int32_t cost_shard = 0;
    /// The attribute that it raises, and by how much.
    std::string attr;
    float param = 0;
};

/// A grade of upgrading for one element.
struct EvolutionInfoTemplate {
    int32_t level = 0;
    /// The level that a partner can reach in this grade.
    int32_t level_limit = 0;
    eRoleAttr char_type = eRoleAttr::None;
    /// How many items it takes to get here, by their ids.
    OrderedMap<std::string, int32_t> materialDic;
};

struct HeroLevelInfoTemplate {
    int32_t level = 0;
    int32_t exp = 0;
    /// The experience from this level to the next.
    int32_t buddy_exp = 0;
    int32_t max_vigor = 0;
    int32_t recover_vigor = 0;
    int32_t res_type = 0;
    int32_t res_quantity = 0;
};

}  // namespace game
