/*
 * Encodes and decodes a command with the same code, so the order of the calls is the wire format
 * for both directions.
 */
#include "realtime/replication/Command.h"

#include "core/bytes/BitStream.h"
#include "core/runtime/Debug.h"

namespace QZ::Replication {

void Command::Serialize(BitStream& stream) {
    stream.ResetBoolFlag();
    auto code = static_cast<uint8_t>(kind);
    stream.Serialize(code);
    // When decoding, code now holds the received kind, which picks the fields below.
    kind = Kind(code);

    switch (kind) {
        case Kind::ViewUpdate:
            stream.SerializeUInt24(view.n);
            stream.SerializeBytes(state);
            return;
        case Kind::Rpc:
        case Kind::ViewRpc:
            stream.Serialize(name);
            if (kind == Kind::ViewRpc) stream.Serialize(view);
            stream.Serialize(nextId);
            SerializeVarAgs(stream, arguments);
            return;
    }
    throw std::invalid_argument(Debug::Format("Unknow command {0}", code));
}

}  // namespace QZ::Replication
