#pragma once

#include "shell/refresh/CronRefreshExcuter.h"
#include "shell/refresh/RefreshManager.h"

#include <string_view>
#include <vector>

namespace game {

/// Keeps the cron rules, each under a name of its own.
class CronRefreshManager : public RefreshManager {
public:
    using RefreshManager::RefreshManager;

    /// Logs an error and changes nothing if the name is taken.
    void AddCronRefreshExcuter(CronRefreshExcuter excuter);
    void RemoveCronRefreshExcuter(std::string_view name);
    /// Null when there is none.
    const CronRefreshExcuter* GetCronRefreshExcuter(std::string_view name) const;

    void InitRefresher() override;
    void End() override { excuters.clear(); }

private:
    void Process() override;

    std::vector<CronRefreshExcuter> excuters;
};

}  // namespace game
