#include "mining/exchange/JQExchangeAPI.h"

#include "engine/base/text/Text.h"

namespace game {

/// The server sends the times at which exports are possible as a list: "invalidDate,[9,18]".
static std::string MakeTimesReadable(const std::string& error) {
    const std::string code = "invalidDate,";
    if (!error.starts_with(code)) return error;
    const std::string times = Replace(Replace(error.substr(code.size()), "[", ""), "]", "");
    return code + Replace(times, ",", "，");
}

void JQExchangeAPI::RequireExchange(double count, const std::string& password, const DataHandler& done) {
    const ErrorFilter refuse = RefuseByCode({
        {"dorinLimit", "ID_System_MinExchangeLimit"},
        {"passErr", "ID_System_ErrorCode"},
        {"invalidDate", "ID_System_ApplyTime"},
        {"notSet", "ID_System_NotSetPw"},
        {"monthLimit", "ID_System_ApplyTimesLimit"},
        {"passLocked", "ID_Message_PwLock"},
        {"serviceBusy", "ID_System_ServerBusy"},
        TimedOut(),
    });
    PostAndAnswer("/miner/exportDorin", {{"count", count}, {"password", password}}, done,
                  [refuse](const std::string& error) { return refuse(MakeTimesReadable(error)); });
}

void JQExchangeAPI::RequireExchangeHistory(int32_t index, const DataHandler& done) {
    Post("/miner/exportDorinHistory", {{"index", index}}, done, AndAnswer(RefuseByCode({TimedOut()}), done));
}

void JQExchangeAPI::RequireApplyCount(const DataHandler& done) {
    Post("/miner/getExportTimes", {}, done, AndAnswer(RefuseByCode({TimedOut()}), done));
}

void JQExchangeAPI::RequireReject(const std::string& id, const std::string& password, const DataHandler& done) {
    const ErrorFilter refuse = RefuseByCode({
        {"passErr", "ID_System_ErrorCode"},
        {"passLocked", "ID_Message_PwLock"},
        {"failed", "ID_System_Resolving"},
        TimedOut(),
    });
    PostAndAnswer("/miner/cancelDorinOrder", {{"password", password}, {"orderId", id}}, done, refuse);
}

}  // namespace game
