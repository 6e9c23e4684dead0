/*
 * Keeps the one set of hooks that all callers share.
 */
#include "gamedata/AllianceHooks.h"

#include "engine/base/Global.h"

namespace game {

AllianceHooks& GetAllianceHooks() {
    static Global<AllianceHooks> hooks;
    return *hooks;
}

}  // namespace game
