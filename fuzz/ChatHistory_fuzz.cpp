#include "features/friends/history/ChatRecords.h"

#include <cstdlib>

/// Whatever a day file holds, its records lie inside it and write back to its intact part.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    const std::string_view file(data, size);
    const auto content = game::ChatRecords::Read(file);
    std::string rewritten;
    for (const std::string_view record : content.records) rewritten += game::ChatRecords::Write(record);
    if (rewritten != file.substr(0, content.intactSize)) std::abort();
    return 0;
}
