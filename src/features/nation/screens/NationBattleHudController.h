#pragma once

#include "engine/ui/ProgressBar.h"
#include "features/nation/screens/NationBattleModelHelper.h"
#include "features/nation/screens/NationBattleScoreBoardController.h"
#include "features/nation/screens/NationScreen.h"

#include <set>

namespace game {

/// "ZVNationBattleHudUI": the three paths to a territory, and the fighters on them. Its parameter is a TerritoryData;
/// without one it shows the territory of its last opening.
class NationBattleHudController : public NationScreen {
    DESCRIBE(NationBattleHudController, NationScreen)
public:
    Ref<Sprite> TargetTerritoryIconSprite;
    Ref<Label> TargetTerritoryNameLabel;
    Ref<ProgressBar> TargetTerritoryHPBar;
    Ref<Label> TargetTerritoryHPLabel;
    Colour RedColor = Colour::white;
    Colour GreenColor = Colour::white;
    /// Has a child for each eTerritoryType, by its name.
    Ref<SceneObject> RightTerritoryRoot;
    /// Attacks or defends, whichever the territory calls for; so do the three buttons of the paths.
    Ref<Button> OperationButton;
    Ref<Label> OperationLabel;
    Ref<SceneObject> PathTabGrid;
    Ref<NationBattleScoreBoardController> ScoreBoardCtrl;

    /// From the attackers' side to the territory, in the space of the two templates' parent.
    std::vector<Vec3> UpPathPositionList;
    std::vector<Vec3> MiddlePathPositionList;
    std::vector<Vec3> DownPathPositionList;
    /// The seconds that a whole path takes, whatever its length.
    int32_t FullPathDuration = 10;
    Ref<NationBattleModelHelper> FighterTemplate;
    Ref<SceneObject> BattleFlagTemplate;

    /// True while the player's team marches.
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
    std::array<PathEntry, 3> paths;
    /// The models that were loaded.
    std::set<std::string> resourceList;
};

}  // namespace game
