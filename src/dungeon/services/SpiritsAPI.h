#pragma once

#include "service/LumoxAPI.h"

#include <memory>
#include <vector>

namespace game {
class SpiritInstance;
}

namespace QZ::Lumox {

/// The requests for a hero's spirits. Each acts only on the current character; for another one it logs an error and
/// its callback is never called.
class SpiritsAPI : public LumoxAPI {
public:
    using LumoxAPI::LumoxAPI;
    using Spirit = std::shared_ptr<game::SpiritInstance>;
    /// Gets the new spirit, or null, and the character's gold.
    using SpiritHandler = Action<eResponseCode, Spirit, int32_t>;

    void PowerUp(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& sacrifices,
                 const SpiritHandler& callback);
    void Evolve(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& ingredients,
                const SpiritHandler& callback);
    /// The callback gets the character's gold.
    void Sell(int32_t characterId, const std::vector<Spirit>& spirits, const Action<eResponseCode, int32_t>& callback);
    /// The callback gets the server's record.
    void Update(int32_t characterId, const Table& spiritRecord, const Action<eResponseCode, const Value&>& callback,
                bool force);
    /// The callback gets the number of slots and the hard currency.
    void BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback);
};

}  // namespace QZ::Lumox
