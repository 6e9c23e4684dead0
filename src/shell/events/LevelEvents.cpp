/*
 * Serializes the level events that add a flag: the base writes or reads both objects first, then
 * the flag follows.
 */
#include "shell/events/LevelEvents.h"

#include "core/bytes/BitStream.h"

namespace game {

void SpawnerEnemiesAggroEvent::Serialize(QZ::BitStream& stream) {
    ReplicatedEvent::Serialize(stream);
    stream.Serialize(isAggroStarting);
}

void CollisionTriggerEvent::Serialize(QZ::BitStream& stream) {
    ReplicatedEvent::Serialize(stream);
    stream.Serialize(isEntering);
}

}  // namespace game
