#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests about the player's miners.
class JQminerAPI : public MiningAPI {
public:
    void RequestGlobalPowerAndDiamondPrice(const DataHandler& done);
    void RequestLevelUp(int32_t mid, const DataHandler& done);
    void RequestGradeUp(int32_t mid, const DataHandler& done);
    /// Charges the gear of all miners.
    void RequireOnceCharge(const DataHandler& done);
    void RequestEquipmentCharge(int32_t mid, const std::string& name, const DataHandler& done);
    void RequestBuyMiner(const DataHandler& done);
    /// A mid of 0 asks for the fee of charging everything.
    void RequestChargeFee(const DataHandler& done, int32_t mid, const std::string& name);
    /// The guide's free miner.
    void RequestGuideBuyMiner(const DataHandler& done);
    void RequestAMinerInfor(int32_t mid, const DataHandler& done);
    void RequestAllMinersInfo(const DataHandler& done);
    void RequestAddMinerLife(int32_t mid, const DataHandler& done);

private:
    static ErrorFilter ChargeFilter();
    static ErrorFilter EmptyTextFilter() { return Refuse({{"", ""}}); }
};

}  // namespace game
