#pragma once

#include "core/Names.h"
#include "engine/base/maths/Clamp.h"
#include "shell/events/CharacterEvents.h"

#include <map>

namespace game {

struct LevelEndEvent;

/// Sums up the player's gains in a level from Init on, and adds them to the player's statistics at the end.
class StatsCollector : public Tracked {
public:
    static StatsCollector& Instance();

    void Init();
    void Clear() { stats.clear(); }
    void IncrementStat(const std::string& stat, int32_t value) {
        stats[stat] = ClampToInt32(int64_t{stats[stat]} + value);
    }
    /// "gold" and "xp".
    const std::map<std::string, int32_t>& GetStats() const { return stats; }

private:
    void OnGoldGained(const OnGoldGainedEvent& event) { IncrementStat("gold", event.goldIncrease); }
    void OnXPGained(const OnXPGainedEvent& event) { IncrementStat("xp", event.xpIncrease); }
    void OnLevelEnded(const LevelEndEvent& event);

    std::map<std::string, int32_t> stats;
};

}  // namespace game
