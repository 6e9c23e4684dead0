#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string_view>

namespace game::CorvaneTelemetry {

/// The player's actions that are reported by telemetry.
ENUM(eTelemetryEvents, DUNGEON_DETAILS = 0, DUNGEON_LOG, DUNGEON_GATES, GEAR_ACQUIRED, GEAR_PURCHASED, GEAR_SALE,
     INVENTORY, PAYMENTS, PAYMENTS_PAGE_LANDING, SPIRIT_ACQUISITION, SPIRIT_FUSE, SPIRIT_PURCHASE, SPIRIT_SALE, USERS,
     CHAT, PURCHASES, QUEST_COMPLETE, QUEST_OBJECTIVE_COMPLETE, CHARACTER_SELECT, TUTORIAL, USERLEVEL, LOGIN, LOGOUT,
     PAYMENT, BUY_ITEM, USE_ITEM, START_LEVEL, FINISH_LEVEL, FAIL_LEVEL)

/// Adds the player's id to the data. The event is sent with the next batch, or at once if the batch is flushed.
void PostEvent(eTelemetryEvents event, int32_t priority, const Value& data, bool flushImmediately = false);
void Flush();

// The game reports these moments, but the telemetry service collects none of them, so nothing is sent.

inline void PostPay(double /*cash*/, const Value& /*platform*/, const Value& /*value*/) {}
inline void PostLogin(const Value& /*account*/, const Value& /*user*/) {}
inline void PostLogout() {}
inline void PostBuy(std::string_view /*item*/, int64_t /*amount*/, double /*price*/) {}
inline void PostUse(std::string_view /*item*/, int64_t /*amount*/, double /*price*/) {}
inline void PostStartLevel(std::string_view /*level*/) {}
inline void PostFinishLevel(std::string_view /*level*/) {}
inline void PostFailLevel(std::string_view /*level*/) {}
inline void PostTurorial(const Value& /*stepId*/) {}
inline void PostUserLevel(int32_t /*level*/) {}

}  // namespace game::CorvaneTelemetry
