#pragma once

#include "service/LumoxAPI.h"

namespace game {

/// Other players' teams. Each player's data is cached below "other_player_data" until the server's expiry time.
namespace OtherPlayerDataUtil {

/// The path for a converted team, to which widgets bind.
inline constexpr char kRoot[] = "otherinventory";

std::string GetPath(int64_t uid);

// The callback runs as soon as the cache has valid data, but not if the request fails.
void InitCheckOnly(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                   const QZ::Action<>& callback);
void RequestOtherPlayerData(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                            const QZ::Action<>& callback);

/// Converts another player's entry to the layout of the local player's data: "buddyinventory", "inventory" and so on.
Table OtherPlayerData(const Value& data, const std::string& teamType);

}  // namespace OtherPlayerDataUtil

}  // namespace game
