#pragma once

#include "service/LumoxAPI.h"
#include "service/Manager.h"

#include <optional>

namespace QZ::Lumox {

/// The requests for the account.
class PlayerAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

    /// Both callbacks get the error, "" on success, and the result.
    void Get(const Callback& callback);
    void BuyCharacterSlot(const Callback& callback);
    void SetDataVersion(const std::string& versionId);
};

struct PlayerData {};

/// Adds up the statistics of dungeon levels on the device, and passes on the account's hard currency.
class PlayerManager : public Manager {
    MANAGER(PlayerManager, Manager)
public:
    Action<const PlayerData&> OnReceivedPlayerData;
    Action<int32_t> OnHardCurrencyChange;

    /// Adds the level's statistics and queues them for the server. An empty table does nothing.
    void CompleteLevel(const std::string& levelName, const Table& stats);
    void SetStats(const Table& stats);
    /// 0 for one that was never recorded.
    int32_t GetStat(const std::string& stat) const;

    /// Takes "hardCurrency" from a reply, if the reply has it.
    void UpdateHardCurrencyFromResponse(const Value& data);
    void UpdateHardCurrency(int32_t newCurrencyValue) { OnHardCurrencyChange(newCurrencyValue); }
    /// Takes "characterSlots" from a reply, if the reply has it.
    void UpdateCharacterSlotsFromData(const Value& data);
    void BuyCharacterSlot(const Action<bool>& isSuccessful);
    void GetPlayerData();
    /// Tells the server which version of the game data a developer has chosen.
    void InitDataVersion();

    void Initialize(const Config& config) override;

private:
    std::optional<PlayerAPI> _api;
};

}  // namespace QZ::Lumox
