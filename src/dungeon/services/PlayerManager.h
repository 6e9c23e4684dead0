#pragma once

#include "content/data/Data.h"
#include "dungeon/services/CodeAPI.h"
#include "service/Manager.h"

#include <optional>

namespace QZ::Lumox {

/// The requests for the account.
class PlayerAPI : public CodeAPI {
public:
    using CodeAPI::CodeAPI;

    /// The callback gets the error, "" on success, and the result.
    void Get(const Callback& callback);
    void BuyCharacterSlot(const CodeHandler& callback);
    void SetDataVersion(const std::string& versionId);
};

struct PlayerData {};

/// Sums up the statistics of the dungeon levels that the player has finished since the start, saves them on the device,
/// and reports changes of the account's hard currency.
class PlayerManager : public Manager {
    MANAGER(PlayerManager, Manager)
public:
    Action<const PlayerData&> OnReceivedPlayerData;
    Action<int32_t> OnHardCurrencyChange;

    /// Adds the level's statistics, and stores the level for the server. Does nothing for an empty table.
    void CompleteLevel(const std::string& levelName, const Table& stats);
    void SetStats(const Table& stats);
    /// 0 if the statistic was never recorded.
    int32_t GetStat(const std::string& stat) const;

    /// Reads "hardCurrency" from a reply, if it has that.
    void UpdateHardCurrencyFromResponse(const Value& data);
    void UpdateHardCurrency(int32_t newCurrencyValue) { OnHardCurrencyChange(newCurrencyValue); }
    /// Reads "characterSlots" from a reply, if it has that.
    void UpdateCharacterSlotsFromData(const Value& data);
    void BuyCharacterSlot(const Action<bool>& isSuccessful);
    void GetPlayerData();
    /// Tells the server which version of the game data a developer has chosen.
    void InitDataVersion();

    void Initialize(const Config& config) override;

private:
    std::optional<PlayerAPI> _api;
    Data _data{Id::Offline};
};

}  // namespace QZ::Lumox
