/*
 * Keeps one BattleLinks and hands every caller the same object.
 */
#include "features/battle/BattleLinks.h"

#include "engine/base/Global.h"

namespace game {

BattleLinks& GetBattleLinks() {
    static Global<BattleLinks> links;
    return *links;
}

}  // namespace game
