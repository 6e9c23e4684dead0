#pragma once

#include "core/Names.h"
#include "core/bytes/Hmac.h"

#include <optional>
#include <string>
#include <string_view>

/// Bytes as a text that nobody can change unnoticed, though anybody can read it: "signature.payload", both in the
/// Base64 that addresses can hold. The signature covers the payload as it stands there.
namespace QZ::SignedRequest {

std::string Stringify(std::string_view payload, Hmac& hmac);
/// Nothing when the text isn't signed with this key.
std::optional<std::string> Parse(std::string_view text, Hmac& hmac);

}  // namespace QZ::SignedRequest
