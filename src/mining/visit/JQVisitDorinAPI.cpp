/*
 * Sends the requests about thefts, and gives the known refusals of a theft their own messages.
 */
#include "mining/visit/JQVisitDorinAPI.h"

namespace game {

void JQVisitDorinAPI::RequestStealMiner(int64_t tuid, int32_t did, const DataHandler& done,
                                        const QZ::Action<>& onCollected) {
    // Each row pairs a server error with the id of its message. The odd spelling belongs to the
    // server's texts and has to stay. Just the row for a coin that has been received also carries
    // onCollected.
    const auto filter = Refuse({
        {"stealMine:already steal", "ID_System_HasReceiveDR"},
        {"stealMine:targetPlayer level not enough", "ID_System_NewPalyerProtect"},
        {"stealMine:targetPlayer has been protect by sheield", "ID_System_HasMiner"},
        {"stealMine:produce hs been steal MaxTime", "ID_System_MaxStolen"},
        {"stealMine:produce hs been received", "ID_System_HasReceiveDR", onCollected},
        {"stealMine:produce hs been protected", "ID_System_ProtectingDR"},
        {"stealMine:no produce info", "ID_System_NoProduInfo"},
        {"collectDiamond:diamond has been resLimit", "ID_System_limitCurrency"},
    });
    PostOnce("/miner/stealMine", {{"tuid", tuid}, {"did", did}}, done, filter);
}

void JQVisitDorinAPI::RequestStealMinerHistory(int64_t lastTime, const DataHandler& done) {
    Post("/miner/getStealMineHistory", {{"lastTime", lastTime}}, done);
}

}  // namespace game
