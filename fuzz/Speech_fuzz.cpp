#include "platform/chat/AudioWraper.h"

#include <stdexcept>

/// Whatever another player sends as speech is heard or refused.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    try {
        QZ::AudioWraper::Decode({data, size});
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
