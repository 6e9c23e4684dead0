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

    /// Seconds since the start. It moves within a frame only after FollowSystemTime(); else tests move it by stepping.
    /// Any thread may ask.
    double RealTime() const;
    void FollowSystemTime();
    bool FollowsSystemTime() const { return followsSystem; }

    /// Begins the next frame.
    void Advance(float realSeconds);

private:
    std::atomic<double> realTime = 0;
    bool followsSystem = false;
    double systemStart = 0;
};

Clock& GetClock();

}  // namespace engine
