#pragma once

#include "core/bytes/Hash.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ {

/// A hash algorithm together with its state.
class DigestAlgorithm {
public:
    virtual ~DigestAlgorithm() = default;
    virtual std::string_view AlgorithmName() const = 0;
    /// The sizes of a result and of an input block, in bytes.
    virtual size_t GetDigestSize() const = 0;
    virtual size_t GetByteLength() const = 0;
    virtual void BlockUpdate(std::string_view bytes) = 0;
    virtual std::string DoFinal() = 0;
    virtual void Reset() = 0;
};

/// Unlike the others, the FNV digests go on after DoFinal until they are reset.
template <auto function, class Word, Word start>
class FnvDigest : public DigestAlgorithm {
public:
    std::string_view AlgorithmName() const override { return sizeof(Word) == 4 ? "FVN32" : "FVN64"; }
    size_t GetDigestSize() const override { return sizeof(Word); }
    size_t GetByteLength() const override { return 1; }
    void BlockUpdate(std::string_view bytes) override { hash = function(bytes, hash); }
    /// The least significant byte first.
    std::string DoFinal() override {
        std::string bytes;
        for (size_t i = 0; i < sizeof(Word); ++i) bytes += static_cast<char>(hash >> 8 * i);
        return bytes;
    }
    void Reset() override { hash = start; }

private:
    Word hash = start;
};
using FNV32_Digest = FnvDigest<Hash::FNV32, uint32_t, Hash::HASH_INIT_32>;
using FNV64_Digest = FnvDigest<Hash::FNV64, uint64_t, Hash::HASH_INIT_64>;

/// Computes the hash of any number of bytes: Digest::Sha1().Hash(bytes), or piece by piece with Update and Final.
class Digest {
public:
    static Digest Sha1();
    static Digest MD5();
    static Digest FNV32() { return Digest(std::make_unique<FNV32_Digest>()); }
    static Digest FNV64() { return Digest(std::make_unique<FNV64_Digest>()); }

    explicit Digest(std::unique_ptr<DigestAlgorithm> implementation) : implementation(std::move(implementation)) {}

    DigestAlgorithm& Implementation() const { return *implementation; }
    size_t DigestSize() const { return implementation->GetDigestSize(); }

    Digest& Reset() {
        implementation->Reset();
        return *this;
    }
    Digest& Update(std::string_view bytes) {
        implementation->BlockUpdate(bytes);
        return *this;
    }
    std::string Final() { return implementation->DoFinal(); }
    std::string Hash(std::string_view bytes) { return Update(bytes).Final(); }

private:
    std::unique_ptr<DigestAlgorithm> implementation;
};

}  // namespace QZ
