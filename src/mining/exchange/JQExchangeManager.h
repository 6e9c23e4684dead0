#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "engine/frame/Task.h"
#include "mining/exchange/JQExchangeAPI.h"
#include "service/Manager.h"
#include "shell/events/GameEvent.h"

#include <string>
#include <vector>

namespace game {

/// Spelt as the server does.
ENUM(ExchangeState, init = 0, reject, deal, processing, cancel)

/// An order to export coins to the player's bank card.
struct JQExchangeData {
    std::string id;
    std::string address;
    ExchangeState state = ExchangeState::init;
    float amount = 0;
    // The times are texts of the server.
    std::string inittime;
    std::string processtime;
    std::string dealtime;
    /// The operator's remark.
    std::string comment;
};

/// The server has accepted the cancellation of an order.
struct CancelExchangeEven : GameEvent {
    std::string C_Id;
};

/// Exports of coins, and the hours in which the operator works on them.
class JQExchangeManager : public QZ::Lumox::SubSystem {
    MANAGER(JQExchangeManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// The exports that the server still allows; 0 until SendExchangeCount has succeeded.
    int32_t ApplyCount = 0;

    /// By the server's clock in the player's time zone. Hours over midnight are never open.
    static bool IsWorkTimeOrNot();
    /// The text with the first hour as {0} and the closing hour as {1}.
    static std::string FormatWorkTime(const std::string& textId);

    void SendExchangeMsg(float amount, const std::string& password, const Done& done);
    /// Lowers ApplyCount after an export, ahead of the server's next word.
    void CountExport();
    /// A failure leaves the list empty.
    void SendExchangeHistoryMsg(int32_t index, const Done& done);
    void SendExchangeCount(const Done& done);
    void SendReject(const std::string& id, const std::string& password, const Done& done);
    const std::vector<JQExchangeData>& GetList() const { return ExchangeDataList; }

    void Disconnect(bool isLogout) override;

private:
    void InitExchange(const Value& result);

    JQExchangeAPI Api;
    std::vector<JQExchangeData> ExchangeDataList;
};

}  // namespace game
