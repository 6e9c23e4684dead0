/*
 * Parses JSON text with Boost and converts the result into the engine's values. ParseDataFile
 * accepts only a table at the top; for other input it logs one fault with its line and returns
 * nothing. The header boost/json/src.hpp contains the library's implementation, so only one source
 * file of a program may include it.
 */
#include "engine/assets/DataFile.h"

#include "engine/base/system/Log.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <boost/json/src.hpp>

namespace engine {

namespace json = boost::json;

// Calls itself for nested lists and tables; the parser's max_depth of 100 limits how deep that
// goes.
static Value ToValue(const json::value& parsed) {
    switch (parsed.kind()) {
        case json::kind::null: return {};
        case json::kind::bool_: return parsed.get_bool();
        case json::kind::int64: {
            const int64_t number = parsed.get_int64();
            // Whole numbers become 32-bit where they fit: 5 does, 3000000000 stays 64-bit.
            return std::in_range<int32_t>(number) ? Value(static_cast<int32_t>(number)) : Value(number);
        }
        case json::kind::uint64: return parsed.get_uint64();
        case json::kind::double_: return parsed.get_double();
        case json::kind::string: return std::string_view(parsed.get_string());
        case json::kind::array: {
            List list;
            for (const json::value& item : parsed.get_array()) list.Add(ToValue(item));
            return list;
        }
        case json::kind::object: {
            Table table;
            for (const auto& [name, item] : parsed.get_object()) table.Set(std::string_view(name), ToValue(item));
            return table;
        }
    }
    return {};
}

/// "Views/Mail.json, line 3: syntax error before "2}""
static void LogFault(std::string_view path, std::string_view text, size_t at, const std::string& fault) {
    const auto line = 1 + std::count(text.begin(), text.begin() + at, '\n');
    const std::string_view rest = text.substr(at, text.find('\n', at) - at);
    LogError(std::string(path) + ", line " + std::to_string(line) + ": " + fault +
             (rest.empty() ? "" : " before \"" + std::string(rest.substr(0, 40)) + "\""));
}

std::optional<Table> ParseDataFile(std::string_view path, std::string_view text) {
    json::stream_parser parser({}, {.max_depth = 100, .allow_comments = true, .allow_trailing_commas = true});
    json::error_code error;
    // After a broken comment, the parser's position lies anywhere.
    const size_t read = std::min(parser.write_some({text.data(), text.size()}, error), text.size());
    // The parser stops behind the first complete value, so text left over without an error is
    // something extra, like the second table in "{} {}".
    if (!error && read < text.size()) {
        LogFault(path, text, read, "the data has ended");
        return std::nullopt;
    }
    // Text that breaks off, like "{", is no error until the parser hears that nothing more comes.
    if (!error) parser.finish(error);
    if (error) {
        LogFault(path, text, read, error.message());
    } else if (Value data = ToValue(parser.release()); auto* table = data.As<Table>()) {
        return *table;
    } else {
        // The text is valid JSON but has, say, a list at the top, so the fault is reported at its
        // start.
        LogFault(path, text, 0, "expected {");
    }
    return std::nullopt;
}

}  // namespace engine
