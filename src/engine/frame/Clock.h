#pragma once

#include <atomic>

namespace engine {

/// The clocks of the frame loop. Game time follows the time scale, real time doesn't.
class Clock {
public:
    /// Seconds of game time that the last frame took, and the real ones.
    float delta = 0;
    float realDelta = 0;
    /// Seconds of game time since the start.
    double time = 0;
    int frame = 0;
    float fixedStep = 0.02f;
    /// 0 stops game time.
    float scale = 1;

    /// Seconds of real time since the start. Only RunFrame() advances it, as tests need, until FollowSystemTime() lets
    /// it follow the system's clock. Thread-safe.
    double RealTime() const;
    void FollowSystemTime();

    /// Begins the next frame.
    void Advance(float realSeconds);

private:
    std::atomic<double> realTime = 0;
    bool followsSystem = false;
    double systemStart = 0;
};

Clock& GetClock();

}  // namespace engine
