#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests for the roads of a mine. An identical request isn't sent again before the first has its reply.
class JQMinerTakeTheFieldAPI : public MiningAPI {
public:
    void RequestMinerEntering(int32_t mid, int32_t roadNum, int32_t pos, const DataHandler& done) {
        PostOnce("/miner/minerEntering", {{"mid", mid}, {"roadNumber", roadNum}, {"position", pos}}, done);
    }
    void RequestMinerLeaving(int32_t roadNum, int32_t pos, const DataHandler& done) {
        PostOnce("/miner/minerLeaving", {{"roadNumber", roadNum}, {"position", pos}}, done);
    }
    void RequestVisitPlayerMine(int64_t uid, const DataHandler& done) {
        PostOnce("/Miner/visitPlayerMine", {{"tuid", uid}}, done);
    }
};

}  // namespace game
