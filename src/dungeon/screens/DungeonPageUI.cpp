/*
 * Connects the optional close button to a virtual handler and fills the header from a dungeon
 * group, choosing between the quest labels and the event labels.
 */
#include "dungeon/screens/DungeonPageUI.h"

#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/screens/CloseButtonController.h"
#include "dungeon/screens/DungeonParts.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "ui/framework/widgets/UITextureAsync.h"

namespace game {

DESCRIBE_MEMBERS(DungeonPageUI, questLabels, questRegionName, questDungeonGroupName, eventLabels, eventDungeonGroupName,
                 background, closeButton)

void DungeonPageUI::OnCreated() {
    auto* close = closeButton ? closeButton->Get<CloseButtonController>() : nullptr;
    // The method is virtual, so a press reaches the derived screen's override. A derived OnCreated
    // must call this one to keep that connection.
    if (close) close->ExitButtonClicked.Add(this, &DungeonPageUI::OnExitButtonClicked);
}

void DungeonPageUI::ShowGroup(const DungeonGroupModel* group) {
    const bool isEvent = group && group->isEventGroup;
    if (questLabels) questLabels->SetActive(group && !isEvent);
    if (eventLabels) eventLabels->SetActive(isEvent);
    // Both sets of labels are hidden by now; the texts and the background keep what they had.
    if (!group) return;

    Label* name = isEvent ? eventDungeonGroupName.Get() : questDungeonGroupName.Get();
    if (name) name->SetText(group->DisplayName());
    if (!isEvent && questRegionName) questRegionName->SetText(group->ActName());
    DungeonParts::ShowPicture(background.Get(), group->BackgroundTexturePath());
}

}  // namespace game
