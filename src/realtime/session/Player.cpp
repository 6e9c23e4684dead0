/*
 * Reads a player from a roster record and merges later ones into it.
 */
#include "realtime/session/Player.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"

namespace QZ::Lumox {

// Index stays 0, so IsHost holds until the position is set.
Player::Player(const Value& record) : UserId(Dot::Find("uid", record)), PlayerId(Dot::UInteger("id", record, 0)) {
    Update(record);
}

void Player::Update(const Value& record) {
    // The present attributes are the fallback.
    Attributes = Dot::Object("attributes", record, Attributes);
}

std::string Player::ToString() const {
    return Debug::Format("[Player: Id={0}, ConnId={1}, Index={2}, Attributes={3}]", UserId.ToString(), PlayerId, Index,
                         Attributes);
}

}  // namespace QZ::Lumox
