// The start and the end of a live battle. ZVCombatEventReceiver_Playback.cpp has the playback.

#include "combat/live/ZVCombatEventReceiver.h"

#include "combat/camera/MyFollowCamera.h"
#include "combat/fighter/Combatant.h"
#include "combat/hud/ZVCombatHudController.h"
#include "combat/states/SkillEventState.h"
#include "combat/story/StoryDrivers.h"
#include "combat/sync/CombatEventManager.h"
#include "combat/sync/CombatManager.h"
#include "combat/sync/CombatSyncData.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/frame/Clock.h"
#include "render/post/PostFXManager.h"
#include "render/settings/RenderGlobals.h"
#include "render/trails/TrailRendererManager.h"
#include "service/Hub.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/hooks/SceneHooks.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ZVCombatEventReceiver, OnCombatEventListReceived, PauseCombat, ResumeCombat)

/// Real seconds of silence after which the server is asked to send the battle's state again.
constexpr float kLongestSilence = 15;
constexpr int kMostResumes = 3;
/// Real seconds of silence after which the player sees that the battle waits for the server.
constexpr float kUnnoticedSilence = 3;
/// Real seconds after a pause in which the connection for push messages may come back.
constexpr double kLongestReconnect = 30;
/// In game seconds; far more than any skill takes.
constexpr float kLongestSkill = 30;

static Global<Ref<ZVCombatEventReceiver>> instance;

static bool IsHudVisible() {
    const auto* hud = ZVCombatHudController::Instance();
    return hud && hud->Visibility();
}

ZVCombatEventReceiver* ZVCombatEventReceiver::Instance() {
    return instance->Get();
}

ZVCombatEventReceiver* ZVCombatEventReceiver::Initialised() {
    return *instance && Instance()->isInitialised ? Instance() : nullptr;
}

void ZVCombatEventReceiver::OnEnabled() {
    *instance = this;
    // The level is only hidden between two battles, so the last fighters still stand there.
    stage.Clear();
}

void ZVCombatEventReceiver::OnFrame() {
    HandleEventQueue();
    WatchForStalls();
}

void ZVCombatEventReceiver::OnDisabled() {
    if (*instance == this) *instance = nullptr;
    // A session can end in the middle of a battle at double speed.
    if (isInitialised && !hasExited) GetClock().scale = 1;
    stage.StopLoading();
    isInitialised = false;
    areTeamsReady = false;
    battleState = BattleState::WaitingOnEvents;
    earlyMessages.clear();
}

int ZVCombatEventReceiver::GetTurn() const {
    return CombatSyncData::Instance().Turn;
}

// The start

void ZVCombatEventReceiver::OnCombatViewLoaded() {
    if (starting.IsRunning()) Debug::LogError("OnCombatViewLoaded: m_startCoroutine is not null");
    starting.Stop();
    starting = StartTask(StartCombat(false));
}

Task ZVCombatEventReceiver::StartCombat(bool isFTE) {
    MakeCurrent();
    stage.Clear();
    while (!CombatLogic::Instance().Ready() || !IsHudVisible()) co_await NextFrame();

    const int32_t combatId = CombatLogic::Instance().CombatId;
    CombatManager::Instance().RegisterListener(GetSceneObject(), isFTE, combatId);
    InitCombat();
    CombatEventManager::Instance().ClientCombatReady(combatId);

    co_await WaitForFighterRecords();
    // The first message may have been parsed before there was a HUD.
    if (auto* hud = ZVCombatHudController::Instance()) hud->OnMessageParsed();
    co_await stage.SetupTeams(CombatSyncData::Instance().GetCharacterList());
    areTeamsReady = true;

    HandleStartConversationEvent();
    while (isConversing) co_await NextFrame();
    if (auto* hud = ZVCombatHudController::Instance()) co_await hud->ShowCombatStartFX();

    BattleStartFXPlayed = true;
    for (Combatant* fighter : GetCombatants()) fighter->OnReady();
    if (auto* camera = MyFollowCamera::Instance()) camera->Init();
}

void ZVCombatEventReceiver::InitCombat() {
    hasExited = false;
    isInitialised = true;
    isPlaying = isConversing = BattleStartFXPlayed = false;
    progress = {};
    battleState = BattleState::WaitingOnEvents;
    CorvaneAudio::InitCombat(GetSceneObject());
    for (const auto messages = std::exchange(earlyMessages, {}); const Value& message : messages) {
        Debug::LogError("m_pendingEvents.count={0}", messages.size());
        OnCombatEventListReceived(message);
    }
    if (auto* trails = TrailRendererManager::Instance()) trails->FakeInit();
}

Task ZVCombatEventReceiver::WaitForFighterRecords() {
    for (int frames = 1; !CombatSyncData::Instance().CharacterDataLoadOK; ++frames) {
        if (frames == 1001) Debug::LogError("CombatSyncData.Instance.CharacterLoadOver loadFrame>1000");
        co_await NextFrame();
    }
}

void ZVCombatEventReceiver::OnCombatEventListReceived(const Value& message) {
    if (!isInitialised) {
        Debug::LogError("Client has not init combat data yet. Put combat event message to pending List!");
        return earlyMessages.push_back(message);
    }
    for (Combatant* fighter : GetCombatants()) {
        if (fighter->IsLaunch()) fighter->StopLaunch();
    }
}

void ZVCombatEventReceiver::HandleStartConversationEvent() {
    if (!std::exchange(CombatSyncData::Instance().StartConversationFlag, false)) return;
    auto* story = StartFirstStory::Instance();
    if (!story) return;
    ConversationStart();
    story->Enter({this, &ZVCombatEventReceiver::ConversationEnd});
}

void ZVCombatEventReceiver::ConversationStart() {
    isConversing = true;
    MyFollowCamera::SetActive(false);
}

void ZVCombatEventReceiver::ConversationEnd() {
    isConversing = false;
    MyFollowCamera::SetActive(true);
}

Task ZVCombatEventReceiver::WaitActionTimer() {
    for (WaitTimer = 0;; ++WaitTimer) co_await Seconds(1);
}

// Pauses and lost messages

void ZVCombatEventReceiver::PauseCombat() {
    Debug::Log("PauseCombat");
    CombatLogic& combat = CombatLogic::Instance();
    if (!IsHudVisible()) return Debug::Log("PauseCombat: combat over");
    if (combat.Paused) return Debug::Log("PauseCombat: paused");
    combat.Paused = true;
    CombatManager::Instance().State = Lumox::SubSystemState::Disconnected;
}

void ZVCombatEventReceiver::ResumeCombat() {
    if (CombatLogic::Instance().Paused && !resuming.IsRunning()) resuming = StartTask(ResumeOnceConnected());
}

Task ZVCombatEventReceiver::ResumeOnceConnected() {
    if (!progress.isOutcomeKnown) WithdrawChoice();
    // What the server pushes before that is lost. After the outcome nothing more is due.
    const double deadline = GetClock().RealTime() + kLongestReconnect;
    while (!progress.isOutcomeKnown && !CombatManager::IsServerInReach() && GetClock().RealTime() < deadline)
        co_await NextFrame();
    CombatLogic::Instance().Paused = false;
    CombatManager::Instance().State = Lumox::SubSystemState::Connected;
    if (!progress.isOutcomeKnown) RequestResume();
}

void ZVCombatEventReceiver::WatchForStalls() {
    if (!isInitialised || hasExited) return;
    if (!CombatManager::IsServerInReach()) {
        progress.hasLostTouch = true;
    } else if (progress.hasLostTouch && progress.awaitsOpponent) {
        progress.awaitsOpponent = false;
        progress.silence = kLongestSilence;
    }
    progress.skillTime = isPlaying ? progress.skillTime + GetClock().delta : 0;
    if (progress.skillTime > kLongestSkill) {
        Debug::LogError("A skill hasn't ended after {0} s; the battle goes on without it", kLongestSkill);
        // Otherwise it would take the damage of the fighter's next skill.
        if (auto* skill = progress.attacker ? progress.attacker->GetSkillState() : nullptr) skill->Stop();
        isPlaying = false;
    }

    const bool isWaiting = IsServerDue();
    progress.silence = isWaiting ? progress.silence + GetClock().realDelta : 0;
    progress.sinceLastRecord = isWaiting ? progress.sinceLastRecord + GetClock().realDelta : 0;
    if (auto* hud = ZVCombatHudController::Instance())
        hud->WaitingSign->SetActive(progress.sinceLastRecord > kUnnoticedSilence);
    if (progress.silence < kLongestSilence) return;
    // The fighters are described once all players have loaded the stage, however long that takes.
    const bool hasBegun = CombatSyncData::Instance().CharacterDataLoadOK;
    if (!hasBegun || ++progress.fruitlessResumes <= kMostResumes) return RequestResume();
    progress.isOutcomeKnown = true;
    Lumox::Hub::Instance().FatalError(Localizer::GetString("ID_COMBAT_CONNECTION_LOST"));
}

bool ZVCombatEventReceiver::IsServerDue() const {
    const CombatSyncData& store = CombatSyncData::Instance();
    if (progress.isOutcomeKnown || CombatLogic::Instance().Paused) return false;
    // After the end of the session the stage stays visible behind the error message.
    if (CombatManager::Instance().State != Lumox::SubSystemState::Connected) return false;
    // The outcome has arrived, and a dialogue or a lottery is shown before the result.
    if (GetSceneHooks().getState() == eSceneState::SceneTransition) return false;
    if (!store.CharacterDataLoadOK) return true;
    if (!BattleStartFXPlayed || isPlaying || isConversing || !store.EventQueue.empty()) return false;
    const bool hasGap = store.PendingEvents.upper_bound(store.EId) != store.PendingEvents.end();
    return hasGap || !(store.NeedSetSkill || progress.awaitsOpponent);
}

/// After a resume, the server sends again whose turn it is.
void ZVCombatEventReceiver::WithdrawChoice() {
    CombatSyncData::Instance().WithdrawRequestsForSkills();
    if (auto* hud = ZVCombatHudController::Instance()) hud->WithdrawChoice();
}

void ZVCombatEventReceiver::RequestResume() {
    progress.silence = 0;
    progress.awaitsOpponent = progress.hasLostTouch = false;
    CombatSyncData& store = CombatSyncData::Instance();
    store.PrepareResume();
    WithdrawChoice();
    const int32_t combatId = store.CombatId();
    CombatManager::Instance().ResumeCombat(combatId, store.Turn, 0, [combatId](Lumox::Response& response) {
        if (response.error.ToText() == "combatOver") CombatManager::Instance().LeaveEndedCombat(combatId);
    });
}

// The end

void ZVCombatEventReceiver::OnOutcomeKnown() {
    progress.isOutcomeKnown = true;
    CombatSyncData::Instance().WithdrawRequestsForSkills();
}

void ZVCombatEventReceiver::StopFighters() {
    StopCombatants();
    stage.StopLoading();
    StopTasks();
}

void ZVCombatEventReceiver::SetWinningTeam() {
    battleState = BattleState::BattleOver;
    StopFighters();
    for (Combatant* fighter : GetCombatants()) {
        if (!fighter->IsOnOpponentSide()) fighter->TryVictoryDance();
    }
}

void ZVCombatEventReceiver::ExitCombat() {
    Debug::Log("CombatEventReceiver.ExitCombat: exit combat");
    StopFighters();
    CombatSyncData::Instance().CleanUp();
    CombatManager& manager = CombatManager::Instance();
    manager.UnRegisterListener();
    // Without a listener nobody would end the pause when the app comes back to the foreground.
    if (std::exchange(CombatLogic::Instance().Paused, false)) manager.Connect();
    StopRadialBlurEffect();

    hasExited = true;
    areTeamsReady = isPlaying = isConversing = BattleStartFXPlayed = false;
    battleState = BattleState::BattleOver;
    earlyMessages.clear();
    timeScale = 1;
}

void ZVCombatEventReceiver::StopRadialBlurEffect() {
    GetClock().scale = 1;
    PostFXManager::Instance().SetRadialTarget(nullptr, nullptr);
    RenderGlobals::SetRadialBlur(0, 0);
}

}  // namespace game
