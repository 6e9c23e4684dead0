#pragma once

#include "core/Names.h"

#include <string>
#include <string_view>

/// Keeps bad words out of what players write to each other. The packaged text "profanity" lists them.
namespace QZ::ProfanityFilter {

/// Adds words, each on a line of its own.
void Init(std::string_view words);

/// True if the text holds none of the words, as it must be for names. Words with blanks don't pass without them,
/// either.
bool Test(std::string_view text);
/// Masks bad words with "*", and also long numbers, since these may be phone numbers.
std::string Filter(std::string_view text);
/// Masks each run of digits from its digit number continueNumber on.
std::string FilterContinueFigure(std::string_view text, int continueNumber);

}  // namespace QZ::ProfanityFilter
