#include "engine/base/system/Log.h"
#include "service/net/NetworkFailure.h"
#include "service/net/Reader.h"
#include "service/net/WebSocketFrame.h"

#include <cstdlib>

using namespace QZ::Net;

/// Whatever a server sends is read or refused, and what was read survives being sent and read again.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    // Long frames are logged.
    if (!engine::LogListeners()) engine::LogListeners().Add([](engine::LogLevel, std::string_view) {});
    try {
        Reader reader({data, size});
        while (true) {
            const WebSocketFrame frame = ReadFrame(reader);
            if (frame.opcode >= WebSocketOpCode::Close && frame.payload.size() > 125) std::abort();
            const std::string bytes = ToBytes(frame, 0);
            Reader again(bytes);
            const WebSocketFrame copy = ReadFrame(again);
            if (copy.opcode != frame.opcode || copy.payload != frame.payload || copy.fin != frame.fin) std::abort();
        }
    } catch (const NetworkError&) {
    }
    return 0;
}
