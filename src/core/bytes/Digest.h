#pragma once

#include "core/bytes/Hash.h"

#include <memory>
#include <string>
#include <string_view>

namespace QZ {

/// What a Digest computes with: an algorithm, and what it was fed so far.
class DigestAlgorithm {
public:
    virtual ~DigestAlgorithm() = default;
    virtual std::string_view AlgorithmName() const = 0;
    /// The bytes of a result, and those that the algorithm takes in at once.
    virtual size_t GetDigestSize() const = 0;
    virtual size_t GetByteLength() const = 0;
    virtual void BlockUpdate(std::string_view bytes) = 0;
    virtual std::string DoFinal() = 0;
    virtual void Reset() = 0;
};

/// Unlike the others, the FNV digests go on after DoFinal until they are reset.
class FNV32_Digest : public DigestAlgorithm {
public:
    std::string_view AlgorithmName() const override { return "FVN32"; }
    size_t GetDigestSize() const override { return sizeof hash; }
    size_t GetByteLength() const override { return 1; }
    void BlockUpdate(std::string_view bytes) override { hash = Hash::FNV32(bytes, hash); }
    std::string DoFinal() override;
    void Reset() override { hash = Hash::HASH_INIT_32; }

private:
    uint32_t hash = Hash::HASH_INIT_32;
};

class FNV64_Digest : public DigestAlgorithm {
public:
    std::string_view AlgorithmName() const override { return "FVN64"; }
    size_t GetDigestSize() const override { return sizeof hash; }
    size_t GetByteLength() const override { return 1; }
    void BlockUpdate(std::string_view bytes) override { hash = Hash::FNV64(bytes, hash); }
    std::string DoFinal() override;
    void Reset() override { hash = Hash::HASH_INIT_64; }

private:
    uint64_t hash = Hash::HASH_INIT_64;
};

/// Boils any number of bytes down to a few: Digest::Sha1().Hash(bytes), or piece by piece with Update and Final.
class Digest {
public:
    static Digest Sha1();
    static Digest MD5();
    static Digest FNV32() { return Digest(std::make_unique<FNV32_Digest>()); }
    static Digest FNV64() { return Digest(std::make_unique<FNV64_Digest>()); }

    explicit Digest(std::unique_ptr<DigestAlgorithm> implementation) : implementation(std::move(implementation)) {}

    DigestAlgorithm& Implementation() const { return *implementation; }
    size_t DigestSize() const { return implementation->GetDigestSize(); }

    Digest& Reset() { return implementation->Reset(), *this; }
    Digest& Update(std::string_view bytes) { return implementation->BlockUpdate(bytes), *this; }
    std::string Final() { return implementation->DoFinal(); }
    std::string Hash(std::string_view bytes) { return Update(bytes).Final(); }

private:
    std::unique_ptr<DigestAlgorithm> implementation;
};

}  // namespace QZ
