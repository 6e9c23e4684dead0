/*
 * Creates each set of hooks on the first request and hands out that same object from then on.
 */
#include "playerdata/widgets/WidgetHooks.h"

#include "engine/base/Global.h"
#include "playerdata/widgets/TooltipHooks.h"

namespace game {

WidgetHooks& GetWidgetHooks() {
    static Global<WidgetHooks> hooks;
    return *hooks;
}

TooltipHooks& GetTooltipHooks() {
    static Global<TooltipHooks> hooks;
    return *hooks;
}

}  // namespace game
