#pragma once

#include "dungeon/services/CurrentCharacterAPI.h"

#include <vector>

namespace game {
class SpiritInstance;
}

namespace QZ::Lumox {

/// The requests for a hero's spirits. For a hero who isn't the current character they log an error, and their callbacks
/// are never called.
class SpiritsAPI : public CurrentCharacterAPI {
public:
    using CurrentCharacterAPI::CurrentCharacterAPI;
    using Spirit = std::shared_ptr<game::SpiritInstance>;
    /// Gets the new spirit, or null, and the character's gold.
    using SpiritHandler = Action<eResponseCode, Spirit, int32_t>;

    void PowerUp(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& sacrifices,
                 const SpiritHandler& callback);
    void Evolve(int32_t characterId, const Spirit& spirit, const std::vector<Spirit>& ingredients,
                const SpiritHandler& callback);
    /// The callback gets the character's gold.
    void Sell(int32_t characterId, const std::vector<Spirit>& spirits, const Action<eResponseCode, int32_t>& callback);
    /// Saves the spirits. The callback gets the server's record, if it sent one.
    void Update(int32_t characterId, const Table& spiritRecord, const CodeHandler& callback, bool force);
    /// The callback gets the number of slots and the hard currency.
    void BuySlots(int32_t characterId, const Action<eResponseCode, int32_t, int32_t>& callback);

private:
    void Change(std::string_view path, const Table& fields, const Character& character, const SpiritHandler& callback);
};

}  // namespace QZ::Lumox
