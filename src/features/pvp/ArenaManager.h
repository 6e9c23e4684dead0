#pragma once

#include "features/pvp/ArenaAPI.h"
#include "features/pvp/ArenaData.h"
#include "service/Manager.h"

#include <memory>

namespace game {

/// The ranked duels against other players' saved teams. The server decides everything; screens listen to the paths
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
    /// From the last reply that has told of a new record.
    std::optional<ArenaHightestInfo> HightestInfo;
    /// The player's place has fallen. Lights the red points until the battle log clears it.
    bool IsRankChanged = false;

    void GetInfo();
    // What the player pays for isn't sent again before the reply to the last one: the busy spinner lets taps through.

    /// The battle begins with the server's push.
    void StartChallenge(int64_t uid, int32_t rank);
    void RefreshChallengers();
    void SaveTeam(int64_t battleRating);
    // These tell whether the server has accepted.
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

    /// The server hasn't answered the last challenge yet.
    bool isChallenging = false;

    /// The signed-in player's key in the settings; empty between sessions.
    std::string rankKey;
    /// Outlives Info's, which is cleaned up before this manager hears of the session's end.
    int32_t lastRank = ArenaInfo::kNoRank;
};

}  // namespace game
