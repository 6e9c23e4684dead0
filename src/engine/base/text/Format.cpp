/*
 * Fills patterns with values. SplitPattern passes plain text straight to the result and each
 * placeholder to a function that parses it, has the formatter write its argument and pads that to
 * the wanted width. Errors on the way are thrown again with the pattern in their message.
 */
#include "engine/base/text/Format.h"

#include "engine/base/system/DateTime.h"
#include "engine/base/text/Utf16.h"

#include <algorithm>

namespace engine {

namespace {

/// "{1,-5:F2}" taken apart.
struct Placeholder {
    size_t argument = 0;
    int width = 0;
    std::string_view format;
};

/// Reads what stands between the braces.
std::optional<Placeholder> ParsePlaceholder(std::string_view text) {
    Placeholder placeholder;
    // The format is cut off first, so a comma in it isn't taken for the one before the width. It
    // remains a view into the pattern.
    const size_t colon = text.find(':');
    if (colon != std::string_view::npos) placeholder.format = text.substr(colon + 1);
    text = text.substr(0, colon);

    // Also takes the digits off the text: of "1,-5" this leaves ",-5".
    const std::optional<size_t> argument = TakeArgumentNumber(text);
    if (!argument) return std::nullopt;
    placeholder.argument = *argument;

    // Blanks may stand before the comma. If nothing else follows, the search gives npos, which is
    // too much to remove, hence the limit.
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    if (text.empty()) return placeholder;
    if (text[0] != ',') return std::nullopt;
    const std::optional<int32_t> width = ParseInt32(text.substr(1));
    if (!width || std::abs(*width) > 9999) return std::nullopt;
    placeholder.width = *width;
    return placeholder;
}

// Pads to a width in UTF-16 units, not bytes. "ab" gets three blanks before it for 5 and three
// behind it for -5; a longer argument is never cut.
void AppendAligned(std::string& text, std::string_view argument, int width) {
    const size_t length = width == 0 ? 0 : Utf16Length(argument);
    const size_t wanted = std::abs(width);
    const size_t blanks = wanted > length ? wanted - length : 0;
    if (width > 0) text.append(blanks, ' ');
    text += argument;
    if (width < 0) text.append(blanks, ' ');
}

}  // namespace

std::string FormatArgument(const Value& argument, std::string_view format) {
    // A format given for a time span is ignored, as it is for kinds that the switch below doesn't
    // name.
    if (const auto* span = argument.As<TimeSpan>()) return ToText(*span);
    if (const auto* date = argument.As<DateTime>()) return format.empty() ? ToText(*date) : date->Format(format);
    if (format.empty()) return argument.ToText();
    switch (argument.GetKind()) {
        case Value::Kind::Int: return FormatNumber(*argument.As<int32_t>(), format);
        case Value::Kind::Long: return FormatNumber(*argument.As<int64_t>(), format);
        case Value::Kind::Float: return FormatNumber(*argument.As<float>(), format);
        case Value::Kind::Double: return FormatNumber(*argument.As<double>(), format);
        default: return argument.ToText();
    }
}

std::string FormatValues(std::string_view pattern, std::span<const Value> arguments, ArgumentFormatter formatter) {
    std::string text;
    const auto fill = [&](std::string_view braces) {
        const std::optional<Placeholder> placeholder = ParsePlaceholder(braces);
        if (!placeholder) throw FormatError("a malformed placeholder");
        // Patterns made at run time weren't checked by the compiler, so the number must be
        // compared here before it is used as an index.
        if (placeholder->argument >= arguments.size()) throw FormatError("a placeholder without an argument");
        AppendAligned(text, formatter(arguments[placeholder->argument], placeholder->format), placeholder->width);
    };
    try {
        SplitPattern(pattern, [&](std::string_view plain) { text += plain; }, fill);
    } catch (const FormatError& error) {
        // Errors that the formatter throws as FormatError get the pattern added, too.
        throw FormatError(std::string(error.what()) + " in \"" + std::string(pattern) + '"');
    }
    return text;
}

}  // namespace engine
