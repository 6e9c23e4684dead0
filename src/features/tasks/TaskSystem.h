#pragma once

#include "gamedata/templates/TaskTemplateManager.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace QZ::Lumox {
class Response;
}

namespace game {

/// What target_parameter_1 of a task with a special action means.
ENUM(eTaskSpecialType, NONE = 0, FINISH_CAMPAIGN, ALLIACE_DONATE, SPECIAL_ACTIVITY, WORLD_CHAT, UNKNOWN5, ARENA, TRIALS,
     BUY_GOLD, ROB, GAMBLE, YABIAO, UlTIMATE, HANT, LADDER, UNKNOWN15, BUY_VIGOR, BUY_ITEM, PVP,
     CHALLENGE_CAMPAIGN = 20)

/// Answers questions about the player's tasks, and turns a task into the action that takes it further. The server keeps
/// all tasks; they stand in the player's data under "tasks." and their id.
namespace TaskSystem {

inline constexpr char PENDING[] = "pending";
inline constexpr char ACCEPTABLE[] = "acceptable";
/// The player's level is too low.
inline constexpr char UNACCEPTABLE[] = "unacceptable";
inline constexpr char RUNNING[] = "running";
/// The reward waits.
inline constexpr char FINISHED[] = "finished";
/// The reward has been claimed.
inline constexpr char COMPLETED[] = "completed";
inline constexpr char ABANDON[] = "abandon";

inline constexpr char TASK_TAIL[] = "ID_TASK";
/// The time-limited activity that multiplies the rewards of hunts.
inline constexpr int32_t HANT_ACTIVITY_ID = 1010;
/// The order in which the tracker lists them.
inline constexpr std::array TaskOrder{eTaskType::Main,   eTaskType::Transfer, eTaskType::Hant,
                                      eTaskType::Normal, eTaskType::Branch,   eTaskType::None};

struct TaskNpc {
    std::string scene_id;
    std::string npc_id;
};
struct MainTaskNpc : TaskNpc {
    std::string task_id;
};

// Questions

/// The id of the type's name.
std::string GetTaskTypeString(eTaskType type);
/// "1001" for "tasks.1001".
std::string GetIdOfPath(std::string_view dataID);
/// Empty, with an error, for a task that the player doesn't have.
std::string GetState(const std::string& taskId);
/// True for "finished" and "completed".
bool IsDone(std::string_view state);
bool GetIsFinished(const std::string& taskId);
/// The ids of the tasks in the table at a path. Without a state, those that are acceptable, running or finished.
std::vector<std::string> FindTasks(std::string_view path, eTaskType type, std::string_view state = "");
/// Who takes the task back once it has been accepted, and else who gives it.
TaskNpc GetNpc(const TaskTemplate& task, std::string_view state);
std::optional<MainTaskNpc> GetMainTaskNpc();

/// These three look at the daily tasks.
int32_t GetCompleteTaskNum();
bool GetHasCanReceiveTask();
bool GetTaskAllCompleted();
/// True while the mine's computing-power buff lasts.
bool GetIsActiveGainBuff();

// Rewards and replies

float GetTaskRewardMultiple(int32_t taskId);
/// At the level that the player had when the task was handed in: the reward may have raised it since.
void ShowTaskRewardsMessage(int32_t taskId, int32_t level);
/// Merges a successful reply of the TaskManager. A failure ends the session if it is fatal, and is else logged behind
/// the prefix and shown to the player. tellsPlayer is false for requests that no player has made.
bool MergeReply(const QZ::Lumox::Response& response, std::string_view errorPrefix, bool tellsPlayer = true);
/// Reports the running daily task that asks for a message in the world channel (1).
void RequestChatTaskFinish(int32_t channel);

// Actions

void ProcessTask(const std::string& taskId, std::string_view state);
void ProcessTaskRunning(const std::string& taskId);
void ProcessTaskFinished(const std::string& taskId);
void ProcessTaskUnAcceptable(const std::string& taskId);
/// The special actions of the mine's tasks, and those of an eTaskSpecialType.
void ProcessSpecialActionJQ(const std::string& taskId);
void ProcessSpecialActionTaskRunning(const std::string& taskId);
/// Goes on with the player's hunt; without one, leads to the NPC of the given task.
void ProcessNormalHant(const std::string& taskId);

void TravelToNpc(const std::string& scene, const std::string& npc);
void StartTaskAcceptNpcPathFinding(const std::string& taskId);
void StartTaskCommitNpcPathFinding(const std::string& taskId);
void StartTaskAttackNpcPathFinding(const std::string& taskId);
void StartTaskCampaignFinding(const std::string& taskId, bool isMainCampaign);

}  // namespace TaskSystem

}  // namespace game
