/*
 * Provides the one shared catalog of monster sets through a function-local static.
 */
#include "dungeon/abilities/MonsterSetCatalog.h"

#include "engine/base/Global.h"

namespace game {

MonsterSetCatalog& MonsterSetCatalog::Instance() {
    static Global<MonsterSetCatalog> catalog;
    return *catalog;
}

}  // namespace game
