/*
 * Looks up how a partner's element is shown and works out the partner's own attributes. Template
 * ids are first turned into character ids, and elements index a fixed table whose first row serves
 * for anything unknown. For the attributes, the hero template gives base and growth, and the
 * partner's saved data gives level, stars, training and upgrades. Star factors are applied in two
 * places, so the order of the steps matters.
 */
#include "ui/common/heroes/BuddyAttributesManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"

#include <algorithm>

namespace game {

namespace BuddyAttributesManager {

using namespace QZ;

namespace {

// The colour is in steps of 0 to 255, and the label is a text id, not the text itself.
struct Element {
    const char* logo;
    Vec3 rgb;
    const char* label;
    const char* line;
};

/// By eRaceAttribute.
const Element kElements[] = {
    {"", {165, 92, 45}, "", ""},
    {"Ty_Jin", {44, 142, 255}, "ID_ATTRIBUTE_GOLD", "Ty_Header_Di_Blue"},
    {"Ty_Mu", {34, 255, 53}, "ID_ATTRIBUTE_WOOD", "Ty_Header_Di_Green"},
    {"Ty_Shui", {241, 77, 243}, "ID_ATTRIBUTE_WATER", "Ty_Header_Di_Violet"},
    {"Ty_Huo", {249, 33, 33}, "ID_ATTRIBUTE_FIRE", "Ty_Header_Di_Red"},
    {"Ty_Tu", {255, 188, 44}, "ID_ATTRIBUTE_EARTH", "Ty_Header_Di_Yellow"},
};

// Numbers outside 1 to 5 get row 0, which has a colour but empty texts.
const Element& GetElement(int32_t attribute) {
    return kElements[attribute > 0 && attribute < std::ssize(kElements) ? attribute : 0];
}

// The name is also part of the path to the training level, as in stat.training.MaxHP.level, so it
// must match the saved data.
struct MainAttribute {
    std::string name;
    double AttributesData::* value;
    double AttributesData::* growth;
    double AttributesData::* training;
};

const MainAttribute kMainAttributes[] = {
    {"MaxHP", &AttributesData::m_MaxHP, &AttributesData::m_Inc_MaxHP, &AttributesData::m_Training_MaxHP},
    {"PATK", &AttributesData::m_PATK, &AttributesData::m_Inc_PATK, &AttributesData::m_Training_PATK},
    {"MATK", &AttributesData::m_MATK, &AttributesData::m_Inc_MATK, &AttributesData::m_Training_MATK},
    {"PDEF", &AttributesData::m_PDEF, &AttributesData::m_Inc_PDEF, &AttributesData::m_Training_PDEF},
    {"MDEF", &AttributesData::m_MDEF, &AttributesData::m_Inc_MDEF, &AttributesData::m_Training_MDEF},
};

// By stars: the factors of the base values, and of the final ones.
constexpr int32_t kMostStars = 5;
// Both arrays are indexed by the star count, and the 0 at the front makes the main values of a
// partner without stars 0.
constexpr float star_BR[kMostStars + 1] = {0, 1, 1.5f, 2.5f, 2.5f, 2.5f};
constexpr float star_R[kMostStars + 1] = {0, 1, 1.05f, 1.15f, 1.2f, 1.25f};

CharacterTemplateManager& Characters() {
    return CharacterTemplateManager::Instance();
}

void AddUpgradesAndHoles(const Value& buddy, int32_t star, AttributesData& data) {
    double health = 0, attack = 0, defence = 0;
    for (const auto& step : Characters().GetPassedUpGrades(Dot::Integer("stat.awake.level", buddy, 0))) {
        health += step->inc_maxhp;
        attack += step->inc_atk;
        defence += step->inc_def;
    }
    // Which holes count depends on the stars as well as on the saved hole number.
    for (const auto& hole : Characters().GetLitStarHoles(star, Dot::Integer("starhole", buddy, 0))) {
        if (hole->attr == "MaxHP") health += hole->param;
        if (hole->attr == "ATK") attack += hole->param;
        if (hole->attr == "DEF") defence += hole->param;
    }
    data.m_MaxHP += health;
    // Upgrades and holes know one attack and one defence, so each sum goes to the physical and the
    // magic value alike.
    data.m_PATK += attack;
    data.m_MATK += attack;
    data.m_PDEF += defence;
    data.m_MDEF += defence;
}

}  // namespace

eRaceAttribute GetAttributeType(const TemplateId& templateid) {
    return GetAttributeTypeByCharacterId(Characters().TemplateidToCharacterid(templateid));
}

eRaceAttribute GetAttributeTypeByCharacterId(const TemplateId& characterId) {
    const auto info = Characters().GetHeroInfo(characterId);
    return eRaceAttribute(info ? info->race : 0);
}

std::string GetCharIcon(const TemplateId& characterid, std::string_view tail) {
    const auto info = Characters().GetHeroInfo(characterid);
    // An unknown character gives an empty text without the tail, so callers can test for empty.
    return info ? info->icon + std::string(tail) : "";
}

std::string GetTemplateIcon(const TemplateId& templateid, std::string_view tail) {
    return GetCharIcon(Characters().TemplateidToCharacterid(templateid), tail);
}

std::string GetModelClass(int64_t) {
    return "CombineMiner-Variant";
}

std::string AttributeLogo(eRaceAttribute attribute) {
    return AttributeLogo(int32_t(attribute));
}

std::string AttributeLogo(int32_t attribute) {
    return GetElement(attribute).logo;
}

Colour AttributeColor(eRaceAttribute attribute) {
    const Vec3 rgb = GetElement(int32_t(attribute)).rgb / 255.0f;
    return {rgb.x, rgb.y, rgb.z, 1};
}

std::string AttributeLabel(eRaceAttribute attr) {
    const std::string id = GetElement(int32_t(attr)).label;
    // Row 0 has no text id, so the localizer isn't asked.
    return id.empty() ? "" : Localizer::GetString(id);
}

std::string AttributeLine(std::string_view attribute) {
    // Text that isn't a number counts as 0 and gives an empty name.
    return GetElement(ParseInt32(attribute).value_or(0)).line;
}

double CalcBaseAttribute(double baseAttri, double inc, int32_t level) {
    // Level 1 already adds one share: a base of 1000 with a growth of 5000 gives 1050 at level 1
    // and 1500 at level 10.
    return CalcBaseAttributeInc(inc) * level + baseAttri;
}

double CalcBaseAttributeInc(double inc) {
    return inc / 100;
}

std::optional<AttributesData> GetAttributsByBuddyInventoryID(const std::string& dataID, bool ishero, int32_t star) {
    const Value buddy = DataLookup::GetLookupData<Value>(dataID);
    // No partner at the path gives nothing, whereas a partner with an unknown template gives a set
    // of zeros.
    if (!buddy.As<Table>()) return std::nullopt;

    AttributesData data;
    const auto hero = Characters().GetHeroStat(Dot::String("template_id", buddy, ""));
    if (!hero) return data;

    data.SetDataByBuddy(*hero);
    const int32_t level = ishero ? Dot::Integer("level", GetPlayerData(), 1) : Dot::Integer("stat.level", buddy, 1);
    // The clamp keeps the star inside both factor arrays, whether it comes from the caller or the
    // saved data.
    star = std::clamp(star < 0 ? Dot::Integer("star", buddy, 0) : star, 0, kMostStars);
    for (const MainAttribute& attribute : kMainAttributes) {
        double& value = data.*attribute.value;
        // The growth was derived from the unscaled base, so the first factor doesn't touch it. A
        // base of 1000 with 2 stars at level 10 gives 1500 + 500 = 2000, and without training the
        // second factor makes that about 2100. Upgrades and holes are added after the loop, so no
        // star factor scales them.
        value = CalcBaseAttribute(value * star_BR[star], data.*attribute.growth, level);
        value += data.*attribute.training * Dot::Integer("stat.training." + attribute.name + ".level", buddy, 0);
        value *= star_R[star];
    }
    // Partners without a star aren't owned yet.
    if (star > 0) AddUpgradesAndHoles(buddy, star, data);
    return data;
}

}  // namespace BuddyAttributesManager

}  // namespace game
