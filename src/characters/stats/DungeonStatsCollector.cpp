/*
 * Totals damage and kills by user id, not by scene object. Each Add call resolves its object to a
 * player's id and then to a record, and skips objects that give no valid id.
 */
#include "characters/stats/DungeonStatsCollector.h"

#include "characters/control/PlayerController.h"
#include "characters/looks/lookups/PlayerLooks.h"
#include "engine/base/Global.h"
#include "realtime/session/Player.h"

namespace game {

using QZ::Lumox::Id;

DungeonStatsCollector& DungeonStatsCollector::Instance() {
    static Global<DungeonStatsCollector> collector(Lifetime::Account);
    return *collector;
}

Id DungeonStatsCollector::IdForController(const PlayerController& playerController) {
    // The session's id takes precedence; the local user's id serves only a local character without
    // a session player.
    if (const auto* player = playerController.ReplicationPlayer()) return player->UserId;
    return playerController.IsLocal() ? Id(PlayerLooks::GetLocalUserId()) : Id::Null;
}

PlayerStats* DungeonStatsCollector::GetOrAddStats(const SceneObject* object) {
    const auto* player = object ? object->Get<PlayerController>() : nullptr;
    const Id id = player ? IdForController(*player) : Id::Null;
    // The first access inserts a zeroed record. Map nodes don't move, so the pointer holds until
    // StartDungeon clears the map.
    return id.Valid() ? &_stats[id] : nullptr;
}

void DungeonStatsCollector::AddDamage(float damage, const SceneObject* attacker, const SceneObject* receiver) {
    // The two sides are independent: a monster's hit on a player still counts as damage taken.
    if (auto* stats = GetOrAddStats(attacker)) stats->damageDealt += damage;
    if (auto* stats = GetOrAddStats(receiver)) stats->damageTaken += damage;
}

void DungeonStatsCollector::AddKill(const SceneObject* attacker) {
    if (auto* stats = GetOrAddStats(attacker)) ++stats->kills;
}

const PlayerStats* DungeonStatsCollector::GetStats(Id playerId) const {
    const auto found = _stats.find(playerId);
    return found == _stats.end() ? nullptr : &found->second;
}

}  // namespace game
