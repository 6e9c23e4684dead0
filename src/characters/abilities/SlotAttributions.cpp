/*
 * Sends a map of attackers and their slots through one routine that both writes and reads a bit
 * stream. Attackers travel as view ids, which the reader resolves back to its own Controllers.
 * Read entries are merged into what the map already holds.
 */
#include "characters/abilities/SlotAttributions.h"

#include "characters/control/Controller.h"
#include "realtime/Replication.h"

#include <stdexcept>

namespace game {

static const RegisterSerializable<SlotAttributionList> wireType(TypeCode::SlotAttributionList);

void SlotAttributionList::Serialize(QZ::BitStream& stream) {
    // Has to come before the count is taken: the count would otherwise include entries without an
    // attacker, and the loop below dereferences the attacker.
    if (stream.isWriting()) std::erase_if(SlotAttributions, [](const auto& entry) { return !entry.first; });
    auto count = static_cast<int32_t>(SlotAttributions.size());
    stream.Serialize(count);
    if (stream.isWriting()) {
        for (auto& [attacker, info] : SlotAttributions) {
            ViewId id = Replication::GetViewId(&attacker->GetSceneObject());
            stream.Serialize(id);
            stream.Serialize(info.slotStartIndex);
            stream.Serialize(info.size);
        }
        return;
    }
    for (int32_t i = 0; i < count; ++i) {
        // The count comes from a peer, so the list grows only as far as the packet's bytes go.
        if (!stream.DataAvailable()) throw std::out_of_range("A SlotAttributionList is longer than its packet");
        ViewId id;
        SlotInfo info;
        stream.Serialize(id);
        stream.Serialize(info.slotStartIndex);
        stream.Serialize(info.size);
        // All three fields are read before the lookup, so a skipped entry still leaves the stream
        // at the start of the next one.
        SceneObject* object = Replication::GetObject(id);
        if (auto* attacker = object ? object->Get<Controller>() : nullptr) SlotAttributions[attacker] = info;
    }
}

}  // namespace game
