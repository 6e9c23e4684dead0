#pragma once

#include "core/runtime/Action.h"
#include "service/Manager.h"

#include <optional>

namespace QZ::Lumox {

// The character id is -1 if the message has none; a missing table is none.

struct GoldChangedData {
    int32_t CharacterId = -1;
    int32_t OriginalGold = -1;
    int32_t NewGold = -1;
};

struct SpiritsChangedData {
    int32_t CharacterId = -1;
    std::optional<Table> NewSpiritsRecord;
    std::optional<Table> NewSpirit;
};

struct InventoryChangedData {
    int32_t CharacterId = -1;
    std::optional<Table> NewInventoryRecord;
    std::optional<Table> NewItem;
};

/// Reports changes of a dungeon hero that the server pushes.
class CharacterNotificationManager : public Manager {
    MANAGER(CharacterNotificationManager, Manager)
public:
    Action<const GoldChangedData&> OnGoldChanged;
    Action<const SpiritsChangedData&> OnSpiritsChanged;
    Action<const InventoryChangedData&> OnInventoryChanged;

    void Async(const std::string& message, const Value& payload) override;
};

/// Ignores the server's messages for this manager.
class TeamManager : public Manager {
    MANAGER(TeamManager, Manager)
};

}  // namespace QZ::Lumox
