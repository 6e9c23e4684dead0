#include "mining/betting/JQBallQuizAPI.h"

#include "service/EndPoint.h"

namespace game {

void JQBallQuizAPI::RequireBallBetting(int32_t matchId, const std::string& side, int32_t amount,
                                       const std::string& password, const DataHandler& done) {
    const ErrorFilter refuse = RefuseByCode({
        {"invalid amount", "ID_System_CheckUSDT"},
        {"passcode wrong", "ID_System_ErrorCode"},
        {"not in bet time", "ID_System_NotyetOpen"},
        {"insufficient DORIN", "ID_System_CheckUSDT"},
        TimedOut(),
    });
    const Table fields{{"matchId", matchId}, {"betResult", side}, {"amount", amount}, {"passCode", password}};
    PostAndAnswer("/footballlottery/bet", fields, done, refuse);
}

void JQBallQuizAPI::RequireGetReward(int32_t matchId, const DataHandler& done) {
    const ErrorFilter refuse = RefuseByCode({
        {"not in GetRewardTime", "ID_System_Review"},
        {"already got", "ID_System_Received"},
        {"no win_amount", "ID_System_UnableClaim"},
        TimedOut(),
    });
    PostAndAnswer("/footballlottery/getReward", {{"matchId", matchId}}, done, refuse);
}

void JQBallQuizAPI::GetList(std::string_view path, const AnyResultHandler& done) {
    SendForAnyResult(GetEndPoint().Get(path), done, RefuseByCode({TimedOut()}));
}

}  // namespace game
