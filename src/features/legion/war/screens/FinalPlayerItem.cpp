/*
 * Shows one position of a battle field and lets the player take it, or a leader swap two by
 * dragging. Both changes follow one order: first the request, whose manager method takes a
 * snapshot of the rows, then the change to the shared row, then the redraw. ItemData is shared
 * with the manager's node, so contents are overwritten or swapped while the pointers stay. The
 * screen decides through DragJudger whether dragging is allowed.
 */
#include "features/legion/war/screens/FinalPlayerItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/TweenKinds.h"
#include "features/legion/Pointer.h"
#include "features/legion/war/screens/ZVLegionWarFinalController.h"
#include "ui/common/messages/Notices.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(FinalPlayerItem, Empty, Filled, Dead, Replace, Watch, Mysterious, Icon, Name, LadderRank,
                 OnReplaceClick)
DESCRIBE_MEMBERS(FinalPlayerItemManager, ColliderList)

void FinalPlayerItem::SetData(std::shared_ptr<FinalPlayerData> Data) {
    ItemData = std::move(Data);
    Empty->SetActive(!ItemData->Name);
    Filled->SetActive(ItemData->Name.has_value());
    // An empty position has no name to show; the widgets below keep their former contents.
    if (!ItemData->Name) return;
    Icon->SetTextureName(ItemData->IconName);
    Name->SetText(*ItemData->Name);
    LadderRank->SetText(Localizer::Format("ID_LEGION_WAR_LADDER_RANK", ItemData->LadderRank));
    Dead->SetActive(ItemData->Dead);
}

void FinalPlayerItem::SetMysterious(bool IsMysterious) {
    SetShown(Watch, !IsMysterious);
    SetShown(Mysterious, IsMysterious);
}

void FinalPlayerItem::SetReplaceButton(bool CanReplace) {
    SetShown(Replace, CanReplace);
}

void FinalPlayerItem::Park() {
    auto* flyIn = GetSceneObject().GetParent()->Get<TweenPosition>();
    if (!flyIn) return;
    flyIn->SetEnabled(false);
    flyIn->SetCurrentValueToStart();
}

void FinalPlayerItem::StartBootFlash() {
    RestartTweens(*GetSceneObject().GetParent());
}

void FinalPlayerItem::OnReplaceClick() {
    if (ItemData->Name) ReplacePerson();
    else Join();
}

void FinalPlayerItem::Join() {
    ZVLegionWarManager::Instance().goIntoBattle(LegionWarChoice::Get().SemiFinalField, screen->WarFiled, CellPosition);
    TakeTheField(TestLegionRankData::PlayerData());
}

void FinalPlayerItem::ReplacePerson() {
    // A lower number is the better rank, and below 1 means none: with rank 5 the player can
    // replace rank 8, but not rank 5 or 3.
    const int32_t ownRank = TestLegionRankData::PlayerData().LadderRank;
    // Told to the player, to whom the button would seem broken otherwise.
    if (ownRank < 1 || ownRank >= ItemData->LadderRank) return ShowTip("ID_LEGION_WAR_RANK_TOO_LOW");
    Join();
}

void FinalPlayerItem::TakeTheField(PlayerLegionWarData& Data) {
    *ItemData = {.uid = Data.uid, .IconName = Data.IconName, .LadderRank = Data.LadderRank, .Name = Data.Name};
    Data.TakeTheField = screen->WarFiled;
    SetData(ItemData);
    StartBootFlash();
    screen->StateJudger();
}

void FinalPlayerItem::StartDragging() {
    if (screen->DragJudger()) Super::StartDragging();
}

void FinalPlayerItem::OnDragDropStart() {
    Super::OnDragDropStart();
    SetAbove(true);
}

void FinalPlayerItem::OnDragDropRelease(SceneObject*) {
    Super::OnDragDropRelease(nullptr);
    SetAbove(false);
    // Asked again, since the answer may have changed during the drag.
    if (screen && screen->DragJudger()) screen->ItemManager->ChangePosition(*this);
}

void FinalPlayerItem::SetAbove(bool yes) {
    // The 50 added at the start is taken off at the release, so the two calls must stay paired.
    for (Widget* widget : GetSceneObject().GetAllBelow<Widget>(Search::All))
        widget->SetDepth(widget->GetDepth() + (yes ? 50 : -50));
}

void FinalPlayerItemManager::ChangePosition(FinalPlayerItem& source) {
    for (const auto& collider : ColliderList) {
        FinalPlayerItem& target = *collider->GetSceneObject().Get<FinalPlayerItem>();
        // The dragged item's own collider is skipped, since it can lie under the pointer too.
        // Without a hit, nothing is sent or moved.
        if (&target == &source || !IsUnderPointer(*collider)) continue;
        ZVLegionWarManager::Instance().leaderChangeMemberPosition(
            LegionWarChoice::Get().SemiFinalField, source.screen->WarFiled, source.CellPosition, target.CellPosition);
        std::swap(*source.ItemData, *target.ItemData);
        source.SetData(source.ItemData);
        target.SetData(target.ItemData);
        return;
    }
}

}  // namespace game
