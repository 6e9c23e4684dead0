/*
 * Computes HMACs with OpenSSL's EVP_MAC functions. The constructor fixes the digest; Reset then
 * hands over the stored key, at first and again after each result, so one object can sign any
 * number of messages in turn.
 */
#include "core/bytes/Hmac.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/params.h>
#include <stdexcept>

namespace QZ {

Hmac::Hmac(const char* digest, std::string key) : key(std::move(key)), state(nullptr, EVP_MAC_CTX_free) {
    // Needed only to create the context, which holds a reference of its own.
    const std::unique_ptr<EVP_MAC, void (*)(EVP_MAC*)> hmac(EVP_MAC_fetch(nullptr, "HMAC", nullptr), EVP_MAC_free);
    state.reset(EVP_MAC_CTX_new(hmac.get()));
    // The digest must be set before the key arrives in Reset. A length of 0 makes the library
    // measure the name itself.
    const OSSL_PARAM parameters[] = {
        OSSL_PARAM_construct_utf8_string(OSSL_MAC_PARAM_DIGEST, const_cast<char*>(digest), 0),
        OSSL_PARAM_construct_end()};
    if (EVP_MAC_CTX_set_params(state.get(), parameters) != 1)
        throw std::runtime_error(std::string("this machine's cryptography library refuses HMAC with ") + digest);
    Reset();
}

size_t Hmac::DigestSize() const {
    return EVP_MAC_CTX_get_mac_size(state.get());
}

void Hmac::Reset() {
    // An empty key still has a pointer that isn't null; null would mean to keep the previous key.
    EVP_MAC_init(state.get(), reinterpret_cast<const unsigned char*>(key.data()), key.size(), nullptr);
}

void Hmac::Update(std::string_view bytes) {
    EVP_MAC_update(state.get(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
}

std::string Hmac::Final() {
    std::string tag(DigestSize(), '\0');
    size_t size = 0;
    EVP_MAC_final(state.get(), reinterpret_cast<unsigned char*>(tag.data()), &size, tag.size());
    Reset();
    return tag;
}

}  // namespace QZ
