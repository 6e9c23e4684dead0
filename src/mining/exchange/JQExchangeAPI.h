#pragma once

#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for exporting coins. The handler is called once, without a table after a refusal; not at all if the
/// request isn't sent because an equal one waits.
class JQExchangeAPI : public MiningAPI {
public:
    void RequireExchange(double count, const std::string& password, const DataHandler& done);
    void RequireExchangeHistory(int32_t index, const DataHandler& done);
    void RequireApplyCount(const DataHandler& done);
    void RequireReject(const std::string& id, const std::string& password, const DataHandler& done);
};

}  // namespace game
