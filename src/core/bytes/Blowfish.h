#pragma once

#include "core/Names.h"

#include <memory>
#include <string>
#include <string_view>

struct bf_key_st;

namespace QZ {

/// The Blowfish cipher for single blocks of 8 bytes. Any number of threads may use one. Nothing uses it yet.
class Blowfish {
public:
    static constexpr std::string_view AlgorithmName = "Blowfish";
    static constexpr size_t BLOCK_SIZE = 8;
    static constexpr bool IsPartialBlockOkay = false;
    static constexpr size_t GetBlockSize() { return BLOCK_SIZE; }

    /// Takes a key of at least one byte, of which the first 72 count.
    explicit Blowfish(std::string_view key);

    /// Both take the block at one place and put the result to another, which may be the same. They throw
    /// std::out_of_range when there is no whole block.
    void EncryptBlock(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex) const;
    void DecryptBlock(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex) const;
    /// No block depends on an earlier one, so there is nothing to reset.
    void Reset() const {}

private:
    void Crypt(std::string_view src, size_t srcIndex, std::string& dst, size_t dstIndex, int direction) const;

    std::shared_ptr<const bf_key_st> schedule;
};

}  // namespace QZ
