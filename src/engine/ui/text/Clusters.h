#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// True if the unit at the index belongs to the character before it: a sign above, below or around that one, as Thai
/// vowels and tones are, or the second half of an emoji.
bool JoinsPrevious(std::u16string_view text, size_t index);

/// How many units the character at the index takes, with all its signs.
int GetClusterLength(std::u16string_view text, size_t index);

/// The start of a text: at most so many units, and only whole characters.
std::string CutText(std::string_view text, size_t mostUnits);

/// Thai and its neighbours have no blanks between words.
bool IsWrittenWithoutBlanks(char16_t unit);

/// Where a line may break between two words without a blank.
std::vector<int> FindWordBreaks(std::u16string_view text);

}  // namespace engine
