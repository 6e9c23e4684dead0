#pragma once

#include "core/runtime/Action.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <string>
#include <string_view>

/// Helpers for the managers and screens of the mine.
namespace game::MineUtil {

inline constexpr int32_t kSecondsPerHour = 3600;
inline constexpr int32_t kSecondsPerDay = 86400;

/// The player's data at a path; 0 or empty if there is none.
template <class T>
T Read(std::string_view path) {
    T value{};
    DataLookupsCache::Instance().SearchDataByID(path, value);
    return value;
}

int64_t GetLocalUserId();

/// A number from the mine's settings table.
float GetConfig(std::string_view name, float otherwise = 0);

/// Rounds toward zero and clamps to the range of int32_t. NaN gives 0.
int32_t Truncate(double value);

/// A time stamp that is stored on this device for the current account; 0 if there is none.
int64_t LoadTimestamp(std::string_view name);
void SaveTimestamp(std::string_view name, int64_t value);

void CloseIfOpen(const std::string& viewname);

/// Tells the player that there isn't enough cash. OK closes all screens and opens the recharge screen.
void OfferRecharge();
/// True if the player has enough cash for the price. Otherwise offers a recharge.
bool CheckCash(float price);

}  // namespace game::MineUtil
