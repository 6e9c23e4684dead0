/*
 * Converts between UTF-8 and UTF-16 and measures UTF-8 text in UTF-16 units. Iterator::Read
 * decodes one character at the front of the rest, and the functions that take UTF-8 loop over
 * CodePoints built on it. Broken input never fails; it turns into U+FFFD on the way in or in
 * AppendUtf8.
 */
#include "engine/base/text/Utf16.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t replacement = 0xFFFD;

bool IsHighSurrogate(char32_t unit) {
    return unit >= 0xD800 && unit < 0xDC00;
}
bool IsLowSurrogate(char32_t unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

size_t UnitsOf(char32_t codePoint) {
    return codePoint < 0x10000 ? 1 : 2;
}

}  // namespace

void CodePoints::Iterator::Read() {
    // At least one byte is used up while any are left, so broken text can't stall the loop.
    size = std::min<size_t>(rest.size(), 1);
    if (rest.empty()) return;
    const auto first = static_cast<unsigned char>(rest[0]);
    codePoint = first;
    if (first < 0x80) return;

    // Stays 0 for a byte that can't begin a character, which then becomes a replacement by itself.
    size_t length = 0;
    // The second byte's range shuts out surrogates, values beyond Unicode and characters written longer than needed.
    unsigned char lowest = 0x80;
    unsigned char highest = 0xBF;
    if (first >= 0xC2 && first <= 0xDF) {
        length = 2;
        codePoint = first & 0x1F;
    } else if (first >= 0xE0 && first <= 0xEF) {
        length = 3;
        codePoint = first & 0x0F;
        if (first == 0xE0) lowest = 0xA0;
        if (first == 0xED) highest = 0x9F;
    } else if (first >= 0xF0 && first <= 0xF4) {
        length = 4;
        codePoint = first & 0x07;
        if (first == 0xF0) lowest = 0x90;
        if (first == 0xF4) highest = 0x8F;
    }
    while (size < length) {
        const auto next = static_cast<unsigned char>(size < rest.size() ? rest[size] : 0);
        // The unfit byte isn't used up: E2 82 41 gives one replacement for two bytes, then "A".
        if (next < lowest || next > highest) break;
        codePoint = codePoint << 6 | (next & 0x3F);
        lowest = 0x80;
        highest = 0xBF;
        size++;
    }
    if (size != length) codePoint = replacement;
}

size_t Utf16Length(std::string_view text) {
    size_t length = 0;
    for (const char32_t codePoint : CodePoints(text)) length += UnitsOf(codePoint);
    return length;
}

std::string Utf16Substring(std::string_view text, size_t start, size_t count) {
    // Avoids overflow of start + count, so a count of npos means up to the end.
    const size_t end = count < std::string_view::npos - start ? start + count : std::string_view::npos;
    std::string part;
    size_t unit = 0;
    for (const char32_t codePoint : CodePoints(text)) {
        if (unit >= end) break;
        const size_t next = unit + UnitsOf(codePoint);
        // A character of two units that the range cuts in half leaves a replacement for its half.
        if (next > start) AppendUtf8(part, unit >= start && next <= end ? codePoint : replacement);
        unit = next;
    }
    return part;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    // Enough for any text, since no character has more units than bytes.
    units.reserve(text.size());
    for (const char32_t codePoint : CodePoints(text)) {
        if (UnitsOf(codePoint) == 1) {
            units += static_cast<char16_t>(codePoint);
        } else {
            // 0xD7C0 is 0xD800 less the 0x40 that 0x10000 leaves after the shift: 0x1F600 gives
            // D83D and DE00.
            units += static_cast<char16_t>(0xD7C0 + (codePoint >> 10));
            units += static_cast<char16_t>(0xDC00 + (codePoint & 0x3FF));
        }
    }
    return units;
}

std::string ToUtf8(std::u16string_view text) {
    std::string bytes;
    bytes.reserve(text.size());
    for (size_t i = 0; i < text.size(); i++) {
        char32_t codePoint = text[i];
        // A surrogate without its partner goes on alone, and AppendUtf8 replaces it.
        if (IsHighSurrogate(codePoint) && i + 1 < text.size() && IsLowSurrogate(text[i + 1])) {
            i++;
            codePoint = 0x10000 + ((codePoint & 0x3FF) << 10) + (text[i] & 0x3FF);
        }
        AppendUtf8(bytes, codePoint);
    }
    return bytes;
}

void AppendUtf8(std::string& text, char32_t codePoint) {
    if (IsHighSurrogate(codePoint) || IsLowSurrogate(codePoint) || codePoint > 0x10FFFF) codePoint = replacement;
    const auto append = [&](char32_t bits) { text += static_cast<char>(bits); };
    if (codePoint < 0x80) {
        append(codePoint);
        return;
    }
    if (codePoint < 0x800) {
        append(0xC0 | codePoint >> 6);
    } else {
        if (codePoint < 0x10000) {
            append(0xE0 | codePoint >> 12);
        } else {
            append(0xF0 | codePoint >> 18);
            append(0x80 | (codePoint >> 12 & 0x3F));
        }
        append(0x80 | (codePoint >> 6 & 0x3F));
    }
    // The last six bits, after the larger ones: 0x91D1 gives E9, 87 and here 91.
    append(0x80 | (codePoint & 0x3F));
}

}  // namespace engine
