#include "engine/base/Json.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Numbers.h"
#include "engine/base/text/Utf16.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace engine {

namespace {

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}
bool IsPartOfNumber(char c) {
    return IsDigit(c) || c == '.' || c == '-' || c == '+' || c == 'e' || c == 'E';
}
bool IsHighSurrogate(char32_t unit) {
    return unit >= 0xD800 && unit < 0xDC00;
}
bool IsLowSurrogate(char32_t unit) {
    return unit >= 0xDC00 && unit < 0xE000;
}

char32_t HexDigit(char c) {
    if (IsDigit(c)) return c - '0';
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    return 0;
}

/// A list, table or text that breaks off reads as none, and whoever holds it goes on from where it broke off.
class Reader {
public:
    explicit Reader(std::string_view text) : at(text.data()), end(text.data() + text.size()) {}

    /// Reads into a value that is none. False, without a step, when no value starts here.
    bool ParseValue(Value& value) {
        EatWhitespace();
        const char first = at == end ? '\0' : *at;
        if (first == '"') {
            std::string text;
            if (ParseString(text)) value = std::move(text);
        } else if (first == '-' || IsDigit(first)) {
            value = ParseNumber();
        } else if (first == '{' || first == '[') {
            if (depth == kMaxJsonDepth) throw JsonError("JSON is nested too deep");
            ++depth;
            if (first == '{') ParseObject(value);
            else ParseArray(value);
            --depth;
        } else if (const size_t length = KeywordLength()) {
            if (first != 'n') value = first == 't';
            at += length;
        } else {
            return false;
        }
        return true;
    }

private:
    void ParseObject(Value& value) {
        Table table;
        table.Reserve(usualSizes[depth]);
        ++at;
        while (SkipToItem()) {
            if (*at == '}') {
                ++at;
                usualSizes[depth] = std::min<size_t>(table.Size(), 32);
                value = std::move(table);
                return;
            }
            std::string name;
            if (!ParseString(name) || !SkipColon()) return;
            Value& item = table.At(std::move(name));
            item = {};  // a repeated name replaces
            if (!ParseValue(item)) return;
        }
    }

    void ParseArray(Value& value) {
        List list;
        ++at;
        while (SkipToItem()) {
            if (*at == ']') {
                ++at;
                value = std::move(list);
                return;
            }
            if (!ParseValue(list.Items().emplace_back())) return;
        }
    }

    /// Takes whatever stands here for the opening quote.
    bool ParseString(std::string& text) {
        char32_t highSurrogate = 0;
        ++at;
        while (true) {
            const char* start = at;
            while (at != end && *at != '"' && *at != '\\') ++at;
            text.append(start, at);
            if (at == end) return false;
            if (*at++ == '"') return true;
            if (!ParseEscape(text, highSurrogate)) return false;
        }
    }

    bool ParseEscape(std::string& text, char32_t& highSurrogate) {
        if (at == end) return false;
        const char c = *at;
        SkipCharacter();
        switch (c) {
            case '"':
            case '\\':
            case '/': text += c; break;
            case 'b': text += '\b'; break;
            case 'f': text += '\f'; break;
            case 'n': text += '\n'; break;
            case 'r': text += '\r'; break;
            case 't': text += '\t'; break;
            case 'u': return ParseUnit(text, highSurrogate);
        }
        return true;
    }

    /// The two halves of a surrogate pair come as two escapes; a half alone is left out.
    bool ParseUnit(std::string& text, char32_t& highSurrogate) {
        const char* start = at;
        char32_t unit = 0;
        for (int i = 0; i < 4; ++i) {
            if (at == end) {
                at = start;
                return false;
            }
            unit = unit << 4 | HexDigit(*at);
            SkipCharacter();
        }
        if (IsHighSurrogate(unit)) {
            highSurrogate = unit;
            return true;
        }
        if (!IsLowSurrogate(unit)) {
            AppendUtf8(text, unit);
        } else if (highSurrogate != 0) {
            AppendUtf8(text, 0x10000 + ((highSurrogate & 0x3FF) << 10) + (unit & 0x3FF));
        }
        highSurrogate = 0;
        return true;
    }

    double ParseNumber() {
        const char* start = at;
        while (at != end && IsPartOfNumber(*at)) ++at;
        const std::string_view number(start, at);
        if (auto value = ParseDouble(number)) return *value;
        throw JsonError("JSON has a malformed number: " + std::string(number));
    }

    void EatWhitespace() {
        while (at != end && (*at == ' ' || *at == '\t' || *at == '\n' || *at == '\r')) ++at;
    }

    /// A character outside ASCII has several bytes.
    void SkipCharacter() {
        ++at;
        while (at != end && (*at & 0xC0) == 0x80) ++at;
    }

    /// To the next item or closing bracket, over any number of commas.
    bool SkipToItem() {
        EatWhitespace();
        while (at != end && *at == ',') {
            ++at;
            EatWhitespace();
        }
        return at != end && (*at == '"' || TokenLength() != 0);
    }

    bool SkipColon() {
        EatWhitespace();
        if (at != end && *at == ':') {
            ++at;
            return true;
        }
        at += TokenLength();
        return false;
    }

    size_t TokenLength() const {
        if (at == end) return 0;
        constexpr std::string_view marks = "\"{}[]:,-";
        return IsDigit(*at) || marks.find(*at) != marks.npos ? 1 : KeywordLength();
    }

    size_t KeywordLength() const {
        const std::string_view rest(at, end);
        for (std::string_view keyword : {"false", "true", "null"}) {
            if (rest.starts_with(keyword)) return keyword.size();
        }
        return 0;
    }

    const char* at;
    const char* end;
    int depth = 0;
    // Tables at the same depth mostly have the same size, so room for that is reserved at once.
    std::array<uint8_t, kMaxJsonDepth + 1> usualSizes{};
};

/// What a JSON text shows as it stands.
bool IsPlain(char32_t c) {
    return c >= ' ' && c <= '~' && c != '"' && c != '\\';
}

/// Every function takes the write position and returns the next one. As a member, the position would be stored to
/// memory for each character.
class Writer {
public:
    /// Nothing when the tree holds something that JSON can't express.
    std::optional<std::string> Serialize(const Value& value) {
        char* end = SerializeValue(Reserve(nullptr, 2048), value);
        text.resize(end - text.data());
        return isComplete ? std::optional(std::move(text)) : std::nullopt;
    }

private:
    char* SerializeValue(char* at, const Value& value) {
        at = Reserve(at, maxNumberSize);
        switch (value.GetKind()) {
            case Value::Kind::Bool: return Put(at, *value.As<bool>() ? "true" : "false");
            case Value::Kind::Int: return WriteNumber(at, *value.As<int32_t>());
            case Value::Kind::Long: return WriteNumber(at, *value.As<int64_t>());
            case Value::Kind::Float: return WriteNumber(at, *value.As<float>());
            case Value::Kind::Double: return WriteNumber(at, *value.As<double>());
            case Value::Kind::Text: return SerializeString(at, *value.As<std::string>());
            case Value::Kind::List: return SerializeArray(at, *value.As<List>());
            case Value::Kind::Table: return SerializeObject(at, *value.As<Table>());
            default: return SerializeOther(at, value);
        }
    }

    char* SerializeArray(char* at, const List& list) {
        Enter();
        *at++ = '[';
        for (const Value& item : list) {
            at = SerializeValue(at, item);
            *at++ = ',';
        }
        return Leave(at, ']', list.Empty());
    }

    char* SerializeObject(char* at, const Table& table) {
        Enter();
        *at++ = '{';
        for (const auto& [name, value] : table) {
            at = SerializeString(at, name);
            *at++ = ':';
            at = SerializeValue(at, value);
            *at++ = ',';
        }
        return Leave(at, '}', table.Empty());
    }

    void Enter() {
        // A list can be put into itself.
        if (++depth > kMaxJsonDepth) throw JsonError("a tree is nested too deep to be written as JSON");
    }
    char* Leave(char* at, char bracket, bool isEmpty) {
        --depth;
        if (!isEmpty) --at;  // over the last comma
        at = Reserve(at, 1);
        *at++ = bracket;
        return at;
    }

    char* SerializeOther(char* at, const Value& value) {
        if (auto* fragment = value.As<JsonFragment>()) {
            return Put(Reserve(at, fragment->JsonString.size()), fragment->JsonString);
        }
        if (!value.IsNone()) {
            isComplete = false;
            LogError("Failed to serialize type: " + value.TypeName());
        }
        return Put(at, "null");
    }

    char* SerializeString(char* at, std::string_view value) {
        at = Reserve(at, value.size());
        if (!CopyPlain(at + 1, value)) return SerializeEscaped(at, value);
        *at++ = '"';
        at += value.size();
        *at++ = '"';
        return at;
    }

    /// Copies a text as it stands; false when it needs escapes.
    static bool CopyPlain(char* to, std::string_view text) {
        if (text.size() >= 8) return CopyBlocks<uint64_t>(to, text);
        if (text.size() >= 4) return CopyBlocks<uint32_t>(to, text);
        return text.empty() || CopyBlocks<uint8_t>(to, text);
    }

    /// Texts are many and short: the last block overlaps the one before, so that no odd characters remain.
    template <class Block>
    static bool CopyBlocks(char* to, std::string_view text) {
        const size_t last = text.size() - sizeof(Block);
        bool isPlain = CopyBlock<Block>(to + last, &text[last]);
        for (size_t i = 0; i < last; i += sizeof(Block)) isPlain &= CopyBlock<Block>(to + i, &text[i]);
        return isPlain;
    }

    template <class Block>
    static bool CopyBlock(char* to, const char* from) {
        Block characters;
        std::memcpy(&characters, from, sizeof(Block));
        std::memcpy(to, &characters, sizeof(Block));
        // The highest bit of a byte is set beyond ASCII, or when its subtraction goes below zero.
        constexpr Block each = static_cast<Block>(0x0101010101010101);
        const auto marks = characters | (characters - each * ' ') | ((characters ^ each * '"') - each) |
                           ((characters ^ each * '\\') - each) | ((characters ^ each * 0x7F) - each);
        return (marks & each * 0x80) == 0;
    }

    char* SerializeEscaped(char* at, std::string_view value) {
        *at++ = '"';
        for (char32_t c : CodePoints(value)) {
            at = Reserve(at, 12);
            switch (c) {
                case '"': at = Put(at, "\\\""); break;
                case '\\': at = Put(at, "\\\\"); break;
                case '\b': at = Put(at, "\\b"); break;
                case '\t': at = Put(at, "\\t"); break;
                case '\n': at = Put(at, "\\n"); break;
                case '\f': at = Put(at, "\\f"); break;
                case '\r': at = Put(at, "\\r"); break;
                default:
                    if (IsPlain(c)) {
                        *at++ = static_cast<char>(c);
                    } else if (c < 0x10000) {
                        at = SerializeUnit(at, c);
                    } else {
                        at = SerializeUnit(at, 0xD7C0 + (c >> 10));
                        at = SerializeUnit(at, 0xDC00 + (c & 0x3FF));
                    }
            }
        }
        *at++ = '"';
        return at;
    }

    static char* SerializeUnit(char* at, char32_t unit) {
        at = Put(at, "\\u");
        for (int shift = 12; shift >= 0; shift -= 4) *at++ = "0123456789ABCDEF"[unit >> shift & 0xF];
        return at;
    }

    static char* Put(char* at, std::string_view part) {
        std::memcpy(at, part.data(), part.size());
        return at + part.size();
    }

    /// Makes room for so many characters and a few marks around them.
    char* Reserve(char* at, size_t size) {
        size += 8;
        const size_t used = at ? at - text.data() : 0;
        if (text.size() - used >= size) return at;
        text.resize(std::max(text.size() * 2, used + size));
        return text.data() + used;
    }

    std::string text;
    bool isComplete = true;
    int depth = 0;
};

}  // namespace

Value ParseJson(std::string_view text) {
    Value value;
    Reader(text).ParseValue(value);
    return value;
}

std::optional<std::string> WriteJson(const Value& value) {
    try {
        return Writer().Serialize(value);
    } catch (const JsonError& error) {
        LogError(std::string("Failed to serialize: ") + error.what());
        return std::nullopt;
    }
}

}  // namespace engine
