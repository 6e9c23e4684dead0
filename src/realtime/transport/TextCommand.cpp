/*
 * Splits a text command at its first colon into a name and a JSON payload, and joins the two again
 * for sending.
 */
#include "realtime/transport/TextCommand.h"

#include "core/json/JSON.h"

namespace QZ::Lumox {

TextCommand TextCommand::Parse(std::string_view text) {
    const size_t colon = text.find(':');
    // Text that starts with a colon is a name as a whole: ":7" stays ":7".
    if (colon == text.npos || colon == 0) return {std::string(text)};
    const std::string name(text.substr(0, colon));
    try {
        return {name, JSON::Parse(text.substr(colon + 1))};
    } catch (const JsonError&) {
        return {name};
    }
}

std::string TextCommand::ToString() const {
    return payload ? name + ":" + JSON::Stringify(payload).value_or("") : name;
}

}  // namespace QZ::Lumox
