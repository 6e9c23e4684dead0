#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/base/maths/Maths.h"

#include <map>

namespace QZ {
class BitStream;
}

namespace game {

class Controller;

/// Changes of the attack slots around a character, as its owner sends them to the other players.
class SlotAttributionList {
public:
    struct SlotInfo {
        /// The first of the attacker's slots, or -1 once they are released.
        int32_t slotStartIndex = -1;
        /// The number of slots; ignored for a release.
        int32_t size = -1;
    };
    using Attributions = std::map<Ref<Controller>, SlotInfo>;

    Attributions SlotAttributions;

    /// Destroyed attackers aren't sent. Those without a replication view are sent with an empty id. The reader skips
    /// these, and characters that don't exist on its client.
    void Serialize(QZ::BitStream& stream);
};

/// Where an attacker stands.
struct SlotData {
    Ref<Controller> Attacker;
    /// Relative to the attacked character, in world axes.
    Vec3 PositionFromPlayer{0};
};

}  // namespace game
