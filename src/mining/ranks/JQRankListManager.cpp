/*
 * Requests leaderboards and reads them in two separate steps: a request merges its reply into the
 * player's data, and GetRankList or GetInviteList then parses the rows from there. Both share
 * personalRank and RankDataList, so each read replaces the previous leaderboard, also behind a
 * reference that was returned earlier.
 */
#include "mining/ranks/JQRankListManager.h"

#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "mining/MineUtil.h"

namespace game {

namespace Dot = QZ::Dot;

DESCRIBE_MEMBERS(JQRankListManager)

static JQRankData ParseRow(const Value& row) {
    constexpr int32_t kUnranked = 999;
    return {
        .Uid = Dot::Long("u", row, 0),
        .Level = Dot::Integer("l", row, 0),
        .UName = Dot::String("un", row, ""),
        .Rank = MineUtil::Truncate(Dot::Integer("r", row, kUnranked) + 1.0),
        .Value = Dot::Double("f", row, 0),
        .Power = Dot::Integer("power", row, 0),
        .InviteNum = Dot::Integer("num", row, 0),
        .HeadIconNum = Dot::Integer("photo", row, 0),
    };
}

void JQRankListAPI::GetRange(std::string_view path, int32_t first, int32_t last, const DataHandler& done) {
    auto request = GetEndPoint().Get(path);
    request->AddData({{"start", first}, {"end", last}});
    BlockService(std::move(request), done);
}

void JQRankListManager::RankListSuanli(int32_t first, int32_t last, const QZ::Action<bool>& done) {
    Api.RequestrRankList(first, last, MiningAPI::MergeReply(done));
}

void JQRankListManager::RankListInvite(int32_t first, int32_t last, const QZ::Action<bool>& done) {
    Api.RequestrRankList2(first, last, MiningAPI::MergeReply(done));
}

const std::vector<JQRankData>& JQRankListManager::GetRankList() {
    InitRank();
    return RankDataList;
}

const std::vector<JQRankData>& JQRankListManager::GetInviteList() {
    InitRank2();
    return RankDataList;
}

void JQRankListManager::ReadRank(std::string_view path) {
    // The first row is the player's own entry, recognised by personalRank still being empty.
    // Without this reset, a second read would put it in the leaderboard.
    personalRank.reset();
    RankDataList.clear();
    for (const Value& row : MineUtil::Read<List>(path)) {
        if (personalRank) RankDataList.push_back(ParseRow(row));
        else personalRank = ParseRow(row);
    }
}

}  // namespace game
