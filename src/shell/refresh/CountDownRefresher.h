#pragma once

#include "core/runtime/Time.h"

#include <string>

namespace game {

/// Counts down game time to 0. Its owner calls Process in every frame. Nothing uses it yet.
class CountDownRefresher {
public:
    CountDownRefresher(std::string name, float totalTime) : Name(std::move(name)), m_ResidueTime(totalTime) {}

    const std::string Name;

    void Process() {
        if (!TimeOver()) m_ResidueTime -= QZ::Time::deltaTime();
    }
    bool TimeOver() const { return m_ResidueTime <= 0; }

private:
    float m_ResidueTime;
};

}  // namespace game
