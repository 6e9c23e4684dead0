#pragma once

#include "content/texts/LocFile.h"
#include "core/util/Symbols.h"
#include "engine/base/Value.h"
#include "engine/base/maths/Colour.h"
#include "engine/base/text/Format.h"

#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace engine {
class TextAsset;
}

/// All texts that the player reads. Code knows them by their ids, and gets them here in the player's language:
///
///     title->SetText(Localizer::GetString("ID_MAIL_TITLE"));
///     count->SetText(Localizer::Format("ID_MAIL_COUNT", mails.size()));
///
/// They come from string files (see LocFile), each of which adds to the texts and replaces those with the same ids.
/// What a language lacks shows in English, and what no file has as "MS_" and the id.
namespace QZ::Localizer {

/// The language whose files were loaded last.
Language& Current();
/// Shows the ids in place of the texts, to check screens.
bool& ShowStringIds();

/// Makes it the current language, and reads its packaged files. The common ones come first, and so do the English ones:
/// they hold wherever the language has nothing of its own.
void LoadAllFromResources(Language locale, bool loadCommon);
/// The same with one of the language's files. Nothing when it is missing.
std::optional<Table> LoadStrings(Language locale, std::string_view database);
/// Reads a file that belongs to the caller, such as one from a bundle. Nothing when there is none.
std::optional<Table> LoadStrings(const TextAsset* asset);
/// Reads the content of a file, and gives the texts that it holds by their ids.
Table LoadStringsInternal(std::string_view text);
void Clear();

std::string GetString(const std::string& id);
/// False when there is no finished text; then it is "MS_" and the id.
bool GetString(const std::string& id, std::string& value);
/// True if any file has it, finished or not.
bool HasString(const std::string& id);
LocStatus GetStatus(const std::string& id);
/// Shows a translator how far a text is.
Colour GetColor(const std::string& id);

std::string FormatValues(const std::string& id, std::span<const Value> arguments);
/// Fills the places in a text: "{0}" is the first argument. Arguments that are ids become texts, too. When the text and
/// the arguments don't fit together the id is shown.
template <class... Arguments>
std::string Format(const std::string& id, const Arguments&... arguments) {
    return FormatValues(id, std::array<Value, sizeof...(arguments)>{ToArgument(arguments)...});
}

/// Logs all texts.
void Dump();

}  // namespace QZ::Localizer
