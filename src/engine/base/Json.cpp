#include "engine/base/Json.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Utf16.h"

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
    bool ReadValue(Value& value) {
        SkipWhiteSpace();
        const char first = at == end ? '\0' : *at;
        if (first == '"') {
            std::string text;
            if (ReadText(text)) value = std::move(text);
        } else if (first == '-' || IsDigit(first)) {
            value = ReadNumber();
        } else if (first == '{' || first == '[') {
            if (depth == kMaxJsonDepth) throw JsonError("JSON is nested too deep");
            ++depth;
            first == '{' ? ReadTable(value) : ReadList(value);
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
    void ReadTable(Value& value) {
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
            if (!ReadText(name) || !SkipColon()) return;
            Value& item = table.At(std::move(name));
            item = {};
            if (!ReadValue(item)) return;
        }
    }

    void ReadList(Value& value) {
        List list;
        ++at;
        while (SkipToItem()) {
            if (*at == ']') {
                ++at;
                value = std::move(list);
                return;
            }
            if (!ReadValue(list.Items().emplace_back())) return;
        }
    }

    /// Takes whatever stands here for the opening quote.
    bool ReadText(std::string& text) {
        char32_t highSurrogate = 0;
        ++at;
        while (true) {
            const char* start = at;
            while (at != end && *at != '"' && *at != '\\') ++at;
            text.append(start, at);
            if (at == end) return false;
            if (*at++ == '"') return true;
            if (!ReadEscape(text, highSurrogate)) return false;
        }
    }

    bool ReadEscape(std::string& text, char32_t& highSurrogate) {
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
            case 'u': return ReadUnit(text, highSurrogate);
        }
        return true;
    }

    /// The two halves of a surrogate pair come as two escapes; a half alone is left out.
    bool ReadUnit(std::string& text, char32_t& highSurrogate) {
        const char* start = at;
        char32_t unit = 0;
        for (int i = 0; i < 4; ++i) {
            if (at == end) return at = start, false;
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

    double ReadNumber() {
        const char* start = at;
        while (at != end && IsPartOfNumber(*at)) ++at;
        const std::string_view number(start, at);
        if (auto value = ParseDouble(number)) return *value;
        throw JsonError("JSON has a malformed number: " + std::string(number));
    }

    void SkipWhiteSpace() {
        while (at != end && (*at == ' ' || *at == '\t' || *at == '\n' || *at == '\r')) ++at;
    }

    /// A character outside ASCII has several bytes.
    void SkipCharacter() {
        ++at;
        while (at != end && (*at & 0xC0) == 0x80) ++at;
    }

    /// To the next item or closing bracket, over any number of commas.
    bool SkipToItem() {
        SkipWhiteSpace();
        while (at != end && *at == ',') {
            ++at;
            SkipWhiteSpace();
        }
        return at != end && (*at == '"' || TokenLength() != 0);
    }

    bool SkipColon() {
        SkipWhiteSpace();
        if (at != end && *at == ':') return ++at, true;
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
    // Tables that lie equally deep are mostly alike.
    std::array<uint8_t, kMaxJsonDepth + 1> usualSizes{};
};

/// What a text shows as it stands.
constexpr auto isPlain = [] {
    std::array<bool, 256> table{};
    for (int c = 0x20; c <= 0x7E; ++c) table[c] = c != '"' && c != '\\';
    return table;
}();

class Writer {
public:
    Writer() : text(2048, '\0'), end(text.data()) {}

    std::string Finish() {
        text.resize(end - text.data());
        return std::move(text);
    }

    /// Writes "null" for what JSON can't express, and gives false.
    bool Write(const Value& value) {
        switch (value.GetKind()) {
            case Value::Kind::Bool: Append(*value.As<bool>() ? "true" : "false"); return true;
            case Value::Kind::Int: WriteNumber(*value.As<int32_t>()); return true;
            case Value::Kind::Long: WriteNumber(*value.As<int64_t>()); return true;
            case Value::Kind::Float: WriteNumber(*value.As<float>()); return true;
            case Value::Kind::Double: WriteNumber(*value.As<double>()); return true;
            case Value::Kind::Text: WriteText(*value.As<std::string>()); return true;
            case Value::Kind::List: return WriteList(*value.As<List>());
            case Value::Kind::Table: return WriteTable(*value.As<Table>());
            default: return WriteOther(value);
        }
    }

private:
    bool WriteList(const List& list) {
        Enter('[');
        bool complete = true;
        for (const Value& item : list) {
            complete &= Write(item);
            Append(',');
        }
        Leave(']', list.Empty());
        return complete;
    }

    bool WriteTable(const Table& table) {
        Enter('{');
        bool complete = true;
        for (const auto& [name, value] : table) {
            WriteText(name);
            Append(':');
            complete &= Write(value);
            Append(',');
        }
        Leave('}', table.Empty());
        return complete;
    }

    void Enter(char bracket) {
        // A list can be put into itself.
        if (++depth > kMaxJsonDepth) throw JsonError("a tree is nested too deep to be written as JSON");
        Append(bracket);
    }
    void Leave(char bracket, bool isEmpty) {
        if (!isEmpty) --end;  // the last comma
        Append(bracket);
        --depth;
    }

    bool WriteOther(const Value& value) {
        auto* fragment = value.As<JsonFragment>();
        Append(fragment ? std::string_view(fragment->JsonString) : "null");
        if (fragment || value.IsNone()) return true;
        LogError("Failed to serialize type: " + value.TypeName());
        return false;
    }

    void WriteNumber(auto value) {
        number.clear();
        AppendNumber(number, value);
        Append(number);
    }

    void WriteText(std::string_view value) {
        char* out = Reserve(value.size() + 2);
        *out++ = '"';
        for (char c : value) {
            if (!isPlain[static_cast<unsigned char>(c)]) return WriteEscaped(value);
            *out++ = c;
        }
        *out++ = '"';
        end = out;
    }

    void WriteEscaped(std::string_view value) {
        Append('"');
        for (char32_t c : CodePoints(value)) {
            switch (c) {
                case '"': Append("\\\""); break;
                case '\\': Append("\\\\"); break;
                case '\b': Append("\\b"); break;
                case '\t': Append("\\t"); break;
                case '\n': Append("\\n"); break;
                case '\f': Append("\\f"); break;
                case '\r': Append("\\r"); break;
                default:
                    if (c < 0x80 && isPlain[c]) {
                        Append(static_cast<char>(c));
                    } else if (c < 0x10000) {
                        WriteUnit(c);
                    } else {
                        WriteUnit(0xD7C0 + (c >> 10));
                        WriteUnit(0xDC00 + (c & 0x3FF));
                    }
            }
        }
        Append('"');
    }

    void WriteUnit(char32_t unit) {
        Append("\\u");
        for (int shift = 12; shift >= 0; shift -= 4) Append("0123456789ABCDEF"[unit >> shift & 0xF]);
    }

    void Append(char c) {
        *Reserve(1) = c;
        ++end;
    }
    void Append(std::string_view part) {
        std::memcpy(Reserve(part.size()), part.data(), part.size());
        end += part.size();
    }

    /// The end of the text, with room for more.
    char* Reserve(size_t more) {
        const size_t size = end - text.data();
        if (text.size() - size < more) {
            text.resize(std::max(text.size() * 2, size + more));
            end = text.data() + size;
        }
        return end;
    }

    std::string text;
    char* end;
    std::string number;
    int depth = 0;
};

}  // namespace

Value ParseJson(std::string_view text) {
    Value value;
    Reader(text).ReadValue(value);
    return value;
}

std::optional<std::string> WriteJson(const Value& value) {
    Writer writer;
    try {
        if (writer.Write(value)) return writer.Finish();
    } catch (const JsonError& error) {
        LogError(std::string("Failed to serialize: ") + error.what());
    }
    return std::nullopt;
}

}  // namespace engine
