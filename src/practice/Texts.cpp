/*
 * Translates trees of values between English and the client's language with one dictionary per
 * language. Field names decide what is shown to players; other texts may be codes and pass through
 * unchanged. A language without a dictionary leaves its input as it is, so callers needn't treat
 * English separately.
 */
#include "practice/Texts.h"

#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "core/json/JsonParts.h"
#include "engine/base/text/Text.h"
#include "practice/Server.h"

#include <algorithm>
#include <mutex>

namespace practice {

/// Other fields may have the same texts as codes: "Toran" is the name of a partner and of its model.
constexpr std::string_view kShownFields =
    "@msg @result WName an aname ball_reward_desc boss_desc boss_factor box_desc buff_desc comment content "
    "context desc describe description dialogue display_name err intruduction item_name line m mailText mailTitle "
    "map_desc memo msg n name notice notice_content on open_tip opponentName otherAllianceName owner ownerName param "
    "parameter playerName result s_name sender senderName teamName tips title un upgrade_desc verifyInfo";

static bool IsShown(std::string_view field) {
    static const std::vector<std::string> fields = Split(kShownFields, ' ');
    // "line1" and "line2" are lines.
    const size_t end = field.find_last_not_of("0123456789");
    // Ignores digits at the end, so "line12" counts as "line". For a name of digits alone nothing
    // is found, and npos + 1 is 0, which leaves an empty name.
    return std::ranges::find(fields, field.substr(0, end + 1)) != fields.end();
}

static Table ReadDictionary(const std::string& language) {
    static std::mutex lock;
    static Table dictionaries;
    const std::lock_guard guard(lock);
    if (!dictionaries.Contains(language)) {
        const auto file = Server::GetFolder("texts") / std::filesystem::path(language + ".json").filename();
        const bool isKnown = std::filesystem::exists(file);
        // An unknown language is stored as an empty table, so its file is looked for just once. A
        // file that is added later isn't noticed until the process restarts.
        dictionaries.Set(language, isKnown ? QZ::Dot::Object("", QZ::JsonParts::Read(file)) : Table());
    }
    return *dictionaries[language].As<Table>();
}

static Value TranslateText(const std::string& text, const Table& dictionary) {
    // Errors that begin so are shown unchanged.
    const bool isError = text.starts_with('^');
    // "^Not enough gold" is looked up without its "^", which is put back in front of the
    // translation.
    const Value translation = dictionary[isError ? text.substr(1) : text];
    if (!translation) return text;
    return isError ? "^" + translation.ToText() : translation;
}

/// Of a table, only the shown fields are translated.
static Value TranslateTree(const Value& tree, bool isShown, const Table& dictionary) {
    if (const auto* text = tree.As<std::string>()) return isShown ? TranslateText(*text, dictionary) : tree;
    if (const auto* list = tree.As<List>()) {
        List translated;
        // Items of a list are shown if the list's own field is. A table within it decides anew for
        // each of its fields.
        for (const Value& item : *list) translated.Add(TranslateTree(item, isShown, dictionary));
        return translated;
    }
    const auto* table = tree.As<Table>();
    if (!table) return tree;
    Table translated;
    for (const auto& [field, value] : *table) translated.Set(field, TranslateTree(value, IsShown(field), dictionary));
    return translated;
}

bool IsTranslated(const std::string& language) {
    return !ReadDictionary(language).Empty();
}

Value Translate(const Value& tree, const std::string& language) {
    // Starts as not shown, so a text that isn't in a field stays unchanged.
    const Table dictionary = ReadDictionary(language);
    return dictionary.Empty() ? tree : TranslateTree(tree, false, dictionary);
}

Table TranslateBack(const Table& request, const std::string& language) {
    if (!IsTranslated(language)) return request;
    Table english, translated;
    // Swaps the two sides. If several English texts share a translation, a search can find just
    // one of them.
    for (const auto& [text, translation] : ReadDictionary(language)) english.Set(translation.ToText(), text);
    // Here a text in any field of the request is translated, whatever its name. Tables further
    // down follow the shown fields again.
    for (const auto& [field, value] : request) translated.Set(field, TranslateTree(value, true, english));
    return translated;
}

std::string TranslateJson(const std::string& json, const std::string& language) {
    // Returns the text itself, since parsing and writing it again could change its format.
    if (!IsTranslated(language)) return json;
    return QZ::JSON::Stringify(Translate(QZ::JSON::Parse(json), language)).value();
}

}  // namespace practice
