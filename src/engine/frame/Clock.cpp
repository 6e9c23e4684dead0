#include "engine/frame/Clock.h"

#include "engine/base/Global.h"

#include <chrono>

namespace engine {

static double SystemSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

double Clock::RealTime() const {
    return followsSystem ? SystemSeconds() - systemStart : realTime;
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
    realTime += realSeconds;
}

static Global<Clock> clock;
Clock& GetClock() {
    return *clock;
}

}  // namespace engine
