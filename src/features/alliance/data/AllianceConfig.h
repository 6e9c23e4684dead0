#pragma once

#include "features/alliance/data/Nodes.h"
#include "gamedata/templates/tables/ResourceContainer.h"

#include <map>

namespace VQ::DataCache {
struct ConditionAlliance;
}

namespace game {

struct AllianceLevelConfig {
    int32_t Level = 0;
    int32_t MaxMemberCount = 0;
    // The tables don't contain these three yet. If they are 0, the client doesn't check them, and the server decides.
    int32_t LevelUpCost = 0;
    int32_t TodayDonateGoldLimit = 0;
    int32_t TodayDonateHCLimit = 0;
    int32_t LevelUpExp = 0;
};

struct AllianceTechnologyConfig {
    int32_t TechLevel = 0;
    int32_t CostBalance = 0;
    int32_t AllianceLevelLimit = 0;
    int32_t MaxSkillLevel = 0;
};

struct AllianceSkillConfig {
    int32_t SkillLevel = 0;
    /// The price of this level, in alliance gold.
    int32_t CostDonate = 0;
    /// The total bonus at this level, by stat name.
    std::map<std::string, int32_t> SkillDic;
};

struct AllianceCopyBuffConfig {
    int32_t Order = 0;
    int32_t Id = 0;
    std::string Icon;
    std::string Desc;
};

/// The server's rates and limits, and the alliance's static tables. The server only sends tables that have changed, so
/// they are kept when a session ends.
struct AllianceConfig : UniformNode {
    /// Gold is donated in multiples of this amount. The next two are the points and the funds that each multiple adds.
    int32_t GoldDonateRate = 3000;
    int32_t GoldDonateDegreeRate = 1;
    int32_t GoldBalanceRate = 1;
    int32_t HCDonateRate = 1;
    int32_t HCDonateDegreeRate = 1;
    int32_t HCBalanceRate = 1;
    ResourceContainer CreateCost = GetDefaultCost();
    ResourceContainer RenameCost = GetDefaultCost();
    int32_t ApplyMaxCount = 10;
    /// The time in seconds before a player who has left can apply again.
    int32_t ReapplyInterval = 28800;
    int32_t MaxExtraOwnerNum = 2;
    int32_t AllianceBattleApplyNeedMemberCount = 0;
    int32_t MaxCopyChallengeNum = 0;

    // Indexed by level; entry 0 is empty.
    static const std::vector<AllianceLevelConfig>& Levels();
    static const std::vector<AllianceTechnologyConfig>& Technologys();
    static const std::vector<AllianceSkillConfig>& Skills();

    static const std::map<int32_t, AllianceCopyBuffConfig>& GetAllBuff();
    /// Logs a warning and returns null for an unknown id.
    static const AllianceCopyBuffConfig* GetBuff(int32_t id);
    /// The player's bonus to a stat from the learned skill level; 0 without an alliance.
    static int32_t GetSkillAttrValue(const std::string& skillName);

    static void InitFromDataCache(const VQ::DataCache::ConditionAlliance& rows);

    void OnUpdate(const Value& obj) override;
    void CleanUp() override;

private:
    static ResourceContainer GetDefaultCost();
};

}  // namespace game
