#pragma once

#include "mining/coins/JQDorinApi.h"
#include "playerdata/tree/IDataLookup.h"
#include "service/Manager.h"

namespace game {

struct JQMinerData;

/// Updates JQUGoldModel with the totals of the working miners whenever the roads or the miners change. Adds unloaded
/// gold to the shown balance at once, although the server only credits it every few minutes.
class JQUGoldLogic : public QZ::Lumox::SubSystem, public IDataLookup {
    MANAGER(JQUGoldLogic, QZ::Lumox::SubSystem)
public:
    static JQUGoldLogic& GetInstance() { return Instance(); }

    void Open();
    void RefreshGoldCell();
    /// The gold that the miner digs per second.
    static float GetGold(const JQMinerData& miner);
    /// Shows a bubble with the gold that the miner has dug since its last bubble.
    void GoldCoin(int32_t minerId);

    void Initialize(const QZ::Lumox::Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    Task SynchServerGold();
    void OnGoldBooked(const Value& result);
    /// Adds a bubble's gold to the shown balance. The server's next reply corrects it.
    void OnFadeOutGoldNum(int32_t amount);

    JQDorinApi api;
    TaskHandle _cSynchServerGold;
    bool _isInOtherMine = false;
};

}  // namespace game
