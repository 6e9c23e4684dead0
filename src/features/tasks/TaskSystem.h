#pragma once

#include "gamedata/templates/progress/TaskTemplateManager.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {
class Response;
}

namespace game {

/// The values of target_parameter_1 for tasks with a special action.
ENUM(eTaskSpecialType, NONE = 0, FINISH_CAMPAIGN, ALLIACE_DONATE, SPECIAL_ACTIVITY, WORLD_CHAT, UNKNOWN5, ARENA, TRIALS,
     BUY_GOLD, ROB, GAMBLE, YABIAO, UlTIMATE, HANT, LADDER, UNKNOWN15, BUY_VIGOR, BUY_ITEM, PVP,
     CHALLENGE_CAMPAIGN = 20)

/// Reads the player's tasks, and starts the action that continues a task. The tasks are stored by the server; in the
/// player's data, each is at "tasks." and its id.
namespace TaskSystem {

inline constexpr char PENDING[] = "pending";
inline constexpr char ACCEPTABLE[] = "acceptable";
/// The player's level is too low.
inline constexpr char UNACCEPTABLE[] = "unacceptable";
inline constexpr char RUNNING[] = "running";
/// The reward can be claimed.
inline constexpr char FINISHED[] = "finished";
/// The reward has been claimed.
inline constexpr char COMPLETED[] = "completed";
inline constexpr char ABANDON[] = "abandon";

inline constexpr char TASK_TAIL[] = "ID_TASK";
/// The time-limited activity that multiplies the rewards of hunts.
inline constexpr int32_t HANT_ACTIVITY_ID = 1010;
/// The order of the types in the tracker.
inline constexpr std::array TaskOrder{eTaskType::Main,   eTaskType::Transfer, eTaskType::Hant,
                                      eTaskType::Normal, eTaskType::Branch,   eTaskType::None};

struct MainTaskNpc {
    std::string task_id;
    std::string scene_id;
    std::string npc_id;
};

// Questions

/// The text id of the type's name.
std::string GetTaskTypeString(eTaskType type);
/// Returns "1001" for "tasks.1001".
std::string GetIdOfPath(std::string_view dataID);
/// Logs an error and returns an empty state if the player doesn't have the task.
std::string GetState(const std::string& taskId);
/// True for the states "finished" and "completed".
bool IsDone(std::string_view state);
bool GetIsFinished(const std::string& taskId);
/// The ids of the tasks of this type in the table at a path. Without a state: acceptable, running and finished ones.
std::vector<std::string> FindTasks(std::string_view path, eTaskType type, std::string_view state = "");
std::optional<MainTaskNpc> GetMainTaskNpc();

/// These three only check daily tasks.
int32_t GetCompleteTaskNum();
bool GetHasCanReceiveTask();
bool GetTaskAllCompleted();
/// True while the mine's computing-power buff lasts.
bool GetIsActiveGainBuff();

// Rewards and replies

float GetTaskRewardMultiple(int32_t taskId);
/// Needs the player's level from before the task was handed in, since the reward may have raised it.
void ShowTaskRewardsMessage(int32_t taskId, int32_t level);
/// Merges a successful reply of the TaskManager, and returns true. A fatal error ends the session; others are logged
/// with the prefix, and shown to the player. Set tellsPlayer to false for automatic requests.
bool MergeReply(const QZ::Lumox::Response& response, std::string_view errorPrefix, bool tellsPlayer = true);
/// If a running daily task requires a message in this channel, reports it as done. Only the world channel (1) counts.
void RequestChatTaskFinish(int32_t channel);

// Actions

void ProcessTask(const std::string& taskId, std::string_view state);
void ProcessTaskRunning(const std::string& taskId);
void ProcessTaskFinished(const std::string& taskId);
void ProcessTaskUnAcceptable(const std::string& taskId);
// These two start a task's special action: for the tasks of the mine, and for those with an eTaskSpecialType.
void ProcessSpecialActionJQ(const std::string& taskId);
void ProcessSpecialActionTaskRunning(const std::string& taskId);
/// Continues the player's current hunt. Without one, leads the player to the given task's NPC.
void ProcessNormalHant(const std::string& taskId);

void StartTaskAcceptNpcPathFinding(const std::string& taskId);
void StartTaskCommitNpcPathFinding(const std::string& taskId);
void StartTaskAttackNpcPathFinding(const std::string& taskId);
void StartTaskCampaignFinding(const std::string& taskId, bool isMainCampaign);

}  // namespace TaskSystem

}  // namespace game
