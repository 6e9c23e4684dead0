/*
 * Converts bytes to Base64, to its form for addresses and to hexadecimal, and back, and mends
 * broken UTF-8. The address form only exchanges characters and padding around the standard one, so
 * FromBase64String checks the input for both. Decoders throw on malformed input and never return
 * the part before the mistake.
 */
#include "core/bytes/Encoding.h"

#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"

#include <algorithm>
#include <charconv>
#include <openssl/evp.h>
#include <stdexcept>

namespace QZ::Encoding {

std::string GetString(std::string_view bytes) {
    std::string text;
    // Only a first estimate: a broken byte grows to the three bytes of U+FFFD.
    text.reserve(bytes.size());
    for (const char32_t character : CodePoints(bytes)) AppendUtf8(text, character);
    return text;
}

std::string ToBase64String(std::string_view bytes) {
    // Every three bytes, or the rest of them, become four characters: 4 bytes give (4 + 2) / 3 * 4
    // = 8.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    // The library also writes a zero behind the text, which falls on the string's own terminator.
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    return text;
}

std::string FromBase64String(std::string_view text) {
    constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    // If there is nothing but "=", the search gives npos, and npos + 1 is 0, so the whole text
    // counts as padding: "====" has 4 and is refused.
    const size_t padding = text.size() - (text.find_last_not_of('=') + 1);
    // The library's decoder also takes blanks and "=" in the middle.
    if (text.size() % 4 != 0 || padding > 2 ||
        text.substr(0, text.size() - padding).find_first_not_of(digits) != std::string_view::npos)
        throw std::invalid_argument("not a Base64 text");

    std::string bytes(text.size() / 4 * 3, '\0');
    EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                    static_cast<int>(text.size()));
    // The library decodes "=" as zero bits: "Zg==" gives "f" and two zero bytes, which are cut off
    // here.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string ToBase64Url(std::string_view bytes) {
    std::string text = ToBase64String(bytes);
    std::erase(text, '=');
    std::ranges::replace(text, '+', '-');
    std::ranges::replace(text, '/', '_');
    return text;
}

std::string BytesFromBase64Url(std::string_view text) {
    std::string standard(text);
    std::ranges::replace(standard, '-', '+');
    std::ranges::replace(standard, '_', '/');
    // Rounds the length up to a multiple of four: "Zg" becomes "Zg==", and a text that already has
    // its padding stays as it is. Five characters would need three "=", which FromBase64String
    // refuses.
    standard.resize((standard.size() + 3) / 4 * 4, '=');
    return FromBase64String(standard);
}

std::string StringFromBase64Url(std::string_view text) {
    return GetString(BytesFromBase64Url(text));
}

std::string ToHexString(std::string_view bytes, int spacing) {
    constexpr char digits[] = "0123456789ABCDEF";
    std::string text;
    // Unsigned, or a byte from 0x80 up could give a negative index into the digits.
    for (const unsigned char byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 0xF];
        // A negative count would turn into a huge size.
        text.append(std::max(spacing, 0), ' ');
    }
    return text;
}

std::string FromHexString(std::string_view text) {
    const std::string digits = Replace(text, " ", "");
    if (digits.size() % 2 != 0) throw std::invalid_argument("str must be even length");

    std::string bytes;
    for (size_t i = 0; i < digits.size(); i += 2) {
        unsigned char byte = 0;
        const char* end = digits.data() + i + 2;
        // The parser stops at the first character that is no digit, so only a pair read to its end
        // is valid. It takes neither a sign nor "0x".
        if (std::from_chars(digits.data() + i, end, byte, 16).ptr != end)
            throw std::invalid_argument("not a hexadecimal text");
        bytes += static_cast<char>(byte);
    }
    return bytes;
}

}  // namespace QZ::Encoding
