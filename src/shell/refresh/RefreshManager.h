#pragma once

#include "core/runtime/Time.h"

namespace game {

/// Base of managers that do their work once per period of game time. The owner calls Update in every frame.
class RefreshManager {
public:
    explicit RefreshManager(int32_t seconds) : fixedTimer(static_cast<float>(seconds)) {}
    virtual ~RefreshManager() = default;

    /// Starts a new period.
    virtual void InitRefresher() { timer = 0; }
    virtual void End() = 0;

    /// Runs at most one period a frame. After a long frame, the missed periods follow in the next frames.
    void Update() {
        timer += QZ::Time::deltaTime();
        if (timer < fixedTimer) return;
        timer -= fixedTimer;
        Process();
    }

protected:
    virtual void Process() = 0;

private:
    float timer = 0;
    const float fixedTimer;
};

}  // namespace game
