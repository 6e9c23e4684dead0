#pragma once

#include "engine/frame/Task.h"
#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for exports of coins. Each calls its handler once: with none after any refusal.
class JQExchangeAPI : public MiningAPI {
public:
    void RequireExchange(float count, const std::string& password, const DataHandler& done);
    void RequireExchangeHistory(int32_t index, const DataHandler& done);
    void RequireApplyCount(const DataHandler& done);
    void RequireReject(const std::string& id, const std::string& password, const DataHandler& done);
};

}  // namespace game
