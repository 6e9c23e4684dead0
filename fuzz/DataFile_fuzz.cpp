#include "engine/assets/DataFile.h"
#include "engine/base/system/Log.h"

/// Whatever a bundle holds as the data of a template is read or refused.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    if (!engine::LogListeners()) engine::LogListeners().Add([](engine::LogLevel, std::string_view) {});
    engine::ParseDataFile("a template", {data, size});
    return 0;
}
