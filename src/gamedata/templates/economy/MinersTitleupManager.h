#pragma once

#include "gamedata/templates/tables/TemplateList.h"

#include <string_view>

namespace VQ::DataCache {
struct ConditionMiners;
}

namespace game {

/// A miner's title.
struct TitleUpTable {
    int32_t titleLevel = 0;
    /// In the player's language.
    std::string titleName;
    float addComputePwer = 0;
    /// The miner's level where the next title comes.
    int32_t levelLimit = 0;
    /// What the next title costs.
    int32_t costCash = 0;
    float addGoldDigg = 0;
};

/// A miner's level.
struct LevelUpTable {
    int32_t level = 0;
    /// What the next level costs, in cash.
    int32_t costGold = 0;
    float addGoldDigg = 0;
    float addComputePower = 0;
};

/// A miner's gear.
struct EquipmentInfoTable {
    int32_t id = 0;
    float addGold = 0;
    float addDiamond = 0;
    float electricityFees = 0;
    int32_t quality = 0;
    float addCost = 0;
    float maxCharge = 0;
    float chargeDepleting = 0;
    std::string equipmentIcon;
    float chargeFull = 0;
    /// The cost per day.
    float chargeDay = 0;
};

// Settings of the mine's screens, by their names.
struct MinerConfig {
    std::string attr;
    float value = 0;
};
struct UniConfig {
    std::string attr;
    std::string value;
};

/// A level of the mine.
struct MineLevelInfo {
    int32_t level = 0;
    /// The mine's capacity.
    float maxDorin = 0;
    float maxGold = 0;
    /// The part that a visitor can take.
    float minSteal = 0;
};

/// The tables for upgrades of miners and of the mine, and the mine's settings.
class MinersTitleupManager {
public:
    static MinersTitleupManager& Instance();

    void InitFromDataCache(const VQ::DataCache::ConditionMiners& tables);
    /// Also changes the names of titles that somebody holds.
    void SwitchLanguage();

    // All of these give null when there is none.
    std::shared_ptr<const TitleUpTable> GetTitleUp(int32_t title) const;
    std::shared_ptr<const LevelUpTable> GetLevelUp(int32_t level) const;
    std::shared_ptr<const EquipmentInfoTable> GetEquipmentInfo(int32_t id) const;
    std::shared_ptr<const MinerConfig> GetConfigInfo(std::string_view attr) const;
    std::shared_ptr<const UniConfig> GetUniConfigInfo(std::string_view attr) const;
    std::shared_ptr<const MineLevelInfo> GetMineLevelInfo(int32_t level) const;

    /// The highest level that miners can reach.
    int32_t GetLevelupCount() const { return static_cast<int32_t>(levels.GetAll().size()); }

private:
    TemplateList<TitleUpTable> titles;
    TemplateList<LevelUpTable> levels;
    TemplateList<EquipmentInfoTable> equipment;
    TemplateList<MinerConfig> configs;
    TemplateList<UniConfig> textConfigs;
    TemplateList<MineLevelInfo> mineLevels;
};

}  // namespace game
