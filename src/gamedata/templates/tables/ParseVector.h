#pragma once

// For source files only, like content/JSON.h.

#include "content/JSON.h"

#include <optional>
#include <stdexcept>
#include <string_view>

namespace game {

/// Parses a vector from a table's text, like "3,-1.5" or "(3,0,-1.5)". Nothing if the text is malformed.
template <int Size>
std::optional<glm::vec<Size, float>> ParseVector(std::string_view text) {
    static_assert(Size == 2 || Size == 3);
    try {
        if constexpr (Size == 2) return VQ::JSON::ImportVector2(text);
        else return VQ::JSON::ImportVector3(text);
    } catch (const std::invalid_argument&) {
        return std::nullopt;
    }
}

}  // namespace game
