/*
 * Links the phone's game service with the game server and with a plug-in. Connect() makes sure
 * that the player is authenticated on the phone, and OnAuthenticated() then sends the id to the
 * server if it's new there. In the other direction, the plug-in calls the component on
 * "gc_callbacks", which emits an event for each message, and the manager's listeners pass the text
 * to whoever asked. Initialize() must come first, as it creates the API and that component.
 */
#include "platform/social/GameCenterManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Text.h"
#include "engine/device/Phone.h"
#include "engine/scene/SceneObject.h"
#include "service/login/LoginManager.h"

#include <algorithm>

DESCRIBE_MEMBERS(LumoxGameCenterManager, OnAchievementChallengePlayerList, OnScoreChallengePlayerList,
                 OnActiveChallengeList, OnLeaderboardTitle)

void LumoxGameCenterManager::OnCreated() {
    // The manager creates this object once and keeps a reference to it, so it has to survive a
    // change of level.
    GetSceneObject().KeepAcrossLevels();
}

void LumoxGameCenterManager::OnAchievementChallengePlayerList(const std::string& players) {
    emitter.Emit("achievementChallengePlayers", players);
}
void LumoxGameCenterManager::OnScoreChallengePlayerList(const std::string& players) {
    emitter.Emit("scoreChallengePlayers", players);
}
void LumoxGameCenterManager::OnActiveChallengeList(const std::string& challenges) {
    emitter.Emit("activeChallenges", challenges);
}
void LumoxGameCenterManager::OnLeaderboardTitle(const std::string& data) {
    emitter.Emit("leaderboardTitle", data);
}

namespace QZ::Lumox {

DESCRIBE_MEMBERS(GameCenterManager)

void GameCenterManager::Initialize(const Config& all) {
    config = all.GameCenterConfig;
    api = std::make_unique<GameCenterAPI>();
    callbacks = &SceneObject::Create("gc_callbacks").Add<LumoxGameCenterManager>();
    // Titles have a lasting listener, while the other three events get one only when somebody
    // asks.
    callbacks->emitter.On("leaderboardTitle", Action<std::string>(this, &GameCenterManager::OnLeaderboardTitle));
}

void GameCenterManager::Connect() {
    // Set before anything else, because OnAuthenticated() ignores a result in any other state, and
    // it may be called directly from here.
    State = SubSystemState::Connected;
    GameCentre& centre = GetPhone().gameCentre;
    // Without a user there is nobody to authenticate. A second Connect() during a running
    // authentication must not start another one.
    if (!centre.user || isAuthenticating) return;
    if (centre.user->isAuthenticated) return OnAuthenticated(true);
    isAuthenticating = true;
    centre.Authenticate({this, &GameCenterManager::OnAuthenticated});
}

void GameCenterManager::OnAuthenticated(bool success) {
    // Cleared after a failure too, or no later Connect() could try again.
    isAuthenticating = false;
    Debug::Log("On Gamecenter auth {0}", success);
    const auto& player = LoginManager::Instance().LocalUser();
    const auto& user = GetPhone().gameCentre.user;
    // The answer may come late, so the session and both users are checked again. If the server's
    // record already has this id, nothing is sent.
    if (!success || State != SubSystemState::Connected || !player || !user || player->GameCenterId == user->id) return;
    api->SetGameCenterId(user->id, user->name, {});
}

void GameCenterManager::ReportScore(int32_t leaderboardId, int32_t score) const {
    // An empty prefix in the configuration turns the reports off, as it does for achievements
    // below.
    if (!config.LeaderboardPrefix.empty()) Debug::Log("Report score: {0} {1}", leaderboardId, score);
}

void GameCenterManager::ReportProgress(const std::string& achievementId, double progress) const {
    if (config.AchievementPrefix.empty()) return;
    // Progress is kept within 0 to 100, so 120 is logged as 100.
    Debug::Log("Report progress: {0} {1}", achievementId, std::clamp(progress, 0.0, 100.0));
}

void GameCenterManager::OnReportScore(bool success) {
    Debug::Log("OnReportScore: {0}", success);
}
void GameCenterManager::OnReportProgress(bool success) {
    Debug::Log("OnReportProgress: {0}", success);
}

void GameCenterManager::ShowLeaderboardUI() const {
    GetPhone().gameCentre.ShowLeaderboards();
}

void GameCenterManager::ShowAchievementsUI() const {
    GetPhone().gameCentre.ShowAchievements();
}

void GameCenterManager::GetAchievementChallengeablePlayers(const std::string& achievementName,
                                                           const Action<std::string, std::string>& callback) {
    // Copies the name and the callback, since the message comes after this call has returned. The
    // message itself doesn't say which achievement it's for.
    const auto onPlayers = [=](const std::string& players) { callback(achievementName, players); };
    callbacks->emitter.Once("achievementChallengePlayers", Action<std::string>(onPlayers));
}

void GameCenterManager::GetScoreChallengeablePlayers(int32_t leaderboardId, int32_t,
                                                     const Action<std::string, std::string>& callback) {
    // With the prefix "practice.", leaderboard 7 becomes "practice.7".
    const std::string name = config.LeaderboardPrefix + std::to_string(leaderboardId);
    const auto onPlayers = [=](const std::string& players) { callback(name, players); };
    callbacks->emitter.Once("scoreChallengePlayers", Action<std::string>(onPlayers));
}

void GameCenterManager::GetActiveChallenges(const Action<std::string>& callback) {
    callbacks->emitter.Once("activeChallenges", callback);
}

void GameCenterManager::GetLeaderboardTitle(const std::string&, const Action<std::string, std::string>& callback) {
    // There is room for one callback: a later call replaces the earlier one.
    leaderboardTitleCallback = callback;
}

void GameCenterManager::OnLeaderboardTitle(const std::string& data) const {
    auto parts = Split(data, ';');
    // Empty parts are dropped before counting, so "7;;Best diggers" gives the id 7 and its title.
    // "a" and "a;b;c" are ignored, and so is a title that contains a semicolon.
    std::erase(parts, "");
    if (parts.size() == 2) leaderboardTitleCallback(std::string(parts[0]), std::string(parts[1]));
}

}  // namespace QZ::Lumox
