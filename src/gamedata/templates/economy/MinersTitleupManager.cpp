/*
 * Keeps six lists about the miners and their mine, and finds rows in them by level, id or setting
 * name. InitFromDataCache turns each table into its list with a parser of its own. Titles are the
 * exception among the rows: their names come from the Localizer, not from the table, so they are
 * looked up once while parsing and again by SwitchLanguage. Lookups go through a list from the
 * front, so the first of several equal keys wins.
 */
#include "gamedata/templates/economy/MinersTitleupManager.h"

#include "content/texts/Localizer.h"
#include "engine/base/Global.h"
#include "gamedata/schema/Miners.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

using namespace QZ;

static const TableReader reader(Reader::MinersTitleupManager, &MinersTitleupManager::InitFromDataCache);
// Without this second registration the titles would keep the names they got when the tables were
// read.
static const LanguageSwitch languageSwitch(TextReader::MinersTitleupManager, &MinersTitleupManager::SwitchLanguage);

// The level is part of the text's key: level 2 reads "ID_Miners_TitleUp_Name_2". Parsing and
// switching the language share this function, so they can't drift apart in the key.
static std::string GetTitleName(int32_t titleLevel) {
    return Localizer::GetString("ID_Miners_TitleUp_Name_" + ToText(titleLevel));
}

static TitleUpTable ParseTitleUp(const VQ::DataCache::TitleUp& row) {
    return {
        .titleLevel = row.TitleLevel(),
        .titleName = GetTitleName(row.TitleLevel()),
        .addComputePwer = row.AddComputePower(),
        .levelLimit = row.LevelLimit(),
        .costCash = row.CostCash(),
        .addGoldDigg = row.AddGoldDigg(),
    };
}

static LevelUpTable ParseLevelUp(const VQ::DataCache::LevelUp& row) {
    return {
        .level = row.Level(),
        .costGold = row.CostCash(),
        .addGoldDigg = row.AddGoldDigg(),
        .addComputePower = row.AddComputePower(),
    };
}

static EquipmentInfoTable ParseEquipmentInfo(const VQ::DataCache::EquipmentInfo& row) {
    return {
        .id = row.Id(),
        .addGold = row.AddGold(),
        .addDiamond = row.AddDiamond(),
        .electricityFees = row.ElectricityFees(),
        .quality = row.Quality(),
        .addCost = row.AddCost(),
        .maxCharge = row.MaxCharge(),
        .chargeDepleting = row.ChargeDepleting(),
        .equipmentIcon = GetString(row.EquipmentIcon()),
        .chargeFull = row.ChargeFull(),
        .chargeDay = row.ChargeDay(),
    };
}

static MinerConfig ParseMinerConfig(const VQ::DataCache::MinerBase& row) {
    return {.attr = GetString(row.Attr()), .value = row.Value()};
}

// Has the same shape as MinerConfig but with text as its value. The two kinds of settings live in
// separate lists, so a name from one isn't found through the getter of the other.
static UniConfig ParseUniConfig(const VQ::DataCache::ConfigString& row) {
    return {.attr = GetString(row.Attr()), .value = GetString(row.Value())};
}

static MineLevelInfo ParseMineLevelInfo(const VQ::DataCache::MineLevelInfo& row) {
    return {.level = row.Level(), .maxDorin = row.MaxDorin(), .maxGold = row.MaxGold(), .minSteal = row.MinSteal()};
}

MinersTitleupManager& MinersTitleupManager::Instance() {
    static Global<MinersTitleupManager> manager;
    return *manager;
}

// The parsers look at nothing but their own row and the texts, so no read relies on an earlier
// one.
void MinersTitleupManager::InitFromDataCache(const VQ::DataCache::ConditionMiners& tables) {
    titles.Read(tables.TitleUp(), ParseTitleUp);
    levels.Read(tables.LevelUp(), ParseLevelUp);
    equipment.Read(tables.EquipmentInfo(), ParseEquipmentInfo);
    configs.Read(tables.MinerBase(), ParseMinerConfig);
    textConfigs.Read(tables.ConfigString(), ParseUniConfig);
    mineLevels.Read(tables.MineLevelInfo(), ParseMineLevelInfo);
}

void MinersTitleupManager::SwitchLanguage() {
    // Changes the rows in place instead of building new ones, so that pointers handed out earlier
    // show the new name too. The pointers are to const, yet the text behind them can change: don't
    // keep a reference or view into titleName across a switch of language.
    titles.ChangeAll([](TitleUpTable& title) { title.titleName = GetTitleName(title.titleLevel); });
}

std::shared_ptr<const TitleUpTable> MinersTitleupManager::GetTitleUp(int32_t title) const {
    return titles.FindFirst([&](const auto& row) { return row.titleLevel == title; });
}

std::shared_ptr<const LevelUpTable> MinersTitleupManager::GetLevelUp(int32_t level) const {
    return levels.FindFirst([&](const auto& row) { return row.level == level; });
}

std::shared_ptr<const EquipmentInfoTable> MinersTitleupManager::GetEquipmentInfo(int32_t id) const {
    return equipment.FindFirst([&](const auto& row) { return row.id == id; });
}

std::shared_ptr<const MinerConfig> MinersTitleupManager::GetConfigInfo(std::string_view attr) const {
    // The names are compared exactly, including upper and lower case.
    return configs.FindFirst([&](const auto& row) { return row.attr == attr; });
}

std::shared_ptr<const UniConfig> MinersTitleupManager::GetUniConfigInfo(std::string_view attr) const {
    return textConfigs.FindFirst([&](const auto& row) { return row.attr == attr; });
}

std::shared_ptr<const MineLevelInfo> MinersTitleupManager::GetMineLevelInfo(int32_t level) const {
    return mineLevels.FindFirst([&](const auto& row) { return row.level == level; });
}

}  // namespace game
