#pragma once

#include "core/Names.h"
#include "engine/base/Tracked.h"
#include "engine/base/Value.h"

#include <cstdint>
#include <string>

namespace game {

/// Lets a number of the player's data grow step by step, as the server does by itself. What the server says about it
/// replaces the number at any time.
class DeltaTimeRefresher : public Tracked {
public:
    /// The rule has the number's path as "data_path", its bounds "min" and "max", and "offset", which is added every
    /// "delta" seconds. The player's data has the time of the next step at "time_path". Fields that a rule lacks keep
    /// their values.
    void Init(const Table& rule);
    /// To be called once a second. After a pause, each call makes up for one step.
    void Process();

protected:
    std::string m_dataPath;
    std::string m_timePath;
    int32_t m_min = 0;
    int32_t m_max = 0;
    int32_t m_offset = 0;
    int32_t m_delta = 0;
    /// In the server's time; 0 while unknown.
    int64_t m_nextRequestTime = 0;

private:
    int64_t ReadNextRequestTime() const;
};

}  // namespace game
