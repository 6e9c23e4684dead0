/*
 * Reads text as JSON and turns a JsonError into a warning and none; other exceptions still reach
 * the caller.
 */
#include "core/json/JSON.h"

#include "engine/base/system/Log.h"

namespace QZ {

Value JSON::ParseOrNone(std::string_view text, std::string_view source) {
    try {
        return Parse(text);
    } catch (const JsonError& error) {
        LogWarning("Nothing is read from " + std::string(source) + ": " + error.what());
        return {};
    }
}

}  // namespace QZ
