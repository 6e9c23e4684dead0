#pragma once

#include "mining/coins/JQDorinApi.h"
#include "playerdata/tree/IDataLookup.h"
#include "service/Manager.h"

namespace game {

struct JQMinerData;

/// Sums up the miners at work for JQUGoldModel whenever the roads or the miners change, and follows the gold balance:
/// what a miner unloads is added at once, and the server books it every few minutes.
class JQUGoldLogic : public QZ::Lumox::SubSystem, public IDataLookup {
    MANAGER(JQUGoldLogic, QZ::Lumox::SubSystem)
public:
    static JQUGoldLogic& GetInstance() { return Instance(); }

    void Open();
    void RefreshGoldCell();
    /// The miner's gold a second.
    static float GetGold(const JQMinerData& miner);
    /// Shows a bubble with the whole gold that the miner has dug since its last one.
    void GoldCoin(int32_t minerId);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    Task SynchServerGold();
    void OnGoldBooked(const Value& result);
    /// Adds a bubble's gold to the shown balance; the server's next reply has the true one.
    void OnFadeOutGoldNum(int32_t amount);

    JQDorinApi api;
    TaskHandle _cSynchServerGold;
    bool _isInOtherMine = false;
};

}  // namespace game
