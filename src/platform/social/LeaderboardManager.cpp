/*
 * Sends a score to the server first, and then tells the phone's game service the result that the
 * server has worked out. Outside of a session only the game service is told, and only if the score
 * is complete in itself. If the server answers with an error, the game service hears nothing.
 */
#include "platform/social/LeaderboardManager.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "platform/social/GameCenterManager.h"
#include "service/Hub.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(LeaderboardManager)

void LeaderboardManager::Initialize(const Config&) {
    api = std::make_unique<LeaderboardAPI>();
}

static void TellGameCenter(int32_t leaderboardId, int32_t score) {
    if (auto* gameCenter = Hub::Instance().GetManager<GameCenterManager>())
        gameCenter->ReportScore(leaderboardId, score);
}

void LeaderboardManager::ReportScore(int32_t leaderboardId, const std::string& context, LeaderboardUpdateType update,
                                     int32_t score, const std::vector<std::string>& info) {
    if (Hub::Instance().State() != HubState::Connected) {
        // Only the server knows the score that an increment is added to.
        const bool isWholeScore = update != LeaderboardUpdateType::Inc && update != LeaderboardUpdateType::Dec;
        if (isWholeScore) TellGameCenter(leaderboardId, score);
        return;
    }
    // The server gets the update's name in lower case, such as "max".
    Table fields{{"score", score}, {"info", JSON::ToTree(info)}, {"update", ToLower(QZ::ToText(update))}};
    if (!context.empty()) fields.Set("context", context);
    api->Report(leaderboardId, fields, [leaderboardId, score](const std::string& error, const Value& result) {
        // If 50 is sent as a maximum and the server has 90, then 90 is passed on. A reply without
        // "global.score" leaves the score that was sent.
        if (error.empty()) TellGameCenter(leaderboardId, Dot::Integer("global.score", result, score));
    });
}

}  // namespace QZ::Lumox
