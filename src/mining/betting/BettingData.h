#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"
#include "engine/frame/Task.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// The outcome of a match as team 1 sees it; also the side that a stake is on.
ENUM(eResultState, Win = 0, Draw, Fail, None)
/// A stake is placed, has its result, or was paid out.
ENUM(eQuizStatue, Bet = 0, Open, Got)

/// As the server names a side: "team1", "draw" or "team2".
std::string ToWireText(eResultState side);

/// Who plays. The icons are the sprites of their flags.
struct MatchTeams {
    std::string Team1Name;
    std::string Icon1;
    std::string Team2Name;
    std::string Icon2;
};

/// A football match that can be bet on. Times are the server's.
struct QuizItemData {
    int32_t Mid = 0;
    /// When betting opens and closes.
    int32_t StartTime = 0;
    int32_t EndTime = 0;
    MatchTeams teams;
    eResultState State = eResultState::None;
    std::string OriginResult;
    bool isOpenDraw = false;
    float T1Odds = 0;
    float T2Odds = 0;
    float DOdds = 0;

    /// Nothing for a match without an id, one that hasn't opened, or one that closed more than a day ago.
    static std::optional<QuizItemData> ParseQuizItem(const Value& entry);
    bool IsClosed() const;
    float GetOdds(eResultState side) const;
};

/// The player's stake on one side of a match.
struct MyBettingItemData {
    int32_t Mid = 0;
    MatchTeams teams;
    int32_t EndTime = 0;
    /// The score, such as "2:1".
    std::string OriginResult;
    eQuizStatue QuizStatue = eQuizStatue::Bet;
    eResultState BetState = eResultState::None;
    float Odds = 1;
    int32_t Amount = 0;
    eResultState ResultState = eResultState::None;
    /// From when on winnings can be claimed.
    int32_t CheakingTime = 0;

    /// One stake for each side of the entry that has one.
    static std::vector<MyBettingItemData> ParseMyBetItem(const Value& entry);
    bool HasWon() const { return BetState == ResultState; }
    bool hasGet() const { return QuizStatue == eQuizStatue::Got; }
};

/// Unclaimed winnings first, the newest of them on top; then the latest matches.
void SortBets(std::vector<MyBettingItemData>& bets);

}  // namespace game
