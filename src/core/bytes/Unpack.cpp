#include "core/bytes/Unpack.h"

#include <memory>
#include <new>
#include <string>
#include <zlib.h>

bool QZ::Unpack(std::string_view packed, const std::function<bool(std::string_view)>& take) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = static_cast<uInt>(packed.size());
    constexpr int eitherFormat = 32;
    if (inflateInit2(&stream, MAX_WBITS + eitherFormat) != Z_OK) throw std::bad_alloc();
    const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);

    std::string block(64 * 1024, '\0');
    int result = Z_OK;
    while (result == Z_OK) {
        stream.next_out = reinterpret_cast<Bytef*>(block.data());
        stream.avail_out = static_cast<uInt>(block.size());
        result = inflate(&stream, Z_NO_FLUSH);
        if (!take(std::string_view(block).substr(0, block.size() - stream.avail_out))) return false;
        // A file may consist of several compressed members.
        if (result == Z_STREAM_END && stream.avail_in > 0) result = inflateReset(&stream);
    }
    return result == Z_STREAM_END;
}
