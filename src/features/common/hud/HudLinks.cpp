/*
 * Gives its callers the same HudLinks, kept in a local static.
 */
#include "features/common/hud/HudLinks.h"

#include "engine/base/Global.h"

namespace game {

using namespace QZ;

HudLinks& GetHudLinks() {
    static Global<HudLinks> links;
    return *links;
}

}  // namespace game
