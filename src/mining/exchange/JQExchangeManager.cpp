#include "mining/exchange/JQExchangeManager.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"
#include "mining/MineUtil.h"
#include "mining/MiningAPI.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(JQExchangeManager)

namespace {

// The defaults mean that there are no working hours.
int32_t GetStartHour() {
    return MineUtil::Truncate(MineUtil::GetConfig("startWorkTime", 24));
}

int32_t GetOffHour() {
    return MineUtil::Truncate(MineUtil::GetConfig("offWorkTime", 0));
}

ExchangeState ParseState(const std::string& text) {
    if (text == "reject") return ExchangeState::reject;
    if (text == "deal") return ExchangeState::deal;
    if (text == "processing") return ExchangeState::processing;
    return text == "cancel" ? ExchangeState::cancel : ExchangeState::init;
}

}  // namespace

bool JQExchangeManager::IsWorkTimeOrNot() {
    const int hour = Time::LocalNow().Hour();
    return GetStartHour() <= hour && hour < GetOffHour();
}

std::string JQExchangeManager::FormatWorkTime(const std::string& textId) {
    return Localizer::Format(textId, GetStartHour(), GetOffHour());
}

void JQExchangeManager::SendExchangeMsg(double amount, const std::string& password, const Done& done) {
    Api.RequireExchange(amount, password, MiningAPI::MergeReply(done));
}

void JQExchangeManager::CountExport() {
    if (ApplyCount > 0) --ApplyCount;
}

void JQExchangeManager::SendExchangeHistoryMsg(int32_t index, const Done& done) {
    Api.RequireExchangeHistory(index, [this, done](const Value& result) {
        InitExchange(result);
        MiningAPI::MergeReply(done)(result);
    });
}

void JQExchangeManager::InitExchange(const Value& result) {
    ExchangeDataList.clear();
    for (const Value& order : Dot::Array("dorinorders", result)) {
        ExchangeDataList.push_back({
            .id = Dot::String("id", order, ""),
            .address = Dot::String("address", order, ""),
            .state = ParseState(Dot::String("state", order, "")),
            .amount = Dot::Double("amount", order, 0),
            .inittime = Dot::String("inittime", order, ""),
            .processtime = Dot::String("processtime", order, ""),
            .dealtime = Dot::String("dealtime", order, ""),
            .comment = Dot::String("comment", order, ""),
        });
    }
}

void JQExchangeManager::SendExchangeCount(const Done& done) {
    Api.RequireApplyCount([this, done](const Value& result) {
        ApplyCount = Dot::Integer("dorinorderCount", result, 0);
        done(bool(result));
    });
}

void JQExchangeManager::SendReject(const std::string& id, const std::string& password, const Done& done) {
    Api.RequireReject(id, password, [done](const Value& result) { done(bool(result)); });
}

void JQExchangeManager::Disconnect(bool) {
    State = Lumox::SubSystemState::Disconnected;
    ApplyCount = 0;
    ExchangeDataList.clear();
}

}  // namespace game
