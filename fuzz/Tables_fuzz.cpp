#include "engine/base/system/Log.h"
#include "gamedata/templates/tables/ClientDataUtil.h"

using namespace game;

/// Whatever is delivered as the game's tables is read or refused. It begins best with real ones:
///     cp build/fuzz/tables/* build/fuzz/corpus/Tables
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    if (!engine::LogListeners()) engine::LogListeners().Add([](engine::LogLevel, std::string_view) {});
    for (const std::string& entity : ClientDataUtil::GetEntityNames())
        ClientDataUtil::OnFlatBuffersEntityUpdated(entity, {data, size});
    return 0;
}
