/*
 * Fills the cells of the tower's layer list and keeps the highlight on the selected layer. Select
 * stores the layer and updates the existing cells at once; cells filled later get their frame in
 * OnFilled.
 */
#include "features/campaigns/tower/InfiniteSceneScroll.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/widgets/Label.h"
#include "gamedata/templates/constants/GameColorValue.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(InfiniteSceneCellController, SceneLabel, PassGo, LockGo, SelectFrameGo, DropIcon, OnSelectClick)
DESCRIBE_MEMBERS(InfiniteSceneScroll)

void InfiniteSceneCellController::Fill(const InfiniteLayerInfo& info) {
    Layer = info.Layer;
    SceneLabel->SetText(Localizer::Format("ID_LEVEL_TEXT_FORMAT", Layer));
    SetShown(DropIcon, !info.DropIcon.empty());
    DropIcon->SetSpriteName(info.DropIcon);

    const bool isCurrent = info.InfiniteSceneState == eInfiniteSceneState::Current;
    SceneLabel->SetColour(isCurrent ? GameColorValue::Yellow_Light_Color : GameColorValue::Gray_Color);
    // Only a first setting: OnFilled sets the frame again by the selected layer, which differs
    // from the current one during a preview.
    SelectFrameGo->SetActive(isCurrent);
    PassGo->SetActive(info.InfiniteSceneState == eInfiniteSceneState::Passed);
    LockGo->SetActive(info.InfiniteSceneState == eInfiniteSceneState::UnPassed);
}

void InfiniteSceneCellController::Clean() {
    SceneLabel->SetText("");
}

void InfiniteSceneCellController::ShowFrameIf(int32_t layer) {
    SelectFrameGo->SetActive(layer == Layer);
}

void InfiniteSceneScroll::Select(int32_t layer) {
    selectedLayer = layer;
    for (auto* cell : GetSceneObject().GetAllBelow<InfiniteSceneCellController>()) cell->ShowFrameIf(layer);
}

void InfiniteSceneScroll::OnFilled(InfiniteSceneCellController& cell, const InfiniteLayerInfo&) {
    // The cell gets a copy, so the list's onSelect must be set before the rows are filled.
    // InfiniteChallengeController does this in OnCreated.
    cell.onSelect = onSelect;
    cell.ShowFrameIf(selectedLayer);
}

}  // namespace game
