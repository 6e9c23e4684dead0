/*
 * Sends the account's security and bank card requests and hands the replies to the caller.
 * Changing the trade password is guarded as a payment step, so that the same step cannot run twice
 * at once.
 */
#include "mining/account/JQSettingAPI.h"

#include "service/EndPoint.h"

namespace game {

void JQSettingAPI::ModifyTradePassword(const std::string& state, const std::string& rcode,
                                       const std::string& oldPassword, const std::string& password,
                                       const AnyResultHandler& done) {
    constexpr char kPath[] = "/miner/modifyTradePass";
    const Table fields{{"state", state}, {"rcode", rcode}, {"oldpass", oldPassword}, {"pass", password}};
    // A second request would send another SMS, or use up the code of the first one.
    const auto step = QZ::Lumox::Payment::Begin(kPath, fields);
    // A step that may not begin is reported like a failed request, so the caller still gets its
    // answer.
    if (!step) return done(std::nullopt);
    auto request = GetEndPoint().Post(kPath);
    request->AddData(fields);
    SendForAnyResult(std::move(request), [step, done](const std::optional<Value>& result) {
        // The step ends before the caller is told, because the callback may start the next one.
        step->End();
        done(result);
    });
}

void JQSettingAPI::SetWalletAddress(const std::string& address, const DataHandler& done) {
    Post("/miner/setWalletAddress", {{"address", address}}, done);
}

void JQSettingAPI::SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                                 const DataHandler& done) {
    PostOnce("/miner/setBankAccount", {{"cardName", name}, {"cardNum", account}, {"cardBank", bank}}, done);
}

}  // namespace game
