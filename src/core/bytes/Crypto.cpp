/*
 * Fills a string from OpenSSL's random generator, and throws if that fails, so that zeros never
 * pass for random bytes.
 */
#include "core/bytes/Crypto.h"

#include <openssl/rand.h>
#include <stdexcept>

namespace QZ::Crypto {

std::string RandomBytes(size_t length) {
    std::string bytes(length, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(length)) != 1)
        throw std::runtime_error("the system gives no random bytes");
    return bytes;
}

}  // namespace QZ::Crypto
