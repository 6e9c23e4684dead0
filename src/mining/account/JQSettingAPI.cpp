#include "mining/account/JQSettingAPI.h"

#include "service/EndPoint.h"

namespace game {

void JQSettingAPI::ModifyTradePassword(const std::string& state, const std::string& rcode,
                                       const std::string& oldPassword, const std::string& password,
                                       const AnyResultHandler& done) {
    auto request = GetEndPoint().Post("/miner/modifyTradePass");
    request->AddData(Table{{"state", state}, {"rcode", rcode}, {"oldpass", oldPassword}, {"pass", password}});
    SendForAnyResult(std::move(request), done);
}

void JQSettingAPI::SetWalletAddress(const std::string& address, const DataHandler& done) {
    Post("/miner/setWalletAddress", {{"address", address}}, done);
}

void JQSettingAPI::SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                                 const DataHandler& done) {
    Post("/miner/setBankAccount", {{"cardName", name}, {"cardNum", account}, {"cardBank", bank}}, done);
}

}  // namespace game
