#include "mining/betting/BettingData.h"

#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/text/Text.h"
#include "mining/MineUtil.h"

#include <algorithm>
#include <array>
#include <tuple>

namespace game {

using namespace QZ;

namespace {

constexpr std::array kSides{eResultState::Win, eResultState::Draw, eResultState::Fail};

eResultState ParseSide(const std::string& text) {
    const auto side = std::ranges::find(kSides, text, &ToWireText);
    return side == kSides.end() ? eResultState::None : *side;
}

eQuizStatue ParseStatue(const std::string& text) {
    if (text == "open") return eQuizStatue::Open;
    return text == "got" ? eQuizStatue::Got : eQuizStatue::Bet;
}

MatchTeams ParseTeams(const Value& entry) {
    return {
        .Team1Name = Dot::String("teamName1", entry, ""),
        .Icon1 = Dot::String("icon1", entry, ""),
        .Team2Name = Dot::String("teamName2", entry, ""),
        .Icon2 = Dot::String("icon2", entry, ""),
    };
}

}  // namespace

std::string ToWireText(eResultState side) {
    if (side == eResultState::Win) return "team1";
    return side == eResultState::Draw ? "draw" : "team2";
}

std::optional<QuizItemData> QuizItemData::ParseQuizItem(const Value& entry) {
    const QuizItemData match{
        .Mid = Dot::Integer("id", entry, 0),
        .StartTime = Dot::Integer("start", entry, 0),
        .EndTime = Dot::Integer("end", entry, 0),
        .teams = ParseTeams(entry),
        .State = ParseSide(Dot::String("result", entry, "")),
        .OriginResult = Dot::String("originResult", entry, ""),
        .isOpenDraw = Dot::Bool("isOpenDraw", entry, false),
        .T1Odds = Dot::Double("theOdds.team1", entry, 0),
        .T2Odds = Dot::Double("theOdds.team2", entry, 0),
        .DOdds = Dot::Double("theOdds.draw", entry, 0),
    };
    const int32_t now = Time::Now();
    if (match.Mid == 0 || now < match.StartTime || now - MineUtil::kSecondsPerDay >= match.EndTime) return std::nullopt;
    return match;
}

bool QuizItemData::IsClosed() const {
    return EndTime < Time::Now();
}

double QuizItemData::GetOdds(eResultState side) const {
    if (side == eResultState::Win) return T1Odds;
    return side == eResultState::Draw ? DOdds : T2Odds;
}

std::vector<MyBettingItemData> MyBettingItemData::ParseMyBetItem(const Value& entry) {
    std::vector<MyBettingItemData> stakes;
    for (const eResultState side : kSides) {
        const Value& stake = Dot::Find("bet." + ToWireText(side), entry);
        const int32_t amount = Dot::Integer("a", stake, 0);
        if (amount == 0) continue;
        stakes.push_back({
            .Mid = Dot::Integer("matchId", entry, 0),
            .teams = ParseTeams(entry),
            .EndTime = Dot::Integer("end", entry, 0),
            .OriginResult = Replace(Dot::String("originResult", entry, ""), "|", ":"),
            .QuizStatue = ParseStatue(Dot::String("statue", entry, "")),
            .BetState = side,
            .Odds = Dot::Double("odds", stake, 1),
            .Amount = amount,
            .ResultState = ParseSide(Dot::String("matchResult", entry, "")),
            .CheakingTime = Dot::Integer("getTs", entry, 0),
        });
    }
    return stakes;
}

void SortBets(std::vector<MyBettingItemData>& bets) {
    std::ranges::stable_sort(bets, {}, [](const MyBettingItemData& bet) {
        const bool isUnclaimed = bet.HasWon() && !bet.hasGet();
        const int64_t claimTime = isUnclaimed ? bet.CheakingTime : 0;
        return std::tuple(!isUnclaimed, -claimTime, -int64_t(bet.EndTime), bet.Mid);
    });
}

}  // namespace game
