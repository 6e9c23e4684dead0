/*
 * Converts the settings of move events between fields and text. In reading, ParseEventProperties
 * splits the line into a map, and the Entry overloads fetch their key from it through the Param
 * functions, which hand ReadParam the reader for their type. In writing, Entry formats the field
 * and Write appends it to the archive's text. Writers and readers depend on each other's format,
 * so a change of a separator or of the order of numbers has to be made on both sides.
 */
#include "characters/moves/events/PropertyString.h"

#include "engine/base/Json.h"
#include "engine/base/text/NumberFormat.h"
#include "engine/base/text/Text.h"

namespace MoveEditor {

namespace {

bool ReadBool(std::string_view text) {
    return ParseBool(text).value_or(false);
}
int32_t ReadInt(std::string_view text) {
    return ParseInt32(text).value_or(0);
}
float ReadNumber(std::string_view text) {
    return ParseFloat(text).value_or(0);
}

// Only too few numbers are an error. A piece that can't be read counts as 0, and surplus numbers
// stay in the result: "1,x,3" with a count of 2 gives 1, 0 and 3.
std::vector<float> ReadNumbers(std::string_view text, size_t count) {
    std::vector<float> numbers;
    for (const std::string& piece : Split(text, ',')) numbers.push_back(ReadNumber(piece));
    if (numbers.size() < count)
        throw PropertyError("Expected " + ToText(count) + " numbers in \"" + std::string(text) + "\"");
    return numbers;
}

// Text before the first "(" is ignored, which lets the "RGBA" prefix of a written colour pass.
std::vector<float> ReadTuple(std::string_view text, size_t count) {
    const size_t open = text.find('(');
    const size_t close = text.find(')');
    // A missing "(" yields npos, the largest value, so open > close catches it. A missing ")"
    // needs its own test, because nothing is greater than npos.
    if (close == text.npos || open > close) throw PropertyError("Expected brackets in \"" + std::string(text) + "\"");
    return ReadNumbers(text.substr(open + 1, close - open - 1), count);
}

// The text is empty only before the first number, which therefore gets the bracket and the others
// a comma: 0, 1 and 0 in "F1" give "(0.0, 1.0, 0.0)".
std::string WriteTuple(std::initializer_list<float> numbers, std::string_view format) {
    std::string text;
    for (const float number : numbers) text += (text.empty() ? "(" : ", ") + FormatNumber(number, format);
    return text + ")";
}

std::string WriteColour(const Colour& colour) {
    return "RGBA" + WriteTuple({colour.r, colour.g, colour.b, colour.a}, "F3");
}

// The result is a value of its own, never a reference into the map. Exceptions of the reader pass
// through to the caller.
template <class T, class Reader>
T ReadParam(const ParsedProperties& parsed, std::string_view key, const T& absent, Reader read) {
    const auto found = parsed.find(key);
    return found == parsed.end() ? absent : read(found->second);
}

}  // namespace

namespace MoveUtils {

ParsedProperties ParseEventProperties(std::string_view propertyString) {
    ParsedProperties parsed;
    for (const std::string& entry : Split(propertyString, ';')) {
        const std::vector<std::string> parts = Split(entry, '=');
        // This also drops whatever follows the final ";" that Write puts after each entry. From
        // "a=1;b;c=2=3;" only a is kept.
        if (parts.size() != 2) continue;
        // emplace keeps the existing entry and reports the clash, so a repeated key is noticed
        // instead of one value silently winning.
        const bool isNew = parsed.emplace(parts[0], parts[1]).second;
        if (!isNew) throw PropertyError("The key \"" + parts[0] + "\" is repeated in a property string");
    }
    return parsed;
}

std::string ParseStringParam(const ParsedProperties& parsed, std::string_view key, const std::string& absent) {
    return ReadParam(parsed, key, absent, [](const std::string& text) { return text; });
}
bool ParseBoolParam(const ParsedProperties& parsed, std::string_view key, bool absent) {
    return ReadParam(parsed, key, absent, ReadBool);
}
int32_t ParseIntParam(const ParsedProperties& parsed, std::string_view key, int32_t absent) {
    return ReadParam(parsed, key, absent, ReadInt);
}
float ParseFloatParam(const ParsedProperties& parsed, std::string_view key, float absent) {
    return ReadParam(parsed, key, absent, ReadNumber);
}
Vec2 ParseVector2Param(const ParsedProperties& parsed, std::string_view key, const Vec2& absent) {
    return ReadParam(parsed, key, absent, ParseVector2);
}
Vec3 ParseVector3Param(const ParsedProperties& parsed, std::string_view key, const Vec3& absent) {
    return ReadParam(parsed, key, absent, ParseVector3);
}
Colour ParseColorParam(const ParsedProperties& parsed, std::string_view key, const Colour& absent) {
    return ReadParam(parsed, key, absent, ParseColor);
}
Curve ParseAnimationCurveParam(const ParsedProperties& parsed, std::string_view key, const Curve& absent) {
    return ReadParam(parsed, key, absent, ParseAnimationCurve);
}
Gradient ParseGradientParam(const ParsedProperties& parsed, std::string_view key, const Gradient& absent) {
    return ReadParam(parsed, key, absent, ParseGradient);
}
Value ParseJsonParam(const ParsedProperties& parsed, std::string_view key, const Value& absent) {
    return ReadParam(parsed, key, absent, ParseJson);
}

// Names are tried first, then a plain number. The number isn't checked against the members, so
// "99" is returned as 99 even if no member has that value.
int32_t ParseEnumMember(const EnumNames& names, std::string_view text) {
    for (const EnumNames::Member& member : names.Members()) {
        if (member.name == text) return member.value;
    }
    if (const auto number = ParseInt32(text)) return *number;
    throw PropertyError("\"" + std::string(text) + "\" names no member of its enumeration");
}

Vec2 ParseVector2(std::string_view text) {
    const auto numbers = ReadTuple(text, 2);
    return {numbers[0], numbers[1]};
}

Vec3 ParseVector3(std::string_view text) {
    const auto numbers = ReadTuple(text, 3);
    return {numbers[0], numbers[1], numbers[2]};
}

// Alpha is required: "(1, 0, 0)" throws, while a fifth number would be ignored.
Colour ParseColor(std::string_view text) {
    const auto numbers = ReadTuple(text, 4);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Curve ParseAnimationCurve(std::string_view text) {
    // StringifyAnimationCurve writes a curve without keys as empty text, so that text has to be
    // readable here.
    if (text.empty()) return {};
    std::vector<Curve::Key> keys;
    // Each key is time, value, in tangent and out tangent, without brackets: "0,0,0,1|1,1,1,0"
    // gives two keys. They keep the order of the text.
    for (const std::string& key : Split(text, '|')) {
        const auto numbers = ReadNumbers(key, 4);
        keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    return Curve(std::move(keys));
}

Gradient ParseGradient(std::string_view text) {
    Gradient gradient;
    // The parsed keys are appended, so colours that a new gradient may start with have to go
    // first, even when the text is empty.
    gradient.colours.clear();
    if (text.empty()) return gradient;
    for (const std::string& key : Split(text, '|')) {
        const std::vector<std::string> parts = Split(key, '&');
        // The size is tested before parts[1] is touched. Unlike the numbers of a tuple, an
        // unreadable time isn't taken as 0 but throws, as a missing one does.
        const auto time = parts.size() < 2 ? std::nullopt : ParseFloat(parts[1]);
        if (!time) throw PropertyError("The gradient key \"" + key + "\" has no time");
        gradient.colours.push_back({ParseColor(parts[0]), *time});
    }
    return gradient;
}

std::string StringifyAnimationCurve(const Curve& curve) {
    std::string text;
    for (const Curve::Key& key : curve.Keys()) {
        if (!text.empty()) text += '|';
        text += ToText(key.time) + ',' + ToText(key.value) + ',' + ToText(key.inTangent) + ',' + ToText(key.outTangent);
    }
    return text;
}

// A red key halfway reads "RGBA(1.000, 0.000, 0.000, 1.000)&0.5". Colours are rounded to three
// decimals, so finer differences don't survive writing and reading.
std::string StringifyGradientColorKeys(const Gradient& gradient) {
    std::string text;
    for (const Gradient::ColourKey& key : gradient.colours) {
        if (!text.empty()) text += '|';
        text += WriteColour(key.colour) + '&' + ToText(key.time);
    }
    return text;
}

// An absent value and one that WriteJson fails on both give empty text, so the caller can't tell
// them apart.
std::string StringfyToJson(const Value& value) {
    return value.IsNone() ? "" : WriteJson(value).value_or("");
}

}  // namespace MoveUtils

using namespace MoveUtils;

void PropertyArchive::Write(std::string_view key, std::string_view value) {
    text.append(key).append("=").append(value).append(";");
}

// Each direction uses one of the two strings: reading ignores `written` and clears the field if
// the key is absent, while writing leaves the field alone.
void PropertyArchive::Name(std::string_view key, std::string& field, const std::string& written) {
    if (parsed) field = ParseStringParam(*parsed, key, "");
    else Write(key, written);
}

void PropertyArchive::Entry(std::string_view key, std::string& field) {
    Name(key, field, field);
}

void PropertyArchive::Entry(std::string_view key, bool& field, bool absent) {
    if (parsed) field = ParseBoolParam(*parsed, key, absent);
    else Write(key, ToText(field));
}

// There is no default to pass: without its key the field becomes 0, whatever it held before.
void PropertyArchive::Entry(std::string_view key, int32_t& field) {
    if (parsed) field = ParseIntParam(*parsed, key, 0);
    else Write(key, ToText(field));
}

void PropertyArchive::Entry(std::string_view key, float& field, float absent) {
    if (parsed) field = ParseFloatParam(*parsed, key, absent);
    else Write(key, ToText(field));
}

// Vectors keep a single decimal, so a component such as 1.25 doesn't come back exactly.
void PropertyArchive::Entry(std::string_view key, Vec2& field, const Vec2& absent) {
    if (parsed) field = ParseVector2Param(*parsed, key, absent);
    else Write(key, WriteTuple({field.x, field.y}, "F1"));
}

void PropertyArchive::Entry(std::string_view key, Vec3& field, const Vec3& absent) {
    if (parsed) field = ParseVector3Param(*parsed, key, absent);
    else Write(key, WriteTuple({field.x, field.y, field.z}, "F1"));
}

void PropertyArchive::Entry(std::string_view key, Colour& field, const Colour& absent) {
    if (parsed) field = ParseColorParam(*parsed, key, absent);
    else Write(key, WriteColour(field));
}

void PropertyArchive::Entry(std::string_view key, Curve& field, const Curve& absent) {
    if (parsed) field = ParseAnimationCurveParam(*parsed, key, absent);
    else Write(key, StringifyAnimationCurve(field));
}

// The default is parsed from empty text rather than default-constructed, which guarantees a
// gradient without colour keys.
void PropertyArchive::Entry(std::string_view key, Gradient& field) {
    if (parsed) field = ParseGradientParam(*parsed, key, ParseGradient(""));
    else Write(key, StringifyGradientColorKeys(field));
}

}  // namespace MoveEditor
