#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/base/Enum.h"

#include <map>
#include <string>

namespace game {

ENUM(eConditionMessage, None = 0, GetGuideComplete, GetLevel, GetItemNum, GetTaskProgress, GetFocusView,
     GetCurrentScene, GetPartnerNum, EquipLoad, PartnerLoad, PartnerLoadNum, GetResValue, TotalMinerNum, UnloadMinerNum,
     TaskReceiveNum)

ENUM(eExecuteMessage, None = 0, OpenView, CloseView, ViewForbidOther, Monolog, TouchMengBan, ForbidOther, WaitTime,
     GamePause, WaitProgress, ForceForbid, TestDorin, SetGuideBuyMiner, SetNodeCompleted, SetNodeOnceUndone)

/// Connects the node guide with the handlers of its conditions and commands. A handler may answer at once or later; the
/// answer goes to the last caller that dispatched the same kind.
class NodeMessageManager {
public:
    using Callback = Delegate<void(const std::string& parameter)>;
    /// Returns the current value as text, which the node compares with its required value.
    using Answer = Delegate<std::string(const std::string& parameter)>;
    using ConditionReceipt = Delegate<void(bool isSucess, const std::string& answer)>;
    using ExecuteReceipt = Delegate<void(bool isSucess)>;

    static constexpr char Fail[] = "0";
    static constexpr char Sucess[] = "1";

    static NodeMessageManager& GetInstance();

    /// Shows the guide's first coin in the mine. False if the mine isn't on the screen.
    Delegate<bool(double amount)> showTestDorin;

    /// Answers a condition at once. The feature that knows the value calls this when the hub starts (see HubStart).
    void SetAnswer(eConditionMessage cmd, const Answer& getAnswer);
    void AddCondition(eConditionMessage cmd, const Callback& callback) { dicConditionNotify[cmd].Add(callback); }
    void RemoveCondition(eConditionMessage cmd, const Callback& callback) { dicConditionNotify[cmd].Remove(callback); }
    void AddConditionReceipt(eConditionMessage cmd, const ConditionReceipt& act) { dicConditionReceipt[cmd] = act; }
    /// Fails at once if there is no handler for this kind, or the handler throws.
    void DispatchCondition(eConditionMessage cmd, const std::string& parameter, const ConditionReceipt& receipt);
    void DispatchConditionReceipt(eConditionMessage cmd, const std::string& answer) {
        dicConditionReceipt[cmd](true, answer);
    }

    void AddExecute(eExecuteMessage cmd, const Callback& callback) { dicExecuteNotify[cmd].Add(callback); }
    void RemoveExecute(eExecuteMessage cmd, const Callback& callback) { dicExecuteNotify[cmd].Remove(callback); }
    void AddExecuteReceipt(eExecuteMessage cmd, const ExecuteReceipt& act) { dicExecuteReceipt[cmd] = act; }
    /// Fails if the handler throws. Without a handler for this kind, there is never an answer.
    void DispatchExecute(eExecuteMessage cmd, const std::string& parameter, const ExecuteReceipt& result);
    void DispatchExecuteReceipt(eExecuteMessage cmd, bool isSucess) { dicExecuteReceipt[cmd](isSucess); }

private:
    std::map<eConditionMessage, Callback> dicConditionNotify;
    std::map<eConditionMessage, ConditionReceipt> dicConditionReceipt;
    std::map<eExecuteMessage, Callback> dicExecuteNotify;
    std::map<eExecuteMessage, ExecuteReceipt> dicExecuteReceipt;
};

/// Parses a number of the node table. Throws std::invalid_argument, which fails the condition or command.
int32_t RequireInt(std::string_view text);
double RequireNumber(std::string_view text);

}  // namespace game
