/*
 * Runs the battle screen from the start effect to the result. When the effect has ended, the
 * corner controls appear and the stored speed and auto mode are applied; from then on speed
 * changes are accepted. During the battle, calls from outside bring new turns, points and skill
 * choices, and each compares with what was shown last to decide whether to animate. The ending is
 * a task of its own that waits for talk and for the connection before it closes the screen and
 * opens the next one.
 */
#include "combat/hud/ZVCombatHudController.h"

#include "combat/camera/MyFollowCamera.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/CombatPreferences.h"
#include "combat/hud/Easing.h"
#include "combat/hud/LeaveBattle.h"
#include "combat/live/ZVCombatEventReceiver.h"
#include "combat/sync/CombatManager.h"
#include "combat/sync/CombatSyncData.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "engine/stage/contacts/Collider.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/motion/Tween.h"
#include "platform/chat/ChatManager.h"
#include "service/Hub.h"
#include "shell/events/EventManager.h"
#include "shell/hooks/SceneHooks.h"
#include "shell/util/objects/GameUtils.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/framework/menus/GlobalMenuManager.h"

namespace game {

using namespace QZ;
using Hud = ZVCombatHudController;

DESCRIBE_MEMBERS(ZVCombatHudController, StartBattleFX, RoundLabel, TimeLabel, ChatHint, WaitingSign, LeftUpBtnsAnchor,
                 LeftDownBtnsAnchor, AutoButton, AutoCombatGrid, CombatSkillCtrl, CombatComboCtrl, ActionOrder,
                 SpecialRuneNumLabel, SPointRadialOutlineBorder, SPointRadialInlineBorder, UpdateSPointFillAmountSpeed,
                 ComboIndicateLogo, SpeedModeLabel1, SpeedModeLabel2, AutoModeLabel1, AutoModeLabel2,
                 onSpeedButtonClick, onAutoButtonClick, OnExitClick, OnChatBtnClick, OnFriendBtnClick,
                 OnResetCameraClick)
DESCRIBE_MEMBERS(CtrlButtonController)

constexpr int32_t kPointsPerRune = 4;
/// Sprites of this colour are drawn grey.
constexpr Colour kGreyed = Colour::magenta;

static Global<Ref<Hud>> instance;

static bool IsArenaBattle() {
    return GetSceneHooks().getBattleType() == eBattleType::ArenaBattle;
}

static void KeepCameraStill() {
    MyFollowCamera::delTouchDownInView()();
}

Hud* Hud::Instance() {
    return instance->Get();
}

void Hud::ResetAutoSkill() {
    CombatPreferences::Reset();
}

void Hud::OnCreated() {
    Super::OnCreated();
    *instance = this;
    // Touches on the controls must not reach the camera as well, so both the press and each drag
    // report to it. The loop covers the colliders that exist at this moment.
    for (BoxCollider* collider : GetSceneObject().GetAllBelow<BoxCollider>(Search::All)) {
        EventListener& listener = EventListener::Get(collider->GetSceneObject());
        listener.onDrag.Add([](SceneObject&, Vec2) { KeepCameraStill(); });
        listener.onPress.Add([](SceneObject&, bool pressed) {
            if (pressed) KeepCameraStill();
        });
    }
    // The hub is checked for existence before it is asked for its instance. Once on, the hint
    // stays until OpenTalk switches it off.
    if (auto* chat = Lumox::Hub::Exists() ? Lumox::Hub::Instance().GetManager<Lumox::ChatManager>() : nullptr) {
        chat->OnMessages.Add(this, [this](auto&) { ChatHint->SetActive(true); });
    }
    LeftUpBtnsAnchor->SetActive(false);
    LeftDownBtnsAnchor->SetActive(false);
}

void Hud::OnStarted() {
    Super::OnStarted();
    // The combat view only switches its HUDs on.
    if (!IsOpen()) Queue();
}

void Hud::OnFrame() {
    // The text is written only when the minute changes. The initial -1 matches no time of day, so
    // the first frame writes it too; minute 125 becomes 02:05.
    const auto minute = int(Time::LocalTimeOfDay().TotalMinutes());
    if (std::exchange(shownMinute, minute) != minute)
        TimeLabel->SetText(Format("{0:D2}:{1:D2}", minute / 60, minute % 60));
}

// The course of the battle

TaskHandle Hud::ShowCombatStartFX() {
    return engine::StartTask(PlayStartEffect());
}

Task Hud::PlayStartEffect() {
    StartBattleFX->SetActive(true);
    RestartTweensBelow(*StartBattleFX);
    co_await Seconds(2);
    StartBattleFX->SetActive(false);
    // Must be set before UpdateUIMode, because SetSpeedMode refuses a change while it is false and
    // the stored speed would not be applied.
    isReady = true;
    UpdateUIMode();
}

void Hud::OnMessageParsed() {
    // May run for each message, since the track ignores the list once it has one.
    ActionOrder->InitActionOrder(CombatSyncData::Instance().GetCharacterList());
    UpdateUI();
}

void Hud::UpdateUI() {
    const int32_t turn = CombatSyncData::Instance().Turn;
    // The tweens play when the number grows, but not for the first turn. A repeated call with the
    // same turn only writes the label again.
    if (turn > 1 && turn > shownTurn) RestartTweens(RoundLabel->GetSceneObject());
    shownTurn = turn;
    if (turn >= 1) RoundLabel->SetText(turn);
}

void Hud::UpdateTeamInfo(const CombatTeamSyncData& teamData) {
    // Four points give 1 rune and a full ring, five give 1 rune and a quarter, and negative points
    // count as none.
    const int32_t points = std::max(teamData.SPoint, 0);
    const int32_t runes = points / kPointsPerRune;
    // A rune that has just been completed shows a full ring.
    const int32_t quarters = points == 0 ? 0 : (points - 1) % kPointsPerRune + 1;
    const float fill = float(quarters) / kPointsPerRune;

    // A running fill would go on writing its older target into the rings.
    ringFill.Stop();
    // Only growth within a ring is animated. From four points to five the quarters fall from 4 to
    // 1, so both rings jump to the new value.
    if (quarters > shownQuarters && fill > SPointRadialOutlineBorder->GetFillAmount()) {
        ringFill = StartTask(UpdateSPointFillAmount(fill));
    } else {
        SPointRadialInlineBorder->SetFillAmount(fill);
        SPointRadialOutlineBorder->SetFillAmount(fill);
    }
    shownQuarters = quarters;
    SpecialRuneNumLabel->SetText(runes);
    if (runes > std::exchange(shownRunes, runes)) RestartTweens(*SpecialRuneNumLabel->GetSceneObject().GetParent());
    ComboIndicateLogo->SetColour(teamData.ComboCD < 1 ? Colour::white : kGreyed);
}

Task Hud::UpdateSPointFillAmount(float target) {
    // The outer ring follows the inner one at half its pace, by the same clock.
    const std::array rings{std::pair(SPointRadialInlineBorder, 4.f), std::pair(SPointRadialOutlineBorder, 2.f)};
    // The time isn't reset between the rings. If the inner one takes half a second, the outer one
    // starts at 0.5 instead of 0 with the default speed, and so catches up quickly.
    float time = 0;
    for (const auto& [ring, pace] : rings) {
        const float from = ring->GetFillAmount();
        // Stops within a hundredth of the target; the exact value is set after the loop. A ring
        // that is already there takes no frame.
        while (ring->GetFillAmount() + 0.01f < target) {
            ring->SetFillAmount(EaseIn(from, target, time * UpdateSPointFillAmountSpeed * pace));
            time += GetClock().delta;
            co_await NextFrame();
        }
        ring->SetFillAmount(target);
    }
}

void Hud::ShowSkillPanel(const CombatCharacterPtr& characterData) {
    // Kept so that SetAutoMode can hand over a choice that is still open.
    WaitCharacterData = characterData;
    CombatSkillCtrl->ShowSkill(characterData);
}

void Hud::ExitCombat() {
    // Otherwise the ending would still open the result after the battle has been left.
    ending.Stop();
    WithdrawChoice();
}

// Speed and auto mode

void Hud::UpdateUIMode() {
    LeftUpBtnsAnchor->SetActive(true);
    LeftDownBtnsAnchor->SetActive(true);
    // The stored choice comes first; without one, the current value of the member stays.
    const bool isFast = CombatPreferences::LoadSpeedMode().value_or(SpeedMode);
    SetSpeedMode(isFast ? 2 : 1, isFast);
    // The arena is always fought in auto mode, so its button is greyed and can't be clicked.
    if (IsArenaBattle()) {
        AutoButton->SetClickable(false);
        AutoButton->SetDefaultColour(kGreyed);
    }
    SetAutoMode(IsArenaBattle() || CombatPreferences::LoadAutoMode().value_or(AutoMode));
}

void Hud::SetSpeedMode(float speed, bool speedMode) {
    auto* driver = ZVCombatEventReceiver::Instance();
    if (!driver) {
        Debug::LogError("ZVCombatEventReceiver is null");
    } else if (!isReady || driver->TimeScale() != GetClock().scale) {
        // A move has changed the time scale, and will restore it.
        Debug::LogError("speed is error or Combat has not ready in this moment");
    } else {
        // Both scales change together, because the check above takes a difference between them for
        // a running move.
        GetClock().scale = speed;
        driver->SetTimeScale(speed);
        SpeedMode = speedMode;
    }
    // The labels and the stored value follow the member rather than the request, so after a
    // refusal they still give the mode that was accepted last.
    SpeedModeLabel1->SetActive(!SpeedMode);
    SpeedModeLabel2->SetActive(SpeedMode);
    CombatPreferences::SaveSpeedMode(SpeedMode);
}

void Hud::SetAutoMode(bool autoMode) {
    const auto* driver = ZVCombatEventReceiver::Instance();
    // Leaves the mode, the labels and the stored value as they were.
    if (!driver) return Debug::LogError("ZVCombatEventReceiver is null");
    AutoMode = autoMode;
    AutoCombatGrid->GetSceneObject().SetActive(autoMode);
    AutoModeLabel1->SetActive(!autoMode);
    AutoModeLabel2->SetActive(autoMode);
    // The arena forces auto mode, which must not replace the player's own choice for other
    // battles.
    if (!IsArenaBattle()) CombatPreferences::SaveAutoMode(autoMode);
    const bool isChoiceDue = CombatSyncData::Instance().NeedSetSkill;
    if (!autoMode) {
        // The selection has stayed open, and its marks would ask for a target.
        if (!isChoiceDue) WithdrawChoice();
        return;
    }

    // The items are created when auto mode is first switched on. If the team was still empty then,
    // the next switch tries again.
    if (AutoCombatItems.empty()) InitAutoButton();
    // Goes on only if the battle is waiting for a skill and a fighter has been offered the panel.
    // That choice is then made at once, and the marks on the fighters are no longer needed.
    if (!isChoiceDue || !WaitCharacterData) return;
    AutoSkillSelect(WaitCharacterData);
    for (Combatant* fighter : driver->GetCombatants()) fighter->HideRestrainFlag();
}

void Hud::InitAutoButton() {
    CombatCharacterList team =
        CombatSyncData::Instance().GetCharacterList(CombatLogic::Instance().LocalPlayerTeamIndex);
    if (team.empty()) return Debug::LogError("InitAutoButton AutoList == null 若结束战斗报错，战斗协程未关闭造成的？");
    std::ranges::stable_sort(team, CombatCharacterComparer());
    // Shortens a longer list, but never pads a shorter one with empty records.
    team.resize(std::min<size_t>(team.size(), CombatStage::kTeamLength));

    SceneObject& grid = AutoCombatGrid->GetSceneObject();
    SceneObject& model = *grid.GetChildren()[0];
    // The model itself serves as the first cell, so a team of three needs two copies. All cells
    // are made before the first is filled, so that the copies come from an unfilled model.
    for (size_t position = 0; position < team.size(); ++position) {
        SceneObject& cell = position == 0 ? model : GameUtils::InstantiateEx(model, &grid);
        AutoCombatItems.push_back(cell.GetBelow<AutoCombatItem>(Search::All));
    }
    for (size_t position = 0; position < team.size(); ++position)
        AutoCombatItems[position]->Fill(team[position], position);
}

AutoCombatItem* Hud::FindAutoItem(int32_t actionId) const {
    // The list is empty until auto mode has been on, so null is a normal answer in a manual
    // battle.
    for (const Ref<AutoCombatItem>& item : AutoCombatItems) {
        if (item->ItemCharSyncData->ActionId == actionId) return item.Get();
    }
    return nullptr;
}

// The end

void Hud::ShowBattleResultScreen(eBattleType battleType, eCombatOutcome outCome, bool isCampaignFinished) {
    // A second report during the ending is dropped, so it can't play twice.
    if (ending.IsRunning()) return;
    const Table result{{"battleType", battleType}, {"outCome", outCome}, {"campaignFinished", isCampaignFinished}};
    // Not a task of the screen, which stops its own when it closes.
    ending = engine::StartTask(EndBattle(result, outCome == eCombatOutcome::Win));
}

// The table is taken by value, since the task goes on after the caller's local one is gone. The
// driver is tested again after each wait, as it may have gone in the meantime.
Task Hud::EndBattle(Table result, bool isWon) {
    const Ref driver = ZVCombatEventReceiver::Instance();
    CombatComboCtrl->DestroyFX();
    WithdrawChoice();
    if (driver) driver->OnOutcomeKnown();
    while (driver && driver->Conversationing()) co_await NextFrame();

    if (isWon) {
        MyFollowCamera::SetActive(false);
        EventManager::Raise(CombatTeamsVictoryEvent());
        co_await Seconds(0.6f);
        if (driver) driver->SetWinningTeam();
        co_await Seconds(3);
    }
    while (CombatManager::Instance().State != Lumox::SubSystemState::Connected) co_await NextFrame();

    // A question that is still open, such as the one about leaving, must not remain over the
    // result.
    MessageDialog::HideCurrent();
    Close();
    // Set directly, because SetSpeedMode would also store normal speed as the player's choice.
    GetClock().scale = 1;
    if (driver) driver->SetTimeScale(1);
    GlobalMenuManager::Instance()->Open("BattleResultScreen", result);
}

void Hud::OnExitClick() {
    const auto* driver = ZVCombatEventReceiver::Initialised();
    // Once the outcome is being shown, there is nothing left to leave.
    if (driver && !driver->IsBattleOver() && !ending.IsRunning()) AskToLeaveBattle();
}

void Hud::OpenTalk(const std::string& viewName) {
    GlobalMenuManager::Instance()->Open(viewName);
    // Opening either the chat or the friend list clears the hint.
    ChatHint->SetActive(false);
}

void Hud::OnResetCameraClick() {
    if (auto* camera = MyFollowCamera::Instance()) camera->ResetCameraView();
}

}  // namespace game
