#pragma once

#include "core/Names.h"
#include "engine/base/system/DateTime.h"

#include <algorithm>

namespace game {

/// The local date and time of a server timestamp. Invalid timestamps are limited to the supported range.
inline DateTime ToLocalTime(int64_t timestamp) {
    constexpr int64_t kStartOfYear9999 = 253'370'764'800;
    return DateTime::FromUnixSeconds(double(std::clamp<int64_t>(timestamp, 0, kStartOfYear9999))).ToLocal();
}

}  // namespace game
