/*
 * Passes the loot of a won dungeon to the list in the window.
 */
#include "dungeon/hud/modal/DungeonResultsWindow.h"

#include "dungeon/hud/modal/DungeonLootList.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(DungeonResultsWindow, loot)

void DungeonResultsWindow::SetModel(const UIModalModel& model) {
    Super::SetModel(model);
    // With another kind of model, the base class still fills the window and the list stays
    // untouched.
    const auto* run = dynamic_cast<const UIModalDungeonSuccessModel*>(&model);
    if (!run || !loot) return;
    loot->AddItems(run->items);
    loot->AddSpirits(run->spirits, run->spiritsSeen);
}

}  // namespace game
