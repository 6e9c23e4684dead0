/*
 * Passes one dungeon on twice, wrapped in a new model for the panel and as its group for the
 * header, before the loading screen is hidden, so the screen is already filled when it comes into
 * view.
 */
#include "dungeon/screens/DungeonLeaderboardUI.h"

#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/DungeonCarouselPanel.h"
#include "engine/base/Describe.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

DESCRIBE_MEMBERS(DungeonLeaderboardUI, dungeonPanel, OnContinue)

void DungeonLeaderboardUI::SetDungeonModel(DungeonModel* model) {
    dungeonPanel->SetData(model ? std::make_shared<DungeonCarouselPanelModel>(model) : nullptr);
    ShowGroup(model ? model->group.Get() : nullptr);
    if (auto* stack = UIStack::Instance()) stack->HideLoadingScreen(true);
}

}  // namespace game
