/*
 * Splits a query into a table of decoded texts, and joins a table into a query again. Parse splits
 * first and decodes afterwards, so an escaped "&" or "=" stays within its name or value. The three
 * writers share Join and differ only in the escaping and in the order of the entries they pass to
 * it.
 */
#include "core/bytes/QueryString.h"

#include "core/bytes/Encoding.h"
#include "engine/base/text/NumberFormat.h"
#include "engine/base/text/Text.h"
#include "engine/base/text/Utf16.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace QZ::QueryString {

/// Form decoding: "+" is a blank, "%E4" a byte; a "%" without its two digits stands for itself.
static std::string Decode(std::string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = text[i] == '+' ? ' ' : text[i];
        // Two characters must follow the "%", so one at the very end, as in "100%", is kept.
        if (byte == '%' && i + 2 < text.size()) {
            const char* digits = text.data() + i + 1;
            // In "%4G" the parser stores 4 before it stops at the "G", so the "%" has to be put
            // back. After a full pair, the loop's own step passes the second digit.
            if (std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) i += 2;
            else byte = '%';
        }
        bytes += static_cast<char>(byte);
    }
    // Only now, since one character may come from several escapes: "%C3%A9" is a single "é".
    return Encoding::GetString(bytes);
}

Table Parse(std::string_view query) {
    const size_t question = query.find('?');
    if (question != std::string_view::npos) query.remove_prefix(question + 1);

    Table table;
    for (const std::string& pair : Split(query, '&')) {
        if (pair.empty()) continue;
        // A value may contain "=" itself, as addresses do.
        const size_t equals = std::min(pair.find('='), pair.size());
        // Without a "=", both positions are the pair's end: "a" becomes the name "a" with an empty
        // value.
        const size_t value = std::min(equals + 1, pair.size());
        table.Set(Decode(pair.substr(0, equals)), Decode(pair.substr(value)));
    }
    return table;
}

/// Escapes bytes, or UTF-16 units.
template <class Units>
static std::string EscapeUnits(const Units& units) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789!'()*-._~";
    std::string escaped;
    for (const char16_t unit : units) {
        // The range is checked before the cast, which would cut "中", 0x4E2D, down to 0x2D, a plain
        // "-".
        if (unit < 0x80 && plain.find(static_cast<char>(unit)) != plain.npos) escaped += static_cast<char>(unit);
        else escaped += "%" + FormatNumber(unit, "X2");
    }
    return escaped;
}

std::string Escape(std::string_view text) {
    // A character above U+FFFF becomes two escapes, one for each of its units: U+1F600 gives
    // "%D83D%DE00".
    return EscapeUnits(ToUtf16(text));
}

std::string EscapeUtf8(std::string_view text) {
    // Viewed as unsigned bytes, since a signed 0xC3 would widen to 0xFFC3 and be written with four
    // digits.
    return EscapeUnits(
        std::basic_string_view<unsigned char>(reinterpret_cast<const unsigned char*>(text.data()), text.size()));
}

static std::string Join(const std::vector<const Table::Entry*>& entries, std::string (*escape)(std::string_view)) {
    std::string query;
    for (const Table::Entry* entry : entries) {
        if (entry->value.IsNone()) throw std::invalid_argument("the query's \"" + entry->name + "\" has no value");
        // Each entry writes at least its "=", so the query is empty only before the first one.
        if (!query.empty()) query += '&';
        query += escape(entry->name) + '=' + escape(entry->value.ToText());
    }
    return query;
}

// The pointers lead into the table, which must stay unchanged while they are in use; sorting them
// leaves its order alone.
static std::vector<const Table::Entry*> EntriesOf(const Table& table) {
    std::vector<const Table::Entry*> entries;
    for (const Table::Entry& entry : table) entries.push_back(&entry);
    return entries;
}

std::string Stringify(const Table& table) {
    return Join(EntriesOf(table), Escape);
}

std::string StringifyUtf8(const Table& table) {
    return Join(EntriesOf(table), EscapeUtf8);
}

std::string StringifySorted(const Table& table) {
    auto entries = EntriesOf(table);
    // Compares the names as they are before escaping.
    std::ranges::sort(entries, {}, &Table::Entry::name);
    return Join(entries, Escape);
}

}  // namespace QZ::QueryString
