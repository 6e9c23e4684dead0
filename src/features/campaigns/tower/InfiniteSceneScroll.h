/*
 * Declares the row data, the cell and the list for the tower's layers. A click goes from the cell
 * through its copy of the list's delegate to the owner of the list, which calls Select to move the
 * highlight.
 */
#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <string>

namespace engine {
class Label;
}  // namespace engine

namespace game {

class DynamicUISprite;

// Relative to the player's current layer: below it, at it or above it.
ENUM(eInfiniteSceneState, Passed = 0, Current, UnPassed)

struct InfiniteLayerInfo {
    int32_t Layer = 0;
    // Empty hides the icon.
    std::string DropIcon;
    eInfiniteSceneState InfiniteSceneState = eInfiniteSceneState::UnPassed;
};

/// One layer in the tower's list.
class InfiniteSceneCellController : public DynamicCellController<InfiniteLayerInfo> {
    DESCRIBE(InfiniteSceneCellController, DynamicCellController<InfiniteLayerInfo>)
public:
    Ref<Label> SceneLabel;
    Ref<SceneObject> PassGo;
    Ref<SceneObject> LockGo;
    Ref<SceneObject> SelectFrameGo;
    Ref<DynamicUISprite> DropIcon;
    Delegate<void(int32_t layer)> onSelect;

    void Fill(const InfiniteLayerInfo& info) override;
    void Clean() override;
    void OnSelectClick() { onSelect(Layer); }
    void ShowFrameIf(int32_t layer);

private:
    // The layer of the last Fill, which a click reports.
    int32_t Layer = 0;
};

class InfiniteSceneScroll : public DynamicGridScroll<InfiniteSceneCellController> {
    DESCRIBE(InfiniteSceneScroll, DynamicGridScroll<InfiniteSceneCellController>)
public:
    Delegate<void(int32_t layer)> onSelect;

    /// Highlights this layer's row.
    void Select(int32_t layer);

protected:
    void OnFilled(InfiniteSceneCellController& cell, const InfiniteLayerInfo&) override;

private:
    // Kept for cells that are filled after Select. 0 matches no row, as layers start at 1.
    int32_t selectedLayer = 0;
};

}  // namespace game
