#pragma once

#include "engine/base/Enum.h"

#include <string_view>

namespace engine {

/// What may be typed into an input.
ENUM(Validation, None, Integer, Float, Alphanumeric, Username, Name, Filename)

/// The character as it goes into the text at the index, changed if need be, or 0 when it may not.
char16_t Validate(Validation rule, std::u16string_view text, int index, char16_t character);

}  // namespace engine
