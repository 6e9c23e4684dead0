#pragma once

#include "core/Names.h"
#include "core/bytes/Hmac.h"

#include <optional>
#include <string>
#include <string_view>

/// Signed but unencrypted data as a text: "signature.payload", both in URL-safe Base64. The signature covers the
/// encoded payload.
namespace QZ::SignedRequest {

std::string Stringify(std::string_view payload, Hmac& hmac);
/// Nothing when the text isn't signed with this key.
std::optional<std::string> Parse(std::string_view text, Hmac& hmac);

}  // namespace QZ::SignedRequest
