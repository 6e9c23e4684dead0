#pragma once

#include "core/Names.h"
#include "engine/base/DateTime.h"

#include <algorithm>

namespace game {

/// The local date of a server time stamp. Stamps outside the calendar give its nearest usable end.
inline DateTime ToLocalTime(int64_t timestamp) {
    constexpr int64_t kStartOfYear9999 = 253'370'764'800;
    return DateTime::FromUnixSeconds(double(std::clamp<int64_t>(timestamp, 0, kStartOfYear9999))).ToLocal();
}

}  // namespace game
