#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Chooses the form of each Thai character that fits its neighbours: tones stand lower over a bare consonant, signs
/// move left of a long stem, and tails make way for vowels below. The text keeps its length.
///
/// The forms have codes for private use, which Thai fonts share.
std::u16string ChooseThaiForms(std::u16string_view text);

/// True for a chosen form that belongs to the character before it.
bool IsThaiSignForm(char16_t unit);

}  // namespace engine
