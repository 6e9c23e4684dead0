/*
 * Writes a dictionary as a flat argument list of alternating keys and values, and rebuilds it from
 * such a list, refusing unpaired or repeated keys.
 */
#include "realtime/replication/RPCDictionary.h"

#include "core/bytes/BitStream.h"

namespace QZ::Replication {

static const RegisterSerializable<RPCDictionary> wireType(TypeCode::RPCDictionary);

void RPCDictionary::Serialize(BitStream& stream) {
    // The reader goes by the argument list's own count instead.
    auto count = static_cast<int32_t>(dictionary->size());
    stream.Serialize(count);

    RpcArguments items;
    if (stream.isWriting()) {
        // Two arguments for each entry set the size limit: 127 entries make 254 arguments, but 128
        // make 256, and SerializeVarAgs throws above 255.
        for (const auto& [key, value] : *dictionary) items.insert(items.end(), {key, value});
        return SerializeVarAgs(stream, items);
    }

    SerializeVarAgs(stream, items);
    if (items.size() % 2 != 0) throw std::invalid_argument("An RPCDictionary has a key without a value");
    for (size_t i = 0; i < items.size(); i += 2) {
        const std::string& key = items[i].Get<std::string>();
        const bool isNew = dictionary->emplace(key, items[i + 1]).second;
        if (!isNew) throw std::invalid_argument("An RPCDictionary has this key twice: " + key);
    }
}

}  // namespace QZ::Replication
