#include "core/json/JSON.h"
#include "engine/base/system/Log.h"
#include "engine/frame/Frame.h"
#include "platform/chat/ChatMessage.h"

using namespace QZ;

/// Whatever another player says is shown and heard, or dropped.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    if (!engine::LogListeners()) engine::LogListeners().Add([](engine::LogLevel, std::string_view) {});
    try {
        Lumox::ChatMessage::Parse(JSON::Parse({data, size}));
    } catch (const JsonError&) {
    }
    // Destroys the voice.
    engine::RunFrame(0);
    return 0;
}
