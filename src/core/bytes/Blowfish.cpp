/*
 * Encrypts and decrypts single blocks with OpenSSL's Blowfish, from a key schedule that is set up
 * once in the constructor and only read afterwards.
 */
#include "core/bytes/Blowfish.h"

#include <openssl/blowfish.h>
#include <stdexcept>

namespace QZ {

Blowfish::Blowfish(std::string_view key) {
    // OpenSSL repeats the key's bytes to fill the schedule, so there must be one to repeat.
    if (key.empty()) throw std::invalid_argument("a Blowfish key has at least one byte");
    auto made = std::make_shared<BF_KEY>();
    BF_set_key(made.get(), static_cast<int>(key.size()), reinterpret_cast<const unsigned char*>(key.data()));
    schedule = made;
}

void Blowfish::EncryptBlock(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex) const {
    Crypt(src, srcIndex, dst, dstIndex, BF_ENCRYPT);
}

void Blowfish::DecryptBlock(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex) const {
    Crypt(src, srcIndex, dst, dstIndex, BF_DECRYPT);
}

static bool HoldsBlock(std::string_view bytes, size_t index) {
    // Compares the index first, as the sizes are unsigned: 9 - 10 would wrap to a huge number and
    // pass.
    return index <= bytes.size() && bytes.size() - index >= Blowfish::BLOCK_SIZE;
}

void Blowfish::Crypt(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex, int direction) const {
    // Both checks come before the output is touched, so a refused call leaves dst as it was.
    if (!HoldsBlock(src, srcIndex)) throw std::out_of_range("input buffer too short");
    if (!HoldsBlock(dst, dstIndex)) throw std::out_of_range("output buffer too short");
    BF_ecb_encrypt(reinterpret_cast<const unsigned char*>(src.data() + srcIndex),
                   reinterpret_cast<unsigned char*>(dst.data() + dstIndex), schedule.get(), direction);
}

}  // namespace QZ
