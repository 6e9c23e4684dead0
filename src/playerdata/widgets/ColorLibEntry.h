#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/maths/Colour.h"

#include <string>
#include <vector>

namespace game {

/// The colour that a template gives to a value.
struct ColorLibEntry {
    DESCRIBE_RECORD(ColorLibEntry)

    std::string ColorKey;
    Colour ColorValue = Colour::clear;

    /// The colour for a value's text. Null if there is no entry, or if its colour is clear.
    static const Colour* Find(const std::vector<ColorLibEntry>& entries, const std::string& key);
};

}  // namespace game
