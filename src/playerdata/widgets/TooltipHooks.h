#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/maths/Maths.h"

#include <string>

namespace game {

class UIBindableItemDataLookup;
struct ShowItemData;

/// Callbacks from lower folders to the tooltips, set by TooltipLinks. A callback that isn't set does nothing.
struct TooltipHooks {
    /// Opens the tooltip of a slot's item. Its load button raises OnLoadClick.
    Delegate<void(UIBindableItemDataLookup&)> showSlotItem;
    /// Opens the tooltip of a reward or a cost. Does nothing for types without a tooltip.
    Delegate<void(const ShowItemData&)> showReward;
    /// Shows where a resource comes from, at a position in the world.
    Delegate<void(const std::string& resource, const Vec3& position)> showSources;
};
TooltipHooks& GetTooltipHooks();

}  // namespace game
