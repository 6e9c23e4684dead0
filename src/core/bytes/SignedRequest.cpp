#include "core/bytes/SignedRequest.h"

#include "core/bytes/Encoding.h"

namespace QZ {

std::string SignedRequest::Stringify(std::string_view payload, Hmac& hmac) {
    const std::string encoded = Encoding::ToBase64Url(payload);
    return Encoding::ToBase64Url(hmac.Hash(encoded)) + "." + encoded;
}

std::optional<std::string> SignedRequest::Parse(std::string_view text, Hmac& hmac) {
    const size_t dot = text.find('.');
    if (dot == text.npos || dot != text.rfind('.')) return std::nullopt;
    const std::string_view encoded = text.substr(dot + 1);
    if (Encoding::ToBase64Url(hmac.Hash(encoded)) != text.substr(0, dot)) return std::nullopt;
    return Encoding::BytesFromBase64Url(encoded);
}

}  // namespace QZ
