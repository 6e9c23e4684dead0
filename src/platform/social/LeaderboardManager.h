#pragma once

#include "engine/base/Enum.h"
#include "platform/ServiceAPI.h"
#include "service/Manager.h"

#include <memory>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// How a new score is combined with the one that the server has.
ENUM(LeaderboardUpdateType, Set = 0, Max, Min, Inc, Dec)

class LeaderboardAPI : public ServiceAPI {
public:
    void Report(int32_t leaderboardId, const Table& fields, const Callback& callback) {
        Post("/leaderboards/" + std::to_string(leaderboardId), fields, callback);
    }
};

/// Reports scores to the server, and to the phone's own game service.
class LeaderboardManager : public Manager {
    MANAGER(LeaderboardManager, Manager)
public:
    using UpdateType = LeaderboardUpdateType;

    /// Without a session, the score isn't sent to the server, not even later.
    void ReportScore(int32_t leaderboardId, const std::string& context, UpdateType update, int32_t score,
                     const std::vector<std::string>& info = {});

    void Initialize(const Config& config) override;

private:
    std::unique_ptr<LeaderboardAPI> api;
};

}  // namespace QZ::Lumox
