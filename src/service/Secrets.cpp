/*
 * Masks secret values in JSON and in the queries of addresses. MaskJson doesn't parse into a tree
 * but scans from one quoted text to the next, so that broken or shortened input still gives a
 * result. It copies what lies between the masked parts as it is, and hands texts with a "?" to
 * MaskUrl. Both ask IsSecret about the names.
 */
#include "service/Secrets.h"

#include "engine/base/text/Text.h"

#include <algorithm>

namespace QZ::Lumox {

namespace {

constexpr std::string_view kMask = "***";

// The words match anywhere in a name, so "stoken" is secret. The names must match as a whole:
// "code" is secret, "errCode" isn't. Case doesn't matter.
bool IsSecret(std::string_view name) {
    constexpr std::string_view words[] = {"token", "pass", "pwd", "credential", "secret", "cardn", "cardbank", "oauth"};
    // When coins are exported, "address" is the number of a bank card.
    constexpr std::string_view names[] = {"code", "rcode", "key",       "privatekey", "salt",
                                          "sig",  "udid",  "device_id", "address"};
    const std::string lower = ToLower(name);
    return std::ranges::any_of(words, [&](std::string_view word) { return lower.find(word) != lower.npos; }) ||
           std::ranges::find(names, lower) != std::end(names);
}

/// The end of the string that begins at this quote.
size_t EndOfText(std::string_view json, size_t quote) {
    size_t at = quote + 1;
    while (at < json.size() && json[at] != '"') at += json[at] == '\\' ? 2 : 1;
    // Without a closing quote, or with a backslash at the very end, the scan passes the last
    // character.
    return std::min(at + 1, json.size());
}

/// The end of the value that begins here.
size_t EndOfValue(std::string_view json, size_t at) {
    // Only a comma or closing bracket at depth 0 ends the value. Texts are skipped whole, so the
    // brace in "7}" doesn't count.
    for (int depth = 0; at < json.size();) {
        const char first = json[at];
        if (depth == 0 && (first == ',' || first == '}' || first == ']')) return at;
        if (first == '{' || first == '[') ++depth;
        if (first == '}' || first == ']') --depth;
        at = first == '"' ? EndOfText(json, at) : at + 1;
    }
    return at;
}

}  // namespace

std::string MaskJson(std::string_view json) {
    std::string masked;
    // All before this position is already in masked or was replaced.
    size_t copied = 0;
    for (size_t quote = json.find('"'); quote < json.size(); quote = json.find('"', quote)) {
        const size_t end = EndOfText(json, quote);
        const size_t colon = json.find_first_not_of(" \t\r\n", end);
        // A text that was cut off has no closing quote.
        const bool isClosed = end > quote + 1 && json[end - 1] == '"';
        const std::string_view text = json.substr(quote + 1, end - quote - 1 - isClosed);
        // An address can have secrets in its query.
        if (text.find('?') != text.npos) {
            masked.append(json.substr(copied, quote + 1 - copied)).append(MaskUrl(text));
            // The closing quote is left for the next copy.
            copied = end - isClosed;
        }
        quote = end;
        if (colon >= json.size() || json[colon] != ':' || !IsSecret(text)) continue;
        masked.append(json.substr(copied, colon + 1 - copied)).append("\"").append(kMask).append("\"");
        // Goes on behind the whole value, so nothing nested in it is looked at or copied.
        quote = copied = EndOfValue(json, colon + 1);
    }
    return masked.append(json.substr(copied));
}

std::string MaskUrl(std::string_view url) {
    const size_t query = std::min(url.find('?'), url.size());
    std::string masked(url.substr(0, query));
    // Here at stands on the "?" or "&" before a field, so the name begins one further.
    for (size_t at = query; at < url.size();) {
        const size_t end = std::min(url.find('&', at + 1), url.size());
        // A field without "=" is all name.
        const size_t equals = std::min(url.substr(0, end).find('=', at), end);
        const bool isSecret = IsSecret(url.substr(at + 1, equals - at - 1));
        masked.append(url.substr(at, (isSecret ? equals : end) - at));
        if (isSecret) masked.append("=").append(kMask);
        at = end;
    }
    return masked;
}

}  // namespace QZ::Lumox
