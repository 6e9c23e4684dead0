#pragma once

#include "core/Names.h"

#include <memory>
#include <string>
#include <string_view>

struct evp_mac_ctx_st;

namespace QZ {

/// Signs messages with a key, so that whoever has the key too can tell that nobody changed them.
class Hmac {
public:
    static Hmac Sha1(std::string key) { return Hmac("SHA1", std::move(key)); }
    static Hmac MD5(std::string key) { return Hmac("MD5", std::move(key)); }

    const std::string& Key() const { return key; }
    size_t DigestSize() const;

    /// Drops what was fed since the last result.
    void Reset();
    void Update(std::string_view bytes);
    /// The signature of everything fed since the last one; the next message can follow at once.
    std::string Final();
    std::string Hash(std::string_view bytes) { return Update(bytes), Final(); }

private:
    Hmac(const char* digest, std::string key);

    std::string key;
    std::unique_ptr<evp_mac_ctx_st, void (*)(evp_mac_ctx_st*)> state;
};

}  // namespace QZ
