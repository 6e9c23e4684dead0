#pragma once

#include "service/Manager.h"
#include "shell/refresh/CronRefreshManager.h"
#include "shell/refresh/DeltaActionManager.h"
#include "shell/refresh/DeltaTimeRefresherManager.h"
#include "shell/refresh/TimeRefresherManager.h"

#include <string>
#include <string_view>

namespace game {

/// Runs requests and actions at certain times:
///
///     auto& clocks = AutoRefreshingManager::Instance();
///     clocks.AddCronRefreshExcuter("shop", {{"regular", "0 9,21 * * *"}, {"url", "/shops/getShopInfo"}});
///     clocks.AddDeltaRefresher<VigorDeltaTimeRefresher>({{"data_path", "res.vigor.v"}, {"delta", 360}, …});
///     if (clocks.GetRefreshed("signin")) …
///
/// Each session begins without the rules and growing numbers of the last one.
class AutoRefreshingManager : public QZ::Lumox::SubSystem, public QZ::Lumox::Updatable {
    MANAGER(AutoRefreshingManager, QZ::Lumox::SubSystem)
public:
    // Requests at certain local times, see CronRefreshExcuter.

    void AddCronRefreshExcuter(const std::string& name, const Table& rule);
    void AddCronRefreshExcuter(CronRefreshExcuter excuter);
    void RemoveCronRefreshExcuter(std::string_view name);

    // Numbers that grow by themselves, see DeltaTimeRefresher.

    template <std::derived_from<DeltaTimeRefresher> T>
    T& AddDeltaRefresher(const Table& rule) {
        return deltaTimes.AddRefresher<T>(rule);
    }
    template <std::derived_from<DeltaTimeRefresher> T>
    T* GetDeltaRefresher() const {
        return deltaTimes.GetRefresher<T>();
    }
    template <std::derived_from<DeltaTimeRefresher> T>
    void RemoveDeltaRefresher() {
        deltaTimes.RemoveRefresher<T>();
    }

    // Actions that the server schedules at intervals, see DeltaActionExcuter.

    void AddDeltaActionExcute(DeltaActionExcuter excuter) { deltaActions.AddAction(std::move(excuter)); }
    void RemoveDeltaActionExcute(std::string_view id) { deltaActions.RemoveAction(id); }

    /// True once after each daily reset: "changeUser" and "allianceDonate" at 05:00 local time, "signin" at midnight.
    bool GetRefreshed(std::string_view name) { return dailyResets.GetRefreshed(name); }

    void Initialize(const QZ::Lumox::Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void Update() override;

private:
    CronRefreshManager crons{60};
    DeltaTimeRefresherManager deltaTimes{1};
    DeltaActionManager deltaActions{1};
    TimeRefresherManager dailyResets;
};

}  // namespace game
