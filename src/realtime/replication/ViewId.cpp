/*
 * Puts an id on the wire and into log text; reading clears s, which would otherwise keep the
 * target's old value.
 */
#include "realtime/replication/ViewId.h"

#include "core/bytes/BitStream.h"
#include "core/runtime/Debug.h"

namespace QZ::Replication {

void ViewId::Serialize(BitStream& stream) {
    stream.Serialize(p);
    stream.SerializeUInt24(n);
    if (stream.isReading()) s = false;
}

std::string ViewId::ToString() const {
    return Debug::Format("[ViewId] p:{0}, n:{1}", p, n);
}

}  // namespace QZ::Replication
