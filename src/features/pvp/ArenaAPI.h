/*
 * Maps each arena action to its server path and parameters, and hands the reply to the caller's
 * handler.
 */
#pragma once

#include "service/PaidAPI.h"

namespace game {

class ArenaAPI : public QZ::Lumox::PaidAPI {
public:
    void GetInfo(const DataHandler& handler) { Post("/arena/getInfo", {}, handler); }
    // Uses the plain Post; ArenaManager holds back further challenges with its isChallenging flag
    // until the reply arrives.
    void StartChallenge(int64_t uid, int32_t rank, const DataHandler& handler) {
        Post("/arena/startChallenge", {{"rank", rank}, {"uid", uid}}, handler);
    }
    void RefreshChallenge(const DataHandler& handler) { PostOnce("/arena/refreshChallenge", {}, handler); }
    void SaveTeam(int64_t battleRating, const DataHandler& handler) {
        PostQuietly("/arena/saveTeam", {{"battleRating", battleRating}}, handler);
    }
    void RefreshCooldown(const DataHandler& handler) { PostOnce("/arena/refreshCooldown", {}, handler); }
    void BuyChallengeTimes(const DataHandler& handler) { PostOnce("/arena/buyChallengeTimes", {}, handler); }
};

}  // namespace game
