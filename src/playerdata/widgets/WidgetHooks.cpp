#include "playerdata/widgets/WidgetHooks.h"

#include "engine/base/Global.h"

namespace game {

WidgetHooks& GetWidgetHooks() {
    static Global<WidgetHooks> hooks;
    return *hooks;
}

}  // namespace game
