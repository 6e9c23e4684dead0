#pragma once

#include "dungeon/hud/modal/UIModalWindow.h"

namespace game {

class DungeonLootList;

/// Shows a won dungeon with all that the player has found there.
class DungeonResultsWindow : public UIModalWindow {
    DESCRIBE(DungeonResultsWindow, UIModalWindow)
public:
    Ref<DungeonLootList> loot;

    /// Shows the loot of a UIModalDungeonSuccessModel.
    void SetModel(const UIModalModel& model) override;
};

}  // namespace game
