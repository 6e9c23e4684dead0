#pragma once

#include "service/Manager.h"
#include "service/Response.h"

namespace QZ::Lumox {

/// The requests that change a task. The manager stores no tasks and shows no spinner: callers merge the reply.
class TaskManager : public Manager {
    MANAGER(TaskManager, Manager)
public:
    using Callback = Action<Response&>;

    void RequestAccept(const std::string& taskId, const Callback& callback) { Send("accept", taskId, callback); }
    void RequestFinish(const std::string& taskId, const Callback& callback) { Send("finish", taskId, callback); }
    /// Claims the reward.
    void RequestComplete(const std::string& taskId, const Callback& callback) { Send("complete", taskId, callback); }
    /// Claims the reward of a task in the mine.
    void RequestCompleteHM(const std::string& taskId, const Callback& callback) {
        Send("completeHM", taskId, callback);
    }
    void RequestGiveUp(const std::string& taskId, const Callback& callback) { Send("giveup", taskId, callback); }
    void RequestChatTaskFinish(int32_t taskId, const Callback& callback = {});
    /// Starts the mine's computing-power buff.
    void ActivateComputeBuff(const Callback& callback);

private:
    void Send(const std::string& action, const std::string& taskId, const Callback& callback);
};

}  // namespace QZ::Lumox
