#include "engine/base/Json.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Utf16.h"

#include <algorithm>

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

    /// False, without a step, when no value starts here.
    bool ReadValue(Value& value) {
        SkipWhiteSpace();
        const char first = at == end ? '\0' : *at;
        if (first == '"') {
            std::string text;
            if (ReadText(text)) value = std::move(text);
        } else if (first == '{' || first == '[') {
            if (++depth > kMaxJsonDepth) throw JsonError("JSON is nested too deep");
            value = first == '{' ? ReadTable() : ReadList();
            --depth;
        } else if (first == '-' || IsDigit(first)) {
            value = ReadNumber();
        } else if (const size_t length = KeywordLength()) {
            if (first != 'n') value = first == 't';
            at += length;
        } else {
            return false;
        }
        return true;
    }

private:
    Value ReadTable() {
        Table table;
        ++at;
        while (SkipToItem()) {
            if (*at == '}') return ++at, table;
            std::string name;
            Value value;
            if (!ReadText(name) || !SkipColon() || !ReadValue(value)) break;
            table.Set(name, std::move(value));
        }
        return {};
    }

    Value ReadList() {
        List list;
        ++at;
        while (SkipToItem()) {
            if (*at == ']') return ++at, list;
            Value value;
            if (!ReadValue(value)) break;
            list.Add(std::move(value));
        }
        return {};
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
        return TokenLength() != 0;
    }

    bool SkipColon() {
        SkipWhiteSpace();
        const bool isColon = at != end && *at == ':';
        at += TokenLength();
        return isColon;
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
};

class Writer {
public:
    std::string text;

    /// Writes "null" for what JSON can't express, and gives false.
    bool Write(const Value& value) {
        switch (value.GetKind()) {
            case Value::Kind::Bool: text += *value.As<bool>() ? "true" : "false"; return true;
            case Value::Kind::Int:
            case Value::Kind::Long:
            case Value::Kind::Float:
            case Value::Kind::Double: value.AppendText(text); return true;
            case Value::Kind::Text: WriteText(*value.As<std::string>()); return true;
            case Value::Kind::List: return WriteList(*value.As<List>());
            case Value::Kind::Table: return WriteTable(*value.As<Table>());
            default: break;
        }
        auto* fragment = value.As<JsonFragment>();
        text += fragment ? std::string_view(fragment->JsonString) : "null";
        if (fragment || value.IsNone()) return true;
        LogError("Failed to serialize type: " + value.TypeName());
        return false;
    }

private:
    bool WriteList(const List& list) {
        Enter('[');
        bool complete = true;
        for (const Value& item : list) {
            if (&item != list.begin()) text += ',';
            complete &= Write(item);
        }
        Leave(']');
        return complete;
    }

    bool WriteTable(const Table& table) {
        Enter('{');
        bool complete = true;
        for (const Table::Entry& entry : table) {
            if (&entry != table.begin()) text += ',';
            WriteText(entry.name);
            text += ':';
            complete &= Write(entry.value);
        }
        Leave('}');
        return complete;
    }

    void Enter(char bracket) {
        // A list can be put into itself.
        if (++depth > kMaxJsonDepth) throw JsonError("a tree is nested too deep to be written as JSON");
        text += bracket;
    }
    void Leave(char bracket) {
        text += bracket;
        --depth;
    }

    void WriteText(std::string_view value) {
        text += '"';
        while (!value.empty()) {
            const size_t plain = std::ranges::find_if_not(value, IsPlain) - value.begin();
            text += value.substr(0, plain);
            value.remove_prefix(plain);
            if (!value.empty()) value.remove_prefix(WriteEscape(value));
        }
        text += '"';
    }

    static bool IsPlain(char c) { return c >= 0x20 && c <= 0x7E && c != '"' && c != '\\'; }

    /// Writes the first character escaped and gives its size.
    size_t WriteEscape(std::string_view value) {
        switch (value[0]) {
            case '"': text += "\\\""; return 1;
            case '\\': text += "\\\\"; return 1;
            case '\b': text += "\\b"; return 1;
            case '\t': text += "\\t"; return 1;
            case '\n': text += "\\n"; return 1;
            case '\f': text += "\\f"; return 1;
            case '\r': text += "\\r"; return 1;
        }
        const CodePoints::Iterator character(value);
        if (*character < 0x10000) {
            WriteUnit(*character);
        } else {
            WriteUnit(0xD7C0 + (*character >> 10));
            WriteUnit(0xDC00 + (*character & 0x3FF));
        }
        return character.Bytes().size();
    }

    void WriteUnit(char32_t unit) {
        text += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) text += "0123456789ABCDEF"[unit >> shift & 0xF];
    }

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
    writer.text.reserve(2048);
    try {
        if (writer.Write(value)) return std::move(writer.text);
    } catch (const JsonError& error) {
        LogError(std::string("Failed to serialize: ") + error.what());
    }
    return std::nullopt;
}

}  // namespace engine
