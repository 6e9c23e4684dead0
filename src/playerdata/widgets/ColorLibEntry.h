#pragma once

#include "core/Names.h"
#include "engine/base/Class.h"
#include "engine/base/Colour.h"

#include <string>
#include <vector>

namespace game {

/// The colour that a template gives to a value.
struct ColorLibEntry {
    DESCRIBE_RECORD(ColorLibEntry)

    std::string ColorKey;
    Colour ColorValue = Colour::clear;

    /// The colour of a value's text; null when the value has none, or a clear one.
    static const Colour* Find(const std::vector<ColorLibEntry>& entries, const std::string& key);
};

}  // namespace game
