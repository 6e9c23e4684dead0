#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// Bytes as text that can be printed, and back. Bytes are kept in std::string, and a text's bytes are the text itself.
namespace QZ::Encoding {

/// Bytes from outside as a text: whatever isn't UTF-8 becomes U+FFFD.
std::string GetString(std::string_view bytes);

std::string ToBase64String(std::string_view bytes);
/// Throws std::invalid_argument when the text isn't Base64.
std::string FromBase64String(std::string_view text);

/// Base64 that needs no escaping in an address: "-" and "_" in place of "+" and "/", and no "=" at its end.
std::string ToBase64Url(std::string_view bytes);
/// Throws std::invalid_argument when the text isn't Base64; "=" at its end is allowed.
std::string BytesFromBase64Url(std::string_view text);
std::string StringFromBase64Url(std::string_view text);

/// Two digits a byte ("AB01"), each pair followed by so many blanks.
std::string ToHexString(std::string_view bytes, int spacing = 0);
/// Blanks between the digits are allowed. Throws std::invalid_argument for anything else.
std::string FromHexString(std::string_view text);

}  // namespace QZ::Encoding
