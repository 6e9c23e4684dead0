#pragma once

#include "ui/framework/stack/UIController.h"

namespace game {

/// A clear screen that keeps fingers from all others, for UIHierarchyHelper::SetBlockPanel.
class BlockPanelController : public UIController {
    DESCRIBE(BlockPanelController, UIController)
};

}  // namespace game
