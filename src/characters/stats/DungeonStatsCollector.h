#pragma once

#include "service/Id.h"

#include <map>

namespace engine {
class SceneObject;
}

namespace game {

class PlayerController;

struct PlayerStats {
    float damageDealt = 0;
    float damageTaken = 0;
    int32_t kills = 0;
};

/// The damage and kills of each player in one dungeon run. Objects that aren't players are ignored.
class DungeonStatsCollector {
public:
    static DungeonStatsCollector& Instance();
    /// The user of a player character; Null for another player outside of a session.
    static QZ::Lumox::Id IdForController(const PlayerController& playerController);

    void StartDungeon() { _stats.clear(); }
    void AddDamage(float damage, const SceneObject* attacker, const SceneObject* receiver);
    void AddKill(const SceneObject* attacker);
    /// Null for a player without any statistics.
    const PlayerStats* GetStats(QZ::Lumox::Id playerId) const;

private:
    PlayerStats* GetOrAddStats(const SceneObject* object);

    std::map<QZ::Lumox::Id, PlayerStats> _stats;
};

}  // namespace game
