#pragma once

#include "core/Names.h"
#include "engine/base/Maths.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <optional>
#include <string>

namespace game {

/// Reads a place from a text like "3,-1.5" or "(3,0,-1.5)". Nothing when it has too few numbers; more are left out.
template <int Size>
std::optional<glm::vec<Size, float>> ParseVector(std::string text) {
    std::erase_if(text, [](char character) { return character == '(' || character == ')'; });
    const auto parts = Split(text, ',');
    if (parts.size() < Size) return std::nullopt;
    glm::vec<Size, float> vector;
    for (int i = 0; i < Size; ++i) {
        const auto number = ParseFloat(parts[i]);
        if (!number) return std::nullopt;
        vector[i] = *number;
    }
    return vector;
}

}  // namespace game
