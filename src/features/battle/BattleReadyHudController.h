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

/// The element tabs. Fire and water are numbered the other way round than in eRoleAttr.
ENUM(eAttrTabType, All, Feng, Huo, Shui)

/// "ZVCombatReadyUI": the player drags a team together before a battle. Each change goes to the server at once.
///
///     BattleReadyHudController::Open(eBattleType::MainCampaignBattle, {this, &ChapterView::RequestBattle});
class BattleReadyHudController : public UIController {
    DESCRIBE(BattleReadyHudController, UIController)
public:
    Ref<Button> BattleBtn;
    /// The ladder's seconds. Its parent is the label of their caption.
    Ref<Label> CountdownLabel;
    Ref<Label> BattlePrepareStateLabel;
    /// A model that is dropped outside of it leaves the team.
    Ref<BoxCollider> ModelPlaceArea;
    Ref<FormationModels> Models;
    Ref<CombatPartnerDynamicScroll> DynamicScroll;
    /// Of the three teams. Their objects are named "1" to "3", and have the children "BGLight", "Head" and "Lock".
    std::vector<Ref<Toggle>> UIToggles;
    Ref<Button> CheckEnemyFormationButton;
    Ref<SceneObject> StartBattleFXPos;

    /// The start button runs the callback, but for the arena, the ladder and the legion wars, which have their own
    /// ways. The screen stays until the battle's transition clears the stack.
    static void Open(eBattleType battleType, const QZ::Action<>& startCombatCallback = {});
    using UIController::Open;

    std::string GetCurrentTeamName() const;
    std::vector<TeamMemberData> GetCurrentTeamMemList() const;
    bool IsInTeam(int32_t heroId) const;

    void OnStartBattleClick();
    void OnSwithTeamClick(Toggle* toggle);
    /// Tells at which level a locked team opens.
    void OnClickTeam(SceneObject* object);
    /// The name of the toggle's object says which tab it is.
    void OnRaceTabClick(Toggle* toggle);
    static eAttrTabType ParseTabType(std::string_view name);

    void OnModelDragStart();
    void OnModelDrag();
    void OnModelDragEnd();
    void OnModelDragStartByIcon(CombatPartnerCellController& cell);
    void OnModelDragEndByIcon();

    bool IsFullscreen() const override { return true; }
    /// A ladder match can't be left.
    bool CanAutoBackstack() const override;
    void SetMenuData(const Value& param) override;
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnFocus() override;
    void OnFrame() override;

private:
    void SetDefaultTeam();
    void InitUIMode();
    void UpdateUIMode();
    void SetStartText(const std::string& id);
    void LockTeam(Toggle& toggle);
    /// Shows the current team as the server has it.
    void ShowTeam();
    void RefreshPartnerList();
    void SetIconDragAction();
    void PrepareForLadder();
    void SetLadderPrepared(bool isPrepared);
    void StartCombatCallback();

    bool IsTouchInArea() const;
    bool GetCanAddHeroToFormation(const TeamMemberData& member) const;
    void MoveHero(SceneObject& model, int32_t pos);
    void RemoveHero(SceneObject& model);

    eAttrTabType mCurPartnerTabType = eAttrTabType::All;
    bool mStartBattleClick = false;
};

}  // namespace game
