/*
 * Maps wire type codes to classes and to functions that make an empty record of them;
 * RegisterSerializable constants fill the table through Add.
 */
#include "realtime/replication/Serializable.h"

#include "core/runtime/Debug.h"

#include <algorithm>
#include <vector>

namespace QZ::Replication {

/// Filled by constants before the program starts, so it outlasts ResetGlobals.
static std::vector<SerializableType>& Types() {
    // Built on first use, so constants in other source files can register in whatever order they
    // are initialized.
    static std::vector<SerializableType> types;
    return types;
}

void SerializableType::Add(const SerializableType& entry) {
    if (Find(entry.code) || Find(*entry.type))
        throw std::logic_error(Debug::Format("Type code {0} or its class is registered twice", int(entry.code)));
    Types().push_back(entry);
}

const SerializableType* SerializableType::Find(TypeCode code) {
    const auto found = std::ranges::find(Types(), code, &SerializableType::code);
    // A later Add may move the entries, so the pointer holds only until then.
    return found != Types().end() ? &*found : nullptr;
}

const SerializableType* SerializableType::Find(const std::type_info& type) {
    const auto found = std::ranges::find_if(Types(), [&](const auto& entry) { return *entry.type == type; });
    return found != Types().end() ? &*found : nullptr;
}

}  // namespace QZ::Replication
