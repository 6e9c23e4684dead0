#pragma once

#include <cstdint>

namespace QZ::Lumox {

/// Measures bandwidth over windows of a little more than a second.
struct Tracker {
    void Add(int64_t bytes) { counter += bytes; }
    void Update(float seconds) {
        interval += seconds;
        if (interval <= 1) return;
        rate = static_cast<float>(counter) / interval;
        counter = 0;
        interval = 0;
    }

    int64_t counter = 0;
    float interval = 0;
    /// Bytes per second in the last finished window.
    float rate = 0;
};

}  // namespace QZ::Lumox
