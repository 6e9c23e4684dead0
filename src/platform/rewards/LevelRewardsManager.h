#pragma once

#include "platform/ServiceAPI.h"
#include "platform/rewards/LevelRewardsStatus.h"
#include "service/Id.h"
#include "service/Manager.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QZ::Lumox {

class LevelRewardsAPI : public ServiceAPI {
public:
    void FetchStatus(const Callback& callback) { Post("/levelrewards/fetch", {{"api", 1}}, callback); }
};

/// The player's levels, and the level-ups that the player hasn't been shown yet.
class LevelRewardsManager : public SubSystem {
    MANAGER(LevelRewardsManager, SubSystem)
public:
    const LevelRewardsStatus& Status() const { return status; }
    const std::vector<LevelMilestone>& Milestones() const { return milestones; }
    int32_t Level() const { return status.Level; }
    int32_t GetLevel(const std::string& typeName) const { return status.GetLevel(typeName); }
    /// The levels have changed, or there is a new notice.
    Action<const LevelRewardsStatus&> OnLevelChange;

    /// Sorted by level.
    std::vector<LevelUpNode> LevelUpQueue;
    /// Removes the next notice of a category from the queue and returns it.
    std::optional<LevelUpNode> GetNextLevelUp(const std::string& typeName);
    /// Null when there is none.
    const LevelUpNode* GetNextLevelUpNotMove(const std::string& typeName) const;

    // The first level whose reward matches all arguments; -1 if there is none.

    int32_t GetMilestoneRedeemerLevel(const std::string& redeemerType, int32_t quantity,
                                      const std::string& category = LevelRewardsStatus::DefaultCategory) const;
    int32_t GetMilestoneRedeemerLevel(const std::string& redeemerType, const std::string& dataType, int32_t quantity,
                                      const std::string& category = LevelRewardsStatus::DefaultCategory) const;
    int32_t GetMilestoneRedeemerLevel(const std::string& redeemerType, const std::string& dataType,
                                      const std::string& category = LevelRewardsStatus::DefaultCategory) const;

    /// For debugging: logs the entries of a table.
    static void PrintHashTable(std::string_view title, const Table& data);

    void Initialize(const Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Async(const std::string& message, const Value& payload) override;

private:
    void OnFetch(const std::string& error, const Value& data);
    void OnLevelUp(const Table& data);
    /// Does nothing if the data holds no levels.
    void TakeStatus(const Value& data);
    void TellLevelChange() const;
    void Forget();

    std::unique_ptr<LevelRewardsAPI> api;
    /// Whose levels these are.
    Id player;
    LevelRewardsStatus status;
    std::vector<LevelMilestone> milestones;
    /// The notices that were left when the session ended. They wait for the same player.
    std::vector<LevelUpNode> lastNotices;
};

}  // namespace QZ::Lumox
