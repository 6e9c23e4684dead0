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
/// The same for the text form of a tree.
std::string TranslateJson(const std::string& json, const std::string& language);

/// A search in English again, since players look for the names that they see.
Table TranslateBack(const Table& request, const std::string& language);

}  // namespace practice
