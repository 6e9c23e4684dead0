/*
 * Keeps the loaded texts, the current language and the switch for showing ids in one shared state.
 * The loading functions all end in LoadStringsInternal, which merges entries by id, so the order
 * of loading decides which text wins. Lookups go through GetString, which replaces absent or
 * unfinished texts with a visible marker, and FormatValues fills in arguments on top of it.
 */
#include "content/texts/Localizer.h"

#include "core/bytes/Encoding.h"
#include "core/runtime/Debug.h"
#include "engine/assets/Resources.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Global.h"
#include "engine/layout/Caption.h"
#include "engine/scene/SceneObject.h"
#include "service/Hooks.h"

namespace QZ::Localizer {

namespace {

struct State {
    LocFile texts;
    Language current = Language::Unknown;
    bool showsIds = false;
};
Global<State> state;

// The variable exists so that the translator is registered during static initialization; its value
// isn't read.
[[maybe_unused]] const bool translatesCaptions = Caption::SetTranslator(GetString);

const Lumox::StringTables tables([](const std::string& id, std::string& text) {
    // Asking HasString first keeps an unknown id from logging a warning and from overwriting the
    // text with "MS_" and the id.
    return HasString(id) && GetString(id, text);
});

void LoadFolder(const std::string& name) {
    for (TextAsset* asset : LoadAssets<TextAsset>("Languages/" + name)) {
        Debug::Log("LoadAllFromResources: Languages/{0}/{1}", name, asset->GetName());
        LoadStringsInternal(asset->text);
        DestroyNow(asset);
    }
}

// The format behind the colon is ignored, so 5 in "{0:N2} left" gives "5 left".
std::string FormatLocalized(const Value& argument, std::string_view) {
    if (!argument) return "null";
    const std::string text = FormatArgument(argument, "");
    return text.starts_with("ID_") ? GetString(text) : text;
}

}  // namespace

// Being a reference, it also lets callers set the language without loading any texts.
Language& Current() {
    return state->current;
}

bool& ShowStringIds() {
    return state->showsIds;
}

void LoadAllFromResources(Language locale, bool loadCommon) {
    Current() = locale;
    // Nothing is cleared first, so an id that none of these folders has keeps its text from the
    // language before. Without loadCommon the English fallback is skipped as well.
    if (loadCommon) {
        LoadFolder("common");
        // A text that the language lacks is better read in English than as its id.
        if (locale != Language::English) LoadFolder(Symbols::GetLumoxCode(Language::English));
    }
    LoadFolder(Symbols::GetLumoxCode(locale));
}

std::optional<Table> LoadStrings(Language locale, std::string_view database) {
    // The language changes even when the file turns out to be missing.
    Current() = locale;
    auto* asset = LoadAsset<TextAsset>("Languages/" + Symbols::GetLumoxCode(locale) + "/" + std::string(database));
    if (!asset) {
        Debug::LogWarning("Failed to load local: {0} for database {1}", locale, database);
        return std::nullopt;
    }
    const Table read = LoadStringsInternal(asset->text);
    Debug::Log("Localizer loaded {0} strings for database {1}", read.Size(), database);
    DestroyNow(asset);
    return read;
}

// Unlike the overload above, this one leaves the current language alone and doesn't destroy the
// asset, which stays with the caller.
std::optional<Table> LoadStrings(const TextAsset* asset) {
    if (!asset) {
        Debug::LogWarning("Failed to load local: {0} for asset null", Current());
        return std::nullopt;
    }
    const Table read = LoadStringsInternal(asset->text);
    Debug::Log("Localizer loaded {0} strings for asset {1}", read.Size(), asset->GetName());
    return read;
}

Table LoadStringsInternal(std::string_view text) {
    return state->texts.Read(text);
}

void Clear() {
    state->texts.Clear();
}

std::string GetString(const std::string& id) {
    std::string text;
    GetString(id, text);
    return text;
}

bool GetString(const std::string& id, std::string& value) {
    // Comes before the check for shown ids, so an empty id is an error in that mode too.
    if (id.empty()) {
        LogError("empty or null string id");
        value = "MS_NULL";
        return false;
    }
    if (ShowStringIds()) {
        value = id;
        return true;
    }
    const LocFile::Text* found = state->texts.Find(id);
    // A text that exists as Placeholder or For_Translation is treated like an absent one, warning
    // included.
    if (found && (found->status == LocStatus::Source || found->status == LocStatus::Translated)) {
        value = found->text;
        return true;
    }
    LogWarning("Missing String (" + id + ") ");
    value = "MS_" + id;
    return false;
}

bool HasString(const std::string& id) {
    return state->texts.Find(id);
}

LocStatus GetStatus(const std::string& id) {
    const LocFile::Text* found = state->texts.Find(id);
    return found ? found->status : LocStatus::Missing;
}

Colour GetColor(const std::string& id) {
    switch (GetStatus(id)) {
        case LocStatus::Missing: return Colour::red;
        case LocStatus::Placeholder:
        case LocStatus::For_Translation: return Colour::yellow;
        case LocStatus::Translated: return Colour::blue;
        default: return Colour::white;
    }
}

std::string FormatValues(const std::string& id, std::span<const Value> arguments) {
    if (ShowStringIds()) return GetString(id);
    try {
        return engine::FormatValues(GetString(id), arguments, FormatLocalized);
    } catch (const FormatError&) {
        // Reached, for example, when a text has "{1}" but only one argument was given.
        return id;
    }
}

void Dump() {
    for (const auto& [id, text] : state->texts.Texts()) {
        LogInfo("String (" + id + ") " + Encoding::ToHexString(id) + " " + text.text);
    }
}

}  // namespace QZ::Localizer
