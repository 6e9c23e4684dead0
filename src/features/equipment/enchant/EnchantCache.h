#pragma once

#include "features/equipment/enchant/Enchantment.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

#include <map>

namespace game {

/// The enchant levels that were raised on this client and that the server doesn't know yet. They end with the account.
class EnchantCache {
public:
    static EnchantCache& Instance();

    /// The new levels by inventory id.
    const Table& Levels() const { return levels; }
    /// Raises a piece to a level in the player's data, and takes the gold for it.
    void Raise(const std::string& inventoryId, int32_t toLevel, int32_t cost);
    /// Sends the levels as the request's first parameter. After a failure the player may try again, or give the levels
    /// up and get the gold back. The callback runs when nothing is pending any more, and tells which of the two it was.
    void Save(UIServerRequest& request, const Delegate<void(bool isSaved)>& onSettled);

private:
    void Send();
    void OnResponse(const QZ::Lumox::Response& response);
    void Undo();
    void Settle(bool isSaved);

    Table levels;
    /// As the server knows them, by the piece's path.
    std::map<std::string, Enchantment> saved;
    int32_t spentGold = 0;

    // Of the save under way, which may outlive its screen.
    std::string api, parameter;
    bool isSaving = false;
    Delegate<void(bool)> waiting;
};

}  // namespace game
