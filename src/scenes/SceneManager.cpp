/*
 * Sends the scene, campaign and battle requests to the server and acts on what the server pushes.
 * Requests pass through Post, mostly with the caller's callback. Pushes enter through Async; one
 * that announces a battle starts it if the scene allows, or else waits in m_combatQueue until
 * StartCombatFromQueue or DoCombatQueue takes it. m_currentCombatId holds the battle entered last
 * and tells repeated messages from new ones. After a reconnection or a return to the foreground
 * the play state is requested, to make up for lost pushes.
 */
#include "scenes/SceneManager.h"

#include "content/JSON.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/text/SymbolText.h"
#include "features/guide/GuideManager.h"
#include "gamedata/Messages.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "platform/push/PushManager.h"
#include "playerdata/tree/DataLookupsCache.h"
#include "scenes/CombatLinks.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/SceneScreens.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/npcs/NpcManager.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "service/EndPoint.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/refresh/AutoRefreshingManager.h"
#include "shell/refresh/VigorDeltaTimeRefresher.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

#include <algorithm>

namespace QZ::Lumox {

using namespace game;
using VQ::JSON::ExportVector3;

DESCRIBE_MEMBERS(SceneManager)

constexpr int32_t kBossDefeatedMessage = 902065;

// The suspend method has to be set before Service, which takes the request over. Retry is the
// default; RequestTransfer asks for Finish.
static void Post(std::string_view path, const Table& fields, const SceneManager::Callback& callback,
                 eSuspendMethod suspendMethod = eSuspendMethod::Retry) {
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    auto request = endPoint.Post(path);
    request->AddData(fields);
    request->suspendMethod = suspendMethod;
    endPoint.Service(std::move(request), callback);
}

static void Merge(const Response& response) {
    DataLookupsCache::Instance().CacheData(response.hashtable());
}

// Battle types without an endpoint of their own fall back to the main land's.
static std::string_view GetCombatPath(eBattleType battleType) {
    switch (battleType) {
        case eBattleType::CampaignBattle: return "/scenes/campaign/requestPvECombatTransition";
        case eBattleType::GhostBattle: return "/specialactivity/startGhostChallenge";
        case eBattleType::BossBattle: return "/worldboss/startChallenge";
        case eBattleType::ComboTest: return "/combat/startComboPractice";
        case eBattleType::AllianceCampaignBattle: return "/allianceCampaign/requestPvECombatTransition";
        default: return "/scenes/mainland/requestPvECombatTransition";
    }
}

// The enemies travel as JSON text inside the field, not as a nested list. Without a list the field
// is sent as null.
void SceneManager::RequestCombatTransition(eBattleType battleType, int32_t sceneId, const Vec3& position, float dir,
                                           const std::optional<List>& enemies, const Callback& callback) {
    const Value group = enemies ? Value(QZ::JSON::Stringify(*enemies).value()) : Value();
    Post(GetCombatPath(battleType),
         {{"campaignId", sceneId}, {"pos", ExportVector3(position)}, {"dir", dir}, {"enemyGroup", group}}, callback);
}

// Here the enemy group is passed on as the text it already is.
void SceneManager::RequestCombatTransition(const std::string& levelName, const std::string& enemies, bool isFTE,
                                           const Callback& callback) {
    Post("/combat/requestPvECombatTransition", {{"fte", isFTE}, {"levelName", levelName}, {"enemyGroup", enemies}},
         callback);
}

// The battle type isn't sent; whether this is a guided fight comes from the GuideManager.
void SceneManager::RequestFastCombatTransition(eBattleType, const std::string& campaignName, const Callback& callback) {
    Post("/combat/startFirstCombat", {{"campaignName", campaignName}, {"isFTE", GuideManager::Instance().GuideState()}},
         callback);
}

// The battle side is prepared before the request goes out, so that it is ready whenever the reply
// comes.
void SceneManager::ResumeCombat(int64_t combatId, const Callback& callback) {
    GetCombatLinks().prepareResume();
    Post("/combat/resume", {{"combat_id", combatId}, {"turn", 0}, {"delay", 0}, {"logid", 0}}, callback);
}

void SceneManager::RequestSetUserComboCount(int32_t count, const Callback& callback) {
    Post("/userstats/setComboCount", {{"comboCount", count}}, callback);
}

void SceneManager::RequestCreateCampaign(const std::string& campaignName, const Callback& callback) {
    Post("/scenes/campaign/create_campaign", {{"campaignName", campaignName}}, callback);
}

void SceneManager::RequestEnterCampaign(const std::string& campaignName, int64_t campaignId, const Callback& callback) {
    Post("/scenes/campaign/enterCampaign", {{"campaignName", campaignName}, {"campaignId", campaignId}}, callback);
}

void SceneManager::RequestQuitCampaign(int32_t campaignId, const Callback& callback) {
    Post("/scenes/campaign/quitCampaign", {{"campaignId", campaignId}}, callback);
}

void SceneManager::RequestEnterAllianceCampaign(const std::string& campaignName, int64_t campaignId,
                                                const Callback& callback) {
    Post("/allianceCampaign/enterCampaign", {{"campaignName", campaignName}, {"campaignId", campaignId}}, callback);
}

void SceneManager::RequestQuitAllianceCampaign(int32_t campaignId, const Callback& callback) {
    Post("/allianceCampaign/leaveCampaign", {{"campaignId", campaignId}}, callback);
}

// Neither direction is sent; only the scenes and positions reach the server.
void SceneManager::RequestTransfer(const std::string& fromScene, const Vec3& fromPos, float, const std::string& toScene,
                                   const Vec3& toPos, float, const Callback& callback) {
    const Table fields{{"fromScene", fromScene},
                       {"fromPos", ExportVector3(fromPos)},
                       {"toScene", toScene},
                       {"toPos", ExportVector3(toPos)}};
    Post("/scenes/mainland/transfer", fields, callback, eSuspendMethod::Finish);
}

void SceneManager::RequestRevive(const Callback& callback) {
    Post("/scenes/campaign/revive", {}, callback);
}

void SceneManager::RequestEnterCityView(const Callback& callback) {
    Post("/buildings/enterCity", {}, callback);
}

void SceneManager::RequestExitCityView(const Callback& callback) {
    Post("/buildings/leaveCity", {}, callback);
}

void SceneManager::RequestCombatResumeToScene(const Callback& callback) {
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    endPoint.Service(endPoint.Get("/playstate/getPlayState"), callback);
}

// Brings the scene up to date after pushes may have been lost. A fatal failure is shown to the
// player, any other is ignored. NPCs and players are reconciled only if client and server agree on
// the state.
static void OnRequestPlayStateResponse(Response& response) {
    if (response.fatal) return ShowFailure(response);
    if (!response.sucessful) return;
    const Value& reply = response.hashtable();
    const std::string state = Dot::String("playstate.state", reply, "");
    if (state.empty()) return Debug::LogWarning("new PlayState is null");
    // The server has moved on to another state, so its figures wouldn't belong to the scene shown
    // here. The data is taken over, but the figures are left alone.
    if (state != SceneLogicManager::GetPlayState()) {
        Merge(response);
        return Debug::LogWarning("PlayState is change");
    }
    if (state != "MainLand" && state != "Campaign") return;
    const std::string type = SceneLogicManager::getSceneType();
    // The scene's data lies under its type in the reply. If it isn't there, nothing is merged at
    // all.
    const Value& scene = Dot::Find(type, reply);
    if (!scene.As<Table>()) return;
    Merge(response);
    // The pushes for NPCs and players that have come or left meanwhile were missed.
    NpcManager::Instance().MergeNpc(type, scene);
    PlayerManagerForFilter::Instance().MergePlayer(type, scene);
}

void SceneManager::RequestPlayState() {
    RequestCombatResumeToScene(OnRequestPlayStateResponse);
}

// Without a local user nothing is sent and the callback never runs, so don't wait for it
// unconditionally.
void SceneManager::RequestLoginData(const Callback& callback) {
    const auto& user = LoginManager::Instance().LocalUser();
    if (user) Post("/auth/accountData", {{"worldId", user->WorldId}}, callback);
}

void SceneManager::RequestOpenCampaignBox(const std::string& sceneName, const std::string& boxId,
                                          const Action<bool>& callback) {
    // The data is merged before the callback runs, so the callback can already read the contents
    // of the reply from the cache.
    Post("/scenes/scene/openBox", {{"sceneName", sceneName}, {"boxId", boxId}}, [callback](Response& response) {
        if (response.sucessful) Merge(response);
        else ShowFailure(response);
        callback(response.sucessful);
    });
}

void SceneManager::SetSceneViewPlayerNum(int32_t count) {
    Post("/playstate/setViewNum", {{"viewNum", count}}, [](Response& response) {
        // Of the failures, only fatal ones reach the player; a dropped request is passed over in
        // silence, and others go to the log.
        if (response.sucessful) Merge(response);
        else if (response.fatal) ShowFailure(response);
        else if (!response.dropped) Debug::LogError("{0}", response.localizedError());
    });
}

void SceneManager::MinerInteraction() {
    Post("/miner/minerInteraction", {}, {});
}

void SceneManager::Initialize(const Config&) {
    PushManager::Instance().OnConnected.Add(this, &SceneManager::OnPushConnected);
}

// Clears what an earlier login may have left: queued battles, the current battle and a running
// wait.
void SceneManager::OnLoggedIn() {
    // If the push connection is already up, the next one to be made is a reconnection. If not, the
    // next one is the first, and OnPushConnected must let it pass.
    hasBeenInTouch = PushManager::Instance().IsConnected();
    m_combatQueue.clear();
    m_currentCombatId = 0;
    _cDoCombatQueue.Stop();
    // Cleared without a report, so that a callback from the earlier login isn't called any more.
    _combatQueueResult.Clear();

    auto* clocks = Hub::Instance().GetManager<AutoRefreshingManager>();
    if (!clocks) return;
    // The old refresher goes first, or each login would add another. The maximum and the interval
    // are read here, at login.
    clocks->RemoveDeltaRefresher<VigorDeltaTimeRefresher>();
    clocks->AddDeltaRefresher<VigorDeltaTimeRefresher>({{"data_path", "res.vigor.v"},
                                                        {"time_path", "res.vigor.nextGrowthTime"},
                                                        {"min", 0},
                                                        {"max", BalanceResourceUtil::GetUserVigorMax()},
                                                        {"delta", VigorDeltaTimeRefresher::GetVigorFreshDeltaTime()},
                                                        {"offset", 1}});
}

// Pushes may have been missed in the background. The other states, such as a battle that is still
// being requested or loaded, are left to finish undisturbed.
void SceneManager::OnEnteredForeground() {
    switch (SceneLogic::SceneState()) {
        case eSceneState::SceneLoop:
        case eSceneState::CombatLoop:
        case eSceneState::SceneTransition:
        case eSceneState::SceneOutCome: return RequestPlayState();
        default: return;
    }
}

// True when the player is in the scene itself, neither in a battle nor behind a loading screen.
static bool IsWalking() {
    return SceneLogic::SceneState() == eSceneState::SceneLoop && !UIStack::Instance()->IsLoadingScreenUp();
}

/// The push that begins a battle, such as a duel that was accepted, may have been lost with the last connection.
void SceneManager::OnPushConnected() {
    // The exchange returns the old value and leaves true behind: after a login without a
    // connection, the first call stops here and the second goes on.
    if (!std::exchange(hasBeenInTouch, true) || !IsWalking()) return;
    RequestCombatResumeToScene([](Response& response) {
        // The player hasn't asked for anything, so a lost reply mustn't drop the requests behind this one.
        response.fatal = false;
        const Value& reply = response.hashtable();
        const int64_t combatId = Dot::Long("playstate.Combat.combat_id", reply, -1);
        // The state is checked again because the player may have entered a battle before the reply
        // came. A missing id reads as -1 and is refused.
        if (!IsWalking() || Dot::String("playstate.state", reply, "") != "Combat" || combatId < 0) return;
        // Behind the loading screen, an open message would stay, and lie over the battle.
        UIStack::Instance()->ExitStack(true);
        SceneScreens::ShowLoading();
        SceneLogicManager::CurrentSceneLogic().RequestResumeCombat(combatId);
    });
}

static void bossBloodUpdate(const Value& payload) {
    // A missing value counts as 1, so an update without blood isn't taken for the boss's end. At
    // 350 this returns; at 0 the boss is beaten.
    if (Dot::Long("world_boss.blood.l", payload, 1) >= 1) return;
    const bool isWalking = SceneLogic::SceneState() == eSceneState::SceneLoop;
    const bool isThere = SceneLogicManager::CurrentSceneLogic().CurrentSceneName == WorldBossUtil::kScene;
    // Only a player in the boss's scene has its display to hide; the message below is shown
    // wherever the player is.
    if (isWalking && isThere && UIWorldBoss::Instance()) UIWorldBoss::Instance()->HideWorldBossUI();
    // The winner's name is escaped so that characters in it aren't read as symbols of the text.
    const std::string winner = Dot::String("world_boss.lastblood", payload, "");
    ShowMessage(kBossDefeatedMessage, {{"0", SymbolText::Escape(winner)}});
}

// "startCampaign" and "playStateUpdate" only bring data, which is merged already.
void SceneManager::Async(const std::string& message, const Value& payload) {
    if (message == "combatTransition") OnCombatTransition(payload);
    else if (message == "campaignTransition") OnSceneTransition(payload);
    else if (message == "newPlayer") PlayerManagerForFilter::Instance().ProcessPlayerCommInSync(payload);
    else if (message == "leavePlayer") PlayerManagerForFilter::Instance().ProcessPlayerLeaveSync(payload);
    else if (message == "newNpc") NpcManager::Instance().ProcessNpcCommInSync(payload);
    else if (message == "leaveNpc") NpcManager::Instance().ProcessNpcLeaveSync(payload);
    else if (message == "updateNpc") NpcManager::Instance().ProcessNpcUpdateSync(payload);
    else if (message == "bossBloodUpdate") bossBloodUpdate(payload);
}

// Handles the announcement of a battle: a repeated one is answered or ignored, a new one starts at
// once or is queued. A repeat that arrives in the scene loop falls through and enters the battle
// again, as a resumed battle needs.
void SceneManager::OnCombatTransition(const Value& payload) {
    const int64_t combatId = Dot::Long("combat.combatId", payload, 0);
    GetCombatLinks().logJoinCombat(combatId);
    const eSceneState state = SceneLogic::SceneState();
    if (combatId == m_currentCombatId) {
        // The server may answer a resume by announcing the same battle again. A stage that is loading will report
        // itself.
        if (state == eSceneState::CombatTransition) return;
        // The stage already stands, so it isn't loaded again; it only prepares and reports itself
        // ready.
        if (state == eSceneState::CombatLoop) {
            GetCombatLinks().prepareResume();
            return GetCombatLinks().reportReady(combatId);
        }
    }
    // In any other state, such as during a running battle or a transition, the battle has to wait.
    // The queue keeps a clone, since the entry outlives this push.
    const bool canSwitch = state == eSceneState::SceneLoop || state == eSceneState::RequestingCombatTransition;
    if (canSwitch) DoCombatTransition(combatId, payload);
    else m_combatQueue.push_back({DataLookupsCache::CloneData(payload), combatId});
}

// Enters the battle without checking the scene state; OnCombatTransition does that for pushes. The
// battle type and scene name are written into state that SceneLogic shares.
void SceneManager::DoCombatTransition(int64_t combatId, const Value& payload) {
    eBattleType& type = SceneLogic::BattleType();
    // A payload without a type keeps the type set before.
    type = Dot::Enum("combat.combatType", payload, type);
    SceneLogic::BattleSceneName() = Dot::String("combat.combatScene", payload, "");
    if (type == eBattleType::TransferOrRob || type == eBattleType::PVPBattle)
        WorldMapPathManager::Instance().SaveBeforePullIntoCombat();
    // Set before the loading begins, so that a second announcement during the transition is
    // recognized as the same battle.
    m_currentCombatId = combatId;

    // The payload is captured by value, because the loading screen may run this after the caller's
    // data is gone.
    const auto enter = [payload] {
        // The cached data of the last battle is emptied before the scene logic gets the new
        // payload, so the two can't mix.
        DataLookupsCache::Instance().CacheData(Table{{"combat", Value()}});
        SceneLogicManager::CurrentSceneLogic().OnCombatTransition(payload);
    };
    UIStack& stack = *UIStack::Instance();
    if (stack.IsLoadingScreenUp()) {
        // The stack can't be left past the loading screen, and its screens would cover the stage.
        GlobalMenuManager::Instance()->CloseAllOpeningUI();
        return enter();
    }
    // The order matters: once the loading screen is up, the stack can't be left any more.
    stack.ExitStack(true);
    SceneScreens::ShowLoading(enter);
}

// Leads back to the scene, unless the message belongs to a battle that isn't the current one. With
// battle 7 running and 9 queued, a message for 9 only removes it from the queue, while one for 7
// or without an id changes the scene.
void SceneManager::OnSceneTransition(const Value& payload) {
    const int64_t combatId = Dot::Long("combatId", payload, 0);
    if (combatId == 0 || combatId == m_currentCombatId) {
        NpcManager::StopShowFigures();
        return SceneLogicManager::CurrentSceneLogic().OnSceneTransitionResponse(payload);
    }
    // The battle has ended before it was ever shown.
    const auto unseen = std::ranges::find(m_combatQueue, combatId, &CombatCacheEntry::combatid);
    if (unseen != m_combatQueue.end()) m_combatQueue.erase(unseen);
}

// The queue mustn't be empty, because front would then be undefined; both callers check this
// first. Battles are taken in the order in which they arrived.
SceneManager::CombatCacheEntry SceneManager::TakeQueuedCombat() {
    CombatCacheEntry oldest = std::move(m_combatQueue.front());
    m_combatQueue.pop_front();
    return oldest;
}

// Goes through OnCombatTransition, so if the scene can't switch now, the battle returns to the end
// of the queue.
void SceneManager::StartCombatFromQueue() {
    if (!m_combatQueue.empty()) OnCombatTransition(TakeQueuedCombat().payload);
}

// Waits for a queued battle and reports through result whether one was started. A new wait
// replaces the old one: its task is stopped and its caller is told false before the new callback
// is stored.
void SceneManager::StartDoCombatQueue(int32_t waitTime, int32_t overTime, const Action<bool>& result) {
    _cDoCombatQueue.Stop();
    ReportQueueResult(false);
    _combatQueueResult = result;
    _cDoCombatQueue = StartTask(DoCombatQueue(waitTime, overTime));
}

// The callback is taken out before it is called, so it can't be reported twice. If it starts
// another wait itself, that wait's callback isn't wiped out.
void SceneManager::ReportQueueResult(bool hasStarted) {
    const Action<bool> report = std::exchange(_combatQueueResult, {});
    report(hasStarted);
}

// Counts real seconds up to overTime and starts the oldest battle once waitTime has passed. With 3
// and 10, a battle queued after one second starts at 3, and one that arrives at 6.5 starts at 7.
// If the queue is still empty at 10, the result is false, and with an overTime of 0 it is false at
// once.
Task SceneManager::DoCombatQueue(int32_t waitTime, int32_t overTime) {
    const double start = GetClock().RealTime();
    for (int32_t elapsed = 0; elapsed < overTime;) {
        // This wait follows the speed of the game, so at double speed it lasts half a real second.
        // The first wake-up at 0.5 then doesn't count, and the second at 1.0 does.
        co_await Seconds(1);
        // A battle at double speed mustn't shorten the wait.
        if (GetClock().RealTime() - start >= elapsed + 1) ++elapsed;
        if (elapsed < waitTime || m_combatQueue.empty()) continue;
        const CombatCacheEntry combat = TakeQueuedCombat();
        // Reported before the transition begins, so that the waiting caller can finish before the
        // screens are closed.
        ReportQueueResult(true);
        co_return DoCombatTransition(combat.combatid, combat.payload);
    }
    ReportQueueResult(false);
}

}  // namespace QZ::Lumox
