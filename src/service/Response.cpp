/*
 * Gives typed views of a reply's result and turns its error into text for the player. An error is
 * looked up in the string tables first, then taken literally after "^", then given to the
 * translator, and at last replaced by a general text.
 */
#include "service/Response.h"

#include "core/json/Dot.h"
#include "engine/base/Global.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "service/Hooks.h"

namespace QZ::Lumox {

// Lets the accessors return a reference when the type doesn't fit.
static const Value none;
static Global<Function<std::string, std::string>> translator;

const Value& Response::hashtable() const {
    return result.As<Table>() ? result : none;
}

const Value& Response::arrayList() const {
    return result.As<List>() ? result : none;
}

std::string Response::str() const {
    auto* text = result.As<std::string>();
    return text ? *text : "";
}

bool Response::empty() const {
    if (auto* table = result.As<Table>()) return table->Empty();
    if (auto* list = result.As<List>()) return list->Empty();
    if (auto* text = result.As<std::string>()) return text->empty();
    // Numbers and booleans count as content, even 0 and false.
    return !result;
}

/// The server may send fewer arguments than the text has places.
static std::string Fill(const std::string& text, const List& arguments) {
    try {
        return arguments.Empty() ? text : FormatValues(text, arguments.Items());
    } catch (const FormatError& error) {
        LogWarning(error.what());
        return text;
    }
}

std::string Response::localizedError() const {
    if (!error) return "";
    const std::string id = Replace(error.ToText(), "Error: ", "");
    std::string found;
    // Never an empty text: callers would take that for a success.
    if (StringTables::Find(id, found) && !found.empty()) return Fill(found, Dot::Array("errArgs", hashtable()));
    // A lone "^" would give an empty text, so it goes on to the translator.
    if (id.starts_with("^") && id.size() > 1) return id.substr(1);
    const std::string translated = (*translator)(id);
    // A translator that returns the id unchanged doesn't know it.
    if (!translated.empty() && translated != id) return translated;
    return StringTables::Get("ID_LUMOX_ERROR_UNKNOWN");
}

void Response::SetErrorTranslatorHandler(const Function<std::string, std::string>& handler) {
    *translator = handler;
}

}  // namespace QZ::Lumox
