/*
 * Turns a task into the player's next step: a walk to an NPC, a screen, or a message. ProcessTask
 * chooses by the task's state, ProcessTaskRunning by its target type, and the two special action
 * functions by the number in target_parameter_1. Task ids are passed along rather than templates,
 * so the functions look the template up again and handle an unknown id themselves. None of them
 * writes to the tasks in the player's data. What they do leave behind are static values that the
 * chapter and friends screens use.
 */
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "features/alliance/AllianceEscort.h"
#include "features/alliance/AllianceUtil.h"
#include "features/alliance/data/AllianceDart.h"
#include "features/campaigns/mainline/ChapterHudController.h"
#include "features/campaigns/mainline/ChapterItemTemplate.h"
#include "features/friends/FriendHudController.h"
#include "features/tasks/TaskSystem.h"
#include "gamedata/Messages.h"
#include "gamedata/PlayerData.h"
#include "gamedata/templates/progress/FuncTemplateManager.h"
#include "gamedata/templates/world/SceneTemplateManager.h"
#include "scenes/SceneLogic.h"
#include "scenes/city/CityViewLogic.h"
#include "scenes/paths/WorldMapPathManager.h"
#include "scenes/streaming/HudLoadManager.h"
#include "ui/common/util/OpenGuarded.h"
#include "ui/framework/menus/GlobalMenuManager.h"
#include "ui/framework/stack/UIStack.h"

namespace game::TaskSystem {

using namespace QZ;

static constexpr int32_t kTowerFunction = 10015;
static constexpr int32_t kArenaFunction = 10018;
static constexpr int32_t kLadderFunction = 10031;

static std::shared_ptr<const TaskTemplate> GetTask(const std::string& taskId) {
    return TaskTemplateManager::Instance().GetTask(taskId);
}

static void CloseView(const std::string& viewName) {
    GlobalMenuManager::Instance()->CloseMenu(viewName);
}

// The order matters: DartData is only read once the player is known to be in a transfer.
static bool IsEscortUnderWay() {
    return AllianceUtil::IsInTransferDart() &&
           AllianceEscort::Instance().DartData->State == eAllianceDartCurrentState::Transfering;
}

// The way to an NPC

static void TravelToTaskNpc(const std::string& taskId, std::string TaskTemplate::* scene,
                            std::string TaskTemplate::* npc) {
    if (taskId.empty()) return;
    const auto task = GetTask(taskId);
    if (!task) return Debug::LogWarning("No such task in table!!!");
    // Leaves before the screen is closed, so a task without an NPC keeps the player where they
    // are.
    if (((*task).*npc).empty()) return;
    // It would hide the walk, and the talk at its end.
    CloseView("NormalTaskView");
    WorldMapPathManager::Instance().TravelToNpc((*task).*scene, (*task).*npc);
}

void StartTaskAcceptNpcPathFinding(const std::string& taskId) {
    TravelToTaskNpc(taskId, &TaskTemplate::scene_id, &TaskTemplate::npc_id);
}

void StartTaskCommitNpcPathFinding(const std::string& taskId) {
    TravelToTaskNpc(taskId, &TaskTemplate::commit_scene_id, &TaskTemplate::commit_npc_id);
}

// For these targets, parameter 1 is a scene and parameter 2 an NPC. Other targets use parameter 1
// for a campaign id or an action number, so call this only for tasks whose target is an NPC.
void StartTaskAttackNpcPathFinding(const std::string& taskId) {
    TravelToTaskNpc(taskId, &TaskTemplate::target_parameter_1, &TaskTemplate::target_parameter_2);
}

// By the task's state

void ProcessTask(const std::string& taskId, std::string_view state) {
    // States without a branch, such as "pending", "completed" and "abandon", do nothing. The state
    // comes from the caller and isn't compared with the player's data, which lets
    // ProcessNormalHant pass one of its own choice.
    if (state == ACCEPTABLE) StartTaskAcceptNpcPathFinding(taskId);
    else if (state == RUNNING) ProcessTaskRunning(taskId);
    else if (state == FINISHED) ProcessTaskFinished(taskId);
    else if (state == UNACCEPTABLE) ProcessTaskUnAcceptable(taskId);
}

void ProcessTaskRunning(const std::string& taskId) {
    const auto task = GetTask(taskId);
    if (!task) return Debug::LogError("taskTpl is null for taskid:{0}", taskId);
    using enum eTaskTargetType;
    switch (task->target_type) {
        case FinishCampaign: return StartTaskCampaignFinding(taskId, true);
        case ChallengeCampaign: return StartTaskCampaignFinding(taskId, false);
        case PlayerLevel: return OpenView("ZVDungeonView");
        case TowerLevel: return FuncTemplateManager::OpenFunc(kTowerFunction);
        case SpecialAction: return ProcessSpecialActionJQ(taskId);
        case Hant:
        case BeatMonster: return StartTaskAttackNpcPathFinding(taskId);
        case Tian:
        case Di:
        case Xuan:
        // These four targets can only be pursued during an escort. Without one, the player gets a
        // message instead of a walk.
        case Huang: return IsEscortUnderWay() ? StartTaskAttackNpcPathFinding(taskId) : ShowMessage(902122);
        case DoubleHit:
        case PartnerCollect: return OpenView("SmallPartnerView");
        case EnchantLevel: return OpenView("NewBB_Strech", "NewEnchant_Stretch");
        case RefineLevel: return OpenView("NewBB_Strech", "NewRefine_Stretch");
        default: return;
    }
}

void ProcessTaskFinished(const std::string& taskId) {
    const auto task = GetTask(taskId);
    if (!task) return;
    // "Branch" and "Normal" are page names that the task screen selects in SetMenuData. Rewards of
    // these two types are claimed there; tasks of the other types are handed in at their commit
    // NPC.
    if (task->task_type == eTaskType::Branch) return OpenView("NormalTaskView", "Branch");
    if (task->task_type != eTaskType::Normal) return StartTaskCommitNpcPathFinding(taskId);
    IgnoreSecondTap();
    OpenView("NormalTaskView", "Normal");
}

void ProcessTaskUnAcceptable(const std::string& taskId) {
    const auto task = GetTask(taskId);
    if (!task) return;
    // A main task above the player's level leads to the campaigns. For other types there is only a
    // warning in the log.
    if (task->task_type == eTaskType::Main) return OpenView("CampaignView");
    Debug::LogWarning("Not deal Unaccept task for TaskType {0}", int32_t(task->task_type));
}

// By the task's target

void StartTaskCampaignFinding(const std::string& taskId, bool isMainCampaign) {
    if (!isMainCampaign) return OpenView("ZVChallengeDungeonView");
    const auto task = GetTask(taskId);
    if (!task) return;
    const std::string& campaignId = task->target_parameter_1;
    // Checked before anything is stored, so a refused campaign leaves sOpenCampaignID as it was.
    if (!ChapterItemTemplate::GetChapterIsPassByCampaignId(campaignId)) return ShowMessage(901090);
    const auto campaign = SceneTemplateManager::Instance().GetOrvikMainCampaignTplById(campaignId);
    if (!campaign) return;
    // The view's parameter carries only the chapter. The campaign within it goes through this
    // static value, which therefore has to be set before the view opens. An id that isn't a number
    // becomes 0.
    ChapterHudController::sOpenCampaignID() = ParseInt32(campaignId).value_or(0);
    OpenView("ZVChapterView", campaign->ChapterId);
}

// Empty both for an unknown task and for a parameter that isn't a number. ProcessSpecialActionJQ
// then stops; ProcessSpecialActionTaskRunning continues with 0, which is NONE.
static std::optional<int32_t> GetSpecialAction(const std::string& taskId) {
    const auto task = GetTask(taskId);
    return task ? ParseInt32(task->target_parameter_1) : std::nullopt;
}

/// If the player comes from the mine's tasks, they open again when the friends screen closes.
static void GoToFriends() {
    // Must be read before CloseView, after which the menu would no longer count as open.
    const UIController* mineTasks = GlobalMenuManager::Instance()->GetMenu("JQTaskUI");
    const bool comesFromMine = mineTasks && mineTasks->IsOpen();
    CloseView("JQTaskUI");
    OpenView("FriendHud");
    // Assigned on every visit, not only when true, so that a value from an earlier visit doesn't
    // linger.
    FriendHudController::IsOpenByTask() = comesFromMine;
}

static void GoToMine() {
    CloseView("JQTaskUI");
    CloseView("NormalTaskView");
    HudLoadManager::UseSubstitutes(false);
}

void ProcessSpecialActionJQ(const std::string& taskId) {
    const auto action = GetSpecialAction(taskId);
    if (!action) return;
    // Number 4 equals WORLD_CHAT and opens the chat in both special action functions. The numbers
    // from 100 on have no name in eTaskSpecialType.
    switch (*action) {
        case 4: return OpenView("ChatHudView");
        case 100:
        case 101: return GoToMine();
        case 102:
        case 103: return GoToFriends();
        case 104: return OpenView("JQMinerUI");
        case 105: return OpenView("JQInviteView");
        // Unlike 102 and 103, this neither closes the mine's tasks nor sets IsOpenByTask.
        case 106: return OpenView("FriendHud");
        default: return Debug::LogError("not support for taskspecialtype:{0}", *action);
    }
}

static void GoToPort() {
    const auto enterCity = [] {
        // The level is read inside the callback, not when the task is tapped. A missing port
        // counts as level 0, and then only the city is requested.
        if (Dot::Integer("buildings.port.level", GetPlayerData(), 0) > 0) GlobalMenuManager::PushCache("PortView");
        CityViewLogic::GetInstance().RequestEnterCityView();
    };
    UIStack::Instance()->ShowLoadingScreen(enterCity, true, false, true);
}

void ProcessSpecialActionTaskRunning(const std::string& taskId) {
    constexpr int32_t kDonateTab = 2;
    using enum eTaskSpecialType;
    const auto action = static_cast<eTaskSpecialType>(GetSpecialAction(taskId).value_or(0));
    const bool leavesTaskScreen =
        action == YABIAO || action == UlTIMATE || action == HANT || action == LADDER || action == PVP;
    // SPECIAL_ACTIVITY also starts a walk but isn't in the list: TravelToTaskNpc closes the screen
    // for it, once it has found an NPC.
    if (leavesTaskScreen) CloseView("NormalTaskView");
    switch (action) {
        case FINISH_CAMPAIGN: return GlobalMenuManager::Instance()->Open("ZVDungeonView", {}, true);
        case ALLIACE_DONATE: return AllianceUtil::OpenHud(Table{{"tab", kDonateTab}});
        case SPECIAL_ACTIVITY:
        case YABIAO:
        case UlTIMATE: return StartTaskAcceptNpcPathFinding(taskId);
        case WORLD_CHAT: return OpenView("ChatHudView");
        case ARENA: return FuncTemplateManager::OpenFunc(kArenaFunction);
        case TRIALS: return OpenView("ExpeditionUI");
        case BUY_GOLD: return OpenView("GoldNormalBuy");
        case ROB: return GoToPort();
        case GAMBLE: return OpenView("LotteryView");
        case HANT: return ProcessNormalHant(taskId);
        case LADDER: return FuncTemplateManager::OpenFunc(kLadderFunction);
        case BUY_ITEM: return OpenView("StoreView", "common");
        case CHALLENGE_CAMPAIGN: return OpenView("ZVChallengeDungeonView");
        default: return;
    }
}

void ProcessNormalHant(const std::string& taskId) {
    // The first hunt found decides, whatever its state, and the given taskId is then ignored. A
    // running hunt, for example, goes through ProcessTaskRunning to the NPC in its target
    // parameters.
    for (const auto& [id, task] : Dot::Object("tasks", GetPlayerData())) {
        const bool isHunt = Dot::Integer("task_type", task, 0) == int32_t(eTaskType::Hant);
        if (isHunt) return ProcessTask(std::string(id), Dot::String("state", task, ""));
    }
    // The state is fixed here rather than looked up, so that ProcessTask takes the walk to the NPC
    // where the given task is accepted.
    ProcessTask(taskId, ACCEPTABLE);
}

}  // namespace game::TaskSystem
