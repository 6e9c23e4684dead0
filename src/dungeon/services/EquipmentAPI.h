#pragma once

#include "dungeon/services/CurrentCharacterAPI.h"

#include <vector>

namespace game {
class ItemInstance;
}

namespace QZ::Lumox {

/// The requests for a hero's items. For a hero who isn't the current character they log an error, and their callbacks
/// are never called.
class EquipmentAPI : public CurrentCharacterAPI {
public:
    using CurrentCharacterAPI::CurrentCharacterAPI;

    /// The callback gets the character's gold.
    void Sell(int32_t characterId, const std::vector<std::shared_ptr<game::ItemInstance>>& items,
              const Action<eResponseCode, int32_t>& callback);
    /// Saves the items. The callback gets the server's record, if it sent one.
    void Update(int32_t characterId, const Table& itemRecord, const CodeHandler& callback, bool force);
    /// The callback gets the number of slots and the hard currency.
    void BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback);
};

}  // namespace QZ::Lumox
