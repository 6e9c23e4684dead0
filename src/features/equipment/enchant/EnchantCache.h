#pragma once

#include "features/equipment/enchant/Enchantment.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

#include <map>

namespace game {

/// Enchant levels that the player has bought, but that the server hasn't accepted yet. Destroyed when the session ends.
class EnchantCache {
public:
    /// The message about levels that the server hasn't accepted.
    static constexpr int32_t kNotSaved = 902079;

    static EnchantCache& Instance();

    /// The new levels that aren't on their way to the server, by inventory id.
    const Table& Levels() const { return raised.levels; }
    /// Sets a piece's level in the player's data, and subtracts the price from the player's gold.
    void Raise(const std::string& inventoryId, int32_t toLevel, int32_t cost);
    /// Sends the levels as the request's first parameter. If that fails, the player can try again, or revert the levels
    /// and get the gold back. The callback runs when either has happened, but not after the session has ended.
    void Save(UIServerRequest& request, const Delegate<void(bool isSaved)>& onSettled);

private:
    struct Changes {
        /// The new levels, by inventory id.
        Table levels;
        /// The values before the changes, by the piece's path.
        std::map<std::string, Enchantment> saved;
        int64_t spentGold = 0;
    };

    void SetGold(double gold);
    /// False if the server has sent another amount since the last SetGold().
    bool IsGoldUnchanged() const;

    void Send();
    void OnResponse(const QZ::Lumox::Response& response);
    void OnSaved();
    void OnRefused();
    void Undo();
    void Settle(bool isSaved);

    Changes raised;
    /// Those in the current request.
    Changes sent;
    double shownGold = 0;

    // For the current request, which continues even if the screen is closed.
    std::string api, parameter;
    bool isSending = false;
    Delegate<void(bool)> waiting;
};

}  // namespace game
