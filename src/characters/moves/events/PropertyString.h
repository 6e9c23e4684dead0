#pragma once

#include "characters/moves/MoveEditor.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Curve.h"
#include "engine/base/maths/Gradient.h"
#include "engine/base/maths/Maths.h"

#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

/// The settings of a move event as one line of text: "en=glow;dur=1.5;o=(0.0, 1.0, 0.0);". Nothing is escaped, so no
/// value may contain ";" or "=".
namespace MoveEditor {

using ParsedProperties = std::map<std::string, std::string, std::less<>>;

/// A repeated key, an unknown enumeration member, or a malformed vector, colour or gradient.
class PropertyError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

namespace MoveUtils {

/// Entries without exactly one "=" are dropped.
ParsedProperties ParseEventProperties(std::string_view propertyString);

// These return the default only if the key is absent: an invalid boolean or number is read as false or 0.

std::string ParseStringParam(const ParsedProperties& parsed, std::string_view key, const std::string& absent);
bool ParseBoolParam(const ParsedProperties& parsed, std::string_view key, bool absent);
int32_t ParseIntParam(const ParsedProperties& parsed, std::string_view key, int32_t absent);
float ParseFloatParam(const ParsedProperties& parsed, std::string_view key, float absent);
Vec2 ParseVector2Param(const ParsedProperties& parsed, std::string_view key, const Vec2& absent);
Vec3 ParseVector3Param(const ParsedProperties& parsed, std::string_view key, const Vec3& absent);
Colour ParseColorParam(const ParsedProperties& parsed, std::string_view key, const Colour& absent);
Curve ParseAnimationCurveParam(const ParsedProperties& parsed, std::string_view key, const Curve& absent);
Gradient ParseGradientParam(const ParsedProperties& parsed, std::string_view key, const Gradient& absent);
Value ParseJsonParam(const ParsedProperties& parsed, std::string_view key, const Value& absent);

int32_t ParseEnumMember(const EnumNames& names, std::string_view text);
template <NamedEnum E>
E ParseEnumParam(const ParsedProperties& parsed, std::string_view key, E absent) {
    const auto found = parsed.find(key);
    return found == parsed.end() ? absent : static_cast<E>(ParseEnumMember(NamesOf(absent), found->second));
}

Vec2 ParseVector2(std::string_view text);
Vec3 ParseVector3(std::string_view text);
Colour ParseColor(std::string_view text);
/// The empty text gives a curve, or a gradient, without keys.
Curve ParseAnimationCurve(std::string_view text);
Gradient ParseGradient(std::string_view text);

std::string StringifyAnimationCurve(const Curve& curve);
std::string StringifyGradientColorKeys(const Gradient& gradient);
std::string StringfyToJson(const Value& value);

}  // namespace MoveUtils

/// Writes fields to a property string or reads them from a parsed one, so that each key is listed once for both
/// directions. The last argument of Entry is the value of a field whose key is absent.
class PropertyArchive {
public:
    /// A writer.
    PropertyArchive() = default;
    /// A reader.
    explicit PropertyArchive(const ParsedProperties& parsed) : parsed(&parsed) {}

    const std::string& GetText() const { return text; }

    void Entry(std::string_view key, std::string& field);
    void Entry(std::string_view key, bool& field, bool absent = false);
    void Entry(std::string_view key, int32_t& field);
    void Entry(std::string_view key, float& field, float absent = 0);
    void Entry(std::string_view key, Vec2& field, const Vec2& absent);
    void Entry(std::string_view key, Vec3& field, const Vec3& absent = Vec3(0));
    void Entry(std::string_view key, Colour& field, const Colour& absent);
    void Entry(std::string_view key, Curve& field, const Curve& absent);
    void Entry(std::string_view key, Gradient& field);
    template <NamedEnum E>
    void Entry(std::string_view key, E& field, E absent = E()) {
        if (parsed) field = MoveUtils::ParseEnumParam(*parsed, key, absent);
        else Write(key, ToText(field));
    }
    /// An asset is stored by name: writes the given name, or reads it into the field.
    void Name(std::string_view key, std::string& field, const std::string& written);

private:
    void Write(std::string_view key, std::string_view value);

    const ParsedProperties* parsed = nullptr;
    std::string text;
};

/// Base of the settings of events. T lists its keys in `void Archive(PropertyArchive&)`.
template <class T>
struct EventProperties {
    std::string Serialize() const {
        PropertyArchive writer;
        T settings = static_cast<const T&>(*this);
        settings.Archive(writer);
        return writer.GetText();
    }
    static T Deserialize(const ParsedProperties& parsedProperties) {
        PropertyArchive reader(parsedProperties);
        T settings;
        settings.Archive(reader);
        return settings;
    }
    static T Deserialize(std::string_view propertyString) {
        return Deserialize(MoveUtils::ParseEventProperties(propertyString));
    }
};

}  // namespace MoveEditor
