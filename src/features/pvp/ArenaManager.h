#pragma once

#include "features/pvp/ArenaAPI.h"
#include "features/pvp/ArenaData.h"
#include "service/Manager.h"

#include <memory>

namespace game {

/// Ranked duels against other players' saved teams. All decisions are the server's; screens listen to the data ids
/// below with the GameDataLumoxManager.
class ArenaManager : public QZ::Lumox::SubSystem {
    MANAGER(ArenaManager, QZ::Lumox::SubSystem)
public:
    static constexpr char ConfigDataId[] = "arena.configs";
    static constexpr char InfoDataId[] = "arena.info";
    static constexpr char BattleLogDataId[] = "arena.battleLog";
    /// Opponent i is at "arena.challengeList[i]".
    static constexpr char ChallengersDataId[] = "arena.challengeList[]";

    ArenaAPI Api;
    std::shared_ptr<ArenaConfig> Config;
    std::shared_ptr<ArenaInfo> Info;
    std::shared_ptr<ArenaBattleLogs> Logs;
    /// From the last reply that reported a new record.
    std::optional<ArenaHightestInfo> HightestInfo;
    /// True if the player's rank has fallen. Shows the red points until the player opens the battle log.
    bool IsRankChanged = false;

    void GetInfo();
    // Paid requests aren't repeated before the last reply, since the busy spinner doesn't block taps.

    /// The battle starts when the server pushes its transition.
    void StartChallenge(int64_t uid, int32_t rank);
    void RefreshChallengers();
    void SaveTeam(int64_t battleRating);
    // These call back with true if the server has accepted.
    void RefreshCooldown(const QZ::Action<bool>& callback);
    void BuyChallengeTimes(const QZ::Action<bool>& callback);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Connect() override;
    void OnLoggedIn() override;
    void Async(const std::string& message, const Value& payload) override;
    void Disconnect(bool isLogout) override;
    void Dispose() override { SaveRank(); }

private:
    void FetchDataHandler(const Value& result);
    void MergeDataHandler(const Value& result);
    ArenaAPI::DataHandler MergeThen(const QZ::Action<bool>& callback);
    void CheckRankChange();
    void SaveRank();

    /// True until the server has answered the last challenge.
    bool isChallenging = false;

    /// The settings key of the player's last rank; empty between sessions.
    std::string rankKey;
    /// A copy of Info->rank, since Info is reset before Disconnect is called.
    int32_t lastRank = ArenaInfo::kNoRank;
};

}  // namespace game
