/*
 * Keeps the one table that callers share by reference.
 */
#include "gamedata/PlayerData.h"

#include "engine/base/Global.h"

namespace game {

Table& GetPlayerData() {
    static Global<Table> data;
    return *data;
}

}  // namespace game
