// The course of a battle. The events of its turns are in _Turn.cpp and _Playback.cpp.

#include "combat/tree/CombatEventReceiver.h"

#include "characters/moves/effects/FXHelper.h"
#include "combat/events/CombatGameEvents.h"
#include "combat/events/TurnEvents.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/skills/CombatTargetSelectController.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/tree/CombatEventSimulator.h"
#include "combat/tree/TurnLists.h"
#include "combat/tree/hud/CombatHudController.h"
#include "content/data/DataCacheManager.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/maths/Clamp.h"
#include "engine/frame/Clock.h"
#include "engine/graph/StateMachine.h"
#include "gamedata/templates/world/DialogueTemplateManager.h"
#include "render/trails/TrailRendererManager.h"
#include "service/Hub.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"
#include "shell/events/GameStateEvents.h"
#include "ui/framework/stack/InputBlockerManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game {

using namespace QZ;
using Lumox::SubSystemState;

DESCRIBE_MEMBERS(CombatEventReceiver, challengerSide, defenderSide, challengerFormation, defenderFormation, rowSpacing,
                 columnSpacing, spaceBetweenTeams, defaultHeight, backWallDistance, littleFlowHeight, largeFlowHeight,
                 indicators, OnCombatViewLoaded, OnCombatEventListReceived, ShowSkillUI, SetWinningTeam,
                 CombatRefreshDataReceived, PauseCombat, ResumeCombat, NetworkError)

/// In real seconds; the resume also keeps the player from pressing anything for so long.
constexpr float kLongestResume = 30;
/// Game seconds in which the server may explain why it has refused a request.
constexpr float kLongestSilence = 5;
constexpr int32_t kChallenger = CombatLogic::ChallengerTeamIndex;
constexpr int32_t kDefender = CombatLogic::DefenderTeamIndex;

static Global<Ref<CombatEventReceiver>> instance;

// Null also when the HUD exists but is hidden, which the pause and the resume take as the end of
// the combat.
static CombatHudController* GetVisibleHud() {
    auto* hud = CombatHudController::Instance();
    return hud && hud->Visibility() ? hud : nullptr;
}

static bool IsWaitingScreenUp() {
    const auto* stack = UIStack::Instance();
    return stack && stack->IsWaittingScreenUp();
}

CombatEventReceiver* CombatEventReceiver::Instance() {
    return instance->Get();
}

void CombatEventReceiver::OnCreated() {
    SetupGrid();
}

void CombatEventReceiver::OnEnabled() {
    *instance = this;
    GuidedBattle::Current() = &guidedBattle;
}

void CombatEventReceiver::OnDisabled() {
    // Another driver may have been enabled before this one is disabled; its entries must stay.
    if (*instance == this) *instance = nullptr;
    if (GuidedBattle::Current() == &guidedBattle) GuidedBattle::Current() = nullptr;
    // A pause, the last blow's blur and double speed must not last into the next scene.
    EndPause();
    if (IsRadialBlurEffect()) StopRadialBlurEffect();
    // A driver that has not initialised a battle leaves the clock's speed alone.
    if (isInitialised) GetClock().scale = 1;
    stage.StopLoading();
    isInitialised = false;
    battleState = BattleState::WaitingOnEvents;
    earlyMessages.clear();
    turn = cursor = heldEvent = nullptr;
    skills.clear();
    reactions.clear();
}

// The start

void CombatEventReceiver::OnCombatViewLoaded() {
    auto isTutorial = StateMachine::GetGlobalVariable<bool>("StartFTE");
    const bool isFTE = isTutorial.Get();
    if (isFTE) {
        GetSceneObject().GetOrAdd<CombatEventSimulator>().SetupCombat(
            Lumox::DataCacheManager::Instance().LoadJsonData("GuideCombat"));
        // Cleared once it has been read, so that the next time the view loads it starts an
        // ordinary battle unless the flag is set again.
        isTutorial.Set(false);
    } else {
        // A simulator that is left over from the last battle would answer in the server's place.
        DestroyNow(GetSceneObject().Get<CombatEventSimulator>());
    }
    if (starting.IsRunning()) Debug::LogError("OnCombatViewLoaded: m_startCoroutine is not null");
    // Two start tasks would both fill the stage, so the older one gives way.
    starting.Stop();
    starting = StartTask(StartCombat(isFTE));
}

// Waits for the combat data, then for a waiting screen or a visible HUD. The listener is
// registered before InitCombat, and messages that come in between are kept until InitCombat
// replays them. The server is told that the client is ready only after the teams stand and the
// HUD's opening is over. ResumeCombat may stop this task at any wait, and then does the remaining
// setup itself.
Task CombatEventReceiver::StartCombat(bool isFTE) {
    MakeCurrent();
    while (!CombatLogic::Instance().Ready()) co_await NextFrame();
    while (!IsWaitingScreenUp() && !GetVisibleHud()) co_await NextFrame();
    ShowIndicators();
    CombatEventManager::Instance().RegisterListener(GetSceneObject(), isFTE, CombatLogic::Instance().CombatId);
    InitCombat();
    co_await stage.SetupTeamsCoroutine();
    if (auto* hud = CombatHudController::Instance()) co_await hud->ShowCombatStart();

    isTeamReady.fill(true);
    for (Combatant* fighter : GetCombatants()) fighter->OnReady();
    ReportReady();
    if (IsWaitingScreenUp()) UIStack::Instance()->OnCombatviewLoaded();
}

void CombatEventReceiver::InitCombat() {
    isBattleOver = false;
    battleState = BattleState::WaitingOnEvents;
    wonTeam = -1;
    CorvaneAudio::InitCombat(GetSceneObject());
    // Must be set before the replay below, or OnCombatEventListReceived would put each message
    // back into the pending list.
    isInitialised = true;
    // A refresh may have set the waves before this point, and those are kept; otherwise both teams
    // start at wave 0.
    if (Batches.empty()) Batches.assign(TreeStage::kTeamCount, 0);
    // The exchange empties the member first, so the loop runs over a list that no handler can
    // change.
    for (const auto messages = std::exchange(earlyMessages, {}); const Value& message : messages)
        OnCombatEventListReceived(message);
    if (auto* trails = TrailRendererManager::Instance()) trails->FakeInit();
}

void CombatEventReceiver::ReportReady() {
    const auto* hud = CombatHudController::Instance();
    // An observer takes no part in the battle, so the server gets no ready report from one.
    if (hud && hud->Mode == eCombatHudMode::Observe) return;
    CombatEventManager::Instance().ClientCombatReady(CombatLogic::Instance().CombatId);
}

// The server's messages

void CombatEventReceiver::OnCombatEventListReceived(const Value& message) {
    if (!isInitialised) {
        Debug::Log("Client has not init combat data yet. Put combat event message to pending List!");
        return earlyMessages.push_back(message);
    }
    if (IsWaitingScreenUp()) UIStack::Instance()->HideWaittingScreen();
    if (auto* hud = CombatHudController::Instance()) hud->TryHideThinkingTip();
    hasReportedTurn = false;
    SetSelectionTeamBlack(kChallenger);
    SetSelectionTeamBlack(kDefender);

    // Without a turn number the current one stays. Turn 0 is stored but leaves the indicators up;
    // they go from turn 1 on.
    const int32_t number = Dot::Integer("combat.current_turn", message, -1);
    if (number >= 0) SetTurn(number);
    if (number > 0) HideIndicators();
    // The winner can be known before its last blow is played, which is how PlayRadialBlurEffect
    // recognises that blow. A list without the key sets this back to -1.
    wonTeam = Dot::Integer("combat.won_team", message, -1);
    Debug::Log("Received {0} combat events, for turn {1}", Dot::Array("combat.action_list", message).Size(), Turn);
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->IsLaunch()) fighter->StopLaunch();
    }
    TurnLists::Append(turn, message);
    // The chain may have been played to its end before this.
    if (!cursor) cursor = turn;
}

void CombatEventReceiver::SetTurn(int32_t number) {
    // The new number is stored before the event is raised, so a listener that reads Turn sees it.
    // The event is raised even if the number is the same as before.
    const int32_t last = std::exchange(Turn, number);
    EventManager::Raise(CombatTurnNumberEvent{.CurrentTurn = number, .LastTurn = last});
}

void CombatEventReceiver::SetSelectionTeamBlack(int32_t team) {
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->Index().TeamIndex == team) CombatTargetSelectController::HideRings(*fighter);
    }
}

void CombatEventReceiver::ShowSkillUI(const Value& message) {
    auto* hud = CombatHudController::Instance();
    const Value& skillList = Dot::Find("combat.skillList", message);
    if (hud && skillList.As<List>()) hud->UpdateSkillList(*skillList.As<List>());

    const int32_t number = Dot::Integer("combat.current_turn", message, -1);
    if (number >= 0) SetTurn(number);
    const bool isTurnOn = Dot::Bool("combat.turnon", message, false);
    // A missing number is -1 and passes this test too, so the first choice hides the indicators
    // even if the message names no turn.
    if (isTurnOn && number <= 1) HideIndicators();
    if (!hud) return;

    const float seconds = Dot::Single("combat.waitingEndTime", message, -1);
    // A missing or negative time leaves the timer as it is. With auto mode on, the player has
    // nothing to wait for, so the time becomes 0.
    if (seconds >= 0) hud->Timer->WaitingEndTime = hud->AutoMode() ? 0 : ClampToInt32(seconds);
    if (hud->Mode == eCombatHudMode::AutoInteract || hud->AutoMode()) hud->SkipSkillButtonPanel(isTurnOn);
    else hud->ShowSkillButtonPanel(isTurnOn);
}

// Compares the server's wave for each team with the one on the stage. Going from wave 0 to 1
// cleans the HUD and spawns the team anew; getting wave 1 again spawns nothing, but still raises
// the batch event. A team without a wave in the message is skipped after its entry in Batches is
// set to -1.
void CombatEventReceiver::CombatRefreshDataReceived(const Value& message) {
    auto* hud = CombatHudController::Instance();
    CombatLogic& combat = CombatLogic::Instance();
    Batches.resize(TreeStage::kTeamCount);
    for (const int32_t team : {kChallenger, kDefender}) {
        const char* key = team == kChallenger ? "combat.challengerBatch" : "combat.defenderBatch";
        const int32_t wave = Dot::Integer(key, message, -1);
        Batches[team] = wave;
        if (wave < 0 || team >= std::ssize(combat.CurrentTeamIndex)) continue;
        const int32_t last = std::exchange(combat.CurrentTeamIndex[team].Batch, wave);
        if (last != wave) {
            if (hud) hud->CleanUp();
            StartTask(SpawnTeam(team));
        }
        EventManager::Raise(CombatBatchNumberEvent{.Index = {team, wave}, .Last = last});
    }
    if (hud) hud->UpdateUIMode();
}

Task CombatEventReceiver::SpawnTeam(int32_t team) {
    // Two tasks must not fill the same slots.
    while (starting.IsRunning()) co_await NextFrame();
    // Holds back the ready report while this team is replaced.
    isTeamReady[team] = false;
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->Index().TeamIndex == team) fighter->GetFXHelper().StopAll(true);
    }
    co_await Seconds(0.1f);
    stage.CleanupTeam(team);
    co_await Seconds(0.1f);
    co_await stage.SetupTeamCoroutine(team);
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->Index().TeamIndex == team) fighter->OnReady();
    }
    isTeamReady[team] = true;
    // When both teams change waves together, the first to finish still finds the other's flag
    // false, so the server gets one report, from the second.
    if (std::ranges::count(isTeamReady, false) == 0) ReportReady();
}

// Pauses

void CombatEventReceiver::PauseCombat() {
    Debug::Log("PauseCombat");
    // A pause can arrive in the middle of a resume. That resume clears Paused only near its end,
    // so the flag is still set and the check below returns; the next ResumeCombat then starts
    // afresh.
    StopResuming();
    CombatHudController* hud = GetVisibleHud();
    if (!hud) return Debug::Log("PauseCombat: combat over");
    if (CombatLogic::Instance().Paused) return Debug::Log("PauseCombat: paused");
    CombatLogic::Instance().Paused = true;
    hud->PauseCombat();
    CombatEventManager::Instance().State = SubSystemState::Disconnected;
}

void CombatEventReceiver::ResumeCombat() {
    Debug::Log("ResumeCombat");
    if (!GetVisibleHud()) return Debug::Log("ResumeCombat: combat over");
    if (!CombatLogic::Instance().Paused) return Debug::LogWarning("ResumeCombat: not paused");
    if (resuming.IsRunning()) return Debug::LogWarning("ResumeCombat: resuming");
    // The start is cut short, so its remaining work is done here at once: initialisation if it had
    // not got that far, and the teams without the waits of the coroutine. The HUD's opening is
    // left to ResumeCombatCoroutine.
    if (starting.IsRunning()) {
        starting.Stop();
        Debug::Log("ResumeCombat: finish start coroutine");
        if (!isInitialised) InitCombat();
        stage.SetupTeams();
    }
    HideIndicators();
    isTeamReady.fill(true);
    resuming = StartTask(ResumeCombatCoroutine());
}

void CombatEventReceiver::NetworkError(const Value&) {
    // Further errors during the wait neither start a second one nor prolong the first.
    if (!listening.IsRunning()) listening = StartTask(ResumeAfterSilence());
}

Task CombatEventReceiver::ResumeAfterSilence() {
    co_await Seconds(kLongestSilence);
    const auto* hud = CombatHudController::Instance();
    const bool isPlayerChoosing = hud && !hud->IsRequestSend();
    // Nothing is stuck if a turn is there to be played, the battle has ended, the player can still
    // send a request, or a pause is already in force.
    if (turn || isBattleOver || isPlayerChoosing || CombatLogic::Instance().Paused) co_return;
    // The server still waits for the request that it has refused: without a resume both sides would wait for ever.
    PauseCombat();
    // Works only after PauseCombat, since ResumeCombat returns at once unless Paused is set.
    ResumeCombat();
}

void CombatEventReceiver::StopResuming() {
    if (!resuming.IsRunning()) return;
    // The stopped task doesn't reach its own UnBlock, so the input is released here; otherwise it
    // would stay blocked until the time limit.
    resuming.Stop();
    InputBlockerManager::Instance().UnBlock(InputBlockReason::SET_BLOCK_PANEL_ON);
}

void CombatEventReceiver::EndPause() {
    StopResuming();
    // Without a listener nobody would end the pause when the app comes back to the foreground.
    if (std::exchange(CombatLogic::Instance().Paused, false)) CombatEventManager::Instance().Connect();
}

Task CombatEventReceiver::ResumeCombatCoroutine() {
    // One deadline for both waits on the server: if reaching it takes 20 seconds, 10 are left for
    // its reply. Real time is used, so the battle's speed doesn't stretch the limit. Showing the
    // HUD's opening is not cut off by it.
    const double limit = GetClock().RealTime() + kLongestResume;
    const auto isInTime = [limit] { return GetClock().RealTime() < limit; };
    InputBlockerManager::Instance().Block(InputBlockReason::SET_BLOCK_PANEL_ON, kLongestResume);
    CombatEventManager& manager = CombatEventManager::Instance();
    CombatLogic& combat = CombatLogic::Instance();
    manager.State = SubSystemState::Connecting;
    for (const TeamIndex& wave : combat.CurrentTeamIndex) {
        // Batches is empty before initialisation, so a wave without an entry is reported as coming
        // after wave 0.
        const int32_t last = wave.Team >= 0 && wave.Team < std::ssize(Batches) ? Batches[wave.Team] : 0;
        EventManager::Raise(CombatBatchNumberEvent{.Index = wave, .Last = last});
    }
    while (!(manager.IsServerInReach() && combat.Ready()) && isInTime()) co_await NextFrame();
    if (auto* hud = CombatHudController::Instance(); hud && !hud->Ready()) co_await hud->ShowCombatStart();
    for (Combatant* fighter : GetCombatants()) fighter->OnReady();

    const Answer<std::string> reply;
    manager.ResumeCombat(combat.CombatId, Turn, GetPlayTimeLeft(),
                         [done = reply.Callback()](Lumox::Response& response) {
                             done(response.sucessful ? "" : response.error.ToText());
                         });
    while (reply.KeepWaiting() && isInTime()) co_await NextFrame();
    // An empty text stands for both success and a missing answer, so only an explicit error from
    // the server leads to OnResumeRefused.
    const std::string error = reply.KeepWaiting() ? "" : reply.Result();
    if (reply.KeepWaiting()) Debug::LogError("The server hasn't answered the resume; the battle goes on as it was");

    manager.State = SubSystemState::Connected;
    combat.Paused = false;
    if (auto* hud = CombatHudController::Instance()) hud->ResumeCombat();
    InputBlockerManager::Instance().UnBlock(InputBlockReason::SET_BLOCK_PANEL_ON);
    // Comes last, so that the pause is over and the input is free again before the battle is
    // stopped or the view is left.
    if (!error.empty()) OnResumeRefused(error);
}

void CombatEventReceiver::OnResumeRefused(const std::string& error) {
    StopCombat();
    // Here the battle isn't lost: the server has nothing to resume until its next message.
    // StopCombat has marked it as over, so both marks are taken back and the driver waits for
    // events again.
    if (error == "ID_ERROR_WAITING_NEXT_MESSAGE") {
        isBattleOver = false;
        battleState = BattleState::WaitingOnEvents;
        return;
    }
    Debug::LogWarning("The server doesn't resume the battle: {0}", error);
    // The server sends no more messages, so nothing else would end the view.
    TransitionToView("MainLandView");
}

// Estimates how long the client will still be busy, which the resume reports to the server. While
// waiting for events it is the rest of the HUD's timer. During a turn, each skill from the cursor
// on counts 5 seconds and each conversation the stay times of its steps: two skills and a dialogue
// with steps of 3 and 4 seconds give 17.
float CombatEventReceiver::GetPlayTimeLeft() const {
    constexpr float kSkillSeconds = 5;
    const auto* hud = CombatHudController::Instance();
    if (battleState == BattleState::BattleOver) return 0;
    if (battleState == BattleState::WaitingOnEvents) return hud ? hud->Timer->GetRemaining() : 0;
    float seconds = 0;
    for (const CombatEventTree* node : cursor ? cursor->TreeToList() : CombatEventTree::Walk()) {
        if (node->Event->Type == eCombatEventType::SKILL) seconds += kSkillSeconds;
        const auto* talk = dynamic_cast<const CombatConversationEvent*>(node->Event.get());
        const auto dialogue =
            talk ? DialogueTemplateManager::Instance().GetDialogueData(talk->ConversationGroupId) : nullptr;
        if (!dialogue) continue;
        for (const auto& step : dialogue->Steps) seconds += step ? float(step->StayTime) : 0;
    }
    return seconds;
}

// The end

void CombatEventReceiver::StopFighters() {
    battleState = BattleState::BattleOver;
    isBattleOver = true;
    FreeAnimation();
    StopCombatants();
    stage.StopLoading();
    StopTasks();
    // The cursor must go together with the turn: OnCombatEventListReceived sets it only when it is
    // null, so an old one would keep playback in the dropped turn.
    turn = cursor = heldEvent = nullptr;
    skills.clear();
    reactions.clear();
}

void CombatEventReceiver::SetWinningTeam(const Value& message) {
    // Comes before the victory dance, because it stops all actions of the fighters and would end
    // the dance as well.
    StopFighters();
    wonTeam = Dot::Integer("combat.battleover", message, -1);
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->Index().TeamIndex == wonTeam) fighter->TryVictoryDance();
    }
    auto* hud = CombatHudController::Instance();
    if (!hud) return;
    hud->StopCombat();
    hud->UpdateUIMode();
}

void CombatEventReceiver::StopCombat() {
    Debug::Log("CombatEventReceiver.StopCobmat: stop combat");
    StopFighters();
    if (auto* hud = CombatHudController::Instance()) hud->StopCombat();
}

void CombatEventReceiver::ExitCombat() {
    Debug::Log("CombatEventReceiver.ExitCombat: exit combat");
    // Ends the pause while the listener is still registered; a Paused flag left set would hold
    // back the messages of the next battle.
    EndPause();
    StopFighters();
    CombatEventManager::Instance().UnRegisterListener();
    stage.CleanupTeams();
    StopRadialBlurEffect();
    stageIndicators.Stop();
    earlyMessages.clear();
    // InitCombat fills this list only when it is empty, so old waves would otherwise carry over
    // into the next battle.
    Batches.clear();
    hasReportedTurn = false;
    wonTeam = -1;
    Turn = 0;
    timeScale = 1;
    EventManager::Raise(CombatExitEvent());
}

void CombatEventReceiver::TransitionToView(const std::string& destination) {
    // The flow's event is named after the view: "MainLandView" sends "GoToMainLandView". The
    // transition event below is raised even when there is no flow.
    if (StateMachine* flow = GetGameFlow()) flow->SendEvent("GoTo" + destination);
    EventManager::Raise(CombatViewTransitionEvent{.Destination = destination});
}

// The stage

void CombatEventReceiver::SetupGrid() {
    SetupSide(challengerSide.Get(), challengerFormation, false);
    SetupSide(defenderSide.Get(), defenderFormation, true);
}

// Reads the formation as pairs of a row letter and a count. With the default spacings, "F3M3B3"
// gives f1 to f3 at x -2, 0 and 2, and the rows at a distance of 2, 4 and 6 from the middle:
// negative z for the challengers, positive for the defenders, who are turned by 180 degrees.
// Anchors that exist are moved rather than made twice, so it can be called again.
void CombatEventReceiver::SetupSide(SceneObject* side, const std::string& formation, bool flip) {
    if (!side || formation.empty()) return;
    const auto findOrMake = [](SceneObject& parent, const std::string& name) -> SceneObject& {
        SceneObject* present = parent.FindPath(name);
        return present ? *present : SceneObject::Create(name, &parent);
    };
    SceneObject& root = findOrMake(*side, formation);
    const float direction = flip ? 1 : -1;
    const auto place = [&](const std::string& name, const Vec3& position) {
        SceneObject& anchor = findOrMake(root, name);
        anchor.SetLocalPosition(position);
        anchor.SetLocalAngles({0, flip ? 180 : 0, 0});
    };

    for (size_t at = 0; at + 1 < formation.size(); ++at) {
        // The character functions are defined for unsigned char values; a plain negative char
        // would not be allowed.
        const unsigned char letter = formation[at], digit = formation[at + 1];
        if (!std::isalpha(letter) || !std::isdigit(digit)) continue;
        const int count = digit - '0';
        const int row = int(at / 2);
        for (int column = 0; column < count; ++column) {
            const float x = columnSpacing * (float(column) - float(count - 1) / 2);
            const float z = direction * (spaceBetweenTeams / 2 + float(row) * rowSpacing);
            place(char(std::tolower(letter)) + std::to_string(column + 1), {x, defaultHeight, z});
        }
        // Together with the loop's own step this passes the whole pair. After anything else the
        // loop moves on by one character.
        ++at;
    }
    // The sign is reversed, so each side's back wall lies beyond the opposing team: at z 6 for the
    // challengers by default.
    place("BackWall", {0, defaultHeight, -direction * backWallDistance});
    place("LittleFlow", {0, littleFlowHeight, 0});
    place("LargeFlow", {0, largeFlowHeight, 0});
}

SceneObject* CombatEventReceiver::GetDefendersCameraAnchor() const {
    // The second place of the front row, which is its middle in a row of three. The result is null
    // if the defenders' formation has fewer than two places there.
    return defenderSide ? defenderSide->FindPath(defenderFormation + "/f2") : nullptr;
}

Task CombatEventReceiver::AddCombatantAsync(CombatantData data, CombatantAttributes attributes) {
    co_await stage.AddCombatantAsync(std::move(data), std::move(attributes));
}

void CombatEventReceiver::HideIndicators() {
    // A guided battle whose defenders are past wave 0 keeps its indicators.
    if (guidedBattle.GetDefenderWave() <= 0) stageIndicators.Hide(indicators);
}

void CombatEventReceiver::PlayRadialBlurEffect(Combatant& target) {
    if (wonTeam != kChallenger && wonTeam != kDefender) return;
    const auto& waves = CombatLogic::Instance().TotalBatch;
    // Relies on the two team indices being 0 and 1.
    const size_t loser = 1 - wonTeam;
    if (loser >= waves.size() || loser >= Batches.size()) return;
    // Waves count from 0, so with three waves the last is 2, and 3 equals 2 + 1. The effect starts
    // only in that wave, and only once each fighter outside the winning team is dead.
    if (waves[loser] != Batches[loser] + 1) return;
    const auto isDone = [this](const Combatant* fighter) {
        return fighter->Index().TeamIndex == wonTeam || !fighter->IsAlive();
    };
    if (std::ranges::all_of(GetCombatants(), isDone)) finalBlow.Start(target, timeScale);
}

void CombatEventReceiver::PlaySkillCinematic(const std::string& fighterName, const std::string& moveName,
                                             const Delegate<void()>& onClose) {
    auto* hud = CombatHudController::Instance();
    // Without a HUD there is nothing to show, but the caller still gets its callback and can go
    // on.
    if (!hud) return onClose();
    // The screen is made at the first cinematic, next to the HUD in the scene, and reused by the
    // later ones.
    if (!hud->CinematicUI) {
        SceneObject& screen = Clone(*LoadAsset<SceneObject>("SkillCinematicUI"), hud->GetSceneObject().GetParent());
        hud->CinematicUI = screen.Get<SkillCinematicUI>();
        hud->CinematicUI->hud = hud;
    }
    hud->CinematicUI->Play(fighterName, moveName, onClose);
}

}  // namespace game
