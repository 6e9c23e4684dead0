/*
 * Takes a server's bytes through status, headers, body and decompression with one Reader. Just
 * NetworkError counts as a refusal; another exception escapes and ends the run.
 */
#include "service/net/Http.h"
#include "service/net/NetworkFailure.h"
#include "service/net/Reader.h"

using namespace QZ::Net;

/// Whatever a server answers is read or refused.
extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
    try {
        Reader reader({data, size});
        ReadStatus(reader);
        const HttpHeaders headers = ReadHeaders(reader);
        std::string body;
        ReadBody(reader, headers, [&](std::string_view piece) { body += piece; });
        Decompress(body, 1 << 20);
    } catch (const NetworkError&) {
    }
    return 0;
}
