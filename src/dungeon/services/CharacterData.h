#pragma once

#include "core/Names.h"
#include "engine/base/Value.h"

#include <optional>
#include <string>

namespace QZ::Lumox {

/// A dungeon hero as the server sends it.
class CharacterData {
public:
    /// Without a "characterId", only the id is set, to -1.
    explicit CharacterData(const Value& data);

    /// Negative for no character.
    int32_t Id = -1;
    /// "" for none.
    std::string PortraitId;
    List Inventory;
    /// The record's entries by their names.
    Table Properties;
    /// None if the server sent no "stats".
    std::optional<Table> Equipment;
    std::optional<Table> Spirits;
    std::optional<Table> General;
    /// Includes the regenerated fraction of the next point.
    float FractionalStamina = 0;
    int32_t MaxStamina = 0;
    /// The server's time of the last update of the stamina.
    int32_t LastStaminaTick = 0;
    int32_t CreatedOn = 0;
    int32_t LastDungeonCompleted = 0;

    int32_t Gold() const { return _gold; }
    /// Raises GoldChangedEvent if the value has changed.
    void SetGold(int32_t gold);

    // Both first add what has regenerated since the last call.
    int32_t Stamina();
    float NormalizedStamina();

private:
    int32_t _gold = 0;
};

}  // namespace QZ::Lumox
