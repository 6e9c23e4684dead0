#pragma once

#include "engine/base/Value.h"

#include <string>

namespace practice {

using namespace engine;

/// False for English and unknown languages.
bool IsTranslated(const std::string& language);

/// Translates what players read in an answer or a table. Both are written in English; practice/texts/ has a file for
/// each other language, such as "zh-CN.json". Texts that it lacks stay English.
Value Translate(const Value& tree, const std::string& language);
/// The fields of a request with the player's words in English: people are found by their names on the screen.
Table TranslateBack(const Table& request, const std::string& language);
std::string TranslateJson(const std::string& json, const std::string& language);

}  // namespace practice
