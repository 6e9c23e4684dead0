#pragma once

#include "playerdata/widgets/DataLookup.h"
#include "shell/events/GameEvent.h"

namespace game {

struct VIPLevelChangedEvent : GameEvent {
    int32_t VipLevel = 0;
};

/// Bound to the player's VIP level. Stores the level in the local user, and raises VIPLevelChangedEvent.
class VIPLevelDataLookup : public DataLookup {
    DESCRIBE(VIPLevelDataLookup, DataLookup)
public:
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
