/*
 * Stops a call with too few arguments before MakeRpcHandler's lambda indexes past the vector's
 * end.
 */
#include "realtime/replication/RpcHandler.h"

#include "core/runtime/Debug.h"

namespace QZ::Replication {

void CheckArgumentCount(size_t given, size_t expected) {
    if (given != expected) throw std::invalid_argument(Debug::Format("{0} arguments instead of {1}", given, expected));
}

}  // namespace QZ::Replication
