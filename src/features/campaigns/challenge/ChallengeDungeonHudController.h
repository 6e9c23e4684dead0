#pragma once

#include "core/Names.h"
#include "ui/framework/stack/UIController.h"

#include <vector>

namespace engine {
class Grid;
}  // namespace engine

namespace game {

class UIShowItem;

/// "ZVChallengeDungeonView": the levels at which a challenge can start, and their possible rewards.
class ChallengeDungeonHudController : public UIController {
    DESCRIBE(ChallengeDungeonHudController, UIController)
public:
    Ref<Grid> LevelGrid;
    /// Copied for each level. Has a label, a button and the children "Select", "UnSelect" and "Lock".
    Ref<SceneObject> LevelObjInstance;
    std::vector<Ref<UIShowItem>> DropItemList;
    Ref<SceneObject> TipTran;
    std::vector<Ref<UIShowItem>> Monday;
    std::vector<Ref<UIShowItem>> Tuesday;
    std::vector<Ref<UIShowItem>> Wednesday;
    std::vector<Ref<UIShowItem>> Thursday;
    std::vector<Ref<UIShowItem>> Friday;
    std::vector<Ref<UIShowItem>> Saturday;
    std::vector<Ref<UIShowItem>> Sunday;

    void OnLevelClick(SceneObject* levelObj);
    void OnEnterBtnClick();
    void OnTipBtnClick();
    void OnTipCloseBtnClick();
    void OnRuleBtnClick();

    bool IsFullscreen() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnCancelButtonClick() override;

private:
    void InitLevels();
    void InitLevelState();
    void InitSelect(int32_t level);
    void InitAllDrop();

    std::vector<Ref<SceneObject>> levelObjList;
    int32_t curSelectLevel = 1;
};

}  // namespace game
