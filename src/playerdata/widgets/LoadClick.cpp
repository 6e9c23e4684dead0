#include "playerdata/widgets/LoadClick.h"

#include "engine/base/Global.h"

namespace game {

Delegate<void(eLoadType)>& GetLoadListeners() {
    static Global<Delegate<void(eLoadType)>> listeners;
    return *listeners;
}

}  // namespace game
