#include "engine/frame/Clock.h"

#include "engine/base/Global.h"

#include <ctime>

namespace engine {

/// Nobody can set this clock, and unlike the standard library's it goes on while the machine sleeps.
static double SystemSeconds() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

double Clock::RealTime() const {
    return followsSystem ? SystemSeconds() - systemStart : realTime.load();
}

void Clock::FollowSystemTime() {
    systemStart = SystemSeconds() - RealTime();
    followsSystem = true;
}

void Clock::Advance(float realSeconds) {
    ++frame;
    realDelta = realSeconds;
    delta = realSeconds * scale;
    time += delta;
    realTime = realTime + realSeconds;
}

static Global<Clock> clock;
Clock& GetClock() {
    return *clock;
}

}  // namespace engine
