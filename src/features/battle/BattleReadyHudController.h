#pragma once

#include "features/partners/TeamMemberData.h"
#include "gamedata/BattleType.h"
#include "ui/framework/stack/UIController.h"

namespace engine {
class BoxCollider;
class Label;
class Toggle;
}  // namespace engine

namespace game {

class CombatPartnerCellController;
class CombatPartnerDynamicScroll;
class FormationModels;

/// The tabs for the elements. Note that fire and water have different values than in eRoleAttr.
ENUM(eAttrTabType, All, Feng, Huo, Shui)

/// "ZVCombatReadyUI": the player chooses the team and its formation, before a battle or for later. Each change is sent
/// to the server immediately.
///
///  BattleReadyHudController::Open(eBattleType::MainCampaignBattle, {this, &ChapterView::RequestBattle});
class BattleReadyHudController : public UIController {
    DESCRIBE(BattleReadyHudController, UIController)
public:
    /// Called with the team's name and its fight rating.
    using CloseCallback = QZ::Action<std::string, int32_t>;

    Ref<Button> BattleBtn;
    /// The remaining seconds before a ladder match. The parent is the label for the caption.
    Ref<Label> CountdownLabel;
    Ref<Label> BattlePrepareStateLabel;
    /// The area of the formation. A model that is dropped outside is removed from the team.
    Ref<BoxCollider> ModelPlaceArea;
    Ref<FormationModels> Models;
    Ref<CombatPartnerDynamicScroll> DynamicScroll;
    /// One toggle for each of the three teams. Their objects are named "1" to "3", and have the children "BGLight",
    /// "Head" and "Lock".
    std::vector<Ref<Toggle>> UIToggles;
    Ref<Button> CheckEnemyFormationButton;
    Ref<SceneObject> StartBattleFXPos;

    /// The callback runs when the player presses the start button. The arena, the ladder and the legion wars ignore it,
    /// because they start their battles in other ways. The screen stays open until the battle begins.
    static void Open(eBattleType battleType, const QZ::Action<>& startCombatCallback = {});
    /// Without a battle. The player edits the team of this name or, if it is empty, the current one.
    static void OpenTeam(const std::string& teamName = "", const CloseCallback& onClose = {});
    using UIController::Open;

    std::string GetCurrentTeamName() const;
    std::vector<TeamMemberData> GetCurrentTeamMemList() const;
    bool IsInTeam(int32_t heroId) const;

    void OnStartBattleClick();
    void OnSwithTeamClick(Toggle* toggle);
    /// If the team is locked, shows the level that unlocks it.
    void OnClickTeam(SceneObject* object);
    /// The name of the toggle's object determines the tab.
    void OnRaceTabClick(Toggle* toggle);
    static eAttrTabType ParseTabType(std::string_view name);

    void OnModelDragStart();
    void OnModelDrag();
    void OnModelDragEnd();
    void OnModelDragStartByIcon(CombatPartnerCellController& cell);
    void OnModelDragEndByIcon();

    bool IsFullscreen() const override { return true; }
    /// False for a ladder match, which the player can't leave.
    bool CanAutoBackstack() const override;
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnFrame() override;

private:
    /// True if the player can't switch to another team.
    bool HasOwnTeam() const;
    void SetDefaultTeam();
    void InitUIMode();
    void UpdateUIMode();
    void SetStartText(const std::string& id);
    void LockTeam(Toggle& toggle);
    /// Selects the tab of the current team.
    void SelectTab();
    /// Shows the current team from the player's data.
    void ShowTeam();
    void SwitchTeam(const std::string& team);
    void RefreshPartnerList();
    void SetIconDragAction();
    void PrepareForLadder();
    void SetLadderPrepared(bool isPrepared);
    void StartCombatCallback();

    bool IsTouchInArea() const;
    bool GetCanAddHeroToFormation(const TeamMemberData& member) const;
    void MoveHero(SceneObject& model, int32_t pos);
    void RemoveHero(SceneObject& model);

    /// None if the player only edits a team.
    eBattleType battleType = eBattleType::None;
    eAttrTabType mCurPartnerTabType = eAttrTabType::All;
    bool mStartBattleClick = false;
};

}  // namespace game
