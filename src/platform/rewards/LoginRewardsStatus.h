#pragma once

#include "engine/base/Enum.h"
#include "platform/rewards/RedeemerItem.h"

#include <cstdint>
#include <string>
#include <vector>

namespace QZ::Lumox {

/// How many days the player has logged in, with and without gaps.
struct LoginRewardsState {
    LoginRewardsState() = default;
    explicit LoginRewardsState(const Value& data);

    int32_t Consecutive = 0;
    int32_t Nonconsecutive = 0;
};

ENUM(LoginRewardsTileType, Empty = 0, Prize, Mystery, Advance)

struct LoginRewardsTile {
    LoginRewardsTile(int32_t x, int32_t y, const Value& data);

    /// The row and the column.
    int32_t X = 0;
    int32_t Y = 0;
    LoginRewardsTileType Type = LoginRewardsTileType::Empty;
    std::string Data;
    std::vector<RedeemerItem> Prizes;

    bool IsValid() const { return Type != LoginRewardsTileType::Empty; }
    std::string ToString() const;
};

struct LoginRewardsBoard {
    LoginRewardsBoard() = default;
    explicit LoginRewardsBoard(const Value& data);

    int32_t MaxRows = 0;
    int32_t MaxColumns = 0;
    /// Row by row.
    std::vector<LoginRewardsTile> Tiles;

    bool Contains(int32_t x, int32_t y) const { return x >= 0 && x < MaxRows && y >= 0 && y < MaxColumns; }
};

/// What the player has got from a tile.
struct LoginRewardsTileClaim {
    explicit LoginRewardsTileClaim(const Value& data);

    int32_t X = 0;
    int32_t Y = 0;
    std::vector<RedeemerItem> Prizes;

    bool IsValid(const LoginRewardsBoard& board) const { return board.Contains(X, Y); }
    std::string ToString() const;
};

struct LoginRewardsStatus {
    LoginRewardsStatus() = default;
    explicit LoginRewardsStatus(const Value& data);

    LoginRewardsState Current;
    LoginRewardsState Old;
    LoginRewardsState Offset;
    /// Still to win.
    std::vector<RedeemerItem> ChasePrizes;
    std::vector<LoginRewardsTileClaim> NewlyClaimed;
    std::vector<LoginRewardsTileClaim> Claimed;
    LoginRewardsBoard Board;
    bool IsNew = false;
    /// True once the server has sent a status.
    bool IsEnabled = false;
};

}  // namespace QZ::Lumox
