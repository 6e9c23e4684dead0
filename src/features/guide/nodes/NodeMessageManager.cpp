/*
 * Routes each condition or command of the node guide to the handler of its kind, and the answer
 * back to the caller's receipt. A dispatch stores the receipt and then calls the handler, which
 * answers through DispatchConditionReceipt or DispatchExecuteReceipt. An exception from the
 * handler, such as one from RequireInt or RequireNumber, is logged and answered as a failure.
 */
#include "features/guide/nodes/NodeMessageManager.h"

#include "core/runtime/Debug.h"
#include "engine/base/Global.h"
#include "features/guide/MengBanController.h"

#include <cmath>

namespace game {

using namespace QZ;

NodeMessageManager& NodeMessageManager::GetInstance() {
    static Global<NodeMessageManager> bus;
    return *bus;
}

void NodeMessageManager::SetAnswer(eConditionMessage cmd, const Answer& getAnswer) {
    // Assigns instead of adding, so this replaces an earlier answer for the kind, and also
    // callbacks from AddCondition.
    dicConditionNotify[cmd] = [this, cmd, getAnswer](const std::string& parameter) {
        DispatchConditionReceipt(cmd, getAnswer(parameter));
    };
}

void NodeMessageManager::DispatchCondition(eConditionMessage cmd, const std::string& parameter,
                                           const ConditionReceipt& receipt) {
    // Must come before the handler runs, since one made by SetAnswer answers within the call,
    // through this stored receipt.
    AddConditionReceipt(cmd, receipt);
    try {
        if (cmd == eConditionMessage::None) receipt(true, "");
        else if (!dicConditionNotify[cmd]) receipt(false, "");
        else dicConditionNotify[cmd](parameter);
    } catch (const std::exception& error) {
        Debug::LogError("DispatchCondition {0} failed: {1}", ToText(cmd), error.what());
        receipt(false, "");
    }
}

void NodeMessageManager::DispatchExecute(eExecuteMessage cmd, const std::string& parameter,
                                         const ExecuteReceipt& result) {
    // Prevents the player from pressing something between two commands.
    MengBanController::BlockInput(0.5f);
    AddExecuteReceipt(cmd, result);
    try {
        dicExecuteNotify[cmd](parameter);
    } catch (const std::exception& error) {
        Debug::LogError("DispatchExecute {0} failed: {1}", ToText(cmd), error.what());
        result(false);
    }
}

static std::invalid_argument NotANumber(std::string_view text) {
    return std::invalid_argument("not a number: " + std::string(text));
}

int32_t RequireInt(std::string_view text) {
    const auto number = ParseInt32(text);
    if (!number) throw NotANumber(text);
    return *number;
}

double RequireNumber(std::string_view text) {
    const auto number = ParseDouble(text);
    // Text that parses to an infinity or NaN is refused like text that doesn't parse.
    if (!number || !std::isfinite(*number)) throw NotANumber(text);
    return *number;
}

}  // namespace game
