/*
 * Holds two kinds of settings with different lifetimes. The static tables live in one global that
 * InitFromDataCache replaces as a whole, while the rates and limits are members that OnUpdate
 * changes and CleanUp resets. The level, technology and skill lists are built so that a level is
 * also an index, which GetSkillAttrValue uses to turn the player's skill level into a bonus.
 */
#include "features/alliance/data/AllianceConfig.h"

#include "engine/base/Global.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/Reading.h"
#include "gamedata/schema/Alliance.h"
#include "gamedata/templates/constants/GameStringValue.h"
#include "gamedata/templates/tables/Rows.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

namespace {

using namespace VQ::DataCache;

struct AllianceTables {
    std::vector<AllianceLevelConfig> levels;
    std::vector<AllianceTechnologyConfig> technologies;
    std::vector<AllianceSkillConfig> skills;
    std::map<int32_t, AllianceCopyBuffConfig> buffs;
};

Global<AllianceTables> tables;

// Connects the alliance table to InitFromDataCache, which fills the global above.
const TableReader<ConditionAlliance> reader(Reader::AllianceConfig, &AllianceConfig::InitFromDataCache);

std::vector<AllianceLevelConfig> ReadLevels(const Rows<AllianceLevelInfo>* rows) {
    if (!rows) return {{}};
    // One more than the number of rows, because entry 0 stands for no level. Three rows give the
    // indexes 0 to 3.
    std::vector<AllianceLevelConfig> levels(rows->size() + 1);
    for (const auto* row : *rows) {
        // Rows are placed by their own level, so their order doesn't matter. A level outside the
        // list is skipped, and a gap leaves an entry of zeros.
        if (row->Level() < 0 || row->Level() >= std::ssize(levels)) continue;
        levels[row->Level()] = {
            .Level = row->Level(), .MaxMemberCount = row->MaxMember(), .LevelUpExp = row->LevelupExp()};
    }
    return levels;
}

std::vector<AllianceTechnologyConfig> ReadTechnologies(const Rows<AllianceTechnologyInfo>* rows) {
    std::vector<AllianceTechnologyConfig> technologies(1);
    if (!rows) return technologies;
    for (const auto* row : *rows) {
        // The level comes from the position, not from the row: entry 0 exists already, so the
        // first row becomes level 1. Rows with the levels 1, 2 and 4 are stored as 1, 2 and 3, and
        // the last one logs an error.
        const auto level = static_cast<int32_t>(technologies.size());
        if (row->TechLevel() != level) Debug::LogError("OnUpdate: level != i + 1 level={0}", row->TechLevel());
        technologies.push_back({level, row->CostBalance(), row->AllianceLevelLimit(), row->MaxSkillLevel()});
    }
    return technologies;
}

std::vector<AllianceSkillConfig> ReadSkills(const Rows<AllianceSkillInfo>* rows) {
    using namespace GameStringValue;
    std::vector<AllianceSkillConfig> skills(1);
    if (!rows) return skills;
    for (const auto* row : *rows) {
        const auto level = static_cast<int32_t>(skills.size());
        if (row->SkillLevel() != level) Debug::LogError("OnUpdate: skill level != i + 1 level={0}", row->SkillLevel());
        AllianceSkillConfig& skill = skills.emplace_back();
        skill.SkillLevel = level;
        skill.CostDonate = row->Cost();
        // GetSkillAttrValue looks up skill names in this map, so a stat without an entry here
        // gives no bonus.
        skill.SkillDic = {{MaxHP, row->MaxHP()},
                          {PATK, row->PATK()},
                          {PDEF, row->PDEF()},
                          {MATK, row->MATK()},
                          {MDEF, row->MDEF()},
                          {Penetration, row->Penetration()},
                          {Spell_penetration, row->SpellPenetration()},
                          {Damage_reduction, row->DamageReduction()},
                          {Heal_recover, row->HealRecover()}};
    }
    return skills;
}

// Keyed by BuffId, so a later row with the same one replaces the earlier. The row's own id becomes
// Order.
std::map<int32_t, AllianceCopyBuffConfig> ReadBuffs(const Rows<CampaignBuff>* rows) {
    std::map<int32_t, AllianceCopyBuffConfig> buffs;
    if (!rows) return buffs;
    for (const auto* row : *rows)
        buffs[row->BuffId()] = {row->Id(), row->BuffId(), GetString(row->BuffIcon()), GetString(row->BuffDesc())};
    return buffs;
}

/// Amounts are divided by the donation unit, so values below 1 are ignored.
void ReadUnit(const Value& obj, std::string_view key, int32_t& unit) {
    // The current unit is the default, so a missing key changes nothing. If 0 is sent while the
    // unit is 3000, it stays 3000.
    if (const int32_t sent = Dot::Integer(key, obj, unit); sent > 0) unit = sent;
}

}  // namespace

// A section without rows ends up without usable entries; its old contents aren't kept.
void AllianceConfig::InitFromDataCache(const ConditionAlliance& rows) {
    *tables = {ReadLevels(rows.Level()), ReadTechnologies(rows.Technology()), ReadSkills(rows.Skill()),
               ReadBuffs(rows.CampaignBuff())};
}

// Before the first load the list lacks even entry 0, so check the size before using an index.
const std::vector<AllianceLevelConfig>& AllianceConfig::Levels() {
    return tables->levels;
}

const std::vector<AllianceTechnologyConfig>& AllianceConfig::Technologys() {
    return tables->technologies;
}

const std::vector<AllianceSkillConfig>& AllianceConfig::Skills() {
    return tables->skills;
}

const std::map<int32_t, AllianceCopyBuffConfig>& AllianceConfig::GetAllBuff() {
    return tables->buffs;
}

// The pointer refers into the map, so don't keep it past the next InitFromDataCache.
const AllianceCopyBuffConfig* AllianceConfig::GetBuff(int32_t id) {
    if (const auto buff = tables->buffs.find(id); buff != tables->buffs.end()) return &buff->second;
    Debug::LogWarning("not found buff id={0}", id);
    return nullptr;
}

int32_t AllianceConfig::GetSkillAttrValue(const std::string& skillName) {
    if (!AllianceUtil::IsJoinedAlliance()) return 0;
    const int32_t level = AllianceUtil::GetSkillLevel(skillName);
    if (level <= 0) return 0;
    // With four entries, the valid levels are 1 to 3. A level beyond the loaded table gives no
    // bonus instead of reading past its end.
    if (level >= std::ssize(Skills())) {
        Debug::LogWarning("AllianceSkills[level]==null level={0}", level);
        return 0;
    }
    const auto& bonuses = Skills()[level].SkillDic;
    if (const auto bonus = bonuses.find(skillName); bonus != bonuses.end()) return bonus->second;
    Debug::LogWarning("Skills[level].SkillDic not ContainsKey(skillName) skillName={0}", skillName);
    return 0;
}

void AllianceConfig::OnUpdate(const Value& obj) {
    ReadUnit(obj, "donate.gold.base", GoldDonateRate);
    ReadField(obj, "donate.gold.addDonate", GoldDonateDegreeRate);
    ReadField(obj, "donate.gold.addBalance", GoldBalanceRate);
    ReadUnit(obj, "donate.hc.base", HCDonateRate);
    ReadField(obj, "donate.hc.addDonate", HCDonateDegreeRate);
    ReadField(obj, "donate.hc.addBalance", HCBalanceRate);
    // A cost that is missing or can't be parsed leaves the current one in place.
    CreateCost = ResourceContainer::Parse(Dot::Find("createCost", obj)).value_or(CreateCost);
    RenameCost = ResourceContainer::Parse(Dot::Find("renameCost", obj)).value_or(RenameCost);
    ReadField(obj, "applyMaxCount", ApplyMaxCount);
    ReadField(obj, "reapplyInterval", ReapplyInterval);
    ReadField(obj, "maxExtraOwnerNum", MaxExtraOwnerNum);
    ReadField(obj, "battleApplyNeedMemberCount", AllianceBattleApplyNeedMemberCount);
    ReadField(obj, "maxCampaignChallengeNum", MaxCopyChallengeNum);
}

void AllianceConfig::CleanUp() {
    // Saved first because the assignment resets every member. The static tables aren't members and
    // stay loaded.
    const int32_t challenges = MaxCopyChallengeNum;
    *this = {};
    MaxCopyChallengeNum = challenges;
}

// The price for both creating and renaming an alliance until the server sends its own.
ResourceContainer AllianceConfig::GetDefaultCost() {
    ResourceContainer cost;
    cost.HC = 1000;
    return cost;
}

}  // namespace game
