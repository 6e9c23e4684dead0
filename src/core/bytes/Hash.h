#pragma once

#include "core/Names.h"

#include <cstdint>
#include <string_view>

/// Quick hashes (FNV-1) for names, caches and checksums; they don't protect against forgery.
namespace QZ::Hash {

constexpr uint32_t HASH_PRIME_32 = 0x01000193;
constexpr uint32_t HASH_INIT_32 = 0x811C9DC5;
constexpr uint64_t HASH_PRIME_64 = 0x00000100000001B3;
constexpr uint64_t HASH_INIT_64 = 0xCBF29CE484222325;

/// To hash data in pieces, pass the previous result as `init`.
constexpr int32_t FNV32(std::string_view bytes, uint32_t init = HASH_INIT_32) {
    for (const char byte : bytes) init = init * HASH_PRIME_32 ^ static_cast<uint8_t>(byte);
    return static_cast<int32_t>(init);
}
constexpr uint64_t FNV64(std::string_view bytes, uint64_t init = HASH_INIT_64) {
    for (const char byte : bytes) init = init * HASH_PRIME_64 ^ static_cast<uint8_t>(byte);
    return init;
}

constexpr int32_t StringHash(std::string_view text) {
    return FNV32(text);
}

}  // namespace QZ::Hash
