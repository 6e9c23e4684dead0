#pragma once

#include "core/runtime/EventEmitter.h"
#include "engine/scene/Component.h"
#include "platform/ServiceAPI.h"
#include "service/Config.h"
#include "service/Manager.h"

#include <memory>
#include <string>

/// Takes the messages of a phone's plug-in, which finds it in the scene by name.
class LumoxGameCenterManager : public engine::Component {
    DESCRIBE(LumoxGameCenterManager, engine::Component)
public:
    /// The events' argument is the text that the plug-in has sent.
    QZ::EventEmitter emitter;

    void OnCreated() override;

    void OnAchievementChallengePlayerList(const std::string& players);
    void OnScoreChallengePlayerList(const std::string& players);
    void OnActiveChallengeList(const std::string& challenges);
    void OnLeaderboardTitle(const std::string& data);
};

namespace QZ::Lumox {

class GameCenterAPI : public ServiceAPI {
public:
    void SetGameCenterId(const std::string& gameCenterId, const std::string& gameCenterName, const Callback& callback) {
        Post("/gamecenter/id", {{"gcid", gameCenterId}, {"gcname", gameCenterName}}, callback);
    }
};

/// The phone's own game service. Sends the player's id there to the game server; scores and achievements are only
/// logged.
class GameCenterManager : public SubSystem {
    MANAGER(GameCenterManager, SubSystem)
public:
    void ReportScore(int32_t leaderboardId, int32_t score) const;
    void ReportProgress(const std::string& achievementId, double progress) const;
    /// For a plug-in that sends the reports: whether they have arrived.
    static void OnReportScore(bool success);
    static void OnReportProgress(bool success);
    void ShowLeaderboardUI() const;
    void ShowAchievementsUI() const;

    // These wait for the next such message of the plug-in.

    /// Answers with the achievement, and with the players.
    void GetAchievementChallengeablePlayers(const std::string& achievementName,
                                            const Action<std::string, std::string>& callback);
    /// Answers with the leaderboard's name, and with the players.
    void GetScoreChallengeablePlayers(int32_t leaderboardId, int32_t playerScore,
                                      const Action<std::string, std::string>& callback);
    void GetActiveChallenges(const Action<std::string>& callback);
    /// Called with the id and title of a leaderboard, each time that the plug-in sends one.
    void GetLeaderboardTitle(const std::string& leaderboardId, const Action<std::string, std::string>& callback);

    // Challenges to other players can't be sent or declined without a plug-in.
    void IssueChallengeAchievement(const std::string& /*achievementName*/, const std::string& /*players*/,
                                   const std::string& /*message*/) {}
    void IssueChallengeScore(int32_t /*leaderboardId*/, const std::string& /*players*/,
                             const std::string& /*message*/) {}
    void DeclineChallenge(const std::string& /*challengerId*/, const std::string& /*challengeId*/) {}

    void Initialize(const Config& config) override;
    void Connect() override;

private:
    void OnAuthenticated(bool success);
    void OnLeaderboardTitle(const std::string& data) const;

    Ref<LumoxGameCenterManager> callbacks;
    std::unique_ptr<GameCenterAPI> api;
    GameCenterConfig config;
    bool isAuthenticating = false;
    Action<std::string, std::string> leaderboardTitleCallback;
};

}  // namespace QZ::Lumox
