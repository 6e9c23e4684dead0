#include "engine/base/Json.h"

#include <cstdlib>

using namespace engine;

/// Whatever the reader makes of a text must survive being written and read again.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    try {
        const std::string written = WriteJson(ParseJson({data, size})).value();
        if (WriteJson(ParseJson(written)) != written) std::abort();
    } catch (const JsonError&) {
    }
    return 0;
}
