/*
 * Posts task requests to the hub's API. Send puts the action into the path and the task's id into
 * the data, and the callback gets the reply.
 */
#include "features/tasks/TaskManager.h"

#include "engine/base/Describe.h"
#include "service/EndPoint.h"
#include "service/Hub.h"

namespace QZ::Lumox {

DESCRIBE_MEMBERS(TaskManager)

void TaskManager::RequestChatTaskFinish(int32_t taskId, const Callback& callback) {
    Send("finish/talkInWorld", ToText(taskId), callback);
}

// Concerns no single task, so it doesn't use Send, which adds a task_id.
void TaskManager::ActivateComputeBuff(const Callback& callback) {
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    endPoint.Service(endPoint.Post("/miner/activateComputeBuff"), callback);
}

void TaskManager::Send(const std::string& action, const std::string& taskId, const Callback& callback) {
    EndPoint& endPoint = Hub::Instance().ApiEndPoint();
    auto request = endPoint.Post("/kqrtasks/" + action);
    request->AddData("task_id", taskId);
    endPoint.Service(std::move(request), callback);
}

}  // namespace QZ::Lumox
