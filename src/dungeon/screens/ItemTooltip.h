#pragma once

#include "dungeon/hud/fight/TooltipController.h"
#include "ui/framework/stack/UIStack.h"

#include <string>

namespace engine {
class Label;
}

namespace game {

/// Shows the details of an item or spirit until the next tap.
class ItemTooltip : public TooltipController {
    DESCRIBE(ItemTooltip, TooltipController)
public:
    Ref<Label> title;
    Ref<Label> details;

    /// Opens the tooltip beside the item.
    static void Open(const SceneObject& item, const std::string& name, const std::string& details);

    void OnScreenClick() { UIStack::Close(*this); }

    bool IsFullscreen() const override { return false; }
};

}  // namespace game
