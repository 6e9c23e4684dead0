#pragma once

#include "mining/MiningAPI.h"

#include <string>

namespace game {

/// The requests for bets. The handler is called once, also after a refusal; not at all if the request isn't sent
/// because an equal one waits.
class JQBallQuizAPI : public MiningAPI {
public:
    void RequireBallBetting(int32_t matchId, const std::string& side, int32_t amount, const std::string& password,
                            const DataHandler& done);
    void RequireGetReward(int32_t matchId, const DataHandler& done);
    // Requests whose result is a list.
    void RequireMyBettingList(const AnyResultHandler& done) { GetList("/footballlottery/getMyLotteryList", done); }
    void RequireBallQuizList(const AnyResultHandler& done) { GetList("/footballlottery/getBettingLotteryList", done); }

private:
    void GetList(std::string_view path, const AnyResultHandler& done);
};

}  // namespace game
