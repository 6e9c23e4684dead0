#pragma once

#include "engine/frame/Task.h"
#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for exporting coins. The handler is always called once, without a table after a refusal.
class JQExchangeAPI : public MiningAPI {
public:
    void RequireExchange(float count, const std::string& password, const DataHandler& done);
    void RequireExchangeHistory(int32_t index, const DataHandler& done);
    void RequireApplyCount(const DataHandler& done);
    void RequireReject(const std::string& id, const std::string& password, const DataHandler& done);
};

}  // namespace game
