#pragma once

#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for the trade password and the bank card.
class JQSettingAPI : public MiningAPI {
public:
    void ModifyTradePassword(const std::string& state, const std::string& rcode, const std::string& oldPassword,
                             const std::string& password, const AnyResultHandler& done);
    void SetWalletAddress(const std::string& address, const DataHandler& done);
    void SetBankAcount(const std::string& name, const std::string& account, const std::string& bank,
                       const DataHandler& done);
};

}  // namespace game
