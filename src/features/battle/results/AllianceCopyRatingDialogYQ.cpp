/*
 * Presents the outcome of an alliance dungeon battle each time the dialog is enabled. DoShow sets
 * the banner and colours at once, then starts a task that shakes the camera after a win, shows the
 * dropped items and reports completion.
 */
#include "features/battle/results/AllianceCopyRatingDialogYQ.h"

#include "engine/base/Describe.h"
#include "engine/ui/widgets/Sprite.h"
#include "features/battle/rewards/BattleRewards.h"
#include "features/common/items/UIDynamicShowItem.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

DESCRIBE_MEMBERS(AllianceCopyRatingDialogYQ, VictoryFx, DefeatFx, DropDynamicShowItem, VictoryBG1, VictoryBG2)

void AllianceCopyRatingDialogYQ::DoShow() {
    // Removes the items of an earlier showing, since the task adds none if there is no list.
    DropDynamicShowItem->Clear();
    for (const Ref<Sprite>& back : {VictoryBG1, VictoryBG2})
        back->SetColour(IsWon ? ZVUIUtil::NormalColor : ZVUIUtil::DisenableColor);
    ShowOutcome(*VictoryFx, *DefeatFx);
    StartTask(DoDropAnimation());
}

std::optional<std::vector<ShowItemData>> AllianceCopyRatingDialogYQ::GetDropItems() {
    return BattleRewards::ReadList(BattleRewards::kItemsPath);
}

Task AllianceCopyRatingDialogYQ::DoDropAnimation() {
    co_await EndOfFrame();
    if (IsWon) StartTask(DoUICameraShake());
    if (const auto items = GetDropItems()) DropDynamicShowItem->ShowItems(*items);
    // Reported with or without items, so whoever waits for the animation isn't held up by a
    // missing list.
    onShownAnimCompleted();
}

}  // namespace game
