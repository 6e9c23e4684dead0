#include "dungeon/screens/DungeonLeaderboardUI.h"

#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/CloseButtonController.h"
#include "dungeon/screens/DungeonCarouselPanel.h"
#include "dungeon/screens/ScreenParts.h"
#include "engine/base/Describe.h"
#include "engine/ui/Label.h"
#include "ui/framework/stack/UIStack.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(DungeonLeaderboardUI, dungeonPanel, questRegionName, questDungeonGroupName, eventDungeonGroupName,
                 background, closeButton, questLabels, eventLabels, OnContinue)

void DungeonLeaderboardUI::OnCreated() {
    if (auto* close = closeButton ? closeButton->Get<CloseButtonController>() : nullptr)
        close->ExitButtonClicked.Add(this, &DungeonLeaderboardUI::OnExitButtonClicked);
}

void DungeonLeaderboardUI::SetDungeonModel(DungeonModel* model) {
    dungeonPanel->SetData(model ? std::make_shared<DungeonCarouselPanelModel>(model) : nullptr);
    const ScreenParts::GroupHeader header{.questLabels = questLabels.Get(),
                                          .questRegionName = questRegionName.Get(),
                                          .questDungeonGroupName = questDungeonGroupName.Get(),
                                          .eventLabels = eventLabels.Get(),
                                          .eventDungeonGroupName = eventDungeonGroupName.Get(),
                                          .background = background.Get()};
    header.Show(model ? model->group.Get() : nullptr);
    if (auto* stack = UIStack::Instance()) stack->HideLoadingScreen(true);
}

}  // namespace game
