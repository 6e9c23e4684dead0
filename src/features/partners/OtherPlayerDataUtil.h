#pragma once

#include "service/LumoxAPI.h"

namespace game {

/// Other players' teams. A fetched player is kept below "other_player_data" until the time that the server has named.
namespace OtherPlayerDataUtil {

/// Where a converted team is put, for widgets to bind to.
inline constexpr char kRoot[] = "otherinventory";

std::string GetPath(int64_t uid);

// The callbacks run when fresh data is in the cache, and not at all when the request fails.
void InitCheckOnly(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                   const QZ::Action<>& callback);
void RequestOtherPlayerData(int64_t uid, const std::string& type, const std::string& dataType, const Table& data,
                            const QZ::Action<>& callback);

/// A player's entry in the layout of the local player's own "buddyinventory", "inventory", "heroStats" and "userTeam".
Table OtherPlayerData(const Value& data, const std::string& teamType);

}  // namespace OtherPlayerDataUtil

}  // namespace game
