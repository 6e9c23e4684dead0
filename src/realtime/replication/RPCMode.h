#pragma once

namespace QZ {

/// Who runs a remote call. Server means the hosting player. Buffered calls wait for the next periodic update instead of
/// leaving with this frame; nothing is kept for players who join later.
enum class RPCMode { Server = 0, Others = 1, All = 2, OthersBuffered = 5, AllBuffered = 6 };

}  // namespace QZ
