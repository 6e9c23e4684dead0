#pragma once

#include "core/runtime/Action.h"
#include "playerdata/tree/DataLookupsCache.h"

#include <string>
#include <string_view>

/// What the managers and screens of the mine share.
namespace game::MineUtil {

inline constexpr int32_t kSecondsPerHour = 3600;
inline constexpr int32_t kSecondsPerDay = 86400;

/// The player's data at a path; 0 or empty when there is none.
template <class T>
T Read(std::string_view path) {
    T value{};
    DataLookupsCache::Instance().SearchDataByID(path, value);
    return value;
}

int64_t GetLocalUserId();

/// A number of the mine's settings table.
float GetConfig(std::string_view name, float otherwise = 0);

/// Cuts toward zero. What an int32_t can't hold gives its nearest limit, and not-a-number gives 0.
int32_t Truncate(double value);

/// A time stamp that this device keeps for each account; 0 when there is none.
int64_t LoadTimestamp(std::string_view name);
void SaveTimestamp(std::string_view name, int64_t value);

/// Shows a floating text: a ready one, or that of an id that begins with "ID_".
void ShowTip(const std::string& textOrId);

/// Asks a question with two buttons.
void Confirm(const std::string& textOrId, const QZ::Action<>& onYes);
/// Shows a message with one button, and calls back however the player closes it.
void Inform(const std::string& textId, const QZ::Action<>& onClosed = {});
void CloseIfOpen(const std::string& viewname);

/// Tells the player that the cash isn't enough; OK leaves the open screens for the recharge screen.
void OfferRecharge();
/// True if the player's cash covers the price. Offers a recharge if it doesn't.
bool CheckCash(float price);

}  // namespace game::MineUtil
