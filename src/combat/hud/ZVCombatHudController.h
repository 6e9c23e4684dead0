#pragma once

#include "combat/CombatLogic.h"
#include "combat/hud/AutoCombatItem.h"
#include "combat/hud/TurnOrderTrack.h"
#include "combat/hud/overlays/ZVCombatComboController.h"
#include "combat/hud/skills/CombatSkillController.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/placement/Grid.h"
#include "gamedata/BattleType.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// The screen of a live battle: turn order, special runes, the switches for speed and auto mode, the skill panel, and
/// at the end the way to the result. One object serves one battle.
class ZVCombatHudController : public UIController {
    DESCRIBE(ZVCombatHudController, UIController)
public:
    static constexpr const char* kViewName = "CombatHud";

    Ref<SceneObject> StartBattleFX;
    Ref<Label> RoundLabel;
    Ref<Label> TimeLabel;
    Ref<SceneObject> ChatHint;
    /// Turns while the battle waits for the server.
    Ref<SceneObject> WaitingSign;
    /// The corner controls, which are hidden until the start effect has ended.
    Ref<SceneObject> LeftUpBtnsAnchor, LeftDownBtnsAnchor;
    Ref<Button> AutoButton;
    /// Its first child holds the item that the others are copied from.
    Ref<Grid> AutoCombatGrid;
    Ref<CombatSkillController> CombatSkillCtrl;
    Ref<ZVCombatComboController> CombatComboCtrl;
    Ref<TurnOrderTrack> ActionOrder;

    /// The full runes; the tweens on its parent play when they grow. The rings fill up to the next one.
    Ref<Label> SpecialRuneNumLabel;
    Ref<BasicSprite> SPointRadialOutlineBorder, SPointRadialInlineBorder;
    float UpdateSPointFillAmountSpeed = 0.5f;
    Ref<Widget> ComboIndicateLogo;

    /// Shown for normal and for double speed; for manual and for auto mode.
    Ref<SceneObject> SpeedModeLabel1, SpeedModeLabel2;
    Ref<SceneObject> AutoModeLabel1, AutoModeLabel2;

    bool SpeedMode = false;
    bool AutoMode = false;
    /// One for each fighter of the player's team, once auto mode has been on.
    std::vector<Ref<AutoCombatItem>> AutoCombatItems;
    /// The fighter that was last offered the skill panel.
    CombatCharacterPtr WaitCharacterData;

    /// Null outside of the combat view.
    static ZVCombatHudController* Instance();
    /// For when the player changes the team: common skills, manual mode and normal speed.
    static void ResetAutoSkill();

    // For the driver

    /// The start effect has ended.
    bool Ready() const { return isReady; }
    TaskHandle ShowCombatStartFX();
    void OnMessageParsed();
    void UpdateUI();
    void UpdateTeamInfo(const CombatTeamSyncData& teamData);
    void ShowSkillPanel(const CombatCharacterPtr& characterData);
    void AutoSkillSelect(const CombatCharacterPtr& characterData) { CombatSkillCtrl->AutoSelectSkill(characterData); }
    /// Takes the skill panel and the marks of aiming away.
    void WithdrawChoice() { CombatSkillCtrl->Withdraw(); }
    /// The fighter has had its turn.
    void Action(const CombatCharacterPtr& characterData) { ActionOrder->Advance(characterData); }
    /// Null if the fighter has none.
    AutoCombatItem* FindAutoItem(int32_t actionId) const;
    void ExitCombat();

    /// Lets the winners celebrate, then closes and opens "BattleResultScreen".
    void ShowBattleResultScreen(eBattleType battleType, eCombatOutcome outCome, bool isCampaignFinished);

    void UpdateUIMode();
    void SetSpeedMode(float speed, bool speedMode);
    void SetAutoMode(bool autoMode);

    void onSpeedButtonClick() { SetSpeedMode(SpeedMode ? 1 : 2, !SpeedMode); }
    void onAutoButtonClick() { SetAutoMode(!AutoMode); }
    void OnExitClick();
    void OnChatBtnClick() { OpenTalk("ChatHudView"); }
    void OnFriendBtnClick() { OpenTalk("FriendHud"); }
    void OnResetCameraClick();

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    Task PlayStartEffect();
    Task UpdateSPointFillAmount(float target);
    Task EndBattle(Table result, bool isWon);
    void InitAutoButton();
    void OpenTalk(const std::string& viewName);

    bool isReady = false;
    int32_t shownTurn = 0;
    int32_t shownRunes = 0;
    int32_t shownQuarters = 0;
    int shownMinute = -1;
    TaskHandle ringFill;
    TaskHandle ending;
};

/// Marks a control in a template.
class CtrlButtonController : public Component {
    DESCRIBE(CtrlButtonController, Component)
};

}  // namespace game
