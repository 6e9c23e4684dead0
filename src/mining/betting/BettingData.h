#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

/// The result of a match for team 1. Also used for the side that the player has bet on.
ENUM(eResultState, Win = 0, Draw, Fail, None)
/// The state of a bet: placed, decided or paid out.
ENUM(eQuizStatue, Bet = 0, Open, Got)

/// The server's name for a side: "team1", "draw" or "team2".
std::string ToWireText(eResultState side);

/// The names of the teams, and the sprites of their flags.
struct MatchTeams {
    std::string Team1Name;
    std::string Icon1;
    std::string Team2Name;
    std::string Icon2;
};

/// A football match that the player can bet on. All times are server times.
struct QuizItemData {
    int32_t Mid = 0;
    /// The times at which betting opens and closes.
    int32_t StartTime = 0;
    int32_t EndTime = 0;
    MatchTeams teams;
    eResultState State = eResultState::None;
    std::string OriginResult;
    bool isOpenDraw = false;
    double T1Odds = 0;
    double T2Odds = 0;
    double DOdds = 0;

    /// Empty for a match without an id, one that isn't open yet, or one that closed more than a day ago.
    static std::optional<QuizItemData> ParseQuizItem(const Value& entry);
    bool IsClosed() const;
    double GetOdds(eResultState side) const;
};

/// The player's bet on one side of a match.
struct MyBettingItemData {
    int32_t Mid = 0;
    MatchTeams teams;
    int32_t EndTime = 0;
    /// The score, for example "2:1".
    std::string OriginResult;
    eQuizStatue QuizStatue = eQuizStatue::Bet;
    eResultState BetState = eResultState::None;
    double Odds = 1;
    int32_t Amount = 0;
    eResultState ResultState = eResultState::None;
    /// The time from which winnings can be claimed.
    int32_t CheakingTime = 0;

    /// Returns an item for each side of the match on which the player has bet.
    static std::vector<MyBettingItemData> ParseMyBetItem(const Value& entry);
    bool HasWon() const { return BetState == ResultState; }
    bool hasGet() const { return QuizStatue == eQuizStatue::Got; }
};

/// Bets with unclaimed winnings come first, the newest at the top. The others follow by match, the latest first.
void SortBets(std::vector<MyBettingItemData>& bets);

}  // namespace game
