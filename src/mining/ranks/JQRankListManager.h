#pragma once

#include "mining/MiningAPI.h"
#include "service/Manager.h"

#include <optional>

namespace game {

/// A player's row in one of the mine's two leaderboards.
struct JQRankData {
    int64_t Uid = 0;
    int32_t Level = 0;
    std::string UName;
    /// From 1.
    int32_t Rank = 0;
    /// Computing power, or the bonus that invitations have earned.
    double Value = 0;
    /// These two only in the invitation rank.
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

/// Fetches the leaderboards of computing power and of invitations, and holds the one that was read last.
class JQRankListManager : public QZ::Lumox::SubSystem {
    MANAGER(JQRankListManager, QZ::Lumox::SubSystem)
public:
    /// The player's own row, and the ranked rows without it.
    std::optional<JQRankData> personalRank;
    std::vector<JQRankData> RankDataList;

    // These merge the reply into the player's data; places count from 0.
    void RankListSuanli(int32_t first, int32_t last, const QZ::Action<bool>& done);
    void RankListInvite(int32_t first, int32_t last, const QZ::Action<bool>& done);

    // These read the computing-power or the invitation rank from the player's data.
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
