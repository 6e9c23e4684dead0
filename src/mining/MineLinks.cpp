#include "mining/MineLinks.h"

#include "engine/base/Global.h"

namespace game {

MineLinks& GetMineLinks() {
    static Global<MineLinks> links;
    return *links;
}

}  // namespace game
