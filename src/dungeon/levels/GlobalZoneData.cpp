/*
 * Describes the zone tags to the engine and fetches the global asset that holds them.
 */
#include "dungeon/levels/GlobalZoneData.h"

#include "characters/data/GlobalAsset.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(GlobalZoneData, tags)

GlobalZoneData& GlobalZoneData::Instance() {
    return GetGlobalAsset<GlobalZoneData>();
}

}  // namespace game
