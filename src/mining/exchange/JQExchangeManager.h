#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Enum.h"
#include "mining/exchange/JQExchangeAPI.h"
#include "service/Manager.h"
#include "shell/events/GameEvent.h"

#include <string>
#include <vector>

namespace game {

/// The names are the server's.
ENUM(ExchangeState, init = 0, reject, deal, processing, cancel)

/// An order to export coins to the player's bank card.
struct JQExchangeData {
    std::string id;
    std::string address;
    ExchangeState state = ExchangeState::init;
    double amount = 0;
    // The times are texts from the server.
    std::string inittime;
    std::string processtime;
    std::string dealtime;
    /// A comment from the operator.
    std::string comment;
};

/// The server has accepted the cancellation of an export.
struct CancelExchangeEven : GameEvent {
    std::string C_Id;
};

/// Manages exports of coins, and the operator's working hours.
class JQExchangeManager : public QZ::Lumox::SubSystem {
    MANAGER(JQExchangeManager, QZ::Lumox::SubSystem)
public:
    using Done = QZ::Action<bool>;

    /// The number of exports that are still allowed; 0 until SendExchangeCount has succeeded.
    int32_t ApplyCount = 0;

    /// True if the server time, in the player's time zone, is within the working hours. These can't span midnight.
    static bool IsWorkTimeOrNot();
    /// Replaces {0} in the text with the hour at which work starts, and {1} with the hour at which it ends.
    static std::string FormatWorkTime(const std::string& textId);

    /// The amount is a double, since a float would change amounts with more than seven digits.
    void SendExchangeMsg(double amount, const std::string& password, const Done& done);
    /// Decreases ApplyCount after an export, until the server sends the new number.
    void CountExport();
    /// After a failure, the list is empty.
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
