/*
 * Defines the tables that turn keys from the data into ids of texts, names and sprites, and picks
 * the sprite of a rank. The maps are filled at start-up, so static initialisers in other files
 * can't count on them.
 */
#include "gamedata/templates/constants/GameStringValue.h"

namespace game::GameStringValue {

const OrderedMap<int32_t, std::string> CharacterDic{
    {1, "ID_1"}, {2, "ID_2"}, {3, "ID_3"}, {4, "ID_4"}, {5, "ID_5"},
    {6, "ID_6"}, {7, "ID_7"}, {8, "ID_8"}, {9, "ID_9"}, {10, "ID_10"},
};

const OrderedMap<std::string, std::string> StoreTypeDic{
    {"common", "ID_STORE_COMMON_NAME"}, {"mystery", "ID_STORE_MYSTERY_NAME"},
    {"arena", "ID_STORE_ARENA_NAME"},   {"expedition", "ID_STORE_EXPEDITION_NAME"},
    {"ladder", "ID_STORE_LADDER_NAME"}, {"alliance", "ID_STORE_ALLIANCE_NAME"},
};

// The order of display is that of FieldOrderNameList, which begins with "shui"; its names are the
// keys here.
const OrderedMap<std::string, std::string> FieldNameDic{
    {"jin", "ID_ALLIANCE_JIN_FIELD"}, {"mu", "ID_ALLIANCE_MU_FIELD"}, {"shui", "ID_ALLIANCE_SHUI_FIELD"},
    {"huo", "ID_ALLIANCE_HUO_FIELD"}, {"tu", "ID_ALLIANCE_TU_FIELD"}, {"eastsea", "ID_ALLIANCE_EASTSEA_FIELD"},
};

// The three maps of grades have the same four keys, so a new grade needs an entry in each.
const OrderedMap<std::string, int32_t> DartIndexDic{{"tian", 1}, {"di", 2}, {"xuan", 3}, {"huang", 4}};
const OrderedMap<std::string, std::string> DartNameDic{
    {"tian", "顶级物资"},
    {"di", "稀有物资"},
    {"xuan", "高级物资"},
    {"huang", "普通物质"},
};
const OrderedMap<std::string, std::string> DartQualityBGDic{
    {"tian", "Ty_Pokedex_Chart_Di_Hongse"},
    {"di", "Ty_Pokedex_Chart_Di_Zise"},
    {"xuan", "Ty_Pokedex_Chart_Di_Shui"},
    {"huang", "Ty_Pokedex_Chart_Di_Feng"},
};

std::string GetRankIcon(int32_t rank, bool isX) {
    // Rank 3 puts its number into the name; from 4 on the number no longer matters.
    if (rank > 3) return isX ? "RankingList_Icon_46" : "RankingList_Icon_45";
    return "RankingList_Icon_" + std::to_string(rank);
}

}  // namespace game::GameStringValue
