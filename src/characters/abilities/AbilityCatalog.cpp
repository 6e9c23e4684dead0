/*
 * Holds the one catalog of abilities that all callers of Instance share.
 */
#include "characters/abilities/AbilityCatalog.h"

#include "engine/base/Global.h"

namespace game {

AbilityCatalog& AbilityCatalog::Instance() {
    static Global<AbilityCatalog> catalog;
    return *catalog;
}

}  // namespace game
