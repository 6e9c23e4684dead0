/*
 * Runs the battle's HUD: tips, skill buttons, toggles for auto and speed mode, and the ways out.
 * The battle's progress calls in from outside, through events and direct calls, and ends in
 * UpdateUIMode, which derives the visible controls from the mode, the guide and the player's
 * level. Two flags steer much of this: `isReady` is set once the start tip is over, and
 * `isRequestSent` is true while no choice is open. The toggles' values go to the battle's data and
 * to the team's cached settings, from which the next start loads them.
 */
#include "combat/tree/hud/CombatHudController.h"

#include "combat/camera/CombatCamera.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/events/ShowQtePanelEvent.h"
#include "combat/hud/LeaveBattle.h"
#include "combat/hud/overlays/CombatDamagesHUDController.h"
#include "combat/hud/overlays/SkillTipHUDController.h"
#include "combat/hud/skills/CombatTargetSelectController.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/tree/CombatEventReceiver.h"
#include "combat/tree/ResultScreenLinks.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "platform/chat/ChatManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/GuideHooks.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using Hud = CombatHudController;

DESCRIBE_MEMBERS(CombatHudController, PlayerSkillButton, SkillButtons, ChallengerPortrait, DefenderPortrait, StartTip,
                 TurnTip, BatchTip, DynamicPanel, SkillContainer, Timer, AutoButton, SpeedButton, ExitButton,
                 SkipButton, ChatButton, ChatHint, BottomAnchor, CornerAnchor, OberserTipContainer,
                 ThinkingTipContainer, CinematicUI, SkillGuide, QuickTime, SkillGuideDelay, defaultAutoStartLevel,
                 defaultSpeedUpStartLevel, OnAutoModeChanged, OnSpeedChanged, OnExitClick, OnChatClick, OnSkipClick,
                 OnTimerFinished, HideTurnTip, HideBatchTip, OnSkillContainerTweenerFinished)

constexpr float kStartSeconds = 2;

// Set by each HUD that is created, so the latest one counts.
static Global<Ref<Hud>> instance;

Hud* Hud::Instance() {
    return instance->Get();
}

static int32_t GetPlayerLevel() {
    // Stays 0 if the level isn't known, which locks the toggles that need a higher one.
    int32_t level = 0;
    DataLookupsCache::Instance().SearchDataByID("level", level);
    return level;
}

static void SetTipText(SceneObject& tip, const std::string& text) {
    if (auto* label = tip.GetBelow<Label>(Search::All)) label->SetText(text);
}

void Hud::OnCreated() {
    Super::OnCreated();
    *instance = this;
    EventManager::AddListener(this, &Hud::OnTurnNumber);
    EventManager::AddListener(this, &Hud::OnBatchNumber);
    EventManager::AddListener<ShowQtePanelEvent>({this, [](auto& event) {
                                                      // The camera is looked up at each event, as there
                                                      // may be none at that time.
                                                      if (auto* camera = CombatCamera::GetMain())
                                                          camera->OnShowQtePanelListner(event);
                                                  }});
    // Without a hub there is no chat, and the hint stays as it is.
    auto* chat = Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<Lumox::ChatManager>() : nullptr;
    if (chat) {
        chat->OnMessages.Add(this, [this](auto&) {
            // Without focus, as when another screen lies on top, a new message doesn't raise the
            // hint.
            if (hasFocus) ChatHint->SetActive(true);
        });
    }
    for (const auto& part : {StartTip, TurnTip, BatchTip, BottomAnchor, CornerAnchor}) part->SetActive(false);
}

void Hud::OnStarted() {
    Super::OnStarted();
    // The level only switches its HUD on.
    if (!IsOpen()) Queue();
    UpdateUIMode();
}

void Hud::OnDisabled() {
    isReady = false;
}

void Hud::OnFocus() {
    Super::OnFocus();
    hasFocus = true;
}

void Hud::OnBlur() {
    Super::OnBlur();
    hasFocus = false;
}

void Hud::Show(bool isShowing) {
    Super::Show(isShowing);
    DynamicPanel->SetActive(isShowing);
}

// Resets the HUD for the next battle before it waits for the base class, so that nothing old is
// seen or used meanwhile.
Task Hud::OnRemoveFromStack() {
    ForgetChoices();
    isRequestSent = true;
    CleanUp();
    for (const auto& part : {StartTip, TurnTip, BatchTip, BottomAnchor, CornerAnchor}) part->SetActive(false);
    // No turn or wave has this number, so the next battle's first ones are announced even if they
    // equal the last ones shown here.
    shownTurn = shownWave = -1;
    isReady = false;
    Mode = eCombatHudMode::None;
    Option = {};
    co_await Super::OnRemoveFromStack();
}

// The course of the battle

template <class Overlay>
static void SwitchOn(const SceneObject& panel) {
    if (auto* overlay = panel.GetBelow<Overlay>(Search::All)) overlay->GetSceneObject().SetActive(true);
}

Task Hud::ShowCombatStart() {
    // They switch themselves off at the end of each battle.
    SwitchOn<CombatDamagesHUDController>(*DynamicPanel);
    SwitchOn<SkillTipHUDController>(*DynamicPanel);
    // It may still be there from a start that a pause has cut short.
    StartTip->SetActive(true);
    RestartTweensBelow(*StartTip);
    co_await Seconds(kStartSeconds);
    // If something has hidden the tip during the two seconds, such as the removal from the stack,
    // this start no longer counts and the HUD must not become ready.
    if (!StartTip->IsActive()) co_return;
    StartTip->SetActive(false);
    // Has to come before the calls below: UpdateUIMode shows the controls, and OnSpeedChanged
    // saves the mode, only when the HUD is ready.
    isReady = true;
    const std::string team = CombatLogic::Instance().GetLocalTeamId();
    AutoButton->SetValue(LoadAutoMode(team), false);
    SpeedButton->SetValue(LoadSpeedMode(team), false);
    UpdateUIMode();
    // Called by hand to pass the loaded speed on to the clock and the driver.
    OnSpeedChanged();
}

void Hud::OnTurnNumber(const CombatTurnNumberEvent& event) {
    // The same turn may be announced repeatedly; its tip and tweens start only once.
    if (!IsActiveAndEnabled() || event.CurrentTurn <= 0 || event.CurrentTurn == shownTurn) return;
    shownTurn = event.CurrentTurn;
    TurnTip->SetActive(true);
    SetTipText(*TurnTip, Localizer::Format("ID_COMBAT_TURN_FORMAT", shownTurn));
    RestartTweensBelow(*TurnTip);
}

void Hud::OnBatchNumber(const CombatBatchNumberEvent& event) {
    const CombatLogic& combat = CombatLogic::Instance();
    if (!IsActiveAndEnabled() || event.Index.Team != CombatLogic::DefenderTeamIndex) return;
    // The number of batches may not be known for this team yet, and reading it would go past the
    // end of the list.
    if (event.Index.Batch == shownWave || event.Index.Team >= std::ssize(combat.TotalBatch)) return;
    shownWave = event.Index.Batch;
    BatchTip->SetActive(true);
    // Batches count from 0, the tip from 1: batch 0 of 2 is shown as "1/2".
    SetTipText(*BatchTip, Format("{0}/{1}", shownWave + 1, combat.TotalBatch[event.Index.Team]));
}

void Hud::HideTurnTip() {
    TurnTip->SetActive(false);
}

void Hud::TryHideThinkingTip() {
    // The exchange makes repeated calls harmless: the container is switched off only if the option
    // said that it was visible.
    if (std::exchange(Option.ThinkingTipVisible, false)) ThinkingTipContainer->SetActive(false);
}

void Hud::PauseCombat() {
    Timer->SetPaused(true);
    SkillGuide->Paused = true;
    if (IsOpen()) UIStack::Instance()->MoveToTop(*this);
}

void Hud::ResumeCombat() {
    Timer->SetPaused(false);
    SkillGuide->Paused = false;
}

// With the request marked as sent, switching to auto mode can't send another choice for a battle
// that is over.
void Hud::StopCombat() {
    ShowSkillButtonPanel(false);
    EndTargeting();
    isRequestSent = true;
}

void Hud::ExitCombat() {
    CleanUp();
    AutoButton->SetValue(false, false);
    SpeedButton->SetValue(false, false);
}

void Hud::TryPreloadBattleResultScreen() {
    if (CombatLogic::Instance().CombatId > 0) GetResultScreenLinks().preload();
}

void Hud::ShowBattleResultScreen(eBattleType battleType, eCombatOutcome outCome, bool isCampaignFinished) {
    if (CombatEventManager::Instance().State != Lumox::SubSystemState::Connected) {
        return Debug::LogWarning("The battle's result isn't shown while the battle is disconnected");
    }
    // Closes the HUD first, so that the result doesn't open on top of it.
    Close();
    const Table result{{"battleType", battleType}, {"outCome", outCome}, {"campaignFinished", isCampaignFinished}};
    GlobalMenuManager::Instance()->Open("BattleResultScreen", result);
}

void Hud::OnExitClick() {
    // Held as a Ref because the answer comes later, when the driver may be gone. The battle stops
    // only in the callback; until then it goes on.
    const Ref driver = CombatEventReceiver::Instance();
    if (!driver || !driver->IsCombatInit() || driver->IsBattleOver()) return;
    AskToLeaveBattle({this, [this, driver] {
                          if (driver) driver->StopCombat();
                          UpdateUIMode();
                      }});
}

void Hud::OnChatClick() {
    GlobalMenuManager::Instance()->Open("ChatHudView");
    ChatHint->SetActive(false);
}

// Modes

void Hud::UpdateUIMode() {
    // The HUD has a mode only while the battle is set up, the start tip is over and the battle
    // isn't decided. Otherwise the mode is None, and an open HUD is moved to the top of the stack.
    const CombatLogic& combat = CombatLogic::Instance();
    const auto* driver = CombatEventReceiver::Instance();
    const bool isOn = combat.Ready() && isReady && !(driver && driver->IsBattleOver());
    Mode = isOn ? combat.DefaultHudMode : eCombatHudMode::None;
    auto* screens = UIStack::Instance();
    if (!isOn && screens && IsOpen() && !screens->IsTop(*this)) screens->MoveToTop(*this);
    UpdateUIMode(Mode);
}

void Hud::UpdateUIMode(eCombatHudMode mode) {
    const CombatLogic& combat = CombatLogic::Instance();
    // The options are built anew from the mode, which knows nothing of the thinking tip, so its
    // state is carried over.
    const bool isThinking = Option.ThinkingTipVisible;
    Mode = mode;
    Option = CombatHudOption::Of(mode);
    Option.ThinkingTipVisible = isThinking;
    // Tells viewers that they are only watching: the teams are known, and the local player is in
    // none of them.
    Option.OberverTipVisible = !combat.CurrentTeamIndex.empty() && !combat.IsLocalPlayerInBattle();
    if (GetGuideHooks().isRunning()) {
        // While a guide runs, the player can't leave it through these buttons. In a battle without
        // a positive id, auto and chat vanish altogether.
        Option.ExitEnabled = Option.AutoEnabled = Option.ChatEnabled = false;
        if (combat.CombatId <= 0) Option.AutoVisible = Option.ChatVisible = false;
    }
    UpdateUIOption();
}

// Shows a toggle with its lock and the level it needs. A wanted mode switches it on, and a lock
// switches it off. If neither holds, the value stays, so that an update doesn't undo the player's
// click.
void Hud::ShowToggle(Toggle& toggle, bool isEnabled, bool isVisible, bool isLocked, int32_t neededLevel,
                     bool isWanted) {
    SceneObject& object = toggle.GetSceneObject();
    if (SceneObject* cover = object.FindPath("DisabledState")) cover->SetActive(isLocked);
    if (SceneObject* reason = object.FindPath("DisabledLabel")) {
        reason->SetActive(isLocked);
        SetTipText(*reason, Localizer::Format("ID_COMBAT_BUTTON_LEVEL_LIMIT_FORMAT", neededLevel));
    }
    if (isEnabled && isWanted) toggle.SetValue(true, false);
    else if (isLocked) toggle.SetValue(false, false);
    // A locked toggle stays visible with its reason but takes no clicks.
    if (auto* area = object.Get<BoxCollider>()) area->SetEnabled(isEnabled && !isLocked);
    object.SetActive(isVisible);
}

void Hud::UpdateUIOption() {
    const CombatLogic& combat = CombatLogic::Instance();
    const int32_t level = GetPlayerLevel();
    // With a level of 4 and a start level of 5, for example, the toggle is locked; at 5 it is
    // free.
    const bool isAutoLocked = Option.AutoVisible && level < defaultAutoStartLevel;
    const bool isSpeedLocked = Option.SpeedUpVisibule && Option.SpeedUpEnabled && level < defaultSpeedUpStartLevel;
    ShowToggle(*AutoButton, Option.AutoEnabled, Option.AutoVisible, isAutoLocked, defaultAutoStartLevel, combat.Auto);
    ShowToggle(*SpeedButton, Option.SpeedUpEnabled, Option.SpeedUpVisibule, isSpeedLocked, defaultSpeedUpStartLevel,
               combat.SpeedUp);

    ExitButton->SetClickable(Option.ExitEnabled);
    ExitButton->GetSceneObject().SetActive(Option.ExitVisible);
    ChatButton->SetClickable(Option.ChatEnabled);
    ChatButton->GetSceneObject().SetActive(Option.ChatVisible);
    SkipButton->SetClickable(Option.InteractEnabled);
    OberserTipContainer->SetActive(Option.OberverTipVisible);

    // Auto mode may hide the buttons one by one. The container itself doesn't depend on it and
    // stays as long as there are buttons and the mode shows them.
    const bool hasButtons = !usedButtons.empty() && Option.InteractEnabled && !(AutoMode() && Option.HideSkillOnAuto);
    for (const Ref<SkillButtonController>& button : usedButtons) button->GetSceneObject().SetActive(hasButtons);
    SkillContainer->SetActive(Option.InteractVisible && !usedButtons.empty());
}

// Speed and auto mode

void Hud::SaveAutoMode(const std::string& teamId, bool isOn) {
    CombatLogic::Instance().Auto = isOn;
    SaveMode(teamId, "autoMode", isOn);
}

void Hud::SaveSpeedMode(const std::string& teamId, bool isOn) {
    CombatLogic::Instance().SpeedUp = isOn;
    SaveMode(teamId, "speedMode", isOn);
}

void Hud::SaveMode(const std::string& teamId, const char* name, bool isOn) {
    // Team "mine" gets the key "userTeam.mine.autoMode". Without a team there is no key, and
    // nothing is stored.
    if (!teamId.empty()) DataLookupsCache::Instance().CacheData("userTeam." + teamId + "." + name, isOn);
}

bool Hud::LoadMode(const std::string& teamId, const char* name, bool otherwise) {
    // The fallback counts only without a team. A team with nothing stored gets false.
    if (teamId.empty()) return otherwise;
    bool isOn = false;
    DataLookupsCache::Instance().SearchDataByID("userTeam." + teamId + "." + name, isOn);
    return isOn;
}

void Hud::OnAutoModeChanged() {
    const CombatLogic& combat = CombatLogic::Instance();
    // Saved before UpdateUIMode below, which switches the toggle back on as long as the battle's
    // data want auto mode.
    if (combat.Ready() && isReady) SaveAutoMode(combat.GetLocalTeamId(), AutoMode());
    // Once the time for the choice is over, there is nothing left to restart or to send.
    if (Timer->IsFinished()) return;
    if (!AutoMode()) {
        // Goes on with the time that is left, so that switching back and forth gains none.
        Timer->StartTimer(Timer->GetRemaining());
        UpdateUIMode(Mode);
    } else if (!isRequestSent) {
        // An open choice ends at once. Targeting is given up first, so that no half-made selection
        // stays on the stage.
        EndTargeting();
        OnSkillSelectionEnd();
    }
}

void Hud::OnSpeedChanged() {
    const CombatLogic& combat = CombatLogic::Instance();
    if (combat.Ready() && isReady) SaveSpeedMode(combat.GetLocalTeamId(), SpeedMode());
    auto* driver = CombatEventReceiver::Instance();
    if (!driver) return;
    const float speed = SpeedMode() ? 2 : 1;
    // The clock is compared with the driver's old speed, so this must come before SetTimeScale. A
    // different scale means that something else, such as slow motion, has set it.
    const bool isPlaying = GetClock().scale == driver->TimeScale() && isRequestSent && isReady;
    // During a choice the clock runs at 1 even in speed mode; the driver still gets the 2 for
    // later.
    GetClock().scale = isPlaying ? speed : 1;
    driver->SetTimeScale(speed);
}

}  // namespace game
