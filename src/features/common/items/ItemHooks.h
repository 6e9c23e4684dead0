#pragma once

#include "engine/base/Delegate.h"

namespace game {

struct ShowItemData;

/// Callbacks to the tooltips, which are in a higher folder. They are set when the hub starts.
struct ItemHooks {
    /// Opens the tooltip of a reward or a cost. Does nothing for types without a tooltip.
    Delegate<void(const ShowItemData&)> showTooltip;
};
ItemHooks& GetItemHooks();

}  // namespace game
