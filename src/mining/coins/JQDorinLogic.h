#pragma once

#include "mining/coins/JQDorinApi.h"
#include "mining/coins/JQDorinEvent.h"
#include "playerdata/tree/IDataLookup.h"
#include "service/Manager.h"

namespace game {

/// Keeps the list of coins in the mine up to date, and collects in batches the coins that the player touches.
class JQDorinLogic : public QZ::Lumox::SubSystem, public IDataLookup {
    MANAGER(JQDorinLogic, QZ::Lumox::SubSystem)
public:
    static JQDorinLogic& GetInstance() { return Instance(); }

    /// Requests the coins now and then periodically, and collects touched coins, until Close or the end of the session.
    void Open();
    void Close();
    void GetCoin();

    void Initialize(const QZ::Lumox::Config& config) override;
    void Connect() override;
    void Disconnect(bool isLogout) override;
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    Task CheckCoin();
    Task SendTouchCoin();
    void PushTouchCoin(int32_t coinId);
    /// Empties the queue and returns the coins from it that still exist.
    std::vector<int32_t> PullArrayTouchCoin();
    void Collect(const std::vector<int32_t>& coinIds);

    void OnTouchCoin(int32_t cellId, int32_t coinId, bool isGuideCoin);
    void RefreshCoin(const std::vector<DorinCoinData>& coins);
    void OnUpdateLessCoinNum();

    JQDorinApi api;
    bool _isSendingCoin = false;
    bool _isCheckingCoin = false;
    TaskHandle _cCheckCoin;
    TaskHandle _cSendTouchCoin;
    /// The ids of touched coins that weren't sent yet, in the order of the touches.
    std::vector<int32_t> listTouchCoin;
};

}  // namespace game
