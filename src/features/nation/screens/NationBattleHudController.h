#pragma once

#include "engine/ui/controls/ProgressBar.h"
#include "features/nation/screens/NationBattleModelHelper.h"
#include "features/nation/screens/NationBattleScoreBoardController.h"
#include "features/nation/screens/NationScreen.h"

#include <set>

namespace game {

/// "ZVNationBattleHudUI": the three paths to a territory, and the fighters on them. Opened with a TerritoryData;
/// without one, shows the last territory again.
class NationBattleHudController : public NationScreen {
    DESCRIBE(NationBattleHudController, NationScreen)
public:
    Ref<Sprite> TargetTerritoryIconSprite;
    Ref<Label> TargetTerritoryNameLabel;
    Ref<ProgressBar> TargetTerritoryHPBar;
    Ref<Label> TargetTerritoryHPLabel;
    Colour RedColor = Colour::white;
    Colour GreenColor = Colour::white;
    /// Has one child for each eTerritoryType, with the type's name.
    Ref<SceneObject> RightTerritoryRoot;
    /// Attacks or defends, depending on the territory, like the buttons of the three paths.
    Ref<Button> OperationButton;
    Ref<Label> OperationLabel;
    Ref<SceneObject> PathTabGrid;
    Ref<NationBattleScoreBoardController> ScoreBoardCtrl;

    /// The points from the attackers' side to the territory, relative to the parent of the two templates below.
    std::vector<Vec3> UpPathPositionList;
    std::vector<Vec3> MiddlePathPositionList;
    std::vector<Vec3> DownPathPositionList;
    /// The time for a whole path, in seconds, regardless of its length.
    int32_t FullPathDuration = 10;
    Ref<NationBattleModelHelper> FighterTemplate;
    Ref<SceneObject> BattleFlagTemplate;

    /// With true, disables the operation button because the player's team is marching.
    void DisableOperation(bool isTrue);

    void OnOperationBtnClick() { PathTabGrid->SetActive(true); }
    void OnPathBtnClick(int32_t path);
    void OnEmbattleBtnClick() { OpenView("ZVNationBattleFormationUI"); }
    void OnCallUpBtnClick();
    void OnCancelButtonClick() override;

    bool IsFullscreen() const override { return true; }
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;

private:
    bool IsAttack() const { return territory.ADType == eTerritoryAttackOrDefendType::Attack; }
    void SetTerritoryMainUI();
    void UpdateHP(int32_t hp, int32_t max_hp);
    void OnBattleInfoListener();
    void ShowFight(BattleCellData& cell);
    void ShowMarch(const std::shared_ptr<BattleCellData>& cell);
    void Leave();

    TerritoryData territory;
    /// True once the server has sent the battle.
    bool isEntered = false;
    std::array<PathEntry, 3> paths;
    /// The names of the models that were loaded.
    std::set<std::string> resourceList;
};

}  // namespace game
