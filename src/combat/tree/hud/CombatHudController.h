#pragma once

#include "combat/hud/DelayClickGuide.h"
#include "combat/hud/bars/TeamInfoController.h"
#include "combat/hud/skills/SkillCinematicUI.h"
#include "combat/tree/hud/CombatHudOption.h"
#include "combat/tree/hud/SkillButtonController.h"
#include "combat/tree/qte/QTEController.h"
#include "engine/ui/controls/Toggle.h"
#include "gamedata/BattleType.h"
#include "ui/framework/screens/UIProgressBarTimer.h"

namespace game {

struct CombatBatchNumberEvent;
struct CombatTurnNumberEvent;

/// The screen of an event-tree battle. In each turn it offers a button for each of the team's skills, lets the player
/// pick the targets, and sends all choices together when the last one is made or the time is up.
///
/// CombatHudController.cpp has the modes, the switches and the tips; _Skills.cpp has the choices.
class CombatHudController : public UIController {
    DESCRIBE(CombatHudController, UIController)
public:
    static constexpr const char* kViewName = "CombatTreeHud";

    /// The button of the player's own fighter; hidden if the player only leads others.
    Ref<SkillButtonController> PlayerSkillButton;
    std::vector<Ref<SkillButtonController>> SkillButtons;
    Ref<TeamInfoController> ChallengerPortrait, DefenderPortrait;
    /// Each holds its label. The start's tip is shown until its tweens have played.
    Ref<SceneObject> StartTip, TurnTip, BatchTip;
    /// The parent of everything that is shown above the fighters.
    Ref<SceneObject> DynamicPanel;
    Ref<SceneObject> SkillContainer;
    Ref<UIProgressBarTimer> Timer;
    Ref<Toggle> AutoButton, SpeedButton;
    Ref<Button> ExitButton, SkipButton, ChatButton;
    Ref<SceneObject> ChatHint;
    /// The parts that slide in when a turn opens, and out when it ends.
    Ref<SceneObject> BottomAnchor, CornerAnchor;
    Ref<SceneObject> OberserTipContainer, ThinkingTipContainer;
    /// Opens over the battle; made when the first skill needs it.
    Ref<SkillCinematicUI> CinematicUI;
    Ref<DelayClickGuide> SkillGuide;
    Ref<QTEController> QuickTime;
    /// Seconds after which a hesitating player is pointed at a skill.
    float SkillGuideDelay = 5;
    /// Below these levels the switches are locked.
    int32_t defaultAutoStartLevel = 5;
    int32_t defaultSpeedUpStartLevel = 10;

    eCombatHudMode Mode = eCombatHudMode::None;
    CombatHudOption Option;

    /// Null outside of such a battle.
    static CombatHudController* Instance();
    static bool Initilized() { return Instance(); }

    /// The start's tip has been shown, and the player may act.
    bool Ready() const { return isReady; }
    bool AutoMode() const { return AutoButton->GetValue(); }
    bool SpeedMode() const { return SpeedButton->GetValue(); }

    // For the driver

    /// Shows the start's tip, and ends when it has disappeared.
    Task ShowCombatStart();
    /// Applies the mode that the server wants, or none before the start and after the end.
    void UpdateUIMode();
    void UpdateUIMode(eCombatHudMode mode);
    void UpdateSkillList(const List& skillList);
    void ShowSkillButtonPanel(bool isShown);
    /// Ends the turn without asking the player.
    void SkipSkillButtonPanel(bool isTurnOn);
    void TryHideThinkingTip();
    void TryPreloadBattleResultScreen();
    void PauseCombat();
    void ResumeCombat();
    void StopCombat();
    /// Removes the skills, before other fighters arrive.
    void CleanUp();
    void ExitCombat();
    void ShowBattleResultScreen(eBattleType battleType, eCombatOutcome outCome, bool isCampaignFinished);

    // Choosing skills. Slots are numbered from 1.

    void SelectModeBySkill(int32_t slot);
    void UpdateSkillButtonStatus();
    /// The turn's choices have been sent.
    bool IsRequestSend() const { return isRequestSent; }
    bool HasSelected(int32_t slot) const;
    /// True if the button can be chosen. If not, it shows the reason with `showsReason`.
    bool CanSelect(SkillButtonController& button, bool showsReason) const;
    bool CanSelect() const { return !GetAvaliableSkills().empty(); }
    bool IsAllSkillSelected() const;
    bool IsAllSkillDisabled() const { return !CanSelect(); }
    SkillButtonController* GetFirstAvaliableSkill() const;
    std::vector<SkillButtonController*> GetAvaliableSkills() const;
    /// Sends the choices.
    void OnSkillSelectionEnd();
    /// The same after a skill's quick-time event, whatever its outcome.
    void OnSkillSelectionEnd(int32_t slot, bool isSuccess);

    // The player's choices replace those that the battle began with. They are kept for each team; an empty id keeps
    // none.
    static void SaveAutoMode(const std::string& teamId, bool isOn);
    static void SaveSpeedMode(const std::string& teamId, bool isOn);
    bool LoadAutoMode(const std::string& teamId) const { return LoadMode(teamId, "autoMode", AutoMode()); }
    bool LoadSpeedMode(const std::string& teamId) const { return LoadMode(teamId, "speedMode", SpeedMode()); }

    void OnAutoModeChanged();
    void OnSpeedChanged();
    void OnExitClick();
    void OnChatClick();
    void OnSkipClick();
    void OnTimerFinished();
    void HideTurnTip();
    /// A part of the panel that has left the screen is switched off.
    void OnSkillContainerTweenerFinished();
    void HideBatchTip() { BatchTip->SetActive(false); }

    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnFocus() override;
    void OnBlur() override;
    void Show(bool isShowing) override;
    Task OnRemoveFromStack() override;

private:
    static void SaveMode(const std::string& teamId, const char* name, bool isOn);
    static bool LoadMode(const std::string& teamId, const char* name, bool otherwise);
    void OnTurnNumber(const CombatTurnNumberEvent& event);
    void OnBatchNumber(const CombatBatchNumberEvent& event);
    void UpdateUIOption();
    static void ShowToggle(Toggle& toggle, bool isEnabled, bool isVisible, bool isLocked, int32_t neededLevel,
                           bool isWanted);

    void InitSkillData();
    void ForgetChoices();
    void EndTargeting();
    void UpdateSelect();
    void UpdateSend();
    void SelectionDone(int32_t slot, int32_t targetTeam, const std::vector<int32_t>& targets);
    void SendSetSkillRequest();
    SkillData* GetSlot(int32_t slot) { return skills.GetSkillData(slot - 1); }
    /// The buttons that have a slot.
    std::vector<SkillButtonController*> GetFilledButtons() const;

    bool isReady = false;
    bool hasFocus = false;
    int32_t shownTurn = -1;
    int32_t shownWave = -1;

    SkillDataContainer skills;
    /// In the order of the slots; empty until a battle's first list of skills.
    std::vector<Ref<SkillButtonController>> usedButtons;
    /// The slot that is being aimed; 0 for none.
    int32_t aimedSlot = 0;
    List choices;
    /// Nothing is sent before a turn opens.
    bool isRequestSent = true;
};

}  // namespace game
