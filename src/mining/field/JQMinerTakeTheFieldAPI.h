#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests about the roads of a mine.
class JQMinerTakeTheFieldAPI : public MiningAPI {
public:
    void RequestMinerEntering(int32_t mid, int32_t roadNum, int32_t pos, const DataHandler& done) {
        Post("/miner/minerEntering", {{"mid", mid}, {"roadNumber", roadNum}, {"position", pos}}, done);
    }
    void RequestMinerLeaving(int32_t roadNum, int32_t pos, const DataHandler& done) {
        Post("/miner/minerLeaving", {{"roadNumber", roadNum}, {"position", pos}}, done);
    }
    void RequestVisitPlayerMine(int64_t uid, const DataHandler& done) {
        Post("/Miner/visitPlayerMine", {{"tuid", uid}}, done);
    }
};

}  // namespace game
