/*
 * Turns the server's answer about login rewards into a board of tiles and two lists of claims. The
 * board is read first, because its size decides which tiles and claims are kept. Missing numbers
 * and texts fall back to 0 and empty, while tiles without a known type and positions outside the
 * board are dropped without an error.
 */
#include "platform/rewards/LoginRewardsStatus.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

#include <algorithm>
#include <tuple>

namespace QZ::Lumox {

LoginRewardsState::LoginRewardsState(const Value& data)
    : Consecutive(Dot::Integer("consecutive", data, 0)), Nonconsecutive(Dot::Integer("nonconsecutive", data, 0)) {}

/// A number without a member counts as Empty, like an unknown name.
static LoginRewardsTileType ReadType(const Value& data) {
    const auto type = Dot::Enum("type", data, LoginRewardsTileType::Empty);
    return NamesOf(type).Has(static_cast<int32_t>(type)) ? type : LoginRewardsTileType::Empty;
}

LoginRewardsTile::LoginRewardsTile(int32_t x, int32_t y, const Value& data)
    : X(x),
      Y(y),
      Type(ReadType(data)),
      Data(Dot::String("data", data, "")),
      Prizes(RedeemerItem::ParseAll("prizes", data)) {}

std::string LoginRewardsTile::ToString() const {
    std::string content;
    // Prizes are joined by commas and take precedence. Data is shown only for a tile without any.
    for (const RedeemerItem& prize : Prizes) content += (content.empty() ? "" : ",") + prize.ToString();
    return Debug::Format("({0},{1}) : {2} -> {3}", X, Y, Type, Prizes.empty() ? Data : content);
}

LoginRewardsBoard::LoginRewardsBoard(const Value& data)
    : MaxRows(Dot::Integer("rows", data, 0)), MaxColumns(Dot::Integer("columns", data, 0)) {
    for (const auto& [row, cells] : Dot::Object("items", data)) {
        for (const auto& [column, cell] : Dot::Object("", cells)) {
            // A key that is no number becomes -1, which Contains() refuses, so the tile is dropped
            // below.
            const LoginRewardsTile tile(ParseInt32(row).value_or(-1), ParseInt32(column).value_or(-1), cell);
            if (tile.IsValid() && Contains(tile.X, tile.Y)) Tiles.push_back(tile);
        }
    }
    // The keys are texts in an object, so their order can't be relied on. Tiles (1,2), (1,0) and
    // (0,0) end up as (0,0), (1,0), (1,2).
    std::ranges::sort(Tiles, {}, [](const LoginRewardsTile& tile) { return std::tuple(tile.X, tile.Y); });
}

LoginRewardsTileClaim::LoginRewardsTileClaim(const Value& data)
    : X(Dot::Integer("x", data, 0)), Y(Dot::Integer("y", data, 0)), Prizes(RedeemerItem::ParseAll("prizes", data)) {}

std::string LoginRewardsTileClaim::ToString() const {
    return Debug::Format("({0},{1})", X, Y);
}

static std::vector<LoginRewardsTileClaim> ParseClaims(std::string_view path, const Value& data,
                                                      const LoginRewardsBoard& board) {
    std::vector<LoginRewardsTileClaim> claims;
    for (const Value& entry : Dot::Array(path, data)) {
        // Missing coordinates default to 0, so a stray entry such as 7 must be skipped here before
        // it can pass for a claim on (0,0).
        if (!entry.As<Table>()) continue;
        const LoginRewardsTileClaim claim(entry);
        if (claim.IsValid(board)) claims.push_back(claim);
    }
    return claims;
}

LoginRewardsStatus::LoginRewardsStatus(const Value& data)
    : Current(Dot::Find("login", data)),
      Old(Dot::Find("old", data)),
      Offset(Dot::Find("offset", data)),
      ChasePrizes(RedeemerItem::ParseAll("chase", data)),
      Board(Dot::Find("source", data)),
      IsNew(Dot::Bool("isnew", data, false)),
      IsEnabled(true) {
    // Both lists are declared before Board, and members are initialized in the order of their
    // declaration. In the initializer list above they would be checked against a board that
    // doesn't exist yet, so they are filled here.
    NewlyClaimed = ParseClaims("newlyclaimed", data, Board);
    Claimed = ParseClaims("claimed", data, Board);
}

}  // namespace QZ::Lumox
