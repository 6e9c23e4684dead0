/*
 * Turns the keys of nations and ranks into texts and sprite names, tells whether a player is king,
 * and knows which territories adjoin. The nation functions look their key up in one table, kLooks,
 * and return an empty string for an unknown key. An unknown rank is treated as the lowest one
 * instead.
 */
#include "features/nation/NationUtil.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "features/alliance/AllianceUtil.h"
#include "features/nation/NationManager.h"

namespace game {

using namespace QZ;

namespace {

struct Look {
    std::string_view key;
    const char* nameId;
    // A complete sprite name, unlike flags, which is a prefix that GetFlag completes with a
    // number.
    const char* icon;
    const char* flags;
};

constexpr Look kLooks[] = {{"persian", "ID_NATION_PERSIAN", "Country_Icon_Bosi", "Country_Blue_Green_"},
                           {"roman", "ID_NATION_ROMAN", "Country_Icon_Luoma", "Country_Gules_Roof_"},
                           {"egypt", "ID_NATION_EGYPT", "Country_Icon_Aiji", "Country_Blue_Roof_"},
                           {"neutral", "ID_NATION_NEUTRAL", "Combat_Icon_Kulou", "Country_Violet_Roof_"}};

const Look* FindLook(std::string_view nation) {
    const Look* look = std::ranges::find(kLooks, nation, &Look::key);
    return look == std::end(kLooks) ? nullptr : look;
}

// Joins the prefix and the size: "roman" with size 2 gives "Country_Gules_Roof_2".
std::string GetFlag(std::string_view nation, int size) {
    const Look* look = FindLook(nation);
    return look ? look->flags + ToText(size) : "";
}

}  // namespace

bool NationUtil::GetIsKing(int64_t uid) {
    return NationManager::Instance().Detail->KingUid() == uid;
}

bool NationUtil::IsKing() {
    return GetIsKing(AllianceUtil::GetLocalUid());
}

std::string NationUtil::LocalizeRankName(std::string_view rank) {
    if (std::ranges::count(RankArr, rank) == 0) {
        Debug::LogError("LocalizeRankName err for rand:{0}", std::string(rank));
        // Falls back to "plebs", so the text ID below is always built from a rank in RankArr.
        rank = RankArr.back();
    }
    return Localizer::GetString("ID_NATION_RANK_" + std::string(rank));
}

std::string NationUtil::LocalizeNationName(std::string_view nation) {
    const Look* look = FindLook(nation);
    return look ? Localizer::GetString(look->nameId) : "";
}

std::string NationUtil::NationIcon(std::string_view nation) {
    const Look* look = FindLook(nation);
    return look ? look->icon : "";
}

std::string NationUtil::NationRoofFlag(std::string_view nation) {
    return GetFlag(nation, 1);
}

std::string NationUtil::NationRoofFlagSmall(std::string_view nation) {
    return GetFlag(nation, 2);
}

std::string NationUtil::NationGemFlag(std::string_view nation) {
    return GetFlag(nation, 3);
}

std::vector<int32_t> NationUtil::GetTerritotyMap(int32_t index) {
    // Row i lists the neighbours of territory i. Each link stands in both rows, as 3 in row 6 and
    // 6 in row 3, so a change to one row needs the matching change in the other. Territory 4 is
    // the centre with six neighbours.
    static const std::vector<int32_t> kNeighbours[] = {{1, 2},    {0, 3, 4}, {0, 4, 5}, {1, 4, 6}, {1, 2, 3, 5, 7, 8},
                                                       {2, 4, 9}, {3, 7},    {4, 6, 8}, {4, 7, 9}, {5, 8}};
    if (index < 0 || index >= std::ssize(kNeighbours)) return {};
    return kNeighbours[index];
}

}  // namespace game
