#include "engine/base/Json.h"
#include "engine/base/text/Utf16.h"

#include <cstdlib>

using namespace engine;

/// Whatever the reader makes of a text must survive being written and read again.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    const std::string text = ToUtf8(ToUtf16({data, size}));
    try {
        const std::string written = WriteJson(ParseJson(text)).value();
        if (WriteJson(ParseJson(written)) != written) std::abort();
    } catch (const JsonError&) {
    }
    return 0;
}
