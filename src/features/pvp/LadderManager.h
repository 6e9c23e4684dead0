#pragma once

#include "engine/frame/Task.h"
#include "features/pvp/LadderAPI.h"
#include "features/pvp/LadderData.h"
#include "service/Manager.h"

#include <memory>

namespace game {

/// Ranked matches against players who are online. The timers here are only for display: the battle starts when the
/// server pushes its transition.
class LadderManager : public QZ::Lumox::SubSystem {
    MANAGER(LadderManager, QZ::Lumox::SubSystem)
public:
    static constexpr char LadderConfigDataId[] = "ladder.configs";
    static constexpr char LadderInfoDataId[] = "ladder.info";
    /// The activity with the ladder's opening hours, and the message that is shown outside of them.
    static constexpr int32_t kActivityId = 9010;
    static constexpr int32_t kClosedMessage = 902166;

    LadderAPI Api;
    std::shared_ptr<LadderConfig> Config;
    std::shared_ptr<LadderInfo> Info;

    /// True when the match-found screen has been shown long enough, and the deployment has begun.
    bool ReachSkipTime = false;
    // Seconds left
    int32_t DeployTimer = 0;
    int32_t EnterBattleTimer = 0;
    // Who has confirmed the formation
    bool IPrepareOK = false;
    bool OtherPrepareOK = false;

    void GetInfo() { Api.GetInfo({this, &LadderManager::FetchDataHandler}); }
    // These call back with true if the server has started or ended the search.
    void StartMatch(const QZ::Action<bool>& callback = {}) { Api.StartMatch(FetchThen(callback)); }
    void CancelMatch(const QZ::Action<bool>& callback = {}) { Api.CancelMatch(FetchThen(callback)); }
    /// Confirms the player's formation. Calls back with false if the player has to confirm again.
    void Prepare(const QZ::Action<bool>& callback = {});
    /// Calls back with true if the server has accepted. The caller then sets HasReceiveEverydayAward in Info.
    void ReceiveEveryAward(const QZ::Action<bool>& callback);

    void FetchDataHandler(const Value& payload);
    void MergeDataHandler(const Value& payload);

    /// Stops the battle's countdown, and resets the timers and both flags.
    void ResetBattleTimerData();
    void StartBattleTimer();

    void Initialize(const QZ::Lumox::Config& config) override;
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool isLogout) override;

private:
    LadderAPI::DataHandler FetchThen(const QZ::Action<bool>& callback);
    Task CountdownSkipTime();
    Task Countdown();

    TaskHandle skipCountdown;
    TaskHandle battleCountdown;
};

}  // namespace game
