/*
 * Puts OpenSSL's digests behind DigestAlgorithm and builds the SHA-1 and MD5 kinds of Digest from
 * them. The context is initialised on construction and again after each result, so input may
 * follow at any time.
 */
#include "core/bytes/Digest.h"

#include <openssl/evp.h>
#include <stdexcept>

namespace QZ {

namespace {

/// An algorithm of the cryptography library; it starts anew after each result.
class LibraryDigest : public DigestAlgorithm {
public:
    explicit LibraryDigest(const EVP_MD* type) : type(type), state(EVP_MD_CTX_new(), EVP_MD_CTX_free) { Reset(); }

    std::string_view AlgorithmName() const override { return EVP_MD_get0_name(type); }
    size_t GetDigestSize() const override { return EVP_MD_get_size(type); }
    size_t GetByteLength() const override { return EVP_MD_get_block_size(type); }

    void BlockUpdate(std::string_view bytes) override { EVP_DigestUpdate(state.get(), bytes.data(), bytes.size()); }

    std::string DoFinal() override {
        std::string result(GetDigestSize(), '\0');
        EVP_DigestFinal_ex(state.get(), reinterpret_cast<unsigned char*>(result.data()), nullptr);
        // A finished context takes no more input until it is initialised again.
        Reset();
        return result;
    }

    // The constructor comes through here as well, so an algorithm that the library has disabled is
    // reported before any input is taken.
    void Reset() override {
        if (EVP_DigestInit_ex(state.get(), type, nullptr) != 1)
            throw std::runtime_error("this machine's cryptography library refuses " + std::string(AlgorithmName()));
    }

private:
    // Belongs to the library, so it isn't freed here, unlike the context below.
    const EVP_MD* type;
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> state;
};

}  // namespace

Digest Digest::Sha1() {
    return Digest(std::make_unique<LibraryDigest>(EVP_sha1()));
}

Digest Digest::MD5() {
    return Digest(std::make_unique<LibraryDigest>(EVP_md5()));
}

}  // namespace QZ
