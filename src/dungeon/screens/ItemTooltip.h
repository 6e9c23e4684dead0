#pragma once

#include "dungeon/hud/TooltipController.h"

#include <string>

namespace engine {
class Label;
}

namespace game {

/// Tells what an item or spirit is, until the player taps elsewhere.
class ItemTooltip : public TooltipController {
    DESCRIBE(ItemTooltip, TooltipController)
public:
    Ref<Label> title;
    Ref<Label> details;

    /// Beside the item.
    static void Open(const SceneObject& item, const std::string& name, const std::string& details);

    bool IsFullscreen() const override { return false; }
    bool ShowUIBlocker() const override { return true; }
};

}  // namespace game
