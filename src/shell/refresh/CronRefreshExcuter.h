#pragma once

#include "engine/base/Value.h"
#include "shell/refresh/TimerScheduler.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace QZ::Lumox {
class Response;
}

namespace game {

/// Sends a request at certain local times, such as when a shop gets new goods. The reply is merged into the player's
/// data. However many of the times pass while the program sleeps, one request follows.
class CronRefreshExcuter {
public:
    /// The rule has a schedule under "regular", the request's path as "url", and its fields as "parameters".
    CronRefreshExcuter(std::string name, const Table& rule);

    const std::string& Name() const { return m_Name; }
    void Process();

private:
    void PlanNextRequest(std::string_view step);
    void SendRequest() const;
    static void OnReply(QZ::Lumox::Response& response);

    std::string m_Name;
    std::string m_RequestURL;
    Table m_Parameters;
    TimerScheduler m_TimerScheduler;
    /// In the server's time; 0 if there will be no further request.
    int64_t m_NextRequestTime = 0;
};

}  // namespace game
