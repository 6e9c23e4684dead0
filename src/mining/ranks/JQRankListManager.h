#pragma once

#include "mining/MiningAPI.h"
#include "service/Manager.h"

#include <optional>

namespace game {

/// A player's entry in one of the mine's two leaderboards.
struct JQRankData {
    int64_t Uid = 0;
    int32_t Level = 0;
    std::string UName;
    /// Counted from 1.
    int32_t Rank = 0;
    /// The computing power, or the bonus for invitations.
    double Value = 0;
    /// Power and InviteNum are only set in the leaderboard for invitations.
    int32_t Power = 0;
    int32_t InviteNum = 0;
    int32_t HeadIconNum = 0;
    /// Every other row has a background.
    bool BorderChange = false;
};

class JQRankListAPI : public MiningAPI {
public:
    void RequestrRankList(int32_t first, int32_t last, const DataHandler& done) {
        GetRange("/leaderboards/rank_personal_power", first, last, done);
    }
    void RequestrRankList2(int32_t first, int32_t last, const DataHandler& done) {
        GetRange("/leaderboards/rank_personal_share", first, last, done);
    }

private:
    void GetRange(std::string_view path, int32_t first, int32_t last, const DataHandler& done);
};

/// Fetches the leaderboards for computing power and invitations, and keeps the one that was read last.
class JQRankListManager : public QZ::Lumox::SubSystem {
    MANAGER(JQRankListManager, QZ::Lumox::SubSystem)
public:
    /// The player's own entry, and the leaderboard, which doesn't include it.
    std::optional<JQRankData> personalRank;
    std::vector<JQRankData> RankDataList;

    // These merge the reply into the player's data. Ranks are counted from 0.
    void RankListSuanli(int32_t first, int32_t last, const QZ::Action<bool>& done);
    void RankListInvite(int32_t first, int32_t last, const QZ::Action<bool>& done);

    // These read the leaderboards for computing power and for invitations from the player's data.
    void InitRank() { ReadRank("rank.personal.power"); }
    void InitRank2() { ReadRank("rank.personal.TotalBonus"); }
    const std::vector<JQRankData>& GetRankList();
    const std::vector<JQRankData>& GetInviteList();
    const std::optional<JQRankData>& GetMyRankData() const { return personalRank; }

    void OnLoggedIn() override { InitRank2(); }

private:
    void ReadRank(std::string_view path);

    JQRankListAPI Api;
};

}  // namespace game
