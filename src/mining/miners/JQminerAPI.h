#pragma once

#include "mining/MiningAPI.h"

namespace game {

/// The requests for the player's miners.
class JQminerAPI : public MiningAPI {
public:
    void RequestGlobalPowerAndDiamondPrice(const DataHandler& done);
    void RequestLevelUp(int32_t mid, const DataHandler& done);
    void RequestGradeUp(int32_t mid, const DataHandler& done);
    /// Charges the gear of all miners.
    void RequireOnceCharge(const DataHandler& done);
    void RequestEquipmentCharge(int32_t mid, const std::string& name, const DataHandler& done);
    void RequestBuyMiner(const DataHandler& done);
    /// If mid is 0, requests the fee for charging all gear.
    void RequestChargeFee(const DataHandler& done, int32_t mid, const std::string& name);
    /// Requests the free miner from the guide.
    void RequestGuideBuyMiner(const DataHandler& done);
    void RequestAMinerInfor(int32_t mid, const DataHandler& done);
    void RequestAllMinersInfo(const DataHandler& done);
    void RequestAddMinerLife(int32_t mid, const DataHandler& done);

private:
    static ErrorFilter ChargeFilter();
    static ErrorFilter EmptyTextFilter() { return Refuse({{"", ""}}); }
};

}  // namespace game
