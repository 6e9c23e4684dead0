/*
 * Declares the screen that lists arena awards by range of ranks. Its scroll works on shared
 * pointers to read-only templates, one for each cell.
 */
#pragma once

#include "features/pvp/screens/PvpScreen.h"
#include "gamedata/templates/progress/EventTemplates.h"
#include "ui/framework/lists/DynamicGridScroll.h"

namespace engine {
class Label;
}

namespace game {

class UIShowItem;

using ArenaAwardPtr = std::shared_ptr<const ArenaAwardTemplate>;

class ArenaRankAwardCell : public DynamicCellController<ArenaAwardPtr> {
    DESCRIBE(ArenaRankAwardCell, DynamicCellController<ArenaAwardPtr>)
public:
    Ref<Label> RankLabel;
    std::vector<Ref<UIShowItem>> Items;

    // The bracket must not be null, as Fill dereferences it at once. Clean does nothing, so a cell
    // keeps its text and items until the next Fill.
    void Fill(const ArenaAwardPtr& bracket) override;
    void Clean() override {}
};

class ArenaRankAwardDynamicScroll : public DynamicGridScroll<ArenaRankAwardCell> {
    DESCRIBE(ArenaRankAwardDynamicScroll, DynamicGridScroll<ArenaRankAwardCell>)
};

/// "ZVArenaRankAwardUI": the rewards for each range of ranks.
class ArenaRankAwardController : public PvpScreen {
    DESCRIBE(ArenaRankAwardController, PvpScreen)
public:
    Ref<ArenaRankAwardDynamicScroll> DynamicScroll;

    Task OnAddToStack() override;
};

}  // namespace game
