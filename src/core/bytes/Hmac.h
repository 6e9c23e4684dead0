#pragma once

#include "core/Names.h"

#include <memory>
#include <string>
#include <string_view>

struct evp_mac_ctx_st;

namespace QZ {

/// Signs messages with a secret key (HMAC), so that the receiver, who has the same key, can tell that they are genuine.
class Hmac {
public:
    static Hmac Sha1(std::string key) { return Hmac("SHA1", std::move(key)); }
    static Hmac MD5(std::string key) { return Hmac("MD5", std::move(key)); }

    const std::string& Key() const { return key; }
    size_t DigestSize() const;

    /// Discards the input since the last result.
    void Reset();
    void Update(std::string_view bytes);
    /// The signature of the input since the last result. Afterwards the next message can begin.
    std::string Final();
    std::string Hash(std::string_view bytes) {
        Update(bytes);
        return Final();
    }

private:
    Hmac(const char* digest, std::string key);

    std::string key;
    std::unique_ptr<evp_mac_ctx_st, void (*)(evp_mac_ctx_st*)> state;
};

}  // namespace QZ
