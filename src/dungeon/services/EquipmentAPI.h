#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <vector>

namespace game {
class ItemInstance;
}

namespace QZ::Lumox {

/// The requests for a hero's items. Each acts only on the current character; for another one it logs an error and its
/// callback is never called.
class EquipmentAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;

    /// The callback gets the character's gold.
    void Sell(int32_t characterId, const std::vector<std::shared_ptr<game::ItemInstance>>& items,
              const Action<eResponseCode, int32_t>& callback);
    /// The callback gets the server's record.
    void Update(int32_t characterId, const Table& itemRecord, const Action<eResponseCode, const Value&>& callback,
                bool force);
    /// The callback gets the number of slots and the hard currency.
    void BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback);
};

}  // namespace QZ::Lumox
