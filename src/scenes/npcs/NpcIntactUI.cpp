/*
 * Turns interaction events into conversations, menus, questions and fights. OnIntactFunc ends any
 * running conversation, then shows the task that waits at the NPC or, without one, branches by the
 * NPC's role; OnImmediatelyIntactFunc deals with a tap on another player. The NPC being talked to
 * is shared state of the whole file: TalkTo sets it, StopTalking clears it, and OnFrame watches
 * the distance to it. Fights with monsters go through AttackNpc, either at once or after the
 * player has confirmed a question. What is known of other players and of the world boss is read by
 * path from the player data.
 */
#include "scenes/npcs/NpcIntactUI.h"

#include "characters/cameras/PlayerCameraComponent.h"
#include "characters/control/ControlEvents.h"
#include "characters/control/EnemyController.h"
#include "characters/control/PlayerController.h"
#include "characters/control/PlayerManager.h"
#include "characters/headbars/TransferRobHeadBarHud.h"
#include "characters/moves/CombatantMoveState.h"
#include "characters/moves/MoveController.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/stage/cameras/Camera.h"
#include "engine/ui/text/SymbolText.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceUtil.h"
#include "gamedata/BattleType.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/economy/BalanceResourceUtil.h"
#include "gamedata/templates/progress/EventTemplateManager.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "gamedata/templates/progress/TaskTemplateManager.h"
#include "gamedata/templates/world/EncounterTemplates.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "scenes/SceneEvents.h"
#include "scenes/SceneLogic.h"
#include "scenes/SceneLogicManager.h"
#include "scenes/boss/UIWorldBoss.h"
#include "scenes/flow/CampaignViewAction.h"
#include "scenes/flow/GameFlowControlManager.h"
#include "scenes/flow/MainLandViewAction.h"
#include "scenes/flow/WalkingViewAction.h"
#include "scenes/npcs/NpcFunctions.h"
#include "scenes/npcs/NpcTaskDataLookup.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "scenes/players/PlayerManagerForFilter.h"
#include "shell/audio/CorvaneAudio.h"
#include "shell/events/EventManager.h"
#include "shell/events/LevelEvents.h"
#include "shell/events/ScreenEvents.h"
#include "shell/events/SocialEvents.h"
#include "ui/common/messages/Notices.h"
#include "ui/framework/menus/GlobalMenuManager.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(NpcIntactUI, SetCameraNpcDialogueCameraView, ResetPlayerCameraState)
DESCRIBE_MEMBERS(NPCMeshClick)

/// Its required level also applies to ghosts.
constexpr int32_t kWorldBossActivity = 9003;
// Posted with true to start the greeting and with false to end it, so both calls must use the same
// name.
constexpr char kGreeting[] = "Dialogue_01";
/// The distance at which a conversation with an NPC ends: a little more than that at which it begins.
constexpr float kEarshot = 5;

/// The NPC whose functions the HUD shows; empty if there is none.
static Global<std::string> talkingTo;

// Messages
constexpr int32_t kLevelTooLow = 902009;
constexpr int32_t kConfirmRedNameAttack = 902058;
constexpr int32_t kGhostIsBusy = 902059;
constexpr int32_t kPlayerIsBusy = 902069;
constexpr int32_t kConfirmMonster = 902076;
constexpr int32_t kBossFightIsClosed = 902090;
constexpr int32_t kSameAlliance = 902095;
constexpr int32_t kLevelTooLowForRedNames = 902096;
constexpr int32_t kOwnNameIsRed = 902103;
constexpr int32_t kBossIsDead = 902185;
constexpr int32_t kConfirmAllianceMonster = 902223;
constexpr int32_t kNoChallengesLeft = 902224;

// The three handlers are told apart by the type of their event parameter alone.
void NpcIntactUI::OnCreated() {
    EventManager::AddListener(this, &NpcIntactUI::OnIntactFunc);
    EventManager::AddListener(this, &NpcIntactUI::OnIntactOverFunc);
    EventManager::AddListener(this, &NpcIntactUI::OnImmediatelyIntactFunc);
}

// The conversation also ends when the player's object or the NPC's controller can no longer be
// found, as after a change of scene. At a distance of exactly 5 it still goes on.
void NpcIntactUI::OnFrame() {
    if (talkingTo->empty()) return;
    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    const EnemyController* npc = SceneLogicManager::CurrentSceneLogic().GetEnemyController(*talkingTo);
    if (player && npc && glm::distance(player->GetPosition(), npc->GetSceneObject().GetPosition()) <= kEarshot) return;
    StopTalking();
}

void NpcIntactUI::OnDisabled() {
    StopTalking();
}

/// The functions of an NPC without a task for the player are shown as long as the player stays near.
void NpcIntactUI::TalkTo(const std::string& npc) {
    StopTalking();
    const std::string& scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    const auto row = SceneTemplateManager::GetMainLandsNPCData(scene, npc);
    // One positive id in any of the three places is enough: 0, 0 and 12 start a conversation,
    // while 0, 0 and 0 leave the NPC silent.
    if (!row || std::max({row->func_id_1, row->func_id_2, row->func_id_3}) <= 0) return;
    *talkingTo = npc;
    // This table has no "task" entry, unlike the one that OpenFunctionMenu builds, because TalkTo
    // is reached only when no task is waiting.
    PlayerController::onCollisionOpen()(Table{{"npc", npc}, {"scene", scene}});
}

// The name is taken out before the listeners are called, so a nested call from one of them finds
// it empty and returns false instead of announcing the end twice. OnBackKey passes the result on
// as its own.
bool NpcIntactUI::StopTalking() {
    const std::string npc = std::exchange(*talkingTo, "");
    if (npc.empty()) return false;
    PlayerController::onCollisionExit()(npc);
    return true;
}

// NPCs with tasks

static std::string GetRole(const SceneObject& npc) {
    const auto* controller = npc.Get<EnemyController>();
    return controller ? controller->Role() : "";
}

// The list names the exceptions, so every other role passes, including "a_enemy", "a_boss" and the
// empty role of an object without an EnemyController.
static bool IsNpcFuncMenu(const SceneObject& npc) {
    const std::string role = GetRole(npc);
    return role != "hanted" && role != "m_enemy" && role != "ghost" && role != "w_boss";
}

// Ids of 0 or less are skipped, so a row without functions would give true; the caller rules that
// out by checking func_id_1 first. An id without a template gives false, which lets the menu open.
static bool IsOnlyHaveDeliveryDart(const MainLandEncounterTemplate& npc) {
    for (const int32_t id : {npc.func_id_1, npc.func_id_2, npc.func_id_3}) {
        if (id <= 0) continue;
        const auto function = FuncTemplateManager::Instance().GetFunc(id);
        if (!function || function->ui_model != "DeliveryDart") return false;
    }
    return true;
}

static void PopTaskIntactMenu(const std::string& taskPath) {
    GlobalMenuManager::Instance()->Open("TaskChase", Table{{"taskid", taskPath}});
}

/// False if the NPC has no functions to show beside its task.
static bool OpenFunctionMenu(const SceneObject& npc, const std::string& taskPath) {
    const std::string scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    const auto row = IsNpcFuncMenu(npc) ? SceneTemplateManager::GetMainLandsNPCData(scene, npc.GetName()) : nullptr;
    if (!row || row->func_id_1 <= 0) return false;
    // With no cart under way the menu would offer nothing but a delivery that cannot be made, so
    // the caller goes straight to the task.
    if (IsOnlyHaveDeliveryDart(*row) && !NpcFunctions::IsCartUnderWay()) return false;
    // "tasks.1203" becomes 1203. If the rest is not a number, the false result makes OnIntactFunc
    // open the task window with the unchanged path.
    const auto taskId = ParseInt32(Replace(taskPath, "tasks.", ""));
    if (!taskId) {
        Debug::LogError("parse taskId fail taskId={0}", taskPath);
        return false;
    }
    const auto task = TaskTemplateManager::Instance().GetTask(*taskId);
    // The path is captured by value because the callback runs when the player picks the task's
    // line, long after this function has returned.
    const ValueFunction openTask = [taskPath](const std::vector<Value>&) {
        PopTaskIntactMenu(taskPath);
        return Value();
    };
    // A task without a template still gets its line, with an empty name, so that it can be opened.
    const Table taskLine{{"taskName", task ? task->task_name : ""}, {"callback", openTask}};
    GlobalMenuManager::Instance()->Open("NpcFuncMenu",
                                        Table{{"npc", npc.GetName()}, {"scene", scene}, {"task", taskLine}});
    return true;
}

/// The path of the main task that can be accepted or handed in here; empty if there is none.
static std::string FindWaitingTask(const SceneObject& npc) {
    const auto* mark = npc.GetBelow<NpcTaskDataLookup>();
    const std::string path = mark ? mark->DefaultDataID() : "";
    if (path.empty() || !mark->IsMainTask() || mark->IsRunning()) return "";
    // A missing state counts as "acceptable", so a task is held back only if the data says
    // "unacceptable" outright.
    return Dot::String(path + ".state", GetPlayerData(), "acceptable") == "unacceptable" ? "" : path;
}

void NpcIntactUI::OnIntactFunc(const OnInteractEvent& evt) {
    // Players are left to OnImmediatelyIntactFunc.
    if (!evt.interactable || evt.interactable->Get<PlayerController>()) return;
    SceneObject& npc = *evt.interactable;
    // Ends the former greeting, too.
    StopTalking();
    PostAudioMessage(npc);
    const std::string taskPath = FindWaitingTask(npc);
    if (taskPath.empty()) PopFuncitonIntactMenu(npc);
    else if (!OpenFunctionMenu(npc, taskPath)) PopTaskIntactMenu(taskPath);
}

// Monsters of the excluded roles and NPCs without a model return before the stored name is
// touched. The name is kept because OnIntactOverFunc ignores its event and needs it to end the
// same greeting.
void NpcIntactUI::PostAudioMessage(const SceneObject& npc) {
    const auto* controller = npc.Get<EnemyController>();
    if (!IsNpcFuncMenu(npc) || !controller || !controller->Model()) return;
    mCurrentCharacterAudioName = controller->Model()->audioName;
    if (!mCurrentCharacterAudioName.empty())
        CorvaneAudio::PostCharacterAnimation(mCurrentCharacterAudioName, kGreeting, true);
}

void NpcIntactUI::OnIntactOverFunc(const InteractOverEvent&) {
    if (!mCurrentCharacterAudioName.empty())
        CorvaneAudio::PostCharacterAnimation(mCurrentCharacterAudioName, kGreeting, false);
}

// Monsters

bool NpcIntactUI::IsLevelOk(int32_t level) {
    return BalanceResourceUtil::GetUserLevel() >= level;
}

/// Tells the player if the level is too low.
static bool MayFight() {
    // Without a row for the activity there is no limit. With a level of 30, a player at 30 may
    // fight, and one at 29 gets the message with 30 filled in.
    const auto activity = EventTemplateManager::Instance().GetSpecialActivity(kWorldBossActivity);
    if (!activity || NpcIntactUI::IsLevelOk(activity->level)) return true;
    ShowMessage(kLevelTooLow, {{"0", activity->level}});
    return false;
}

// The answer may come much later, so the monster is held by a Ref and not by a bare pointer;
// AttackNpc does nothing if it receives null.
static void ConfirmAttack(int32_t question, Ref<EnemyController> monster, eBattleType battle) {
    AskToConfirm(question, {}, [monster, battle] { NpcIntactUI::AttackNpc(monster.Get(), battle); });
}

static void MeetGhost(EnemyController* ghost) {
    // The escort check comes first, so a player it stops is not told about the level as well.
    if (AllianceUtil::GetIsInTransferDart("ID_GHOST") || !MayFight()) return;
    if (SceneLogic::IsBusy(ghost->GetName())) ShowMessage(kGhostIsBusy);
    else NpcIntactUI::AttackNpc(ghost, eBattleType::GhostBattle);
}

static void MeetAllianceMonster(EnemyController* monster) {
    if (AllianceUtil::GetIsInTransferDart("ID_ALLIANCE_COPY")) return;
    if (AllianceUtil::GetResidueChallengeNum() < 1) ShowMessage(kNoChallengesLeft);
    else ConfirmAttack(kConfirmAllianceMonster, monster, eBattleType::AllianceCampaignBattle);
}

// The order decides which answer the player gets: a closed fight comes before a dead boss, and a
// dead boss before the player's own revival. A HUD that does not exist counts as a closed fight.
static void MeetWorldBoss(EnemyController* boss) {
    if (AllianceUtil::GetIsInTransferDart("ID_WORLD_BOSS") || !MayFight()) return;
    const UIWorldBoss* hud = UIWorldBoss::Instance();
    if (!hud || !hud->IsWorldBossStart()) ShowMessage(kBossFightIsClosed);
    else if (!WorldBossUtil::IsLive()) ShowMessage(kBossIsDead);
    else if (NpcIntactUI::IsWorldBossNeedRevive()) EventManager::Raise(BossReviveEvent{});
    else NpcIntactUI::AttackNpc(boss, eBattleType::BossBattle);
}

// A role that is not empty can only come from an EnemyController, so the monster is not null in
// any branch that passes it on. All roles not named here, the empty one included, are treated as
// NPCs to talk to.
void NpcIntactUI::PopFuncitonIntactMenu(SceneObject& npc) {
    auto* monster = npc.Get<EnemyController>();
    const std::string role = GetRole(npc);
    if (role == "ghost") return MeetGhost(monster);
    if (role == "a_enemy" || role == "a_boss") return MeetAllianceMonster(monster);
    if (role == "w_boss") return MeetWorldBoss(monster);
    if (role != "hanted" && role != "m_enemy") {
        TalkTo(npc.GetName());
        // Does nothing unless the NPC stands at one of the points of the round.
        StartTask(GotoNextPoint(npc.GetName()));
    } else if (!AllianceUtil::GetIsInTransferDart(role == "hanted" ? "ID_HANT_MONSTER" : "ID_BEAT_MONSTER")) {
        ConfirmAttack(kConfirmMonster, monster, eBattleType::HantBattle);
    }
}

// True as long as the time in "rt" lies ahead: with 1000 stored it holds at 999 and ends at 1000.
// Without an entry the 0 means that no revival is needed.
bool NpcIntactUI::IsWorldBossNeedRevive() {
    return Dot::Integer("world_boss.rt", GetPlayerData(), 0) > Time::Now();
}

void NpcIntactUI::AttackNpc(EnemyController* ec, eBattleType battletype) {
    const GameFlowControlManager* flow = GameFlowControlManager::Instance();
    if (!ec || !flow) return;
    // The main land view serves every battle type except the alliance campaign, which replaces it
    // on the next line even if its own view is not active; the result is then null and no attack
    // starts.
    WalkingViewAction* view = flow->GetActiveAction<MainLandViewAction>();
    if (battletype == eBattleType::AllianceCampaignBattle) view = flow->GetActiveAction<CampaignViewAction>();
    if (view) view->AttackEnemyImediatly(*ec, battletype);
}

// The name is taken by value because a coroutine can outlive the caller's argument once it waits.
Task NpcIntactUI::GotoNextPoint(std::string pointName) {
    struct Leg {
        const char* from;
        float restSeconds;
        const char* to;
    };
    // The legs form a closed loop, A to B to D to C and back to A. The rest is taken at the start
    // of a leg: 30 seconds at A, 10 at D, none at B and C. Each call covers one leg; meeting the
    // NPC at its end starts the next.
    static constexpr Leg kRound[] = {{"NPCSpawns_A", 30, "NPCSpawns_B"},
                                     {"NPCSpawns_B", 0, "NPCSpawns_D"},
                                     {"NPCSpawns_D", 10, "NPCSpawns_C"},
                                     {"NPCSpawns_C", 0, "NPCSpawns_A"}};
    const Leg* leg = std::ranges::find(kRound, pointName, &Leg::from);
    if (leg == std::end(kRound)) co_return;

    const SceneObject* player = PlayerManager::LocalPlayerGameObject();
    auto* moves = player ? player->GetBelow<MoveController>() : nullptr;
    if (moves && leg->restSeconds > 0) {
        moves->TransitionTo(CombatantMoveState::kIdle);
        co_await Seconds(leg->restSeconds);
    }
    // Read after the rest, so the path belongs to the scene the player is in by then.
    const std::string scene = SceneLogicManager::CurrentSceneLogic().CurrentSceneName;
    WorldMapPathManager::Instance().StartPathFindToNpc(scene, scene, leg->to);
}

// Other players

static Value ReadPlayer(int64_t uid, std::string_view field) {
    // The field brings its own leading dot: uid 42 with ".state.F" reads
    // "mainlands.pl.42.state.F", while an empty field gives the player's whole record.
    return Dot::Find(Format("mainlands.pl.{0}{1}", uid, field), GetPlayerData());
}

// A missing value is logged and still returned, and the callers then fall back to false or 0.
static Value ReadState(int64_t uid, const std::string& field, const std::string& complaint) {
    Value value = ReadPlayer(uid, ".state." + field);
    if (value.IsNone()) Debug::LogError("{0}", complaint);
    return value;
}

bool NpcIntactUI::GetIsTargetInFightState(int64_t uid) {
    return Dot::Bool("", ReadState(uid, "F", "when intact search data dartState state fail"), false);
}

bool NpcIntactUI::GetIsTargetInDartState(int64_t uid) {
    const int32_t state = Dot::Integer("", ReadState(uid, "TOR", "when intact search data dartState state fail"), 0);
    // Both ends count, so the check relies on the transfer states lying side by side in
    // eDartState.
    return state >= int32_t(eDartState::Transfer_Tian) && state <= int32_t(eDartState::Transfer_Huang);
}

bool NpcIntactUI::GetIsRedName(int64_t uid) {
    return Dot::Bool("", ReadState(uid, "R", "searchdata redname fail uid=" + ToText(uid)), false);
}

// Level and alliance are checked before the question, so that the player is not asked about an
// attack that would be refused.
static void OfferRedNameAttack(int64_t uid) {
    const int32_t neededLevel = AllianceEscort::Instance().DartConfig->AttackRedNameLevelLimit;
    if (!NpcIntactUI::IsLevelOk(neededLevel)) return ShowMessage(kLevelTooLowForRedNames, {{"0", neededLevel}});
    const Value player = ReadPlayer(uid, "");
    // An "aid" below 1 means no alliance, which makes the second lookup needless.
    if (Dot::Integer("aid", player, 0) >= 1 && AllianceUtil::GetIsInAlliance(uid)) return ShowMessage(kSameAlliance);
    // The name is free text of another player, so it is escaped before it goes into the question.
    // An empty one is logged, but the question is still asked.
    const std::string name = SymbolText::Escape(Dot::String("un", player, ""));
    if (name.empty()) Debug::LogError("searchdata redname playername fail");
    AskToConfirm(kConfirmRedNameAttack, {{"0", name}}, [uid] {
        // The player's own name is checked only on confirmation, since it can turn red while the
        // question is open.
        if (NpcIntactUI::GetIsRedName(AllianceUtil::GetLocalUid())) ShowMessage(kOwnNameIsRed);
        else AllianceEscort::Instance().AttackRedName(uid);
    });
}

void NpcIntactUI::OnImmediatelyIntactFunc(const OnImmediatelyInteractEvent& evt) {
    if (SceneLogicManager::isCampaign()) return;
    // A tap that hits nothing still raises the event, with its PlayerId left at the default.
    if (!evt.interactable) return EventManager::Raise(PlayerSelectedEvent());
    const auto* player = evt.interactable->Get<PlayerController>();
    const UIWorldBoss* boss = UIWorldBoss::Instance();
    if (!player || player->IsLocal() || (boss && boss->IsWorldBossNeedForbiddenPlayerIntact())) return;
    const int64_t uid = player->playerUid();
    // Miners have a player's controller, too.
    if (!PlayerManagerForFilter::Instance().HasPlayer(uid)) return;
    // Comes before the selection event, so a player who is fighting or escorting is never
    // announced as selected.
    if (GetIsTargetInFightState(uid) || GetIsTargetInDartState(uid)) return ShowMessage(kPlayerIsBusy);
    EventManager::Raise(PlayerSelectedEvent{.PlayerId = uid});
    // Opened last, so that the question lies over the popup.
    if (GetIsRedName(uid)) OfferRedNameAttack(uid);
}

// Null if there is no main camera or it lacks the component; both callers then leave the view as
// it is.
static PlayerCameraComponent* FindPlayerCamera() {
    const Camera* camera = Camera::GetMain();
    return camera ? camera->GetSceneObject().Get<PlayerCameraComponent>() : nullptr;
}

void NpcIntactUI::SetCameraNpcDialogueCameraView(SceneObject* target) {
    if (auto* camera = FindPlayerCamera()) camera->EnterNpcCameraMotion(target);
}

void NpcIntactUI::ResetPlayerCameraState() {
    if (auto* camera = FindPlayerCamera()) camera->ResetCameraState();
}

void NPCMeshClick::OnMeshClick(SceneObject&) {
    EventManager::Raise(OnNpcClick{.NpcData = this});
}

}  // namespace game
